/*
 * Flies copies of an icon template to the counters or to a given object. The public calls turn
 * their arguments into a list of flights for Open, which shows a screen or, for an empty list,
 * just runs the callback. OnShow pauses the counters and starts Collect, which starts one Fly per
 * flight. The flights share m_callbackCount; the last to finish ends the pause and has Hide called
 * half a second later, which runs the callback.
 */
#include "hud/massive_collecting_item_ui.h"

#include <numeric>

#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/camera_manager.h"
#include "core/sound_manager.h"
#include "engine/clone.h"
#include "engine/interface/canvas.h"
#include "engine/interface/interface.h"
#include "engine/interface/rect.h"
#include "engine/random.h"
#include "engine/sequence.h"
#include "hud/ui_cost_director.h"
#include "hud/ui_header.h"
#include "hud/ui_tutorial_header.h"
#include "player/item_container.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(MassiveCollectingItemUI);

namespace {
using TargetType = MassiveCollectingItemUI::TargetType;

constexpr int Handful = 10;

// The middle of a thing on the picture. Zero for one that isn't seen.
glm::vec3 PlaceOf(const SceneObject* object) {
    if (!object) return glm::vec3(0);
    if (!object->GetInParents<Canvas>()) {
        // World objects are projected through the camera. A z of 0 or less lies behind it and
        // gives zero; otherwise the depth is dropped, since the icons fly on a flat canvas.
        const glm::vec3 place = CameraManager::Instance().WorldToScreenPoint(object->Position());
        return place.z > 0 ? glm::vec3(glm::vec2(place), 0) : glm::vec3(0);
    }
    const auto* rect = object->Get<Rect>();
    return object->ToWorld() * glm::vec4(rect ? rect->Local().Centre() : glm::vec2(0), 0, 1);
}

std::optional<TargetType> CounterOf(int32_t itemID) {
    // By ItemContainer::CostType. Points for advertisements have no counter, and go to the gold.
    static constexpr TargetType Counters[] = {TargetType::Water, TargetType::Gold,      TargetType::Stone,
                                              TargetType::Heart, TargetType::ShellFish, TargetType::Gold};
    // The cost type serves as an index, so Counters needs an entry for each type that
    // m_costTypeItems can hold. An item not found there gives no value, and Action leaves it out.
    for (const auto& [cost, item] : UserData::UserInventory->m_costTypeItems)
        if (item == itemID) return Counters[static_cast<size_t>(cost)];
    return {};
}

// Names follow the order of TargetType. UI has no entry and must not be passed; Fly checks for it
// first.
const char* NameOf(TargetType type) {
    static constexpr const char* Names[] = {"ShellFish", "Heart", "Gold", "Water", "Stone"};
    return Names[static_cast<size_t>(type)];
}

template<class Header> void PulseCounterOf(int32_t itemID) {
    // Flights of a bare icon carry item 0 and have no counter to pulse.
    if (itemID != 0 && UIManager::Instance().IsShowUI<Header>())
        UIManager::Instance().GetUI<Header>()->m_costDirector->DoCostScale(itemID, 3);
}

int s_pauses = 0;
}  // namespace

MassiveCollectingItemUI::Pause::Pause() {
    ++s_pauses;
    UICostDirector::Pause = true;
}
// With two screens open, the first to finish takes the count from 2 to 1 and the counters stay
// still; the second takes it to 0 and frees them.
MassiveCollectingItemUI::Pause::~Pause() { UICostDirector::Pause = --s_pauses > 0; }

void MassiveCollectingItemUI::Action(int32_t item, const glm::vec3& position, int count) {
    Action(std::vector{item}, position, count);
}

void MassiveCollectingItemUI::Action(const std::vector<int32_t>& items, const glm::vec3& position, int count,
                                     std::function<void()> callback) {
    std::vector<Parameter> flights;
    for (const int32_t item : items)
        if (const auto counter = CounterOf(item))
            flights.push_back({.m_itemID = item, .m_type = *counter, .m_count = count});
    Open(std::move(flights), position, std::move(callback));
}

void MassiveCollectingItemUI::FlyItems(const std::vector<ServerParameter::Item>& items, const glm::vec3& position,
                                       std::function<void()> callback) {
    std::vector<int32_t> ids;
    for (const ServerParameter::Item& item : items) ids.push_back(item.itemID);
    Action(ids, position, Handful, std::move(callback));
}

void MassiveCollectingItemUI::FlyPackage(int32_t packageID, const glm::vec3& position, std::function<void()> callback) {
    std::vector<int32_t> ids;
    for (const DSPackage_Setting& content : RowsOf<DSPackage_Setting>(packageID)) ids.push_back(content.ItemID);
    Action(ids, position, Handful, std::move(callback));
}

void MassiveCollectingItemUI::Action(std::string_view icon, SceneObject* start, SceneObject* end, int count,
                                     std::function<void()> callback) {
    Open({{.m_icon = std::string(icon), .m_target = end, .m_count = count}}, PlaceOf(start), std::move(callback));
}

void MassiveCollectingItemUI::Action(const std::vector<int32_t>& items, SceneObject* start, SceneObject* end, int count,
                                     std::function<void()> callback) {
    std::vector<Parameter> flights;
    for (const int32_t item : items) flights.push_back({.m_itemID = item, .m_target = end, .m_count = count});
    Open(std::move(flights), PlaceOf(start), std::move(callback));
}

void MassiveCollectingItemUI::Open(std::vector<Parameter> flights, const glm::vec3& position,
                                   std::function<void()> callback) {
    if (flights.empty()) {
        if (callback) callback();
        return;
    }
    UIManager::Instance().ShowUI(
        TypeName<MassiveCollectingItemUI>(),
        UIArgument{.m_callback = std::move(callback), .m_parameters = std::move(flights), .m_position = position},
        true);
}

MassiveCollectingItemUI::UIArgument MassiveCollectingItemUI::Sample() {
    UIArgument argument;
    for (const int32_t item : {UserData::UserInventory->GoldID(), UserData::UserInventory->HeartID()})
        argument.m_parameters.push_back({.m_itemID = item, .m_type = *CounterOf(item), .m_count = 10});
    return argument;
}

void MassiveCollectingItemUI::OnShow() {
    UIBase::OnShow();
    m_pause.emplace();
    StartRoutine(Collect());
}

void MassiveCollectingItemUI::Hide() {
    // Fetched before the base class hides the screen; the callback runs last, with the pause over.
    const auto argument = GetArgument<UIArgument>();
    m_pause.reset();
    UIBase::Hide();
    if (argument && argument->m_callback) argument->m_callback();
}

Routine MassiveCollectingItemUI::Collect() {
    constexpr float LandsAfter = 1.5f;
    co_await EndOfFrame{};
    co_await Until([] { return !UIManager::Instance().IsShowUI<class UIContentUnlock>(); });
    Owner()->SetSiblingIndex(0);  // others stay in front
    Interface::Refresh();         // the counters take their places, which is all they are for
    m_counters->SetActive(false);

    const auto argument = GetArgument<UIArgument>();
    const std::vector<Parameter>& flights = argument->m_parameters;
    // Set before any Fly starts, since each one counts it down. It is at least 1, as Open turns
    // away an empty list, so it can be divided by below.
    m_callbackCount = static_cast<int>(flights.size());
    const int icons = std::accumulate(flights.begin(), flights.end(), 0,
                                      [](int sum, const Parameter& each) { return sum + each.m_count; });
    // The average per flight picks the sound: two flights of 10 give 20 / 2 = 10, the first; 10
    // and 13 give 23 / 2 = 11, the second. LandsAfter is the 0.5 out plus 1 home of the moves in
    // Fly and has to change with them.
    SoundManager::Instance().PlaySFX(icons / m_callbackCount <= Handful ? "Sound/FX/UI/SD_Ui_HeartB_01"
                                                                        : "Sound/FX/Button/SD_Ui_HeartB_02_1",
                                     LandsAfter);
    for (const Parameter& each : flights) StartRoutine(Fly(each, argument->m_position));
}

// The parameters come by value because the routine goes on after Collect and its argument are
// gone.
Routine MassiveCollectingItemUI::Fly(Parameter flight, glm::vec3 position) {
    if (flight.m_type != TargetType::UI) flight.m_target = m_counters->Find(NameOf(flight.m_type));
    const auto left = std::make_shared<int>(flight.m_count);
    for (int i = 0; i < flight.m_count; ++i) {
        SceneObject* icon = MakeIcon(flight, position);
        const glm::vec3 burst(Random::Between(-150.0f, 150.0f), Random::Between(-200.0f, 0.0f), 0);
        const glm::vec3 aside = icon->LocalPosition() + burst;
        // Read once per icon, so a target that moves later isn't followed. Without a target the
        // icon returns to where it started.
        const glm::vec3 home = flight.m_target ? PlaceOf(flight.m_target.Get()) : icon->Position();
        Sequence()
            .Then([=] { return Tweens::Move(icon, aside, 0.5f, {.ease = Ease::OutExpo}); })
            .Then([=] { return Tweens::MoveInWorld(icon, home, 1, {.ease = Ease::InExpo}); })
            .Call([=] {
                // Compares before it subtracts: with 10 icons the first landing sees 10 == 10 and
                // leaves 9, the last leaves 0. The counters pulse for the first alone.
                const bool isFirst = (*left)-- == flight.m_count;
                icon->DestroyNow();
                if (!isFirst) return;
                PulseCounterOf<UIHeader>(flight.m_itemID);
                PulseCounterOf<UITutorialHeader>(flight.m_itemID);
            })
            .Play({.of = icon});
        // The icon grows from 0 to 0.75 during the burst, then shrinks to 0.3 by 1.2 seconds,
        // shortly before it lands at 1.5.
        Tweens::Scale(icon, glm::vec3(0.75f), 0.4f, {.ease = Ease::OutExpo});
        Tweens::Scale(icon, glm::vec3(0.3f), 0.8f, {.ease = Ease::InExpo, .delay = 0.4f});
        // One icon leaves per frame, so ten make a stream and not a clump.
        co_await EndOfFrame{};
    }
    co_await Until([left] { return *left <= 0; });
    if (--m_callbackCount > 0) co_return;
    // Ends the pause before Hide, so the counters can begin to roll while the screen is still
    // open.
    m_pause.reset();
    CallLater("Hide", 0.5f, [this] { Hide(); });
}

SceneObject* MassiveCollectingItemUI::MakeIcon(const Parameter& flight, const glm::vec3& position) {
    SceneObject* icon = Clone(*m_item, m_canvas->Owner());
    const Ref widget = icon->Get<UIComponent>();
    icon->SetActive(true);
    if (!flight.m_icon.empty()) {
        widget->SetIcon("Icon", flight.m_icon);
    } else if (const DSItem* item = TableDataManager::GetData<DSItem>(flight.m_itemID)) {
        widget->SetIcon("Icon", item->Icon);
        widget->GetImage("Icon")->SetColor(ItemData::GetIconColor(*item));
    }
    icon->SetLocalScale(glm::vec3(0));
    // Zero, which PlaceOf gives for a thing that is missing or out of sight, leaves the copy where
    // Clone put it.
    if (position != glm::vec3(0)) icon->SetPosition(position);
    return icon;
}
