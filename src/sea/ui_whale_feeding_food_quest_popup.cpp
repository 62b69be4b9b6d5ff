/*
 * Shows a dish that a food quest asks for and pays out gold once the whale has been fed. ShowHeld
 * adds the reward and 1/1 or 0/1 to what the base shows, and OnFed leads to GetReward; both get
 * the amount from Reward. That reads m_questID, so OnShow stores it before it calls ShowFood.
 */
#include "sea/ui_whale_feeding_food_quest_popup.h"

#include "common/game_util.h"
#include "common/tables/whale_rows.h"
#include "economy/item_logic.h"
#include "economy/quest_manager.h"
#include "hud/massive_collecting_item_ui.h"
#include "kitchen/ui_whale_food_craft.h"
#include "player/capability_container.h"
#include "player/capability_rebuild.h"
#include "player/food_quest.h"
#include "player/item_container.h"
#include "player/quest_container.h"
#include "sea/ui_whale_feeding_food.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIWhaleFeedingFoodQuestPopup);

UIWhaleFeedingFoodQuestPopup::UIArgument UIWhaleFeedingFoodQuestPopup::Sample() {
    const DSWhale_Foodquest& quest = TableDataManager::TableOf<DSWhale_Foodquest>().Rows().front();
    return {.m_questID = quest.Key(), .m_foodID = quest.FoodID};
}

void UIWhaleFeedingFoodQuestPopup::OnShow() {
    UIBase::OnShow();
    const auto opened = GetArgument<UIArgument>();
    if (!opened) return;
    m_questID = opened->m_questID;
    ShowFood(opened->m_foodID);
}

void UIWhaleFeedingFoodQuestPopup::ShowHeld() {
    FeedingPopup::ShowHeld();
    SetText("RewardCount", "+" + GameUtil::BigInteger::GetUnit(Reward()));
    SetText("CountText", UserData::UserInventory->Has(m_foodID) ? "1/1" : "0/1");
}

BigInt UIWhaleFeedingFoodQuestPopup::Reward() const {
    const auto* quest = TableDataManager::GetData<DSWhale_Foodquest>(m_questID);
    // A base of 50 and a RewardTime of 600 give 30000, on which Apply then works. Without a row
    // for the quest the factor is 0.
    return UserData::UserCapability->Apply(UserData::NormalizedRegenPerGoldNotContainBuff() *
                                               (quest ? quest->RewardTime : 0),
                                           CapabilityContainer::Group::System, CapabilityContainer::Coverage::Feed);
}

void UIWhaleFeedingFoodQuestPopup::GetReward() {
    constexpr int Coins = 10;
    // Worked out once, ahead of Done and the event, so that nothing they set off can change the
    // amount paid.
    const BigInt reward = Reward();
    UserData::UserQuest->m_foodQuests->Done(m_questID);
    QuestManager::Instance().Event(QuestManager::QuestType::FoodQuestDone);
    const int32_t gold = UserData::UserInventory->GoldID();
    ItemLogic::Increase(gold, reward, false);
    // Coins is independent of the reward, which Increase has already received in full.
    MassiveCollectingItemUI::Action(gold, glm::vec3(0), Coins);
    Hide();
}

// The dish can be cooked without leaving the sea.
void UIWhaleFeedingFoodQuestPopup::OnShortcut() {
    Hide();
    UIWhaleFeedingFood::StepAside();
    // On its return the feeding screen refreshes itself, so a dish cooked meanwhile appears in its
    // list.
    UIManager::Instance().ShowUI<UIWhaleFoodCraft>(
        {.m_disableHeader = true, .m_callback = [] { UIWhaleFeedingFood::ComeBack(); }});
}
