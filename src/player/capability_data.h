#pragma once

#include <map>

#include "common/big_int.h"
#include "data/container_base.h"

// A modifier of the player: more of an item, lower costs, shorter cycles. Whatever grants the same one is stacked into
// a single record, each after its own fashion: percentages multiply, discounts combine, seconds add up.
class CapabilityData : public TableData<int32_t, DSCapability> {
public:
    enum class CapabilityGroup { Item, Character, Failities, System };
    enum class CoverageGroup { None, Failities };
    // From Blowhole to Nest_04 these are also the kinds of facilities, spelt as in their table.
    enum class CoverageType {
        All,
        Character,
        Failities,
        Blowhole,
        Aquarium,
        FishingHole,
        Hatchery,
        MagicSchool,
        Altar,
        Nursery,
        Restaurant,
        Store,
        Landmark,
        BotanicalGarden,
        Quarry,
        HotSpring,
        PhotosynthesisSquare,
        SoundHall,
        Cafe,
        Library,
        Nest_01,
        Nest_02,
        Nest_03,
        Nest_04,
        Photo,
        Feed,
        PlayGift,
    };
    enum class CapabilityType {
        Increase_Probability,
        Increase2x_Change,
        Decrease_Production_Cycle,
        Decrease_Production_Auto_Acquire,
        Decrease_Create_Cost,
        Decrease_Upgrade_Cost,
        Increase_Offline_Time,
        Increase_Fountain_Rewards,
    };

    // What happened while modifiers were applied, for whoever shows it.
    struct HitInfo {
        bool m_2x = false;  // the amount was doubled
        float m_ratio = 0;  // what a production cycle is multiplied with
    };

    static std::unique_ptr<CapabilityData> Create(int32_t capabilityID, int32_t value);
    // Stacks one more, or the same one several times.
    static void Increase(CapabilityData& capability, int32_t value, int32_t times = 1);

    // How it is applied. Each form serves the types it is named for; another type is an error and gives 0 or false.
    bool Calculator(HitInfo& info) const;                                              // production cycles
    BigInt Calculator(const BigInt& pivot, const BigInt& value, HitInfo& info) const;  // amounts
    BigInt Calculator(const BigInt& value, HitInfo& info) const;                       // the row's own pivot
    BigInt Calculator(const BigInt& value) const;  // costs, and the seconds of allowed idle time
    BigInt Apply(const BigInt& value) const;       // the one of these that its type has

    bool IsAmount() const;  // a percentage of an amount, which stays whole at 100
    std::string GetCapabilityValue() const;
    std::string Description() const;  // in the player's language
    std::string Fomula() const;       // how the value came about, for developers

    std::map<int32_t, int32_t> m_fomulaValue;  // what was stacked, and how often
    CapabilityGroup m_capabilityGroup = CapabilityGroup::Item;
    CoverageGroup m_coverageGroup = CoverageGroup::None;
    CoverageType m_coverageType = CoverageType::All;
    CapabilityType m_capabilityType = CapabilityType::Increase_Probability;
    int32_t m_layer = 0;  // lower ones are applied first

private:
    void ReadWords();
    const BigInt& Percent() const;

    BigInt m_big;            // the product of stacked percentages …
    int32_t m_exponent = 0;  // … and how often it is still to be divided by 100
    float m_small = 0;       // the share that is taken off a cost, or seconds
    mutable std::optional<BigInt> m_percent;
};
