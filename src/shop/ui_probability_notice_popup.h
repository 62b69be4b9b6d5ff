#pragma once

#include "ui/ui_base.h"

class RecyclingList;
struct DSItem;

// What a box or a nest can hold, and how likely each of it is: from the weights by which the server draws.
class UIProbabilityNoticePopup : public UIBase {
public:
    enum class ProbabilityType { ShopRandomBox, NestReward };
    struct UIArgument : Argument {
        ProbabilityType m_type = ProbabilityType::ShopRandomBox;
        int32_t m_id = 0;  // of the box's product, or of the nest's reward
    };
    static UIArgument Sample();
    static void Open(ProbabilityType type, int32_t id);

    void OnCreate() override;
    void OnShow() override;
    void Hide() override;

    FIELDS_AFTER(UIBase, m_loopListView)

private:
    struct SlotInfo {
        int32_t m_itemID = 0;
        std::string m_value, m_probability;
        bool m_bold = false;
    };
    SceneObject* OnGetItemByIndex(RecyclingList& listView, int32_t index) const;
    void Add(const std::string& rewardType);

    Ref<RecyclingList> m_loopListView;
    std::vector<SlotInfo> m_datas;
};

// One thing of that list.
class UIProbabilityNoticeSlot : public UIComponent {
public:
    void OnCreate() override;
    void Set(int32_t itemID, const std::string& value, bool bold, const std::string& probability);

private:
    void OnTooltip();

    const DSItem* m_item = nullptr;
};
