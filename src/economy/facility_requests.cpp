#include <fmt/format.h>

#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "economy/facilities_logic.h"
#include "economy/item_logic.h"
#include "economy/server_steps.h"
#include "net/web_request_api.h"
#include "ui/ui_manager.h"

namespace {
// The facility is built and paid for here first: the snapshot holds it already.
WebTask Create(int32_t facilitiesID, WebRequestManager::Apply<WebResponse::Response> apply) {
    if (!FacilitiesLogic::OnCreateFacilities(facilitiesID))
        return WebTask::Refused(fmt::format("not enough facilities[{}]", facilitiesID));
    auto request = WithSnapshot<WebRequest::CreateFacilities>();
    request.facilitiesID = facilitiesID;
    return WebRequestManager::Instance().RequestPost<WebResponse::Response>(request, std::move(apply));
}
}  // namespace

WebTask WebRequestAPI::SyncUserData(Callback callback) {
    return WebRequestManager::Instance().RequestPost<WebResponse::Response>(
        WithSnapshot<WebRequest::SyncUserData>(), [callback = std::move(callback)](const WebResponse::Response&) {
            if (callback) callback();
        });
}

WebTask WebRequestAPI::CreateFacilities(int32_t facilitiesID) {
    return Create(facilitiesID,
                  [](const WebResponse::Response&) { UIManager::Instance().Hide<class UICreateFacilities>(); });
}

WebTask WebRequestAPI::CreateFacilitiesTutorial(int32_t facilitiesID) {
    return Create(facilitiesID, [](const WebResponse::Response&) {});
}

WebTask WebRequestAPI::SalepriceItemBuy(int32_t itemID) {
    auto request = WithSnapshot<WebRequest::SalepriceItemBuy>();
    request.itemID = itemID;
    return WebRequestManager::Instance().RequestPost<WebResponse::Response>(
        request, [itemID](const WebResponse::Response&) {
            UIManager& screens = UIManager::Instance();
            screens.SetScreenUnlock();
            if (const auto* price = TableDataManager::GetData<DSItem_Saleprice>(itemID)) ItemLogic::Buy(*price);
            screens.Refresh<class UIWhaleResourcesPopup>();
            screens.Refresh<class UICharacterResourcesPopup>();
            screens.Refresh<class UILooting>();
            screens.Refresh<class UIMood>();
        });
}
