#pragma once

#include <map>
#include <string>

#include <glm/glm.hpp>

#include "core/i_update.h"
#include "core/island.h"
#include "facilities/facilities_base.h"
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
// each subject. Others reach it through the door, Island.
class MainController : public Island {
public:
    // None outside the main scene.
    static MainController* Instance();

    void Refresh() override { m_updates.Refresh(); }
    // Has the bubbles drawn in the order of their distance from the camera. Each tick does it.
    void SortingWorldSpaceUIElement();
    std::vector<SceneObject*> Houses() const override;
    using Island::GetFacilities;
    FacilitiesBase* GetFacilities(int32_t id) const override;
    bool HasHouse(int32_t facilitiesID) const override;
    void RebuildFacilities() override;
    void OnLandMarkExpansion() override;
    void SetMood(int32_t id) override;
    void SetSurroundings(bool shown) override;

    void OnResetCamera() override;
    bool FreesView() override;
    // The camera comes to a thing of the world, between these distances from it, until the player closes photo mode.
    void OnFocusIn(SceneObject* targetPoint, const glm::vec2& cameraArms);
    bool OnFocusIn(CharacterModel& target) override;
    bool OnFocusIn(CharacterModel& target, UICloseLook::Mode mode);
    void OnFocusIn(ChildModel& target, const glm::vec2& cameraArms) override;
    void OnFocusIn(NpcBaseModel& target) override;
    void OnFocusIn(SpecialBaseModel& target, bool camera = false) override;
    void OnFocusIn(SceneObject& traveller, SceneObject& pivot, bool camera, const std::string& travelerID) override;
    void OnFocusIn(WorkerBase& target, UICloseLook::Mode mode);
    void OnFocusIn(Statue& target);
    CharacterModel* RecommendedCharacterFocusing() const override;
    void OnGrowthChild(ChildData& child, bool ignoreTime);
    void OnGrowthChild(const ChildData& child);
    void OnWhaleDecorating() override;
    void OnRotationShopFocusIn() override;
    void OnFoodCraftFocusIn() override;
    void StartFootPartsGuide() override;
    void StartAquaPetGuide() override;

    std::map<int32_t, Ref<FacilitiesBase>> m_facilities;  // by their id in the tables
    Ref<LandMark> m_landMark;                             // the land that has come with the whale's levels

    FIELDS_AFTER(AppController, m_mood)

    void OnStart() override;

protected:
    void InitScheduler() override;
    void OnSchedulerFinished() override;

private:
    Routine OnMainSceneStart();
    Routine OnUpdate();
    void Tick();

    Routine PrepareMoods();
    void PlaceCamera();
    // The camera's home, or the view of one of the player's facilities.
    SceneObject* ChooseView();
    void GlideHome();
    void OnChangeOfflineStatusEvent(bool offline);  // bubbles fade as the screens do
    // The publisher's news of the day, until the player has closed it.
    Routine ShowPromotion(PlatformKit::Page page);
    Routine OnAttendance();
    // Each begins if it is time for it (island_guides.cpp).
    void StartWhaleDecoGuide();
    void StartWhaleLevelUpAndNickNameGuide();
    void StartQuestGuide();
    void StartResearchGuide();
    // Adds a step that waits for the server, however it answers. Then the gauge of the way into the game stands there.
    void AskServer(std::string name, WebTask (*ask)(), float progress);

    Updates m_updates;

    Ref<SceneObject> m_mood;  // what is shown now; named by its id, unless the scene has brought it
    bool m_hasSeenMoods = false;
};
