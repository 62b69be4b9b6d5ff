#pragma once

#include "common/big_int.h"
#include "ui/ui_component.h"

struct DSFacilities;

// Below the counters: what could be built next, and how much of its price there is. It folds to a single button, and
// remembers that on this device. While there is nothing, it isn't there either.
class UINextFacilitiesTracking : public UIComponent {
public:
    // Chooses the next facility, and draws.
    void Setting();
    void TrackingUpdate();  // the same once there is more gold, or less
    bool IsActive() const;  // unfolded

    void OnCreate() override;

    FIELDS_AFTER(UIComponent, m_tracker)

private:
    void Unfold(bool unfolded);
    void Track(const DSFacilities& facility);
    void ShowNeed(const DSFacilities& facility);
    void ShowProgress();

    Ref<SceneObject> m_tracker;
    std::vector<int32_t> m_keys;  // what can be tracked
    int32_t m_facilitiesID = 0;
    float m_progressValue = 0;
    BigInt m_goldValue;  // as shown
    BigInt m_currentInitRequiredValue, m_prevInitRequiredValue;
};
