/*
 * Stages one worker before a fixed camera and keeps everybody else out of the picture meanwhile.
 * OnCreate collects the models by id and hides them; a derived show then calls Begin for the view
 * and ShowWorker for the model.
 */
#include "workers/worker_show.h"

#include "core/camera_manager.h"
#include "core/layers.h"
#include "engine/log.h"
#include "engine/picture/camera.h"
#include "engine/scene_object.h"
#include "engine/words.h"

void WorkerShow::OnCreate() {
    for (SceneObject* worker : Owner()->Need("Worker").Children()) {
        const std::string& name = worker->Name();
        int32_t id = 0;
        if (!ReadNumber(name, id)) Log::Error("{} should be named with the id of a worker", worker->Path());
        m_workers[id] = worker;
    }
    OnHide();
}

void WorkerShow::KeepOthersAway(bool away) {
    Camera* eye = CameraManager::Instance().m_mainCamera.Get();
    // The wish is noted even without a camera, and a repeated one changes nothing, so OnHide and
    // OnDisable may both ask to have the others back.
    if (std::exchange(m_isAlone, away) == away || !eye) return;
    constexpr int Others = 1 << Layers::Inhabitants | 1 << Layers::Belongings;
    eye->SetLayers(away ? eye->Layers() & ~Others : eye->Layers() | Others);
}

void WorkerShow::OnHide() {
    for (const auto& [id, worker] : m_workers) worker->SetActive(false);
    KeepOthersAway(false);
}

float WorkerShow::Begin() {
    CameraManager::Instance().m_worldCamera->OnFixedCamera(m_viewPoint->Owner());
    m_viewPoint->Play();
    const ClipState* way = m_viewPoint->DefaultClip();
    // Without a clip the answer is 0, so whoever waits for the view goes on without delay.
    return way ? way->Length() : 0;
}

bool WorkerShow::ShowWorker(int32_t workerID) {
    const auto worker = m_workers.find(workerID);
    if (worker == m_workers.end()) return false;
    worker->second->SetActive(true);
    CameraManager::Instance().m_worldCamera->SetHero(worker->second.Get());
    return true;
}
