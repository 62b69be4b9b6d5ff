#include "facilities/store.h"

#include "engine/clip_player.h"
#include "engine/scene_object.h"
#include "facilities/store_ui.h"
#include "scenes/main_controller.h"

REGISTER_COMPONENT(Store);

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
