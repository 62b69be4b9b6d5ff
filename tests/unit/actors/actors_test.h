/*
 * Puts people on a flat, navigable ground and moves them tick by tick. Body builds a figure whose
 * clips are named by state number and then hands over to the AI kind it was made with. Actor
 * places such a body, wakes it and enters it in the CharacterManager under its name, and Ticks
 * then drives the world and that manager together.
 */
#pragma once

#include "../player/player_test.h"

#include "actors/character_anim.h"
#include "actors/character_manager.h"
#include "core/layers.h"
#include "engine/scene_object.h"
#include "engine/world/collider.h"
#include "engine/world/navigation.h"

// People on a flat ground, moved by the ticks of the world. Every state has a clip of its number, two seconds long.
class ActorsTest : public PlayerTest {
protected:
    ActorsTest() { Settings("CharacterUnlockItemID,1\nDefaultCharacterUnlockCost,1\nCharacterUnlockRatio,1"); }

    using State = CharacterAnimationState;

    template<class AIKind> class Body : public CharacterBaseModel {
    public:
        void OnCreate() override {
            auto* animation = SceneObject::Create("Figure", Owner())->template Add<CharacterAnim>();
            auto* clips = animation->Owner()->template Add<ClipPlayer>();
            animation->m_clipAnimators = {clips};
            for (const State state : {State::Idle, State::Focusing, State::Walk, State::Turn, State::WigWag,
                                      State::Event1, State::Jump1, State::ChargeStart, State::ChargeEnd}) {
                const std::string name = std::to_string(static_cast<int>(state));
                clips->Add(Clip{.name = name, .length = 2});
                animation->m_stateNames[state] = {{name, 1}};
            }
            SceneObject::Create("LookAt", Owner())->SetLocalPosition({0, 0.5f, 0.3f});
            CharacterBaseModel::OnCreate();
            SetAI(Owner()->template Add<AIKind>());
        }
        void PlayAnimation(State state, bool fade) override {
            // Only walking and turning loop. The other states end with their two-second clip,
            // which is what lets a test wait for their end.
            m_animation->Play(state, fade, state == State::Walk || state == State::Turn);
        }
    };

    void SetUp() override {
        PlayerTest::SetUp();
        SceneObject* ground = SceneObject::Create("Ground");
        ground->SetLayer(Layers::Ground);
        // Half the height of this box is 0.5, which is why people are placed at y = 0.5.
        ground->Add<BoxCollider>()->SetSize({40, 1, 40});
        ASSERT_TRUE(ground->Add<NavigationMesh>()->Build());
    }

    // Somebody who stands there, looks along z and does nothing by themselves.
    template<class AIKind = CharacterBaseAI>
    static AIKind* Actor(const std::string& name, const glm::vec3& place = {0, 0.5f, 0}) {
        SceneObject* object = SceneObject::CreateAsleep(name);
        object->SetPosition(place);
        auto* body = object->Add<Body<AIKind>>();
        object->Wake();
        CharacterManager::Instance().m_cached.Set(name, body);
        return body->template GetAI<AIKind>();
    }

    // The world's frame comes first, then the manager's update of 1/30 second. 60 ticks are thus
    // two seconds for the manager, the length of one clip.
    static void Ticks(int count = 1) {
        for (int i = 0; i < count; ++i) {
            Frames();
            CharacterManager::Instance().OnUpdate(1 / 30.0f);
        }
    }
    // The ticks until it holds, or 1000.
    template<class F> static int TicksUntil(F holds) {
        // Asks before it ticks, so the answer is 0 if the condition holds already. 1000 means that
        // it did not come true in time, so callers have to check the number.
        int ticks = 0;
        for (; ticks < 1000 && !holds(); ++ticks) Ticks();
        return ticks;
    }
    static bool Shows(const CharacterBaseAI* ai, State state) {
        return ai->m_owner->m_animation->IsCurrentStateType(state);
    }
    static glm::vec3 PlaceOf(const CharacterBaseAI* ai) { return ai->Owner()->Position(); }
};
