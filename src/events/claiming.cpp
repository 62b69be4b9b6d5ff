/*
 * Claims what a calendar has due, then closes its screen and presents what came. Claim does the
 * shared part and leaves the presentation to a function of the caller, which runs when something
 * was given.
 */
#include "events/claiming.h"

#include "common/tables/event_rows.h"
#include "data/localization.h"
#include "economy/server_steps.h"
#include "events/attendance_requests.h"
#include "hud/massive_collecting_item_ui.h"
#include "shop/ui_shop_purchase_complete_popup.h"
#include "ui/ui_manager.h"

namespace {
void Claim(UIBase& screen, int32_t attendanceID,
           std::function<void(const WebRequestAPI::Items& given, const glm::vec3& position)> show) {
    // The screen may be gone when the reply arrives, so it is held by a Ref that is tested, and
    // its position is read now.
    WebRequestAPI::AttendanceCheck(attendanceID, [self = Ref(&screen), position = screen.Owner()->Position(),
                                                  show](const WebRequestAPI::Items& given) {
        if (self) self->Hide();
        if (!given.empty()) show(given, position);
    });
}
}  // namespace

void ClaimDay(UIBase& screen, int32_t attendanceID) {
    Claim(screen, attendanceID, [](const WebRequestAPI::Items& given, const glm::vec3& position) {
        MassiveCollectingItemUI::FlyItems(given, position);
        GrantItems(given, true);
    });
}

void ClaimPresents(UIBase& screen, int32_t attendanceID) {
    Claim(screen, attendanceID, [attendanceID](const WebRequestAPI::Items& given, const glm::vec3& position) {
        // Granted before the popup opens, so the items don't depend on its being closed; its
        // callback just lets them fly.
        GrantItems(given, false);
        UIManager::Instance().ShowUI<UIShopPurchaseCompletePopup>({
            .m_title = Localization::GetText(TableDataManager::GetData<DSAttendance>(attendanceID)->Title_),
            .m_given = given,
            .m_callback = [given, position] { MassiveCollectingItemUI::FlyItems(given, position); },
        });
    });
}
