/*
 * Lists the levels of one kind of helper, with extra rungs for the places they add, and marks
 * where the player stands. OnShow reads level and count, has Rungs build the rows and then sets
 * the length of the list, which gets its cells from OnGetItemByIndex. That picks the prefab by
 * slot type and the setter by comparing the rung's level with m_level, so m_level and m_datas must
 * be set before SetCount.
 */
#include "residents_ui/ui_npc_level_info_popup.h"

#include "actors/npc_bonus.h"
#include "common/game_util.h"
#include "common/tables/inhabitant_rows.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/interface/recycling_list.h"
#include "player/npc_container.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UINpcLevelInfoPopup);
REGISTER_COMPONENT(UINpcLevelInfoSlot);

UINpcLevelInfoPopup::UIArgument UINpcLevelInfoPopup::Sample() {
    return {.m_npcID = TableDataManager::TableOf<DSNpc>().Rows().front().Key()};
}

void UINpcLevelInfoPopup::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UINpcLevelInfoPopup::Hide>("Btn_Close");
    m_loopListView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
}

void UINpcLevelInfoPopup::OnShow() {
    UIBase::OnShow();
    const auto argument = GetArgument<UIArgument>();
    const auto* kind = argument ? TableDataManager::GetData<DSNpc>(argument->m_npcID) : nullptr;
    if (!kind) return;
    const NpcData* npc = UserData::UserNpc->Get(kind->Key());
    // A kind that the player doesn't have counts as level 0 with 0 helpers.
    m_level = npc ? npc->m_level : 0;
    SetText("NameText", Localization::GetText(kind->Title_));
    SetText("CurrentLevelText", m_level != 0 ? GameUtil::Format(Text(Words::Level), m_level) : "");
    SetIcon("Thumbnail", kind->Icon);
    m_datas = Rungs(kind->Key(), m_level, npc ? npc->m_count : 0);
    m_loopListView->SetCount(static_cast<int>(m_datas.size()));
}

std::vector<UINpcLevelInfoPopup::SlotInfo> UINpcLevelInfoPopup::Rungs(int32_t npcID, int32_t level, int32_t count) {
    std::vector<SlotInfo> rungs;
    const auto* kind = TableDataManager::GetData<DSNpc>(npcID);
    if (!kind) return rungs;
    const auto levels = RowsOf<DSNpc_Setting>(kind->Type);
    for (const DSNpc_Setting& each : levels) {
        rungs.push_back(
            {each.Level, each.Level > level ? SlotType::NextLevel : SlotType::PrevLevel, BonusLines(&each)});
        // The places that a level adds come after the rung of the level above it, so a level with
        // none above gets no such rung.
        const DSNpc_Setting* before = levels.AtLevel(each.Level - 1);
        if (!before || before->IncreaseMaxCount == 0) continue;
        // Places are summed over all levels up to this one. If levels 1 and 2 add 1 and 2, granted
        // is 3 for level 2: with 4 helpers the rung is completed, with 3 it is still open.
        int32_t granted = 0;
        for (const DSNpc_Setting& lower : levels)
            if (lower.Level <= before->Level) granted += lower.IncreaseMaxCount;
        rungs.push_back({before->Level, count > granted ? SlotType::GetCompleted : SlotType::Get, kind->Icon});
    }
    return rungs;
}

SceneObject* UINpcLevelInfoPopup::OnGetItemByIndex(int index) {
    if (index < 0 || index >= std::ssize(m_datas)) return nullptr;
    const SlotInfo& info = m_datas[static_cast<size_t>(index)];
    const auto fill = [&](std::string_view name, void (UINpcLevelInfoSlot::*set)(const SlotInfo&)) {
        auto* slot = m_loopListView->NewItem<UINpcLevelInfoSlot>(name);
        (slot->*set)(info);
        return slot->Owner();
    };
    const bool isCurrent = info.m_level == m_level;
    // For a player at level 3, a rung of level 3 is current, one of level 4 is next and one of
    // level 2 is previous.
    const auto setGet = isCurrent                ? &UINpcLevelInfoSlot::SetCurrentGet
                        : m_level < info.m_level ? &UINpcLevelInfoSlot::SetNextGet
                                                 : &UINpcLevelInfoSlot::SetPrevGet;
    switch (info.m_slotType) {
    case SlotType::PrevLevel:
        // Rungs gives PrevLevel to the player's own level too, so that one is told apart here.
        return fill("UINpcLevelSlot",
                    isCurrent ? &UINpcLevelInfoSlot::SetCurrentLevel : &UINpcLevelInfoSlot::SetPrevLevel);
    case SlotType::NextLevel:
        return fill("UINpcLevelLockSlot", &UINpcLevelInfoSlot::SetNextLevel);
    case SlotType::GetCompleted:
        return fill("UINpcGetCompleted", setGet);
    case SlotType::Get:
        return fill("UINpcGet", setGet);
    }
    return nullptr;
}

// Both flags are written each time, as a reused cell may still carry the mark of another rung.
void UINpcLevelInfoSlot::Mark(bool isCurrent, bool isPrevious) {
    SetActive("Current", isCurrent);
    SetActive("Prev", isPrevious);
}

void UINpcLevelInfoSlot::SetCurrentLevel(const SlotInfo& info) {
    SetNextLevel(info);
    Mark(true, false);
}

void UINpcLevelInfoSlot::SetPrevLevel(const SlotInfo& info) {
    SetNextLevel(info);
    Mark(false, true);
}

void UINpcLevelInfoSlot::SetNextLevel(const SlotInfo& info) {
    // Sets no mark: the locked prefab is filled by this alone, and the other two level setters add
    // theirs after calling it.
    SetText("LevelText", GameUtil::Format(Text(Words::Level), info.m_level));
    SetText("InfoText", info.m_data);
}

void UINpcLevelInfoSlot::SetCurrentGet(const SlotInfo& info) {
    SetIcon("Icon", info.m_data);
    Mark(true, false);
}

void UINpcLevelInfoSlot::SetNextGet(const SlotInfo& info) {
    SetIcon("Icon", info.m_data);
    // The same prefabs also serve current and earlier rungs, so both marks are cleared and not
    // just left alone.
    Mark(false, false);
}

void UINpcLevelInfoSlot::SetPrevGet(const SlotInfo& info) {
    SetIcon("Icon", info.m_data);
    Mark(false, true);
}
