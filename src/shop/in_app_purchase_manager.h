#pragma once

#include <set>
#include <string>
#include <vector>

#include "core/mono_singleton.h"
#include "net/given_items.h"
#include "net/store_kit.h"
#include "net/web_task.h"

// Buying with money: the store takes it, the game server gives what was bought, and then the store is told that it is
// done. What was paid and got lost on the way is made up for by the restore routine, whose receipts the server honours
// once.
class InAppPurchaseManager : public MonoSingletonDontDestroy<InAppPurchaseManager> {
public:
    using OnPurchased = WebRequestAPI::OnPurchased;
    using Items = WebRequestAPI::Items;
    using OnRestored = Callback<void(const std::string& marketPid, const Items& previous, const Items& given)>;

    // The title waits for it. Every restart of the game comes by here, which ends what was under way.
    void Init();
    bool IsInit() const { return m_init; }
    bool IsInitStore() const { return m_initStore; }
    bool IsAvailableStore() const { return m_availableStore; }

    // Asks for the products, unless they have been asked for. The answer sets both flags.
    void InitStore();
    // Has the next InitStore ask again, if the last one has failed.
    void ForgetFailure() { m_initStore &= m_availableStore; }
    // Somebody is about to sell something: what the player has paid before comes first, once after each sign-in.
    void OnSelling();

    // The callback comes when everything about it is done, and never for what was cancelled or has failed.
    void OnPurchase(int32_t productId, OnPurchased callback);
    void PurchaseFinish(const std::string& marketPid, StoreKit::OnFinish callback);
    // Redeems one thing that was paid and not finished. Without any, the callback gets no name.
    void OnRestore(OnRestored callback);
    // All of them, one popup after another.
    Routine OnRestoreProcess();

    // As the store tells them; empty while it hasn't.
    std::string GetPrice(int32_t productID) const;
    std::string GetlocalizedProductName(int32_t productID) const;

    bool m_initStore = false;
    bool m_availableStore = false;

private:
    const StoreKit::Product* Find(int32_t productID) const;
    void StartRestoring();
    void Redeem(int32_t productID, const StoreKit::Receipt& receipt, const OnRestored& callback);
    // For answers of the store: nothing when the game has started anew since.
    template<class F> auto InThisGame(F answer) {
        return [this, answer, game = m_game]<class... T>(const T&... values) {
            if (game == m_game) answer(values...);
        };
    }

    bool m_init = false;
    int32_t m_game = 0;  // the number of starts
    std::vector<StoreKit::Product> m_products;
    OnPurchased m_calback;
    bool m_isBuying = false;
    bool m_hasRestored = false;
    WebTask m_redeeming;  // the request of the last OnRestore
    RoutineHandle m_restoring;
    std::set<std::string> m_redeemed;  // by this routine; a store that can't note that they are done still tells them
};
