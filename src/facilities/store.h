#pragma once

#include "workers/worker_base.h"
#include "workers/working_facility.h"

class StoreUI;

// Walks along the goods, from the first child of Path to the last, and puts them right.
class StoreWorker : public WorkerBase {
public:
    Routine OnUpdate();
    void StopAll();  // what they do by themselves, in the middle of a step
    void OnCreate() override;

private:
    Routine WalkTo(glm::vec3 point);

    std::vector<glm::vec3> m_path;
};

// In store mode the keeper stands behind the counter, where the camera looks at them, and nowhere else.
class Store : public WorkingFacility<StoreWorker> {
public:
    void OnCreate() override;
    void Play() override;

    void SetStoreMode(bool on);
    bool IsStoreMode() const;
    void ShowTidying(bool on);  // while something is cooked

    Ref<ClipPlayer> m_dummy;  // the keeper
    Ref<StoreUI> m_storeUI;

    FIELDS_AFTER(FacilitiesBase, m_dummy)
};
