#include "net/store_kit.h"

#include "net/local_store.h"

namespace {
StoreKit* s_replacement = nullptr;
}

StoreKit& StoreKit::Instance() {
    static LocalStore store;
    return s_replacement ? *s_replacement : store;
}

void StoreKit::Replace(StoreKit* kit) { s_replacement = kit; }
