#pragma once

#include "common/date_time.h"
#include "engine/interface/recycling_list.h"
#include "ui/ui_base.h"

class CountdownTimer;
struct DSSeasonpass_Setting;

// The season: a path of sunbeams that leads from level to level up to the sun, and the quests of the day that bring
// them, which slide up from below.
class UISeasonPass : public UIBase {
public:
    // A place that tells how many of today's quests are done.
    struct DailyQuestProgress {
        Ref<Image> m_progress;
        Ref<Label> m_text;
        FIELDS(m_progress, m_text)
    };
    static ArgumentPtr Sample();

    void OnCreate() override;
    void OnShow() override;
    using UIBase::OnRefresh;
    void OnRefresh() override;
    bool GivesWay() override;  // with its list of quests, which would take its time to close

    void MoveToLevel(int level);
    void ShowQuestList();
    void HideQuestList();

    FIELDS_AFTER(UIBase, m_eventID, m_questProgress, m_quests, m_loopQuestListView, m_loopProgressListView)

private:
    void OnClose();
    void OnRefreshQuest();
    static void DealAnew(DateTime asked);
    void SetProgress();
    void ShowClaimable();
    // The ticket, and what other quests cost, until the season ends.
    void ShowPass();
    void ShowDailyProgress();
    void FillQuestList(RecyclingView::Scroll scroll);
    void StartCountdown();
    void CompleteTimer();
    // Answers how long it takes.
    float PlayOnly(std::string_view tween, std::string_view other);
    void SetQuestListShown(bool shown);
    bool IsQuestListOpen() const { return m_quests->IsActiveSelf(); }
    int CurrentLevel() const;
    SceneObject* OnGetQuestByIndex(int index);
    SceneObject* OnGetProgressByIndex(int index);
    // The reward of a quest leaves from where it stood.
    void OnFillProgress(int32_t quest, SceneObject* start);

    int32_t m_eventID = 0;
    std::vector<DailyQuestProgress> m_questProgress;
    Ref<SceneObject> m_quests;  // all that slides up
    Ref<RecyclingList> m_loopQuestListView;
    Ref<RecyclingList> m_loopProgressListView;
    Ref<CountdownTimer> m_timer;
    const DSSeasonpass_Setting* m_setting = nullptr;  // the level that is reached, none before the first
    std::vector<int32_t> m_progress;                  // the levels
    std::vector<int32_t> m_quest;                     // those whose reward wasn't taken yet
};
