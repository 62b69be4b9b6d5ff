#pragma once

#include "core/i_update.h"
#include "player/aquarium_container.h"
#include "sea/away_controller.h"

class AquariumPropAgent;
class Camera;
struct ActiveProp;

// The head of the scene behind the glass: shows one bowl with all that is in it, and puts in or takes out what its
// screens ask for.
class AquariumController : public AwayController {
public:
    static constexpr float UpdateStep = 1;

    // None outside that scene.
    static AquariumController* Instance();
    static AquariumData* Bowl();  // the record of the one that is shown

    void SetBowl(int32_t id);  // shows another one
    void ResetCamera() const;  // to the view of the whole bowl

    // False, and a toast that says why, when there is no room or no way for it to swim.
    bool AddAquaPet(const DSAquarium_Pet& pet, SceneObject*& addedPet);
    void DeleteAquaPet(const DSAquarium_Pet& pet);
    // Shows, one after another, pets that were added and switched off at once. Start it here: the screen goes.
    Routine ActiveAddedPets(std::vector<Ref<SceneObject>> addedPets);

    // Places a new one. Without room for it there is a toast, and no call.
    void SetProp(const DSAquarium_Prop& prop, const std::function<void(const ActiveProp&)>& callback);

    // Has the next tick look anew for the scene's IUpdate objects.
    void Refresh() { m_updates.Refresh(); }
    void EditorMode(bool on);
    // The camera turns around a place in the middle of the bowl. Below it, the bowl stands higher in the picture.
    void LowerView(float depth);

    bool Dragging = false;               // a finger was on the screen at the last tick
    Ref<AquariumPropAgent> m_propAgent;  // of the bowl that is shown
    Ref<AquariumData> m_fishbowl;        // its record

    void OnCreate() override;
    void OnDestroy(Farewell why) override;

    FIELDS_AFTER(AppController, m_cameraResetPoint, m_aquariumPivot)

protected:
    void InitScheduler() override;
    void OnSchedulerFinished() override;

private:
    void SpawnFishbowl();
    void Fill();
    Routine OnUpdate();
    void Tick();

    Updates m_updates;
    Ref<Camera> m_camera;
    float m_nearest = 0;                  // what the camera shows at least in other scenes
    Ref<SceneObject> m_cameraResetPoint;  // where the camera begins
    Ref<SceneObject> m_aquariumPivot;     // what it turns around
};
