#include "net/platform_kit.h"

#include "net/guest_kit.h"

namespace {
PlatformKit* s_replacement = nullptr;
}

PlatformKit& PlatformKit::Instance() {
    static GuestKit kit;
    return s_replacement ? *s_replacement : kit;
}

void PlatformKit::Replace(PlatformKit* kit) { s_replacement = kit; }
