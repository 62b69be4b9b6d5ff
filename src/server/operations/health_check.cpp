#include "server/operation.h"

namespace {
// The game only wants to know the time.
WebResponse::HealthCheck HealthCheck(Call&, const WebRequest::HealthCheck&) { return {}; }
const Operation operation(HealthCheck);
}  // namespace
