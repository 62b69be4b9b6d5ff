#include "server/operation.h"

namespace {
WebResponse::Response CompleteGuide(Call& call, const WebRequest::CompleteGuide& request) {
    call.account.completedGuideField |= request.guideID;  // each guide is a bit
    return {};
}
const Operation operation(CompleteGuide);
}  // namespace
