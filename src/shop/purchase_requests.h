#pragma once

#include <cstdint>
#include <string>

#include "net/given_items.h"
#include "net/web_task.h"

enum class PurchasePaymentType : int32_t;

// Buying.
namespace WebRequestAPI {
WebTask Purchase(int32_t productID, PurchasePaymentType paymentType, OnPurchased callback);
// Of what the store was paid for: purchase_bypass_info is its receipt.
WebTask PurchaseKit(int32_t productID, const std::string& purchase_bypass_info, OnPurchased callback);
}  // namespace WebRequestAPI
