#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/reflect.h"

// What a store says of a payment.
struct StoreReceipt {
    // Shared by the store and the game server, and nobody else. This one is good for the store of this machine.
    static inline std::string Key = "local";

    std::string transaction;  // of all payments, only this one has it
    std::string marketPid;    // what was paid
    std::string paid = {};    // when; older ones don't say
    FIELDS(transaction, marketPid, paid)

    std::string Sign() const;
    // None for what that store hasn't written.
    static std::optional<StoreReceipt> Read(std::string_view text);
};
