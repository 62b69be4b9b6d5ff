/*
 * Shows the name, description and tooltip of the traveler whose table row the screen's argument
 * names, as an addition to the close-look screen. The tooltip and the dimmed layer are switched
 * together, start hidden whenever the screen is shown, and go away when the dimmed layer is
 * clicked.
 */
#include "residents_ui/ui_traveler_focusing.h"

#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/island.h"
#include "data/localization.h"
#include "engine/scene_object.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UITravelerFocusing);

UITravelerFocusing::UIArgument UITravelerFocusing::Sample() { return {.m_travelerID = "SwimmerFolk"}; }

void UITravelerFocusing::OnCreate() {
    UICloseLook::OnCreate();
    AddClickListener("Dimmed", "ShowTooltip", [this] { ShowTooltip(false); });
    AddClickListener("Btn_Tooltip", "ShowTooltip",
                     [this] { ShowTooltip(!m_imageList["GuidePopup"]->Owner()->IsActiveSelf()); });
}

void UITravelerFocusing::OnShow() {
    UICloseLook::OnShow();
    ShowTooltip(false);
}

void UITravelerFocusing::Set() {
    const auto* row = TableDataManager::GetData<DSTraveler>(GetArgument<UIArgument>()->m_travelerID);
    if (!row) return;
    SetText("TravelerName", Localization::GetText(row->Title_));
    SetText("DescText", Localization::GetText(row->Desc_));
    SetText("TooltipText", Localization::GetText(row->Tooltip_));
}

void UITravelerFocusing::ShowTooltip(bool shown) {
    for (const char* name : {"GuidePopup", "Dimmed"}) SetActive(name, shown);
}

void UITravelerFocusing::Hide() {
    UICloseLook::Hide();
    // Instance can give null, so the camera is reset only while there is an island.
    if (Island* island = Island::Instance()) island->OnResetCamera();
}
