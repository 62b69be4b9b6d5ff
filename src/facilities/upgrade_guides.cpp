/*
 * Builds the guides for the upgrade popup: one for research and two ways into the first level-up
 * of the whale. Each is put together from steps, mostly an action with a condition that ends it,
 * and then started. The steps hold the popup by Ref, and the helpers for the tab and the level-up
 * button are shared between guides.
 */
#include <algorithm>

#include "engine/scene_object.h"
#include "facilities/ui_facilities_upgrade_popup.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "player/whale_status_contanier.h"
#include "tutorial/guide.h"
#include "ui/ui_manager.h"

// The guides that go on in the list of all that grows. Each opening builds that screen anew, so none may rely on it.

namespace {
using Popup = Ref<UIFacilitiesUpgradePopup>;
constexpr int32_t AboutToGrowText = 10047;
constexpr const char* SkillsPages = "Tutorial_Guide8";

bool IsFirstWhaleLevelDue() {
    return UserData::Level == 1 && !UserData::HasCompletedGuide(GuideField::WhaleLevelUp) &&
           UserData::UserWhaleStatus->AbleWhaleLevelUp();
}

void PointAtWhaleTab(Guide& guide, const Popup& popup) {
    // The open tab is the one whose button can't be tapped, so that state ends the step.
    guide.PointAtUntil([popup] { return popup->GetButton("Tab_Skill")->Owner(); },
                       [popup] { return !popup->GetButton("Tab_Skill")->IsInteractable(); });
}

// The island's show follows, and ends it.
void PointAtWhaleLevelUp(Guide& guide, const Popup& popup) {
    // The step ends when the level has really risen, which GrowWhale does after the server's
    // answer, and not at the tap.
    guide.Step(
        [popup] {
            Guide::PointAt(*popup->GetButton("Btn_LevelUp")->Owner());
            Guide::Say(AboutToGrowText, Guide::Place::Whale, Guide::Until::Hushed);
        },
        [] { return UserData::Level > 1; });
    guide.Start(&Guide::Hush);
}
}  // namespace

void UIFacilitiesUpgradePopup::StartResearchGuide() {
    const Popup popup = this;
    Guide guide("Research");
    guide.GoOn();
    guide.Step([] { UIManager::Instance().Hide<class UITutorialDialogue>(); }, {});
    PointAtWhaleTab(guide, popup);
    // SetTutorial may give no row, and then there is no button to point at.
    guide.PointAtUntil(
        [popup]() -> SceneObject* {
            const UIComponent* skill = popup->SetTutorial(true);
            return skill ? skill->GetButton("Btn_Upgrade")->Owner() : nullptr;
        },
        [] { return UserData::UserWhaleStatus->HasLearned(); });
    guide.Step(
        [popup] {
            popup->SetTutorial(false);
            Guide::Explain("Research", GuideField::Research, SkillsPages);  // once this list is closed
            Guide::Complete(GuideField::Research);
        },
        {});
    guide.AwaitReturn();
    // Also resets the list when the guide stops before the step above; by then the popup may be
    // gone.
    guide.Finally([popup] {
        if (popup) popup->SetTutorial(false);
    });
    // Compares the level with that at the start. Begun at 3 and ended at 3, the pages follow at
    // once; ended at 4, they are left to CatchUp.
    guide.Start([before = UserData::Level] {
        if (UserData::Level == before) return EndResearchGuide();
        Guide::End();
        Guide::CatchUp();  // the pages come once the player has seen it grow
    });
}

void UIFacilitiesUpgradePopup::EndResearchGuide() {
    // The guide's own step may have completed it already.
    if (!UserData::HasCompletedGuide(GuideField::Research)) Guide::Complete(GuideField::Research);
    Guide::EndWithPages(SkillsPages);
}

void UIFacilitiesUpgradePopup::StartWhaleLevelUpGuide() {
    if (!IsFirstWhaleLevelDue()) return;
    const Popup popup = this;
    Guide guide("WhaleLevelUp");
    guide.GoOn();
    PointAtWhaleTab(guide, popup);
    PointAtWhaleLevelUp(guide, popup);
}

void UIFacilitiesUpgradePopup::StartWhaleLevelUpGuideSimple() {
    // Unlike the one above, this asks whether a guide may begin, takes its turn and goes straight
    // to the button without the tab.
    if (!Guide::MayBegin() || !IsFirstWhaleLevelDue()) return;
    Guide guide("WhaleLevelUp");
    guide.TakeTurn();
    PointAtWhaleLevelUp(guide, this);
}
