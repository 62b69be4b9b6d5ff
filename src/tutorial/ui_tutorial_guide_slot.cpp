/*
 * Fills one line of a guide page with the icon and localized text of its row.
 */
#include "tutorial/ui_tutorial_guide_slot.h"

#include "common/tables/general_rows.h"
#include "data/localization.h"

REGISTER_COMPONENT(UITutorialGuideSlot);

void UITutorialGuideSlot::Set(const DSGuide_Setting& row) {
    SetIcon("Icon", row.Icon);
    SetText("GuideText", Localization::GetText(row.Title_));
}
