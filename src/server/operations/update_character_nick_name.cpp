#include "common/find_in.h"
#include "common/letters.h"
#include "common/tables/game_setting.h"
#include "common/wire/resident_operations.h"
#include "server/server_steps.h"

namespace {
// The name of a resident or a child. None when nobody here has that id.
std::string* FindName(WebResponse::UserAccount& account, const std::string& uid) {
    if (auto* resident = FindIn(account.userCharacter, uid, &ServerParameter::Character::uid))
        return &resident->nickName;
    auto* child = FindIn(account.userChildren, uid, &ServerParameter::Child::uid);
    return child ? &child->nickName : nullptr;
}

// Sells a resident or a child another name.
WebResponse::Response UpdateCharacterNickName(Call& call, const WebRequest::UpdateCharacterNickName& request) {
    std::string* name = FindName(call.account, request.characterID);
    if (!name) throw Refusal("Nobody of that id lives here.");
    const std::string_view wish = Letters::Trimmed(request.nickName);
    if (!Letters::IsName(wish)) throw Refusal("A name has one to twelve letters.");
    TakeCost(call, GameSetting::Int("ModifyCharacterNameRequiredItemID"),
             GameSetting::Int("ModifyCharacterNameRequiredValue"));
    *name = wish;
    return {};
}
const Operation operation(UpdateCharacterNickName);
}  // namespace
