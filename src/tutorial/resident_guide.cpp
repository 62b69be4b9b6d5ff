#include "tutorial/resident_guide.h"

#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "core/camera_manager.h"
#include "core/mono_scheduler.h"
#include "engine/scene_object.h"
#include "player/user_data.h"
#include "scenes/main_controller.h"
#include "ui/ui_manager.h"

namespace {
// Asks again in each frame, since the player may begin to look at something else at any time.
bool IsVisitingResident() {
    if (UIManager::Instance().IsShowUI<UICharacterFocusing>()) return true;
    if (!CameraManager::Instance().m_worldCamera->IsFlyingFreely()) return false;
    const auto free = CharacterManager::Instance().GetLazyCharacters<CharacterModel>(0);
    return !free.empty() && MainController::Instance()->OnFocusIn(*free.front(), UICharacterFocusing::Mode::Info) &&
           UIManager::Instance().IsShowUI<UICharacterFocusing>();
}
}  // namespace

void StartResidentGuide(GuideField guide, std::string_view name, void (UICharacterFocusing::*goOn)()) {
    if (UserData::HasCompletedGuide(guide)) return;
    auto* scheduler = SceneObject::Create(std::string(name), MainController::Instance()->Owner())->Add<MonoScheduler>();
    if (UserData::PlayingGuide) scheduler->RegisterScheduler([] { return !UserData::PlayingGuide; });
    scheduler->RegisterScheduler([] { UserData::PlayingGuide = true; },
                                 [] {
                                     const UIManager& screens = UIManager::Instance();
                                     return !screens.IsShowUI(eCanvasType::Popup) &&
                                            !screens.IsShowUI(eCanvasType::System);
                                 });
    scheduler->RegisterScheduler(&IsVisitingResident);
    scheduler->OnStart({}, {}, [=](AppSchedulerUnitBase*) {
        UIManager& screens = UIManager::Instance();
        UserData::CompletedGuideField |= static_cast<int32_t>(guide);
        screens.Hide<class UITutorialDialogue>();
        screens.Hide<class UIHighlight>();
        UserData::PlayingGuide = false;
        if (auto* resident = screens.GetUI<UICharacterFocusing>()) (resident->*goOn)();
        scheduler->Owner()->Destroy();
    });
}
