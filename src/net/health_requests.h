#pragma once

#include "net/callback.h"
#include "net/web_task.h"

// A look at the server's clock, which also brings the notices for everybody.
namespace WebRequestAPI {
WebTask HealthCheck(Callback<> callback);
}  // namespace WebRequestAPI
