/*
 * Checks how residents are put together from the server's list and the file on the device. Load
 * creates those whom the server names and fills in, by uid, what an earlier Save kept of their
 * mood and times. Tests therefore save, load again and compare. The rest checks what follows from
 * a resident's energy and character row: chances, affection by day and the wait for a harvest.
 */
#include "player_test.h"

#include "common/wire/server_parameter.h"
#include "player/character_container.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::Gt;
using testing::Lt;

namespace {
struct CharacterContainerTest : PlayerTest {
    CharacterContainerTest() {
        Rows<DSCharacter>("Key,Type,Title_Kor\n1,Sunny,해");
        Rows<DSCharacter_Setting>("Key,PhotosynthesisLevel,Increase2xChange\nSunny,1,10\nSunny,2,20\nSunny,3,30");
        // Energy reaches the second step at 70 and the third at 100.
        Settings(
            "PhotosynthesisLevel1,30\nPhotosynthesisLevel2,70\nPhotosynthesisLevel3,100\nMaxPhotosynthesisPoint,100\n"
            "PhotosynthesisChargingValue,90\nGroupPhotosynthesisBuffID,7");
    }
    // Each resident made here has skin 4, is character 1, holds items 5, 5 and 6 and has an
    // affection of 33, so a value that differs later can't have come from the server.
    static ServerParameter::Character Resident(const std::string& uid, const std::string& nickName = {}) {
        return {uid, nickName, 4, 1, {5, 5, 6}, 2, CharacterData::Back, 33};
    }
};

TEST_F(CharacterContainerTest, TakesFromTheServerWhoTheyAreAndFromTheDeviceHowTheyFeel) {
    CharacterContainer before;
    before.Load({Resident("a"), Resident("b")});
    CharacterData& known = *before["a"];
    known.m_photosynthesis = -3;
    known.m_bookmark = true;
    known.m_doing = 8;
    // Affection and inventory belong to the server: both are changed here so that the next Load
    // has to overrule the saved values.
    known.m_affection = 1000;
    known.m_connectedTime = Today(2);
    known.m_inventory.clear();
    before.Save();

    CharacterContainer after;
    after.Load({Resident("a", "Pip"), Resident("c")});
    // "b" was saved but is no longer on the server's list, so the file alone doesn't bring a
    // resident back.
    EXPECT_THAT(KeysOf(after), ElementsAre("a", "c"));
    const CharacterData& character = *after["a"];
    EXPECT_EQ(character.m_photosynthesis, -3);
    EXPECT_TRUE(character.m_bookmark);
    EXPECT_EQ(character.m_doing, 8);
    EXPECT_EQ(character.m_connectedTime, Today(2));
    EXPECT_EQ(character.m_nickName, "Pip");
    EXPECT_EQ(character.m_affection, 33);
    EXPECT_EQ(character.m_skinID, 4);
    // Both residents hold two of item 5, which also shows that the inventory emptied above came
    // back.
    EXPECT_EQ(after.GetHoldItemCount(5), 4);

    EXPECT_EQ(after["c"]->m_nickName, "해") << "the name of their kind";
    // The bounds are the first two energy settings, 30 and 70.
    EXPECT_THAT(after["c"]->m_photosynthesis, AllOf(Gt(30), Lt(70))) << "nobody arrives tired on a new device";
    EXPECT_EQ(after["c"]->m_connectedTime, Now());
    EXPECT_EQ(after["c"]->m_affectionDailyUpdateCount, 0);
}

TEST_F(CharacterContainerTest, CountsAffectionByTheDay) {
    // A count this high stands for a day whose limit is already used up.
    constexpr int32_t NothingMoreToday = std::numeric_limits<int32_t>::max();
    const struct {
        DateTime saved, day;
        // The count expected after loading; 5 was saved each time. It lasts while the saved moment
        // is of the same day. One second before midnight is enough to reset it and to move the
        // moment to now, 10:00.
        int32_t count;
    } cases[] = {
        {Today(1), Today(1), 5},
        {Today(0).AddSeconds(-1), Today(10), 0},
        {DateTime::FromUnixSeconds(0), Today(10), NothingMoreToday},
        {DateTime::Min(), Today(10), 0},  // a newcomer of long ago
    };
    for (const auto& each : cases) {
        CharacterContainer residents;
        residents.Load({Resident("a")});
        residents["a"]->m_affectioLastUpdate = each.saved;
        residents["a"]->m_affectionDailyUpdateCount = 5;
        residents.Save();
        // The same container is loaded again, so the values must come from the file and not from
        // what it still held.
        residents.Load({Resident("a")});
        EXPECT_EQ(residents["a"]->m_affectioLastUpdate, each.day) << each.saved.ToText();
        EXPECT_EQ(residents["a"]->m_affectionDailyUpdateCount, each.count) << each.saved.ToText();
    }
}

TEST_F(CharacterContainerTest, KeepsAnUnsetMomentThroughTheFile) {
    CharacterContainer residents;
    // Add is for a newcomer: energy starts at the charging value of 90 and the name stays empty,
    // whereas Load fills in the name of the kind.
    residents.Add(Resident("new"));
    EXPECT_EQ(residents["new"]->m_photosynthesis, 90);
    EXPECT_EQ(residents["new"]->m_nickName, "");
    residents.Save();
    // DateTime::Min in seconds since 1970. It must survive as such and not be taken for a missing
    // value, which Load would replace by the current time.
    EXPECT_THAT(SavedText(), testing::HasSubstr("-62135596800"));
    residents.Load({Resident("new")});
    EXPECT_EQ(residents["new"]->m_connectedTime, DateTime::Min());
}

TEST_F(CharacterContainerTest, AKindWithoutItsRowStaysAndShowsNothing) {
    CharacterContainer residents;
    Log::Capture log;
    ServerParameter::Character stranger = Resident("a");
    stranger.characterID = 99;
    residents.Load({stranger});
    // One error is logged and the resident is kept, so users of GetSetting have to expect null.
    EXPECT_THAT(log.Errors(), ElementsAre("CharacterData Setup() : data cannot be found!!! DSCharacter 99"));
    EXPECT_EQ(residents["a"]->m_characterID, 99);
    EXPECT_EQ(residents["a"]->m_nickName, "");
    EXPECT_EQ(residents["a"]->GetSetting(), nullptr);
}

TEST_F(CharacterContainerTest, GivesMoreWithMoreEnergy) {
    CharacterContainer residents;
    residents.Load({Resident("a")});
    // Each pair sits on an edge: 69 is still the first step and 70 the second, 99 the second and
    // 100 the third. Energy below zero counts as the first step.
    for (const auto& [energy, chance] : {std::pair(-5, 10), {69, 10}, {70, 20}, {99, 20}, {100, 30}}) {
        residents["a"]->m_photosynthesis = energy;
        EXPECT_EQ(residents["a"]->GetSetting()->Increase2xChange, chance) << energy;
    }
}

TEST_F(CharacterContainerTest, ShortensTheWaitForAHarvest) {
    Rows<DSCharacter_Setting>("Key,PhotosynthesisLevel,DecreasePproductionCycle,DecreaseProductionAutoAcquire\n"
                              "Quick,1,10,50");
    Rows<DSCharacter>("Key,Type\n2,Quick");
    Rows<DSCapability>("Key,CapabilityGroup,CapabilityType,Base\n1,character,decrease_production_cycle,100");
    // Equal minimum and maximum take the chance out of the draw: the cycle starts from 100 and the
    // automatic harvest from 40.
    Settings("CharacterProductionCycleMinLimit,5\nCharacterProductionCycleMin,100\nCharacterProductionCycleMax,100\n"
             "CharacterProductionAutoAcquireMin,40\nCharacterProductionAutoAcquireMax,40");
    UserData::UserCapability->Increase(1, 20);
    const auto character = CharacterData::Create("a", 2);
    character->SetProductionCycle();
    // The character's row takes off 10 % and the capability another 20 %, which leaves 72. The
    // automatic harvest is halved from 40 to 20.
    EXPECT_FLOAT_EQ(character->m_productionCycle, 100 * 0.9f * 0.8f);
    EXPECT_FLOAT_EQ(character->m_productionAutoAcquire, 20);
    // A wait that still runs is shortened further and not drawn anew: 2 * 0.9 * 0.8 falls below
    // the limit and is raised to 5, while 20 is halved to 10.
    character->m_productionCycle = 2;
    character->SetProductionCycle();
    EXPECT_FLOAT_EQ(character->m_productionCycle, 5);
    EXPECT_FLOAT_EQ(character->m_productionAutoAcquire, 10) << "what still runs goes on";
}
}  // namespace
