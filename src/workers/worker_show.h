#pragma once

#include <map>

#include "engine/clip_player.h"
#include "engine/reflect.h"

// A little scene about one worker of a facility, seen along its "ViewPoint", whose clip says how long it takes. The
// models of all workers stand below "Worker", each named with its id; only one of them is shown.
class WorkerShow : public Component {
public:
    void OnHide();  // every worker

    void OnCreate() override;
    void OnEnable() override { KeepOthersAway(true); }
    void OnDisable() override { KeepOthersAway(false); }

    FIELDS(m_viewPoint)

protected:
    float Begin();                      // the view; answers its seconds
    bool ShowWorker(int32_t workerID);  // false: there is no model of them

private:
    // Until its workers are hidden, nobody else is seen: a new house draws a crowd, which would stand in the picture.
    void KeepOthersAway(bool away);

    bool m_isAlone = false;
    Ref<ClipPlayer> m_viewPoint;
    std::map<int32_t, Ref<SceneObject>> m_workers;
};
