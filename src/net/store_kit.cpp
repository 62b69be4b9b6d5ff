#include "net/store_kit.h"

#include "net/local_store.h"

StoreKit& StoreKit::Instance() {
    static LocalStore store;
    return s_replacement ? *s_replacement : store;
}
