/*
 * Shows the story of a special visitor with picture, tags and favourite mark, all looked up by the
 * id in the argument. Closing the page hands control back to whoever opened it, through the
 * callback kept there.
 */
#include "residents_ui/ui_special_character_story_popup.h"

#include "common/tables/item_rows.h"
#include "data/localization.h"
#include "player/special_container.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UISpecialCharacterStoryPopup);

UISpecialCharacterStoryPopup::UIArgument UISpecialCharacterStoryPopup::Sample() { return {.m_specialID = 6004}; }

void UISpecialCharacterStoryPopup::OnCreate() {
    UIBase::OnCreate();
    for (const char* name : {"Dimmed", "Btn_Back"}) AddClickListener<&UISpecialCharacterStoryPopup::OnClose>(name);
    AddClickListener<&UISpecialCharacterStoryPopup::OnFavor>("Btn_Favor");
}

void UISpecialCharacterStoryPopup::OnShow() {
    UIBase::OnShow();
    const auto opened = GetArgument<UIArgument>();
    if (!opened) return;
    const int32_t id = opened->m_specialID;
    SetText("SpecialNameText", Localization::GetText<DSItem>(id, "Title_"));
    SetActive("FavorOn", SpecialData::IsFavorite(id));
    const auto* scenario = TableDataManager::GetData<DSSpecial_Scenario>(id);
    // Without a scenario row the name and the favourite mark are already right, and the story's
    // own fields are left untouched.
    if (!scenario) return;
    SetText("HashTagText", Localization::GetText(scenario->HashTag_));
    SetText("StoryTitle", Localization::GetText(scenario->Title_));
    SetText("StoryText", Localization::GetText(scenario->Story_));
    SetIcon("Thumbnail", scenario->Thumbnail);
}

void UISpecialCharacterStoryPopup::OnFavor() {
    const int32_t id = GetArgument<UIArgument>()->m_specialID;
    SpecialData::ToggleFavorite(id);
    SetActive("FavorOn", SpecialData::IsFavorite(id));
}

void UISpecialCharacterStoryPopup::OnClose() {
    // The page is hidden before the callback runs, since that may open another screen. The
    // callback is taken out of the argument as it is read, so closing twice runs it only once.
    Hide();
    const auto opened = GetArgument<UIArgument>();
    if (const auto callback = opened ? std::exchange(opened->m_callback, {}) : nullptr) callback();
}
