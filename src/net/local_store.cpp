#include "net/local_store.h"

#include <algorithm>
#include <array>
#include <optional>

#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/store_receipt.h"
#include "core/mono_singleton.h"
#include "data/file_util.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/files.h"
#include "engine/log.h"
#include "net/server_sync_time.h"
#include "net/store_sheet.h"
#include "ui/game_notification_manager.h"

namespace {
constexpr std::string_view File = "store.json";
constexpr std::array<std::string_view, 4> Moods{"open", "closed", "slow", "failing"};
std::string_view s_mood = Moods[0];

// Answers after a moment of game time.
class StoreClerk : public MonoSingletonDontDestroy<StoreClerk> {
public:
    static void Answer(float seconds, std::function<void()> answer) {
        Instance().CallLater("Answer", s_mood == "slow" ? 10 * seconds : seconds, std::move(answer));
    }
};
REGISTER_COMPONENT(StoreClerk);
constexpr float GlanceSeconds = 0.3f, PaymentSeconds = 1;

// None while they can't be read, nor be put aside: nothing may take their place then.
std::optional<std::vector<LocalStore::Payment>> Recall() {
    if (!Files::HasPrivate(File)) return std::vector<LocalStore::Payment>();
    if (auto payments = FileUtil::ReadJsonFile<std::vector<LocalStore::Payment>>(File)) return payments;
    Log::Error("The payments of this device can't be read");
    if (!Files::PutAside(File)) return std::nullopt;
    return std::vector<LocalStore::Payment>();
}

bool Remember(const std::vector<LocalStore::Payment>& payments) {
    return Files::WritePrivate(File, WriteJson(payments));
}

StoreKit::Receipt ReceiptOf(const LocalStore::Payment& payment) {
    return {payment.marketPid, StoreReceipt{payment.transaction, payment.marketPid, payment.paid}.Sign()};
}

bool IsUnfinished(const std::vector<LocalStore::Payment>& payments, const std::string& marketPid) {
    return std::ranges::any_of(payments,
                               [&](const auto& paid) { return paid.marketPid == marketPid && !paid.isFinished; });
}

// The game says nothing about it: that is for the store to do.
void Fail(const StoreKit::OnPurchase& done) {
    GameNotificationManager::Toast(Text(Words::StoreIsClosed));
    done(StoreKit::Failed, {});
}

void Pay(const std::string& marketPid, const StoreKit::OnPurchase& done) {
    auto payments = Recall();
    if (!payments || s_mood == "failing" || s_mood == "closed") return Fail(done);
    if (IsUnfinished(*payments, marketPid)) return done(StoreKit::NotFinished, {});  // paid from another sheet
    payments->push_back({GameUtil::NewGuid(), marketPid, Now().ToText()});
    if (!Remember(*payments)) return Fail(done);
    done(StoreKit::Success, ReceiptOf(payments->back()));
}
}  // namespace

std::vector<LocalStore::Payment> LocalStore::Payments() { return Recall().value_or(std::vector<Payment>()); }

PlayResult LocalStore::Do(std::span<const std::string> mood) {
    const auto known = std::ranges::find(Moods, mood.empty() ? "" : mood[0]);
    if (known == Moods.end()) return PlayResult::Failure("store open, closed, slow or failing", "something else");
    s_mood = *known;
    return {.isLasting = true};
}

void LocalStore::GetProducts(OnProducts done) {
    StoreClerk::Answer(GlanceSeconds, [done = std::move(done)] {
        if (s_mood == "closed") return done(Failed, {});
        std::vector<Product> products;
        for (const DSStore_Catalogue& product : TableDataManager::TableOf<DSStore_Catalogue>())
            products.push_back(
                {product.Key(), Localization::GetText(product.Title_), product.Currency, product.DisplayPrice});
        done(Success, products);
    });
}

void LocalStore::Purchase(const std::string& marketPid, const std::string&, OnPurchase done) {
    const auto refuse = [done](Result why) { StoreClerk::Answer(GlanceSeconds, [=] { done(why, {}); }); };
    if (IsUnfinished(Payments(), marketPid)) return refuse(NotFinished);
    const auto* product = RowOf<DSStore_Catalogue>(marketPid);
    if (!product || s_mood == "closed") return StoreClerk::Answer(GlanceSeconds, [=] { Fail(done); });
    StoreSheet::Open(Localization::GetText(product->Title_), product->DisplayPrice, [=](bool buys) {
        if (!buys) return refuse(Cancelled);
        StoreClerk::Answer(PaymentSeconds, [=] { Pay(marketPid, done); });
    });
}

void LocalStore::Restore(OnRestore done) {
    StoreClerk::Answer(GlanceSeconds, [done = std::move(done)] {
        std::vector<Receipt> receipts;
        for (const Payment& payment : Payments())
            if (!payment.isFinished) receipts.push_back(ReceiptOf(payment));
        done(receipts);
    });
}

void LocalStore::FinishTransaction(const std::string& marketPid, OnFinish done) {
    StoreClerk::Answer(GlanceSeconds, [=] {
        if (auto payments = Recall()) {
            for (Payment& payment : *payments) payment.isFinished |= payment.marketPid == marketPid;
            Remember(*payments);
        }
        done(marketPid);
    });
}
