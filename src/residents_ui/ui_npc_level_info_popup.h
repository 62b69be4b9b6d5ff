#pragma once

#include "ui/ui_base.h"

class RecyclingList;

// The levels of a kind of small helper as a ladder: what each brings, and where there is room for one more.
class UINpcLevelInfoPopup : public UIBase {
public:
    enum class SlotType : uint8_t { PrevLevel, NextLevel, GetCompleted, Get };
    struct SlotInfo {
        int32_t m_level = 0;
        SlotType m_slotType = SlotType::PrevLevel;
        std::string m_data;  // the bonus lines of a level, or the picture of one more helper
    };
    struct UIArgument : Argument {
        int32_t m_npcID = 0;
    };
    static UIArgument Sample();
    // The rungs, from the lowest, for somebody with so many helpers of that level.
    static std::vector<SlotInfo> Rungs(int32_t npcID, int32_t level, int32_t count);

    void OnCreate() override;
    void OnShow() override;

    FIELDS_AFTER(UIBase, m_loopListView)

private:
    SceneObject* OnGetItemByIndex(int index);

    std::vector<SlotInfo> m_datas;
    Ref<RecyclingList> m_loopListView;
    int32_t m_level = 0;  // that the player has; 0 for none
};

// A rung of it.
class UINpcLevelInfoSlot : public UIComponent {
public:
    using SlotInfo = UINpcLevelInfoPopup::SlotInfo;

    void SetCurrentLevel(const SlotInfo& info);
    void SetPrevLevel(const SlotInfo& info);
    void SetNextLevel(const SlotInfo& info);
    void SetCurrentGet(const SlotInfo& info);
    void SetNextGet(const SlotInfo& info);
    void SetPrevGet(const SlotInfo& info);

private:
    void Mark(bool isCurrent, bool isPrevious);
};
