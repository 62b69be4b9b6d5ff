#pragma once

#include "core/i_update.h"
#include "facilities/working_facility.h"
#include "net/web_task.h"
#include "workers/hatchery_worker.h"

class FloatingUI;
class IslandStage;

// Where the children of the island are born, out of a seed in the bed before it.
class Hatchery : public WorkingFacility<HatcheryWorker>, public IUpdate {
public:
    // The seed stirs, somebody knocks from inside, and the player gives them a name: once that stands, the callback
    // asks for them. The player stays until they are there and were seen, unless a touch leads home; then they are seen
    // as soon as the player is free. Nothing else begins before that is over.
    void OnNewBorn(int32_t characterID, std::function<WebTask(const std::string& name)> callback);
    void OpenNicknameEditor();  // its clip NewBorn calls it

    void OnCreate() override;
    void Play() override;
    void OnUpdate(float dt) override;  // its bubble shows whenever somebody could come

    Ref<SceneObject> m_seed;  // who is to be born
    Ref<FloatingUI> m_floatingUI;
    std::string m_defaultChildName;
    std::string m_editingChildName;  // once the player has given it

    FIELDS_AFTER(FacilitiesBase, m_seed)

private:
    Routine Birth(int32_t characterID, std::function<WebTask(const std::string& name)> callback);
    Routine GiveName(int32_t characterID);
    void ShowNewborns();  // as soon as the player is free
    Routine AwaitPlayer();
    Routine LookAtNewborns(IslandStage* stage, std::function<bool()> isAnyToCome);
    void StartCreateChildGuide();

    RoutineHandle m_firstLooks;
};
