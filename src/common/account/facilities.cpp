/*
 * Creates the record of a new facility and forces the levels of an existing one into their ranges.
 */
#include "common/account/facilities.h"

#include <algorithm>

#include "common/tables/facility_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/user_account.h"

void AddFacility(WebResponse::UserAccount& account, const DSFacilities& facility) {
    // Nothing here looks for an earlier record of the same facility. A worker level of 0 means
    // that there is no worker.
    account.userFacilities.push_back({.facilitiesID = facility.Key(),
                                      .facilitiesLevel = 1,
                                      .facilitiesGrade = 1,
                                      .workerLevel = facility.InitWorkerID == 0 ? 0 : 1});
}

void KeepWithinLevels(ServerParameter::Facilities& facility) {
    facility.facilitiesLevel = std::clamp(facility.facilitiesLevel, 1, HighestFacilityLevel);
    const DSFacilities* row = RowOf<DSFacilities>(facility.facilitiesID);
    // Without a row only the facility's level has been limited; grade and worker level stay as
    // they came.
    if (!row) return;
    if (const auto grades = RowsOf<DSFacilities_Setting>(row->Type); !grades.empty())
        facility.facilitiesGrade = std::clamp(facility.facilitiesGrade, 1, grades.back().Grade);
    const DSFacilities_Worker* worker = RowOf<DSFacilities_Worker>(row->InitWorkerID);
    const auto levels = RowsOf<DSFacilities_Worker_Setting>(worker ? worker->Type : "");
    // The last row has to hold the highest level, and at least 1, since std::clamp needs its
    // bounds in order. With 20 as the last, 35 becomes 20 and -3 becomes 1.
    facility.workerLevel = levels.empty() ? 0 : std::clamp(facility.workerLevel, 1, levels.back().Level);
}
