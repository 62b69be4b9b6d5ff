#include "aquarium/ui_aquarium_reward_component.h"

#include "aquarium/aquarium_controller.h"
#include "aquarium/aquarium_prop_agent.h"
#include "common/game_util.h"
#include "common/tables/aquarium_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/resource_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/scene_object.h"
#include "player/aquarium_container.h"
#include "ui/game_notification_manager.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIAquariumRewardComponent);

namespace {
constexpr const char *Pets = "aquarium_pet", *Props = "aquarium_prop";

// Pets are chosen and come, one after the other, or a decoration is being placed.
bool IsFurnishing() {
    const UIManager& screens = UIManager::Instance();
    const AquariumController* scene = AquariumController::Instance();
    return screens.IsShowUI<class UIAquariumPetPreviewPopup>() || screens.IsScreenLock() ||
           (screens.IsShowUI<class UIAquariumDecorating>() && scene && scene->m_propAgent &&
            scene->m_propAgent->IsEditing());
}

// Several things change meanwhile, and are told together once that is over.
bool IsPlayerBusy() {
    const UIManager& screens = UIManager::Instance();
    return screens.IsShowUI<class UIAquariumPopup>() || screens.IsShowUI<class UIAquariumResetPopup>() ||
           IsFurnishing();
}
}  // namespace

const DSAquarium_Rewards* UIAquariumRewardComponent::GetReward(std::string_view key, int32_t count) {
    const DSAquarium_Rewards* reached = nullptr;
    for (const DSAquarium_Rewards& tier : TableDataManager::TableOf<DSAquarium_Rewards>()) {
        if (!GameUtil::IsSameWord(tier.Type, key)) continue;
        if (tier.ActiveCount > count) break;
        reached = &tier;
    }
    return reached;
}

const DSAquarium_Rewards* UIAquariumRewardComponent::GetNextReward(std::string_view key, int32_t count) {
    for (const DSAquarium_Rewards& tier : TableDataManager::TableOf<DSAquarium_Rewards>())
        if (GameUtil::IsSameWord(tier.Type, key) && tier.ActiveCount > count) return &tier;
    return nullptr;
}

void UIAquariumRewardComponent::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener("Btn_AquariumRewards", "Rewards", [] { UIManager::Instance().ShowUI("UIAquariumRewardPopup"); });
}

void UIAquariumRewardComponent::OnEnable() {
    m_activePets = UserData::UserAquarium->TotalActivePets();
    m_activeProps = UserData::UserAquarium->TotalActiveProps();
    m_activePetsReward = GetReward(Pets, m_activePets);
    m_activePropsReward = GetReward(Props, m_activeProps);
}

void UIAquariumRewardComponent::OnLateFrame() {
    constexpr int32_t GoldText = 1536, HeartText = 1537;
    constexpr float Hold = 0.2f;
    GameNotificationManager& messages = GameNotificationManager::Instance();
    // That it is an achievement can wait: what it changes is told first, before the player has left the bowl.
    if (IsFurnishing()) messages.Pause(NotificationType::Basic, Hold);
    // A message that had to wait for another one doesn't dim what has opened meanwhile.
    if (IsPlayerBusy()) return messages.Pause(NotificationType::Dimmed, Hold);
    const auto follow = [this](const char* key, int32_t total, int32_t& known, const DSAquarium_Rewards*& knownTier,
                               int32_t messageText) {
        if (total == known) return;
        const bool isMore = total > std::exchange(known, total);
        const DSAquarium_Rewards* tier = GetReward(key, total);
        if (std::exchange(knownTier, tier) != tier) Announce(tier, isMore, messageText);
    };
    follow(Pets, UserData::UserAquarium->TotalActivePets(), m_activePets, m_activePetsReward, GoldText);
    follow(Props, UserData::UserAquarium->TotalActiveProps(), m_activeProps, m_activePropsReward, HeartText);
}

void UIAquariumRewardComponent::Announce(const DSAquarium_Rewards* tier, bool isMore, int32_t messageText) {
    constexpr int32_t TitleText = 1535, Plain = 100;
    constexpr float EffectSeconds = 5;
    const bool isIncrease = tier && isMore;
    const std::string value = fmt::format("<color=#{}>{}</color>", isIncrease ? m_increaseColor : m_descreseColor,
                                          GameUtil::Format(Text(Words::Percent), tier ? tier->CapabilityValue : Plain));
    GameNotificationManager::Dim(fmt::format("{}\n{}", Text(TitleText), GameUtil::Format(Text(messageText), value)));
    ResourceManager::SpawnEffect(isIncrease ? "Prefab/FX/Aquabowl_Increase" : "Prefab/FX/Aquabowl_Decrease",
                                 Owner()->Position(), EffectSeconds, Owner());
}
