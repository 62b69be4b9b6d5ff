/*
 * Lets the player push a statue about while the camera looks at it. Open sends the camera off,
 * clears the view, outlines the statue and shows the controller; drags then reach Move through the
 * gesture. Hide drops the gesture and runs the callback from Open, which undoes the outline and
 * resets the camera.
 */
#include "facilities/ui_statue_controller.h"

#include "core/camera_manager.h"
#include "core/island.h"
#include "core/outline_effect.h"
#include "engine/scene_object.h"
#include "facilities/statue.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIStatueController);

void UIStatueController::Open(Statue& statue) {
    // Checked before anything is changed, so a refused opening leaves nothing to undo.
    if (Island::IsCameraTaken()) return;
    constexpr float Speed = 50;
    UIManager& screens = UIManager::Instance();
    screens.SetScreenLock();
    CameraManager::Instance().m_worldCamera->OnFlyingTo(*Ref(statue.Owner()->Find("ViewPoint")), Speed,
                                                        [] { UIManager::Instance().SetScreenUnlock(); });
    const Ref island = Island::Instance();
    island->SetSurroundings(false);
    screens.Hide<class UICamera>();
    screens.Hide<class UICameraQuest>();
    statue.Owner()->GetOrAdd<OutlineEffect>();

    screens.ShowUI<UIStatueController>({
        .m_statue = &statue,
        .m_callback =
            [island, statue = Ref(&statue)] {
                if (statue) OutlineEffect::Remove(statue->Owner());
                if (!island) return;
                // The statue may stand elsewhere now, so the paths around it have to be built
                // again.
                island->BuildNavMesh();
                island->OnResetCamera();
            },
    });
}

void UIStatueController::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIStatueController::Hide>("Btn_Close");
}

void UIStatueController::OnShow() {
    UIBase::OnShow();
    const auto argument = GetArgument<UIArgument>();
    m_statue = argument ? argument->m_statue : nullptr;
    SetActive("Hint", true);
    m_moveGesture.emplace();
    m_moveGesture->SetThreshold(0.01f);
    m_moveGesture->SetMostFingers(1);
    m_moveGesture->OnChange = [this](Gesture& pan) {
        if (pan.Now() == Gesture::State::Executing) Move(pan.Delta());
    };
}

void UIStatueController::Move(const glm::vec2& delta) {
    if (!m_statue || delta == glm::vec2(0)) return;
    SetActive("Hint", false);
    // Only the direction counts: (3, 4) becomes (-0.6, 0, -0.8). A zero delta has no direction,
    // hence the check above.
    m_statue->MoveAlong(-glm::normalize(glm::vec3(delta.x, 0, delta.y)));
}

void UIStatueController::Hide() {
    UIBase::Hide();
    m_moveGesture.reset();
    const auto argument = GetArgument<UIArgument>();
    // Taken out before it runs, so a second Hide doesn't run it again.
    if (argument && argument->m_callback) std::exchange(argument->m_callback, {})();
}
