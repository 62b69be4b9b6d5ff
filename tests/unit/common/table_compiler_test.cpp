#include <fmt/format.h>
#include <gmock/gmock.h>

#include "common/tables/aquarium_rows.h"
#include "common/tables/facility_rows.h"
#include "common/tables/general_rows.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "engine/log.h"
#include "tables/csv.h"
#include "tables/table_compiler.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

TEST(TableCompiler, ReadsSheetsAsSpreadsheetsWriteThem) {
    // The text begins with a byte order mark, mixes both kinds of line end and has none after the
    // last row. A quoted cell may hold commas, doubled quotes and a line break.
    const std::vector<CsvRow> rows =
        ReadCsv("\xEF\xBB\xBFKey,Text\r\n1,\"a \"\"whale\"\",\nblue\"\r\n,\r\n# a note,\n2,b");
    ASSERT_EQ(rows.size(), 3u);
    EXPECT_THAT(rows[1].cells, ElementsAre("1", "a \"whale\",\nblue"));
    EXPECT_THAT(rows[2].cells, ElementsAre("2", "b"));
    EXPECT_EQ(rows[2].line, 6);
}

TEST(TableCompiler, NamesEveryMistakeWithItsPlace) {
    TableDataManager tables;
    TableCompiler compiler(tables);
    compiler.Read(tables.m_tableBuff_Setting, "Key,CapabilityID,CapabilityValue,Note\n1,7,many\n");
    compiler.Read(tables.m_tableItem_Saleprice, "SalePriceValue,Key,#why,SalePriceItemID\n10,5,,\n-,5,,\nten,6,,99\n");
    compiler.Read(tables.m_tableAquarium_Prop, "Key\n");
    compiler.Read(tables.m_tableNpc, "Key,Type\n7,Duck\n");
    compiler.Read(tables.m_tableCharacter_Prop, "Key,Model,FX\n5,Prefab/Props/FishersCap,\n6,Prefab/Props/FishersCup,\n"
                                                "7,Prefab/Props,Prefab/Prosp/FishersCap\n");
    // The replacement links 41 to the npc 7, whose type is Duck. So the levels of Duck ask for an
    // item of their own kind, 30 at a time, to raise the count.
    compiler.Read(tables.m_tableNpc_Replacement, "Key,NpcID\n41,7\n");
    compiler.Read(tables.m_tableNpc_Setting, "Key,Level,NextLevelRequiredValue,IncreaseMaxCount,"
                                             "IncreaseCountRequiredItemID,IncreaseCountRequiredValue\n"
                                             "Duck,1,20,1,41,30\nDuck,2,30,1,41,30\nDuck,3,0,0,0,0\n");
    // Product 1 may be bought again after 30, while its visitor 61 stays for 60. Product 2 waits
    // the full 60, which is long enough for 62 but makes no sense for 64, who has no end of their
    // stay (UseExpired is 0).
    compiler.Read(tables.m_tableProducts, "Key,RepeatPurchases,RepeatPurchasesCoolDown\n1,1,30\n2,1,60\n3,0,0\n");
    compiler.Read(tables.m_tableWhale_Food, "Key,statusID,BuffID\n401,1,0\n409,1,4\n");
    compiler.Read(tables.m_tableSpecial,
                  "Key,ProductID,UseExpired,ExpiredValue\n61,1,1,60\n62,2,1,60\n63,3,0,0\n64,2,0,0\n");
    // Check has to come after the last Read: what is wrong with a row of Products shows in
    // Special, which is read later.
    compiler.Check();
    // The last two have no line, as they are about what a sheet lacks: neither Gamesetting nor
    // Item is read here.
    for (const char* mistake : {
             "Buff_Setting.csv:1: Note: there is no such column",
             "Buff_Setting.csv:2: CapabilityValue: \"many\" is not a whole number of 32 bits",
             "Buff_Setting.csv:2: CapabilityID: \"7\" is not in Capability",
             "Item_Saleprice.csv:3: Key: 5 is there already",
             "Item_Saleprice.csv:4: SalePriceValue: \"ten\" must be an amount in decimal digits",
             "Item_Saleprice.csv:4: SalePriceItemID: \"99\" is not in Item",
             "Aquarium_Prop.csv:1: Model: this column must stand here once",
             "Character_Prop.csv:3: Model: \"Prefab/Props/FishersCup\" is not in assets",
             "Character_Prop.csv:4: Model: \"Prefab/Props\" is not in assets",
             "Character_Prop.csv:4: FX: \"Prefab/Prosp/FishersCap\" is not in assets",
             "Npc_Setting.csv:2: IncreaseCountRequiredItemID: the kind grows on it, and only as much is kept as its "
             "levels cost",
             "Products.csv:2: RepeatPurchasesCoolDown: the visitor 61 can be invited again once they have left",
             "Products.csv:3: RepeatPurchasesCoolDown: the visitor 64 stays",
             "Whale_Food.csv:3: BuffID: a dish raises a skill or brings a bonus",
             "Gamesetting.csv: the setting \"MaxEmotionPoint\" is missing",
             "Item.csv: there must be exactly one item of the type \"gold\"",
         })
        EXPECT_THAT(compiler.Mistakes(), Contains(mistake));
    EXPECT_THAT(compiler.Mistakes(), Not(Contains(HasSubstr("\"Prefab/Props/FishersCap\""))));
}

// The game would read them as nothing in particular, and say nothing.
TEST(TableCompiler, NamesMisspeltWords) {
    TableDataManager tables;
    TableCompiler compiler(tables);
    compiler.Read(tables.m_tableWhale_Quest, "Key,Type\n7,foodCraft\n8,FoodCrafts\n");
    compiler.Read(tables.m_tableCapability, "Key,CoverageType\n1,Cafe\n2,Coffee\n3,\n");
    compiler.Read(tables.m_tableFacilities, "Key,Type\n18,Cafe\n");
    compiler.Read(tables.m_tableFacilities_Setting, "Key,BaseBlockObject,ProductionMethod,UnloadkedObjectGroup\n"
                                                    "Cafe,Base_1,Manual,Grade_2\nCafe,,,\n"
                                                    "Cafe,Base_1,manuel,Grade2\nCoffee,Base_1,auto,\n");
    compiler.Check();
    for (const char* wrong : {"Whale_Quest.csv:3: Type: \"FoodCrafts\"", "Capability.csv:3: CoverageType: \"Coffee\"",
                              "Facilities_Setting.csv:4: ProductionMethod: \"manuel\"",
                              "Facilities_Setting.csv:4: UnloadkedObjectGroup: \"Grade2\"",
                              "Facilities_Setting.csv:5: Key: \"Coffee\" is not in Facilities.Type"})
        EXPECT_THAT(compiler.Mistakes(), Contains(StartsWith(wrong)));
    // Where no column is named, the line must be free of mistakes altogether; in Capability other
    // columns may be blamed, but not CoverageType.
    for (const char* right : {"Whale_Quest.csv:2", "Capability.csv:2: CoverageType", "Capability.csv:4: CoverageType",
                              "Facilities_Setting.csv:2", "Facilities_Setting.csv:3"})
        EXPECT_THAT(compiler.Mistakes(), Not(Contains(StartsWith(right))));
}

TEST(TableCompiler, RefusesWhatNoPlayerCouldEverReachOrUse) {
    TableDataManager tables;
    TableCompiler compiler(tables);
    // 5 places from the start and 3 from the facility make 8 beds, against 5 + 4 = 9 residents by
    // MaxCount. The same 9 bounds the achievement: createchild may ask for 9, but not for 10.
    compiler.Read(tables.m_tableGamesetting, "Key,Value\nDefaultPopulationCount,5\n");
    compiler.Read(tables.m_tableCharacter, "Key,MaxCount,DefaultPropID\n1001,5,0\n1002,4,21\n");
    compiler.Read(tables.m_tableFacilities, "Key,IncresePopulation,InitRewardPackageID\n4,3,1004\n");
    // The props differ in how they are reached: 20 through the drawn package 50, 21 merely as
    // somebody's default, 22 by a wish, 23 not at all. 24 isn't live and so needs no source, 25
    // lies in a package that no random box draws from, and 26 comes with product 53.
    compiler.Read(tables.m_tableItem, "Key,Live,Type\n2,1,gold\n20,1,character_prop\n21,1,character_prop\n"
                                      "22,1,character_prop\n23,1,character_prop\n24,0,character_prop\n"
                                      "25,1,character_prop\n26,1,character_prop\n");
    compiler.Read(tables.m_tableCharacter_Prop, "Key\n20\n21\n22\n23\n24\n25\n26\n");
    compiler.Read(tables.m_tablePackage, "Key\n50\n51\n");
    // Gold is refused in package 50, which a box draws, but not in 1004, which comes with the
    // facility.
    compiler.Read(tables.m_tablePackage_Setting, "Key,ItemID,Count\n50,20,1\n50,2,100\n1004,2,100\n52,25,1\n53,26,1\n");
    compiler.Read(tables.m_tableRandomrewards, "Key,PackageID\nhats,50\nforgotten,52\n");
    compiler.Read(tables.m_tableProducts_Randombox, "Key,RandomRewardType\n7,hats\n");
    compiler.Read(tables.m_tableProducts, "Key,SubstituteItemID\n53,2\n");
    compiler.Read(tables.m_tableWhale_Questlist, "Key,RewardItemID\n1,2\n99,2\n100,22\n");
    compiler.Read(tables.m_tableWhale_Achievementslist, "Key,Level,Value\ncreatechild,1,9\ncreatechild,2,10\n");
    compiler.Read(tables.m_tableWhale_Food, "Key,BuffID\n406,1\n407,2\n");
    // Buff 1 stacks its capability as well as its duration, so a second dish would raise the
    // bonus; buff 2 has 0 for the first and passes. Both texts say 150%, which is wrong for buff 2
    // with its 200.
    compiler.Read(tables.m_tableBuff, "Key,StackableCapability,StackableDuration,Desc_Eng\n1,1,1,Gold 150%\n"
                                      "2,0,1,Gold 150%\n");
    compiler.Read(tables.m_tableBuff_Setting, "Key,CapabilityID,CapabilityValue\n1,2,150\n2,2,200\n");
    compiler.Check();
    const std::string poor = "a sum of gold is soon worth nothing: give a ticket";
    const std::string lost = "Key: nothing gives it: it has no price, and no box, exchange or wish brings it";
    for (const std::string& mistake : {
             std::string("Facilities.csv: 8 beds are too few for 9 residents"),
             std::string("Whale_Achievementslist.csv:3: Value: there are only 9 residents"),
             "Character_Prop.csv:3: " + lost,  // somebody looks as if they wore it
             "Character_Prop.csv:5: " + lost,
             "Character_Prop.csv:7: " + lost,  // no box draws from where it lies
             std::string("Package.csv:3: Key: \"51\" is not in Package_Setting"),
             "Package_Setting.csv:3: ItemID: " + poor,
             "Whale_Questlist.csv:3: RewardItemID: " + poor,
             std::string("Whale_Food.csv:2: BuffID: another dish must make its bonus longer, and no higher"),
             std::string("Buff.csv:3: Desc_Eng: doesn't say that it brings 200 %"),
         })
        EXPECT_THAT(compiler.Mistakes(), Contains(mistake));
    const auto speaks = [&](const std::string& part) {
        return std::ranges::count_if(compiler.Mistakes(),
                                     [&](const std::string& each) { return each.find(part) != each.npos; });
    };
    // The counts show that the rows meant to be right aren't blamed, which Contains alone would
    // let through.
    EXPECT_EQ(speaks("nothing gives it"), 3);
    EXPECT_EQ(speaks(poor), 2);
    EXPECT_EQ(speaks("make its bonus longer"), 1);
    EXPECT_EQ(speaks("doesn't say that"), 1);
}

TEST(TableCompiler, KeepsTheSeasonsLastPresentForItsEnd) {
    struct Case {
        const char *packages, *prices, *wishes;
        bool isNew;
    };
    for (const auto& [packages, prices, wishes, isNew] :
         {Case{"", "", "", true}, Case{"8,30,1\n", "", "", false}, Case{"", "30,3,60\n", "", false},
          Case{"", "", "1,30\n", false}, Case{"8,31,1\n", "31,3,60\n", "1,31\n", true}}) {
        TableDataManager tables;
        TableCompiler compiler(tables);
        compiler.Read(tables.m_tableSeasonpass_Setting, "Key,Free\n1,6\n2,7\n");
        compiler.Read(tables.m_tablePackage_Setting, fmt::format("Key,ItemID,Count\n6,31,1\n7,30,1\n{}", packages));
        compiler.Read(tables.m_tableItem_Saleprice, fmt::format("Key,SalePriceItemID,SalePriceValue\n{}", prices));
        compiler.Read(tables.m_tableWhale_Questlist, fmt::format("Key,RewardItemID\n{}", wishes));
        compiler.Check();
        EXPECT_EQ(std::ranges::count_if(compiler.Mistakes(),
                                        [](const std::string& each) {
                                            return each.starts_with("Seasonpass_Setting.csv:3: Free: 30 is to be had");
                                        }),
                  isNew ? 0 : 1)
            << packages << prices << wishes;
    }
}

// Nine levels from a price of 50 take 1035.
TEST(TableCompiler, LetsNewPlayersPayForTheTutorial) {
    struct Case {
        int gold, price, hearts;
        std::string mistake;
    };
    const std::string tooDear =
        "Facilities.csv:2: NextLevelRequiredBaseValue: nine levels take all that a new player has";
    // With 1000 gold, a price of 100 and a gift of 200, 1100 are left, enough for the 1035; 900
    // leave 1000, which isn't. At 1100 with a price of 200 the levels could be paid, but the gift
    // merely gives the price back. The last case has 5 hearts for a worker who costs 6.
    for (const auto& [gold, price, hearts, mistake] :
         {Case{1000, 100, 6, ""}, Case{900, 100, 6, tooDear},
          Case{1000, 0, 6,
               "Facilities.csv:2: InitRequiredValue: must be above 0, or there is no gift, and below what the gift "
               "brings"},
          Case{1100, 200, 6,
               "Facilities.csv:2: InitRequiredValue: must be above 0, or there is no gift, and below what the gift "
               "brings"},
          Case{1000, 100, 5, "Facilities_Worker.csv:2: NextLevelRequiredBaseValue: is more than a new player has"}}) {
        TableDataManager tables;
        TableCompiler compiler(tables);
        compiler.Read(tables.m_tableItem, "Key,Type\n2,gold\n4,heart\n");
        compiler.Read(tables.m_tableInitial_Payment, fmt::format("Key,ID,Value\nitem,2,{}\nitem,4,{}\n", gold, hearts));
        compiler.Read(tables.m_tablePackage_Setting, "Key,ItemID,Count\n1002,2,200\n");
        compiler.Read(tables.m_tableFacilities,
                      fmt::format("Key,InitRequiredItemID,InitRequiredValue,InitRewardPackageID,InitWorkerID,"
                                  "NextLevelRequiredItemID,NextLevelRequiredBaseValue\n2,2,{},1002,7,2,50\n",
                                  price));
        compiler.Read(tables.m_tableFacilities_Worker,
                      "Key,NextLevelRequiredItemID,NextLevelRequiredBaseValue\n7,4,6\n");
        compiler.Check();
        // The complaints about required values are joined, so a second one next to the expected
        // one fails the case too.
        std::string found;
        for (const std::string& each : compiler.Mistakes())
            if (each.find("Required") != std::string::npos && each.find("Value: ") != std::string::npos) found += each;
        EXPECT_EQ(found, mistake);
    }
}

TEST(TableCompiler, LetsNoGuideLockANewPlayerIn) {
    TableDataManager tables;
    TableCompiler compiler(tables);
    // Two slots make wishes 1 and 2 the first ones, so 3 isn't blamed though it asks for more. The
    // first child costs 25 at 200 percent, that is 50, and the package brings 49.
    compiler.Read(tables.m_tableGamesetting, "Key,Value\nDefaultQuestSlotSize,2\nCharacterUnlockItemID,4\n"
                                             "CharacterUnlockRatio,200\nDefaultCharacterUnlockCost,25\n");
    compiler.Read(tables.m_tableWhale_Quest, "Key,Type\n20,FishingHoleLevelUp\n44,FishingHoleWorkerLevelUp\n");
    compiler.Read(tables.m_tableWhale_Questlist, "Key,QuestID,Value\n1,44,2\n2,20,11\n3,20,12\n");
    compiler.Read(tables.m_tableWhale_Level_Setting, "Key,MinLevel,MaxLevel,whaleStatusID\n1,1,3,7\n");
    // The skill costs 5 at its first level and the start brings 4. Likewise the dish takes 2 of
    // item 301 and the package holds 1.
    compiler.Read(tables.m_tableWhale_Status_Setting,
                  "Key,Level,UpgradeCostItemID,UpgradeCostItemValue\n7,1,1,5\n7,2,1,500\n");
    compiler.Read(tables.m_tableInitial_Payment, "Key,ID,Value\nitem,1,4\n");
    compiler.Read(tables.m_tablePackage_Setting, "Key,ItemID,Count\n1003,4,49\n1004,301,1\n");
    compiler.Read(tables.m_tableFacilities, "Key,Type,InitRewardPackageID\n3,Hatchery,1003\n4,Restaurant,1004\n");
    compiler.Read(tables.m_tableWhale_Recipe, "Key,IngredientItemID[0],IngredientItemCount[0]\n1,301,2\n");
    compiler.Check();
    for (const char* mistake : {
             "Whale_Questlist.csv:3: QuestID: the tutorial must fulfil the first wishes: a guide has the player claim "
             "one",
             "Initial_Payment.csv: must pay for the first skill of the whale",
             "Facilities.csv:2: InitRewardPackageID: must pay for the first child",
             "Facilities.csv:3: InitRewardPackageID: must hold what a dish needs",
         })
        EXPECT_THAT(compiler.Mistakes(), Contains(mistake));
    EXPECT_THAT(compiler.Mistakes(), Not(Contains(HasSubstr("Whale_Questlist.csv:2: QuestID: the"))));
    EXPECT_THAT(compiler.Mistakes(), Not(Contains(HasSubstr("Whale_Questlist.csv:4: QuestID: the"))));
}

TEST(TableCompiler, WantsEveryTextInAllLanguages) {
    std::string sheet = "Key";
    for (const Field& language : TypeOf<LocalizedText>().fields) sheet += ",Text_" + std::string(language.name);
    // The first row ends with a comma, which leaves the 14th and last language empty. The sheet
    // isn't formatted, so the braces reach the compiler as they are.
    sheet += "\n1,{0}점,{0} "
             "points,{0},{0},{0},{0},{0},{0},{0},{0},{0},{0},{0},\n2,a,{0},{0},{0},{0},{0},{0},{0},{0},{0},{0},{0},{0},"
             "{0}\n";
    TableDataManager tables;
    TableCompiler compiler(tables);
    compiler.Read(tables.m_tableStringtable, sheet);
    compiler.Check();
    EXPECT_THAT(compiler.Mistakes(),
                Contains("Stringtable.csv:2: Text_Vtn: a text must be there in all languages or in none"));
    EXPECT_THAT(compiler.Mistakes(),
                Contains("Stringtable.csv:3: Text_Kor: \"a\" has other placeholders than \"{0}\""));
}

TEST(TableCompiler, LetsNoSignBeginALine) {
    TableDataManager tables;
    TableCompiler compiler(tables);
    compiler.Read(tables.m_tableStringtable, "Key,Text_Kor,Text_Eng,Text_Jpn,Text_Chs,Text_Cht,Text_Ger,Text_Fre,"
                                             "Text_Spn,Text_Por,Text_Rus,Text_Ind,Text_Itl,Text_Tha,Text_Vtn\n"
                                             "1,a!,a!,a!,a!,a!,a!,a !,a!,a!,a!,a!,a!,a!,a!\n"
                                             "2,9%,9%,9%,9%,9%,9\u00A0%,9\u00A0%,9 %,9%,9%,9%,9%,9%,9%\n");
    compiler.Check();
    const std::string why = ": a blank that doesn't break (U+00A0) has to stand before a sign";
    EXPECT_THAT(compiler.Mistakes(), Contains("Stringtable.csv:2: Text_Fre" + why));
    EXPECT_THAT(compiler.Mistakes(), Contains("Stringtable.csv:3: Text_Spn" + why));
    EXPECT_EQ(std::ranges::count_if(compiler.Mistakes(), [&](const auto& each) { return each.ends_with(why); }), 2);
}

TEST(GameTables, LoadCompletelyAndAnswerByKey) {
    Log::Capture log;
    ASSERT_TRUE(TableDataManager::Instance().Load(true));
    EXPECT_EQ(TableDataManager::Instance().Status(), TableDataManager::eStatus::Loaded);
    EXPECT_TRUE(log.Errors().empty());
    EXPECT_EQ(TableDataManager::GetData<DSGamesetting>("TutorialFishingHoleID")->Value, "2");
    EXPECT_EQ(TableDataManager::GetData<DSFacilities>(2)->Type, "FishingHole");

    const int32_t package = TableDataManager::GetData<DSFacilities>(2)->InitRewardPackageID;
    const auto contents = static_cast<int32_t>(RowsOf<DSPackage_Setting>(package).size());
    // The second key counts from 0 within the group, so contents itself is the first that is
    // missing. HasData says so without an error, while GetData logs one when it finds nothing.
    EXPECT_TRUE(TableDataManager::HasData<DSPackage_Setting>(package, contents - 1));
    EXPECT_FALSE(TableDataManager::HasData<DSPackage_Setting>(package, contents));
    EXPECT_TRUE(log.Errors().empty());
    EXPECT_EQ(TableDataManager::GetData<DSItem>(-1), nullptr);
    EXPECT_EQ(log.Errors().size(), 1u);
}
