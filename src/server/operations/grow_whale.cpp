/*
 * Lets the whale grow in two ways, by a skill or by a level of its own. Both handlers ask for a
 * price row, refuse if there is none, take the cost and then add one. They depend on each other:
 * the whale's level bears on the price of a skill, and the skills decide whether the whale may
 * level up.
 */
#include "common/account/quests.h"
#include "common/find_in.h"
#include "common/tables/whale_rows.h"
#include "common/whale_growth.h"
#include "common/wire/whale_operations.h"
#include "server/server_steps.h"

namespace {
// Points into the account, so raising the level through it changes the account itself; null if
// there is no such skill.
ServerParameter::WhaleStatus* FindSkill(WebResponse::UserAccount& account, int32_t statusID) {
    return FindIn(account.userWhaleStatus, statusID, &ServerParameter::WhaleStatus::whaleStatusID);
}

WebResponse::Response SkillUpgrade(Call& call, const WebRequest::SkillUpgrade& request) {
    ServerParameter::WhaleStatus* skill = FindSkill(call.account, request.statusID);
    if (!skill) throw Refusal("The whale has no such skill.");
    const DSWhale_Status_Setting* price = NextSkillPrice(call.account.level, request.statusID, skill->level);
    if (!price) throw Refusal("The whale has to grow before this skill can.");
    TakeCost(call, price->UpgradeCostItemID, price->UpgradeCostItemValue);
    ++skill->level;
    return {};
}
const Operation skillUpgrade(SkillUpgrade);

WebResponse::Response LevelUp(Call& call, const WebRequest::LevelUp&) {
    // A skill without a record counts as level 0 here, while SkillUpgrade refuses it.
    const WhaleGrowth growth(call.account.level, [&](int32_t statusID) {
        const auto* skill = FindSkill(call.account, statusID);
        return skill ? skill->level : 0;
    });
    const DSWhale_Level* price = growth.Price();
    if (!price) throw Refusal(growth.m_isLast ? "The whale is fully grown." : "The whale has more to learn first.");
    TakeCost(call, price->NextLevelRequiredItemID, price->NextLevelRequiredBaseValue);
    ++call.account.level;
    FillQuests(call.account);  // some levels open a slot
    return {};
}
const Operation levelUp(LevelUp);
}  // namespace
