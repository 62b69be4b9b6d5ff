#pragma once

#include "engine/interface/carousel.h"
#include "ui/ui_component.h"

class UIDotIndicator;

// The packages of a group of the table Products_Display as a carousel of banners, which goes round by itself. With a
// label, both hide while none of them can be had.
class UIShopPackageGroup : public UIComponent {
public:
    // To a package, the shorter way round.
    void OnDotNavigation(int index);
    bool IsSoldOut() const { return Available().empty(); }

    void OnCreate() override;
    void OnEnable() override;
    FIELDS_AFTER(UIComponent, m_useCarousel, m_groupLabel, m_key, m_view)

private:
    std::vector<int32_t> Available() const;
    SceneObject* OnUpdateLoopList(int index);
    size_t GetWrapIndex(int index) const;
    void StartCarousel();
    Routine Carousel(float time);
    void UpdatePackage();

    bool m_useCarousel = true;
    Ref<SceneObject> m_groupLabel;
    std::string m_key;
    Ref<::Carousel> m_view;
    std::vector<Ref<UIDotIndicator>> m_dots;
    std::vector<int32_t> m_datas;  // the products
    RoutineHandle m_carousel;
};

// What holds such groups. They are looked at again whenever it is switched on, also those that have hidden themselves.
// Something takes their place when all of them have.
class UIShopPackageShelf : public Component {
public:
    void OnEnable() override;
    FIELDS(m_groups, m_soldOut)

private:
    std::vector<Ref<UIShopPackageGroup>> m_groups;
    Ref<SceneObject> m_soldOut;
};
