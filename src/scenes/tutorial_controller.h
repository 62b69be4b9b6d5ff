#pragma once

#include <array>

#include "actors/character_animation_state.h"
#include "core/app_controller.h"

class CharacterAnim;
class ClipPlayer;
class DummyModel;
class FishingHole;
struct DSFacilities;

// The first minutes of a new player: nine steps with somebody small on the whale's beach. Who leaves in the middle
// begins anew the next time, and keeps what the server knows by then.
class TutorialController : public AppController {
public:
    Routine Tutorial_Step1();  // the camera arrives,
    Routine Tutorial_Step2();  // and comes near
    Routine Tutorial_Step3();  // somebody says hello,
    Routine Tutorial_Step4();  // and gets a hat
    Routine Tutorial_Step5();  // the blowhole, and the film
    Routine Tutorial_Step6();  // a wish for a fishing hole,
    Routine Tutorial_Step7();  // which is built,
    Routine Tutorial_Step8();  // and grows
    Routine Tutorial_Step9();  // a friend, and the way out

    void OnCreate() override;
    void OnFrame() override;
    FIELDS_AFTER(AppController, m_model, m_blowHoleAnim)

protected:
    void InitScheduler() override;
    void OnSchedulerFinished() override;

private:
    using State = CharacterAnimationState;

    // What the steps are made of.
    Ref<SceneObject> OpenBubble(int32_t text);  // switched off once the player has read it
    Routine Speak(int32_t text, State gesture);
    Routine PlayGesture(State gesture);
    Routine ShowGuide(int32_t text);     // a word about them, while all else is dimmed
    Routine PlayClip(std::string clip);  // of the camera
    void TurnGuide(float degrees, float seconds);
    void FixCamera();
    void Complete(size_t step) { m_tutorialCompleted[step - 1] = true; }

    const DSFacilities& Row() const;
    void Build(std::string_view part, std::string_view clip);
    void CollectGifts();
    Routine HearWhale();
    Routine RaiseToTen();
    Routine RaiseWorker();

    Ref<DummyModel> m_model;  // who leads the player
    Ref<CharacterAnim> m_blowHoleAnim;
    Ref<ClipPlayer> m_animation;
    Ref<SceneObject> m_viewPoint;  // the camera stands there, and looks along it
    Ref<FishingHole> m_fishingHole;
    Ref<SceneObject> m_mood;
    int32_t m_fishingHoleID = 0;
    std::array<bool, 9> m_tutorialCompleted{};
};
