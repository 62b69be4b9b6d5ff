#include "common/wire/facility_operations.h"
#include "server/operation.h"

namespace {
// The state that comes with the request is all there is to it.
WebResponse::Response SyncUserData(Call&, const WebRequest::SyncUserData&) { return {}; }
const Operation operation(SyncUserData);
}  // namespace
