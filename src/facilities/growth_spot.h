#pragma once

#include <functional>

#include "actors/pairing.h"
#include "engine/reflect.h"
#include "engine/routine.h"

class CharacterData;
class ClipPlayer;
class FacilitiesBase;
class IslandStage;

// A shell of the nursery, in which a child becomes a grown-up. It waits for a tap on its bubble; then light comes out,
// and somebody stretches. Until that begins it can be skipped.
class GrowthSpot : public Pairing {
public:
    enum class Status { None, Preparation, Performing };  // free, waits for the tap, has had it

    // Takes that child in. ignoreTime: a film or a pass has stood in for the rest of its time.
    void Set(const std::string& key, bool ignoreTime);
    // The tap that it waits for. While another shell has the stage, this one goes on waiting.
    void Begin();

    void OnCreate() override;
    void HostSetting(CharacterBaseModel& target) override;

    Ref<ClipPlayer> m_shellFishAnim;  // at the end of its default clip it lies open
    Ref<SceneObject> m_uiTarget;
    bool m_ignoreTime = false;
    std::string m_key;  // of the child
    Status m_status = Status::None;
    Ref<FacilitiesBase> m_facilities;

    FIELDS(m_shellFishAnim, m_uiTarget)

private:
    void StartOfTheShow(const std::string& childID, bool ignoreTime);
    void SampleShell(bool isOpen);
    Routine Wait();
    Routine Perform();
    Routine GrowUp(std::function<void(CharacterData& resident)> appear);
    Routine ComeOut(IslandStage* stage);
    void Introduce() const;  // in a screen, behind which they are put onto the lane
    void PutOnLane();

    Ref<CharacterBaseModel> m_newOne;
    int32_t m_packageID = 0;
};
