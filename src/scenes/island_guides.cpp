/*
 * Starts the tutorial guides that are due on arrival. Each method checks that its guide is still
 * missing from the player's record and that its own condition holds, and otherwise starts nothing.
 * The footer, the header or a resident's screen then plays the guide.
 */
#include "common/account/guide_field.h"
#include "common/game_util.h"
#include "common/tables/facility_rows.h"
#include "hud/ui_footer.h"
#include "hud/ui_header.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "player/whale_status_contanier.h"
#include "residents_ui/resident_guide.h"
#include "scenes/main_controller.h"
#include "tutorial/guide.h"
#include "ui/ui_manager.h"

// Whose time has come when the player arrives on the island.

namespace {
bool Lacks(GuideField guide) { return !UserData::HasCompletedGuide(guide); }
UIFooter& Footer() { return *Ref(UIManager::Instance().GetUI<UIFooter>()); }
}  // namespace

// A nickname that exists while its guide is still open leads here; with an empty one the guide is
// left to StartWhaleLevelUpAndNickNameGuide, from level 2 on.
void MainController::StartWhaleDecoGuide() {
    if (!UserData::NickName.empty() && Lacks(GuideField::NickName)) Footer().StartWhaleDecoGuide();
}

void MainController::StartWhaleLevelUpAndNickNameGuide() {
    const bool hasGrown = UserData::Level >= 2;
    if (Lacks(GuideField::WhaleLevelUp)) {
        if (!hasGrown) {
            if (UserData::UserWhaleStatus->AbleWhaleLevelUp()) Footer().StartWhaleLevelUpGuide();
            // Below level 2 the nickname guide has to wait, whether or not the whale could grow
            // now.
            return;
        }
        // At level 2 or above there is nothing left to teach, so the guide is recorded without
        // being played, and the same call goes on to the nickname.
        Guide::Complete(GuideField::WhaleLevelUp);
    }
    if (hasGrown && Lacks(GuideField::NickName)) Footer().StartNickNameGuide();
}

void MainController::StartQuestGuide() {
    if (Lacks(GuideField::Quest)) Ref(UIManager::Instance().GetUI<UIHeader>())->StartQuestGuide();
}

void MainController::StartResearchGuide() {
    if (Lacks(GuideField::Research)) Footer().StartResearchGuide();
}

void MainController::StartFootPartsGuide() {
    if (!Lacks(GuideField::FootParts) || !UserData::UserFacilities->HasType("Store")) return;
    const auto hasShoes = [] { return UserData::UserInventory->HasFootParts(); };  // the guide leads to their list
    Guide::Announce("FootParts", UIContentUnlock::ContentType::Parts_Foot, hasShoes, [] {
        StartResidentGuide(GuideField::FootParts, "FootParts", &UICharacterFocusing::StartFootPartsGuide);
    });
}

void MainController::StartAquaPetGuide() {
    if (!Lacks(GuideField::AquaPet) || !UserData::UserFacilities->HasType("Altar")) return;
    Guide::Announce("AquaPet", UIContentUnlock::ContentType::Aquarium, {}, [] { Footer().StartAquaPetGuide(); });
}
