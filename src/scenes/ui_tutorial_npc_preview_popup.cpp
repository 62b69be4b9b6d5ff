/*
 * Fills a popup from the table row of m_npcID and puts that resident's model on a stage, which is
 * emptied again when the popup hides.
 */
#include "scenes/ui_tutorial_npc_preview_popup.h"

#include "actors/npc_base_model.h"
#include "actors/npc_bonus.h"
#include "common/game_util.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/scene_object.h"
#include "ui/model_stage.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UITutorialNpcPreviewPopup);

void UITutorialNpcPreviewPopup::OnCreate() {
    UIBase::OnCreate();
    for (const char* name : {"Dimmed", "Btn_Close"}) AddClickListener<&UITutorialNpcPreviewPopup::Hide>(name);
}

void UITutorialNpcPreviewPopup::OnShow() {
    UIBase::OnShow();
    const auto* row = TableDataManager::GetData<DSNpc>(m_npcID);
    // An unknown id leaves the texts and the stage as they are.
    if (!row) return;
    SetText("TitleText", Localization::GetText(row->Title_));
    SetText("DescText", Localization::GetText(row->Desc_));
    SetText("IndicatorText", GameUtil::Format(Text(Words::DayOfFriendship), 1));
    const auto levels = RowsOf<DSNpc_Setting>(row->Type);
    // Just the first settings row counts. With no rows BonusLines gets null, and whenever it
    // returns an empty text the whole Capability part is hidden.
    const std::string bonus = BonusLines(levels.empty() ? nullptr : &levels.front());
    SetActive("Capability", !bonus.empty());
    SetText("CapabilityText", bonus);
    SceneObject* friendly = m_stage->Show(row->Model);
    // Show may return null, and then there is nothing to animate.
    if (friendly) friendly->Need<NpcBaseModel>().PlayAnimation(CharacterAnimationState::Idle, false);
}

void UITutorialNpcPreviewPopup::OnHide() {
    UIBase::OnHide();
    m_stage->Clear();
}
