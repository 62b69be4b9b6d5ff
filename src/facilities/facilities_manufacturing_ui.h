#pragma once

#include "bubbles/world_widget.h"
#include "core/i_update.h"
#include "player/facilities_data.h"

class FacilitiesBase;

// What floats over a facility. Over a site it leads to building it; over a house a ring fills while it produces, which
// is collected by itself, or by a tap where the facility waits for one. It also notices when the facility has grown,
// and tells it.
class FacilitiesManufacturingUI : public WorldWidget, public IUpdate {
public:
    void Init(int32_t facilitiesId, SceneObject* target, FacilitiesBase* model);
    void Refresh();
    virtual void OnManufactured();  // by a tap
    virtual void OnGainEvent(const BigInt& gain);
    void OnCreateFacilities();

    void OnCreate() override;
    void OnUpdate(float dt) override;

    FIELDS_AFTER(WorldWidget, m_locked, m_manufactured, m_manufacturing, m_progress)

protected:
    Ref<FacilitiesBase> m_facilitiesModel;
    Ref<SceneObject> m_locked, m_manufactured,
        m_manufacturing;  // what shows, at most one of them; a template may lack some
    Ref<Image> m_progress;

    int32_t m_facilitiesId = 0;
    // What was last seen of the facility. No record while it isn't built.
    Ref<FacilitiesData> m_userFacilities;
    int32_t m_level = 0, m_grade = 0;
    const DSFacilities_Setting* m_setting = nullptr;
    FacilitiesData::ProductionMethod m_productionMethod = FacilitiesData::ProductionMethod::None;

    const DSFacilities& Row() const;

private:
    bool Collect();
    void Follow();  // the facility has grown
    void ShowProduction(bool isFinished);
    void ShowMark(const SceneObject* mark);
    void ShowWhetherPayable();
};
