#pragma once

#include "ui/ui_base.h"

class FacilitiesData;
class UIFooterPressedButton;

// What the list of everything that grows can be opened with.
struct UpgradeListArgument : UIBase::Argument {
    bool m_isWhaleFirst = false;
    int32_t m_facilitiesID = 0;  // whose row the player looks for
};

// What stands above the footer while a facility can be raised: the one to raise next, on a button that can be held. A
// grade comes first, which is free, then whatever costs least. Its upper edge opens the list of everything that grows.
class UIFooterFacilitiesUpgrade : public UIComponent {
public:
    void Refresh(int32_t ableFacilitiesLevelUpCount, int32_t ableWorkerLevelUpCount, int32_t ableStatusLevelUpCount);
    void Set(FacilitiesData& facility);
    void OnUpgrade(bool levelUp);
    // Has it choose anew which facility it offers.
    void Reset() { m_userFacilities = nullptr; }

    void OnCreate() override;

    // Of both panels, and of the list that they open: how many facilities, workers and skills of the whale the player
    // could pay for now.
    static void SetCounts(UIComponent& panel, int32_t facilities, int32_t workers, int32_t skills);
    static void OnOpenPopup();
    // The same with the tab of the whale in front, where its badge leads.
    static void OnOpenWhale();

    Ref<FacilitiesData> m_userFacilities;

private:
    void Choose();

    Ref<UIFooterPressedButton> m_pressedBtn;
};
