#include "common/wire/health_operations.h"
#include "server/operation.h"

namespace {
// The game wants to know the time, and whether there is news.
WebResponse::HealthCheck HealthCheck(Call& call, const WebRequest::HealthCheck&) {
    WebResponse::HealthCheck reply;
    reply.publicNotices = call.notices();
    return reply;
}
const Operation operation(HealthCheck);
}  // namespace
