/*
 * Keeps one floating widget in step with the record of one facility. Init binds the id, the model
 * and the target, and Refresh copies level, grade, setting and production method out of the
 * record. OnUpdate compares those copies with the live record; when level or grade differ, Follow
 * renews them and passes the growth on to the model. Finished production goes through Collect,
 * called from OnUpdate where it is automatic and from a tap where the method is Manual. Init has
 * to come first, since the other methods rely on the id and the model it sets.
 */
#include "facilities/facilities_manufacturing_ui.h"

#include "bubbles/gain_value_ui.h"
#include "common/tables/facility_rows.h"
#include "core/camera_manager.h"
#include "economy/facilities_logic.h"
#include "facilities/facilities_base.h"
#include "facilities/ui_create_facilities.h"
#include "net/server_sync_time.h"
#include "player/facilities_container.h"
#include "player/user_data.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(FacilitiesManufacturingUI);

using ProductionMethod = FacilitiesData::ProductionMethod;

void FacilitiesManufacturingUI::OnCreate() {
    WorldWidget::OnCreate();
    AddClickListener("Manufactured", "OnManufactured", [this] { OnManufactured(); });
    if (m_locked)
        for (const char* name : {"Locked", "Btn_NotEnough"})
            AddClickListener<&FacilitiesManufacturingUI::OnCreateFacilities>(name);
    ShowMark(nullptr);
}

const DSFacilities& FacilitiesManufacturingUI::Row() const {
    return *TableDataManager::GetData<DSFacilities>(m_facilitiesId);
}

void FacilitiesManufacturingUI::Init(int32_t facilitiesId, SceneObject* target, FacilitiesBase* model) {
    m_facilitiesId = facilitiesId;
    m_facilitiesModel = model;
    m_uiElement->SetTarget(target);
    Refresh();
}

void FacilitiesManufacturingUI::Refresh() {
    // The returns further down leave before any mark is chosen, so whatever showed until now has
    // to go first.
    ShowMark(nullptr);
    if (m_locked) SetIcon("Facilities_Icon", Row().Icon);
    m_userFacilities = UserData::UserFacilities->Get(m_facilitiesId);
    // Stands after the record is fetched, because it reads m_userFacilities, and before the
    // return, because its buttons matter while there is no record.
    ShowWhetherPayable();
    if (!m_userFacilities) return;
    m_level = m_userFacilities->Level;
    m_grade = m_userFacilities->Grade;
    m_setting = m_userFacilities->m_setting;
    m_productionMethod = m_userFacilities->m_productionMethod;
    if (!Row().ManufacturingItemID) return;
    if (m_manufacturing) SetItemIcon("ManufacturedIcon", Row().ManufacturingItemID);
    ShowProduction(m_userFacilities->HasFinishedCycle());
}

// Compares by address, so null, or a mark the template lacks, turns off all that are there.
void FacilitiesManufacturingUI::ShowMark(const SceneObject* mark) {
    for (const auto& each : {m_locked, m_manufactured, m_manufacturing})
        if (each) each->SetActive(each.Get() == mark);
}

void FacilitiesManufacturingUI::ShowProduction(bool isFinished) {
    // A finished automatic cycle falls to the ring as well, since OnUpdate collects it without a
    // tap. Without a setting, or with a ManufacturingTime of 0, nothing shows.
    if (isFinished && m_productionMethod == ProductionMethod::Manual)
        ShowMark(m_manufactured.Get());
    else
        ShowMark(m_setting && m_setting->ManufacturingTime ? m_manufacturing.Get() : nullptr);
}

void FacilitiesManufacturingUI::ShowWhetherPayable() {
    const DSFacilities& row = Row();
    if (!row.InitRequiredItemID || row.InitRequiredValue.empty()) return;
    // The level is tested first: with an UnlockLevel of 5, a player of level 4 is refused whatever
    // the inventory holds, and one of level 5 goes on to the cost.
    const bool isPayable = UserData::Level >= row.UnlockLevel &&
                           UserData::UserInventory->Have(row.InitRequiredItemID, FacilitiesLogic::GetCreateCost(row));
    GetButton("Locked")->SetInteractable(isPayable);
    GetButton("Locked")->Owner()->SetActive(isPayable);
    GetButton("Btn_NotEnough")->Owner()->SetActive(!isPayable);
    m_standsInFront = isPayable && !m_userFacilities;
}

bool FacilitiesManufacturingUI::Collect() {
    BigInt gain;
    FacilitiesLogic::HitInfo info;
    // On false neither the label nor the model's action follows, and OnManufactured leaves the
    // mark as it is.
    if (!FacilitiesLogic::OnManufactured(m_facilitiesId, gain, info)) return false;
    OnGainEvent(gain);
    m_facilitiesModel->OnAction();
    return true;
}

void FacilitiesManufacturingUI::OnUpdate(float /*dt*/) {
    Owner()->SetActive(true);
    // The record is fetched in Refresh alone, so this branch goes on after the house is built
    // until FacilitiesBase::Open calls Init again.
    if (!m_userFacilities) {
        if (!UserData::UserFacilities->UnlockConditionsCheck(m_facilitiesId)) return;
        const bool isSite = UserData::UserFacilities->IsLock(m_facilitiesId);
        if (isSite) m_facilitiesModel->RefreshSite();
        ShowMark(isSite ? m_locked.Get() : nullptr);
        return ShowWhetherPayable();
    }
    // Comes before the tests below, because Follow may replace both the setting and the production
    // method they use.
    if (m_userFacilities->Level != m_level || m_userFacilities->Grade != m_grade) Follow();
    if (!Row().ManufacturingItemID || !m_setting || !m_setting->ManufacturingTime) return;
    if (m_userFacilities->HasFinishedCycle()) {
        if (m_productionMethod == ProductionMethod::Manual) return ShowProduction(true);
        Collect();
    }
    // The test of ManufacturingTime above keeps the divisor from being 0. 30 seconds into a cycle
    // of 120 fill a quarter of the ring.
    m_progress->SetFillAmount(static_cast<float>(Now().SecondsSince(m_userFacilities->m_receptionDt)) /
                              static_cast<float>(m_setting->ManufacturingTime));
}

void FacilitiesManufacturingUI::Follow() {
    // What waits for a tap is collected while m_productionMethod and the mark still tell of the
    // former level; both may change below, and the tap would then find nothing to collect.
    if (m_productionMethod == ProductionMethod::Manual && m_manufactured->IsActiveSelf()) Collect();
    // Has to be read before m_grade is overwritten, or it would always be false.
    const bool isNewGrade = m_userFacilities->Grade != m_grade;
    m_level = m_userFacilities->Level;
    m_grade = m_userFacilities->Grade;
    m_setting = m_userFacilities->m_setting;
    m_productionMethod = m_userFacilities->m_productionMethod;
    if (Row().ManufacturingItemID) ShowProduction(m_userFacilities->HasFinishedCycle());
    if (isNewGrade) return m_facilitiesModel->ChangeGrade();
    // While a show of this facility is awaited its look stays as it is, so that the new parts
    // aren't seen ahead of the show.
    if (m_facilitiesModel->IsAwaitingShow()) return;
    m_facilitiesModel->RefreshBlock();
    m_facilitiesModel->RefreshProp();
}

void FacilitiesManufacturingUI::OnManufactured() {
    // Collect stands last, so that a tap in another camera mode or on an automatic facility takes
    // nothing.
    if (m_productionMethod != ProductionMethod::Manual ||
        CameraManager::Instance().m_worldCamera->m_mode != GameCamera3D::Mode::Local || !Collect())
        return;
    ShowProduction(m_userFacilities->HasFinishedCycle());
}

void FacilitiesManufacturingUI::OnGainEvent(const BigInt& gain) {
    const SceneObject* canvas = SceneCanvas();
    // The gain has been collected by now; a hidden canvas only costs the label.
    if (!canvas || !canvas->IsActive()) return;
    if (GainValueUI* label = GainValueUI::Get()) {
        label->Active(m_uiElement->Target());
        label->Init(Row().ManufacturingItemID, gain);
    }
}

void FacilitiesManufacturingUI::OnCreateFacilities() {
    UIManager::Instance().ShowUI<UICreateFacilities>({.m_facilitiesId = m_facilitiesId});
}
