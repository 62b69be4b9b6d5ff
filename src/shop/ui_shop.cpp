#include "shop/ui_shop.h"

#include "ui/opens_later.h"
#include "ui/ui_manager.h"

void UIShop::Open(DisplayType type, float verticalNormalizedPosition) {
    if (OpensLater("UIShop")) return;
    UIManager& screens = UIManager::Instance();
    screens.StartRoutine(
        screens.InitIAP([=] { UIManager::Instance().ShowUI<UIShop>()->SetDisplay(type, verticalNormalizedPosition); }));
}
