/*
 * Records short films of the running game and checks the files they leave, the closing of the
 * screen and its effects on the rest of the game. While a film is being handled its private copy
 * lies in one folder, and saving puts copies into the album. The tests list both folders to see
 * what exists at which point. The fixture closes the sample screen first, so that the callback
 * counted belongs to the test's own opening.
 */
#include "photographs/ui_recording.h"

#include "../ui/screen_test.h"
#include "actors/character_manager.h"
#include "engine/files.h"
#include "engine/picture/device.h"
#include "engine/sharing.h"
#include "engine/sound/media.h"
#include "photographs/ui_camera.h"
#include "player/offline_manager.h"

namespace fs = std::filesystem;

namespace {
class UIRecordingTest : public ScreenTest {
protected:
    void SetUp() override {
        if (!Device::IsOpen() && !Device::Open({200, 200}, false, "")) GTEST_SKIP() << "no picture here";
        // Has the shape 9 to 16, as the finished film does: 108 by 192 becomes 720 by 1280.
        Device::SetSize({108, 192});
        ScreenTest::SetUp();
        OpenSample("UIRecording", "");  // signs somebody in
        Play({"back", "until no UIRecording"});
    }

    void Open() {
        Screens().ShowUI<UIRecording>({.m_callback = [this] { ++m_ended; }});
    }
    // Lists one level of a folder under the home directory. The folder has to exist, or the
    // iterator throws.
    static std::vector<fs::path> FilesIn(const fs::path& folder) {
        std::vector<fs::path> files;
        for (const fs::path& file : fs::directory_iterator(Files::Home() / folder)) files.push_back(file);
        return files;
    }

    int m_ended = 0;
};

TEST_F(UIRecordingTest, KeepsTheSameFilmAsOftenAsOneLikes) {
    Open();
    Play({"wait 0.2", "expect RecordingTime \"00:00:00\"", "wait 1.3", "expect RecordingTime \"00:00:01\"",
          "expect no Btn_Save", "tap Btn_StopRecording", "wait 0.5", "tap Btn_Save", "wait 0.5", "tap Btn_Save",
          "wait 0.5"});
    const auto films = FilesIn("Videos/Brinefold");
    // Saving twice makes two files in the album, while a single private copy serves both and goes
    // when the screen closes.
    ASSERT_EQ(films.size(), 2u);
    const auto bytes = Files::ReadPrivate(fs::relative(films[0], Files::Home()).string());
    const auto film = FilmReader::Open(std::make_shared<std::string>(*bytes));
    ASSERT_TRUE(film);
    EXPECT_EQ(film->Size(), glm::ivec2(720, 1280));
    // The waits before the stop add up to 1.5 seconds and the steps between them take a little
    // more.
    EXPECT_NEAR(film->Length(), 1.7, 0.2);

    EXPECT_EQ(FilesIn(PrivateCopies::Folder).size(), 1u);
    Play({"tap Btn_Close2", "until no UIRecording", "back"});
    EXPECT_EQ(m_ended, 1);
    EXPECT_TRUE(FilesIn(PrivateCopies::Folder).empty());
}

TEST_F(UIRecordingTest, AFilmThatCannotBeFinishedIsNotOffered) {
    fs::remove_all(Files::Home() / PrivateCopies::Folder);
    // A file of that name keeps the folder from being made, so the film has no place to go.
    ASSERT_TRUE(Files::WritePrivate(PrivateCopies::Folder, "a file where the folder should be"));
    const Log::Capture log;
    Open();
    Play({"wait 0.5", "tap Btn_StopRecording", "until ToastMsg ~ \"could not be saved\" within 1", "expect no Btn_Save",
          "until no UIRecording within 1"});
    EXPECT_FALSE(Screens().IsScreenLock());
    EXPECT_EQ(m_ended, 1);
    EXPECT_EQ(log.Errors().size(), 1u);
}

// The camera hides the people and then gives way to the recording.
TEST_F(UIRecordingTest, AScreenThatClosesDuringAFilmStaysClosedAndLeavesNobodyHidden) {
    Screens().ShowUI<UICamera>();
    Play({"wait 0.5", "tap Btn_Toggle", "wait 0.3", "tap Btn_Photo", "wait 0.3", "tap Btn_Recording", "wait 0.3",
          "expect UIRecording", "expect no UICamera"});
    // The camera isn't on the screen by now, yet it could return once the film ends. Hiding it
    // here has to prevent that, and the people still have to come back.
    Screens().Hide<UICamera>();
    Play({"wait 0.5", "back", "until no UIRecording", "wait 0.5", "expect no UICamera"});
    EXPECT_TRUE(CharacterManager::Instance().IsShow);
}

TEST_F(UIRecordingTest, WhoeverFilmsIsThere) {
    auto& offline = OfflineManager::Instance();
    offline.Init(Now());
    // One second without input is enough to go offline. Three pass during the film without effect,
    // and two after it suffice.
    offline.OfflineEntryTime = 1;
    Open();
    Pass(3);
    EXPECT_FALSE(offline.OfflineMode);
    Play({"back", "until no UIRecording"});
    Pass(2);
    EXPECT_TRUE(offline.OfflineMode);
}
}  // namespace
