#pragma once

#include "engine/interface/recycling_list.h"
#include "ui/ui_base.h"

struct DSFacilities;
struct DSWhale_Status;

// Everything that grows: the facilities with their workers, the special ones, and the whale itself. Rows become others
// with the next tab.
class UIFacilitiesUpgradePopup : public UIBase {
public:
    enum class UpgradeType { Facilities, Special, Whale };
    enum class FacilitiesSlotType { NextRequired, Locked, Unlocked };
    struct FacilitiesSlotInfo {
        FacilitiesSlotType m_type;
        int32_t m_id;  // of the facility; of NextRequired the level that the whale has to reach
        bool operator==(const FacilitiesSlotInfo&) const = default;
    };

    void SetMode(UpgradeType mode);
    void RefreshList() { SetMode(m_mode); }
    void OnLevelUp();
    // While a guide points at its first row, which it answers, the list stands still.
    UIComponent* SetTutorial(bool begins);
    // This button has bought a level.
    static void ShowRise(SceneObject& button);

    // Leads to the first skill of the whale, and tells what comes of them.
    void StartResearchGuide();
    static void EndResearchGuide();
    // Lead to the first level of the whale: all the way, or from the tab that has its button.
    void StartWhaleLevelUpGuide();
    void StartWhaleLevelUpGuideSimple();

    void OnCreate() override;
    using UIBase::OnRefresh;
    void OnRefresh() override;
    void OnShow() override;
    void OnHide() override;

    // The rows of a tab: what is built, what could be next, and what waits for something else.
    static std::vector<FacilitiesSlotInfo> Rows(UpgradeType mode);

    FIELDS_AFTER(UIBase, m_loopListView)

private:
    void ShowCounts();
    void ShowSkills();
    void ListIn(std::string_view area, size_t count);
    void LeadTo(const DSFacilities& facility);
    SceneObject* OnGetListByIndex(int index);
    void SetTextActive(std::string_view text, bool active);

    Ref<RecyclingList> m_loopListView;
    UpgradeType m_mode = UpgradeType::Facilities;
    RecyclingView::Scroll m_scroll = RecyclingView::Scroll::ToStart;
    std::vector<FacilitiesSlotInfo> m_facilities;
    std::vector<const DSWhale_Status*> m_skills;
};
