#pragma once

#include "common/account/guide_field.h"
#include "ui/ui_base.h"

class UIFooterFacilitiesUpgrade;
class UIFooterLandscapeButton;
class UIFooterSimpleFacilitiesUpgrade;

// The thumb's bar below the island: where one can go, and above it what can be raised now.
class UIFooter : public UIBase {
public:
    // A content has opened: its button shows it, and can be used when that is over.
    void UnlockContent(GuideField field);

    // Somebody has raised a facility elsewhere: the one that the footer offers may not be the next one any more.
    static void ForgetUpgrade();

    // What opens the list of all upgrades: one of two buttons, which take turns. Null while they do.
    SceneObject* WayToUpgrades() const;
    // The badge on it that opens what the whale can learn, while there is something.
    SceneObject* WayToSkills() const;
    // Each leads to a button of the footer, and on to what it opens. The last three leave it to the caller whether
    // their time has come.
    void StartWhaleDecoGuide();
    void StartAquaPetGuide();
    void StartResearchGuide();
    void StartNickNameGuide();
    void StartWhaleLevelUpGuide();

    void OnPopulation();
    void OnDecorating();
    void OnAquarium();
    void OnLandscape();
    void OnCamera();

    void OnCreate() override;
    using UIBase::OnRefresh;
    void OnRefresh() override;
    void Hide() override;
    void OnShow() override;

    Ref<UIFooterFacilitiesUpgrade> m_facilitiesUpgrade;
    Ref<UIFooterSimpleFacilitiesUpgrade> m_facilitiesSimple;
    Ref<UIFooterLandscapeButton> m_landscapeButton;
    FIELDS_AFTER(UIBase, m_facilitiesUpgrade, m_facilitiesSimple, m_landscapeButton)

private:
    void SetNoti();
    void SetPopulationNoti();
    Routine OnUpdate();
    void ShowUpgrade(bool shown);

    RoutineHandle m_update;
    bool m_hasRoom = false;  // the header has made room for the large panel
};
