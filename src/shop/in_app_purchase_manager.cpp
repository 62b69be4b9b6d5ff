/*
 * Runs purchases through the store and the game server, and redeems what was paid but not
 * finished. OnPurchase goes from the store's receipt to PurchaseKit and then to PurchaseFinish;
 * OnRestore takes the same path for a receipt that the store still holds. OnRestoreProcess repeats
 * OnRestore until nothing is left, and stays out of the way while m_isBuying is set. InitStore
 * must have been answered with success before anything can be bought.
 */
#include "shop/in_app_purchase_manager.h"

#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/log.h"
#include "hud/massive_collecting_item_ui.h"
#include "player/game_event.h"
#include "shop/purchase_requests.h"
#include "shop/shop_offer.h"
#include "shop/ui_shop_purchase_complete_popup.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(InAppPurchaseManager);

namespace {
// 0 for what nobody sells.
int32_t ProductOf(const std::string& marketPid) {
    for (const DSProducts& product : TableDataManager::TableOf<DSProducts>())
        if (product.PaymentValue == marketPid) return product.Key();
    return 0;
}

void ShowGiven(int32_t productID, const WebRequestAPI::Items& given) {
    ShopOffer(productID).ShowGiven(given, [given] { MassiveCollectingItemUI::FlyItems(given, glm::vec3(0)); });
}
}  // namespace

void InAppPurchaseManager::Init() {
    m_init = true;
    // Answers wrapped by InThisGame compare this number and are dropped after a restart. The one
    // that would clear m_isBuying may be among them, so it is cleared here.
    ++m_game;
    m_restoring.Stop();
    m_isBuying = m_hasRestored = false;
}

void InAppPurchaseManager::InitStore() {
    if (m_initStore) return;
    StoreKit::Instance().GetProducts([this](int32_t result, const std::vector<StoreKit::Product>& products) {
        Log::Info("[InAppPurchaseManager] the store answers {} with {} products", result, products.size());
        // A failed answer keeps the products of an earlier one and still sets m_initStore, so
        // whoever waits for the answer can go on. ForgetFailure then turns that flag off, as true
        // & false is false.
        m_availableStore = result == StoreKit::Success;
        if (m_availableStore) m_products = products;
        m_initStore = true;
    });
}

void InAppPurchaseManager::OnSelling() {
    if (!std::exchange(m_hasRestored, true)) StartRestoring();
}

void InAppPurchaseManager::StartRestoring() {
    if (m_restoring) return;
    // Receipts are noted before their request is sent, so those that failed in the last run are in
    // here too. Clearing gives them another try.
    m_redeemed.clear();
    m_restoring = StartRoutine(OnRestoreProcess());
}

void InAppPurchaseManager::OnPurchase(int32_t productId, OnPurchased callback) {
    const auto* product = TableDataManager::GetData<DSProducts>(productId);
    // Returns without a word to the caller: no progress is shown and the callback is dropped.
    if (!m_init || !m_initStore || !m_availableStore || !product || GameEvent::IsSoldOutToday(productId)) return;
    m_calback = std::move(callback);
    m_isBuying = true;
    UIManager::Instance().ShowProgress(Text(Words::OneMoment));
    const auto end = InThisGame([this] {
        m_isBuying = false;
        UIManager::Instance().HideProgress();
    });
    StoreKit::Instance().Purchase(
        product->PaymentValue, {}, InThisGame([=, this](int32_t result, const StoreKit::Receipt& receipt) {
            if (result != StoreKit::Success) {
                end();
                // The restore routine redeems what the store still holds, and the callback of this
                // purchase isn't called.
                if (result == StoreKit::NotFinished) StartRestoring();
                return;
            }
            // The store is told only after the server has given the goods, so that a purchase cut
            // off in between can still come back through Restore. This handler isn't bound to the
            // current game, but the one inside it is: after a restart the transaction is still
            // finished, while the callback is left out.
            WebRequestAPI::PurchaseKit(productId, receipt.bypassInfo,
                                       [=, this](const Items& previous, const Items& given) {
                                           PurchaseFinish(receipt.marketPid, InThisGame([=, this](const std::string&) {
                                                              end();
                                                              m_calback(previous, given);
                                                          }));
                                       });
        }));
}

void InAppPurchaseManager::PurchaseFinish(const std::string& marketPid, StoreKit::OnFinish callback) {
    StoreKit::Instance().FinishTransaction(marketPid, std::move(callback));
}

void InAppPurchaseManager::OnRestore(OnRestored callback) {
    // Forgets the previous request, whose fault OnRestoreProcess would otherwise take for one of
    // this round.
    m_redeeming = {};
    StoreKit::Instance().Restore(InThisGame([=, this](const std::vector<StoreKit::Receipt>& receipts) {
        for (const StoreKit::Receipt& receipt : receipts) {
            if (m_redeemed.contains(receipt.bypassInfo)) continue;
            const int32_t productID = ProductOf(receipt.marketPid);
            // One receipt for each call; the caller comes again for the next. A receipt for an
            // unknown product is passed over, so it can't hold up those behind it.
            if (productID != 0) return Redeem(productID, receipt, callback);
            Log::Warning("{} was paid for, but isn't sold here", receipt.marketPid);
        }
        // The empty name tells OnRestoreProcess that nothing is left to redeem.
        callback({}, {}, {});
    }));
}

void InAppPurchaseManager::Redeem(int32_t productID, const StoreKit::Receipt& receipt, const OnRestored& callback) {
    // Noted before the answer, so that the next round skips it even if the store goes on listing
    // it.
    m_redeemed.insert(receipt.bypassInfo);
    m_redeeming =
        WebRequestAPI::PurchaseKit(productID, receipt.bypassInfo, [=, this](const Items& previous, const Items& given) {
            PurchaseFinish(receipt.marketPid,
                           InThisGame([=](const std::string& marketPid) { callback(marketPid, previous, given); }));
        });
}

Routine InAppPurchaseManager::OnRestoreProcess() {
    struct Pass {
        bool isCompleted = false, isAnswered = false;
    };
    // With receipts A and B, the first round redeems A, the second skips A if it is still listed
    // and redeems B, and the third finds nothing and ends the routine.
    while (true) {
        co_await Until([this] { return !m_isBuying; });  // whose payment isn't finished either
        // Shared with the callback, which may still be held by the store or a request after the
        // routine was stopped.
        const auto pass = std::make_shared<Pass>();
        OnRestore([pass](const std::string& marketPid, const Items&, const Items& given) {
            pass->isAnswered = true;
            pass->isCompleted = marketPid.empty();
            if (!given.empty()) ShowGiven(ProductOf(marketPid), given);
        });
        // A request that fails never calls back, so its fault has to end the wait as well. The
        // routine then gives up until it is started again.
        co_await Until([=, this] { return pass->isAnswered || m_redeeming.IsFaulted(); });
        if (pass->isCompleted || m_redeeming.IsFaulted()) co_return;
        co_await Until([] { return !UIManager::Instance().IsShowUI<UIShopPurchaseCompletePopup>(); });
    }
}

const StoreKit::Product* InAppPurchaseManager::Find(int32_t productID) const {
    const auto* row = TableDataManager::GetData<DSProducts>(productID);
    // Table and store are matched by the market's name for the product, not by our key. Until the
    // store has sent its products this finds nothing, and price and name stay empty.
    const auto found = std::ranges::find(m_products, row ? row->PaymentValue : "", &StoreKit::Product::marketPid);
    return found == m_products.end() ? nullptr : &*found;
}

std::string InAppPurchaseManager::GetPrice(int32_t productID) const {
    const StoreKit::Product* product = Find(productID);
    return product ? product->displayPrice : "";
}

std::string InAppPurchaseManager::GetlocalizedProductName(int32_t productID) const {
    const StoreKit::Product* product = Find(productID);
    return product ? product->title : "";
}
