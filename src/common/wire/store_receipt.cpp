/*
 * Turns a receipt into JSON wrapped with a code over it, and reads it back only if that code fits.
 */
#include "common/wire/store_receipt.h"

#include "common/wire/signing.h"
#include "engine/json.h"

namespace {
struct SignedReceipt {
    std::string receipt, code;  // a StoreReceipt as JSON, and the code over it
    FIELDS(receipt, code)
};
}  // namespace

std::string StoreReceipt::Sign() const {
    const std::string text = WriteJson(*this);
    return WriteJson(SignedReceipt{text, Signing::Code(Key, text)});
}

std::optional<StoreReceipt> StoreReceipt::Read(std::string_view text) {
    SignedReceipt written;
    StoreReceipt receipt;
    // The code is checked over the text as it arrived, before that is parsed; writing it anew
    // could change its bytes.
    if (!ReadJson(text, written) || written.code != Signing::Code(Key, written.receipt) ||
        !ReadJson(written.receipt, receipt) || receipt.transaction.empty())
        return std::nullopt;
    return receipt;
}
