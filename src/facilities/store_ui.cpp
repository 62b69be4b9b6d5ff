#include "facilities/store_ui.h"

#include "scenes/main_controller.h"

REGISTER_COMPONENT(StoreUI);

StoreUI* StoreUI::Get() { return Take<StoreUI>("UI/Common/StoreUI", SceneCanvas()); }

void StoreUI::OnCreate() {
    WorldWidget::OnCreate();
    AddClickListener("Btn_Action", "OnRotationShopFocusIn",
                     [] { MainController::Instance()->OnRotationShopFocusIn(); });
}

void StoreUI::Active(SceneObject* target) {
    Show(target);
    FadeIn();
}
