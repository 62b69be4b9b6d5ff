/*
 * Keeps a carousel of the packages that can be bought now, with a dot for each as far as the dots
 * reach. OnEnable rebuilds the list and starts the view anew only if the list has changed. The
 * view counts positions without end, and GetWrapIndex turns them into places in m_datas. The
 * routine that moves it on stops during a drag and starts again after it.
 */
#include "shop/ui_shop_package_group.h"

#include <algorithm>

#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "engine/interface/interface.h"
#include "player/purchase_record.h"
#include "shop/ui_shop_package_slot.h"
#include "ui/ui_dot_indicator.h"

REGISTER_COMPONENT(UIShopPackageGroup);
REGISTER_COMPONENT(UIShopPackageShelf);

namespace {
constexpr float CarouselSeconds = 5;
}

void UIShopPackageGroup::OnCreate() {
    UIComponent::OnCreate();
    for (UIDotIndicator* dot : Owner()->GetAllInChildren<UIDotIndicator>(true)) m_dots.emplace_back(dot);
    m_view->SetOnBeginDrag([this] { m_carousel.Stop(); });
    m_view->SetOnEndDrag([this] { StartCarousel(); });
    m_view->SetOnNearestChanged([this](int) { UpdatePackage(); });
}

void UIShopPackageGroup::OnEnable() {
    const std::vector<int32_t> before = std::exchange(m_datas, Available());
    if (m_groupLabel) {
        // Hiding the owner also ends its own chance to come back; UIShopPackageShelf switches it
        // on again to have it checked.
        m_groupLabel->SetActive(!m_datas.empty());
        Owner()->SetActive(!m_datas.empty());
    }
    for (size_t i = 0; i < m_dots.size(); ++i) {
        m_dots[i]->Owner()->SetActive(i < m_datas.size());
        m_dots[i]->Set(static_cast<int>(i), [this](int index) { OnDotNavigation(index); });
    }
    if (m_datas != before) {
        // A single package gets a view with ends, as there is nothing to go round to.
        m_view->Begin(m_datas.size() > 1 ? RecyclingView::Endless : static_cast<int>(m_datas.size()),
                      [this](int index) { return OnUpdateLoopList(index); });
        CallLater("MoveTo", 0, [this] { m_view->MoveTo(0); });  // once it has its width
    } else {
        m_view->Redraw();
    }
    if (m_datas.empty()) return;
    UpdatePackage();
    // A refresh must not restart the running wait, nor move the view under a finger. The end of
    // the drag starts it then.
    if (!m_carousel.IsRunning() && !m_view->IsDragged()) StartCarousel();
}

std::vector<int32_t> UIShopPackageGroup::Available() const {
    std::vector<int32_t> products;
    for (const DSProducts_Display& row : RowsOf<DSProducts_Display>(m_key))
        if (PurchaseRecord::AvailablePurchase(row.ProductID)) products.push_back(row.ProductID);
    return products;
}

SceneObject* UIShopPackageGroup::OnUpdateLoopList(int index) {
    auto* banner = m_view->NewItem<UIShopPackageSlot>("UIShopPackageSlot");
    banner->Set(m_datas[GetWrapIndex(index)]);
    return banner->Owner();
}

size_t UIShopPackageGroup::GetWrapIndex(int index) const {
    const int count = static_cast<int>(m_datas.size());
    // The remainder of a negative index is negative, hence the added count: with 3 packages, -1
    // gives -1, then 2. The list must not be empty.
    return static_cast<size_t>((index % count + count) % count);
}

void UIShopPackageGroup::StartCarousel() {
    m_carousel.Stop();
    if (m_useCarousel && m_datas.size() > 1) m_carousel = StartRoutine(Carousel(CarouselSeconds));
}

Routine UIShopPackageGroup::Carousel(float time) {
    while (true) {
        co_await Seconds{time};
        // A press skips this turn only, and the next comes after another full wait.
        if (!Interface::HasPresses(*Owner())) m_view->SnapTo(m_view->NearestIndex() + 1);
    }
}

void UIShopPackageGroup::OnDotNavigation(int index) {
    const int count = static_cast<int>(m_datas.size());
    const int now = m_view->NearestIndex();
    const int onwards = static_cast<int>(GetWrapIndex(index - now));
    // With 5 packages, going from 0 to 4 is 4 onwards; 8 is more than 5, so it becomes one step
    // back. An exact half goes onwards.
    m_view->SnapTo(now + (onwards * 2 > count ? onwards - count : onwards));
    StartCarousel();  // anew
}

void UIShopPackageGroup::UpdatePackage() {
    for (const Ref<UIDotIndicator>& dot : m_dots) dot->Select(static_cast<int>(GetWrapIndex(m_view->NearestIndex())));
}

void UIShopPackageShelf::OnEnable() {
    for (const Ref<UIShopPackageGroup>& group : m_groups) group->Owner()->SetActive(true);
    // Each group asks the purchase record again here, so the answer does not depend on which
    // groups have just hidden themselves.
    m_soldOut->SetActive(std::ranges::all_of(m_groups, [](const auto& group) { return group->IsSoldOut(); }));
}
