#pragma once

namespace WebResponse {
struct UserAccount;
}

// Hands out the next quests of the chain until every slot that the player has is taken.
void FillQuests(WebResponse::UserAccount& account);

// Begins the achievements that the player hasn't begun yet.
void FillAchievements(WebResponse::UserAccount& account);
