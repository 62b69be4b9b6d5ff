/*
 * Shows one item for the whale on a model stage, with its text, its ability and the button that
 * fits what the player can do with it. OnShow and the OnRefresh with an argument both go through
 * Fill, which copies the argument into m_opened; the model, the buttons and the click handlers
 * read the item from there. Putting on and taking off is handed to the whale screen that is open,
 * and buying goes out as a web request. Hide also refreshes the cupboard.
 */
#include "whale/ui_whale_preview_popup.h"

#include "common/game_util.h"
#include "common/purchase_rule.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "data/localization.h"
#include "data/words.h"
#include "economy/facility_requests.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/scene_object.h"
#include "hud/item_description.h"
#include "hud/ui_mystic_ability.h"
#include "player/item_container.h"
#include "player/user_guides.h"
#include "player/whale_deco.h"
#include "shop/purchase_requests.h"
#include "shop/ui_not_enough_item_popup.h"
#include "tutorial/guide.h"
#include "ui/game_notification_manager.h"
#include "ui/model_stage.h"
#include "ui/price_tag.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"
#include "whale/axis_and_center.h"
#include "whale/ui_whale_decorating.h"
#include "whale/ui_whale_resources_popup.h"
#include "whale/ui_whale_skin_change.h"
#include "whale/whale_skin.h"

REGISTER_SCREEN(UIWhalePreviewPopup);

namespace {
// A colour that is worn, or things that all stand on the whale already.
bool IsInUse(int32_t itemID) {
    const UserData::WhaleDeco& whale = *UserData::UserWhaleDeco;
    if (TableDataManager::HasData<DSWhale_Color>(itemID)) return whale.m_skinID == itemID;
    // With 3 owned and 2 standing on the whale, one is left to set, so this is false; with 3
    // standing it is true. Owning none gives true as well, so ShowButtons asks only after Has(id).
    return UserData::UserInventory->GetCount(itemID) <= whale.m_datas.Count(itemID);
}

// Null unless the screen is up, so that callers can test and use it in one condition.
template<class Screen> Screen* Shown() {
    UIManager& screens = UIManager::Instance();
    return screens.IsShowUI<Screen>() ? screens.GetUI<Screen>() : nullptr;
}
}  // namespace

UIWhalePreviewPopup::UIArgument UIWhalePreviewPopup::Sample() {
    constexpr int32_t Bench = 3211004;
    return {.m_item = TableDataManager::GetData<DSItem>(Bench)};
}

void UIWhalePreviewPopup::OnCreate() {
    UIBase::OnCreate();
    using Self = UIWhalePreviewPopup;
    for (const char* name : {"Btn_Close", "Btn_Ok"}) AddClickListener<&Self::Hide>(name);
    AddClickListener<&Self::OnEquip>("Btn_Equip");
    AddClickListener<&Self::OnUnEquip>("Btn_UnEquip");
    AddClickListener<&Self::OnUnlock>("Btn_Lock");
    AddClickListener<&Self::OnNotEnough>("Btn_NotEnough");
}

void UIWhalePreviewPopup::OnShow() {
    UIBase::OnShow();
    Fill();
}

void UIWhalePreviewPopup::OnRefresh(ArgumentPtr argument) {
    UIBase::OnRefresh(std::move(argument));
    Fill();
}

// Leaves title and model alone, so what is on the stage isn't built again. Until Fill has taken an
// item there is nothing to draw.
void UIWhalePreviewPopup::OnRefresh() {
    if (!m_opened.m_item) return;
    SetText("DescText", ItemDescription(*m_opened.m_item));
    Ref(GetInChildren<UIMysticAbility>(true))->Refresh();
    ShowButtons();
}

void UIWhalePreviewPopup::Fill() {
    const auto opened = GetArgument<UIArgument>();
    if (!opened || !opened->m_item) return;
    // A copy, because the buttons are pressed long after this call. Without an item the method has
    // returned before, and m_opened keeps what it held.
    m_opened = *opened;
    SetText("TitleText", Localization::GetText(m_opened.m_item->Title_));
    Ref(GetInChildren<UIMysticAbility>(true))->Set(m_opened.m_item->Key());
    ShowModel();
    OnRefresh();
}

// The item's key is looked up in the colour table first, then in the prop table. A colour dyes a
// small whale, with the sea on and the ground off; a prop stands alone on the ground.
void UIWhalePreviewPopup::ShowModel() {
    const auto* color = RowOf<DSWhale_Color>(m_opened.m_item->Key());
    SetActive("Sea", color);
    m_stage->SetGround(!color);
    if (color) {
        SceneObject* whale = m_stage->Show("Prefab/Whale/Small");
        if (whale) Ref(whale->GetInChildren<WhaleSkin>(true))->SetColor(*color);
        return;
    }
    const auto* prop = RowOf<DSWhale_Prop>(m_opened.m_item->Key());
    SceneObject* thing = prop ? m_stage->Show(prop->Model) : nullptr;
    if (!thing) return;
    // As it lies in its own file, however it stands on the skin; then as it looks best.
    SceneObject& mesh = *Ref(thing->GetInChildren<MeshRenderer>(true))->Owner();
    mesh.SetLocalPosition({});
    mesh.SetLocalRotation({1, 0, 0, 0});
    const auto& best = thing->Need<AxisAndCenter>();
    thing->SetLocalPosition(best.m_center);
    thing->SetLocalRotation(best.m_axis);
    m_stage->FitIn();
}

// The first case that fits wins: only viewing, a product, an owned item, an item with a price, and
// otherwise plain Ok. So an owned item that was opened with a product still offers the purchase,
// while a product ID without a row falls through to the later cases.
void UIWhalePreviewPopup::ShowButtons() {
    constexpr int32_t PlaceText = 20149, PutAwayText = 20150;
    const int32_t id = m_opened.m_item->Key();
    const bool isColor = TableDataManager::HasData<DSWhale_Color>(id);
    SetText("EquipText", Text(isColor ? Words::PutOn : PlaceText));
    SetText("UnEquipText", Text(isColor ? Words::TakeOff : PutAwayText));
    std::string_view button = "Btn_Ok";
    auto& tag = GetButton("Btn_Lock")->Need<PriceTag>();
    tag.SetRefusal(m_opened.m_productID == 0 ? PriceTag::Refusal::Excuse : PriceTag::Refusal::None);
    if (m_opened.m_onlyView) {
        // Matches none of the names in the loop below, so all four buttons go off.
        button = "";
    } else if (const auto* product = m_opened.m_productID != 0 ? RowOf<DSProducts>(m_opened.m_productID) : nullptr) {
        button = "Btn_Lock";
        tag.Set(product->SubstituteItemID, product->SubstituteItemValue);
    } else if (UserData::UserInventory->Has(id)) {
        button = IsInUse(id) ? "Btn_UnEquip" : "Btn_Equip";
    } else if (const auto* price = RowOf<DSItem_Saleprice>(id)) {
        button = "Btn_Lock";
        tag.Set(price->SalePriceItemID, BigInt::FromText(price->SalePriceValue));
    }
    for (const std::string_view name : {"Btn_Ok", "Btn_Equip", "Btn_UnEquip", "Btn_Lock"})
        GetButton(name)->Owner()->SetActive(name == button);
}

void UIWhalePreviewPopup::OnEquip() {
    const int32_t id = m_opened.m_item->Key();
    const bool isColor = TableDataManager::HasData<DSWhale_Color>(id);
    // The decorating screen comes first, as it takes colours and things alike; the skin screen
    // takes colours only. With neither open nothing is put on, and the popup just closes.
    if (auto* home = Shown<UIWhaleDecorating>())
        isColor ? home->OnEquipColor(id) : home->OnSelectParts(id);
    else if (auto* sea = Shown<UIWhaleSkinChange>(); sea && isColor)
        sea->OnEquipColor(id);
    CloseWithCupboard();
}

void UIWhalePreviewPopup::OnUnEquip() {
    const int32_t id = m_opened.m_item->Key();
    const bool isColor = TableDataManager::HasData<DSWhale_Color>(id);
    if (auto* home = Shown<UIWhaleDecorating>())
        isColor ? home->OnUnEquipColor(id) : home->OnUnEquipParts(id);
    else if (auto* sea = Shown<UIWhaleSkinChange>(); sea && isColor)
        sea->OnUnEquipColor(id);
    CloseWithCupboard();
}

void UIWhalePreviewPopup::CloseWithCupboard() {
    // This refreshes the cupboard before the next line closes it as well, which leaves the player
    // with the whale itself.
    Hide();
    UIManager::Instance().Hide<UIWhaleResourcesPopup>();
}

void UIWhalePreviewPopup::OnUnlock() {
    if (m_opened.m_productID != 0) return BuyProduct();
    const int32_t id = m_opened.m_item->Key();
    if (!TableDataManager::HasData<DSItem_Saleprice>(id)) return;
    // Begun before the request goes out, so that the guide is already waiting when the reward
    // popup comes up.
    if (!UserData::HasCompletedGuide(GuideField::Decorating) &&
        GameUtil::IsSameWord(m_opened.m_item->Type, "facilities_prop") && Guide::MayBegin())
        StartDecoratingGuide();
    WebRequestAPI::SalepriceItemBuy(id);
    Hide();
}

void UIWhalePreviewPopup::BuyProduct() {
    // The answer may come when this popup is gone, hence the checked Ref; the notice doesn't
    // depend on it. An empty answer brings no notice but still closes the popup.
    WebRequestAPI::Purchase(
        m_opened.m_productID, PurchasePaymentType::Substitute,
        [self = Ref(this)](const auto& previous, const auto& given) {
            if (!given.empty())
                GameNotificationManager::Instance().AddLast(std::make_shared<RewardItemNotificationArgument>(
                    given[0].itemID, BigInt::FromText(previous[0].count), BigInt::FromText(given[0].count)));
            if (self) self->Hide();
        });
}

void UIWhalePreviewPopup::OnNotEnough() {
    const auto* price = RowOf<DSItem_Saleprice>(m_opened.m_item->Key());
    UINotEnoughItemPopup::Open(price->SalePriceItemID, WhileThere(this, &UIWhalePreviewPopup::Hide));
}

// The first thing for the whale: where it goes is told once the player has seen it.
void UIWhalePreviewPopup::StartDecoratingGuide() {
    const auto isSeen = [] { return UIManager::Instance().IsShowUI("UIRewardItemPopup"); };
    Guide guide("Decorating");
    guide.TakeTurn();
    // Waits for the reward popup to appear, and the next step for it to go. Without this one the
    // next would be met at once, before the reward is there.
    guide.Step({}, isSeen);
    guide.Step({}, [isSeen] { return !isSeen(); });
    guide.Start([] {
        Guide::Complete(GuideField::Decorating);
        Guide::EndWithPages("Tutorial_Guide22");
    });
}

void UIWhalePreviewPopup::Hide() {
    UIBase::Hide();
    UIManager::Instance().Refresh<UIWhaleResourcesPopup>();
}

void UIWhalePreviewPopup::OnHide() {
    UIBase::OnHide();
    m_stage->Clear();
}
