#pragma once

#include <cstdint>
#include <functional>
#include <vector>

struct DSWhale_Questlist;
namespace WebResponse {
struct UserAccount;
}

// The next quests of the chain that the player hasn't had, at most so many.
std::vector<const DSWhale_Questlist*> NextQuests(const std::function<bool(int32_t id)>& hasHad, int64_t count);

// Hands out the next quests of the chain until every slot that the player has is taken.
void FillQuests(WebResponse::UserAccount& account);

// Whether what a goal asks for can be done on this island by now.
bool CanBeDone(const WebResponse::UserAccount& account, int32_t goalID);

// Begins the achievements that the player hasn't begun yet.
void FillAchievements(WebResponse::UserAccount& account);
