/*
 * Fills one cell of the album in one of three ways: an inhabitant kind that can be had, one still
 * locked, or a helper. Cells are recycled, so a fill replaces the callback of the row shown
 * before. A click on the action runs that callback, while the button for missing items leads to
 * the popup for getting more.
 */
#include "residents_ui/ui_population_slot.h"

#include "actors/character_logic.h"
#include "actors/character_manager.h"
#include "common/game_util.h"
#include "common/tables/inhabitant_rows.h"
#include "data/localization.h"
#include "player/item_container.h"
#include "player/npc_container.h"
#include "player/user_population.h"
#include "shop/ui_not_enough_item_popup.h"
#include "ui/ellipsised_text.h"
#include "ui/price_tag.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIPopulationSlot);

namespace {
std::string Of(const BigInt& count, int32_t limit) { return count.ToString() + "/" + std::to_string(limit); }
}  // namespace

void UIPopulationSlot::OnCreate() {
    UIComponent::OnCreate();
    // The layouts that share this component don't all have both buttons, so each is looked for
    // before it is wired.
    if (m_buttonList.HasComponent("Btn_Action")) AddClickListener<&UIPopulationSlot::OnClick>("Btn_Action");
    if (m_buttonList.HasComponent("Btn_NotEnough")) AddClickListener<&UIPopulationSlot::OnNotEnough>("Btn_NotEnough");
}

void UIPopulationSlot::Set(const DSCharacter& data, std::function<void()> callback) {
    m_callback = std::move(callback);
    GameUtil::SetEllipsisedText(m_textList["NameText"], Localization::GetText(data.Title_));
    SetIcon("Icon", data.Icon);
    SetText("DescText", Localization::GetText(data.Desc_));
    const bool hasRoom = CharacterLogic::HasRoom(data);
    SetText("LimitText", Of(CharacterLogic::CountOfKind(data.Key()), data.MaxCount));
    // Either the "max" text or the button is shown, never both.
    m_textList["MaxText"]->Owner()->SetActive(!hasRoom);
    GetButton("Btn_Action")->Owner()->SetActive(hasRoom);
    GetButton("Btn_Action")
        ->Need<PriceTag>()
        .Set(CharacterManager::Instance().CharacterUnlockItemID, UserData::GetCharacterCreateCost());
    GetButton("Btn_Action")->SetWaits(!UserData::HasFreeBed());
}

void UIPopulationSlot::SetLock(const DSCharacter& data) {
    // A recycled cell must not act for the row it showed before.
    m_callback = {};
    SetIcon("Icon", data.Icon);
    GameUtil::SetEllipsisedText(m_textList["NameText"], Localization::GetText(data.Title_));
    SetText("DescText", Localization::GetText(data.UnlockDesc_));
}

void UIPopulationSlot::Set(const DSNpc& data, std::function<void()> callback) {
    // This has to come before the move, which leaves the callback's old value unusable.
    GetButton("Btn_Action")->SetInteractable(callback != nullptr);
    m_callback = std::move(callback);
    GameUtil::SetEllipsisedText(m_textList["NameText"], Localization::GetText(data.Title_));
    SetIcon("Icon", data.Icon);

    // A helper not yet owned is measured by what its first one takes, an owned one by what its
    // next level takes.
    int32_t item = data.InitRequiredItemID, required = data.InitRequiredValue;
    bool isComplete = false;
    if (const NpcData* npc = UserData::UserNpc->Get(data.Key())) {
        item = npc->m_nextLevelRequiredItemID;
        required = npc->m_nextLevelRequiredValue;
        // The first helper counts as one and each level's increase is added: increases of 0, 1 and
        // 2 make 4. Complete means both the last level and the full number. The level compared is
        // that of the last row read, so the rows must come in rising order.
        int32_t all = 1, last = 0;
        for (const DSNpc_Setting& level : npc->Settings()) {
            all += level.IncreaseMaxCount;
            last = level.Level;
        }
        isComplete = npc->m_level >= last && npc->m_count >= all;
    }
    ShowIf("Gradation", isComplete);
    ShowIf("Max", isComplete);

    // With 30 held of 40 the bar stands at 0.75, and with 40 or more at 1. A need of 0 also gives
    // 1, so nothing is divided by zero, and the held amount is narrowed to 32 bits only when it is
    // below the need and therefore fits.
    const BigInt held = UserData::UserInventory->GetCount(item);
    // The last level needs no more.
    const float share = held >= required ? 1.0f : static_cast<float>(held.ToInt32()) / static_cast<float>(required);
    SetText("CountText", required == 0 ? "" : Of(held, required));
    m_imageList["ProgressBar"]->SetFillAmount(share);
    ShowIf("NpcNew_Noti", UserData::UserNpc->AbleToCreateAndLevelUp(data));
    ShowIf("DisableIcon", share < 1);
    ShowIf("EnableIcon", share >= 1);
}

void UIPopulationSlot::ShowIf(std::string_view image, bool shown) {
    if (m_imageList.HasComponent(image)) SetActive(image, shown);
}

void UIPopulationSlot::OnClick() {
    // A copy is called, because the callback may redraw the album and give this slot another one
    // while it still runs.
    if (const auto callback = m_callback) callback();
}

// On a full island hearts wouldn't help.
void UIPopulationSlot::OnNotEnough() {
    // The usual callback finds the lack of beds by itself and tells the player.
    if (!UserData::HasFreeBed()) return OnClick();
    UINotEnoughItemPopup::Open(CharacterManager::Instance().CharacterUnlockItemID,
                               [] { UIManager::Instance().Hide<class UIPopulationManager>(); });
}
