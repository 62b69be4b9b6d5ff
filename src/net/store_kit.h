#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/replaceable.h"

// The store of the device, which takes money for products. The game knows it only through this. It answers on the main
// thread, and never inside the call.
class StoreKit : public Replaceable<StoreKit> {
public:
    struct Product {
        std::string marketPid;  // its name in the store
        std::string title, currency, displayPrice;
    };
    // What was paid for. The game server checks the text.
    struct Receipt {
        std::string marketPid, bypassInfo;
    };
    // What a call came to: 0 is success.
    enum Result : int32_t {
        Success = 0,
        Failed = -1,
        Cancelled = -2,
        NotFinished = -6100006,  // the product was paid before: Restore answers its receipt
    };

    using OnProducts = std::function<void(int32_t result, const std::vector<Product>& products)>;
    using OnPurchase = std::function<void(int32_t result, const Receipt& receipt)>;
    using OnRestore = std::function<void(const std::vector<Receipt>& receipts)>;
    using OnFinish = std::function<void(const std::string& marketPid)>;

    virtual ~StoreKit() = default;
    virtual void GetProducts(OnProducts done) = 0;
    virtual void Purchase(const std::string& marketPid, const std::string& additionalInfo, OnPurchase done) = 0;
    // What was paid and not finished.
    virtual void Restore(OnRestore done) = 0;
    // The player has what they paid for.
    virtual void FinishTransaction(const std::string& marketPid, OnFinish done) = 0;

    static StoreKit& Instance();
};
