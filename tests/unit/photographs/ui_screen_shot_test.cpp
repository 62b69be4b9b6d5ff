/*
 * Exercises the screen that shows a fresh photograph: putting stickers on it, saving it to the
 * album and sharing it. The photograph is a single colour, so whatever differs in a saved file was
 * drawn on top, and its position tells what it was. Scripts do the tapping, while a replaced
 * Sharing records what would be handed to other applications. Failures to save are brought about
 * by files standing where folders should be, or by a disk with little room. The fixture opens the
 * screen anew for each test and counts how often it reports being closed.
 */
#include "photographs/ui_screen_shot.h"

#include "../ui/screen_test.h"
#include "engine/files.h"
#include "engine/full_disk.h"
#include "engine/gallery.h"
#include "engine/input.h"
#include "engine/interface/rect.h"
#include "engine/picture/device.h"
#include "engine/picture/pixels.h"
#include "engine/picture/texture.h"
#include "engine/sharing.h"
#include "photographs/ui_camera_quest.h"
#include "photographs/ui_sticker_editor.h"

namespace {
namespace fs = std::filesystem;
// Drawn looks for exact equality with this colour, so it works on pictures that were saved without
// loss.
constexpr glm::u8vec4 Sea{0, 128, 255, 255};

// A photograph of nothing but the sea.
class UIScreenShotTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        if (!Device::IsOpen() && !Device::Open({270, 480}, false, "")) GTEST_SKIP() << "no picture here";
        Device::SetSize({270, 480});
        OpenSample("UICamera", "");  // signs somebody in
        Show();
    }

    // Tests call this again after hiding the screen, to see how it opens under other conditions.
    // The picture has the shape of the window, 9 to 16.
    void Show() {
        Screens().ShowUI<UIScreenShot>(
            {.m_screenShot = std::make_shared<Texture>(Pixels{{27, 48}, std::vector<glm::u8vec4>(27 * 48, Sea)}),
             .m_callback = [this] { ++m_closed; }});
        Pass(0.5f);
    }

    // Leaves the new sticker selected with its tools open. Tests that need the menu have to finish
    // the sticker first.
    void PlaceSticker() { Play({"tap Btn_Sticker", "wait 0.5", "tap Stickers/Sticker#2", "wait 0.5"}); }
    // Gives places in the units of the scripts, which are 1080 wide: the window is 270 wide, hence
    // the factor of 4.
    static std::vector<glm::vec2> StickerPlaces() {
        std::vector<glm::vec2> places;
        for (const UIStickerEditor* each : Scenes::FindAll<UIStickerEditor>())
            places.push_back(*Interface::PlaceOf(*each->Owner()->Find("Sticker")) * 4.0f);  // the picture is small
        return places;
    }
    // Refers to the first sticker found, and is good for as long as that sticker exists.
    static const Rect& Sticker() {
        return *Scenes::FindAll<UIStickerEditor>()[0]->Owner()->Find("Sticker")->Get<Rect>();
    }

    // Where the last picture in the album isn't just the sea, from its lower left corner in shares of its size.
    static Area Drawn() {
        fs::path newest;
        for (const auto& each : fs::directory_iterator(Files::Home() / "Pictures/Brinefold"))
            if (newest.empty() || each.last_write_time() > fs::last_write_time(newest)) newest = each.path();
        const auto file = Files::ReadPrivate(fs::relative(newest, Files::Home()).string());
        const auto picture = Pixels::Decode({reinterpret_cast<const uint8_t*>(file->data()), file->size()});
        // Taken away once read, so the next call can't find it again if two files carry the same
        // time.
        fs::remove(newest);
        if (!picture) {
            ADD_FAILURE() << "there is no picture";
            return {};
        }
        // Starts inside out, so the first differing pixel sets both corners. If there is none, the
        // area stays empty, which the tests ask for.
        Area drawn{glm::vec2(1), glm::vec2(0)};
        for (int y = 0; y < picture->size.y; ++y)
            for (int x = 0; x < picture->size.x; ++x)
                if (picture->At(x, y) != Sea) {
                    // Rows count from the top, while the result counts from below. In a picture
                    // 1920 high, row 0 becomes 1919/1920.
                    const glm::vec2 at = glm::vec2(x, picture->size.y - 1 - y) / glm::vec2(picture->size);
                    drawn = {glm::min(drawn.min, at), glm::max(drawn.max, at)};
                }
        return drawn;
    }

    int m_closed = 0;
};

// It is as large as the screen.
TEST_F(UIScreenShotTest, KeepsNoPictureOnceItIsClosed) {
    // A weak pointer doesn't keep the picture alive, so it expires as soon as the screen and its
    // argument have let go.
    const std::weak_ptr picture =
        Screens().GetUI<UIScreenShot>()->GetArgument<UIScreenShot::UIArgument>()->m_screenShot;
    Play({"tap Btn_Close1", "until no UIScreenShot within 1"});
    EXPECT_TRUE(picture.expired());
}

TEST_F(UIScreenShotTest, SavesThePictureWithWhatThePlayerPutOnItAndNothingElse) {
    Play({"tap Btn_Save", "until ToastMsg \"Saved in Pictures/Brinefold\" within 2"});
    const Area mark = Drawn();
    // The mark lies in the upper right corner: the leftmost differing pixel is beyond 70 percent
    // of the width, the lowest above 85 percent of the height.
    EXPECT_GT(mark.min.x, 0.7f);
    EXPECT_GT(mark.min.y, 0.85f);
    EXPECT_TRUE(fs::is_empty(Files::Home() / PrivateCopies::Folder));

    // The message and the small picture of the last one are still there.
    Play({"tap Btn_WaterMarkOn", "wait 0.5", "expect CaptureBoard", "tap Btn_Save", "wait 0.5"});
    // With the mark switched off nothing may differ, which also shows that the message and the
    // small picture aren't saved along.
    EXPECT_TRUE(Drawn().IsEmpty());

    PlaceSticker();
    Play({"tap 540 400", "wait 0.5", "tap Btn_Close2", "wait 0.5", "tap Btn_Save", "wait 0.5"});
    const Area sticker = Drawn();
    // The sticker sits around the middle, at 0.5. Parts of the interface saved with it further out
    // would widen the area past these bounds.
    EXPECT_GT(sticker.min.x, 0.4f);
    EXPECT_LT(sticker.max.x, 0.6f);
    EXPECT_LT(sticker.max.y, 0.6f);
    // An empty area would pass the upper bounds too, so there has to be something in it.
    EXPECT_GT(sticker.max.y, sticker.min.y);
}

TEST_F(UIScreenShotTest, StickersAreMovedTurnedSizedAndPutBack) {
    PlaceSticker();
    const Rect& sticker = Sticker();
    // A copy, since the reference above follows the sticker as it changes.
    const glm::vec2 size = sticker.Size();
    Play({"expect Btn_Undo off", "drag Sticker 200 300", "wait 0.5"});
    EXPECT_LT(glm::distance(sticker.AnchoredPosition(), glm::vec2(200, 300)), 1);
    // The handle at the upper right goes to the upper left, twice as far from the middle.
    Play({"drag TopRight -396 132", "wait 0.5", "expect Btn_Undo on"});
    // A handle at (132, 132) from the middle ends at (-264, 264): twice the distance and a quarter
    // turn to the left.
    EXPECT_LT(glm::distance(sticker.Size(), size * 2.0f), 3);
    EXPECT_NEAR(glm::degrees(glm::angle(sticker.Owner()->LocalRotation())), 90, 1);
    Play({"drag TopRight 390 -390", "wait 0.5"});
    EXPECT_GE(sticker.Size().x, 50);

    // Each drag is one step. Two steps back undo the two pulls at the handle and leave the move to
    // (200, 300), which the third then takes back.
    Play({"tap Btn_Undo", "wait 0.6", "tap Btn_Undo", "wait 0.6"});
    EXPECT_EQ(sticker.Size(), size);
    EXPECT_LT(glm::distance(sticker.AnchoredPosition(), glm::vec2(200, 300)), 1);
    Play({"tap Btn_Undo", "wait 0.6", "expect Btn_Undo off"});
    EXPECT_EQ(sticker.AnchoredPosition(), glm::vec2(0));

    // Resetting leads to the starting state at once, and then there is nothing left to reset.
    Play({"drag Sticker 100 0", "tap Btn_Reset", "wait 0.6", "expect Btn_Reset off"});
    EXPECT_EQ(sticker.AnchoredPosition(), glm::vec2(0));
    Play({"tap Btn_Delete", "wait 0.5", "expect no StickerEditor", "expect Picker"});
}

// Nobody sees that one has come which lies exactly on another.
TEST_F(UIScreenShotTest, StickersComeBesideEachOther) {
    // Each sticker is finished before the next is chosen, because the picker is reached from the
    // menu.
    for (int i = 0; i < 12; ++i) {
        PlaceSticker();
        Play({"tap Btn_Done", "wait 0.3"});
    }
    const std::vector<glm::vec2> places = StickerPlaces();
    ASSERT_EQ(places.size(), 12u);
    for (const glm::vec2& place : places) {
        // A margin of 96 is half of the 192 that stickers keep from each other: 1080 less 96 is
        // 984, and 1920 less 96 is 1824.
        EXPECT_TRUE(Area({96, 288}, {984, 1824}).Contains(place))
            << "whole, and above the tools: " << place.x << ' ' << place.y;
        // The one place counted is the sticker itself, so no other is nearer than 192.
        EXPECT_EQ(std::ranges::count_if(places, [&](auto& other) { return glm::distance(place, other) < 192; }), 1);
    }
    EXPECT_EQ(places[0], glm::vec2(540, 960)) << "the first in the middle";

    Play({"tap StickerEditor#12/Sticker", "wait 0.5", "drag StickerEditor#12/Sticker 0 150", "wait 0.5",
          "tap Btn_Reset", "wait 0.5"});
    // Reset has to remember where this sticker came to. Going back to the middle would put it on
    // top of the first.
    EXPECT_EQ(StickerPlaces(), places) << "back to where it came";
}

TEST_F(UIScreenShotTest, WhatIsTakenBackStaysSoUnderTheFinger) {
    PlaceSticker();
    Play({"drag Sticker 200 300", "wait 0.5"});
    const glm::vec2 place = *Interface::PlaceOf(*Sticker().Owner());
    // Feeds a single touch by hand, since a scripted drag would be over before anything could be
    // undone.
    const auto feed = [&](Input::Touch::Phase phase, float up) {
        Input::FeedTouch(1, phase, place + glm::vec2(0, up));
        Pass(0.03f);
    };
    feed(Input::Touch::Phase::Began, 0);
    feed(Input::Touch::Phase::Moved, 60);
    feed(Input::Touch::Phase::Moved, 70);
    // Proves that the sticker follows the finger before the undo, or the last check would pass
    // without a drag.
    EXPECT_GT(Sticker().AnchoredPosition().y, 310);
    // Comes while the finger is still down. It takes back the running drag, and the movements that
    // follow must not start it again: the sticker stays at (200, 300), where the finished drag had
    // left it.
    Scenes::FindAll<UIStickerEditor>()[0]->OnUndo();
    feed(Input::Touch::Phase::Moved, 80);
    feed(Input::Touch::Phase::Ended, 80);
    EXPECT_LT(glm::distance(Sticker().AnchoredPosition(), glm::vec2(200, 300)), 1);
}

TEST_F(UIScreenShotTest, TheWayBackLeadsThroughThePicker) {
    PlaceSticker();
    // The first step back leaves the sticker and keeps the photograph open, the second closes it.
    Play({"back", "wait 0.5", "expect Menu", "expect UIScreenShot", "back", "wait 0.5", "expect no UIScreenShot"});
    EXPECT_EQ(m_closed, 1);
    Show();
    // A new showing starts without the stickers of the one before.
    Play({"expect no StickerEditor"});
}

TEST_F(UIScreenShotTest, AChosenStickerIsOneStepFromBeingSaved) {
    PlaceSticker();
    // Both ways of finishing lead to the same place: saving is within reach, and a tap on the
    // sticker brings its tools back.
    for (const char* done : {"tap Btn_Done", "back"}) {
        Play({done, "wait 0.5", "expect Btn_Save", "expect no Tools", "expect no Picker", "tap Sticker", "wait 0.5",
              "expect Tools"});
    }
    // Going back from the tools must not count as closing the photograph.
    EXPECT_EQ(m_closed, 0);
}

TEST_F(UIScreenShotTest, APortraitIsPaidFirst) {
    // The fixture has already opened the photograph without a quest. It is shown again because the
    // quest has to be there when it opens.
    Screens().Hide<UIScreenShot>();
    Screens().ShowUI<UICameraQuest>();
    Show();
    // The menu and the mark are held back until the reward has been taken.
    Play({"expect no Menu", "expect no WaterMark", "tap Btn_Reward", "wait 3", "expect Menu", "expect WaterMark"});

    // Whoever can't be paid any more isn't kept waiting.
    Screens().Hide<UIScreenShot>();
    Screens().ShowUI<UICameraQuest>();
    Show();
    // The quest goes away unpaid here, and the menu has to come all the same.
    Screens().Hide<UICameraQuest>();
    Play({"wait 0.5", "expect Menu"});
}

TEST_F(UIScreenShotTest, SaysThatItMayNotSave) {
    // The album lies inside this folder, so a file in its place keeps the picture from getting
    // there. The private copy can still be written, and none may be left over.
    ASSERT_TRUE(Files::WritePrivate("Pictures", "a file where the folder should be"));
    Log::Capture log;
    Play({"tap Btn_Save", "until MessageText ~ \"Pictures/Brinefold\" within 2", "expect Menu"});
    EXPECT_TRUE(fs::is_empty(Files::Home() / PrivateCopies::Folder));
}

TEST_F(UIScreenShotTest, SaysThatThereIsNoRoomForAPicture) {
    // This time the private copy itself has no place. The folder has to go first, or the file
    // couldn't take its name.
    fs::remove_all(Files::Home() / PrivateCopies::Folder);
    ASSERT_TRUE(Files::WritePrivate(PrivateCopies::Folder, "a file where the folder should be"));
    const Log::Capture log;
    Play({"tap Btn_Save", "until ToastMsg ~ \"could not be saved\" within 2", "expect Menu"});
}

// A phone with one application that takes pictures.
class Phone : public Sharing {
public:
    // Takes the place of the shared instance for as long as the object lives, so a test sees it
    // from the moment it is declared.
    Phone() { Replace(this); }
    ~Phone() override { Replace(nullptr); }
    std::string FindApplication(std::string_view part) const override { return part == "instagram" ? "its.name" : ""; }
    bool Open(const fs::path& file, const std::string& application) override {
        // Notes the application, the kind of file and, with a question mark, that the file was
        // missing when it was handed over. Several calls line up in one string, so their order is
        // checked as well.
        opened += application + file.extension().string() + (fs::exists(file) ? " " : "? ");
        return true;
    }
    std::string opened;
};

TEST_F(UIScreenShotTest, SharesWithWhomeverThePlayerHas) {
    Phone phone;
    // Opened again after the phone is in place, so that the buttons fit the applications it has.
    Screens().Hide<UIScreenShot>();
    Show();
    Play({"expect no Btn_Facebook", "tap Btn_Instagram", "wait 0.6", "tap Btn_Share", "wait 0.6", "expect Menu"});
    // The named application gets the picture as PNG, the general way of sharing sends a JPEG, and
    // both files exist at that moment.
    EXPECT_EQ(phone.opened, "its.name.png .jpg ");
}

// What is sent as a JPEG takes more room than the picture itself where that is full of fine lines.
TEST_F(UIScreenShotTest, SaysThatThereIsNoRoomForWhatIsShared) {
    Pixels lines{{1080, 1920}, {}};
    // The width is even, so the two colours fall on the same columns in every row and make upright
    // lines one pixel wide.
    for (int i = 0; i < lines.size.x * lines.size.y; ++i) lines.colours.push_back(i % 2 ? Sea : glm::u8vec4(255));
    Screens().Hide<UIScreenShot>();
    Pass(0.5f);
    Screens().ShowUI<UIScreenShot>({.m_screenShot = std::make_shared<Texture>(lines)});
    const Phone phone;
    const Log::Capture quiet;
    // Comes into force once the screen is open, so the room runs short during sharing and not
    // before.
    const FullDisk disk(400'000);
    Play({"tap Btn_Share", "until ToastMsg ~ \"could not be saved\" within 1"});
    // A file that couldn't be written in full must not be handed to another application.
    EXPECT_EQ(phone.opened, "");
}
}  // namespace
