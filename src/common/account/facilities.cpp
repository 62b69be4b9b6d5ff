#include "common/account/facilities.h"

#include "common/tables/facility_rows.h"
#include "common/wire/web_response.h"

void AddFacility(WebResponse::UserAccount& account, const DSFacilities& facility) {
    account.userFacilities.push_back({.facilitiesID = facility.Key(),
                                      .facilitiesLevel = 1,
                                      .facilitiesGrade = 1,
                                      .workerLevel = facility.InitWorkerID == 0 ? 0 : 1});
}
