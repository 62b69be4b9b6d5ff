/*
 * Floats a sign over a target and passes a press on its button to the store. The store is looked
 * up at that moment, and without one nothing happens.
 */
#include "facilities/store_ui.h"

#include "core/island.h"
#include "facilities/store.h"

REGISTER_COMPONENT(StoreUI);

StoreUI* StoreUI::Get() { return Take<StoreUI>("UI/Common/StoreUI", SceneCanvas()); }

void StoreUI::OnCreate() {
    WorldWidget::OnCreate();
    AddWayOn("Btn_Action", {"OnRotationShopFocusIn", this, [] {
                                if (auto* store = Island::Here().GetFacilities<Store>()) store->OpenCounter();
                            }});
}

void StoreUI::Active(SceneObject* target) {
    Show(target);
    FadeIn();
}
