/*
 * Fills up the account's achievements before answering with them, so the game also gets those just
 * added.
 */
#include "common/account/quests.h"
#include "common/wire/quest_operations.h"
#include "server/operation.h"

namespace {
WebResponse::RefreshAchievements RefreshAchievements(Call& call, const WebRequest::RefreshAchievements&) {
    FillAchievements(call.account);
    return {{}, call.account.userAchievements};
}
const Operation operation(RefreshAchievements);
}  // namespace
