/*
 * Gives written commands to a PlayHand and checks its answers: held for success, found for what
 * spoke against an expectation, says for a report. The hand moves the game on through the frame
 * callback it was built with, so a command that waits runs its frames inside Do. Some commands
 * judge what earlier ones gathered, such as the pages seen while waiting or the sounds since the
 * last "listen".
 */
#include <fstream>

#include "../interface/interface_stage.h"

#include <gmock/gmock.h>

#include "engine/eased_animation.h"
#include "engine/files.h"
#include "engine/interface/button.h"
#include "engine/play/play_hand.h"
#include "engine/sound/sound.h"
#include "engine/sound/sound_clip.h"
#include "engine/sound/sound_source.h"
#include "engine/text_template.h"

namespace {
class PlayHandTest : public InterfaceStage {
protected:
    // The name is the same for all, so that a command for Go has to choose among them.
    Button& AddButton(const char* at) { return *Add("Go", at, {200, 200}).Owner()->Add<Button>(); }
    PlayHand hand{[] { Frame(); }};
};

TEST_F(PlayHandTest, TapsTheFirstOfSeveralThatAFingerReaches) {
    std::string taps;
    AddButton("left").AddListener([&] { taps += "left "; });
    // It is larger than the left button and comes after it, so a finger at that place meets the
    // cover. The second button lies free, which is why the first tap answers "right".
    Rect& cover = Add("Cover", "left", {300, 300});
    AddButton("right").AddListener([&] { taps += "right "; });
    EXPECT_TRUE(hand.Do("tap Go").held);
    EXPECT_FALSE(hand.Do("tap Go#1").held) << "that one is covered";
    cover.Owner()->SetActive(false);
    EXPECT_TRUE(hand.Do("tap Go").held);
    EXPECT_EQ(taps, "right left ");
}

TEST_F(PlayHandTest, WaitsUntilASheetHasRisen) {
    const auto made = Template::Parse("Sheet     Rect at=fill\n"
                                      "  Panel   Rect at=bottom size=1080,600  EasedAnimation id=Show "
                                      "property=Rect.slide from=0,-1 to=0,0 duration=0.3\n"
                                      "    Go    Rect at=top size=300,100  RoundedRectangle  Button",
                                      "sheet");
    SceneObject* panel = made->Build(m_canvas->Owner())->FindChild("Panel");
    auto* show = panel->Get<EasedAnimation>();
    int taps = 0;
    panel->FindChild("Go")->Get<Button>()->AddListener([&] { ++taps; });
    // The slide of 0.3 seconds has just begun when the tap is asked for. Do has to run frames
    // until the button has arrived, or the tap would miss it.
    show->Restart();
    EXPECT_TRUE(hand.Do("tap Go").held);
    EXPECT_EQ(taps, 1);

    // This callback carries out "open" and does no more than begin the slide, so it is up to the
    // hand that nothing plays any more when Do returns.
    PlayHand opener([] { Frame(); }, [&](const auto&, const auto&) { return bool(show->Restart()); });
    EXPECT_TRUE(opener.Do("open Sheet").held);
    EXPECT_FALSE(show->IsPlaying()) << "a picture shows it as it stands";
}

TEST_F(PlayHandTest, KnowsHowLongThePlayerWasLeftAloneBetweenTwoPages) {
    std::string page;
    PlayHand reader([] { Frame(); }, {}, {}, {}, {.page = [&] { return page; }});
    // Ten seconds for each entry. Quests closes, nothing is open for 10 seconds, then Skills
    // comes: a gap above 9.9 and below 11. The second Skills is the same page still open and
    // begins no new gap.
    for (const char* next : {"Quests", "", "Skills", "Skills", ""}) {
        page = next;
        EXPECT_TRUE(reader.Do("wait 10").held);
    }
    EXPECT_TRUE(reader.Do("expect pages 9.9 apart").held);
    EXPECT_THAT(reader.Do("expect pages 11 apart").found, testing::HasSubstr("Skills, after 10.0 seconds"));
    page = "Name";
    reader.Do("wait 1");
    page = "Feeding";
    reader.Do("wait 1");
    EXPECT_FALSE(reader.Do("expect pages 1 apart").held) << "one has taken the place of the other";
}

// A tone of 997 Hz as loud as can be is the measure of it: 0 LUFS from both sides.
TEST_F(PlayHandTest, HearsWhatPlaysHowOftenAndHowLoud) {
    std::vector<int16_t> wave(Sound::Rate);
    for (size_t i = 0; i < wave.size(); ++i)
        wave[i] =
            static_cast<int16_t>(std::lround(32767 * std::sin(2 * M_PI * 997 * static_cast<double>(i) / Sound::Rate)));
    const SoundClip tone("Tone", Sound::Rate, 1, wave), hum("Hum", Sound::Rate, 1, wave);
    auto* bell = SceneObject::Create("Bell")->Add<SoundSource>();
    bell->SetClip(&tone);
    // A tenth of full amplitude is 20 * log10(0.1) = -20 dB, hence the -20.0 LUFS in the report
    // below.
    bell->SetVolume(0.1f);
    auto* muted = SceneObject::Create("Muted")->Add<SoundSource>();
    muted->SetClip(&hum);
    muted->SetGroup("Muted");
    // The hum does play, but nothing of it reaches the ear, so it has to count as unheard and
    // leave the silence unbroken.
    Sound::Group("Muted").SetVolume(0);

    EXPECT_FALSE(hand.Do("expect silence").held) << "nobody has listened";
    const std::filesystem::path file = Files::Home() / "heard.wav";
    ASSERT_TRUE(hand.Do("listen " + file.string()).held);
    muted->Play();
    hand.Do("wait 1");
    EXPECT_TRUE(hand.Do("expect silence").held);
    for (int i = 0; i < 2; ++i) {
        bell->Play();
        hand.Do("wait 2");
    }
    EXPECT_THAT(hand.Do("heard").says, testing::HasSubstr("   2 x Tone                                    -20.0 LUFS"));
    EXPECT_TRUE(hand.Do("expect heard Tone").held);
    EXPECT_FALSE(hand.Do("expect heard Hum").held);
    EXPECT_TRUE(hand.Do("expect unheard Hum").held);
    EXPECT_THAT(hand.Do("expect unheard Tone").found, testing::HasSubstr("2 x Tone"));

    const std::filesystem::path next = Files::Home() / "next.wav";
    // A new "listen" ends the first recording, so its file is whole when it is read below. It also
    // starts the account afresh: the bell no longer breaks the silence.
    hand.Do("listen " + next.string());
    EXPECT_TRUE(hand.Do("expect silence").held);
    std::ifstream stream(file, std::ios::binary);
    const auto heard = SoundClip::Open(
        "Heard", std::make_shared<std::string>(std::istreambuf_iterator(stream), std::istreambuf_iterator<char>()));
    ASSERT_TRUE(heard);
    // One second of waiting for the hum and twice two for the bell make 5.
    EXPECT_NEAR(heard->Length(), 5, 0.01);
    World::Reset();  // before the clips go
}
}  // namespace
