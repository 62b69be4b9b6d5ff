#pragma once

#include <string>

#include <glm/glm.hpp>

#include "core/app_scheduler.h"

// The way from one scene to another, behind a cover:
//
//     SceneController::Landscape();
//     SceneController::Main(true, {}, [] { Island::Instance()->OnFocusIn(...); });
//
// A change that is asked for while another is under way waits for its end, so that the last one wins.
class SceneController : public Component {
public:
    using Action = std::function<void()>;
    static constexpr const char* s_mainSceneName = "Main";
    static constexpr const char* s_titleSceneName = "Title";
    static constexpr const char* s_tutorialSceneName = "Tutorial";
    static constexpr const char* s_landscapeSceneName = "Landscape";
    static constexpr const char* s_aquariumSceneName = "Aquarium";
    static constexpr const char* s_offlineSceneName = "Offline";

    // Whether the new scene takes the place of all others, or comes beside them and becomes the active one.
    enum class Mode : uint8_t { Single, Additive };

    // On the first way from the title into the game, which has a cover of its own. The main scene clears it once it
    // stands.
    static inline bool AppFirst = false;

    // onStart comes when the cover is up, onComplete when it has gone; the units run in between, before the new scene.
    // Every way to the title first saves the player.
    static void Title(bool showIndicator = true, Action onStart = {}, Action onComplete = {},
                      AppSchedulerUnits units = {}, Mode mode = Mode::Single);
    static void Tutorial(bool showIndicator = true, Action onStart = {}, Action onComplete = {},
                         AppSchedulerUnits units = {}, Mode mode = Mode::Single);
    static void Main(bool showIndicator = true, Action onStart = {}, Action onComplete = {},
                     AppSchedulerUnits units = {}, Mode mode = Mode::Single);
    static void Landscape(bool showIndicator = true, Action onStart = {}, Action onComplete = {},
                          AppSchedulerUnits units = {}, Mode mode = Mode::Single);
    static void Aquarium(bool showIndicator = true, Action onStart = {}, Action onComplete = {},
                         AppSchedulerUnits units = {}, Mode mode = Mode::Single);
    // Where there is nothing to do without the network.
    static void Offline(bool showIndicator = true, Action onStart = {}, Action onComplete = {},
                        AppSchedulerUnits units = {}, Mode mode = Mode::Single);
    static bool IsLoading() { return static_cast<bool>(s_sceneController); }

    // Back to the title. The process, its services and the player's state stay as they are.
    static void Restart();
    static void QuitApplication();

    void OnStart() override { StartRoutine(Change()); }

private:
    static void Load(bool showIndicator, const glm::vec4& fadeColor, std::string sceneName, Action onStart,
                     Action onComplete, AppSchedulerUnits units, Mode mode);
    Routine Change();
    void Call(const Action& action) const;
    Routine ShowCover();
    Routine HideCover();

    static inline Ref<SceneController> s_sceneController;  // the latest change
    Ref<SceneController> m_before;                         // the one to wait for
    std::string m_current, m_next;
    bool m_showIndicator = false;
    glm::vec4 m_fadeColor{1};
    Action m_onStart, m_onComplete;
    Mode m_mode = Mode::Single;
    AppSchedulerUnits m_units;
    AppScheduler m_scheduler;
};
