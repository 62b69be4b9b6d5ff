/*
 * Gives the whale the trimmed name if it passes as one. An empty stored name tells that this is
 * the first, so the present has to be granted before the new name is stored.
 */
#include "common/letters.h"
#include "common/tables/game_setting.h"
#include "common/wire/whale_operations.h"
#include "server/server_steps.h"

namespace {
// The whale gets a name. The first one brings a present.
WebResponse::Response UpdateNickName(Call& call, const WebRequest::UpdateNickName& request) {
    const std::string_view name = Letters::Trimmed(request.nickName);
    if (!Letters::IsName(name)) throw Refusal("A name has one to twelve letters.");
    if (call.account.nickName.empty()) GrantPackage(call, GameSetting::Int("CreateFirstNickNameRewardPackageID"));
    call.account.nickName = name;
    return {};
}
const Operation operation(UpdateNickName);
}  // namespace
