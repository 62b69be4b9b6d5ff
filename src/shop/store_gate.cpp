#include "shop/store_gate.h"

#include "shop/in_app_purchase_manager.h"
#include "ui/ui_base.h"
#include "ui/ui_manager.h"

namespace {
constexpr float StoreRestsFor = 10;

Routine Pass(Ref<UIBase> from, std::string button, std::function<void()> action) {
    co_await UIManager::Instance().InitIAP({});
    if (!from) co_return;
    if (InAppPurchaseManager::Instance().IsAvailableStore()) {
        if (from->IsShow() && !from->IsClosing()) action();
        co_return;
    }
    from->GetButton(button)->SetInteractable(false);
    co_await Seconds{StoreRestsFor};
    if (from) from->GetButton(button)->SetInteractable(true);
}
}  // namespace

void PassStoreGate(UIBase& from, std::string button, std::function<void()> action) {
    // Not its own routine, which would end for good when the screen makes room for another.
    UIManager::Instance().StartRoutine(Pass(Ref(&from), std::move(button), std::move(action)));
}
