/*
 * Switches the shop between its worker and a dummy behind the counter, and shows the offers there.
 * OpenCounter fetches expired offers before ShowOffers turns store mode on and hands the screen a
 * callback that ends it. The mode has no flag of its own: it is whether the dummy's object is
 * active.
 */
#include "facilities/store.h"

#include "actors/character_manager.h"
#include "core/camera_manager.h"
#include "core/island.h"
#include "engine/clip_player.h"
#include "engine/scene_object.h"
#include "facilities/store_ui.h"
#include "player/rotation_shop.h"
#include "shop/ui_rotation_shop.h"
#include "ui/ui_manager.h"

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
        if (Island* island = Island::Instance()) island->StartFootPartsGuide();
    }
    WorkingFacility::Play();
}

void Store::SetStoreMode(bool on) {
    m_dummy->Owner()->SetActive(on);
    if (on) m_dummy->Play("MN_BS_00_Idle");
    // The dummy works without a worker; otherwise exactly one of the two is shown.
    if (!m_worker) return;
    if (on)
        m_worker->OnHide(WorkerBase::Absence::Counter);
    else
        m_worker->OnShow(WorkerBase::Absence::Counter);
}

bool Store::IsStoreMode() const { return m_dummy->Owner()->IsActive(); }

bool Store::LeavesForSomebody() {
    if (!Island::IsCameraTaken()) return true;
    // A taken camera is given up only if the store holds it; any other holder makes this return
    // false.
    auto* store = Island::Here().GetFacilities<Store>();
    if (!store || !store->IsStoreMode()) return false;
    store->SetStoreMode(false);
    CharacterManager::Instance().IsShow = true;
    CameraManager::Instance().OnMainSceneFilterToggle(true);
    return true;
}

void Store::OpenCounter() {
    if (!RotationShop::Expired()) return ShowOffers();
    UIRotationShop::Fetch(WhileThere(this, &Store::ShowOffers));
}

void Store::ShowOffers() {
    const auto end = LookInside();
    SetStoreMode(true);
    // The store may be gone when the screen closes, so end() runs in either case and only the mode
    // depends on self.
    UIManager::Instance().ShowUI<UIRotationShop>({.m_callback = [self = Ref(this), end] {
        end();
        if (self) self->SetStoreMode(false);
    }});
}
