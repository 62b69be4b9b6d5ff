/*
 * Checks a temporary character that CharacterManager builds from a table row: its states, its
 * blinking, its gaze, its props and its answer to a tap. The fixture fills small tables first,
 * because the character is made from row 1001, and then lets frames run before a test begins. The
 * animation tests start a state, let a number of frames pass and look at which state is shown by
 * then. The last test builds a child model from text instead and calls its OnUpdate by hand.
 */
#include "../player/player_test.h"

#include "actors/character_anim.h"
#include "actors/character_manager.h"
#include "actors/dummy_model.h"
#include "actors/head_look_controller.h"
#include "engine/scene_object.h"
#include "engine/text_template.h"

namespace {
using State = CharacterAnimationState;

// Wear and Shows go through the same m_dummy that SetUp asks for, so a test starts with a fresh
// character and nothing put on.
class Dummy : public PlayerTest {
protected:
    void SetUp() override {
        PlayerTest::SetUp();
        Settings("CharacterUnlockItemID,1\nDefaultCharacterUnlockCost,1\nCharacterUnlockRatio,1");
        Rows<DSCharacter>("Key,Model\n1001,Prefab/Folk/Resident\n1002,Prefab/Folk/Nobody");
        // Two props bring an effect and have a place on the model. The third is for a tail, a type
        // for which this model has no parts.
        Rows<DSCharacter_Prop>("Key,Type,DisableAntenna,Model,FX\n"
                               "1,head,0,Prefab/Props/SunHat,Prefab/FX/Hearts\n"
                               "2,face,0,Prefab/Props/RoundGlasses,Prefab/FX/Notes\n"
                               "3,tail,0,Prefab/Props/SunHat,\n");
        m_dummy = CharacterManager::Instance().GetTempCharacter(*TableDataManager::GetData<DSCharacter>(1001));
        // A fatal failure in SetUp keeps the test body from running, so the tests use m_dummy
        // without checking it again.
        ASSERT_TRUE(m_dummy);
        Frames();
    }

    bool Shows(State state) const { return m_dummy->m_animation->IsCurrentStateType(state); }
    void Wear(int32_t id) const { m_dummy->SetParts(*TableDataManager::GetData<DSCharacter_Prop>(id)); }

    DummyModel* m_dummy = nullptr;
};

TEST_F(Dummy, IsNobodyWhoIsKnown) {
    EXPECT_EQ(m_dummy->Owner()->Name(), "temp-1001");
    // A temporary character isn't entered among the manager's cached ones.
    EXPECT_EQ(CharacterManager::Instance().m_cached.begin(), CharacterManager::Instance().m_cached.end());
    EXPECT_TRUE(Shows(State::Idle));
    const Log::Capture log;
    EXPECT_FALSE(CharacterManager::Instance().GetTempCharacter(*TableDataManager::GetData<DSCharacter>(1002)));
}

TEST_F(Dummy, GoesOnAsEachStateAsks) {
    // Pairs of the state played and the one that has to be shown 300 frames later. Run and Drowse
    // last, WigWag and RestEnd fall back to Idle, and the other two lead on into a state that
    // lasts.
    constexpr struct {
        State played, after;
    } Cases[]{{State::Diving02_3, State::Swimming}, {State::RestStart, State::Resting}, {State::Run, State::Run},
              {State::Drowse, State::Drowse},       {State::WigWag, State::Idle},       {State::RestEnd, State::Idle}};
    for (const auto& [played, after] : Cases) {
        m_dummy->PlayAnimation(played, true);
        EXPECT_TRUE(Shows(played));
        Frames(300);
        EXPECT_TRUE(Shows(after)) << static_cast<int>(played);
    }
}

TEST_F(Dummy, ShutsTheEyesWhateverElseItDoes) {
    m_dummy->PlayAnimation(State::Walk, false);
    // Shut eyes show in the local z of Eyes, which drops by more than 0.05 and comes back. Walk
    // stays the current state meanwhile, so the blink runs beside it.
    const auto depth = [this] { return m_dummy->Owner()->Find("Eyes")->LocalPosition().z; };
    Frames();
    const float open = depth();
    m_dummy->PlayAnimation(State::EyeClose, true);
    Frames(15);
    EXPECT_LT(depth(), open - 0.05f);
    EXPECT_TRUE(Shows(State::Walk));
    Frames(30);
    EXPECT_NEAR(depth(), open, 1e-4f);
}

TEST_F(Dummy, LooksAtAThingUntilItIsReleased) {
    const auto aside = [this] { return m_dummy->Owner()->Find("Bip001 Head")->Forward().x; };
    SceneObject* thing = SceneObject::Create("Thing");
    thing->SetPosition({3, 0.6f, 3});
    m_dummy->PlayAnimation(State::Walk, false);
    // With the clips stopped, the sideways turn measured below comes from the look and not from
    // the walk.
    m_dummy->m_animation->Stop();
    m_dummy->SetLookAt(thing);
    Frames(120);
    EXPECT_GT(aside(), 0.3f);
    m_dummy->SetLookAt(nullptr);
    Frames(40);
    EXPECT_LT(std::abs(aside()), 0.15f);
    EXPECT_FALSE(m_dummy->Owner()->Get<HeadLookController>()->IsEnabled());
}

TEST_F(Dummy, WearsWhatHasAPlaceOnIt) {
    const auto has = [this](const char* effect) { return m_dummy->Owner()->Find(effect) != nullptr; };
    Wear(1);
    Wear(2);
    Wear(3);
    EXPECT_TRUE(has("Prefab-Hearts") && has("Prefab-Notes"));
    // The row says "head", so the lookup has to ignore upper and lower case.
    EXPECT_TRUE(m_dummy->GetParts("HEAD")->IsEquipped(1));
    EXPECT_TRUE(m_dummy->GetParts("face")->IsEquipped(2));
    EXPECT_FALSE(m_dummy->GetParts("tail"));
    m_dummy->ResetParts();
    EXPECT_FALSE(m_dummy->GetParts("head")->IsEquipped() || m_dummy->GetParts("face")->IsEquipped());
    // Only the last effect is remembered.
    EXPECT_TRUE(has("Prefab-Hearts"));
    EXPECT_FALSE(has("Prefab-Notes"));
}

TEST_F(Dummy, AnswersATap) {
    // A tap without a callback has to pass without harm. It isn't made up for later either, as the
    // count of 1 shows.
    m_dummy->OnTouchEvent({});
    int taps = 0;
    m_dummy->SetTouchCallBack([&] { ++taps; });
    m_dummy->OnTouchEvent({});
    EXPECT_EQ(taps, 1);
}

TEST_F(Dummy, HasAChildThatNeverStopsLookingAbout) {
    auto* child = Template::Parse("Child ModelRenderer model=Model/Child  ClipPlayer auto=off  "
                                  "CharacterAnim clipAnimators=.  DummyChildModel",
                                  "test")
                      ->Build()
                      ->Get<DummyChildModel>();
    const CharacterAnim& shown = *child->Get<CharacterAnim>();
    child->PlayAnimation(State::Walk, true);
    // Walk was asked for, yet Idle has to be playing after all 300 updates.
    for (int tick = 0; tick < 300; ++tick) {
        Frames();
        child->OnUpdate(1 / 30.0f);
        EXPECT_TRUE(shown.IsPlaying(0, State::Idle)) << tick;
    }
}
}  // namespace
