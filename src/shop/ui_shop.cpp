/*
 * Runs the shop's sheet of four sections, whose tabs, titles, marks and contents all come from one
 * table. SetDisplay chooses a section, shows its root and starts Turn, which creates the content
 * when it is first needed and sets the scroll position. PresentsOn says how much waits in a
 * section; the marks on the tabs and the sum in CountPresents both rest on it, so they can't
 * disagree.
 */
#include "shop/ui_shop.h"

#include <algorithm>
#include <ranges>

#include "data/localization.h"
#include "engine/text_template.h"
#include "player/item_container.h"
#include "player/purchase_record.h"
#include "shop/ui_shop_package_group.h"
#include "shop/ui_shop_ticket_slot.h"
#include "ui/look_again.h"
#include "ui/news_mark.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIShop);

namespace {
using Tab = UIShop::DisplayType;

// Ties a tab to its button, news mark, root object, template and title text. Each DisplayType
// needs a row, since Turn uses the one it finds without a test.
struct Section {
    Tab type;
    const char *tab, *mark, *root, *content;
    int32_t title;
};
constexpr Section Sections[] = {
    {Tab::Package, "Tab_Package", "PackageNew_Noti", "Packages", "UI/Shop/ShopPackages", 20200},
    {Tab::GameMoney, "Tab_GameMoney", "GameMoneyNew_Noti", "GameMoneys", "UI/Shop/ShopMoonstones", 20201},
    {Tab::Ticket, "Tab_Ticket", "TicketNew_Noti", "Tickets", "UI/Shop/ShopTickets", 20202},
    {Tab::RandomBox, "Tab_Randombox", "RandomboxNew_Noti", "RandomBoxs", "UI/Shop/ShopBoxes", 20203}};

constexpr int32_t DailyGift = 100000, FirstPurchaseBonus = 109001;
constexpr int32_t Boxes[] = {200001, 201001, 202001};

// A yes counts as 1. With two of the three boxes available, the count for RandomBox starts at 2,
// and the tickets for boxes come on top.
int PresentsOn(Tab type) {
    const ItemContainer& items = *UserData::UserInventory;
    switch (type) {
    case Tab::Package:
        return !PurchaseRecord::Has(FirstPurchaseBonus) && !PurchaseRecord::CheckFirstPurchaseComplete("iap");
    case Tab::GameMoney:
        return PurchaseRecord::AvailablePurchase(DailyGift);
    case Tab::Ticket:
        return items.Have("ticket_gold") + items.Have("ticket_heart");
    case Tab::RandomBox:
        return static_cast<int>(std::ranges::count_if(Boxes, &PurchaseRecord::AvailablePurchase)) +
               items.Have("ticket_randombox");
    }
    return 0;
}
}  // namespace

void UIShop::Open(DisplayType type, float verticalNormalizedPosition) {
    UIManager& screens = UIManager::Instance();
    // OnShow turns to the packages, so the wanted section is set after ShowUI.
    screens.StartRoutine(
        screens.InitIAP([=] { UIManager::Instance().ShowUI<UIShop>()->SetDisplay(type, verticalNormalizedPosition); }));
}

bool UIShop::IsInFront() {
    UIManager& screens = UIManager::Instance();
    if (!screens.IsShowUI<UIShop>() || screens.IsShowUI(eCanvasType::System)) return false;
    // Goes from the last child to the first and lets the first shown screen decide; hidden ones
    // and objects without a screen are passed over.
    for (const SceneObject* popup : std::views::reverse(screens.GetCanvasTransform(eCanvasType::Popup)->Children()))
        if (const auto* screen = popup->Get<UIBase>(); screen && screen->IsShow())
            return dynamic_cast<const UIShop*>(screen) != nullptr;
    return false;
}

void UIShop::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIShop::Hide>("Btn_Close");
    for (const Section& section : Sections)
        AddClickListener(section.tab, "SetDisplay", [this, type = section.type] { SetDisplay(type, 1); });
}

void UIShop::OnShow() {
    UIBase::OnShow();
    SetDisplay(Tab::Package, 1);
    SetNoti();
}

void UIShop::OnRefresh() {
    UIBase::OnRefresh();
    LookAgain<UIShopPackageShelf>(*Owner());
    LookAgain<UIShopPackageGroup>(*Owner());
    LookAgain<UIShopProductSlot>(*Owner());
    LookAgain<UIShopTicketValue>(*Owner());
    SetNoti();
}

void UIShop::SetDisplay(DisplayType type, float verticalNormalizedPosition) {
    const auto isClosed = [this](const char* tab) { return !GetButton(tab)->Owner()->IsActiveSelf(); };
    const bool takesMoney = type == Tab::Package || type == Tab::GameMoney;
    // The two sections that take money stand or fall together: if either tab is switched off, a
    // request for one of them ends at the tickets.
    m_displayType = takesMoney && (isClosed("Tab_Package") || isClosed("Tab_GameMoney")) ? Tab::Ticket : type;
    // The current tab can't be pressed, so a tap on it doesn't scroll the section back.
    for (const Section& section : Sections) GetButton(section.tab)->SetInteractable(section.type != m_displayType);
    ShowSection();
    // An earlier Turn may still be waiting for its frame and would then scroll this section to the
    // old position.
    m_turning.Stop();
    m_turning = StartRoutine(Turn(verticalNormalizedPosition));
}

// A section is made when it is first shown, a frame after the sheet, so that none of the two takes long.
Routine UIShop::Turn(float verticalNormalizedPosition) {
    const auto& section = *std::ranges::find(Sections, m_displayType, &Section::type);
    SceneObject* root = GetImage(section.root)->Owner();
    const auto scroll = [=, this] {
        m_scrollRectList["ScrollRect"]->SetNormalizedPosition({0, verticalNormalizedPosition});
    };
    scroll();
    // Children mean that the section was made before, so returning to it skips both the wait and
    // the creation.
    if (root->Children().empty()) {
        co_await NextFrame{};
        CreateFrom(section.content, root);
    }
    // The scroll above is enough for 1; other positions depend on the height of the content and
    // are set again once that is known.
    if (verticalNormalizedPosition == 1) co_return;
    co_await NextFrame{};  // by then it has its height
    scroll();
}

void UIShop::ShowSection() {
    for (const Section& section : Sections) {
        const bool isShown = section.type == m_displayType;
        SetActive(section.root, isShown);
        if (isShown) SetText("TitleText", Text(section.title));
    }
}

void UIShop::SetNoti() {
    for (const Section& section : Sections) NewsMark::Show(*this, section.mark, PresentsOn(section.type));
}

// Needs no open shop, only the inventory and the purchase records, which must be loaded.
int UIShop::CountPresents() {
    int presents = 0;
    for (const Section& section : Sections) presents += PresentsOn(section.type);
    return presents;
}
