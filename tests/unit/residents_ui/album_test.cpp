/*
 * Checks the album of residents: how it sorts and filters its list, how many bookmarks it takes,
 * which presents it shows and whether its texts fit. SetUp fills UserData from an account, and the
 * tests that need other people call UserData::Init again before they open the album. After that
 * they tap its buttons or call its methods, and read the names or the count of rows from the list.
 * Sorting, tab and filter are kept by the album between taps, so the order of the taps matters
 * within a test.
 */
#include "../ui/screen_test.h"
#include "../ui/text_fit.h"

#include "common/account/affection.h"
#include "common/account/new_account.h"
#include "common/tables/facility_rows.h"
#include "common/wire/user_account.h"
#include "engine/interface/recycling_list.h"
#include "player/character_container.h"
#include "player/child_container.h"
#include "player/user_data.h"
#include "residents_ui/ui_character_book_mark_popup.h"

using testing::IsEmpty;

namespace {
// Three residents, and two children, the second of whom is only passing by.
class AlbumTest : public ScreenTest {
protected:
    // The affections of 40, 90 and 10 put Bob, Ada and Cid in an order that is neither that of
    // their names nor its reverse. The passing child is added after Init, since it is no part of
    // the account.
    void SetUp() override {
        ScreenTest::SetUp();
        WebResponse::UserAccount account = NewAccountAfterTutorial("ann", Now());
        account.userCharacter = {{.uid = "a", .nickName = "Ada", .characterID = 1001, .affection = 40},
                                 {.uid = "b", .nickName = "Bob", .characterID = 1001, .affection = 90},
                                 {.uid = "c", .nickName = "Cid", .characterID = 1001, .affection = 10}};
        account.userChildren = {
            {.uid = "d", .nickName = "Dot", .characterID = 1001, .remainTime = DateTime::Max().ToText()}};
        UserData::Init(account);
        UserData::UserChildren->Add(ChildData::CreateDummy());
    }
    static UICharacterBookMarkPopup& Open(bool disableTabs = false) {
        auto& album = *Screens().ShowUI<UICharacterBookMarkPopup>({.m_disableTabs = disableTabs});
        Pass(0.5f);
        return album;
    }
    // The names in the list, which has no row without one.
    static std::string Names(UICharacterBookMarkPopup& album) {
        // Each name is followed by a space, the last one too, and the expected texts are written
        // likewise. ItemAt gives nothing for a row that is scrolled out of sight, so this suits
        // only a list short enough to be seen whole.
        const auto& list = *album.GetInChildren<RecyclingList>(true);
        std::string names;
        for (int i = 0; i < list.Count(); ++i)
            names += Interface::TextOf(Ref(list.ItemAt(i))->Find("NickNameText")) + " ";
        return names;
    }
    // Goes through m_hand itself, so that a tap that fails names its button even when it comes
    // from a loop.
    void Tap(const std::string& button) {
        const PlayResult result = m_hand.Do("tap " + button);
        EXPECT_TRUE(result.held) << button << ": " << result.found;
        Pass(0.3f);
    }
};

TEST_F(AlbumTest, SortsResidentsBothWaysAndKeepsChildrenBehindThem) {
    // Ada gets one part, Bob two and Cid none, so the order by parts agrees with that by
    // affection. Only Cid has a bookmark.
    UserData::UserCharacter->Get("a")->m_inventory = {2012001};
    UserData::UserCharacter->Get("b")->m_inventory = {2012002, 2022002};
    UserData::UserCharacter->Get("c")->m_bookmark = true;
    UICharacterBookMarkPopup& album = Open();
    EXPECT_EQ(Names(album), "Bob Ada Cid Dot ");
    // The rows build on each other. The first tap turns the order round, and Tab_Parts keeps it
    // that way: none, one, two. The next tap turns it back, and under Tab_Favorite the bookmarked
    // Cid leads. Dot, a child, stays last in every row.
    const struct {
        const char* button;
        const char* names;
    } taps[] = {
        {"Btn_SortOrder", "Cid Ada Bob Dot "}, {"Tab_Parts", "Cid Ada Bob Dot "}, {"Btn_SortOrder", "Bob Ada Cid Dot "},
        {"Tab_Favorite", "Cid Ada Bob Dot "},  {"Tab_New", "Ada Bob Cid Dot "},   {"Btn_SortOrder", "Cid Bob Ada Dot "},
    };
    for (const auto& each : taps) {
        Tap(each.button);
        EXPECT_EQ(Names(album), each.names) << each.button;
    }
}

TEST_F(AlbumTest, AnotherOrderBeginsAtItsTop) {
    // Four rows would not be enough to scroll the first one out of sight.
    UserData::Init(NewAccountAfterTutorial("ann", Now()));  // with eight residents
    const auto& list = *Open().GetInChildren<RecyclingList>(true);
    for (const char* order : {"Tab_New", "Btn_SortOrder"}) {
        Play({"drag 540 500 0 700 0.3", "wait 1"});
        // The first row is gone once the list has been dragged away from it. That it is there
        // again after the tap shows that the list went back to its top.
        EXPECT_FALSE(list.ItemAt(0));
        Tap(order);
        EXPECT_TRUE(list.ItemAt(0)) << order;
    }
}

// More of them, set elsewhere, can be taken away one by one.
TEST_F(AlbumTest, TakesOneBookmarkFewerThanTheSettingSays) {
    WebResponse::UserAccount account = NewAccountAfterTutorial("ann", Now());  // with eight residents
    UserData::Init(account);
    UICharacterBookMarkPopup& album = Open();
    const auto count = [] {
        return std::ranges::count_if(UserData::UserCharacter->GetAll(),
                                     [](const auto& each) { return each.m_bookmark; });
    };
    // SetMark is tried on all eight residents. Seven get their bookmark and the last is refused.
    for (const std::string& key : UserData::UserCharacter->GetKeys()) album.SetMark(key);
    EXPECT_EQ(count(), 7);
    // Setting the marks directly gets past the limit and gives eight. The first SetMark must then
    // take one away though there are too many, and the second must be refused, because seven is
    // already full.
    for (CharacterData& each : UserData::UserCharacter->GetAll()) each.m_bookmark = true;
    album.OnSelectMode(UICharacterBookMarkPopup::ListMode::Normal);
    const std::string first = *UserData::UserCharacter->GetKeys().begin();
    album.SetMark(first);
    EXPECT_EQ(count(), 7);
    album.SetMark(first);
    EXPECT_EQ(count(), 7) << "it is full again";
}

TEST_F(AlbumTest, ShowsOnlyResidentsToWhomLooksForFavourites) {
    UICharacterBookMarkPopup& album = Open(true);
    Play({"expect no Tab_Worker", "expect no Tab_Special", "expect Tab_Normal"});
    // The mode is asked for directly, as the tabs for it are hidden, and must change nothing. Only
    // the length of the names is compared, so any order of the four will do.
    album.OnSelectMode(UICharacterBookMarkPopup::ListMode::Special);
    EXPECT_EQ(Names(album).size(), std::string("Ada Bob Cid Dot ").size());
}

// Each place shows its next one.
TEST_F(AlbumTest, TurnsToTheNextFivePresentsWhenAllAreTaken) {
    WebResponse::UserAccount account = NewAccountAfterTutorial("ann", Now());
    // So much affection reaches the levels for the later presents too, which the second half needs
    // to see the sixth one active.
    for (ServerParameter::Character& each : account.userCharacter) each.affection = 100'000;
    UserData::Init(account);
    const int32_t levels = UserData::UserCharacter->TotalAffectionLevel();
    // The numbers of the presents already taken, in no order. The fourth is missing, so it can be
    // taken while the first is marked as done.
    UserData::UserRewardedAffection = {5, 3, 1, 2};
    UICharacterBookMarkPopup& album = Open();
    Play({fmt::format("expect TotalAffection \"{}\"", levels).c_str(), "expect Present1/On", "expect Present4/Active",
          fmt::format("expect Present1/AffectionCount \"{}\"", LevelsForReward(1)).c_str()});
    // With the fourth taken, 1 to 5 are complete and the five places go on to 6 to 10: Present1
    // now stands for the sixth and Present5 for the tenth.
    UserData::UserRewardedAffection.push_back(4);
    album.OnRefresh();
    Play({"expect Present1/Active", "expect no Present1/On",
          fmt::format("expect Present1/AffectionCount \"{}\"", LevelsForReward(6)).c_str(),
          fmt::format("expect Present5/AffectionCount \"{}\"", LevelsForReward(10)).c_str()});
}

// The fishing hole and the restaurant have their workers; nobody is a guest yet.
TEST_F(AlbumTest, ShowsWhoIsMissingBelowALabel) {
    Open();
    const auto& facilities = TableDataManager::TableOf<DSFacilities>();
    const auto workers = std::ranges::count_if(facilities, [](const auto& each) { return each.InitWorkerID != 0; });
    // Each group has a label as a row of its own. All workers and two labels make workers + 2, the
    // two who are here and their label make 3, and the rest with theirs make workers - 2 + 1. A
    // group with nobody in it has no label either, hence the 0 at the end.
    const struct {
        const char* button;
        int64_t rows;
    } taps[] = {{"Tab_Worker", workers + 2},
                {"Tab_Possession", 3},
                {"Tab_NotPossessed", workers - 1},
                {"Tab_Special", 6},
                {"Tab_Possession", 0}};
    for (const auto& each : taps) {
        Tap(each.button);
        Play({fmt::format("expect List count {}", each.rows).c_str()});
    }
    Play({"expect ShortcutText \"No visitors yet. The shop invites them.\"", "expect no EmptyText"});
}

TEST_F(AlbumTest, SaysThatAllAreHereToWhomLooksForThoseStillToCome) {
    WebResponse::UserAccount account = NewAccountAfterTutorial("ann", Now());
    account.userFacilities.clear();
    // With every facility and every special guest in the account, nobody is left for
    // Tab_NotPossessed to show.
    for (const auto& each : TableDataManager::TableOf<DSFacilities>())
        account.userFacilities.push_back({each.Key(), 1, 1, 1});
    for (const auto& each : TableDataManager::TableOf<DSSpecial>())
        account.userSpecial.push_back({each.Key(), Now().ToText(), DateTime::Max().ToText()});
    UserData::Init(account);
    Open();
    // The text for an empty list stands in a different label on each of the two tabs. In the
    // second round neither may show at first, so changing the tab has to drop the filter chosen in
    // the first.
    for (const auto& [tab, text] : {std::pair("Tab_Worker", "EmptyText"), {"Tab_Special", "ShortcutText"}}) {
        Tap(tab);
        Play({"expect no EmptyText", "expect no ShortcutText"});
        Tap("Tab_NotPossessed");
        Play({fmt::format("expect {} \"All here!\"", text).c_str()});
    }
}

TEST_F(AlbumTest, HasRoomForItsTextsInEveryLanguage) {
    // The first language type, 0, is left out, and Count is only the end of the list.
    for (int language = 1; language < static_cast<int>(Language::Count); ++language) {
        Localization::SetLanguageType(Language{language});
        const TextFit::Columns columns;
        for (const char* tab : {"Tab_Worker", "Tab_Special"}) {
            SCOPED_TRACE(fmt::format("{} in {}", tab, Localization::KITLanguageType()));
            // The album is opened afresh for each tab, so no filled-in text from the one before is
            // left to be measured. A moment has to pass after the filling before the faults are
            // counted.
            World::Reset();
            Open();
            Tap(tab);
            columns.FillWithWidest();
            Pass(0.1f);
            EXPECT_THAT(TextFit::Faults(), IsEmpty());
        }
    }
}
}  // namespace
