/*
 * Answers, through the GameDoors interface, what its callers want from the inventory, the preview
 * popups, the header and the store. One static object does it and keeps no state of its own: each
 * call asks the managers afresh. Preparing the store is the one answer that takes time, so it is a
 * routine.
 */
#include "ui/game_doors.h"

#include "common/game_util.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "hud/ui_cost_director.h"
#include "hud/ui_header.h"
#include "hud/ui_next_facilities_tracking.h"
#include "net/web_request_manager.h"
#include "player/item_container.h"
#include "residents_ui/ui_character_preview_popup.h"
#include "residents_ui/ui_npc_preview_popup.h"
#include "shop/in_app_purchase_manager.h"
#include "ui/game_notification_manager.h"
#include "ui/ui_manager.h"
#include "whale/ui_whale_preview_popup.h"

namespace {
class Doors final : public GameDoors {
    BigInt CountOf(int32_t itemID) const override {
        // Before there is an inventory, the count is zero.
        return UserData::UserInventory ? UserData::UserInventory->GetCount(itemID) : BigInt();
    }

    bool ShowItemTooltip(const DSItem* item) override {
        // Lower case makes the comparisons below independent of how the table spells the type.
        const std::string type = item ? GameUtil::ToLower(item->Type) : "";
        if (type == "character_prop" || type == "character_color" || type == "character_animation") {
            UIManager::Instance().ShowUI<UICharacterPreviewPopup>({.m_item = item});
        } else if (type == "facilities_prop" || type == "whale_color") {
            // The row is looked up by the item's key and leads to the NPC that is shown. An
            // npc_particle item without such a row opens nothing, and the caller gets false.
            UIManager::Instance().ShowUI<UIWhalePreviewPopup>({.m_item = item, .m_onlyView = true});
        } else if (type == "npc_particle" && TableDataManager::HasData<DSNpc_Replacement>(item->Key())) {
            const auto* letter = TableDataManager::GetData<DSNpc_Replacement>(item->Key());
            UIManager::Instance().ShowUI<UINpcPreviewPopup>(
                {.m_data = TableDataManager::GetData<DSNpc>(letter->NpcID), .m_onlyView = true});
        } else {
            return false;
        }
        return true;
    }

    bool IsTrackerOpen() const override {
        UIManager& screens = UIManager::Instance();
        const auto* header = screens.IsShowUI<UIHeader>() ? screens.GetUI<UIHeader>() : nullptr;
        const auto* counters = header ? header->m_costDirector.Get() : nullptr;
        return counters && counters->m_tracker && counters->m_tracker->IsActive();
    }

    Routine InitIAP(std::function<void()> action, bool needsStore) override {
        InAppPurchaseManager& store = InAppPurchaseManager::Instance();
        store.ForgetFailure();
        // Only the first call has to wait; once m_initStore is set, later ones go straight on to
        // the action.
        if (!store.m_initStore) {
            UIManager::Instance().ShowProgress();
            store.InitStore();
            co_await Until([&] { return store.m_initStore; });
            co_await NextFixedStep{};
            // Requests still under way are waited for as well, so the progress display stays until
            // they are done.
            co_await Until([] { return !WebRequestManager::Instance().Proceeding(); });
            UIManager::Instance().HideProgress();
        }
        // A closed store stops only callers that need it. With m_availableStore and needsStore
        // both false, neither branch is taken and the action still runs.
        if (store.m_availableStore) {
            store.OnSelling();
        } else if (needsStore) {
            GameNotificationManager::Toast(Text(Words::StoreIsClosed));
            co_return;
        }
        if (action) action();
    }
} s_doors;
}  // namespace
