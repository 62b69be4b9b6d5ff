#pragma once

#include "facilities/working_facility.h"
#include "workers/store_worker.h"

class StoreUI;

// In store mode the keeper stands behind the counter, where the camera looks at them, and nowhere else.
class Store : public WorkingFacility<StoreWorker> {
public:
    void OnCreate() override;
    void Play() override;

    // Whether the camera may turn to somebody: nothing has it, or the counter, which is left for them.
    static bool LeavesForSomebody();
    // Has the player look at today's offers.
    void OpenCounter();
    void SetStoreMode(bool on);
    bool IsStoreMode() const;
    void ShowTidying(bool on);  // while something is cooked

    Ref<ClipPlayer> m_dummy;  // the keeper
    Ref<StoreUI> m_storeUI;

    FIELDS_AFTER(FacilitiesBase, m_dummy)

private:
    void ShowOffers();
};
