#pragma once

#include <string>

class UIComponent;
struct DSProducts;

// What banners, rows and previews of packages have in common.
namespace PackageDisplay {
// As much of what is in it as there are cells below the widget; the others are switched off.
void ShowContents(UIComponent& widget, int32_t productID);
// The image "Banner", and on it the thing that goes with the package, if it has one.
void ShowBanner(UIComponent& widget, const DSProducts& product, const std::string& sprite);
// The day on which it ends, where the player is; a text that is no date stays as it is.
std::string EndOfSale(const DSProducts& product);
// Whether a special visitor comes with it, and which: the first one's id, or 0.
int32_t VisitorIn(int32_t productID);
}  // namespace PackageDisplay
