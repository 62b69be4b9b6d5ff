/*
 * Shows a package's icon and title from its table row and marks it if won; an ID without a row
 * gives empty strings, so null is never read.
 */
#include "events/ui_package_icon_slot.h"

#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"

REGISTER_COMPONENT(UIPackageIconSlot);

void UIPackageIconSlot::Set(int32_t packageID, bool won) {
    const auto* package = TableDataManager::GetData<DSPackage>(packageID);
    SetIcon("PackageIcon", package ? package->Icon : "");
    SetText("TitleText", package ? Localization::GetText(package->Title_) : "");
    SetActive("Rewarded", won);
}
