/*
 * Redraws a product's slot when it is switched on, and again through the callback that ShowWait
 * hands over.
 */
#include "shop/ui_shop_product_slot.h"

#include "core/countdown_timer.h"

void UIShopProductSlot::OnCreate() {
    UIComponent::OnCreate();
    m_timer = GetInChildren<CountdownTimer>(true);
}

void UIShopProductSlot::OnEnable() {
    if (m_productID != 0) Redraw();
}

void UIShopProductSlot::ShowWait() {
    Offer().ShowWait(*this, m_timer.Get(), [this] { Redraw(); });
}
