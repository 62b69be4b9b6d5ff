/*
 * Compares rows across the loaded tables and hands what doesn't fit together to
 * TableCompiler::Refuse, with the row and column where one row is to blame. CheckGameRules makes a
 * GameRules object for one run, and Check goes through the groups of rules one after another. They
 * read the tables and never change them. They share the lookup of settings and the sums of what a
 * player is given, and only the rules on Origin keep a state, m_refused. The rules on the tutorial
 * replay a new player's purchases in numbers.
 */
#include <algorithm>
#include <map>
#include <set>

#include <fmt/format.h>

#include "common/account/new_account.h"
#include "common/game_util.h"
#include "common/grown_cost.h"
#include "common/item_source.h"
#include "common/recipe.h"
#include "common/tables/aquarium_rows.h"
#include "common/tables/event_rows.h"
#include "common/tables/facility_rows.h"
#include "common/tables/general_rows.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/quest_type.h"
#include "common/tables/row_type.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "engine/words.h"
#include "tables/table_compiler.h"

// What the game's code relies on beyond single columns: a table that breaks one of these loads well and then makes
// purchases free, loses what was worn, or leaves a screen without its texts.
namespace {
// The settings that the game reads, by what it reads from them.
constexpr std::string_view WholeSettings =
    "AdvertisementMailRewardRatio AdvertisementPassItemID AffectionConnectedFriendsLimitValue "
    "AffectionUpdateThreshold AttendanceDayPassItemCount AttendanceDayPassItemID BlowHoleInteractionCooldown "
    "BlowHoleInteractionRewardDivider BlowHoleInteractionRewardLimitCount BlowTabIncreaseEmotionPoint "
    "CameraQuestDuration CameraQuestRewardTime CharacterBackPartsUnlockItemCount CharacterBackPartsUnlockItemID "
    "CharacterBookMarkCount CharacterFacePartsUnlockItemCount CharacterFacePartsUnlockItemID "
    "CharacterHeadPartsUnlockItemCount CharacterHeadPartsUnlockItemID CharacterIncrease2xCapabilityID "
    "CharacterProductItemCount CharacterProductItemID CharacterSpeechDuration CharacterSpeechLifeTime "
    "CharacterTouchCallToActionTime CharacterUnlockItemID ChildGrowthTime CreateFirstNickNameRewardPackageID "
    "DailyContentsUpdateOffset DailyGiftProductID DailyGiftRepeatPurchasesCount DefaultAquariumID "
    "DefaultAquariumSoundID DefaultCharacterUnlockCost DefaultMainThemeID DefaultMoodID DefaultPopulationCount "
    "DefaultPopulationUnlockCost DefaultQuestSlotSize DummyChildrenCount FirstSlotIncreaseLevel "
    "FoodQuestUpadateDuration FountainShowCompensationTimeForGold FountainShowCompensationTimeForHeart "
    "FrogmanBaseCharacterID FrogmanHeadPropID GoodEmotionHoldingTime GroupPhotosynthesisBuffID "
    "GroupPhotosynthesisCycle HeartGaugeDecreaseTime HeartGaugeLevel1 HeartGaugeLevel2 HeartGaugeLevel3 "
    "LandscapeTouchCallToActionTime LifeGivingWaterGainItemID LifeGivingWaterGainTime LifeGivingWaterGainValue "
    "MaxEmotionPoint MaxFountainGaugePoint MaxHeartGaugePoint MaxHeartRewardFountainGaugePoint "
    "MaxHeartRewardItemCount MaxPhotosynthesisPoint MaxQuestSlotSize ModifyCharacterNameRequiredItemID "
    "ModifyCharacterNameRequiredValue OfflineAdvertisementRewardCycle OfflineAllowableTime OfflineEntryTime "
    "PhotosynthesisChargingValue PhotosynthesisConsumptionMax PhotosynthesisConsumptionMin PlayRandomMessageMins "
    "PopulationUnlockCount PopulationUnlockItemID RandomMessageWeight RelayAttendanceUnlockWhaleLevel "
    "ResetHeartGaugePoint RotationShopRefreshRequiredCount RotationShopRefreshRequiredItemID SecondSlotIncreaseLevel "
    "ShellfishPropID TastingSpoonLovelyProductID TastingSpoonLovelyValue TastingSpoonLuxuryProductID "
    "TastingSpoonLuxuryValue TastingSpoonUnlockQuestIndex TutorialBlowHoleFountainGoldRewardValue "
    "TutorialBlowHoleFountainHeartRewardValue TutorialBlowHoleMaxHeartRewardValue TutorialFishingHoleID "
    "WorkerLevelUpCostIncreaseBase";
// These may have a fraction, so they are read as double. A name belongs in one of the two lists of
// the game's settings, depending on the numbers it can take.
constexpr std::string_view RealSettings =
    "AffectionConnectedFriendsRatio AffectionDailyUpdateRatio AffectionEquippedPartsRatio "
    "CharacterProductionAutoAcquireMax CharacterProductionAutoAcquireMin CharacterProductionCycleMax "
    "CharacterProductionCycleMin CharacterProductionCycleMinLimit CharacterUnlockRatio "
    "FeedingIncreaseEmotionPointMax FeedingIncreaseEmotionPointMin FountainShowDecreseLifeGivingWaterGainTimeRatio "
    "LandscapeTabIncreaseEmotionPointMax LandscapeTabIncreaseEmotionPointMin PhotosynthesisChargingRetentionTime "
    "PhotosynthesisChargingTime PhotosynthesisConsumptionCycle PhotosynthesisFullChargingRetentionTime "
    "PhotosynthesisLevel1 PhotosynthesisLevel2 PhotosynthesisLevel3 PopulationUnlockRatio";
// Looked up in Gameevent_Setting, not in Gamesetting, and read as whole numbers. The rewards of
// the cards aren't listed, as their number depends on FlipCardLimitedRewardCount.
constexpr std::string_view EventSettings =
    "FlipCardDailyAdvertisementCount FlipCardDailyFreeCount FlipCardLimitedRewardCount LootingLimitedSpawnCount "
    "LootingModelLifeTime LootingRewardItemID LootingShopDailyProductID LootingShopDailyRepeatAdvertisementCount "
    "SeasonPassDailyRefreshItemID SeasonPassDailyRefreshItemValue SeasonPassDailyRefreshLimitedCount "
    "SeasonPassProductID SeasonPassQuestCount SeasonPassRequiredItemID SurpriseShopDailyProductID "
    "SurpriseShopDailyRepeatPurchasesCount SurpriseShopRandomBoxProductID";

// The settings, of the game and of live events, that hold a key of another table.
struct SettingReference {
    // The table is compared with TableName() letter for letter, and a name that matches no table
    // checks nothing. The settings are parted by spaces.
    std::string_view table, settings;
};
// A setting that is added here should stand in one of the lists above, too: a missing setting is
// passed over in this check and reported only by the other.
constexpr SettingReference SettingReferences[] = {
    {"Item",
     "AdvertisementPassItemID AttendanceDayPassItemID CharacterBackPartsUnlockItemID CharacterFacePartsUnlockItemID "
     "CharacterHeadPartsUnlockItemID CharacterProductItemID CharacterUnlockItemID LifeGivingWaterGainItemID "
     "LootingRewardItemID ModifyCharacterNameRequiredItemID PopulationUnlockItemID RotationShopRefreshRequiredItemID "
     "SeasonPassDailyRefreshItemID SeasonPassRequiredItemID"},
    {"Aquarium", "DefaultAquariumID"},
    {"Sound", "DefaultAquariumSoundID"},
    {"Maintheme", "DefaultMainThemeID"},
    {"Mood", "DefaultMoodID"},
    {"Buff", "GroupPhotosynthesisBuffID"},
    {"Capability", "CharacterIncrease2xCapabilityID"},
    {"Character", "FrogmanBaseCharacterID"},
    {"Character_Prop", "FrogmanHeadPropID ShellfishPropID"},
    {"Package_Setting", "CreateFirstNickNameRewardPackageID"},
    {"Products", "DailyGiftProductID LootingShopDailyProductID SeasonPassProductID SurpriseShopDailyProductID "
                 "SurpriseShopRandomBoxProductID TastingSpoonLovelyProductID TastingSpoonLuxuryProductID"},
    {"Facilities", "TutorialFishingHoleID"},
};

// In lower case, because the item types are put in lower case before they are compared.
constexpr std::string_view Currencies[] = {"water", "gold", "stone", "heart", "shellfish", "advertisement_point"};
// The key of a row in Facilities. CheckFixedRows holds the setting TutorialFishingHoleID to the
// same number, so both have to change together.
constexpr int32_t TutorialFacility = 2;
// What stands there when the tutorial ends.
constexpr int32_t LevelAfterTutorial = 10, WorkerLevelAfterTutorial = 2;
constexpr int32_t EventFacilities[] = {5, 6};       // their owners see the live events
constexpr int32_t AquariumCapabilities[] = {1, 3};  // what many decorations and many pets are worth
// The message in CheckOrders says "five" in words and has to follow a change of this number.
constexpr size_t AffectionRewardsOnAPage = 5;
// A key in Whale_Questlist: the wishes 1 to 12 may reward gold, from 13 on they may not. This
// works as a count because CheckOrders has the keys run from 1.
constexpr int32_t WishesOfTheFirstHour = 12;

template<class T> bool Reads(std::string_view text) {
    T number{};
    // Only the success of the reading matters here, the number itself is dropped.
    return ReadNumber(text, number);
}

// Lives for one run and merely borrows the compiler and the tables, so both have to outlive it.
class GameRules {
public:
    GameRules(TableCompiler& compiler, const TableDataManager& tables) : m_compiler(compiler), m_tables(tables) {}

    // No check waits for the result of another, so one run can list mistakes of all kinds. The
    // later checks read a missing setting as 0 and go on, as CheckSettings is the one that names
    // it.
    void Check() {
        CheckSettings();
        CheckCurrencies();
        CheckOrigins();
        CheckProducts();
        CheckOrders();
        CheckHelpers();
        CheckDishes();
        CheckBeds();
        CheckCupboards();
        CheckPresents();
        CheckQuests();
        CheckSeason();
        CheckFixedRows();
        CheckTutorial();
        CheckFirstSteps();
    }

private:
    // Reports a missing setting first, and looks at the value only where there is one. With
    // areWhole the value has to fit uint64_t, a type without fractions or numbers below zero;
    // otherwise any double will do.
    template<class Table> void CheckSettingsOf(const Table& table, std::string_view names, bool areWhole) {
        for (const Word& word : SplitWords(names)) {
            const std::string_view name = word.text;
            const auto* setting = table.Find(name);
            if (!setting)
                m_compiler.Refuse(table, fmt::format("the setting \"{}\" is missing", name));
            else if (areWhole ? !Reads<uint64_t>(setting->Value) : !Reads<double>(setting->Value))
                m_compiler.Refuse(table, setting, "Value",
                                  fmt::format("\"{}\" is not a number that {} can have", setting->Value, name));
        }
    }
    // Runs over the same list for both tables of settings, so a name that only the other table has
    // is skipped. The target is searched by its name among all tables, through their common base,
    // since each table has a type of its own. A value that isn't a number becomes 0 in atoi and is
    // refused unless the target has a key 0.
    template<class Table> void CheckSettingReferences(const Table& table) {
        for (const auto& [target, names] : SettingReferences)
            for (const Word& name : SplitWords(names))
                if (const auto* setting = table.Find(std::string_view(name.text)))
                    for (const TableBase* other : m_tables.DataList())
                        if (other->Type().TableName() == target &&
                            other->Under(std::atoi(setting->Value.c_str())).empty())
                            m_compiler.Refuse(table, setting, "Value",
                                              fmt::format("\"{}\" is not in {}", setting->Value, target));
    }
    void CheckSettings() {
        CheckSettingsOf(m_tables.m_tableGamesetting, WholeSettings, true);
        CheckSettingsOf(m_tables.m_tableGamesetting, RealSettings, false);
        CheckSettingsOf(m_tables.m_tableGameevent_Setting, EventSettings, true);
        CheckSettingReferences(m_tables.m_tableGamesetting);
        CheckSettingReferences(m_tables.m_tableGameevent_Setting);

        // The number of cards decides which settings have to be there: 3 cards need
        // FlipCardFirstReward-0 to -2 and FlipCardRepeatReward-0 to -2. A missing one reads as
        // package 0 and is refused, too, unless there is such a package.
        const int cards = std::atoi(Setting(m_tables.m_tableGameevent_Setting, "FlipCardLimitedRewardCount").c_str());
        for (const char* series : {"FlipCardFirstReward", "FlipCardRepeatReward"})
            for (int card = 0; card < cards; ++card) {
                const std::string name = fmt::format("{}-{}", series, card);
                const int package = std::atoi(Setting(m_tables.m_tableGameevent_Setting, name).c_str());
                // A package takes part in two tables under one key: its contents are rows of
                // Package_Setting, of which there may be several, and Package has a single row for
                // it. Either one alone isn't enough.
                if (m_tables.m_tablePackage_Setting.Find(package).empty() || !m_tables.m_tablePackage.Find(package))
                    m_compiler.Refuse(m_tables.m_tableGameevent_Setting,
                                      name + " must name a package, with its picture");
            }
        // Compared as double, because one of the two may be written with a fraction: "100.0"
        // equals "100".
        if (std::atof(Setting(m_tables.m_tableGamesetting, "PhotosynthesisLevel3").c_str()) !=
            std::atof(Setting(m_tables.m_tableGamesetting, "MaxPhotosynthesisPoint").c_str()))
            m_compiler.Refuse(m_tables.m_tableGamesetting, "PhotosynthesisLevel3 must equal MaxPhotosynthesisPoint");
    }
    // A missing setting gives an empty text, which atoi and atof turn into 0, so callers needn't
    // check for it. The result is a copy that lives until the end of the caller's full expression,
    // long enough for c_str() within it.
    template<class Table> static std::string Setting(const Table& table, std::string_view name) {
        const auto* setting = table.Find(name);
        return setting ? setting->Value : std::string();
    }

    void CheckCurrencies() {
        for (const std::string_view currency : Currencies)
            if (std::ranges::count_if(m_tables.m_tableItem, [&](const DSItem& item) {
                    // Both none and several are refused. Capitals don't matter, so "Gold" and
                    // "gold" would be two items of one type.
                    return GameUtil::ToLower(item.Type) == currency;
                }) != 1)
                m_compiler.Refuse(m_tables.m_tableItem,
                                  fmt::format("there must be exactly one item of the type \"{}\"", currency));
    }

    // Who keeps count of an item: the game itself (0) of what its own rules gain and spend, the server (1) of the rest.
    void CheckOrigins() {
        // Types in neither of the two conditions are free at first, and may still be bound by what
        // facilities, workers, foodstuff or products do with the item.
        for (const DSItem& item : m_tables.m_tableItem) {
            const std::string type = GameUtil::ToLower(item.Type);
            if (type == "gold" || type == "heart" || type == "water" || type == "shellfish" || type == "foodstuff")
                Demand(item.Key(), 0, "the game itself gains and spends it");
            if (type == "stone" || type == "advertisement_point" || type == "character_prop")
                Demand(item.Key(), 1, "only the server may change it");
        }
        for (const DSFacilities& facility : m_tables.m_tableFacilities) {
            // A column may hold an ID without an item; Demand passes over it.
            for (const int32_t item :
                 {facility.ManufacturingItemID, facility.InitRequiredItemID, facility.NextLevelRequiredItemID})
                Demand(item, 0, "facilities make it or cost it");
            for (const DSPackage_Setting& content : m_tables.m_tablePackage_Setting.Find(facility.InitRewardPackageID))
                Demand(content.ItemID, 0, "a new facility brings it");
        }
        for (const DSFacilities_Worker& worker : m_tables.m_tableFacilities_Worker)
            Demand(worker.NextLevelRequiredItemID, 0, "workers cost it");
        for (const DSWhale_Foodstuff& stuff : m_tables.m_tableWhale_Foodstuff.Rows())
            Demand(stuff.ExchangeItemID, 0, "foodstuff sells for it");
        for (const DSProducts& product : m_tables.m_tableProducts) {
            // An item that pays for products can't be one that the rules above want at 0. If it
            // were gold, for example, one of the two demands would fail with either Origin.
            Demand(product.SubstituteItemID, 1, "products are paid with it");
            if (GameUtil::ToLower(product.PaymentType) == "shellfish")
                m_compiler.Refuse(m_tables.m_tableProducts, &product, "PaymentType",
                                  "shellfish are the game's own count and can't pay for a product");
        }
        Demand(std::atoi(Setting(m_tables.m_tableGamesetting, "AdvertisementPassItemID").c_str()), 1,
               "it stands in for a video");
    }
    // Holds an item to one Origin, and says so once for each item, with the first reason that it
    // fails. The insertion stands last in the condition, so m_refused gets only items that really
    // have the wrong Origin, and a demand that is met doesn't silence a later one. An item that is
    // asked to be 0 in one place and 1 in another is therefore refused whatever it holds.
    void Demand(int32_t itemID, int32_t origin, std::string_view why) {
        const DSItem* item = m_tables.m_tableItem.Find(itemID);
        if (item && item->Origin != origin && m_refused.insert(itemID).second)
            m_compiler.Refuse(m_tables.m_tableItem, item, "Origin", fmt::format("must be {}: {}", origin, why));
    }

    // Each product has its row in the table of its kind, and the store has those that cost money.
    void CheckProducts() {
        for (const DSProducts& product : m_tables.m_tableProducts) {
            const std::string kind = GameUtil::ToLower(product.ProductType);
            const int32_t id = product.Key();
            // The product's own key has to be found in the table of its kind: product 120 of the
            // kind "ticket" needs a row 120 in Products_Ticket. Whatever isn't one of the three
            // named kinds counts as a package, so a new kind with its own table needs a branch
            // here.
            const bool isThere = kind == "gamemoney"   ? m_tables.m_tableProducts_Gamemoney.Find(id) != nullptr
                                 : kind == "randombox" ? m_tables.m_tableProducts_Randombox.Find(id) != nullptr
                                 : kind == "ticket"    ? m_tables.m_tableProducts_Ticket.Find(id) != nullptr
                                                       : m_tables.m_tablePackage.Find(id) != nullptr;
            if (!isThere)
                m_compiler.Refuse(m_tables.m_tableProducts, &product, "Key",
                                  fmt::format("there is no {} {}", kind, id));
            // For a product that costs money, PaymentValue isn't a price but the key of its row in
            // Store_Catalogue.
            if (GameUtil::ToLower(product.PaymentType) == "iap" &&
                !m_tables.m_tableStore_Catalogue.Find(product.PaymentValue))
                m_compiler.Refuse(m_tables.m_tableProducts, &product, "PaymentValue",
                                  fmt::format("\"{}\" is not in Store_Catalogue", product.PaymentValue));
        }
        for (const DSSpecial& visitor : m_tables.m_tableSpecial) CheckInvitation(visitor);
    }
    // Who stays is sold once; who leaves can be invited again afterwards.
    void CheckInvitation(const DSSpecial& visitor) {
        // A visitor with UseExpired 1 and ExpiredValue 7 needs a product whose RepeatPurchases
        // isn't 0 and whose RepeatPurchasesCoolDown is 7. With UseExpired 0, RepeatPurchases has
        // to be 0 and the cool-down isn't looked at. A visitor whose product isn't found passes
        // here.
        const DSProducts* product = m_tables.m_tableProducts.Find(visitor.ProductID);
        const bool leaves = visitor.UseExpired == 1;
        if (product && ((product->RepeatPurchases != 0) != leaves ||
                        (leaves && product->RepeatPurchasesCoolDown != visitor.ExpiredValue)))
            m_compiler.Refuse(m_tables.m_tableProducts, product, "RepeatPurchasesCoolDown",
                              fmt::format("the visitor {} {}", visitor.Key(),
                                          leaves ? "can be invited again once they have left" : "stays"));
    }

    // Finds gaps, duplicates and a wrong order alike, as each row is held against its position. It
    // stops at the first: after 1, 2, 4 each following key would be off as well, and one message
    // is enough.
    template<class Table> void CheckRunningKeys(const Table& table) {
        int32_t expected = 1;
        for (const auto& row : table)
            if (row.Key() != expected++) return m_compiler.Refuse(table, &row, "Key", "the keys must run 1, 2, 3 …");
    }
    void CheckOrders() {
        CheckRunningKeys(m_tables.m_tableWhale_Questlist);
        CheckRunningKeys(m_tables.m_tableCharacter_Affection_Rewards);
        if (m_tables.m_tableCharacter_Affection_Rewards.size() % AffectionRewardsOnAPage != 0)
            m_compiler.Refuse(m_tables.m_tableCharacter_Affection_Rewards, "there must be five rewards for each page");
        // Joins the keys of the groups in their order, each with a space after it, so one
        // comparison finds a missing group, an additional one, a changed order and another
        // spelling. The expected text ends with a space for the same reason.
        std::string groups;
        for (size_t i = 0; i < m_tables.m_tableWhale_Foodstuff.GroupCount(); ++i)
            groups += m_tables.m_tableWhale_Foodstuff.Group(i).front().Key() + ' ';
        if (groups != "Normal Rare Special ")
            m_compiler.Refuse(m_tables.m_tableWhale_Foodstuff,
                              "the groups must stand in the order Normal, Rare, Special");
    }

    // Of its growth items the player can only keep what the levels of a kind still cost. So one more of the kind has to
    // cost something else, or that turns into hearts on the way.
    void CheckHelpers() {
        for (const DSNpc& kind : m_tables.m_tableNpc)
            for (const DSNpc_Setting& level : m_tables.m_tableNpc_Setting.Find(kind.Type)) {
                // Looks whether the item that one more of the kind costs is also a growth item of
                // this very kind. A growth item of another kind is allowed, and so are levels that
                // don't raise the maximum.
                const auto* growth = m_tables.m_tableNpc_Replacement.Find(level.IncreaseCountRequiredItemID);
                if (level.IncreaseMaxCount != 0 && growth && growth->NpcID == kind.Key())
                    m_compiler.Refuse(m_tables.m_tableNpc_Setting, &level, "IncreaseCountRequiredItemID",
                                      "the kind grows on it, and only as much is kept as its levels cost");
            }
    }

    // The whale refuses what has nothing more to teach it, and with that the bonus. Ten dishes with a bonus that grows
    // with each would end the economy.
    void CheckDishes() {
        for (const DSWhale_Food& dish : m_tables.m_tableWhale_Food) {
            // Reports under BuffID in either case, so that the two rules on a dish share one
            // place.
            const auto refuse = [&](const char* why) {
                m_compiler.Refuse(m_tables.m_tableWhale_Food, &dish, "BuffID", why);
            };
            if (dish.statusID != 0 && dish.BuffID != 0) refuse("a dish raises a skill or brings a bonus");
            // A dish without a bonus, or whose BuffID isn't in Buff, gives null here and has
            // nothing to stack. For the others StackableCapability has to be 0, which keeps the
            // height, and StackableDuration 1, which adds up the time.
            const DSBuff* bonus = m_tables.m_tableBuff.Find(dish.BuffID);
            if (bonus && (bonus->StackableCapability != 0 || bonus->StackableDuration != 1))
                refuse("another dish must make its bonus longer, and no higher");
        }
        // Covers each effect in Buff_Setting, not only those of dishes. An effect of 20 needs the
        // digits "20" somewhere in the English description, so a change of the number has to be
        // followed by a change of the text.
        for (const DSBuff_Setting& effect : m_tables.m_tableBuff_Setting.Rows())
            if (const DSBuff* bonus = m_tables.m_tableBuff.Find(effect.Key());
                bonus && bonus->Desc_.Eng.find(std::to_string(effect.CapabilityValue)) == std::string::npos)
                m_compiler.Refuse(m_tables.m_tableBuff, bonus, "Desc_Eng",
                                  fmt::format("doesn't say that it brings {} %", effect.CapabilityValue));
    }

    // Everybody finds a bed some day, and nothing asks for more than all of them.
    void CheckBeds() {
        // Both sums are for a player who has everything: the beds at the start with those of each
        // facility, against the highest count of each kind. With 5 beds at the start and
        // facilities that add 20 and 25, there may be up to 50 residents.
        int32_t beds = std::atoi(Setting("DefaultPopulationCount").c_str()), residents = 0;
        for (const DSFacilities& facility : m_tables.m_tableFacilities) beds += facility.IncresePopulation;
        for (const DSCharacter& kind : m_tables.m_tableCharacter) residents += kind.MaxCount;
        if (beds < residents)
            m_compiler.Refuse(m_tables.m_tableFacilities,
                              fmt::format("{} beds are too few for {} residents", beds, residents));
        // A step that asks for more children than the sum of all MaxCount could never be reached.
        for (const DSWhale_Achievementslist& step : m_tables.m_tableWhale_Achievementslist.Find("createchild"))
            if (step.Value > residents)
                m_compiler.Refuse(m_tables.m_tableWhale_Achievementslist, &step, "Value",
                                  fmt::format("there are only {} residents", residents));
    }

    // Cupboards show what the player lacks as "Still to find", with its price or what else gives it.
    void CheckCupboards() {
        // One way to get the thing is enough: being the first hat, being among the initial
        // payments, having a price, or having a source that SourceOf finds.
        const auto isThere = [&](int32_t id) {
            return id == FirstHat || Given(id) > 0 || m_tables.m_tableItem_Saleprice.Find(id) ||
                   SourceOf(m_tables, id).IsThere();
        };
        // Takes any of the tables, as they differ in their row types but share the key with Item.
        // Things whose item isn't live are left out, and so are those without an item.
        const auto check = [&](const auto& cupboard) {
            for (const auto& thing : cupboard) {
                const DSItem* item = m_tables.m_tableItem.Find(thing.Key());
                if (item && item->Live == 1 && !isThere(thing.Key()))
                    m_compiler.Refuse(cupboard, &thing, "Key",
                                      "nothing gives it: it has no price, and no box, exchange or wish brings it");
            }
        };
        check(m_tables.m_tableCharacter_Prop);
        check(m_tables.m_tableCharacter_Color);
        check(m_tables.m_tableCharacter_Animation);
        check(m_tables.m_tableWhale_Color);
        check(m_tables.m_tableWhale_Prop);
        check(m_tables.m_tableAquarium_Pet);
        check(m_tables.m_tableAquarium_Prop);
    }

    // An hour later a sum of gold is worth nothing. So only a new facility brings one, which knows its own price, and
    // what is had in the first hour; a ticket holds the gold of some time.
    void CheckPresents() {
        // Collects the packages that may hold gold: the one for the first nickname and the one
        // that each facility brings when it is new. It has to be complete before the packages are
        // gone through below.
        std::set<int32_t> early{std::atoi(Setting("CreateFirstNickNameRewardPackageID").c_str())};
        for (const DSFacilities& facility : m_tables.m_tableFacilities) early.insert(facility.InitRewardPackageID);
        const auto check = [&](const auto& table, const auto& row, int32_t itemID, const char* column) {
            const DSItem* item = m_tables.m_tableItem.Find(itemID);
            if (item && GameUtil::IsSameWord(item->Type, "gold"))
                m_compiler.Refuse(table, &row, column, "a sum of gold is soon worth nothing: give a ticket");
        };
        // The key of a row in Package_Setting is that of its package, so all contents of an early
        // package are exempt together.
        for (const DSPackage_Setting& content : m_tables.m_tablePackage_Setting.Rows())
            if (!early.contains(content.Key()))
                check(m_tables.m_tablePackage_Setting, content, content.ItemID, "ItemID");
        for (const DSWhale_Questlist& wish : m_tables.m_tableWhale_Questlist)
            if (wish.Key() > WishesOfTheFirstHour)
                check(m_tables.m_tableWhale_Questlist, wish, wish.RewardItemID, "RewardItemID");
        // No step is exempt here, unlike the first wishes.
        for (const DSWhale_Achievementslist& step : m_tables.m_tableWhale_Achievementslist.Rows())
            check(m_tables.m_tableWhale_Achievementslist, step, step.RewardItemID, "RewardItemID");
    }

    // Nothing counts towards a quest of another kind, and whoever has it keeps it for ever.
    void CheckQuests() {
        // EnumOf gives None for a word that QuestType doesn't have, so a new kind of quest needs
        // its entry there before it can stand in the table.
        for (const DSWhale_Quest& kind : m_tables.m_tableWhale_Quest)
            if (GameUtil::EnumOf<QuestType>(kind.Type) == QuestType::None)
                m_compiler.Refuse(m_tables.m_tableWhale_Quest, &kind, "Type",
                                  fmt::format("\"{}\" is not in QuestType", kind.Type));
    }

    // Whoever comes so far gets what nobody has in the first week.
    void CheckSeason() {
        const auto& levels = m_tables.m_tableSeasonpass_Setting;
        const auto& packages = m_tables.m_tablePackage_Setting;
        // back() needs at least one row, so a table without levels ends the check here.
        if (levels.empty()) return;
        // The last row stands for the last level, so a level that is added has to go to the end of
        // the table. Only the package in its column Free is checked.
        for (const DSPackage_Setting& present : packages.Find(levels.back().Free)) {
            const int32_t id = present.ItemID;
            // The present itself is one of the rows counted, so 1 is the expected count, and 2
            // means that the item comes in a package once more. A price, or a source that isn't
            // marked as the last of the season, rules it out as well.
            if (std::ranges::count(packages.Rows(), id, &DSPackage_Setting::ItemID) > 1 ||
                m_tables.m_tableItem_Saleprice.Find(id) || !SourceOf(m_tables, id).isLastOfSeason)
                m_compiler.Refuse(
                    levels, &levels.back(), "Free",
                    fmt::format("{} is to be had elsewhere, too: the last present must be something new", id));
        }
    }

    void CheckFixedRows() {
        // The keys are constants of this program rather than settings, so a row that is renumbered
        // in the table has to be changed here, too.
        for (const int32_t id : EventFacilities)
            if (!m_tables.m_tableFacilities.Find(id))
                m_compiler.Refuse(m_tables.m_tableFacilities,
                                  fmt::format("facility {} unlocks events and must be there", id));
        // The checks of the tutorial look up the constant and not the setting. If the two
        // differed, they would examine another facility than the one that the setting names.
        if (std::atoi(Setting(m_tables.m_tableGamesetting, "TutorialFishingHoleID").c_str()) != TutorialFacility)
            m_compiler.Refuse(m_tables.m_tableGamesetting,
                              fmt::format("TutorialFishingHoleID must be {}", TutorialFacility));
        for (const int32_t id : AquariumCapabilities)
            if (!m_tables.m_tableCapability.Find(id))
                m_compiler.Refuse(m_tables.m_tableCapability,
                                  fmt::format("capability {} rewards a full aquarium and must be there", id));
        // Counts the rows of a type, and where a group is given, only those of that group. Both
        // arguments have to be in lower case, as only the columns are converted.
        const auto count = [&](std::string_view group, std::string_view type) {
            return std::ranges::count_if(m_tables.m_tableCapability, [&](const DSCapability& each) {
                return GameUtil::ToLower(each.CapabilityType) == type &&
                       (group.empty() || GameUtil::ToLower(each.CapabilityGroup) == group);
            });
        };
        if (count("", "increase_offline_time") != 1)
            m_compiler.Refuse(m_tables.m_tableCapability, "there must be exactly one increase_offline_time");
        if (count("facilities", "decrease_upgrade_cost") != 1)
            m_compiler.Refuse(m_tables.m_tableCapability,
                              "there must be exactly one decrease_upgrade_cost of the group facilities");
    }

    // Where one of these fails, a new player is locked in: all is dimmed but a button that can't be pressed.
    void CheckTutorial() {
        const DSFacilities* hole = m_tables.m_tableFacilities.Find(TutorialFacility);
        const DSFacilities_Worker* worker = hole ? m_tables.m_tableFacilities_Worker.Find(hole->InitWorkerID) : nullptr;
        // Without the facility the worker is null as well, so this one check covers both pointers,
        // and all below can use them.
        if (!worker) return m_compiler.Refuse(m_tables.m_tableFacilities, "the tutorial's facility needs a worker");
        const auto refuse = [&](const char* column, std::string why) {
            m_compiler.Refuse(m_tables.m_tableFacilities, hole, column, std::move(why));
        };

        // Replays the tutorial as payments out of one purse, in the order in which they fall due:
        // open the facility, receive its gift, raise it to level 10 and hire out the worker's
        // first rise. The purse starts with what each item has from the initial payments and from
        // the whale.
        std::map<int32_t, BigInt> purse;
        for (const DSItem& item : m_tables.m_tableItem) purse[item.Key()] = Given(item.Key()) + Spouted(item);

        const BigInt price = BigInt::FromText(hole->InitRequiredValue);
        // The price has to be lower than the amount of the same item in the gift: with a price of
        // 100, a gift of 100 is refused and one of 101 passes.
        if (price <= 0 || price >= Gift(*hole, hole->InitRequiredItemID))
            refuse("InitRequiredValue", "must be above 0, or there is no gift, and below what the gift brings");
        // Asked before the gift is added, because the gift can't pay for the facility that brings
        // it. With 150 in the purse, a price of 100 and a gift of 1000, 50 are left and then 1050.
        if (purse[hole->InitRequiredItemID] < price) refuse("InitRequiredValue", "is more than a new player has");
        purse[hole->InitRequiredItemID] -= price;
        for (auto& [item, count] : purse) count += Gift(*hole, item);

        // Runs for the levels 1 to 9, one payment for each step up to level 10. The messages below
        // say "nine levels" and "level 10" in words, so they have to follow a change of
        // LevelAfterTutorial.
        for (int32_t level = 1; level < LevelAfterTutorial; ++level)
            purse[hole->NextLevelRequiredItemID] -=
                GrownCost(hole->NextLevelRequiredBaseValue, FacilityCostGrowth, level);
        // One payment is enough to bring the worker from level 1 to WorkerLevelAfterTutorial,
        // which is 2. It is taken off before either balance is checked, so if the facility and the
        // worker cost the same item, both costs count together.
        purse[worker->NextLevelRequiredItemID] -= BigInt::FromText(worker->NextLevelRequiredBaseValue);
        // Something has to be left of this item, so a balance of exactly 0 is refused, while the
        // worker's item below may be used up.
        if (purse[hole->NextLevelRequiredItemID] <= 0)
            refuse("NextLevelRequiredBaseValue", "nine levels take all that a new player has");
        if (purse[worker->NextLevelRequiredItemID] < 0)
            m_compiler.Refuse(m_tables.m_tableFacilities_Worker, worker, "NextLevelRequiredBaseValue",
                              "is more than a new player has");
        // Any one row for the facility's type with exactly this level will do; a grade at 9 or 11
        // doesn't count.
        if (std::ranges::none_of(
                m_tables.m_tableFacilities_Setting.Find(hole->Type),
                [](const DSFacilities_Setting& each) { return each.ConditionLevel == LevelAfterTutorial; }))
            m_compiler.Refuse(m_tables.m_tableFacilities_Setting, "the tutorial's facility needs a grade at level 10");
    }

    // A guide dims all but the button that it shows. Where that can't be paid for, a new player is locked in.
    void CheckFirstSteps() {
        // The first wishes are as many as there are slots at the start, or fewer if the table is
        // shorter. The keys run from 1, so with 3 slots these are the wishes 1 to 3.
        const size_t wishes = std::min(m_tables.m_tableWhale_Questlist.size(),
                                       static_cast<size_t>(std::atoi(Setting("DefaultQuestSlotSize").c_str())));
        for (const DSWhale_Questlist& wish : m_tables.m_tableWhale_Questlist)
            if (static_cast<size_t>(wish.Key()) <= wishes && !IsFulfilledByTutorial(wish))
                m_compiler.Refuse(m_tables.m_tableWhale_Questlist, &wish, "QuestID",
                                  "the tutorial must fulfil the first wishes: a guide has the player claim one");

        // The first of the skills at level 1 leads to its prices, and the one for its own level 1
        // has to be covered. Only the initial payments count here, not what the whale blows out,
        // which is why the message names Initial_Payment.
        const auto skills = m_tables.m_tableWhale_Level_Setting.Find(1);
        if (!skills.empty())
            for (const DSWhale_Status_Setting& price :
                 m_tables.m_tableWhale_Status_Setting.Find(skills.front().whaleStatusID))
                if (price.Level == 1 && Given(price.UpgradeCostItemID) < price.UpgradeCostItemValue)
                    m_compiler.Refuse(m_tables.m_tableInitial_Payment, "must pay for the first skill of the whale");

        // The types are compared letter for letter here, so another spelling in the table would
        // leave out the check for that facility.
        for (const DSFacilities& facility : m_tables.m_tableFacilities) {
            if (facility.Type == "Hatchery" && !PaysForChild(facility))
                m_compiler.Refuse(m_tables.m_tableFacilities, &facility, "InitRewardPackageID",
                                  "must pay for the first child");
            if (facility.Type == "Restaurant" && !HoldsADish(facility))
                m_compiler.Refuse(m_tables.m_tableFacilities, &facility, "InitRewardPackageID",
                                  "must hold what a dish needs");
        }
    }
    // Answers from the levels that CheckTutorial has paid for: a wish for the fishing hole may ask
    // for level 10 at most, one for its worker for level 2. Any other kind of quest isn't
    // fulfilled, whatever its value.
    bool IsFulfilledByTutorial(const DSWhale_Questlist& wish) const {
        const DSWhale_Quest* goal = m_tables.m_tableWhale_Quest.Find(wish.QuestID);
        if (!goal) return true;  // has been refused already
        if (GameUtil::IsSameWord(goal->Type, "FishingHoleLevelUp")) return wish.Value <= LevelAfterTutorial;
        return GameUtil::IsSameWord(goal->Type, "FishingHoleWorkerLevelUp") && wish.Value <= WorkerLevelAfterTutorial;
    }
    bool PaysForChild(const DSFacilities& hatchery) const {
        // The ratio is in percent: with 300 and a base cost of 200, the factor is 3 and the gift
        // has to hold at least 600 of the item.
        const BigInt factor = std::atoi(Setting("CharacterUnlockRatio").c_str()) / 100;  // one lives there already
        return Gift(hatchery, std::atoi(Setting("CharacterUnlockItemID").c_str())) >=
               factor * std::atoi(Setting("DefaultCharacterUnlockCost").c_str());
    }
    // The stock handed to TimesCookable is the restaurant's gift alone, so what the player may
    // have from elsewhere doesn't count. One recipe that can be cooked once is enough.
    bool HoldsADish(const DSFacilities& restaurant) const {
        return std::ranges::any_of(m_tables.m_tableWhale_Recipe.Rows(), [&](const DSWhale_Recipe& recipe) {
            return TimesCookable(recipe, [&](int32_t item) { return Gift(restaurant, item); }) > 0;
        });
    }
    // Adds up all rows of the package with this item, as one may stand there more than once. A
    // facility without a package, or whose package lacks the item, gives 0.
    BigInt Gift(const DSFacilities& facility, int32_t itemID) const {
        BigInt count;
        for (const DSPackage_Setting& content : m_tables.m_tablePackage_Setting.Find(facility.InitRewardPackageID))
            if (content.ItemID == itemID) count += BigInt::FromText(content.Count);
        return count;
    }
    // Only the rows under "item" count, as the other payments don't hold item IDs in this sense.
    BigInt Given(int32_t itemID) const {
        BigInt count;
        for (const DSInitial_Payment& each : m_tables.m_tableInitial_Payment.Find("item"))
            if (each.ID == itemID) count += BigInt::FromText(each.Value);
        return count;
    }
    // What the whale blows out during the tutorial.
    BigInt Spouted(const DSItem& item) const {
        BigInt count;
        // The heart stands here twice, so its two amounts add up: 30 and 20 make 50. Gold has one
        // amount, and all other items get 0.
        for (const auto& [currency, setting] : {std::pair("heart", "TutorialBlowHoleMaxHeartRewardValue"),
                                                std::pair("heart", "TutorialBlowHoleFountainHeartRewardValue"),
                                                std::pair("gold", "TutorialBlowHoleFountainGoldRewardValue")})
            if (GameUtil::IsSameWord(item.Type, currency)) count += BigInt::FromText(Setting(setting));
        return count;
    }
    // The short form for the game's own settings; those of live events need the one with the
    // table.
    std::string Setting(std::string_view name) const { return Setting(m_tables.m_tableGamesetting, name); }

    TableCompiler& m_compiler;
    const TableDataManager& m_tables;
    // Items already reported by Demand, so that each gets one message however many rules it
    // breaks.
    std::set<int32_t> m_refused;
};
}  // namespace

// The object is made for this call alone, so each run starts with an empty m_refused. The tables
// have to be loaded by then, as the rules look from one into another.
void TableCompiler::CheckGameRules() { GameRules(*this, m_tables).Check(); }
