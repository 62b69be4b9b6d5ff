/*
 * Passes what the player did on to the matching quests, both the daily ones and those of the
 * running season pass. Count adds to a quest's progress, while Event with a value sets it to a
 * state such as a level. Both go through Report and ReportToSeasonPass, which take the change as a
 * function and skip completed quests. Refresh feeds the current state through the same way, so
 * that quests loaded later catch up.
 */
#include "economy/quest_manager.h"

#include "common/tables/facility_rows.h"
#include "common/tables/game_define.h"
#include "common/tables/item_rows.h"
#include "core/changes.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/log.h"
#include "player/character_container.h"
#include "player/facilities_container.h"
#include "player/game_event.h"
#include "player/npc_container.h"
#include "player/quest_container.h"
#include "player/season_pass_container.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "player/user_population.h"
#include "ui/game_notification_manager.h"
#include "ui/ui_manager.h"

namespace {
// Quest types are found by name, so a facility type "Altar" with "LevelUp" asks for
// "AltarLevelUp". Renaming a type in the table or in the enum breaks the link.
QuestData::QuestType QuestOf(std::string_view before, std::string_view facilitiesType, std::string_view after) {
    return QuestData::GetType(std::string(before).append(facilitiesType).append(after));
}

auto CountsInSeason(int32_t times) {
    return [times](SeasonPassQuestData& quest) {
        quest.Increse(times);
        Log::Info("시즌패스 퀘스트 진행 =============> {}[{}/{}]", quest.Title(), quest.m_count, quest.Data->Value);
    };
}
}  // namespace

QuestManager::QuestType QuestManager::LevelQuest(std::string_view facilitiesType) {
    return QuestOf("", facilitiesType, "LevelUp");
}
QuestManager::QuestType QuestManager::WorkerLevelQuest(std::string_view facilitiesType) {
    return QuestOf("", facilitiesType, "WorkerLevelUp");
}

template<class Advance> void QuestManager::Report(QuestType type, bool isToastAllowed, Advance advance) {
    bool isGoalReached = false;
    for (QuestData* quest : UserData::UserQuest->Get(type)) {
        // Completed quests are passed over, so one that was finished earlier can't raise the toast
        // again.
        if (quest->IsComplete()) continue;
        advance(*quest);
        // Gathers over all quests of the type: two finished by one report still give a single
        // toast.
        isGoalReached |= quest->IsComplete();
    }
    Changes::Note(Change::Quests);
    // With the quest window open the player sees the progress there, so no toast is shown.
    if (isGoalReached && isToastAllowed && !UIManager::Instance().IsShowUI<class UIQuest>())
        GameNotificationManager::Toast(Text(Words::QuestDone));
}

template<class Advance> void QuestManager::ReportToSeasonPass(QuestType type, Advance advance) {
    // Season quests don't advance until the facility that unlocks the pass is there, nor without a
    // season under way. What is reported before that is not kept for later.
    if (UserData::UserFacilities->IsLock(GameDefine::SeasonPassUnlockFacilitiesID)) return;
    if (!GameEvent::UserEventSeasonPass || !GameEvent::UserEventSeasonPass->m_doing) return;
    for (SeasonPassQuestData* quest : GameEvent::UserEventSeasonPass->m_doing->Get(type))
        if (!quest->IsComplete()) advance(*quest);
    Changes::Note(Change::Season);
}

void QuestManager::Event(QuestType type) { Count(type, 1); }

void QuestManager::Count(QuestType type, int32_t times) {
    // Zero and negative times are dropped, so progress can't be counted down.
    if (times <= 0) return;
    if (UserData::CompetedTutorial) ReportToSeasonPass(type, CountsInSeason(times));
    // During the tutorial the quests advance too, but without a toast, and the season pass is left
    // out.
    Report(type, UserData::CompetedTutorial, [=](QuestData& quest) { quest.Increse(times); });
}

void QuestManager::Event(QuestType type, int32_t value) {
    if (UserData::CompetedTutorial) SeasonPassEvent(type, value);
    // Unlike Count, this allows the toast during the tutorial as well.
    Report(type, true, [=](QuestData& quest) { quest.Set(value); });
}

void QuestManager::SeasonPassEvent(QuestType type) { ReportToSeasonPass(type, CountsInSeason(1)); }

void QuestManager::SeasonPassEvent(QuestType type, int32_t value) {
    ReportToSeasonPass(type, [=](SeasonPassQuestData& quest) { quest.Set(value); });
}

// Uses only the form that sets a value, so running it again reports the same state and adds
// nothing. Through Event it reaches the season pass too.
void QuestManager::Refresh() {
    Event(QuestType::CreatePets, UserData::UserNpc->GetBoughtCount());
    for (const FacilitiesData& facility : UserData::UserFacilities->GetAll()) {
        const std::string& kind = facility.Data->Type;
        // Owning the facility is reported as 1. Kinds without such a quest give None and are left
        // out.
        if (const QuestType quest = QuestOf("Create", kind, ""); quest != QuestType::None) Event(quest, 1);
        if (const QuestType quest = LevelQuest(kind); quest != QuestType::None) Event(quest, facility.Level);
        // A facility without a worker has no level to report.
        if (const QuestType quest = WorkerLevelQuest(kind); quest != QuestType::None && facility.Worker)
            Event(quest, facility.Worker->Level);
    }
    Event(QuestType::GlowthUpChild, static_cast<int32_t>(UserData::UserCharacter->Count()));
    Event(QuestType::CreateChild, UserData::PopulationCount());
    Event(QuestType::WhaleLevel, UserData::Level);
}
