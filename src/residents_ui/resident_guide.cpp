/*
 * Starts a guide that belongs in the screen of a resident, unless the player has completed it. The
 * guide's step waits on IsVisitingResident, which opens a close look at a free resident if none is
 * open yet. Once started, it marks the guide as completed, refreshes the screen and hands over to
 * goOn.
 */
#include "residents_ui/resident_guide.h"

#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "player/user_guides.h"
#include "residents_ui/close_look.h"
#include "tutorial/guide.h"
#include "ui/ui_manager.h"

namespace {
bool IsWithResident() {
    UIManager& screens = UIManager::Instance();
    const auto* look = screens.GetUI<UICharacterFocusing>();
    // A screen that is closing or covered by a popup doesn't count.
    return look && look->IsShow() && !look->IsClosing() && !screens.HasPopup();
}

// Asks again in each frame, since the player may begin to look at something else at any time.
bool IsVisitingResident() {
    if (IsWithResident()) return true;
    if (!UIManager::Instance().IsViewFree()) return false;
    const auto free = CharacterManager::Instance().GetLazyCharacters<CharacterModel>(0);
    // Asked once more after opening the look, so that the step goes on waiting if the screen isn't
    // usable yet.
    return !free.empty() && CloseLook::At(*free.front(), CloseLook::Mode::Info) && IsWithResident();
}
}  // namespace

void StartResidentGuide(GuideField field, std::string name, void (UICharacterFocusing::*goOn)()) {
    if (UserData::HasCompletedGuide(field)) return;
    Guide guide(std::move(name));
    guide.GoOn([] { return IsWithResident() || UIManager::Instance().IsViewFree(); });
    guide.Step({}, &IsVisitingResident);
    guide.Start([=] {
        // Each guide has its own bit. It is set before Refresh so that the screen already finds it
        // there.
        UserData::CompletedGuideField |= static_cast<int32_t>(field);
        UIManager::Instance().Refresh<UICharacterFocusing>();  // what it is about has opened
        auto* resident = UIManager::Instance().GetUI<UICharacterFocusing>();
        Guide::End();
        (resident->*goOn)();
    });
}
