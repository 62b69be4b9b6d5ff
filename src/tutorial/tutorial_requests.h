#pragma once

#include <cstdint>

#include "net/web_task.h"

// First steps.
namespace WebRequestAPI {
WebTask CompeteTutorial();
WebTask CompleteGuide(int32_t guideID);
}  // namespace WebRequestAPI
