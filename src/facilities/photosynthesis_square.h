#pragma once

#include <array>

#include "core/i_update.h"
#include "facilities/working_facility.h"
#include "workers/photosynthesis_square_worker.h"

class Collider;
class FloatingUI;

// Now and then all can bathe in the sun together here, which the player pays with a film or a pass.
class PhotosynthesisSquare : public WorkingFacility<PhotosynthesisSquareWorker>, public IUpdate {
public:
    void Play() override;
    void OnUpdate(float dt) override;
    void OnShowGroupPhotosynthesisPopup();
    // The feast: everybody is full of sun, and stays so for a while.
    void GroupPhotosynthesis();
    void StartGroupPhotosynthesisGuide();

    Ref<FloatingUI> m_floatingUI;  // while it is time for one

private:
    void ShowFeast();
    void CallNeighbours();

    static constexpr size_t MaxColliders = 100;
    std::array<Collider*, MaxColliders> m_hitColliders{};
    int32_t m_groupPhotosynthesisCycle = 0;  // seconds
    int32_t m_groupPhotosynthesisBuffID = 0;
    Ref<SceneObject> m_feast;  // what is seen and heard of it, as long as its bonus lasts
};
