/*
 * Defines two signed-in steps: CompleteTutorial carries synced state and uses up a key, while
 * CompleteGuide is unsigned and carries just guideID.
 */
#pragma once

#include "common/wire/sync_data.h"
#include "common/wire/web_request.h"

// First steps.
namespace WebRequest {
struct CompleteTutorial : SyncData {
    static constexpr auto Endpoint = Post("api/v1/CompleteTutorial");
};

struct CompleteGuide : Request {
    static constexpr auto Endpoint = Post("api/v1/CompleteGuide", Unsigned);
    int32_t guideID = 0;
    FIELDS_AFTER(Request, guideID)
};
}  // namespace WebRequest
