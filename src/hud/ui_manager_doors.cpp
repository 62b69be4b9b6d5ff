// What the screens' manager needs of the game above it.
#include "common/game_util.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "economy/offline_manager.h"
#include "net/server_sync_time.h"
#include "net/web_request_manager.h"
#include "residents_ui/ui_character_preview_popup.h"
#include "residents_ui/ui_npc_preview_popup.h"
#include "shop/in_app_purchase_manager.h"
#include "ui/ui_manager.h"
#include "whale/ui_whale_preview_popup.h"

// Passes the synchronised server time on to the offline manager.
void UIManager::NoticePlayer() { OfflineManager::Instance().Refresh(ServerSyncTime::Instance().GetSyncTime()); }

// Chooses the preview by the item's type, in lower case so that capitals in the table don't
// matter. A null item gives an empty type, which matches no branch; like a type not named here, it
// opens nothing.
void UIManager::ShowItemTooltip(const DSItem* item) {
    const std::string type = item ? GameUtil::ToLower(item->Type) : "";
    if (type == "character_prop" || type == "character_color" || type == "character_animation") {
        const auto preview = std::make_shared<UICharacterPreviewPopup::UIArgument>();
        preview->m_item = item;
        ShowUI("UICharacterPreviewPopup", preview);
    } else if (type == "facilities_prop" || type == "whale_color") {
        const auto preview = std::make_shared<UIWhalePreviewPopup::UIArgument>();
        preview->m_item = item;
        preview->m_onlyView = true;
        ShowUI("UIWhalePreviewPopup", preview);
    } else if (type == "npc_particle" && TableDataManager::HasData<DSNpc_Replacement>(item->Key())) {
        const auto preview = std::make_shared<UINpcPreviewPopup::UIArgument>();
        // The condition above has already made sure of this row, so it can be read without a
        // check. It tells which NPC to preview.
        const auto* letter = TableDataManager::GetData<DSNpc_Replacement>(item->Key());
        preview->m_data = TableDataManager::GetData<DSNpc>(letter->NpcID);
        preview->m_onlyView = true;
        ShowUI("UINpcPreviewPopup", preview);
    }
}

// Runs the action at once if the store is initialised. Otherwise it starts the store and waits
// until that is done and no web request is under way. The action is taken by value so that it
// lives on in the coroutine during the waits.
Routine UIManager::InitIAP(std::function<void()> action) {
    InAppPurchaseManager& store = InAppPurchaseManager::Instance();
    if (!store.m_initStore) {
        ShowProgress("Processing Now");
        store.InitStore();
        co_await Until([&] { return store.m_initStore; });
        co_await NextFixedStep{};
        co_await Until([] { return !WebRequestManager::Instance().Proceeding(); });
        HideProgress();
        // Initialised doesn't mean available: here it ends without the action, but only after the
        // progress display has gone.
        if (!store.m_availableStore) co_return;
    }
    if (action) action();
}
