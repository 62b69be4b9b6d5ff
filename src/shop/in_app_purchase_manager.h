#pragma once

#include "core/mono_singleton.h"

// The store of the device.
class InAppPurchaseManager : public MonoSingletonDontDestroy<InAppPurchaseManager> {
public:
    // Asks for the products, unless they are there. The answer sets both flags.
    void InitStore() { m_initStore = true; }

    bool m_initStore = false;
    bool m_availableStore = false;
};
