/*
 * Takes the game from one scene to another in a routine that runs on an object of its own, which
 * outlives the scenes. The public calls only pick a scene and a cover colour; Load stores the
 * request and chains it behind the latest one, and Change carries it out: wait, cover, onStart,
 * units, new scene, uncover, onComplete. Each change ends by destroying its object, which is the
 * signal that lets the next one begin.
 */
#include "core/scene_controller.h"

#include "data/user_prefs.h"
#include "engine/scene.h"
#include "engine/world.h"
#include "ui/loading_indicator.h"
#include "ui/ui_manager.h"

namespace {
constexpr glm::vec4 White{1}, Black{0, 0, 0, 1};
}

void SceneController::Title(bool showIndicator, Action onStart, Action onComplete, AppSchedulerUnits units, Mode mode) {
    // Saves at once, even if the change itself has to wait for others.
    UserPrefs::Save();
    Load(showIndicator, White, s_titleSceneName, std::move(onStart), std::move(onComplete), std::move(units), mode);
}
void SceneController::Tutorial(bool showIndicator, Action onStart, Action onComplete, AppSchedulerUnits units,
                               Mode mode) {
    Load(showIndicator, White, s_tutorialSceneName, std::move(onStart), std::move(onComplete), std::move(units), mode);
}
void SceneController::Main(bool showIndicator, Action onStart, Action onComplete, AppSchedulerUnits units, Mode mode) {
    Load(showIndicator, White, s_mainSceneName, std::move(onStart), std::move(onComplete), std::move(units), mode);
}
void SceneController::Landscape(bool showIndicator, Action onStart, Action onComplete, AppSchedulerUnits units,
                                Mode mode) {
    Load(showIndicator, White, s_landscapeSceneName, std::move(onStart), std::move(onComplete), std::move(units), mode);
}
void SceneController::Aquarium(bool showIndicator, Action onStart, Action onComplete, AppSchedulerUnits units,
                               Mode mode) {
    Load(showIndicator, White, s_aquariumSceneName, std::move(onStart), std::move(onComplete), std::move(units), mode);
}
void SceneController::Offline(bool showIndicator, Action onStart, Action onComplete, AppSchedulerUnits units,
                              Mode mode) {
    Load(showIndicator, Black, s_offlineSceneName, std::move(onStart), std::move(onComplete), std::move(units), mode);
}

void SceneController::Restart() {
    // AppFirst is set only when this change is over, so it doesn't affect the cover of the way
    // back, but that of the next way out of the title.
    Title(true, {}, [] { AppFirst = true; });
}

void SceneController::QuitApplication() { World::Quit(); }

void SceneController::Load(bool showIndicator, const glm::vec4& fadeColor, std::string sceneName, Action onStart,
                           Action onComplete, AppSchedulerUnits units, Mode mode) {
    SceneObject* carrier = SceneObject::Create("SceneController");
    // Without this a Single load would take the object away together with the old scene, and the
    // routine with it.
    carrier->KeepAcrossScenes();
    auto* change = carrier->Add<SceneController>();
    // The latest change becomes the one to wait for. With A under way, B waits for A and C for B,
    // so they run in the order of asking. When the latest has already gone, the reference is empty
    // and this one needn't wait.
    change->m_before = std::exchange(s_sceneController, change);
    // These are filled in after Add, and Change reads them: it is therefore started from OnStart
    // and not from here.
    change->m_showIndicator = showIndicator;
    change->m_fadeColor = fadeColor;
    change->m_next = std::move(sceneName);
    change->m_onStart = std::move(onStart);
    change->m_onComplete = std::move(onComplete);
    change->m_units = std::move(units);
    change->m_mode = mode;
}

Routine SceneController::Change() {
    // An earlier change destroys itself at its end, which empties this reference.
    co_await Until([this] { return !m_before; });
    // Read only after the wait, since the change before this one may have brought another scene.
    m_current = Scenes::Active().Name();
    // Run through Try, as is HideCover, so that a cover that fails doesn't keep the scene from
    // changing.
    if (m_showIndicator) co_await World::Try(this, "a cover of a scene change", ShowCover());
    co_await EndOfFrame{};
    Call(m_onStart);
    if (!m_units.empty()) {
        m_scheduler.SetMember(m_units);
        co_await m_scheduler.Start(*this, {}, {}, {});  // however they end, the way goes on
    }
    // Whoever was asked whether to leave the game gets to answer: the question goes with the scene.
    co_await Until([] { return !UIManager::Instance().IsShowUI<class UISystemMessagePopup>(); });
    // Single replaces what is there. An additive scene leaves the others loaded, so it has to be
    // made the active one by a step of its own, once it has been added.
    if (m_mode == Mode::Single) {
        co_await Scenes::Load(m_next);
    } else {
        co_await Scenes::Add(m_next);
        Scenes::Activate(m_next);
    }
    co_await EndOfFrame{};
    if (m_showIndicator) co_await World::Try(this, "a cover of a scene change", HideCover());
    // This change still counts as loading here: a change asked for in onComplete queues behind it.
    Call(m_onComplete);
    // Lets the next change go on; when there is none, IsLoading turns false.
    Owner()->DestroyNow();
}

// What goes wrong in there must not end this change halfway: all later ones wait for it.
void SceneController::Call(const Action& action) const {
    if (action) World::Try(this, "a step of a scene change", action);
}

// Three cases: the usual cover when AppFirst is off, the title's own cover when it is on and the
// way starts at the title, and none when it is on elsewhere.
Routine SceneController::ShowCover() {
    LoadingIndicator& indicator = LoadingIndicator::Instance();
    if (!AppFirst)
        co_await indicator.ShowSceneLoadIndicator(true, m_fadeColor);
    else if (m_current == s_titleSceneName)
        co_await indicator.ShowTitleSceneLoadIndicator(true);
}

// The scene that follows the title takes the title's cover down itself, when it stands; but a way that led back to the
// title ends here.
Routine SceneController::HideCover() {
    LoadingIndicator& indicator = LoadingIndicator::Instance();
    // Both covers come down on a way to the title, for either may be up.
    if (m_next == s_titleSceneName) co_await indicator.ShowTitleSceneLoadIndicator(false);
    co_await indicator.ShowSceneLoadIndicator(false, m_fadeColor);
}
