/*
 * Checks how bodies are animated, on two levels. Layer drives a CharacterAnim over two bare clip
 * players: a state is looked up in m_stateNames and its clip is played on the parts, with looping,
 * pausing, queueing and effects. Resident loads the real figure and samples its clips into poses,
 * to see that they fit together and that feet do not slide. It also checks hiding, the turn of the
 * head, the camera's pivot and animations that are started by things.
 */
#include <fstream>

#include "../engine/world_test.h"
#include "actors/character_anim.h"
#include "actors/character_animation_event.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/head_look_controller.h"
#include "actors/npc_base_model.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/game_util_ground.h"
#include "core/layers.h"
#include "engine/log.h"
#include "engine/operation.h"
#include "engine/picture/model.h"
#include "engine/sound/sound_clip.h"
#include "engine/text_template.h"
#include "engine/world/physics.h"
#include "tables/table_compiler.h"

namespace {
using State = CharacterAnimationState;
using testing::ElementsAre;
using testing::HasSubstr;

// A body of two parts. Wave takes a second; the second part can't jump.
class Layer : public WorldTest {
protected:
    void SetUp() override {
        WorldTest::SetUp();
        SceneObject* figure = SceneObject::Create("Figure");
        for (const bool isSprout : {false, true}) {
            auto* player = SceneObject::Create(isSprout ? "Sprout" : "Body", figure)->Add<ClipPlayer>();
            for (const char* name : {"Idle", "Wave", "Jump"})
                if (!isSprout || name != std::string("Jump")) player->Add(Clip{.name = name, .length = 1});
            m_players.push_back(player);
        }
        m_anim = figure->Add<CharacterAnim>();
        m_anim->m_clipAnimators = {m_players[0], m_players[1]};
        // Jump2 names a clip that neither part has, and Swimming has no entry here. Those are the
        // two ways in which a state can fail to play.
        m_anim->m_stateNames = {{State::Idle, {{"Idle", 1}}},
                                {State::WigWag, {{"Wave", 1}}},
                                {State::Jump1, {{"Jump", 1}}},
                                {State::Jump2, {{"Somersault", 1}}}};
    }

    void Pass(double seconds) {
        // Rounds to whole ticks, so that an inexact product such as 0.9 * 30 does not lose one.
        for (int i = 0; i < static_cast<int>(std::round(seconds * 30)); ++i) {
            Frames();
            m_anim->Process(1 / 30.0f);
        }
    }

    std::vector<ClipPlayer*> m_players;
    CharacterAnim* m_anim = nullptr;
};

TEST_F(Layer, ComesBackToIdleByItself) {
    m_anim->Play(State::WigWag, false);
    EXPECT_TRUE(m_players[0]->IsPlaying("Wave") && m_players[1]->IsPlaying("Wave"));
    Pass(0.9);
    EXPECT_TRUE(m_anim->IsPlaying(0, State::WigWag));
    // 27 ticks were short of the clip's one second; six more make 1.1 seconds, and Idle has to
    // follow without being asked for.
    Pass(0.2);
    EXPECT_TRUE(m_anim->IsCurrentStateType(State::Idle));
    EXPECT_FALSE(m_anim->IsPlaying(0, State::WigWag));
}

TEST_F(Layer, StaysInItsLastPoseWhenPaused) {
    // The last flag pauses at the end: the state remains WigWag although its clip has run out, and
    // Idle does not take over.
    m_anim->Play(State::WigWag, true, false, true);
    Pass(2);
    EXPECT_TRUE(m_anim->IsCurrentStateType(State::WigWag));
    EXPECT_FALSE(m_anim->IsPlaying(0, State::WigWag));
    EXPECT_EQ(m_anim->GetCurState(0)->NormalisedTime() >= 1, true);
}

TEST_F(Layer, PlaysWhatWasAskedForLastJustBeforeTheEnd) {
    std::vector<std::string> played;
    const auto note = [&](const std::string& clip) { played.push_back(clip); };
    m_anim->Play(State::WigWag, false, false, false, note);
    m_anim->PlayQueued(State::Idle, true, false, false, note);
    // There is room for one queued state only, so this replaces Idle, which is then never noted.
    m_anim->PlayQueued(State::Jump1, true, false, false, note);
    Pass(0.6);
    EXPECT_THAT(played, ElementsAre("Wave"));
    // After 0.8 seconds Jump has already begun, though Wave lasts a whole second: the next clip
    // starts a little before the end of the one before. At 0.6 seconds it was still too early.
    Pass(0.2);
    EXPECT_THAT(played, ElementsAre("Wave", "Jump"));

    // What loops has no end.
    m_anim->Play(State::WigWag, false, true);
    m_anim->PlayQueued(State::Idle, true, false, false, note);
    Pass(5);
    EXPECT_TRUE(m_anim->IsPlaying(0, State::WigWag));
    // The queued Idle has waited for five seconds behind the loop; stopping the loop lets Idle
    // come.
    m_anim->Stop();
    Pass(0.1);
    EXPECT_TRUE(m_anim->IsCurrentStateType(State::Idle));
}

TEST_F(Layer, KeepsItsClipWhenAnotherIsMissing) {
    m_anim->Play(State::WigWag, false, true);
    Log::Capture log;
    // Jump2 fails because its clip is missing, Swimming because it has no clip at all. Both are
    // logged, and both must leave the running loop alone rather than stop it first.
    m_anim->Play(State::Jump2, true);
    m_anim->Play(State::Swimming, true);
    EXPECT_THAT(log.Errors(), ElementsAre(HasSubstr("Somersault"), HasSubstr("state 8")));
    Pass(1);
    EXPECT_TRUE(m_anim->IsPlaying(0, State::WigWag));
}

TEST_F(Layer, TakesAnEffectAwayWithItsClip) {
    const auto stars = [this] { return m_anim->Owner()->FindChild("Particle-FX_CH_Fall") != nullptr; };
    // The third field is the path of an effect. It hangs below the animation's object, under
    // "Particle-" and the last part of its path.
    m_anim->m_stateNames[State::Idle] = {{"Idle", 1, "Prefab/FX/FX_CH_Fall"}};
    m_anim->Play(State::Idle, true);
    EXPECT_TRUE(stars());
    m_anim->Play(State::WigWag, true);
    // Gives the removal a frame, so it need not happen within Play itself.
    Frames();
    EXPECT_FALSE(stars());
}

TEST_F(Layer, GoesOnWhenItIsShownAgain) {
    m_anim->Play(State::WigWag, true, true);
    // Hidden for a second, both parts must play on afterwards without a new call to Play.
    m_anim->Owner()->SetActive(false);
    Pass(1);
    m_anim->Owner()->SetActive(true);
    EXPECT_TRUE(m_anim->IsPlaying(0, State::WigWag) && m_anim->IsPlaying(1, State::WigWag));
}

// A resident as the island has them.
class Resident : public WorldTest {
protected:
    void SetUp() override {
        WorldTest::SetUp();
        const Log::Capture quiet;  // there are no tables
        CharacterManager::Instance();
        m_model = CreateFrom("Prefab/Folk/Resident")->Add<CharacterModel>();
    }

    SceneObject* Joint(const char* name) const { return m_model->Owner()->Find(name); }
    std::vector<glm::mat4> Pose(const std::string& clip, float second) const {
        m_model->SampleAnimation(clip, second);
        std::vector<glm::mat4> pose;
        // Takes the parts in the order of the tree. As the figure keeps its parts, the same index
        // means the same part in two poses, and they can be compared one by one.
        m_model->Owner()->ForEachInTree([&](SceneObject& part) { pose.push_back(part.ToWorld()); });
        return pose;
    }

    // Compares the first and the last moment of a clip with the first moment of Idle. Three
    // columns of a matrix are the axes and one is the place, so a part may neither be turned nor
    // moved by more than 0.02. Clips that keep to this can follow each other without a jump. Both
    // clip players must have the clip.
    void ExpectStandingAtBothEnds(const std::string& clip) const {
        const auto standing = Pose("MN_BS_00_Idle", 0);
        for (const Ref<ClipPlayer>& part : m_model->m_animation->m_clipAnimators) {
            const ClipState* played = part->Find(clip);
            ASSERT_TRUE(played) << clip;
            for (const float second : {0.0f, played->Length()}) {
                const auto pose = Pose(clip, second);
                for (size_t i = 0; i < pose.size(); ++i)
                    for (int column = 0; column < 4; ++column)
                        EXPECT_LT(glm::distance(pose[i][column], standing[i][column]), 0.02f) << clip;
            }
        }
    }

    CharacterModel* m_model = nullptr;
};

TEST_F(Resident, BeginsAndEndsInOnePoseWhateverTheyDoAlone) {
    for (const State state : {State::Idle, State::Focusing, State::WigWag, State::Event1, State::Jump1, State::Jump2,
                              State::Drink, State::Throw})
        for (const auto& clip : m_model->m_animation->m_stateNames.at(state)) ExpectStandingAtBothEnds(clip.m_name);
}

TEST_F(Resident, KnowsEveryMoveThatCanBeOwned) {
    const auto& table = TableDataManager::TableOf<DSCharacter_Animation>();
    std::ifstream sheet(Resources::Root() / "tables/Character_Animation.csv");
    const std::string text{std::istreambuf_iterator<char>(sheet), {}};
    // The sheet is compiled straight into the manager's own table, as the fixture loads none.
    // TableOf only hands it out as const, hence the cast.
    TableCompiler(TableDataManager::Instance()).Read(const_cast<std::remove_cvref_t<decltype(table)>&>(table), text);
    // With an empty table the loop below would pass without checking anything.
    EXPECT_NE(table.begin(), table.end());
    for (const DSCharacter_Animation& move : table) {
        ExpectStandingAtBothEnds(move.Name);
        EXPECT_TRUE(move.FX.empty() || Resources::Exists<Template>(move.FX)) << move.FX;
        EXPECT_TRUE(Resources::Exists<SoundClip>(move.SFX)) << move.SFX;
        // A preview finds the same clips by their paths.
        for (const int part : {0, 1}) {
            ClipPlayer& player = *m_model->m_animation->m_clipAnimators[static_cast<size_t>(part)];
            // Part 0 takes the path of the body and part 1 that of the antenna. Both clips have to
            // go by the name of the move, or they could not be started together.
            GameUtil::LoadAndPlayAnimation(player, Wrap::Loop, part == 0 ? move.Body : move.Antenna);
            EXPECT_TRUE(player.IsPlaying(move.Name)) << move.Name;
        }
    }
}

// Whatever touches the ground goes back under the body as fast as the AI takes that forward.
void ExpectFirmSteps(CharacterBaseModel& walker, const std::string& clip, std::vector<std::string> feet) {
    constexpr float Step = 0.02f;
    // The speed comes from the AI, so it must be set before this is called.
    const float speed = walker.AI()->m_velocity;
    const float seconds = walker.m_animation->m_clipAnimators[0]->Find(clip)->Length();
    const auto place = [&](const std::string& foot, float second) {
        // Sampling moves only the joints and not the walker, so a foot that carries is seen
        // sliding backwards here.
        walker.SampleAnimation(clip, second);
        return walker.Owner()->Find(foot)->Position();
    };
    for (const std::string& foot : feet) {
        // The height of the ground is taken 0.005 seconds into the clip, so the clip has to begin
        // with this foot down.
        const float ground = place(foot, 0.25f * Step).y;
        float standing = 0;
        for (int i = 0; i < static_cast<int>(std::round(seconds / Step)); ++i) {
            const float second = static_cast<float>(i) * Step;
            const glm::vec3 before = place(foot, second), after = place(foot, second + Step);
            // Both ends of the step must be within a millimetre of the ground; a foot that is just
            // landing or lifting has another speed.
            if (std::max(before.y, after.y) > ground + 1e-3f) continue;  // in the air
            standing += Step;
            // Forward is +z, so at a speed of 1 a standing foot must go back by 0.02 in each step
            // of 0.02 seconds.
            EXPECT_NEAR((before.z - after.z) / Step, speed, 0.05f) << clip << " at " << second;
        }
        // A foot that hardly touches the ground would pass the check above almost untested, so it
        // must stand for more than 0.3 of the clip.
        EXPECT_GT(standing, 0.3f * seconds) << clip;
    }
}

TEST_F(Resident, StandsStillOnTheFootThatCarries) {
    ExpectFirmSteps(*m_model, "MN_BS_00_Walk", {"Foot_L"});
    for (const char* name : {"Chick", "Hedgehog", "Crab"}) {
        auto* helper = CreateFrom(std::string("Prefab/Folk/") + name)->Get<NpcBaseModel>();
        // The helper is fresh from its prefab, and its speed is still only in the model;
        // ExpectFirmSteps asks the AI for it.
        helper->AI()->m_velocity = helper->m_velocity;
        ExpectFirmSteps(*helper, std::string(name) + "_Move", {name == std::string("Crab") ? "Legs_A" : "Root"});
    }
}

TEST_F(Resident, IsNeitherSeenNorTappedWhileEverybodyIsHidden) {
    const auto isTapped = [] {
        // The ray runs along -z through the middle of the body, 0.7 above the origin. It meets
        // every layer but Unseen, so a body may be hidden by moving it to that layer.
        return Physics::Raycast({{0, 0.7f, 5}, {0, 0, -1}}, 10, ~(1 << Layers::Unseen)).has_value();
    };
    const auto isSeen = [&] {
        // Process takes over the flags, and the frame after it lets the physics know. The figure
        // and the answer of the ray must agree in either case.
        m_model->Process(1 / 30.0f);
        Frames();
        EXPECT_EQ(isTapped(), m_model->m_animation->Owner()->IsActive());
        return isTapped();
    };
    EXPECT_TRUE(isSeen());
    CharacterManager::Instance().IsShow = false;
    EXPECT_FALSE(isSeen());
    // The flag of this one model outweighs IsShow, which is for everybody.
    m_model->IgnoreShowFlag = true;
    EXPECT_TRUE(isSeen());
}

TEST_F(Resident, TurnsTheHeadAsFarAsTheNeckAllows) {
    Frames();
    auto* look = m_model->Owner()->Get<HeadLookController>();
    ASSERT_TRUE(look);
    m_model->PlayAnimation(State::Focusing, false);
    m_model->m_animation->Stop();  // nothing else moves the joints now
    const auto aside = [&](const glm::vec3& target) {
        SceneObject* thing = SceneObject::Create("Thing");
        thing->SetPosition(target);
        look->LookAtTarget = thing;
        look->effect = 1;
        // The head follows gradually, so it gets time to arrive before the angle is measured.
        Frames(150);
        // The angle about the vertical axis from +z to where the head looks; its sign tells left
        // from right.
        return HeadLookController::AngleAroundAxis({0, 0, 1}, Joint("Bip001 Head")->Forward(), {0, 1, 0});
    };
    // The thing is 45 degrees aside. The head has to turn clearly towards it, and equally far to
    // the other side for the mirrored place.
    const float right = aside({3, 0.6f, 3});
    EXPECT_GT(right, 20);
    EXPECT_LT(right, 50);
    EXPECT_NEAR(aside({-3, 0.6f, 3}), -right, 1);
    // Almost straight behind, either way round would do, so only the size of the angle counts.
    EXPECT_NEAR(std::abs(aside({0.1f, 0.6f, -3})), 55, 3);  // 45 of the back and 10 of the neck
    // Without effect the head must be back in its clip's pose after one frame, not drift there.
    look->effect = 0;
    Frames();
    EXPECT_NEAR(Joint("Bip001 Head")->Forward().z, 1, 0.001f);
}

TEST_F(Resident, LetsTheCameraLookElsewhereForAWhile) {
    const SceneObject& pivot = *m_model->m_pivot;
    const glm::vec3 usual = pivot.LocalPosition(), lower = m_model->PivotOrigin - glm::vec3(0, 0.15f, 0);
    bool isThere = false;
    m_model->LocalMovePivot(lower, 0.25f, [&] { isThere = true; });
    // Four frames are less than the quarter of a second that the move takes, ten are more. The
    // callback may come only at the end, with the pivot exactly in place.
    Frames(4);
    EXPECT_FALSE(isThere);
    Frames(6);
    EXPECT_TRUE(isThere);
    EXPECT_EQ(pivot.LocalPosition(), lower);

    m_model->LocalMovePivot({1, 1, 1}, 0.25f, {});
    Frames();
    // Has to end the move that is still running; otherwise that would go on pulling the pivot to
    // {1, 1, 1}.
    m_model->ResetPivot();
    Frames(10);
    EXPECT_EQ(pivot.LocalPosition(), usual);
}

TEST_F(Resident, JumpsWhenAThingSaysSo) {
    auto* board = SceneObject::Create("Board")->Add<CharacterAnimationEvent>();
    board->m_character = m_model;
    // The operation is found by its name and gets its argument as text: "5" is the number of the
    // state WigWag.
    EXPECT_TRUE(Operations::Run(board->Owner(), "PlayAnimation", "5"));
    EXPECT_TRUE(m_model->m_animation->IsCurrentStateType(State::WigWag));
}
}  // namespace
