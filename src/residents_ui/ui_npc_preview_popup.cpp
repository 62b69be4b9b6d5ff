/*
 * Puts one helper on a model stage with its description and bonus, and lets the player tie it to a
 * resident as a friend or part the two. The argument given at opening drives it: OnShow and a
 * refresh that brings an argument fill the whole popup, while a plain refresh redoes just the
 * friendship part. Linking is handed to the resident's own screen, unlinking is done here, and
 * both then close this popup.
 */
#include "residents_ui/ui_npc_preview_popup.h"

#include "actors/character_anim.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/npc_base_model.h"
#include "actors/npc_bonus.h"
#include "common/game_util.h"
#include "common/tables/inhabitant_rows.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/scene_object.h"
#include "hud/item_description.h"
#include "player/npc_container.h"
#include "residents_ui/ui_character_focusing.h"
#include "residents_ui/ui_character_resources_popup.h"
#include "residents_ui/wardrobe.h"
#include "ui/model_stage.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UINpcPreviewPopup);

UINpcPreviewPopup::UIArgument UINpcPreviewPopup::Sample() {
    return {.m_data = &TableDataManager::TableOf<DSNpc>().Rows().front()};
}

void UINpcPreviewPopup::OnCreate() {
    UIBase::OnCreate();
    for (const char* name : {"Dimmed", "Btn_Close", "Btn_Ok"}) AddClickListener<&UINpcPreviewPopup::Hide>(name);
    AddClickListener<&UINpcPreviewPopup::OnLink>("Btn_Link");
    AddClickListener<&UINpcPreviewPopup::OnUnLink>("Btn_Unlink");
}

void UINpcPreviewPopup::OnShow() {
    UIBase::OnShow();
    if (const auto opened = GetArgument<UIArgument>(); opened && opened->m_data) Fill(*opened);
}

void UINpcPreviewPopup::OnRefresh(ArgumentPtr argument) {
    UIBase::OnRefresh(std::move(argument));
    if (const auto opened = GetArgument<UIArgument>(); opened && opened->m_data) Fill(*opened);
}

void UINpcPreviewPopup::OnRefresh() {
    // The texts and the model stay as they are, so a plain refresh doesn't put the helper on the
    // stage again or restart its idle animation.
    if (const auto opened = GetArgument<UIArgument>(); opened && opened->m_data) ShowFriendship(*opened);
}

void UINpcPreviewPopup::Fill(const UIArgument& opened) {
    m_character = opened.m_character;
    SetText("TitleText", Localization::GetText(opened.m_data->Title_));
    SetText("DescText", HelperDescription(*opened.m_data));

    ShowFriendship(opened);

    // A helper the player owns shows the bonus of its present setting, any other that of the first
    // setting row for its type. With no such row a null goes to BonusLines, and an empty result
    // hides the whole block.
    const NpcData* owned = UserData::UserNpc->Get(opened.m_data->Key());
    const auto levels = RowsOf<DSNpc_Setting>(opened.m_data->Type);
    const std::string bonus = BonusLines(owned ? owned->m_setting : levels.empty() ? nullptr : &levels.front());
    SetActive("Capability", !bonus.empty());
    SetText("CapabilityText", bonus);

    SceneObject* helper = m_stage->Show(opened.m_data->Model);
    if (helper) helper->Need<NpcBaseModel>().PlayAnimation(CharacterAnimationState::Idle, false);
}

void UINpcPreviewPopup::ShowFriendship(const UIArgument& opened) {
    // A free helper of the player's gets Btn_Link, one already linked gets Btn_Unlink and Btn_Ok,
    // one that is somebody else's friend gets Btn_Ok and that friend's nickname. Without a uid
    // nothing may change, so only Btn_Ok can be left.
    const bool isHere = !opened.m_uid.empty(), mayChange = isHere && !opened.m_onlyView && !opened.m_disableLink;
    const bool isFriend = opened.m_linked && isHere && m_character;
    const CharacterModel* other = isFriend || !isHere || opened.m_onlyView
                                      ? nullptr
                                      : Wardrobe::FriendOf(CharacterManager::Instance().Get(opened.m_uid));
    const auto show = [this](const char* button, bool shown) { GetButton(button)->Owner()->SetActive(shown); };
    show("Btn_Link", mayChange && !other && !isFriend);  // who is a friend already would begin at day 1 again
    show("Btn_Unlink", mayChange && opened.m_linked);
    show("Btn_Ok", !opened.m_onlyView && !opened.m_disableLink && (!mayChange || other || isFriend));
    SetActive("Indicator", isFriend || other);
    if (isFriend)
        SetText("IndicatorText",
                GameUtil::Format(Text(Words::DayOfFriendship), Wardrobe::DaysOfFriendship(*m_character->m_data)));
    if (other) SetText("IndicatorText", GameUtil::Format(Text(Words::FriendOf), other->m_data->m_nickName));
}

// The friends are brought together on the resident's own screen.
void UINpcPreviewPopup::OnLink() {
    UIManager& screens = UIManager::Instance();
    const auto opened = GetArgument<UIArgument>();
    screens.Hide<UICharacterResourcesPopup>();
    screens.Refresh<UICharacterFocusing>();
    if (auto* resident = screens.GetUI<UICharacterFocusing>())
        resident->OnEquipFriends(opened->m_uid, opened->m_data->Key());
    Hide();
}

void UINpcPreviewPopup::OnUnLink() {
    OnUnEquipFriends(GetArgument<UIArgument>()->m_uid);
    UIManager::Instance().Hide<UICharacterResourcesPopup>();
    UIManager::Instance().Refresh<UICharacterFocusing>();
    Hide();
}

void UINpcPreviewPopup::OnUnEquipFriends(const std::string& uid) {
    // Nothing ends unless the resident's friend is still this very helper, so a popup left open
    // over a change can't part the resident from another one.
    if (!m_character || uid.empty() || m_character->m_friendKey != uid) return;
    Wardrobe::EndFriendship(*m_character);
    Wardrobe::Send(*m_character->m_data);
}

void UINpcPreviewPopup::OnHide() {
    UIBase::OnHide();
    // Fill puts the helper on the stage again at the next opening.
    m_stage->Clear();
}
