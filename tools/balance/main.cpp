/*
 * Plays sixty days for each of three habits without a screen and weighs the outcome against
 * limits. For each habit, main makes a Life, which goes from visit to visit: it collects what came
 * in meanwhile, then again and again does the first thing that can be done and lets its seconds
 * pass. What is new goes into a list with its times, and the figures of the table are read from
 * that list at the end. Clock and user data are global, so the lives run one after another. The
 * exit status tells whether all limits held.
 */
#include <algorithm>
#include <cmath>
#include <filesystem>
#include <optional>

#include <fmt/core.h>
#include <unistd.h>

#include "common/account/facilities.h"
#include "common/account/new_account.h"
#include "common/account/quests.h"
#include "common/tables/facility_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/whale_rows.h"
#include "common/wire/user_account.h"
#include "data/user_prefs.h"
#include "economy/facilities_logic.h"
#include "economy/item_logic.h"
#include "economy/quest_manager.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/random.h"
#include "kitchen/whale_food_logic.h"
#include "net/server_sync_time.h"
#include "player/capability_rebuild.h"
#include "player/character_container.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/offline_manager.h"
#include "player/quest_container.h"
#include "player/user_data.h"
#include "player/user_population.h"
#include "player/whale_status_contanier.h"

// How three kinds of players fare with the tables as they are, by the rules of the game itself: "brinefold-balance"
// prints what is to hold and what came out, "brinefold-balance diary" also what they have on each day and who or what
// is new. How often they do what takes a hand, and what films, letters and calendars bring, was counted in the lives of
// tests/lives.
namespace {
using CostType = ItemContainer::CostType;

// The visits of a day lie four hours apart and begin at nine, so B comes at 9, 13, 17 and 21
// o'clock, for five minutes each time.
struct Habit {
    char name;
    int visits;  // a day
    double minutes;
};
constexpr Habit Habits[]{{'A', 1, 5}, {'B', 4, 5}, {'C', 1, 60}};
constexpr int32_t FishingHole = 2, Hatchery = 3, Restaurant = 4, Altar = 7;
constexpr double DaySeconds = 86'400;
constexpr int Days = 60, SecondWeek = 8;

// What the tickets of films, calendars and letters hold on each day.
constexpr int32_t HoursInLetters = 8;
// When nothing can be done, two seconds pass before all is tried again. The other three are the
// play time that has to go by before the same thing is tried once more.
constexpr double IdleSeconds = 2, FountainSeconds = 300, AltarSeconds = 65, WishSeconds = 120;
constexpr double WaterInFilms = 1;  // in a minute

// What they do by the way, and how often in a minute. Wishes ask for it.
struct Errand {
    QuestData::QuestType kind;
    double often;
};
// The place of an entry here is also the place of its unfinished part in m_errands.
constexpr Errand Errands[]{{QuestData::QuestType::Harvesting, 15},
                           {QuestData::QuestType::OpenShopRamdombox, 0.6},
                           {QuestData::QuestType::RotationProductBuy, 0.55},
                           {QuestData::QuestType::TicketRedemption, 0.8},
                           {QuestData::QuestType::PlayGift, 0.4},
                           {QuestData::QuestType::CameraQuest, 0.35},
                           {QuestData::QuestType::FoodStuffSell, 0.35},
                           {QuestData::QuestType::WhaleEmotion, 0.2},
                           {QuestData::QuestType::FoodCraft, 0.2},
                           {QuestData::QuestType::GroupPhotosynthesis, 0.14},
                           {QuestData::QuestType::FoodQuestDone, 0.12},
                           {QuestData::QuestType::UnlockParts, 0.1},
                           {QuestData::QuestType::OpenShopRamdomboxPets, 0.03}};

// One player's account from the end of the tutorial on. The constructor fills the global user data
// and sets the clock, and the destructor clears the data again, so no two lives may exist at once.
class Life {
public:
    explicit Life(const Habit& habit) : m_habit(habit), m_begin(DateTime::FromDate(2026, 3, 2, 9, 0)) {
        // The same seed for each life makes a run repeatable.
        Random::Seed(1);  // of what the whale finds to eat
        SetTime(0);
        UserData::Init(m_account);
    }
    ~Life() {
        UserData::Clear();
        UserPrefs::DeletePrefs();
    }
    Life(const Life&) = delete;
    Life& operator=(const Life&) = delete;

    // Days count from 0 here and have to be lived in order, since each visit reckons with the time
    // since the one before. A day has no lessons if, after its last visit, no facility has a
    // worker below the top level.
    void LiveDay(int day) {
        m_hasLetters = true;
        for (int visit = 0; visit < m_habit.visits; ++visit) Visit(day * DaySeconds + visit * 4 * 3600);
        m_daysWithoutLessons += std::ranges::all_of(UserData::UserFacilities->GetAll(), [](const FacilitiesData& each) {
            return !each.Worker || each.Worker->IsMaxLevel();
        });
    }

    // In minutes, of somebody who plays for an hour at a stretch.
    double LongestWait() const {
        // Those with shorter visits get 0, which keeps any limit.
        if (m_habit.minutes < 60) return 0;
        double last = 0, longest = 0;
        // The start and the end of the hour bound the gaps too: news at 300, 900 and 3000 seconds
        // leaves gaps of 300, 600, 2100 and 600, so the answer is 35 minutes.
        for (const News& each : m_news)
            if ((each.kind == News::Building || each.kind == News::Whale || each.kind == News::Land) &&
                each.played <= 3600) {
                longest = std::max(longest, each.played - last);
                last = each.played;
            }
        return std::max(longest, 3600 - last) / 60;
    }
    // Days in a row.
    double LongestBoredom() const {
        double next = 0, longest = 0;  // the first day after the last news
        for (const News& each : m_news) {
            // News on the days 0 and 3 sets next to 1 and then finds 3 - 1 = 2 empty days. More
            // news on the same day gives -1, which max drops.
            const double day = std::floor(each.time / DaySeconds);
            longest = std::max(longest, day - next);
            next = day + 1;
        }
        // The days since the last news count as well, today included.
        return std::max(longest, std::floor(m_time / DaySeconds) + 1 - next);
    }
    // Days from one level of the whale to the next, and to the end.
    double LongestGrowth() const { return LongestBetween({News::Whale}); }
    // Days from one new house, face or piece of land to the next, and to the end.
    double LongestSameness() const { return LongestBetween({News::Building, News::Resident, News::Land}); }
    // Days between two things that the player has never seen, and to the end.
    double LongestKnown() const { return LongestBetween({News::Building, News::Kind, News::Land}); }
    double DaysWithoutLessons() const { return m_daysWithoutLessons; }
    double DayOfLastBuilding() const { return DayOfLast(News::Building); }
    double DayOfLastResident() const { return DayOfLast(News::Resident); }
    double DayOfLastKind() const { return DayOfLast(News::Kind); }
    double LateGrades() const {
        return static_cast<double>(std::ranges::count_if(
            m_news, [](const News& each) { return each.kind == News::Grade && each.time > 30 * DaySeconds; }));
    }
    double EmptyVisits() const { return m_emptyVisits; }

    // The best house's part of the income, and how much faster its next level pays back than that of the worst.
    std::pair<double, double> Balance() const {
        // The slowest begins far above any possible value, so that the first house replaces it.
        double best = 0, all = 0, quickest = 0, slowest = 1e300;
        for (const FacilitiesData& each : UserData::UserFacilities->GetAll()) {
            const double income = each.RegenPerCost(CostType::Gold).ToDouble();
            if (income <= 0) continue;
            best = std::max(best, income);
            // What a level pays back is the gold that it adds, divided by its price: an income of
            // 50, a capability value of 110 and a price of 1000 give 50 * 10 / 100 / 1000 = 0.005.
            // Houses that bring no gold are left out of both figures.
            all += income;
            const double pays =
                income * (each.Data->LevelCapabilityValue - 100) / 100 / each.GetNextRequiredValue().ToDouble();
            quickest = std::max(quickest, pays);
            slowest = std::min(slowest, pays);
        }
        return {best / all, quickest / slowest};
    }
    // Has to be asked on the day itself, since it takes the houses as they stand and only the news
    // of the present day. News without a name is left out here but still counts in the figures.
    std::string Diary() const {
        std::string houses;
        for (const FacilitiesData& each : UserData::UserFacilities->GetAll())
            houses += fmt::format(", {} {}", each.Data->Type, each.Level);
        std::string news;
        for (const News& each : m_news)
            if (!each.name.empty() && std::floor(each.time / DaySeconds) == std::floor(m_time / DaySeconds))
                news += fmt::format("{}{}", news.empty() ? "; new: " : ", ", each.name);
        return fmt::format("whale {}, {} residents, {} wishes{}{}", UserData::Level, UserData::PopulationCount(),
                           UserData::UserQuest->LastQuestIndex(), houses, news);
    }

private:
    // Here time is the clock in seconds since the first visit began, nights included, while played
    // counts only the seconds within visits. Entries are added as things happen, so both only
    // rise, and the figures above rely on that order.
    struct News {
        enum What { Building, Whale, Land, Resident, Kind, Grade } kind;
        double time, played;
        std::string name;
    };

    static WebResponse::UserAccount AfterTutorial() {
        WebResponse::UserAccount account = NewAccount("reckoned", Now());
        account.completedTutorial = true;
        // The new facility is added at the end of the list, where back() finds it to raise its
        // levels.
        AddFacility(account, *TableDataManager::GetData<DSFacilities>(FishingHole));
        ServerParameter::Facilities& hole = account.userFacilities.back();
        hole.facilitiesLevel = 10;
        hole.facilitiesGrade = hole.workerLevel = 2;
        return account;
    }
    static ItemContainer& Purse() { return *UserData::UserInventory; }
    // The rules of the game read the time through Now(), so m_time and the server's clock are
    // moved together, and only here.
    void SetTime(double time) {
        m_time = time;
        ServerSyncTime::Instance().Set(m_begin.AddSeconds(time));
    }
    // Counts from 1, like the printed days: second 0 is on day 1, second 86,400 on day 2.
    static double DayOf(const News& news) { return std::floor(news.time / DaySeconds) + 1; }
    double LongestBetween(std::initializer_list<News::What> kinds) const {
        // The first and the last day bound the gaps: news on the days 5 and 14 leaves gaps of 4, 9
        // and 60 - 14 = 46.
        double last = 1, longest = 0;
        for (const News& each : m_news) {
            if (std::ranges::find(kinds, each.kind) == kinds.end()) continue;
            longest = std::max(longest, DayOf(each) - last);
            last = DayOf(each);
        }
        return std::max(longest, Days - last);
    }
    double DayOfLast(News::What kind) const {
        // Stays 0 if there was no such news at all.
        double day = 0;
        for (const News& each : m_news)
            if (each.kind == kind) day = DayOf(each);
        return day;
    }
    void Note(News::What kind, std::string name = {}) { m_news.push_back({kind, m_time, m_played, std::move(name)}); }

    void Visit(double begin) {
        OfflineManager& away = OfflineManager::Instance();
        // Taken before the clock jumps to the new visit, because the time between the two is what
        // the rewards for being away are reckoned from.
        const DateTime left = Now();
        SetTime(begin);
        away.Calculator(left, Now());
        away.GetRewards(m_hasLetters);  // a film doubles them once a day
        // GetRewards has read the flag before it is cleared here, so the first visit of a day gets
        // the doubling and the letters, and later ones get neither.
        if (std::exchange(m_hasLetters, false)) Redeem(HoursInLetters);
        int bought = 0;
        // Whatever begins before the end is carried through, so a visit may run over: a building
        // begun at second 299 of 300 still takes its 25.
        for (const double end = begin + m_habit.minutes * 60; m_time < end;) {
            const double seconds = Do();
            bought += seconds > 0;
            Pass(seconds > 0 ? seconds : IdleSeconds);
        }
        // A visit is empty if none of the acts succeeded in it, not even a level of a house.
        m_emptyVisits += bought == 0;
    }

    static void Redeem(int32_t hours) {
        // A ticket is worth the income of the moment when it is redeemed: 8 hours are 28,800 times
        // what comes in each second.
        Purse().Increase(Purse().GoldID(), UserData::RegenPerGold * hours * 3600, false);
        Purse().Increase(Purse().HeartID(), UserData::RegenPerHeart * hours * 3600, false);
    }

    void Pass(double seconds) {
        Purse().Increase(Purse().GoldID(), BigInt(UserData::RegenPerGold.ToDouble() * seconds), false);
        // The mean length of a cycle stands for the varying one. At a rate of 2, with 10 residents
        // and a mean of 20 seconds, one heart comes in each second.
        const double cycle =
            (GameSetting::Int("CharacterProductionCycleMin") + GameSetting::Int("CharacterProductionCycleMax")) / 2.0;
        m_hearts += UserData::RegenPerHeart.ToDouble() * UserData::PopulationCount() * seconds / cycle;
        // The purse gets whole hearts, and the rest waits in m_hearts. Without that, steps of 0.4
        // or 2 seconds could lose their part of a heart each time.
        Purse().Increase(Purse().HeartID(), BigInt(std::floor(m_hearts)), false);
        m_hearts -= std::floor(m_hearts);
        SetTime(m_time + seconds);
        m_played += seconds;
        // The altar's time starts anew only if the rule let it happen. After a refusal it is tried
        // again with the next step, and the fountain is treated the same way.
        if (m_played - m_lastAltar > AltarSeconds && UserData::UserFacilities->Has(Altar) &&
            FacilitiesLogic::OnLifeGivingWater())
            m_lastAltar = m_played;
        if (m_played - m_lastFountain > FountainSeconds && FacilitiesLogic::OnFountainShow()) m_lastFountain = m_played;
        // The rule wants a place for what it found, but nothing here reads it.
        const DSWhale_Foodstuff* found = nullptr;
        if (UserData::UserFacilities->Has(Restaurant)) FacilitiesLogic::OnFoodStuff(found);
        if (m_played - m_lastWishes > WishSeconds) RunErrands();
    }

    void RunErrands() {
        // Measured from the last run instead of taken as two minutes, since an act of 40 seconds
        // can carry the time well past them. The exchange starts the next stretch in the same
        // step.
        const double minutes = (m_played - std::exchange(m_lastWishes, m_played)) / 60;
        Purse().Increase(GameSetting::Int("LifeGivingWaterGainItemID"), Whole(m_water, WaterInFilms * minutes), false);
        for (size_t i = 0; i < std::size(Errands); ++i) {
            const int32_t times = Whole(m_errands[i], Errands[i].often * minutes);
            QuestManager::Instance().Count(Errands[i].kind, times);
            // Each redeemed ticket is worth one hour.
            if (Errands[i].kind == QuestData::QuestType::TicketRedemption) Redeem(times);
        }
        // The wishes are brought up to date before they are read. Their counts then go back into
        // the account, because its list is what gets loaded again at the end.
        QuestManager::Instance().Refresh();
        for (ServerParameter::Quest& each : m_account.userQuest) {
            const QuestData& wish = *UserData::UserQuest->Get(each.questID);
            each.count = wish.Count;
            // The mark in the account makes sure that a wish is paid for only once.
            if (each.completed || !wish.IsComplete()) continue;
            each.completed = true;
            Purse().Increase(wish.Data->RewardItemID, wish.Data->RewardItemCount, false);
        }
        // FillQuests is given nothing but the account, so the present level has to be written
        // there first.
        m_account.level = UserData::Level;
        FillQuests(m_account);
        UserData::UserQuest->Load(m_account.userQuest);
    }
    // What has come to a whole number by now.
    static int32_t Whole(double& part, double more) {
        // At 0.35 a minute and two minutes a run, the part grows to 0.7 and gives 0, then to 1.4
        // and gives 1, with 0.4 left for the next time.
        const double whole = std::floor(part += more);
        part -= whole;
        return static_cast<int32_t>(whole);
    }

    // What a player does, the first that can be done first: how long it takes with its show, and after how long they
    // look after it again, as the plays' curious player does.
    struct Act {
        bool (Life::*does)();
        double seconds, rest;
    };
    static constexpr size_t Acts = 8;
    double Do() {
        // The order is the order of preference: what is rare and dear comes first, and a plain
        // level of a house only when nothing else can be done. The index is shared with
        // m_restsUntil.
        static constexpr Act acts[Acts]{{&Life::Build, 25, 0},   {&Life::Grade, 3, 0},   {&Life::GrowWhale, 20, 0},
                                        {&Life::Teach, 10, 60},  {&Life::Cook, 40, 300}, {&Life::Welcome, 12, 90},
                                        {&Life::Train, 15, 120}, {&Life::Raise, 0.4, 0}};
        for (size_t i = 0; i < Acts; ++i) {
            // An act does its work within this call and answers false if it could not, whereupon
            // the next one is tried. Only a success brings a rest.
            if (m_played < m_restsUntil[i] || !(this->*acts[i].does)()) continue;
            // Rests are measured in play time, so none of it passes between visits: who cooks at
            // second 100 of play cooks again at 400 at the earliest.
            m_restsUntil[i] = m_played + acts[i].rest;
            // The incomes are reckoned anew at once, because Pass pays by them for the very
            // seconds that this act takes.
            UserData::BuildCapability();
            return acts[i].seconds;
        }
        return 0;
    }
    bool Build() {
        // Found afresh on each call. As Build comes first and has no rest, Raise sees the price of
        // the same moment. 0 means that there is nothing to save for.
        m_savesFor = 0;
        for (const DSFacilities& row : TableDataManager::TableOf<DSFacilities>()) {
            FacilitiesContainer& built = *UserData::UserFacilities;
            if (built.Has(row.Key()) || row.UnlockLevel > UserData::Level || !built.UnlockConditionsCheck(row.Key()))
                continue;
            // The first row that the rules let through is built, and no more than one in a call.
            if (FacilitiesLogic::OnCreateFacilities(row.Key())) {
                Note(News::Building, row.Title_.Eng);
                return true;
            }
            // Reached only by buildings that are open but could not be built. The cheapest of them
            // is what the player saves for.
            const double price = FacilitiesLogic::GetCreateCost(row).ToDouble();
            if (m_savesFor == 0 || price < m_savesFor) m_savesFor = price;
        }
        return false;
    }
    bool GrowWhale() {
        const DSWhale_Level* price = UserData::UserWhaleStatus->Growth().Price();
        // Without a row for the price there is no further level, and nothing is paid.
        if (!price || !Pay(price->NextLevelRequiredItemID, price->NextLevelRequiredBaseValue)) return false;
        ++UserData::Level;
        Note(News::Whale, fmt::format("whale {}", UserData::Level));
        // A land belongs to the level just reached, so it is looked up after the step. Such a
        // level makes two pieces of news.
        const auto* grown = TableDataManager::GetData<DSWhale_Level>(UserData::Level);
        if (grown && !grown->LandMark.empty()) Note(News::Land, grown->LandMark);
        return true;
    }
    bool Teach() {  // all that there is water for
        bool hasLearned = false;
        // The price goes by the skill's level, so it is asked for again after each upgrade. One
        // skill is raised as far as its prices can be paid, then the next gets what is left.
        for (WhaleStatusData& skill : UserData::UserWhaleStatus->GetAll())
            while (const auto* price = NextSkillPrice(UserData::Level, skill.Key, skill.Level)) {
                if (!Pay(price->UpgradeCostItemID, price->UpgradeCostItemValue)) break;
                skill.OnUpgrade();
                hasLearned = true;
            }
        return hasLearned;
    }
    // Dishes that teach the whale something, served in one go.
    bool Cook() {
        bool hasLearned = false;
        for (const DSWhale_Recipe& recipe : TableDataManager::TableOf<DSWhale_Recipe>()) {
            const DSWhale_Food* dish = RowOf<DSWhale_Food>(recipe.RecipeItemID);
            WhaleStatusData* skill = dish ? UserData::UserWhaleStatus->Get(dish->statusID) : nullptr;
            // A skill at its top is ruled out before Craft is called, so that no dish is made for
            // it. Each recipe is made at most once in a call.
            if (!skill || skill->IsMaxLevel() || !WhaleFoodLogic::Craft(recipe.Key(), 1)) continue;
            // The dish is eaten at once: it leaves the purse and raises its skill in the same
            // step.
            Purse().Decrease(recipe.RecipeItemID, 1);
            skill->OnUpgrade();
            hasLearned = true;
        }
        return hasLearned;
    }
    bool Welcome() {
        // Without room for one more, nothing is looked for and nothing paid.
        if (UserData::PopulationCount() >= UserData::UserPopulation->GetPopulationCount()) return false;
        const DSCharacter* rarest = nullptr;  // as people choose
        int64_t fewest = 0;
        for (const DSCharacter& kind : TableDataManager::TableOf<DSCharacter>()) {
            const auto there = std::ranges::count_if(UserData::UserCharacter->GetAll(), [&](const CharacterData& each) {
                return each.m_characterID == kind.Key();
            });
            // Kinds whose facility is not built, or that have reached their MaxCount, are out. Of
            // the others the one with the fewest wins, and between equals the first in the table,
            // since only a smaller number replaces it.
            if (!UserData::UserFacilities->Has(kind.UnlockFacilitesID) || there >= kind.MaxCount) continue;
            if (!rarest || there < fewest) rarest = &kind, fewest = there;
        }
        // The payment stands last in the condition, so that no hearts are spent if nobody can
        // come.
        if (!rarest || !UserData::UserFacilities->Has(Hatchery) ||
            !Pay(Purse().HeartID(), UserData::GetCharacterCreateCost()))
            return false;
        // The number of those already there makes the key: the third of kind 5 is "5-2". Nobody is
        // taken away during a life, so no key comes twice.
        const std::string key = fmt::format("{}-{}", rarest->Key(), fewest);
        UserData::UserCharacter->Add(CharacterData::Create(key, rarest->Key())).m_characterID = rarest->Key();
        // The first of a kind makes two entries, a resident without a name and a kind with one.
        // Both figures count it, and the diary names it once.
        Note(News::Resident, fewest > 0 ? rarest->Title_.Eng : "");
        if (fewest == 0) Note(News::Kind, fmt::format("the first {}", rarest->Title_.Eng));
        return true;
    }
    // A quarter of the hearts may go to a worker: the others are the whale's.
    bool Train() {
        // If the next level costs 100 hearts, there have to be 400. The search stops with the
        // first worker who is trained, so one call teaches one level.
        return std::ranges::any_of(UserData::UserFacilities->GetAll(), [](const FacilitiesData& each) {
            return each.Worker && !each.Worker->IsMaxLevel() &&
                   each.Worker->GetNextRequiredValue() * 4 <= Purse().GetCount(Purse().HeartID()) &&
                   FacilitiesLogic::OnUpgradeWorker(each.Key);
        });
    }
    bool Grade() {
        for (const FacilitiesData& each : UserData::UserFacilities->GetAll())
            if (each.IsGradeDue() && FacilitiesLogic::OnUpgradeFacilities(each.Key)) {
                // Noted without a name: it breaks the boredom and counts among the late grades but
                // is not in the diary.
                Note(News::Grade);
                return true;
            }
        return false;
    }
    // The golden button: the cheapest level, unless that eats what a new building costs.
    bool Raise() {
        const FacilitiesData* next = nullptr;
        // A facility whose levels cost no item is passed over. Of the others only the cheapest
        // level is considered, and if that one is too dear, nothing is bought.
        for (const FacilitiesData& each : UserData::UserFacilities->GetAll())
            if (each.Data->NextLevelRequiredItemID != 0 &&
                (!next || each.GetNextRequiredValue() < next->GetNextRequiredValue()))
                next = &each;
        // While 900 is being saved for a building, a level at 299 is still bought and one at 300
        // is not.
        return next && (m_savesFor == 0 || next->GetNextRequiredValue().ToDouble() < m_savesFor / 3) &&
               FacilitiesLogic::OnUpgradeFacilities(next->Key);
    }
    static bool Pay(int32_t itemID, const BigInt& price) {
        return Purse().Have(itemID, price) && ItemLogic::Decrease(itemID, price);
    }

    // Members are made in the order given here, so the capture is already there while the account
    // is being made, and it outlasts the others.
    const Log::Capture m_quiet;
    const Habit& m_habit;
    const DateTime m_begin;
    WebResponse::UserAccount m_account = AfterTutorial();
    std::array<double, Acts> m_restsUntil{};
    std::array<double, std::size(Errands)> m_errands{};
    bool m_hasLetters = false;
    // The clock m_time jumps from visit to visit, while m_played grows only in Pass. The "last"
    // times are all in play time.
    double m_time = 0, m_played = 0, m_hearts = 0, m_water = 0, m_lastAltar = 0, m_lastFountain = 0, m_lastWishes = 0,
           m_savesFor = 0;
    int m_emptyVisits = 0, m_daysWithoutLessons = 0;
    std::vector<News> m_news;
};

// A row of the table: what came out for each player, and the most that it may be, if there is such a limit.
struct Row {
    std::string goal;
    std::optional<double> most = {};
    std::vector<double> found = {};
};
bool Print(const Row& row) {
    fmt::print("{:66}{:>5}", row.goal, row.most ? fmt::format("{:g}", *row.most) : "");
    bool holds = true;
    for (const double each : row.found) {
        // A value equal to the limit still holds. The comparison takes the exact number and the
        // print a rounded one, so 6.04 against 6 appears as 6.0 with a mark.
        const bool isMissed = row.most && each > *row.most;
        fmt::print("{:8.1f}{}", each, isMissed ? '!' : ' ');
        holds &= !isMissed;
    }
    fmt::print("\n");
    return holds;
}
}  // namespace

int main(int count, char**) {
    // The process number keeps runs at the same time out of each other's files. The home is set
    // before the tables are loaded and before any life saves something, and it is removed at the
    // end.
    const auto home = std::filesystem::temp_directory_path() / fmt::format("brinefold-balance-{}", getpid());
    Files::SetHome(home);
    TableDataManager::Instance().Load();
    const bool writesDiary = count > 1;  // with any word
    // These have to stand in the same order as the values in found below, since the two are
    // matched by their index alone. Rows without a limit only inform.
    Row rows[]{{"minutes without a building or a level of the whale, hour 1", 6},
               {"days in a row without anything new", 1},
               {"days between two levels of the whale", 9},
               {"days between two new houses, residents or lands", 9},
               {"days between two new houses, kinds of residents or lands", 44},
               {"visits without anything to buy", 0},
               {"days on which no worker has a level left to learn", 0},
               {"the best house's part of the income from the second week on, in %", 20},
               {"times that its next level pays back faster than the worst house's", 3},
               {"last building, on day"},
               {"last resident, on day"},
               {"last new kind of residents, on day"},
               {"residents on day 60"},
               {"whale on day 60"},
               {"grades in the last 30 days"}};
    std::string header = fmt::format("{:66}{:>5}", "", "most");
    for (const Habit& habit : Habits) {
        // Eight places and a space, as wide as a number and its mark in Print.
        header += fmt::format("{:>8} ", habit.name);
        Life life(habit);
        double share = 0, ratio = 0;
        for (int day = 1; day <= Days; ++day) {
            life.LiveDay(day - 1);
            if (writesDiary) fmt::print("{} on day {}: {}\n", habit.name, day, life.Diary());
            // The first seven days are lived but not weighed. From day 8 on the worst day decides
            // both figures.
            if (day < SecondWeek) continue;
            const auto [bestShare, bestRatio] = life.Balance();
            share = std::max(share, bestShare * 100);
            ratio = std::max(ratio, bestRatio);
        }
        // Read while the life still exists, because its destructor clears the user data that the
        // residents and the whale's level come from.
        const double found[]{life.LongestWait(),
                             life.LongestBoredom(),
                             life.LongestGrowth(),
                             life.LongestSameness(),
                             life.LongestKnown(),
                             life.EmptyVisits(),
                             life.DaysWithoutLessons(),
                             share,
                             ratio,
                             life.DayOfLastBuilding(),
                             life.DayOfLastResident(),
                             life.DayOfLastKind(),
                             1.0 * UserData::PopulationCount(),
                             1.0 * UserData::Level,
                             life.LateGrades()};
        for (size_t i = 0; i < std::size(rows); ++i) rows[i].found.push_back(found[i]);
    }
    fmt::print("{}\n", header);
    bool holds = true;
    // Print is called for each row even after one has failed, since "&=" does not cut the
    // evaluation short as "&&" would.
    for (const Row& row : rows) holds &= Print(row);
    std::filesystem::remove_all(home);
    return holds ? EXIT_SUCCESS : EXIT_FAILURE;
}
