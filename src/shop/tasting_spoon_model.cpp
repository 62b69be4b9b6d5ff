/*
 * Runs a spoon on the island that gives gold or hearts once per daily reset. OnCreate decides
 * whether it is full and sets up the bubble; a tap on either leads through Open to the popup,
 * whose callback OnRewards pays out. The active state of the model then serves as the mark that
 * there is still something to take.
 */
#include "shop/tasting_spoon_model.h"

#include "bubbles/floating_ui.h"
#include "common/tables/game_setting.h"
#include "core/island.h"
#include "core/resource_manager.h"
#include "data/signed_in.h"
#include "economy/item_logic.h"
#include "hud/massive_collecting_item_ui.h"
#include "net/server_sync_time.h"
#include "player/daily_reset.h"
#include "player/item_container.h"
#include "player/purchase_record.h"
#include "player/quest_container.h"
#include "player/user_duration.h"
#include "shop/ui_tasting_spoon_popup.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(TastingSpoonModel);

namespace {
constexpr float GlowSeconds = 5;

// Returns a reference, so the same function serves to read the time and to overwrite it. The
// fields hold the moment of the last taste, as OnRewards writes Now() into them.
DateTime& LastTaste(TastingSpoonModel::Type type) {
    UserData::Duration& last = *UserData::UserDuration;
    return type == TastingSpoonModel::Type::Luxury ? last.m_nextTastingSpoonLuxury : last.m_nextTastingSpoonLovely;
}
}  // namespace

void TastingSpoonModel::OnCreate() {
    TouchableObject::OnCreate();
    // Without the player's data IsFull has nothing to go by, so the model stays as it was set up.
    if (!UserData::IsInit()) return;
    m_model->SetActive(IsFull());
    if (!IsFull()) return;
    m_floatingUI = FloatingUI::Get(FloatingUI::Default, Island::Instance()->WorldSpaceCanvas());
    if (!m_floatingUI) return;
    m_floatingUI->SetIcon(m_type == Type::Luxury ? "UI/Header/Resources/UI_Main_moneysection_gold"
                                                 : "UI/Header/Resources/UI_Main_moneysection_heart");
    m_floatingUI->Active(m_uiTarget.Get());
    m_floatingUI->SetCallBack([this] { Open(); });
}

// All three must hold: the matching product was never bought, the quest is reached and the daily
// check passes. With an unlock index of 20, a last quest of 19 leaves it empty and 20 will do.
bool TastingSpoonModel::IsFull() const {
    const char* product = m_type == Type::Luxury ? "TastingSpoonLuxuryProductID" : "TastingSpoonLovelyProductID";
    return !PurchaseRecord::Has(GameSetting::Int(product)) &&
           UserData::UserQuest->LastQuestIndex() >= GameSetting::Int("TastingSpoonUnlockQuestIndex") &&
           UserData::DailyContentsResetCheck(LastTaste(m_type));
}

void TastingSpoonModel::OnTouchEvent(const glm::vec3& /*screenPoint*/) {
    if (m_model->IsActiveSelf() && !UIManager::Instance().IsInAnotherMode()) Open();
}

void TastingSpoonModel::Open() {
    UIManager& screens = UIManager::Instance();
    // The popup waits for the prices. Both callbacks are wrapped in WhileThere, as the spoon may
    // be gone before either is called.
    screens.StartRoutine(screens.GetPrices(WhileThere(this, [this] {
        UIManager::Instance().ShowUI<UITastingSpoonPopup>(
            {.m_type = m_type, .m_callback = WhileThere(this, &TastingSpoonModel::OnRewards)});
    })));
}

void TastingSpoonModel::OnRewards(const BigInt& value) {
    // An emptied spoon pays nothing, so a second call can't reward twice.
    if (!m_model->IsActiveSelf()) return;
    const ItemContainer& items = *UserData::UserInventory;
    const int32_t item = m_type == Type::Luxury ? items.GoldID() : items.HeartID();
    ItemLogic::Increase(item, value, false);
    // From here on IsFull fails until the next daily reset, also when the island is entered again.
    LastTaste(m_type) = Now();
    if (m_floatingUI) {
        MassiveCollectingItemUI::Action(item, m_floatingUI->Owner()->Position(), 10);
        m_floatingUI->Owner()->SetActive(false);
        m_floatingUI = nullptr;
    }
    ResourceManager::SpawnEffect("Prefab/FX/FX_EN_ClamAfter", GlowSeconds, Owner());
    m_model->SetActive(false);
}
