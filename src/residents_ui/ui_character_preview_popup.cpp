/*
 * Shows an item on a puppet and lets it be put on, learnt or bought for the resident being
 * dressed. OnShow runs Fill, which keeps the model and item of the argument, folds the recommended
 * set, sets out the buttons and starts Dress. The handlers read m_item and m_model, so Fill has to
 * come first. Whether the item's key has a row among the props, colours or animations decides how
 * it is previewed and equipped.
 */
#include "residents_ui/ui_character_preview_popup.h"

#include "actors/character_anim.h"
#include "actors/character_model.h"
#include "actors/dummy_model.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "economy/facility_requests.h"
#include "engine/clip_player.h"
#include "engine/interface/rect.h"
#include "engine/scene_object.h"
#include "engine/tween.h"
#include "hud/item_description.h"
#include "hud/ui_mystic_ability.h"
#include "player/item_container.h"
#include "residents_ui/ui_character_focusing.h"
#include "residents_ui/ui_character_prop_recommend.h"
#include "residents_ui/ui_character_resources_popup.h"
#include "residents_ui/wardrobe.h"
#include "ui/model_stage.h"
#include "ui/price_tag.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"
#include "ui/ui_message_popup.h"

REGISTER_SCREEN(UICharacterPreviewPopup);

namespace {
// Fill and OnPropRecommend stop the running tween by this name.
constexpr std::string_view Unfolding = "Unfolding";
}  // namespace

UICharacterPreviewPopup::UIArgument UICharacterPreviewPopup::Sample() {
    constexpr int32_t StrawberryCap = 2012017;
    return {.m_item = TableDataManager::GetData<DSItem>(StrawberryCap)};
}

void UICharacterPreviewPopup::OnCreate() {
    UIBase::OnCreate();
    using Self = UICharacterPreviewPopup;
    for (const char* name : {"Btn_Close", "Btn_Ok", "Btn_Owned"}) AddClickListener<&Self::Hide>(name);
    AddClickListener<&Self::OnEquip>("Btn_Equip");
    AddClickListener<&Self::OnUnlock>("Btn_Lock");
    AddClickListener("Btn_NotEnough", "OnNotEnough", &Self::OnNotEnough);
    m_characterPropRecommend = GetInChildren<UICharacterPropRecommend>(true);
    // Measured here, before Fill calls SetUnfolded(0) and sets the height to nothing; SetUnfolded
    // scales from this full height.
    m_unfoldedHeight = m_unfolded->OwnSize().y;
}

void UICharacterPreviewPopup::OnShow() {
    UIBase::OnShow();
    Fill();
}

// A thing of the recommended set was tapped: it stays with the one that is shown.
void UICharacterPreviewPopup::OnRefresh(ArgumentPtr /*argument*/) {}

// Renews texts and buttons only. The puppet and the unfolded set stay as they are, so other
// screens can ask for it at any moment after Fill.
void UICharacterPreviewPopup::OnRefresh() {
    if (!m_item) return;
    SetText("DescText", ItemDescription(*m_item));
    Ref(GetInChildren<UIMysticAbility>(true))->Refresh();
    ShowButtons();
}

void UICharacterPreviewPopup::Fill() {
    const auto opened = GetArgument<UIArgument>();
    if (!opened || !opened->m_item) return;
    m_model = opened->m_model;
    m_item = opened->m_item;
    // A tween left from the last showing would go on writing the share after it is set to 0.
    Tweens::Kill(this, Finish::Stop, Unfolding);
    SetUnfolded(0);
    m_characterPropRecommend->Setting(m_item->Key(), [this](bool on) { OnPropRecommend(on); });
    SetText("TitleText", Localization::GetText(m_item->Title_));
    Ref(GetInChildren<UIMysticAbility>(true))->Set(m_item->Key());
    OnRefresh();

    // With nobody to dress, the first row of the table lends its body.
    const DSCharacter* kind =
        m_model ? m_model->m_data->Data : &TableDataManager::TableOf<DSCharacter>().Rows().front();
    SceneObject* body = m_stage->Show(kind->Model);
    m_previewCharacter = body ? body->Add<DummyModel>() : nullptr;
    if (m_previewCharacter) m_previewCharacter->PlayAnimation(CharacterAnimationState::Idle, false);
    StartRoutine(Dress(false));
}

// With a resident, one of three buttons shows: Btn_Equip if the item is owned, Btn_Lock if it
// isn't but has a sale price, otherwise Btn_Ok. Without a resident, isOwned is false and price is
// null, so all three are hidden.
void UICharacterPreviewPopup::ShowButtons() {
    const auto show = [this](const char* button, bool shown) { GetButton(button)->Owner()->SetActive(shown); };
    const bool isOwned = m_model && Wardrobe::Owned(m_item->Key()) > 0;
    const auto* price = m_model && !isOwned ? RowOf<DSItem_Saleprice>(m_item->Key()) : nullptr;
    show("Btn_Owned", false);
    show("Btn_Equip", isOwned);
    show("Btn_Lock", price != nullptr);
    show("Btn_Ok", m_model && !isOwned && !price);
    if (isOwned)
        SetText("EquipText", Text(Wardrobe::Wears(*m_model->m_data, m_item->Key()) ? Words::TakeOff : Words::PutOn));
    if (price)
        GetButton("Btn_Lock")->Need<PriceTag>().Set(price->SalePriceItemID, BigInt::FromText(price->SalePriceValue));
}

Routine UICharacterPreviewPopup::Dress(bool recommend) {
    co_await EndOfFrame{};
    // Read after the wait, because OnHide may have cleared the stage by then.
    DummyModel* puppet = m_previewCharacter.Get();
    if (!puppet) co_return;
    // A move is played, not worn, so nothing below applies to it.
    if (const auto* move = RowOf<DSCharacter_Animation>(m_item->Key())) {
        puppet->m_animation->Play(CharacterAnimationState::Point, move->Name, false, true);
        co_return;
    }
    const auto wear = [&](int32_t id) {
        if (const auto* prop = RowOf<DSCharacter_Prop>(id)) puppet->SetParts(*prop);
        if (const auto* color = RowOf<DSCharacter_Color>(id)) puppet->SetColor(*color);
    };
    const auto* prop = RowOf<DSCharacter_Prop>(m_item->Key());
    if (prop && CharacterPropSlot::PlaceOf(prop->Type) == CharacterPropSlot::Type::Back) m_stage->TurnRound();
    // The set goes on first and the item itself last, so that the item wins where both claim the
    // same place. If the item is no prop, colours in the set are passed over.
    const auto* set = recommend ? RowOf<DSCharacter_Prop_Recommend>(m_item->Key()) : nullptr;
    for (const int32_t id : set ? std::span(set->PropID) : std::span<const int32_t>{})
        if (prop || !TableDataManager::HasData<DSCharacter_Color>(id)) wear(id);  // a colour keeps its own
    wear(m_item->Key());
    m_stage->LightAll();
}

// It grows downwards, away from the counters. What the screen has no room for, the puppet gives.
void UICharacterPreviewPopup::SetUnfolded(float share) {
    m_unfoldedShare = share;
    // With a full growth of 200 in height, a share of 0.5 makes the popup 100 taller and moves it
    // by -50, half of what it gained.
    const glm::vec2 growth = (m_popupExpansionSizeDelta - m_popupDefaultSizeDelta) * share;
    Rect& popup = m_imageList["Popup"]->Owner()->Need<Rect>();
    popup.SetSize(m_popupDefaultSizeDelta + growth);
    popup.SetAnchoredPosition({0, -growth.y / 2});
    m_unfolded->SetHeight(m_unfoldedHeight * share);
}

void UICharacterPreviewPopup::OnPropRecommend(bool on) {
    constexpr float UnfoldSeconds = 0.25f;
    using Self = UICharacterPreviewPopup;
    Tweens::Kill(this, Finish::Stop, Unfolding);
    Tweens::To<&Self::Unfolded, &Self::SetUnfolded>(this, on ? 1.0f : 0.0f, UnfoldSeconds,
                                                    {.ease = Ease::InOutQuint, .name = Unfolding});
    // Dress only adds. Without the reset, things of the set would stay on the puppet after
    // folding.
    if (m_previewCharacter) {
        m_previewCharacter->ResetParts();
        m_previewCharacter->ResetColor();
    }
    StartRoutine(Dress(on));
}

void UICharacterPreviewPopup::OnEquip() {
    if (!m_model) return;
    const int32_t id = m_item->Key();
    const auto* prop = RowOf<DSCharacter_Prop>(id);
    // None is left in the inventory and this resident isn't wearing it, so AskForReturn takes over
    // and the popup stays open. One that they wear passes even at a count of 0, since the button
    // then reads TakeOff.
    if (prop && UserData::UserInventory->GetCount(id) <= 0 && !Wardrobe::Wears(*m_model->m_data, id)) {
        Wardrobe::AskForReturn(*prop);
        return;
    }
    if (prop) OnEquipParts();
    if (TableDataManager::HasData<DSCharacter_Animation>(id)) OnEquipAnimation();
    if (TableDataManager::HasData<DSCharacter_Color>(id)) OnEquipSkinColor();
    UIManager::Instance().Hide<UICharacterResourcesPopup>();
    Hide();
}

void UICharacterPreviewPopup::OnEquipParts() { Wardrobe::Wear(*m_model, *RowOf<DSCharacter_Prop>(m_item->Key())); }

void UICharacterPreviewPopup::OnEquipSkinColor() { Wardrobe::Wear(*m_model, *RowOf<DSCharacter_Color>(m_item->Key())); }

void UICharacterPreviewPopup::OnEquipAnimation() {
    const int32_t move = m_item->Key();
    // A move they know is forgotten, another is learnt; Send follows only if that call returns
    // true.
    if (Wardrobe::Wears(*m_model->m_data, move) ? Wardrobe::Forget(*m_model, move) : Wardrobe::Learn(*m_model, move))
        Wardrobe::Send(*m_model->m_data);
}

void UICharacterPreviewPopup::OnUnlock() {
    if (!TableDataManager::HasData<DSItem_Saleprice>(m_item->Key())) return;
    // The popup closes right after the request, without looking at its outcome.
    WebRequestAPI::SalepriceItemBuy(m_item->Key());
    Hide();
}

void UICharacterPreviewPopup::OnNotEnough() {
    UIMessagePopup::Tell({.m_titleText = Text(Words::Notice), .m_messageText = Text(Words::NotEnoughYet)});
}

void UICharacterPreviewPopup::Hide() {
    UIBase::Hide();
    // The menu and the list behind may show what was just changed here, so both are refreshed on
    // each way out through Hide.
    UIManager::Instance().Refresh<UICharacterFocusing, UICharacterResourcesPopup>();
}

void UICharacterPreviewPopup::OnHide() {
    UIBase::OnHide();
    m_stage->Clear();
}
