#pragma once

#include "ui/ui_component.h"

// What stands above the footer while a facility can be raised: how many facilities, workers and skills of the whale the
// player could pay for now.
class UIFooterFacilitiesUpgrade : public UIComponent {
public:
    void Refresh(int32_t ableFacilitiesLevelUpCount, int32_t ableWorkerLevelUpCount, int32_t ableStatusLevelUpCount);
    // Has it choose anew which facility it offers. It offers none yet.
    void Reset() {}

    void OnCreate() override;

    // Of both panels: the badges, the facility whose next level is the cheapest, and what their button opens.
    static void SetCounts(UIComponent& panel, int32_t facilities, int32_t workers, int32_t skills);
    static void ShowNext(UIComponent& panel);
    static void OnOpenPopup();
};
