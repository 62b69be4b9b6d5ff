#pragma once

#include "core/i_update.h"
#include "core/touchable_object.h"
#include "engine/reflect.h"
#include "engine/routine.h"

class AttendanceData;
class FloatingUI;
struct DSAttendance;

// The bottle on the beach. It has another model each day, and is washed ashore when something waits in it. Before it is
// bought, the first one invites.
class RelayAttendanceModel : public TouchableObject, public IUpdate {
public:
    void OnCreate() override;
    void OnTouchEvent(const glm::vec3& screenPoint) override;
    void OnUpdate(float dt) override;

    FIELDS(m_uiTarget, m_attendanceID, m_models, m_fx_Init, m_fx_Idle)

private:
    bool IsShown() const;
    void ShowStage();
    void SetModel(size_t index);
    Routine OnModel(Ref<SceneObject> model);
    void HideModels();
    void GoAway();
    void RaiseBubble(std::string_view icon = {});
    void HideBubble();
    void OnOpen();

    Ref<SceneObject> m_uiTarget;
    int32_t m_attendanceID = 0;
    std::vector<Ref<SceneObject>> m_models;  // in the order of the days
    Ref<SceneObject> m_fx_Init, m_fx_Idle;

    bool m_isInit = false;
    int32_t m_unlockLevel = 0;
    const DSAttendance* m_calendar = nullptr;
    Ref<FloatingUI> m_floatingUI;
    bool m_purchase = false;  // the bubble of a bought one has been raised
    RoutineHandle m_coming;
};
