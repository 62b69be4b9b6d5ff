#include "facilities/store_ui.h"

#include "scenes/main_controller.h"

REGISTER_COMPONENT(StoreUI);

StoreUI* StoreUI::Get() {
    SceneObject* widget = Take("UI/Common/StoreUI", SceneCanvas());
    return widget ? widget->Get<StoreUI>() : nullptr;
}

void StoreUI::OnCreate() {
    WorldWidget::OnCreate();
    AddClickListener("Btn_Action", "OnRotationShopFocusIn",
                     [] { MainController::Instance()->OnRotationShopFocusIn(); });
}

void StoreUI::Active(SceneObject* target) {
    Show(target);
    FadeIn();
}
