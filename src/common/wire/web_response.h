#pragma once

#include <cstdint>
#include <string>

#include "engine/reflect.h"

// What the server answers. Every member is always sent: lists may be empty, never absent.
namespace WebResponse {
// result is 0 for success; on any other value errorMessage is shown to the player.
struct Response {
    static constexpr int32_t AnotherPlayer = 2;  // a sign-in that can't prove to be who it says
    int32_t result = 0;
    std::string errorMessage, serverTime;
    FIELDS(result, errorMessage, serverTime)
};
}  // namespace WebResponse
