/*
 * The common part of the screens that open a random box. Open hands the reply of a purchase to a
 * screen, OnShow keeps it in m_opened and counts the opening, and Fill and ShowComplete present
 * what was drawn. From the closing popup the player can pay for another box, and the reply leads
 * back to Open with the same screen. The methods that read m_opened need it set, which takes a
 * table row for the box.
 */
#include "shop/ui_box_opening.h"

#include <limits>

#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "economy/achievements_manager.h"
#include "economy/quest_manager.h"
#include "engine/clip_player.h"
#include "player/item_container.h"
#include "shop/ui_shop_adornment_purchase_complete_popup.h"
#include "shop/ui_shop_randombox_reward_slot.h"
#include "ui/game_notification_manager.h"
#include "ui/ui_manager.h"

namespace {
using Notifications = GameNotificationManager::NotificationType;
constexpr float OpenAt = 1;  // second of the clips, from which the next one goes on
}  // namespace

void UIBoxOpening::Open(std::string_view screen, int32_t productID, const Items& previous, const Items& given) {
    UIManager& screens = UIManager::Instance();
    // Hidden first because the screen may be the one still showing the last box. Showing it anew
    // makes OnShow take the new argument.
    screens.Hide(screen);
    screens.ShowUI(screen, UIArgument{.m_previous = previous,
                                      .m_given = given,
                                      .m_randombox = TableDataManager::GetData<DSProducts_Randombox>(productID)});
}

void UIBoxOpening::OnShow() {
    UIBase::OnShow();
    // The pause has no end of its own in practice, so it lasts until OnHide resumes the same kind
    // of notification.
    GameNotificationManager::Instance().Pause(Notifications::Basic, std::numeric_limits<float>::max());
    m_opened = GetArgument<UIArgument>();
    // A product without a random box row counts as no opening at all: no achievement or quest
    // moves.
    if (m_opened && !m_opened->m_randombox) m_opened = nullptr;
    if (m_opened) Count();
}

void UIBoxOpening::OnHide() {
    UIBase::OnHide();
    GameNotificationManager::Instance().Resume(Notifications::Basic);
}

// Nobody leaves before all is shown.
bool UIBoxOpening::AndroidFunc_GoBack() {
    if (!UIBase::AndroidFunc_GoBack()) UIManager::Instance().AskToQuit();
    return true;
}

// Called once from OnShow, so each opening counts once. The event for pets also comes once,
// however many npc_particle items the box held.
void UIBoxOpening::Count() const {
    using enum QuestData::QuestType;
    AchievementsManager::Instance().Event(AchievementsData::AchievementsType::OpenShopRamdombox);
    QuestManager::Instance().Event(OpenShopRamdombox);
    const bool feedsHelpers = std::ranges::any_of(m_opened->m_given, [](const ServerParameter::Item& item) {
        const auto* row = TableDataManager::GetData<DSItem>(item.itemID);
        return row && GameUtil::IsSameWord(row->Type, "npc_particle");
    });
    if (feedsHelpers) QuestManager::Instance().Event(OpenShopRamdomboxPets);
}

// Starts a clip from a settled pose. With from given, the model is first put where that clip
// stands at second 1; without it, at the new clip's own beginning.
void UIBoxOpening::Play(std::string_view clip, std::string_view from) {
    m_animation->Stop();
    m_animation->Sample(from.empty() ? clip : from, from.empty() ? 0 : OpenAt);
    m_animation->Play(clip);
}

// An item can be drawn more than once, while m_previous tells the count from before the whole box.
// So earlier draws of the same item are summed: for A 3, B 1, A 2, the cell at position 2 gets 3
// as drawn before. The position has to be within both lists.
void UIBoxOpening::Fill(UIShopRandomboxRewardSlot& cell, size_t position) const {
    const Items& given = m_opened->m_given;
    BigInt drawnBefore = 0;
    for (size_t i = 0; i < position; ++i)
        if (given[i].itemID == given[position].itemID) drawnBefore += BigInt::FromText(given[i].count);
    cell.Set(m_opened->m_previous[position], given[position], drawnBefore);
}

void UIBoxOpening::ShowComplete() {
    UIManager::Instance().ShowUI<UIShopAdornmentPurchaseCompletePopup>({
        .m_title = GameUtil::Format(Text(Words::IsOpen), Localization::GetText(m_opened->m_randombox->Title_)),
        .m_randombox = m_opened->m_randombox,
        .m_given = m_opened->m_given,
        .m_shortcut = [self = Ref(this)] { self->CloseShop(); },
        .m_substitute = [self = Ref(this)] { self->OnSubstitute(); },
        .m_purchase = [self = Ref(this)] { self->OnPurchase(); },
    });
}

// The popup shows one way of paying at a time: moonstones, or a pass before a film.
void UIBoxOpening::OnPurchase() const {
    // A player with a pass skips the film and pays with the pass. A product with any other payment
    // type does nothing here.
    const ShopOffer offer = Offer();
    if (offer.IsPaidWith("stone"))
        offer.Pay(PurchasePaymentType::Stone, OpensAnother());
    else if (!offer.IsPaidWith("advertisement"))
        return;
    else if (UserData::UserInventory->HasPass())
        offer.Pay(PurchasePaymentType::AdvertisementPass, OpensAnother());
    else
        offer.Watch(ShopOffer::Place::ShopRandomBox, OpensAnother());
}

void UIBoxOpening::OnSubstitute() const { Offer().Pay(PurchasePaymentType::Substitute, OpensAnother()); }

// Built anew for each payment, so it goes by the box shown now.
ShopOffer UIBoxOpening::Offer() const { return ShopOffer(m_opened->m_randombox->Key()); }

WebRequestAPI::OnPurchased UIBoxOpening::OpensAnother() const {
    // The key and the screen's name are copied, as the reply comes later and Open hides this
    // screen before showing it again.
    return [box = m_opened->m_randombox->Key(), screen = UIName()](const Items& previous, const Items& given) {
        Open(screen, box, previous, given);
    };
}
