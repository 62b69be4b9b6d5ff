#pragma once

#include "ui/ui_component.h"

struct DSItem;
struct DSPackage_Setting;

// One of the things in a package. A tap shows it at large.
class UIShopPackageItemSlot : public UIComponent {
public:
    void Set(const DSPackage_Setting& setting);
    void OnTooltip();

    void OnCreate() override;

private:
    const DSItem* m_item = nullptr;
};
