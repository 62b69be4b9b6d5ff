#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/play/play_result.h"
#include "engine/reflect.h"
#include "net/store_kit.h"

// The store of a game that is in none: a sheet from below that takes play money. The device keeps what was paid,
// through crashes and restarts, until the game has finished it.
class LocalStore : public StoreKit {
public:
    struct Payment {
        std::string transaction, marketPid, paid;  // as in its receipt
        bool isFinished = false;
        FIELDS(transaction, marketPid, paid, isFinished)
    };
    // All that this device has ever paid.
    static std::vector<Payment> Payments();
    // For plays: how it is from now on, "open", "closed", "slow" or "failing".
    static PlayResult Do(std::span<const std::string> mood);

    void GetProducts(OnProducts done) override;
    void Purchase(const std::string& marketPid, const std::string& additionalInfo, OnPurchase done) override;
    void Restore(OnRestore done) override;
    void FinishTransaction(const std::string& marketPid, OnFinish done) override;
};
