/*
 * Builds a quest from its row in the quest list and the row of its goal, and counts its progress
 * towards Data->Value. Each change of the count after creation goes through Set, which does
 * nothing once the goal is reached.
 */
#include "player/quest_data.h"

#include <algorithm>

#include "common/game_util.h"
#include "common/tables/whale_rows.h"
#include "data/localization.h"

namespace {
const DSWhale_Quest* GoalOf(const QuestData& quest) { return RowOf<DSWhale_Quest>(quest.Data->QuestID); }
}  // namespace

// Setup comes first, as GoalOf reads Data. Without a goal row the type stays None.
std::unique_ptr<QuestData> QuestData::Create(int32_t id, int32_t count, bool completed) {
    auto quest = std::make_unique<QuestData>();
    quest->Setup(id);
    quest->m_completed = completed;
    quest->Count = std::max(count, 0);
    if (const DSWhale_Quest* goal = GoalOf(*quest)) quest->m_questType = GetType(goal->Type);
    return quest;
}

QuestData::QuestType QuestData::GetType(std::string_view text) { return GameUtil::EnumOf<QuestType>(text); }

std::string QuestData::Title() const {
    return GameUtil::Format(Localization::GetText(GoalOf(*this), "Title_"), Data->Value);
}

std::string QuestData::NavigationErrorMessage() const {
    return GameUtil::Format(Localization::GetText(GoalOf(*this), "NavigationError_"), Data->Value);
}

bool QuestData::IsComplete() const { return Count >= Data->Value; }

void QuestData::Set(int32_t value) {
    if (!IsComplete()) Count = value;
}

// The step is cut to what is left: at 8 of 10, 5 more give min(5, 2) + 8 = 10. Set alone has no
// such limit.
void QuestData::Increse(int32_t times) { Set(std::min(times, Data->Value - Count) + Count); }
