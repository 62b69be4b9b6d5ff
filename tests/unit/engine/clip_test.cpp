/*
 * Checks clips from their text form to the pose they leave on objects. MakeClip reads the text,
 * the player on the room holds the clips, and AdvanceAll moves time on and writes to the lamp
 * below the room. Most tests use a clip that raises the lamp in a straight line within a second,
 * so its height tells the clip's time and weight. Times are chosen so that wrapping, fading,
 * queueing and layers each give a different height.
 */
#include "engine/clip_player.h"

#include <gmock/gmock.h>

#include "engine/log.h"
#include "engine/operation.h"
#include "engine/scene_object.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {
// Stands in for an animated component: it offers fields, a blend shape and operations, and records
// what reaches it.
class Lamp : public Component, public NamedWeights {
public:
    void Ring(int times) { m_heard.push_back("ring " + std::to_string(times)); }
    void Say(const std::string& text) { m_heard.push_back(text); }
    // Destroys the object at once, even while a clip on it is still calling its events.
    void Leave() { Owner()->DestroyNow(); }
    void OnAnimated() override { ++m_changes; }
    float* FindWeight(std::string_view name) override { return name == "Smile" ? &m_smile : nullptr; }
    FIELDS(m_glow, m_tint)

    float m_glow = 0;
    glm::vec4 m_tint{0};
    float m_smile = 0;
    int m_changes = 0;
    std::vector<std::string> m_heard;
};
REGISTER_COMPONENT(Lamp);
REGISTER_OPERATION(Lamp, Ring);
REGISTER_OPERATION(Lamp, Say);
REGISTER_OPERATION(Lamp, Leave);

Clip MakeClip(std::string name, std::string_view text) {
    Clip clip;
    std::string mistake;
    EXPECT_TRUE(Clip::Read(text, clip, mistake)) << mistake;
    clip.name = std::move(name);
    return clip;
}
}  // namespace

class ClipTest : public testing::Test {
protected:
    void SetUp() override {
        m_room = SceneObject::Create("Room");
        m_lamp = SceneObject::Create("Lamp", m_room)->Add<Lamp>();
        m_player = m_room->Add<ClipPlayer>();
    }

    // A clip that takes the lamp to a height within a second.
    void AddRise(const char* name, float from, float to, Wrap wrap = Wrap::Once) {
        // Adding a clip under a name already in use puts the new one in its place, which the loops
        // over wraps rely on.
        m_player->Add(MakeClip(name, fmt::format("Lamp position\n  0 0,{},0\n  1 0,{},0", from, to))).wrap = wrap;
    }
    float Height() const { return m_lamp->Owner()->LocalPosition().y; }

    SceneObject* m_room = nullptr;
    Lamp* m_lamp = nullptr;
    ClipPlayer* m_player = nullptr;
};

TEST_F(ClipTest, MovesPosesFieldsAndBlendShapes) {
    m_player->Add(MakeClip("Glow", R"(# a lamp lights up
wrap clamp
Lamp rotation
  0    0, 0, 0
  1    0, 90, 0
Lamp Lamp.glow step
  0    1
  0.5  2   # brighter
Lamp Lamp.tint.w smooth
  0    0
  1    1
Lamp weight.Smile
  0.5  0.25
)"));
    m_player->Play("Glow");
    // Halfway, the turn is at 45 of 90 degrees and the smooth curve at 0.5. The step curve jumps
    // to 2 exactly on its key, and a single key holds its value at any time.
    ClipPlayer::AdvanceAll(0.5f);
    EXPECT_NEAR(glm::degrees(glm::angle(m_lamp->Owner()->LocalRotation())), 45, 0.1f);
    EXPECT_EQ(m_lamp->m_glow, 2);
    EXPECT_FLOAT_EQ(m_lamp->m_tint.w, 0.5f);
    EXPECT_EQ(m_lamp->m_smile, 0.25f);

    ClipPlayer::AdvanceAll(1);
    EXPECT_TRUE(m_player->IsPlaying("Glow"));
    EXPECT_GE(m_player->Find("Glow")->NormalisedTime(), 1);
    const int changes = m_lamp->m_changes;
    ClipPlayer::AdvanceAll(1);
    EXPECT_EQ(m_lamp->m_changes, changes) << "a held pose writes nothing";
}

TEST_F(ClipTest, WrapsSayHowAClipGoesOn) {
    struct {
        Wrap wrap;
        float height;
        bool plays;
    } cases[] = {{Wrap::Once, 1, false},
                 {Wrap::Loop, 0.25f, true},
                 {Wrap::PingPong, 0.75f, true},
                 {Wrap::ClampForever, 1, true}};
    // Together the two steps make 1.25 seconds. Loop is 0.25 into its second round, PingPong is on
    // its way back at 0.75, and the other two rest at 1, of which only ClampForever still counts
    // as playing.
    for (const auto& each : cases) {
        AddRise("Rise", 0, 1, each.wrap);
        m_player->Play("Rise");
        ClipPlayer::AdvanceAll(0.75f);
        ClipPlayer::AdvanceAll(0.5f);
        EXPECT_FLOAT_EQ(Height(), each.height) << static_cast<int>(each.wrap);
        EXPECT_EQ(m_player->IsPlaying("Rise"), each.plays) << static_cast<int>(each.wrap);
    }
}

TEST_F(ClipTest, WhatRepeatsKeepsItsPaceForWeeks) {
    constexpr int Day = 86'400;
    for (const Wrap wrap : {Wrap::Loop, Wrap::PingPong}) {
        AddRise("Rise", 0, 1, wrap);
        for (const int days : {0, 6, 12, 60}) {
            m_player->Play("Rise");
            // After 60 days, 5,184,000 seconds, a float moves in steps of 0.5 and would swallow
            // frames of 1/30. Whole days are an even number of seconds, so both wraps start
            // upwards from 0 and reach 0.5 after 15 frames.
            m_player->Find("Rise")->time = days * Day;
            for (int frame = 0; frame < 15; ++frame) ClipPlayer::AdvanceAll(1 / 30.0f);
            EXPECT_NEAR(Height(), 0.5f, 0.001f) << "after " << days << " days";
        }
    }
}

TEST_F(ClipTest, FadesFromOneToTheNext) {
    AddRise("Low", 0, 0, Wrap::Loop);
    AddRise("High", 10, 10, Wrap::Loop);
    m_player->Play("Low");
    ClipPlayer::AdvanceAll(0.1f);
    m_player->CrossFade("High");
    ClipPlayer::AdvanceAll(0.15f);
    // This is the middle of the default fade, with both clips at equal weight; 0.2 seconds later
    // it is over and the old clip has stopped.
    EXPECT_FLOAT_EQ(Height(), 5);
    EXPECT_TRUE(m_player->IsPlaying("Low"));
    ClipPlayer::AdvanceAll(0.2f);
    EXPECT_FLOAT_EQ(Height(), 10);
    EXPECT_FALSE(m_player->IsPlaying("Low"));
}

TEST_F(ClipTest, FadesFromWhatIsSeenWhenAClipBeginsAnew) {
    AddRise("Rise", 0, 10);
    m_player->Play("Rise");
    ClipPlayer::AdvanceAll(0.8f);
    m_player->Restart("Rise", 0.4f);
    ClipPlayer::AdvanceAll(0.1f);
    // The fade starts from the height of 8 last seen, not from the clip's old time. A quarter of
    // 0.4 seconds has passed, so 8 * 0.75 + 1 * 0.25 = 6.25.
    EXPECT_NEAR(Height(), 8 * 0.75f + 1 * 0.25f, 0.01f);
    ClipPlayer::AdvanceAll(0.3f);
    EXPECT_NEAR(Height(), 4, 0.01f);
}

TEST_F(ClipTest, QueuedClipsWaitForTheirTurn) {
    AddRise("A", 0, 1);
    AddRise("B", 5, 6);
    AddRise("C", 8, 9);
    m_player->Play("A");
    m_player->PlayQueued("B");
    m_player->PlayQueued("C");
    ClipPlayer::AdvanceAll(0.9f);
    EXPECT_FLOAT_EQ(Height(), 0.9f);
    // A ends at 1.0 within this step, and B starts from its beginning; the 0.1 left over isn't
    // passed on, or the next height would be 5.6.
    ClipPlayer::AdvanceAll(0.2f);
    ClipPlayer::AdvanceAll(0.5f);
    EXPECT_FLOAT_EQ(Height(), 5.5f);
    ClipPlayer::AdvanceAll(0.6f);
    ClipPlayer::AdvanceAll(0.5f);
    EXPECT_FLOAT_EQ(Height(), 8.5f);
}

TEST_F(ClipTest, AnAdditiveLayerAddsToWhatPlaysBelow) {
    AddRise("Base", 10, 10, Wrap::Loop);
    AddRise("Nod", 2, 4, Wrap::ClampForever);
    m_player->Play("Base");
    m_player->Find("Nod")->layer = 1;
    m_player->Find("Nod")->additive = true;
    m_player->Blend("Nod", 1, 0);
    ClipPlayer::AdvanceAll(0.5f);
    // An additive clip adds its distance from its own first key: 3 - 2 = 1 on top of 10, and later
    // 4 - 2 = 2.
    EXPECT_FLOAT_EQ(Height(), 11);
    ClipPlayer::AdvanceAll(1);
    ClipPlayer::AdvanceAll(1);
    EXPECT_FLOAT_EQ(Height(), 12) << "it doesn't grow from frame to frame";
}

TEST_F(ClipTest, SamplesWithoutPlaying) {
    AddRise("Rise", 0, 1);
    EXPECT_TRUE(m_player->Sample("Rise", 0.25f));
    EXPECT_FLOAT_EQ(Height(), 0.25f);
    EXPECT_FALSE(m_player->IsPlaying());
    EXPECT_FALSE(m_player->Sample("Fall", 0));
    EXPECT_FALSE(m_player->Play("Fall"));
}

TEST_F(ClipTest, EventsCallOperationsOnceARound) {
    // Events go to components on the player's own object, so this lamp on the room hears them and
    // the one below doesn't.
    Lamp* own = m_room->Add<Lamp>();
    m_player->Add(MakeClip("Chime", "length 1\nwrap loop\n0 call Say \"good day\"\n0.5 call Ring 3\n0.6 call Dance"));
    m_player->Play("Chime");
    Log::Capture log;
    // An event exactly at the end of a step belongs to that step, so Ring at 0.5 is heard now and
    // not again in the next.
    ClipPlayer::AdvanceAll(0.5f);
    EXPECT_THAT(own->m_heard, ElementsAre("good day", "ring 3"));
    ClipPlayer::AdvanceAll(0.3f);
    EXPECT_THAT(log.Warnings(), ElementsAre(HasSubstr("Dance")));
    ClipPlayer::AdvanceAll(0.3f);
    EXPECT_THAT(own->m_heard, ElementsAre("good day", "ring 3", "good day"));

    // Leave destroys the room with another event still due at the same time, which AdvanceAll must
    // survive. Afterwards own and m_player point to nothing and must not be used.
    m_player->Add(MakeClip("End", "length 1\n0 call Leave\n0 call Ring 1"));
    m_player->Play("End");
    const Ref<SceneObject> room(m_room);
    ClipPlayer::AdvanceAll(0.1f);
    EXPECT_FALSE(room);
}

TEST_F(ClipTest, MistakesNameTheirLine) {
    struct {
        const char* text;
        const char* mistake;
    } cases[] = {{"wrap never", "line 1: expected wrap"},
                 {"  0 1", "line 1: expected an object"},
                 {"Lamp position\n  0 1, 2", "line 2: expected 3 numbers"},
                 {"Lamp Lamp.glow\n  1 1\n  0 1", "line 3: expected the keys in the order"},
                 {"Lamp Lamp.glow\nwrap loop", "expected keys below Lamp Lamp.glow"},
                 {"\n0.5 Ring", "line 2: expected a time, call"}};
    // Lines are counted from 1 and blank ones count too, as the last case shows. Only part of each
    // message is compared, so its remaining words may change.
    for (const auto& each : cases) {
        Clip clip;
        std::string mistake;
        EXPECT_FALSE(Clip::Read(each.text, clip, mistake));
        EXPECT_THAT(mistake, HasSubstr(each.mistake));
    }
}
