#pragma once

#include "aquarium/ui_aquarium_resources_popup.h"
#include "common/big_int.h"

class RecyclingGrid;

// What the two screens that furnish the bowl have in common: the list of what the player has for it, how much room is
// left, and the ways to more room, to all that there is, and to an empty bowl.
class UIAquariumFurnishing : public UIBase {
public:
    // Points at the button that enlarges the bowl, if that costs nothing.
    void OnStartExpansionGuide();

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh() override;
    void Hide() override;

    FIELDS_AFTER(UIBase, m_loopGridView)

protected:
    using ListType = UIAquariumResourcesPopup::ListType;
    struct SlotInfo {
        int32_t m_id = 0;
        BigInt m_count;  // of those that aren't in the bowl
    };

    explicit UIAquariumFurnishing(ListType list) : m_listType(list) {}
    virtual void OnSelect(const SlotInfo& slot) = 0;
    static void LiftBowl(bool overList);

    Ref<RecyclingGrid> m_loopGridView;

private:
    std::string_view ItemType() const;
    void Fill(RecyclingView::Scroll scroll);
    void OnShowMore();
    void OnShowExpansion();
    void OnShowReset();
    SceneObject* OnGetItemByIndex(int index);

    ListType m_listType;
    std::vector<SlotInfo> m_datas;
};
