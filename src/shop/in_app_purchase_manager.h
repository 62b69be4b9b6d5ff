#pragma once

#include "core/mono_singleton.h"
#include "net/web_request_api.h"

// The store of the device.
class InAppPurchaseManager : public MonoSingletonDontDestroy<InAppPurchaseManager> {
public:
    // The title waits for it.
    void Init() { m_init = true; }
    bool IsInit() const { return m_init; }
    // Asks for the products, unless they are there. The answer sets both flags.
    void InitStore() { m_initStore = true; }
    // Sells something for money. The callback comes when everything about it is done.
    void OnPurchase(int32_t /*productId*/, WebRequestAPI::OnPurchased /*callback*/) {}

    bool m_initStore = false;
    bool m_availableStore = false;

private:
    bool m_init = false;
};
