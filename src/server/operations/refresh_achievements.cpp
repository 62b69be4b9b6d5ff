#include "server/operation.h"
#include "server/quests.h"

namespace {
WebResponse::RefreshAchievements RefreshAchievements(Call& call, const WebRequest::RefreshAchievements&) {
    FillAchievements(call.account);
    return {{}, call.account.userAchievements};
}
const Operation operation("GET", RefreshAchievements, Operation::Again::Harmless);
}  // namespace
