#include "common/account/quests.h"
#include "server/operation.h"

namespace {
WebResponse::GetUserAccount GetUserAccount(Call& call, const WebRequest::GetUserAccount&) {
    FillAchievements(call.account);  // the tables may have grown
    return {{}, call.account};
}
const Operation operation(GetUserAccount, Operation::Again::Harmless);
}  // namespace
