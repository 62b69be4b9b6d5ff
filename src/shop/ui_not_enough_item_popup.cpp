/*
 * Tells the player which currency is lacking and leads on from there: gold and hearts to the
 * shop's tickets, stones to a message. Opening by item ID maps the ID to one of these types first.
 * The type and the caller's callback travel in the screen's argument, which the handlers read
 * again when they need it.
 */
#include "shop/ui_not_enough_item_popup.h"

#include "data/localization.h"
#include "data/words.h"
#include "player/item_container.h"
#include "shop/ui_shop.h"
#include "ui/game_notification_manager.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UINotEnoughItemPopup);

namespace {
constexpr int32_t WhereStonesAreText = 20041;
}  // namespace

UINotEnoughItemPopup::UIArgument UINotEnoughItemPopup::Sample() { return {.m_notEnoughType = Type::Gold}; }

void UINotEnoughItemPopup::Open(Type type, std::function<void()> onShop) {
    UIManager::Instance().ShowUI<UINotEnoughItemPopup>({.m_notEnoughType = type, .m_callback = std::move(onShop)});
}

void UINotEnoughItemPopup::Open(int32_t itemID, std::function<void()> onShop) {
    const ItemContainer& items = *UserData::UserInventory;
    if (itemID == items.StoneID()) return Open(Type::Stone, std::move(onShop));
    if (itemID == items.GoldID()) return Open(Type::Gold, std::move(onShop));
    if (itemID == items.HeartID()) return Open(Type::Heart, std::move(onShop));
    // For an item that is none of the three, no popup opens and onShop is dropped without being
    // called.
    GameNotificationManager::Toast(Text(Words::NotEnoughOfIt));
}

void UINotEnoughItemPopup::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UINotEnoughItemPopup::Hide>("Btn_Close");
    AddClickListener<&UINotEnoughItemPopup::OnShop>("Btn_Shortcut");
    AddClickListener<&UINotEnoughItemPopup::OnStone>("Btn_Shortcut_CBT");
}

void UINotEnoughItemPopup::OnShow() {
    UIBase::OnShow();
    const auto lacking = GetArgument<UIArgument>();
    if (!lacking) return;
    const bool isStone = lacking->m_notEnoughType == Type::Stone;
    GetButton("Btn_Shortcut")->Owner()->SetActive(!isStone);
    GetButton("Btn_Shortcut_CBT")->Owner()->SetActive(isStone);
    // The pictures are numbered from 1 in the order of Type, so Gold, which is 1, takes number 2.
    // Reordering the enum would change the pictures.
    SetIcon("TypeIcon",
            fmt::format("UI/Common/Resources/UI_Common_noti_image_{}", static_cast<int>(lacking->m_notEnoughType) + 1));
}

void UINotEnoughItemPopup::OnShop() {
    const auto lacking = GetArgument<UIArgument>();
    if (!lacking) return;
    // Runs at once, before the shop is prepared, so the caller can't count on the shop being there
    // yet.
    if (lacking->m_callback) lacking->m_callback();
    UIManager& screens = UIManager::Instance();
    // The type is copied because the popup and its argument may be gone when the callback runs;
    // self is tested for the same reason.
    screens.StartRoutine(screens.InitIAP([self = Ref(this), type = lacking->m_notEnoughType] {
        using Tab = UIShop::DisplayType;
        UIManager::Instance().ShowUI<UIShop>()->SetDisplay(type == Type::Stone ? Tab::GameMoney : Tab::Ticket, 1);
        if (self) self->Hide();
    }));
}

void UINotEnoughItemPopup::OnStone() {
    GameNotificationManager::Toast(Text(WhereStonesAreText));
    Hide();
}
