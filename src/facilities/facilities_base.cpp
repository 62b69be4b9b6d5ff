/*
 * Sets up a facility from the children of its template and keeps site, house and parts in line
 * with the player's record. OnCreate finds the children and sorts the parts by name. Init chooses
 * between site and house and, if unlocked, fetches the record that RefreshBlock and RefreshProp
 * read. OnMainSceneStart then brings out the worker and calls Play.
 */
#include "facilities/facilities_base.h"

#include "actors/character_manager.h"
#include "common/tables/facility_rows.h"
#include "core/camera_manager.h"
#include "core/island.h"
#include "core/layers.h"
#include "data/signed_in.h"
#include "engine/picture/mesh.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/picture/model_renderer.h"
#include "engine/text_template.h"
#include "engine/world/collider.h"
#include "facilities/facilities_manufacturing_ui.h"
#include "player/facilities_container.h"
#include "ui/ui_manager.h"
#include "workers/worker_base.h"

REGISTER_COMPONENT(FacilitiesBase);

bool FacilitiesBase::IsLock() const { return UserData::UserFacilities->IsLock(m_facilitiesId); }

SceneObject* FacilitiesBase::GetFloatingUITarget() const {
    // Falls back to the house where the template has no "Lock".
    const Ref<SceneObject>& block = m_lockedBlock && IsLock() ? m_lockedBlock : m_unlockedBlock;
    return block->Find("UITarget");
}

WorkerBase* FacilitiesBase::Worker() const { return m_workerTf ? m_workerTf->Get<WorkerBase>() : nullptr; }

WorkerBase* FacilitiesBase::AddWorker(SceneObject& worker) { return worker.Add<WorkerBase>(); }

void FacilitiesBase::OnCreate() {
    TouchableObject::OnCreate();
    Owner()->GetAllInChildren<ModelRenderer>(true);  // have made their parts by now
    m_lockedBlock = Owner()->Find("Lock");
    m_unlockedBlock = Owner()->Find("Unlock");
    m_uiFieldTarget = Owner()->Find("UIFieldPivot");
    m_objectRoot = Owner()->Find("Object");
    if (m_objectRoot)
        for (SceneObject* part : m_objectRoot->Children()) {
            part->SetActive(false);
            part->SetLayer(Layers::Houses);
            part->Add<MeshCollider>();
            // Several parts may share a name, and ShowGroup switches them on together. All start
            // switched off.
            m_childObject[part->Name()].push_back(part);
        }
    const auto* row = RowOf<DSFacilities>(m_facilitiesId);
    // Without a starting worker m_workerTf stays empty, and Worker() answers null.
    if (!row || !row->InitWorkerID) return;
    m_workerTf = Owner()->Find("Worker");
    // Virtual, and called only after the blocks are found: Cafe's version searches
    // m_unlockedBlock.
    if (m_workerTf) AddWorker(*m_workerTf)->m_workerID = row->InitWorkerID;
}

void FacilitiesBase::Init(SceneObject* worldSpaceCanvas) {
    // A facility without a table row is switched off whole, before anything below touches its
    // blocks.
    if (!TableDataManager::HasData<DSFacilities>(m_facilitiesId)) return Owner()->SetActive(false);
    m_collider = m_unlockedBlock->GetInChildren<Collider>(true);
    InitUI(worldSpaceCanvas);
    RefreshSite();
    m_unlockedBlock->SetActive(!IsLock());
    // A locked one keeps no record, so the two refreshes, which use it untested, must not run.
    if (IsLock()) return;
    m_userFacilities = UserData::UserFacilities->Get(m_facilitiesId);
    RefreshBlock();
    RefreshProp();
}

void FacilitiesBase::InitUI(SceneObject* worldSpaceCanvas) {
    MakeMark("UI/Common/FacilitiesManufacturingUI", worldSpaceCanvas);
}

void FacilitiesBase::MakeMark(std::string_view path, SceneObject* worldSpaceCanvas) {
    SceneObject* mark = CreateFrom(path, worldSpaceCanvas);
    m_ui = mark ? mark->Get<FacilitiesManufacturingUI>() : nullptr;
    // A template that can't be made, or has no such component, leaves the facility without a mark.
    if (!m_ui) return;
    mark->SetName(Owner()->Name() + "Mark");
    m_ui->Init(m_facilitiesId, GetFloatingUITarget(), this);
}

void FacilitiesBase::OnMainSceneStart() {
    if (!UserData::IsInit() || IsLock()) return;
    if (m_workerTf) m_workerTf->SetActive(true);
    Play();
}

void FacilitiesBase::RefreshSite() {
    // Locked with its conditions unmet, neither site nor house stands; with them met, the site;
    // once unlocked, the house.
    if (m_lockedBlock)
        m_lockedBlock->SetActive(IsLock() && UserData::UserFacilities->UnlockConditionsCheck(m_facilitiesId));
}

// Brings the place into each mesh's own space, clamps it to the mesh's box and measures back in
// the world, by x and z only. For an unturned, unscaled box from -1 to 1 at the origin, a place at
// x = 3, z = 0 is 2 away: a radius of 2.5 claims it, one of 2 doesn't. Meshes with a skeleton
// don't count.
bool FacilitiesBase::Claims(const glm::vec3& place, float radius) const {
    return std::ranges::any_of(Owner()->GetAllInChildren<MeshRenderer>(true), [&](const MeshRenderer* part) {
        const Mesh* mesh = part->HasSkeleton() ? nullptr : part->ItsMesh();
        if (!mesh) return false;
        const glm::mat4 toWorld = part->Owner()->ToWorld();
        const glm::vec3 here = glm::inverse(toWorld) * glm::vec4(place, 1);
        const glm::vec3 nearest = toWorld * glm::vec4(glm::clamp(here, mesh->low, mesh->high), 1);
        return glm::distance(glm::vec2(nearest.x, nearest.z), {place.x, place.z}) < radius;
    });
}

void FacilitiesBase::ShowGroup(std::string_view name) {
    const auto group = m_childObject.find(name);
    // A name from the tables without a part in the template shows nothing.
    if (group == m_childObject.end()) return;
    for (const auto& part : group->second) part->SetActive(true);
}

void FacilitiesBase::RefreshBlock() {
    // Switches off every part, those from RefreshProp included, so that one has to run after this.
    for (const auto& [name, parts] : m_childObject)
        for (const auto& part : parts) part->SetActive(false);
    if (m_userFacilities->m_setting) ShowGroup(m_userFacilities->m_setting->BaseBlockObject);
}

void FacilitiesBase::RefreshProp() {
    // Only adds parts; what is no longer listed vanishes through RefreshBlock.
    for (const std::string& name : m_userFacilities->m_unlockedGameObjects) ShowGroup(name);
}

void FacilitiesBase::Play() {
    m_pause = false;
    m_isPlayed = true;
    if (m_collider) m_collider->SetEnabled(true);
}

void FacilitiesBase::Pause() {
    m_pause = true;
    // Only the collider and the flag change: m_isPlayed stays true, so a later Play doesn't count
    // as the first.
    if (m_collider) m_collider->SetEnabled(false);
}

void FacilitiesBase::OnTouchEvent(const glm::vec3& screenPoint) {
    TouchableObject::OnTouchEvent(screenPoint);
    // Without a record there is nothing to make or open, and taps count only while the camera is
    // in its local mode.
    if (!m_userFacilities || CameraManager::Instance().m_worldCamera->m_mode != GameCamera3D::Mode::Local) return;
    using enum FacilitiesData::ProductionMethod;
    const auto method = m_userFacilities->m_productionMethod;
    if (method == Manual) m_ui->OnManufactured();
    if (method == Functional && !UIManager::Instance().IsInAnotherMode()) OnFunction();
}

// The table's production method doubles as the name of the screen.
void FacilitiesBase::OnFunction() { UIManager::Instance().ShowUI(m_userFacilities->m_setting->ProductionMethod); }

// Fixes the camera at the pivot and clears the view. The caller has to keep the function it gets
// and call it, or the characters stay hidden.
std::function<void()> FacilitiesBase::LookInside() const {
    CameraManager::Instance().OnMainSceneFilterToggle(false);
    SceneObject* aim = m_pivot->Find("Aim");  // below it, where a screen covers the lower half
    if (!aim) aim = Owner()->Find("LookAt");
    CameraManager::Instance().m_worldCamera->OnFixedCamera(&*m_pivot, &*Ref(aim));
    CharacterManager::Instance().IsShow = false;  // paths lead past, and passers-by would stand before it
    const Ref island = Island::Instance();
    island->SetSurroundings(false);
    UIManager::Instance().Hide<class UICamera>();
    return [island] {
        CharacterManager::Instance().IsShow = true;
        // The characters come back in any case, but the camera is reset only if it is still fixed;
        // in another mode, something else has taken it over since.
        if (!island || CameraManager::Instance().m_worldCamera->m_mode != GameCamera3D::Mode::Fixed) return;
        CameraManager::Instance().OnMainSceneFilterToggle(true);
        island->OnResetCamera();
    };
}
