#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include <glm/glm.hpp>

#include "core/app_controller.h"
#include "engine/scene_object.h"

class CharacterModel;
class ChildModel;
class FacilitiesBase;
class FloatingUI;
class NpcBaseModel;
class SpecialBaseModel;

// The door to the whale's world. The main scene stands behind it (MainController), and nobody elsewhere, so each call
// begins with a question:
//
//     if (Island* island = Island::Instance()) island->Refresh();
//
// Whoever stands above what it leads to goes there directly.
class Island : public AppController {
public:
    static constexpr float UpdateStep = 1 / 30.0f;

    // None outside the main scene.
    static Island* Instance();
    // The same for what only happens there: throws elsewhere.
    static Island& Here();

    // Has the next tick look anew for the scene's IUpdate objects.
    virtual void Refresh() = 0;
    // Makes the ground anew on which everybody walks, after something was built or torn down.
    void BuildNavMesh();
    // Header, footer and bubbles make room for another mode, and come back at its end:
    //
    //     island->SetSurroundings(false);
    virtual void SetSurroundings(bool shown) = 0;

    // The houses of the facilities, built or not. One by its id, or the first of exactly that class; null when there is
    // none.
    virtual std::vector<SceneObject*> Houses() const = 0;
    virtual FacilitiesBase* GetFacilities(int32_t id) const = 0;
    template<class T> T* GetFacilities() const {
        for (const SceneObject* house : Houses())
            if (T* found = house->GetExact<T>()) return found;
        return nullptr;
    }
    // Whether the player sees its house: one that is still being paid for has yet to be built.
    virtual bool HasHouse(int32_t facilitiesID) const = 0;
    // One was built: it is shown, and others may have waited for it.
    virtual void RebuildFacilities() = 0;
    // The whale has reached a new level, and the island has grown.
    virtual void OnLandMarkExpansion() = 0;
    // Gives the world another hour of the day. One that isn't there gives way to the default, which is then selected.
    virtual void SetMood(int32_t id) = 0;

    // Where the camera can be put (CameraManager::Init), by name. Null for one that the scene lacks.
    SceneObject* View(std::string_view name) const;
    // The first view, to which the camera returns.
    SceneObject* Home() const { return View("InitCameraPosition"); }

    // Whether the camera looks closely at something, or a mode has it.
    static bool IsCameraTaken();
    // The camera flies to a thing of the world, between these distances from it, and everything else makes room.
    void TakeCameraTo(SceneObject* target, const glm::vec2& arms, SceneObject* outlined);
    // The end of every such look.
    virtual void OnResetCamera() = 0;
    // Closes the sheets over the island, and the screens of a close look or another mode, as the back key does, unless
    // a guide needs them or somebody has to get a name. Whether the player sees the island, and can be led elsewhere.
    virtual bool FreesView() = 0;

    // The camera comes to who was tapped, and their own screen opens, or photo mode, which is also what a tap on them
    // keeps. A resident refuses while it looks closely at something.
    virtual bool OnFocusIn(CharacterModel& target) = 0;
    virtual void OnFocusIn(ChildModel& target, const glm::vec2& cameraArms) = 0;
    virtual void OnFocusIn(NpcBaseModel& target) = 0;
    virtual void OnFocusIn(SpecialBaseModel& target, bool camera = false) = 0;
    // To somebody who only passes by: the camera comes to the pivot. The id is that of their row of the table Traveler.
    virtual void OnFocusIn(SceneObject& traveller, SceneObject& pivot, bool camera, const std::string& travelerID) = 0;
    // The resident to show after something to wear was bought. None where nobody lives.
    virtual CharacterModel* RecommendedCharacterFocusing() const = 0;

    // Has the player dress the whale and its back, look around in the shop, or cook.
    virtual void OnWhaleDecorating() = 0;
    virtual void OnRotationShopFocusIn() = 0;
    virtual void OnFoodCraftFocusIn() = 0;
    // Tell what has opened, and lead there. Who begins to work asks for it, and so does the scene; it is told once.
    virtual void StartFootPartsGuide() = 0;  // the store has shoes
    virtual void StartAquaPetGuide() = 0;    // the altar leads to the aquarium's fish

    // Whether all of its start is over, and how to wait for that: for what shall come after a change to this scene.
    bool IsLoadCompleted() const { return m_loadCompleted; }
    Routine OnWaitForSceneLoadComplete(std::function<void()> callback);

    std::map<std::string, Ref<SceneObject>, std::less<>> m_cameraPositions;
    // The bubbles now shown over somebody who would like a photograph, and over somebody who has something to say.
    Ref<FloatingUI> m_cameraUI, m_simpleBubbleUI;

protected:
    bool m_loadCompleted = false;
};
