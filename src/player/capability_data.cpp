/*
 * Turns a capability row and its granted values into one modifier and applies it to amounts,
 * costs, times or cycles. ReadWords translates the row's words first, because the type decides
 * where a value is kept: percentages in m_big with m_exponent, discounts and seconds in m_small.
 * Increase stacks further grants in the same place, and the Calculator forms read them back. Apply
 * picks the form for callers that have just a number.
 */
#include "player/capability_data.h"

#include <algorithm>

#include <fmt/format.h>

#include "common/account/facilities.h"
#include "common/game_util.h"
#include "common/lottery_logic.h"
#include "common/tables/aquarium_rows.h"
#include "data/localization.h"

namespace {
using Effect = CapabilityData::CapabilityType;

// Amounts come first and the other known types last. Layer 0 is left for a type that couldn't be
// read.
constexpr int32_t FirstLayer = 1;
constexpr int32_t LastLayer = 1000;
// How often a modifier stacks: once for each level of a facility. A damaged record may claim any number.
constexpr int32_t MostTimes = HighestFacilityLevel;

bool IsCost(Effect type) { return type == Effect::Decrease_Create_Cost || type == Effect::Decrease_Upgrade_Cost; }
bool IsCycle(Effect type) {
    return type == Effect::Decrease_Production_Cycle || type == Effect::Decrease_Production_Auto_Acquire;
}

void LogWrongType() { Log::Error("!!!!"); }
}  // namespace

std::unique_ptr<CapabilityData> CapabilityData::Create(int32_t capabilityID, int32_t value) {
    auto capability = std::make_unique<CapabilityData>();
    capability->Setup(capabilityID);
    // Must come before the value is stored, since the branches below depend on the type and layer
    // it sets.
    capability->ReadWords();
    capability->m_fomulaValue[value] = 1;
    if (capability->m_layer == 0) return capability;
    if (IsCost(capability->m_capabilityType)) {
        capability->m_small = static_cast<float>(value) * 0.01f;
    } else if (capability->m_capabilityType == Effect::Increase_Offline_Time) {
        capability->m_small = static_cast<float>(value);
    } else {
        capability->m_big = value;
    }
    return capability;
}

void CapabilityData::ReadWords() {
    const bool isFacilities = GameUtil::IsSameWord(Data->CoverageType, "facilities");
    // The tables' word differs from the enumerator's spelling, so it is matched by hand here and
    // for the coverage.
    m_capabilityGroup = GameUtil::IsSameWord(Data->CapabilityGroup, "facilities")
                            ? CapabilityGroup::Failities
                            : GameUtil::EnumOf<CapabilityGroup>(Data->CapabilityGroup);
    m_coverageType = isFacilities ? CoverageType::Failities : GameUtil::EnumOf<CoverageType>(Data->CoverageType);
    // Relies on the order of the enumerators: a facility kind placed outside this range would get
    // no group.
    if (isFacilities || (m_coverageType >= CoverageType::Blowhole && m_coverageType <= CoverageType::Nest_04))
        m_coverageGroup = CoverageGroup::Failities;

    // A value outside the enum tells an unreadable word from a real Increase_Probability, which is
    // also the fallback.
    constexpr auto unknown = static_cast<Effect>(-1);
    m_capabilityType = GameUtil::EnumOf(Data->CapabilityType, unknown);
    if (m_capabilityType == unknown)
        m_capabilityType = Effect::Increase_Probability;
    else
        m_layer = IsAmount() ? FirstLayer : LastLayer;
}

void CapabilityData::Increase(CapabilityData& capability, int32_t value, int32_t times) {
    times = std::clamp(times, 0, MostTimes);
    capability.m_fomulaValue[value] += times;
    const Effect type = capability.m_capabilityType;
    if (IsCycle(type)) {
        Log::Error("{} of capability {} can't be stacked", TypeOf<Effect>().EnumName(static_cast<int64_t>(type)),
                   capability.Key);
    } else if (IsCost(type)) {
        // Each discount is taken from what the earlier ones left: 20 and 20 give 0.2 + 0.8 * 0.2 =
        // 0.36, not 0.4.
        for (int32_t i = 0; i < times; ++i)
            capability.m_small += (1 - capability.m_small) * static_cast<float>(value) * 0.01f;
    } else if (type == Effect::Increase_Offline_Time) {
        for (int32_t i = 0; i < times; ++i) capability.m_small += static_cast<float>(value);
    } else {
        // Percentages multiply without being divided yet: 150, then 120, gives m_big 18000 with
        // exponent 1, which Percent turns into 180. The cached percentage has to be dropped with
        // every change.
        capability.m_big *= BigInt::Power(value, static_cast<uint32_t>(times));
        capability.m_exponent += times;
        capability.m_percent.reset();
    }
}

const BigInt& CapabilityData::Percent() const {
    // Dividing once at the end keeps rounding from adding up over the stacked values.
    if (!m_percent) m_percent = m_big / BigInt::Power(100, static_cast<uint32_t>(m_exponent));
    return *m_percent;
}

bool CapabilityData::Calculator(HitInfo& info) const {
    if (!IsCycle(m_capabilityType)) {
        LogWrongType();
        return false;
    }
    // With 20 percent and a base of 50, the cut is 10 percent and the ratio 0.9.
    info.m_ratio = 1 - static_cast<float>((Percent() * Data->Base / 100).ToDouble()) / 100;
    return true;
}

BigInt CapabilityData::Calculator(const BigInt& pivot, const BigInt& value, HitInfo& info) const {
    // With 150 percent, a pivot of 100 and a value of 40, this gives 60.
    if (IsAmount()) return Percent() * pivot / 100 * value / 100;
    if (m_capabilityType != Effect::Increase2x_Change) {
        LogWrongType();
        return 0;
    }
    constexpr int32_t certain = 10'000;
    // The chance is counted in ten-thousandths and capped at certainty: 25 percent with a pivot of
    // 100 is 2500, so the value doubles in a quarter of the draws.
    const int32_t chance = std::min((Percent() * pivot / 100 * 100).ToInt32(), certain);
    int32_t factor = 0;
    LotteryLogic::Choice<int32_t>({{1, certain - chance}, {2, chance}}, factor);
    // Set but not cleared, so one HitInfo can be passed through several modifiers and still show a
    // doubling.
    if (factor == 2) info.m_2x = true;
    return value * factor;
}

BigInt CapabilityData::Calculator(const BigInt& value, HitInfo& info) const {
    return Calculator(Data->Base, value, info);
}

BigInt CapabilityData::Calculator(const BigInt& value) const {
    if (m_capabilityType == Effect::Increase_Offline_Time) return value + static_cast<int32_t>(m_small);
    if (!IsCost(m_capabilityType)) {
        LogWrongType();
        return 0;
    }
    constexpr int32_t whole = 100'000'000;
    // The remaining share becomes a whole number first, so a large cost needn't pass through a
    // float. A discount of 0.36 takes 1000 to about 640.
    return value * static_cast<int32_t>((1 - m_small) * static_cast<float>(whole)) / whole;
}

BigInt CapabilityData::Apply(const BigInt& value) const {
    // The hit is dropped here; whoever wants to show a doubling has to use a Calculator form.
    HitInfo info;
    const bool raises = IsAmount() || m_capabilityType == Effect::Increase2x_Change;
    return raises ? Calculator(value, info) : Calculator(value);
}

bool CapabilityData::IsAmount() const {
    return m_capabilityType == Effect::Increase_Probability || m_capabilityType == Effect::Increase_Fountain_Rewards;
}

std::string CapabilityData::GetCapabilityValue() const {
    if (IsCost(m_capabilityType)) return fmt::format("{:.2f}", m_small * (static_cast<float>(Data->Base) / 100) * 100);
    // Seconds become minutes with one decimal: 100 / 6 rounds to 17, shown as 1.7.
    if (m_capabilityType == Effect::Increase_Offline_Time) return fmt::format("{}", std::round(m_small / 6) / 10);
    return GameUtil::BigInteger::GetUnit(Percent() * Data->Base / 100);
}

std::string CapabilityData::Description() const {
    return GameUtil::Format(Localization::GetText(Data->Desc_), GetCapabilityValue());
}

std::string CapabilityData::Fomula() const {
    std::string terms;
    // The map is sorted by value, so 150 once and 120 twice read (1.2^2)*(1.5^1).
    for (const auto& [value, times] : m_fomulaValue)
        terms += fmt::format("{}({}^{})", terms.empty() ? "" : "*", static_cast<float>(value) / 100, times);
    return fmt::format("({}) - ({}) * {}", Description(), terms, static_cast<float>(Data->Base) / 100);
}
