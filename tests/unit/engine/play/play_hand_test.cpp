#include "../interface/interface_stage.h"

#include "engine/eased_animation.h"
#include "engine/interface/button.h"
#include "engine/play/play_hand.h"
#include "engine/text_template.h"

namespace {
class PlayHandTest : public InterfaceStage {
protected:
    Button& AddButton(const char* at) { return *Add("Go", at, {200, 200}).Owner()->Add<Button>(); }
    PlayHand hand{[] { Frame(); }};
};

TEST_F(PlayHandTest, TapsTheFirstOfSeveralThatAFingerReaches) {
    std::string taps;
    AddButton("left").AddListener([&] { taps += "left "; });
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
    show->Restart();
    EXPECT_TRUE(hand.Do("tap Go").held);
    EXPECT_EQ(taps, 1);

    PlayHand opener([] { Frame(); }, [&](const auto&, const auto&) { return bool(show->Restart()); });
    EXPECT_TRUE(opener.Do("open Sheet").held);
    EXPECT_FALSE(show->IsPlaying()) << "a picture shows it as it stands";
}

TEST_F(PlayHandTest, KnowsHowLongThePlayerWasLeftAloneBetweenTwoPages) {
    std::string page;
    PlayHand reader([] { Frame(); }, {}, {}, {}, {.page = [&] { return page; }});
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
}  // namespace
