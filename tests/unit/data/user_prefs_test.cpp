/*
 * Saves a player's preferences, reopens them and looks at what survived, also after the file was
 * cut, altered, lost or blocked. Sections are JSON texts inside an outer JSON of keys and values,
 * which is turned into base64 and then zipped; some tests peel these layers off to change a
 * detail. Beside the file stand its companions: ".new" while writing, ".before" for the previous
 * state and ".aside-1" onwards for damaged ones. The store is static, so the fixture opens ann's
 * anew for each test.
 */
#include "data/user_prefs.h"

#include <gmock/gmock.h>

#include "engine/encoding.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/world.h"
#include "ui/game_notification_manager.h"

namespace {
// Both fields have defaults, so zero trees tell a section that was not loaded from one that was.
struct Garden {
    std::string m_name;
    int32_t m_trees = 0;
    FIELDS(m_name, m_trees)
};

class UserPrefsTest : public testing::Test {
protected:
    UserPrefsTest() { UserPrefs::Init("ann"); }

    // Init writes what is still pending before it reads, so a test needs no Flush ahead of this.
    void Reopen() { UserPrefs::Init("ann"); }
    // The file must exist by now, as the result is used unchecked; most callers flush first.
    std::string ReadFile() { return *Files::ReadPrivate(File); }

    // As if there had never been another one.
    void LeaveOnly(const std::string& bytes) {
        // Deleting first also drops pending changes, which the next Init would otherwise write
        // over these bytes. Files put aside earlier remain.
        UserPrefs::DeletePrefs();
        Files::WritePrivate(File, bytes);
    }

    static constexpr const char* File = "player/ann/player.dat";
};

TEST_F(UserPrefsTest, KeepsSectionsAndValuesOverARestart) {
    UserPrefs::SavePref("Garden", Garden{"Mørk \"bay\" 🐋", 3}, 1);
    UserPrefs::SetBool("seen", true);
    UserPrefs::SetFloat("ratio", 0.1f);
    UserPrefs::SetArray("ids", std::vector<int32_t>{4, 5});
    Reopen();
    EXPECT_EQ(UserPrefs::LoadPref<Garden>("Garden", 1).m_name, "Mørk \"bay\" 🐋");
    EXPECT_EQ(UserPrefs::LoadPref<Garden>("Garden", 2).m_trees, 0) << "of another version";
    // Loading trims blanks around a key, but HasKey takes it literally. The load with version 2
    // just above has not touched the stored section either.
    EXPECT_EQ(UserPrefs::LoadPref<Garden>(" Garden\t", 1).m_trees, 3);
    EXPECT_FALSE(UserPrefs::HasKey(" Garden"));
    EXPECT_TRUE(UserPrefs::GetBool("seen", false));
    // Compared exactly: the text in the file must carry enough digits to give back the same float.
    EXPECT_EQ(UserPrefs::GetFloat("ratio", 0), 0.1f);
    EXPECT_THAT(UserPrefs::GetArray<int32_t>("ids"), testing::ElementsAre(4, 5));

    Log::Capture log;
    EXPECT_THAT(UserPrefs::GetArray<Garden>("seen"), testing::IsEmpty());
    EXPECT_THAT(log.Infos(), testing::Contains(testing::StartsWith("seen is no list of Garden: ")));
    EXPECT_FALSE(UserPrefs::HasKey("seen")) << "what is no list was removed";
}

TEST_F(UserPrefsTest, WritesTheLayersThatOtherReadersExpect) {
    UserPrefs::Flush();
    // From the outside in: zip, then base64, then JSON. The sections appear as strings within it,
    // hence the escaped quotes below.
    const auto json = Encoding::FromBase64(*Encoding::Unzip(ReadFile()));
    EXPECT_TRUE(json->starts_with(R"({"keys":["common_prefs"],"values":["{\"m_ver\":1,\"m_type\":\"CommonPrefs\",)"))
        << *json;
}

TEST_F(UserPrefsTest, ADamagedSectionStartsAnewAndTheOthersStay) {
    UserPrefs::SavePref("Garden", Garden{"ann's", 3}, 1);
    UserPrefs::SavePref("Pond", Garden{"pond", 4}, 1);
    UserPrefs::Flush();
    std::string json = *Encoding::FromBase64(*Encoding::Unzip(ReadFile()));
    // The new name is as long as the old and the JSON stays well formed, so parsing alone would
    // accept it. That the section is dropped shows that its content is checked, and for each
    // section separately.
    json.replace(json.find("ann's"), 3, "bob");
    Files::WritePrivate(File, Encoding::Zip(Encoding::ToBase64(json)));
    Reopen();
    EXPECT_EQ(UserPrefs::LoadPref<Garden>("Garden", 1).m_trees, 0);
    EXPECT_EQ(UserPrefs::LoadPref<Garden>("Pond", 1).m_trees, 4);
}

TEST_F(UserPrefsTest, ADamagedFileIsPutAsideAndItsReadableSectionsStay) {
    for (int i = 0; i < 50; ++i) UserPrefs::SavePref("Garden" + std::to_string(i), Garden{"g", i}, 1);
    UserPrefs::Flush();
    const std::string whole = ReadFile();
    // Losing the last tenth costs the sections saved last. They lie in the order of saving: sorted
    // by name, Garden49 would come before Garden5 and outlive it.
    LeaveOnly(whole.substr(0, whole.size() * 9 / 10));
    Log::Capture log;
    Reopen();
    EXPECT_EQ(UserPrefs::LoadPref<Garden>("Garden5", 1).m_trees, 5);
    EXPECT_EQ(UserPrefs::LoadPref<Garden>("Garden49", 1).m_trees, 0);
    EXPECT_EQ(log.Errors().size(), 1u);
    EXPECT_TRUE(Files::ReadPrivate(std::string(File) + ".aside-1"));

    LeaveOnly("no save file at all");
    // Nothing can be recovered here, so the store starts with its own section alone, and the bad
    // file gets the next free number.
    Reopen();
    EXPECT_TRUE(UserPrefs::HasKey("common_prefs"));
    EXPECT_FALSE(UserPrefs::HasKey("Garden5"));
    EXPECT_EQ(Files::ReadPrivate(std::string(File) + ".aside-2"), "no save file at all") << "the first one stays, too";
}

TEST_F(UserPrefsTest, TheFileFromBeforeStepsInForADamagedOrLostOne) {
    // Three flushes leave 3 trees in the file and 2 in the one from before, so the number loaded
    // tells which of them was read.
    for (int trees = 1; trees <= 3; ++trees) {
        UserPrefs::SavePref("Garden", Garden{"ann's", trees}, 1);
        UserPrefs::Flush();
    }
    std::string bytes = ReadFile();
    bytes[bytes.size() / 2] ^= 1;
    Files::WritePrivate(File, bytes);
    const Log::Capture quiet;
    Reopen();
    EXPECT_EQ(UserPrefs::LoadPref<Garden>("Garden", 1).m_trees, 2);

    // The damaged one has taken the place of none that is sound.
    Files::WritePrivate(File, bytes);
    // Had the first repair moved the damaged file to ".before", this second round would find no
    // good copy and load 0.
    Reopen();
    EXPECT_EQ(UserPrefs::LoadPref<Garden>("Garden", 1).m_trees, 2);
    Files::RemovePrivate(File);
    Reopen();
    EXPECT_EQ(UserPrefs::LoadPref<Garden>("Garden", 1).m_trees, 2);
}

TEST_F(UserPrefsTest, SurplusValuesAreIgnored) {
    UserPrefs::SavePref("Garden", Garden{"ann's", 3}, 1);
    UserPrefs::Flush();
    std::string json = *Encoding::FromBase64(*Encoding::Unzip(ReadFile()));
    // The last bracket closes the list of values, so the two extra ones have no keys to go with
    // them.
    json.insert(json.rfind(']'), R"(,"{}","{}")");
    // The second variant no longer parses as JSON, which sends it through the recovery of damaged
    // files; that has to ignore the surplus, too.
    for (const std::string& file : {json, json + "damaged"}) {
        LeaveOnly(Encoding::Zip(Encoding::ToBase64(file)));
        const Log::Capture quiet;
        Reopen();
        EXPECT_EQ(UserPrefs::LoadPref<Garden>("Garden", 1).m_trees, 3);
    }
}

TEST_F(UserPrefsTest, KeepsWhatADiskRefusesUntilItTakesIt) {
    UserPrefs::Flush();
    // New content goes to ".new" first. A directory of that name makes this step fail, whatever
    // the rights of the user running the test.
    const auto obstacle = Files::Home() / (std::string(File) + ".new");
    std::filesystem::create_directory(obstacle);
    const Log::Capture quiet;
    UserPrefs::SetInt("a", 1);
    Reopen();
    // Init could not write the pending value, so it must keep it in memory rather than read the
    // older file over it.
    EXPECT_EQ(UserPrefs::GetInt("a", 0), 1);
    std::filesystem::remove(obstacle);
    EXPECT_TRUE(UserPrefs::Flush());
    Reopen();
    EXPECT_EQ(UserPrefs::GetInt("a", 0), 1);
}

TEST_F(UserPrefsTest, TellsOnceThatTheDiskIsFull) {
    const Log::Capture quiet;
    const auto obstacle = Files::Home() / (std::string(File) + ".new");
    // One frame lasts a second here, and each brings a change, so there is something to write
    // throughout. The result counts the messages present at the end, not those ever shown.
    const auto messagesAfter = [&](int seconds) {
        for (int i = 0; i < seconds; ++i) {
            UserPrefs::SetInt("a", UserPrefs::GetInt("a", 0) + 1);
            World::Frame(1);
        }
        return GameNotificationManager::Instance().FindAll(NotificationType::Basic).size();
    };
    const auto before = [] { return Files::ReadPrivate(std::string(File) + ".before"); };
    messagesAfter(20);
    const auto copy = before();
    // With something inside, the directory can't be removed or replaced as an empty one could.
    std::filesystem::create_directories(obstacle / "x");
    EXPECT_EQ(messagesAfter(700), 1);
    // A refused write must not move the current file to ".before", or one of the two good copies
    // would be gone.
    EXPECT_EQ(before(), copy) << "there are still two";
    std::filesystem::remove_all(obstacle);
    EXPECT_EQ(messagesAfter(20), 0);
    EXPECT_EQ(UserPrefs::GetUserPrefs(), ReadFile());
    std::filesystem::create_directories(obstacle / "x");
    EXPECT_EQ(messagesAfter(20), 0) << "so soon it is no news";
    std::filesystem::remove_all(obstacle);
    // After 700 seconds of successful writes a refusal is news again; after the 20 seconds above
    // it was not.
    messagesAfter(700);
    std::filesystem::create_directories(obstacle / "x");
    EXPECT_EQ(messagesAfter(20), 1);
}

TEST_F(UserPrefsTest, TheFileFromBeforeStepsInForOneThatCantBeReadNow) {
    for (int trees = 1; trees <= 2; ++trees) {
        UserPrefs::SavePref("Garden", Garden{"ann's", trees}, 1);
        UserPrefs::Flush();
    }
    const auto file = Files::Home() / File;
    std::filesystem::remove(file);
    // The target is the link's own name in the same directory, so opening it fails although the
    // entry exists.
    std::filesystem::create_symlink(file.filename(), file);  // leads to itself
    // The file from before can still be read, so the player as a whole counts as readable.
    EXPECT_FALSE(UserPrefs::IsUnreadable("ann"));
    const Log::Capture quiet;
    Reopen();
    EXPECT_EQ(UserPrefs::LoadPref<Garden>("Garden", 1).m_trees, 1);
    EXPECT_TRUE(std::filesystem::is_symlink(file.string() + ".aside-1"));
    EXPECT_TRUE(Files::ReadPrivate(File));
}

TEST_F(UserPrefsTest, AFileThatCantBeReadNowIsLeftAlone) {
    const auto file = Files::Home() / File;
    UserPrefs::DeletePrefs();
    std::filesystem::create_symlink(file.filename(), file);  // leads to itself
    // DeletePrefs took the file from before as well, so nothing can step in and the entry must
    // stay where it is.
    EXPECT_TRUE(UserPrefs::IsUnreadable("ann"));
    Log::Capture log;
    Reopen();
    UserPrefs::SetInt("a", 1);
    UserPrefs::Flush();
    EXPECT_TRUE(std::filesystem::is_symlink(file));
    // The value lives in memory only. Opening, changing and flushing together report a single
    // error.
    EXPECT_EQ(UserPrefs::GetInt("a", 0), 1);
    EXPECT_EQ(log.Errors().size(), 1u);
    UserPrefs::DeletePrefs();
    EXPECT_FALSE(UserPrefs::IsInit());
    EXPECT_FALSE(UserPrefs::HasKey("a"));
}

TEST_F(UserPrefsTest, WritesOnceForManyChangesAndDropsWhatWasDeleted) {
    UserPrefs::Flush();
    const std::string before = ReadFile();
    UserPrefs::SetInt("a", 1);
    EXPECT_EQ(ReadFile(), before);
    UserPrefs::Init("bob");  // what was pending for ann is written first
    EXPECT_FALSE(UserPrefs::HasKey("a"));
    Reopen();
    EXPECT_EQ(UserPrefs::GetInt("a", 0), 1);

    UserPrefs::SetInt("a", 2);
    UserPrefs::DeletePrefs();
    // There is nothing left to write, which counts as success and must not bring the file back.
    EXPECT_TRUE(UserPrefs::Flush());
    EXPECT_FALSE(Files::ReadPrivate(File));
}

TEST_F(UserPrefsTest, WritesEveryFewSecondsWhatHasChanged) {
    int spent = 0;
    // The amount spent reaches the store through this callback alone, so a changed file shows that
    // it was called before the write.
    UserPrefs::Collect = [&] { UserPrefs::SavePref("Garden", Garden{"gold", spent}, 1); };
    const auto writesDuring = [&](int frames, bool isSpending) {
        int writes = 0;
        std::string before = ReadFile();
        for (int i = 0; i < frames; ++i) {
            spent += isSpending;
            World::Frame(1 / 30.0);
            // exchange returns the old bytes while the new ones move into "before". Writes are
            // seen as changed content, so two within a frame count as one.
            writes += std::exchange(before, ReadFile()) != before;
        }
        return writes;
    };
    // 310 frames are a little over 10 seconds, room for two writes about 5 seconds apart.
    EXPECT_EQ(writesDuring(310, true), 2);
    // Lets the last spending reach the file, so that the next 300 frames start with nothing
    // pending.
    writesDuring(150, false);
    EXPECT_EQ(writesDuring(300, false), 0);
    ++spent;
    UserPrefs::SaveSoon();
    EXPECT_EQ(writesDuring(1, false), 1);
}
}  // namespace
