/*
 * Turns the whale's quests into a flat list of typed rows, which a recycling list then draws. Rows
 * builds them from the quests and the player's level, Fill stores them in m_datas and reports the
 * count, and OnGetItemByIndex makes the slot for an index. The data must be replaced before the
 * count, since the view's indices point into it.
 */
#include "hud/ui_quest.h"

#include "common/tables/game_setting.h"
#include "common/tables/whale_rows.h"
#include "hud/ui_quest_slot.h"
#include "player/quest_container.h"
#include "player/user_data.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIQuest);

void UIQuest::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIQuest::Hide>("Btn_Close");
    m_loopListView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
}

void UIQuest::OnShow() {
    UIBase::OnShow();
    Fill(RecyclingView::Scroll::ToStart);
}

void UIQuest::OnRefresh() {
    UIBase::OnRefresh();
    Fill(RecyclingView::Scroll::Keep);
}

void UIQuest::Fill(RecyclingView::Scroll scroll) {
    m_datas = Rows();
    m_loopListView->SetCount(static_cast<int>(m_datas.size()), scroll);
}

std::vector<UIQuest::SlotInfo> UIQuest::Rows() {
    constexpr int32_t NextQuests = 2;
    const QuestContainer& quests = *UserData::UserQuest;
    // A base of 1, no bonus and both levels reached make 3 open places.
    int32_t open = quests.QuestSlotSize + UserData::IncreaseQuestSlot;
    for (const char* level : {"FirstSlotIncreaseLevel", "SecondSlotIncreaseLevel"})
        if (UserData::Level >= GameSetting::Int(level)) ++open;

    std::vector<SlotInfo> rows{{SlotType::DoingQuestLabel}};
    // The label is already among the rows, so a size up to open admits that many quests: with 2
    // places, they enter at sizes 1 and 2.
    for (const QuestData& quest : quests.GetAll())
        if (!quest.IsCompleted() && std::ssize(rows) <= open) rows.push_back({SlotType::DoingQuestSlot, quest.Key});
    const auto next = quests.NextQuestList(NextQuests);
    // Locked places show only while more quests are to come.
    for (int32_t locked = 0; !next.empty() && locked < quests.MaxQuestSlotSize - open; ++locked)
        rows.push_back({SlotType::LockedQuestSlot, locked});
    // Only the label is there: nothing in progress and nothing locked.
    if (rows.size() == 1) rows.push_back({SlotType::AllDone});
    rows.push_back({SlotType::NextQuestLabel, static_cast<int32_t>(next.size())});
    for (const DSWhale_Questlist* quest : next) rows.push_back({SlotType::NextQuestSlot, quest->Key()});
    return rows;
}

SceneObject* UIQuest::OnGetItemByIndex(int index) {
    const auto [type, key] = m_datas[static_cast<size_t>(index)];
    const auto fill = [this, key](std::string_view name, void (UIQuestSlot::*set)(int32_t)) {
        auto* slot = m_loopListView->NewItem<UIQuestSlot>(name);
        (slot->*set)(key);
        return slot->Owner();
    };
    switch (type) {
    case SlotType::DoingQuestLabel:
        return m_loopListView->NewItem("UIDoingQuestLabel");
    case SlotType::DoingQuestSlot:
        return fill("UIDoingQuestSlot", &UIQuestSlot::SetDoingQuest);
    case SlotType::LockedQuestSlot:
        return fill("UIQuestLockSlot", &UIQuestSlot::SetLockedSlot);
    case SlotType::AllDone:
        return m_loopListView->NewItem("UIAllQuestsDone");
    case SlotType::NextQuestLabel: {
        // The ground ends where this label begins. That is why the label is in the list even when
        // no quest follows, with just its title hidden.
        m_wishes->SetHeight(m_loopListView->PlaceOf(index) + m_wishes->AnchoredPosition().y);
        SceneObject* label = m_loopListView->NewItem("UINextQuestLabel");
        label->Need("Title").SetActive(key > 0);
        return label;
    }
    case SlotType::NextQuestSlot:
        return fill("UINextQuestSlot", &UIQuestSlot::SetQuestName);
    }
    return nullptr;
}
