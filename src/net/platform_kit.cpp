#include "net/platform_kit.h"

#include "net/guest_kit.h"

PlatformKit& PlatformKit::Instance() {
    static GuestKit kit;
    return s_replacement ? *s_replacement : kit;
}
