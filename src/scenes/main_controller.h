#pragma once

#include <map>
#include <set>
#include <string>

#include <glm/glm.hpp>

#include "common/account/guide_field.h"
#include "core/app_controller.h"
#include "core/i_update.h"
#include "facilities/facilities_base.h"
#include "hud/ui_content_unlock.h"
#include "net/platform_kit.h"
#include "residents_ui/ui_character_focusing.h"
#include "workers/ui_facilities_worker_focusing.h"

class CharacterAI;
class CharacterModel;
class ChildData;
class ChildModel;
class FloatingUI;
class LandMark;
class NpcBaseModel;
class SpecialBaseModel;
class Statue;
class WebTask;
class WorkerBase;

// The head of the main scene, where the whale's world lives. It is a table of contents: what the scene does as it is
// set up, once it stands, and in each tick are three lists in main_controller.cpp, while how is known by the room of
// each subject. Others reach the world through its doors:
//
//     if (MainController* main = MainController::Instance()) main->Refresh();
class MainController : public AppController {
public:
    static constexpr float UpdateStep = 1 / 30.0f;

    // None outside the main scene.
    static MainController* Instance();

    // Has the next tick look anew for the scene's IUpdate objects.
    void Refresh() { m_updates.Refresh(); }
    // Has the bubbles drawn in the order of their distance from the camera. Each tick does it.
    void SortingWorldSpaceUIElement();
    // Makes the ground anew on which everybody walks, after something was built or torn down.
    void BuildNavMesh();
    // The facility of that id, or the first of exactly that class. Null when there is none.
    FacilitiesBase* GetFacilities(int32_t id) const;
    template<class T> T* GetFacilities() const {
        for (const auto& [id, facility] : m_facilities)
            if (T* found = facility ? facility->Owner()->GetExact<T>() : nullptr) return found;
        return nullptr;
    }
    // One was built: it is shown, and others may have waited for it.
    void RebuildFacilities();
    // Takes the camera to a thing of the world, between these distances from it, until the player closes photo mode.
    // Refused while it looks closely at something.
    void OnFocusIn(SceneObject* targetPoint, const glm::vec2& cameraArms);
    // The same to a resident, who turns to the player if they have time. Their own screen opens, or photo mode, which
    // is also what a tap on them keeps. False when it was refused.
    bool OnFocusIn(CharacterModel& target, UICharacterFocusing::Mode mode);
    bool OnFocusIn(CharacterModel& target);
    // From one resident, whom the player looks at, to another.
    void ShowResident(CharacterModel& target, UICharacterFocusing::Mode mode);
    // Only the camera, to where nobody stands before them. It begins such a look, or leads it on to somebody else.
    void TakeCameraTo(CharacterModel& target);
    void TakeCameraTo(NpcBaseModel& target);
    // The same to a small helper, in photo mode.
    void OnFocusIn(NpcBaseModel& target);
    // The same to a child, between these distances. Its own screen opens.
    void OnFocusIn(ChildModel& target, const glm::vec2& cameraArms);
    // The same to somebody who only passes by: the camera comes to the pivot. The id is that of their row of the table
    // Traveler.
    void OnFocusIn(SceneObject& traveller, SceneObject& pivot, bool camera, const std::string& travelerID);
    // Whoever is old enough lies down in a free shell.
    void TakeInGrownChildren();
    // Whether a shell of the nursery could take in a child now. If not, the player reads that it takes a moment.
    bool HasGrowthSpot() const;
    // The child grows up at once: in a free shell, or in one whose own child can wait.
    void OnGrowthChild(ChildData& child, bool ignoreTime);
    // The same to one who lies in a shell already.
    void OnGrowthChild(const ChildData& child);
    // The same to somebody who works on the whale, whatever the camera does.
    void OnFocusIn(WorkerBase& target, UIFacilitiesWorkerFocusing::Mode mode);
    // The same to a special visitor. Their own screen opens, or photo mode.
    void OnFocusIn(SpecialBaseModel& target, bool camera = false);
    // The camera flies to the statue, which the player can move from there.
    void OnFocusIn(Statue& target);
    // Looks from the pivot of a facility at its "LookAt": over a counter, into a kitchen. What it answers ends that.
    std::function<void()> OnLookInside(const FacilitiesBase& facility);
    // A new helper hatches before the camera.
    void Introduce(NpcBaseModel& newcomer);
    // The end of every such look.
    void OnResetCamera();
    // Closes the screens of a close look or another mode, as the back key does, unless a guide needs them or somebody
    // has to get a name. Whether the player is back on the island.
    bool EndsLook();
    // Header, footer and bubbles make room for another mode, and come back at its end:
    //
    //     main->SetSurroundings(false);
    void SetSurroundings(bool shown);
    // Has the player dress the whale and its back, look around in the shop, or cook.
    void OnWhaleDecorating();
    void OnRotationShopFocusIn();
    void OnFoodCraftFocusIn();
    // The whale has reached a new level, and the island has grown.
    void OnLandMarkExpansion();
    // The resident to show after something to wear was bought: somebody with time and room for more, the least dressed
    // first. None where nobody lives.
    CharacterModel* RecommendedCharacterFocusing() const;
    // Gives the world another hour of the day. One that isn't there gives way to the default, which is then selected.
    void SetMood(int32_t id);
    // Whether all of its start is over, and how to wait for that: for what shall come after a change to this scene.
    bool IsLoadCompleted() const { return m_loadCompleted; }
    Routine OnWaitForSceneLoadComplete(std::function<void()> callback);

    std::map<int32_t, Ref<FacilitiesBase>> m_facilities;  // by their id in the tables
    Ref<LandMark> m_landMark;                             // the land that has come with the whale's levels
    // Where the camera can be put (CameraManager::Init), by name.
    std::map<std::string, Ref<SceneObject>, std::less<>> m_cameraPositions;
    // The one of the first view, to which the camera returns. Null in a scene without it.
    SceneObject* Home() const;

    // Tell what has opened, and lead there. Who begins to work asks for it, and so does the scene; it is told once.
    void StartFootPartsGuide();  // the store has shoes
    void StartAquaPetGuide();    // the altar leads to the aquarium's fish

    // The bubbles now shown over somebody who would like a photograph, and over somebody who has something to say.
    Ref<FloatingUI> m_cameraUI, m_simpleBubbleUI;

    FIELDS_AFTER(AppController, m_mood)

    void OnStart() override;

protected:
    void InitScheduler() override;
    void OnSchedulerFinished() override;

private:
    Routine OnMainSceneStart();
    Routine OnUpdate();
    void Tick();

    void PrepareMoods();
    void PlaceCamera();
    // The camera's home, or the view of one of the player's facilities.
    SceneObject* ChooseView();
    void GlideHome();
    void OnChangeOfflineStatusEvent(bool offline);  // bubbles fade as the screens do
    void TakeCameraTo(SceneObject* target, const glm::vec2& arms, SceneObject* outlined);
    void ShowPhotoMode(bool hidesPeopleSwitch);
    // The publisher's news of the day, until the player has closed it.
    Routine ShowPromotion(PlatformKit::Page page);
    // The presents of the day, one screen after another.
    Routine OnAttendance();
    // Each begins if it is time for it (island_guides.cpp).
    void StartWhaleDecoGuide();
    void StartWhaleLevelUpAndNickNameGuide();
    void StartQuestGuide();
    void StartResearchGuide();
    void Announce(GuideField guide, std::string_view facility, UIContentUnlock::ContentType news,
                  std::function<bool()> isTime, std::function<void()> leadThere);
    // Adds a step that waits for the server, however it answers. Then the gauge of the way into the game stands there.
    void AskServer(std::string name, WebTask (*ask)(), float progress);

    Updates m_updates;
    // Whether the camera may turn to somebody: nothing has it, or the shop's counter, which is left for them.
    bool LeavesForSomebody();
    void ShowOffers();

    Ref<SceneObject> m_mood;  // what is shown now; named by its id, unless the scene has brought it
    std::set<GuideField> m_announced;
    bool m_loadCompleted = false;
};
