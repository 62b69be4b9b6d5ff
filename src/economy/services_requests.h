#pragma once

#include "net/callback.h"
#include "net/web_task.h"

// Mail, live events and the new day.
namespace WebRequestAPI {
WebTask RefreshServices(Callback<> callback);
}  // namespace WebRequestAPI
