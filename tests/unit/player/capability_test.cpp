/*
 * Checks the arithmetic of single capabilities and the order in which the container finds them.
 * Increase gathers percentages under a key, and the overloads of Calculator apply them to an
 * amount, a chance or a cycle. HitInfo carries back what the returned value can't tell, such as
 * whether an amount was doubled.
 */
#include "../economy/economy_test.h"

#include "player/capability_container.h"

namespace {
using testing::ElementsAre;
using Coverage = CapabilityData::CoverageType;
using Effect = CapabilityData::CapabilityType;
using Group = CapabilityData::CapabilityGroup;

class CapabilityTest : public EconomyTest {
protected:
    void SetUp() override {
        EconomyTest::SetUp();
        Rows<DSCapability>(
            "Key,CapabilityGroup,CapabilityType,CoverageType,Value,Base\n"
            "1,item,increase_probability,Store,2,100\n2,item,increase_probability,moon,2,50\n"
            "3,item,increase2x_change,all,2,100\n4,facilities,decrease_upgrade_cost,all,0,100\n"
            "5,character,decrease_production_cycle,all,0,100\n6,system,increase_offline_time,all,0,100\n");
        // The rows have just been replaced, so entries made before that must not remain.
        Capabilities().Clear();
    }
    // Empties the container, enters the values in turn and returns the entry. The reference
    // belongs to the container, so it must be used before the next call clears it.
    CapabilityData& Stack(int32_t id, std::initializer_list<int32_t> values) {
        Capabilities().Clear();
        for (const int32_t value : values) Capabilities().Increase(id, value);
        return *Capabilities().Get(id);
    }
};

TEST_F(CapabilityTest, AmountsGrowByStackedPercentages) {
    struct {
        int32_t id;
        std::initializer_list<int32_t> values;
        int32_t amount, result;
    } const cases[] = {
        {1, {150}, 1000, 1500},
        {1, {150, 120}, 1000, 1800},
        {2, {150, 120}, 1000, 900},   // its pivot is 50
        {1, {105, 105}, 1000, 1100},  // 110.25 % is cut to 110 first
        {1, {150}, 1, 1},
    };
    for (const auto& each : cases) {
        HitInfo info;
        EXPECT_EQ(Stack(each.id, each.values).Calculator(each.amount, info), each.result) << each.result;
    }
    Capabilities().Clear();
    // An amount of 100 makes the result equal the percentage itself, 100 * 1.01^400. Cutting after
    // each level would lose a little every time, so the expected value is cut just once.
    Capabilities().Increase(1, 101, 400);
    HitInfo info;
    EXPECT_EQ(Capabilities().Get(1)->Calculator(100, info), BigInt::Power(101, 400) / BigInt::Power(100, 399))
        << "400 levels at once";
}

TEST_F(CapabilityTest, DiscountsAreCountedInSinglePrecision) {
    struct {
        std::initializer_list<int32_t> percent;
        // 34 % off 1000 pays 659 and not 660, because the single precision product falls just
        // short and is cut. Discounts multiply as well: 0.8 * 0.9 leaves 720, not 700.
        int32_t pays;
    } const cases[] = {{{34}, 659}, {{20}, 800}, {{20, 10}, 720}, {{100}, 0}};
    for (const auto& each : cases) EXPECT_EQ(Stack(4, each.percent).Calculator(1000), each.pays);
}

TEST_F(CapabilityTest, AChanceDoublesAndSaysSo) {
    int32_t doubled = 0;
    for (int32_t i = 0; i < 2000; ++i) {
        HitInfo info;
        // The first argument is the chance in percent, the second the amount; m_2x must agree with
        // the result in each roll.
        const BigInt result = Stack(3, {100}).Calculator(30, 5, info);
        EXPECT_EQ(result, info.m_2x ? 10 : 5);
        doubled += info.m_2x;
    }
    // Sigma is the root of 2000 * 0.3 * 0.7, about 20.5, so a correct chance almost never leaves
    // this range.
    EXPECT_NEAR(doubled, 600, 130) << "6 sigma around 30 %";
    HitInfo info;
    // Without a chance argument the doubling is certain.
    EXPECT_EQ(Stack(3, {100}).Calculator(5, info), 10);
}

TEST_F(CapabilityTest, CyclesDoNotStackAndOtherTypesRefuse) {
    const Log::Capture log;
    HitInfo info;
    EXPECT_TRUE(Stack(5, {10, 10}).Calculator(info));
    // Two entries of 10 % leave 0.9, as one would; multiplied they would give 0.81.
    EXPECT_FLOAT_EQ(info.m_ratio, 0.9f);
    // A cycle has no amount to work on, so this overload answers 0.
    EXPECT_EQ(Stack(5, {10}).Calculator(1000), 0);
    EXPECT_EQ(log.Errors().size(), 2u);
}

TEST_F(CapabilityTest, TimeAddsUp) {
    // Seconds are shown as minutes with one decimal: 1000 / 60 is 16.7, and 3600 / 60 is a plain
    // 60.
    EXPECT_EQ(Stack(6, {1000}).GetCapabilityValue(), "16.7");
    EXPECT_EQ(Stack(6, {1800, 1800}).GetCapabilityValue(), "60");
    Capabilities().IncreaseOfflineTime(60);
    // The 3600 seconds of the last Stack are still there, and 60 more come on top.
    EXPECT_EQ(Capabilities().GetOfflineAllowableIncreasedTime(), 3660);
}

TEST_F(CapabilityTest, RulesFindWhatConcernsThemInOrder) {
    // Added in reverse order of their keys, so the lists below can't be sorted by key without
    // failing. Capability 3 goes in first and must still come out last.
    Capabilities().Increase(3, 100);
    Capabilities().Increase(2, 100);
    Capabilities().Increase(1, 100);
    const auto keys = [](const CapabilityContainer::List& list) {
        std::vector<int32_t> ids;
        for (const CapabilityData* each : list) ids.push_back(each->Key);
        return ids;
    };
    EXPECT_THAT(keys(Capabilities().GetCapability(Group::Item, Coverage::All)), ElementsAre(2, 3))
        << "chances come last; an unknown coverage is everything";
    EXPECT_THAT(keys(Capabilities().GetCapability(Group::Item, Coverage::Store)), ElementsAre(1));
    EXPECT_EQ(Capabilities().Get(1)->m_coverageGroup, CapabilityData::CoverageGroup::Failities);
    EXPECT_THAT(keys(Capabilities().GetCapability(Effect::Increase_Probability)), ElementsAre(2, 1));
}
}  // namespace
