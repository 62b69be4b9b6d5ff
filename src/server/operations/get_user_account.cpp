#include "server/operation.h"
#include "server/quests.h"

namespace {
WebResponse::GetUserAccount GetUserAccount(Call& call, const WebRequest::GetUserAccount&) {
    FillAchievements(call.account);  // the tables may have grown
    return {{}, call.account};
}
const Operation operation("GET", GetUserAccount, Operation::Again::Harmless);
}  // namespace
