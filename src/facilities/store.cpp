#include "facilities/store.h"

#include "actors/character_anim.h"
#include "engine/scene_object.h"
#include "engine/tween.h"
#include "facilities/store_ui.h"
#include "scenes/main_controller.h"

REGISTER_COMPONENT(StoreWorker);
REGISTER_COMPONENT(Store);

namespace {
using State = CharacterAnimationState;

constexpr State Arrange = State::Event1;
}  // namespace

void StoreWorker::OnCreate() {
    WorkerBase::OnCreate();
    m_path = MarksOf("Path");
    m_animation->m_stateNames = {{State::Idle, {{"MN_BS_00_Idle", 9000}, {"MN_BS_00_Stretching", 1000}}},
                                 {State::Walk, {{"MN_BS_00_Walk", 10000}}},
                                 {State::Turn, {{"MN_BS_00_TurnStep", 10000}}},
                                 {Arrange, {{"NP_SM_00_Arrangement", 10000}}}};
    PlayAnimation(State::Idle, false);
}

void StoreWorker::StopAll() {
    StopRoutines();
    Tweens::Kill(m_controller.Get());
}

Routine StoreWorker::WalkTo(glm::vec3 point) { co_await OnMove(point, glm::distance(m_controller->Position(), point)); }

Routine StoreWorker::OnUpdate() {
    m_controller->SetPosition(m_path.front());
    FollowWithCollider();
    co_await OnAnimation(State::Idle);
    while (true) {
        for (const glm::vec3& point : m_path) co_await WalkTo(point);
        co_await OnAnimation(Arrange);
        for (size_t i = 0; i < m_path.size(); ++i) {
            co_await WalkTo(m_path[m_path.size() - 1 - i]);
            if (i == 5) co_await OnAnimation(Arrange);
            if (i == 1) co_await OnAnimation(State::Idle);
        }
        co_await Seconds{OnTurn(m_path.back() - m_controller->Position())};
        co_await OnAnimation(State::Idle);
    }
}

void Store::ShowTidying(bool on) {
    m_dummy->CrossFade(on ? "NP_SM_00_Arrangement" : "MN_BS_00_Idle");
    if (SceneObject* dust = m_dummy->Owner()->Find("Dust")) dust->SetActive(on);
}

void Store::OnCreate() {
    WorkingFacility::OnCreate();
    m_dummy->Owner()->SetActive(false);
}

void Store::Play() {
    if (!m_isPlayed) {
        if (!m_storeUI) m_storeUI = StoreUI::Get();
        if (m_storeUI) m_storeUI->Active(Owner()->Find("UIFunctionTarget"));
        if (MainController* main = MainController::Instance()) main->StartFootPartsGuide();
    }
    WorkingFacility::Play();
}

void Store::SetStoreMode(bool on) {
    m_dummy->Owner()->SetActive(on);
    if (on) m_dummy->Play("MN_BS_00_Idle");
    if (!m_worker) return;
    if (on)
        m_worker->OnHide(WorkerBase::Absence::Counter);
    else
        m_worker->OnShow(WorkerBase::Absence::Counter);
}

bool Store::IsStoreMode() const { return m_dummy->Owner()->IsActive(); }
