/*
 * Keeps the currency labels in step with the inventory. OnEnable writes the balances at once and
 * starts a routine that looks again every half second and rolls changed numbers through
 * UpdateCost. The stored amounts are what was last shown or is being rolled to. The static Pause
 * holds the routine back, so what changes meanwhile is caught up in one roll afterwards.
 * DoCostScale stands apart and pulses an icon.
 */
#include "hud/ui_cost_director.h"

#include <charconv>

#include "common/game_util.h"
#include "core/resource_manager.h"
#include "data/localization.h"
#include "data/signed_in.h"
#include "data/words.h"
#include "engine/component_type.h"
#include "engine/tween.h"
#include "hud/ui_next_facilities_tracking.h"
#include "player/capability_rebuild.h"
#include "player/item_container.h"

REGISTER_COMPONENT(UICostDirector);

namespace {
constexpr float LooksEvery = 0.5f;
constexpr float CountsFor = 0.25f;

std::string Shown(const BigInt& amount) { return GameUtil::BigInteger::GetUnit(amount); }

void Begin(const Ref<Label>& label, BigInt& shown, BigInt balance) {
    // A label may be missing; its stored amount then stays untouched.
    if (!label) return;
    shown = std::move(balance);
    label->SetText(Shown(shown));
}

void RollTo(const Ref<Label>& label, BigInt& shown, BigInt balance) {
    if (!label || shown == balance) return;
    // The stored amount becomes the new balance before the roll has reached it, so the next look
    // doesn't start the same roll again.
    const BigInt before = std::exchange(shown, std::move(balance));
    UICostDirector::UpdateCost(label.Get(), Shown(before), Shown(shown), "");
}

// With a unit there is one digit after the point; 0.5A is written as .5A.
std::string Count(float value, const std::string& unit) {
    // Without a unit the fraction is cut, so 2.9 reads 2; with unit A, 2.46 reads 2.5A.
    if (unit.empty()) return fmt::format("{}", static_cast<int32_t>(value));
    const std::string text = fmt::format("{:.1f}{}", value, unit);
    return text.starts_with("0.") ? text.substr(1) : text;
}
}  // namespace

void UICostDirector::OnEnable() {
    // Without user data no routine starts, so the labels wait until the component is enabled
    // again.
    if (!UserData::IsInit()) return;
    const ItemContainer& items = *UserData::UserInventory;
    ShowGoldRate();
    Begin(m_waterText, m_water, items.Water());
    Begin(m_goldText, m_gold, items.Gold());
    Begin(m_heartText, m_heart, items.Heart());
    Begin(m_shellFishText, m_shellfish, items.ShellFish());
    Begin(m_stoneText, m_stone, items.Stone());
    m_update = StartRoutine(OnUpdate());
}

void UICostDirector::OnDisable() { m_update.Stop(); }

Routine UICostDirector::OnUpdate() {
    while (true) {
        co_await Until([] { return UserData::IsInit() && !Pause; });
        UpdateWater();
        UpdateGold();
        UpdateHeart();
        UpdateShellFish();
        UpdateStone();
        if (m_tracker) m_tracker->TrackingUpdate();
        co_await Seconds{LooksEvery};
    }
}

void UICostDirector::UpdateWater() { RollTo(m_waterText, m_water, UserData::UserInventory->Water()); }
void UICostDirector::UpdateHeart() { RollTo(m_heartText, m_heart, UserData::UserInventory->Heart()); }
void UICostDirector::UpdateShellFish() { RollTo(m_shellFishText, m_shellfish, UserData::UserInventory->ShellFish()); }
void UICostDirector::UpdateStone() { RollTo(m_stoneText, m_stone, UserData::UserInventory->Stone()); }

void UICostDirector::UpdateGold() {
    RollTo(m_goldText, m_gold, UserData::UserInventory->Gold());
    // Written at each look, even when the balance is the same, as the rate can change by itself.
    ShowGoldRate();
}

void UICostDirector::ShowGoldRate() const {
    if (m_goldRegenPerSecondText)
        m_goldRegenPerSecondText->SetText(
            GameUtil::Format(Text(Words::PerSecond), Shown(UserData::NormalizedRegenPerGold())));
}

void UICostDirector::DoCostScale(int32_t itemID, int count) {
    using Cost = ItemContainer::CostType;
    static constexpr std::pair<Cost, const char*> Icons[] = {{Cost::Gold, "Gold"},
                                                             {Cost::Heart, "Heart"},
                                                             {Cost::Water, "Water"},
                                                             {Cost::Stone, "Stone"},
                                                             {Cost::ShellFish, "ShellFish"}};
    for (const auto& [cost, name] : Icons) {
        if (UserData::UserInventory->GetCostItemID(cost) != itemID) continue;
        SceneObject* icon = m_imageList[name]->Owner();
        Tweens::Kill(icon, Finish::Complete);  // back to its own size
        // Has to be read after the kill: taken in mid-pulse at 1.5, the size would grow to 2.25,
        // and onEnd would keep the wrong one.
        const glm::vec3 size = icon->LocalScale();
        Tweens::Scale(icon, size * 1.5f, 0.2f,
                      {.ease = Ease::OutBack, .rounds = count, .onEnd = [icon, size] { icon->SetLocalScale(size); }});
        ResourceManager::SpawnEffect("Prefab/UI_SPARK", icon->Position(), glm::quat(1, 0, 0, 0), 0, Owner());
    }
}

void UICostDirector::UpdateCost(Label* label, const std::string& src, const std::string& dest,
                                const std::string& suffix) {
    // An earlier roll would go on writing its own numbers into the same label.
    Tweens::Kill(label);
    const auto finish = [label, text = dest + suffix] { label->SetText(text); };
    const float begin = GetValue(src), end = GetValue(dest);
    // The numbers can match while the units differ, as with 1A and 1B; there is nothing to roll,
    // but the text still has to be set.
    if (begin == end) return finish();
    Tweens::Value(begin, end, CountsFor,
                  [label, unit = GetSuffix(src), suffix](float value) { label->SetText(Count(value, unit) + suffix); },
                  {.ease = Ease::OutSine, .of = label, .onEnd = finish});
}

float UICostDirector::GetValue(std::string_view value) {
    // Skips what stands before the number. With neither digit nor point, begin is the end of the
    // text and the result stays 0. A leading point is kept, so .5A gives 0.5.
    const size_t begin = std::min(value.find_first_of(".0123456789"), value.size());
    float number = 0;
    std::from_chars(value.data() + begin, value.data() + value.size(), number);
    return number;
}

std::string UICostDirector::GetSuffix(std::string_view value) {
    std::string suffix(value);
    // Takes out digits and points wherever they stand: 12.5A leaves A.
    std::erase_if(suffix, [](char c) { return (c >= '0' && c <= '9') || c == '.'; });
    return suffix;
}
