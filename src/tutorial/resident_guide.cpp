/*
 * Brings the player to a resident and goes on from there in the focus view. The single step polls
 * IsVisitingResident, which opens that view by itself if it can; once it is open, the field is
 * marked, the view is refreshed and goOn is called on it.
 */
#include "tutorial/resident_guide.h"

#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "core/camera_manager.h"
#include "player/user_data.h"
#include "scenes/main_controller.h"
#include "tutorial/guide.h"
#include "ui/ui_manager.h"

namespace {
// Asks again in each frame, since the player may begin to look at something else at any time.
bool IsVisitingResident() {
    if (UIManager::Instance().IsShowUI<UICharacterFocusing>()) return true;
    if (!CameraManager::Instance().m_worldCamera->IsFlyingFreely()) return false;
    const auto free = CharacterManager::Instance().GetLazyCharacters<CharacterModel>(0);
    // OnFocusIn may be refused or may not have opened the view yet, so the view itself is asked;
    // otherwise the next frame tries again.
    return !free.empty() && MainController::Instance()->OnFocusIn(*free.front(), UICharacterFocusing::Mode::Info) &&
           UIManager::Instance().IsShowUI<UICharacterFocusing>();
}
}  // namespace

void StartResidentGuide(GuideField field, std::string name, void (UICharacterFocusing::*goOn)()) {
    if (UserData::HasCompletedGuide(field)) return;
    Guide guide(std::move(name));
    guide.TakeTurn();
    guide.WaitForFreeView();
    guide.Step({}, &IsVisitingResident);
    guide.Start([=] {
        UserData::CompletedGuideField |= static_cast<int32_t>(field);
        UIManager::Instance().Refresh<UICharacterFocusing>();  // what it is about has opened
        auto* resident = UIManager::Instance().GetUI<UICharacterFocusing>();
        // The turn is given back before goOn, which may itself begin a guide.
        Guide::End();
        (resident->*goOn)();
    });
}
