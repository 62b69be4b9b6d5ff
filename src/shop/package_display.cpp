/*
 * Fills the parts that the displays of a package share: its contents, its banner and the last day
 * of its sale. Contents come from the DSPackage_Setting rows of the product, in their order.
 */
#include "shop/package_display.h"

#include <fmt/format.h>

#include "common/date_time.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "engine/text_template.h"
#include "shop/ui_shop_package_item_slot.h"
#include "ui/late_image.h"
#include "ui/ui_component.h"

void PackageDisplay::ShowContents(UIComponent& widget, int32_t productID) {
    const auto& contents = RowsOf<DSPackage_Setting>(productID);
    size_t shown = 0;
    for (UIShopPackageItemSlot* cell : widget.Owner()->GetAllInChildren<UIShopPackageItemSlot>(true)) {
        // Cells are reused, so each is switched on or off anew. With 3 contents and 5 cells the
        // last two go off; with 8 contents the last three aren't shown.
        cell->Owner()->SetActive(shown < contents.size());
        if (shown < contents.size()) cell->Set(contents[shown++]);
    }
}

void PackageDisplay::ShowBanner(UIComponent& widget, const DSProducts& product, const std::string& sprite) {
    const auto banner = widget.GetImage("Banner");
    // A copy, because destroying children may change the list that is walked.
    const std::vector<SceneObject*> before(banner->Owner()->Children().begin(), banner->Owner()->Children().end());
    // What moves there already goes on.
    if (before.size() != 1 || !product.Display.ends_with('/' + before[0]->Name())) {
        // The slash makes the whole last part of the path count: a child "Ship" fits "Shop/Ship",
        // but not "Shop/OldShip".
        for (SceneObject* each : before) each->Destroy();
        if (!product.Display.empty() && Resources::Exists<Template>(product.Display))
            CreateFrom(product.Display, banner->Owner());
    }
    banner->Owner()->GetOrAdd<LateImage>()->Show(sprite);
}

std::string PackageDisplay::EndOfSale(const DSProducts& product) {
    DateTime end;
    if (!DateTime::Parse(product.EndOfSale, end)) return product.EndOfSale;
    // Converted before the day is read, since the same moment can fall on another day where the
    // player is.
    end = end.OnDevice();
    return fmt::format("{:04}.{:02}.{:02}", end.Year(), end.Month(), end.Day());
}

int32_t PackageDisplay::VisitorIn(int32_t productID) {
    for (const DSPackage_Setting& content : RowsOf<DSPackage_Setting>(productID))
        if (TableDataManager::HasData<DSSpecial>(content.ItemID)) return content.ItemID;
    return 0;
}
