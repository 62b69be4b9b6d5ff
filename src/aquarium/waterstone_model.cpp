#include "aquarium/waterstone_model.h"

#include "common/account/guide_field.h"
#include "core/camera_manager.h"
#include "core/island.h"
#include "core/scene_controller.h"
#include "core/sound_manager.h"
#include "engine/interface/button.h"
#include "engine/interface/world_anchor.h"
#include "engine/scene_object.h"
#include "engine/text_template.h"
#include "player/user_guides.h"
#include "ui/screen_lock.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(WaterstoneModel);

void WaterstoneModel::OnCreate() {
    TouchableObject::OnCreate();
    const bool isOpen = UserData::HasCompletedGuide(GuideField::AquaPet);
    Owner()->SetActive(isOpen);
    if (m_animation) m_animation->Owner()->SetActive(isOpen);
}

// From far away the bubbles of the houses before it would take what is meant for it. Among bubbles, the nearest is
// meant.
void WaterstoneModel::OnStart() {
    const Island* island = Island::Instance();
    SceneObject* place = island ? CreateFrom("UI/Common/WaterstoneUI", island->WorldSpaceCanvas()) : nullptr;
    if (!place) return;
    place->Need<WorldAnchor>().SetTarget(Owner());
    Ref(place->GetInChildren<Button>())->AddListener(WhileThere(this, [this] { OnTouchEvent({}); }));
}

void WaterstoneModel::OnTouchEvent(const glm::vec3& screenPoint) {
    TouchableObject::OnTouchEvent(screenPoint);
    if (!Island::Instance() || UIManager::Instance().IsInAnotherMode()) return;
    SoundManager::Instance().PlaySFX("Sound/Facilities/SD_Ui_CreatA_01");
    SceneController::Aquarium();
}

void WaterstoneModel::SetActive(std::function<void()> callback) {
    if (Island* island = Island::Instance()) island->StartRoutine(Unlock(std::move(callback)));
}

Routine WaterstoneModel::Unlock(std::function<void()> callback) {
    constexpr const char* Show = "Waterstone";
    UIManager& screens = UIManager::Instance();
    screens.Hide<class UIHeader>();
    screens.Hide<class UIFooter>();
    ScreenLock lock = ScreenLock::Take();
    Ref(Island::Instance()->WorldSpaceCanvas())->SetActive(false);
    CameraManager::Instance().m_worldCamera->OnFixedCamera(&*m_viewPoint);

    float seconds = 0;
    if (m_animation) m_animation->Owner()->SetActive(true);
    if (const ClipState* show = m_animation ? m_animation->Find(Show) : nullptr) {
        m_animation->Sample(Show, 0);
        m_animation->Play(Show);
        seconds = show->Length();
    }
    co_await Seconds{seconds};

    lock = {};
    screens.ShowUI("UIHeader");
    screens.ShowUI("UIFooter");
    if (callback) callback();
}
