#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "core/touchable_object.h"
#include "engine/reflect.h"
#include "engine/routine.h"

class ClipPlayer;
class Collider;
class FacilitiesData;
class FacilitiesManufacturingUI;
class WorkerBase;

// A facility as it stands on the whale: nothing but its plot, the site where it can be built, or the house, of which it
// shows what its level and grade have brought. Its template (assets/Prefab/Facilities) has the children
//
//     Lock          the site, with a UITarget: what floats over it
//     Unlock        the house, with a UITarget, and a collider for the finger
//     Object        anywhere below: its children are the parts of the house, by the names that the tables give them
//     Worker        switched off, with Controller, the figure below it, and IntroPoint, where it is introduced
//     ViewPoint     from where one sees what is built; UIFieldPivot, where its level sparks
//
// and clips "create" and one of the name of each part that a grade brings.
//
//     if (FacilitiesBase* cafe = Island::Instance()->GetFacilities(id)) cafe->WorkerLevelUp();
class FacilitiesBase : public TouchableObject {
public:
    bool IsLock() const;
    bool HasHouse() const { return m_unlockedBlock->IsActiveSelf(); }
    // What floats over it stands here.
    SceneObject* GetFloatingUITarget() const;

    void OnCreate() override;
    // As the scene is set up, and once it stands.
    virtual void Init(SceneObject* worldSpaceCanvas);
    virtual void InitUI(SceneObject* worldSpaceCanvas);
    void OnMainSceneStart();
    // Something was built: this, which is shown, or another one that it has waited for.
    virtual void Create();
    virtual void Pause();
    virtual void Play();
    virtual void OnAction() {}  // its production was collected
    virtual void OnFunction();  // opens its screen
    void OnTouchEvent(const glm::vec3& screenPoint) override;

    // The site stands as long as it can be built.
    void RefreshSite();
    // Show what the record says, in this order.
    void RefreshBlock();
    void RefreshProp();
    // The shows of its new grade, and of a new level of who works here (facility_shows.cpp). IslandShows has them take
    // turns.
    void ChangeGrade();
    void WorkerLevelUp();
    // A show of it is still to come, which reveals what is new.
    bool IsAwaitingShow() const;

    // Its clips, for shows.
    float BeginClip(std::string_view name);          // answers its seconds, 0 for one that isn't there
    void RewindClip(std::string_view name);          // to the pose that it begins with
    SceneObject* BuildStage(std::string_view path);  // where its worker is introduced

    // The camera looks from its pivot at its "LookAt": over a counter, into a kitchen. What it answers ends that.
    std::function<void()> LookInside() const;

    WorkerBase* Worker() const;  // null where nobody works
    // Whether any of it stands so near to a place, or will with one of its grades.
    bool Claims(const glm::vec3& place, float radius) const;

    int32_t m_facilitiesId = 0;
    bool m_isPlayed = false;
    Ref<SceneObject> m_pivot;
    Ref<SceneObject> m_workerTf;
    Ref<SceneObject> m_uiFieldTarget;

    FIELDS(m_facilitiesId, m_pivot)

protected:
    // Who works here. Facilities with a worker of their own kind add that one.
    virtual WorkerBase* AddWorker(SceneObject& worker);
    // What floats over it, from this template.
    void MakeMark(std::string_view path, SceneObject* worldSpaceCanvas);

    Ref<SceneObject> m_lockedBlock, m_unlockedBlock;
    Ref<FacilitiesData> m_userFacilities;  // none while it isn't built
    Ref<FacilitiesManufacturingUI> m_ui;
    std::map<std::string, std::vector<Ref<SceneObject>>, std::less<>> m_childObject;
    Ref<SceneObject> m_objectRoot;
    Ref<Collider> m_collider;
    bool m_pause = false;

private:
    bool m_hasWorkerLearned = false;  // before the house was there to be shown

    void ShowGroup(std::string_view name);

    // What a show does, and how the world stands after it, for those who skip it.
    Routine ShowCreation();
    void FinishCreation();
    Routine ShowGrade();
    void FinishGrade();
    Routine ShowWorkerLevel();
    void FinishWorkerLevel();
    // What shows are made of.
    void Reveal();   // all that the record says
    void MakeWay();  // for everybody's feet
    void Open();     // it begins to work
    void EndClip(std::string_view name);
    ClipPlayer* PlayerOf(std::string_view clip) const;
};
