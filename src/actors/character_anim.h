#pragma once

#include <functional>
#include <map>
#include <queue>
#include <string>
#include <string_view>
#include <vector>

#include "actors/character_animation_state.h"
#include "engine/clip_player.h"

// Plays what somebody does: each state has one or more clips, one of which is drawn by weight. When a clip has ended
// and nothing waits, Idle follows by itself. Stands on the object that is seen, so that hiding that one hides the
// actor; the parts that move (body, sprout) have clips of the same names.
//
//     m_animation->m_stateNames = {{CharacterAnimationState::Idle, {{"Snail_Idle01", 7}, {"Snail_Happy", 3}}}};
//     m_animation->Play(CharacterAnimationState::Idle, true);
class CharacterAnim : public Component {
public:
    struct AnimationData {
        std::string m_name;    // of the clip
        int32_t m_weight = 0;  // among those of the state
        std::string m_fx{};    // an effect that comes with it, and a sound; may be empty
        std::string m_sfx{};
    };
    using PlayCallback = std::function<void(const std::string& clip)>;
    struct AnimInfo {
        CharacterAnimationState m_stateType = CharacterAnimationState::None;
        std::string m_stateName;  // the clip; empty when there is none
        bool m_fade = false;
        bool m_loop = false;
        bool m_pause = false;  // after its end it stays, in its last pose
        std::string m_fx{};
        std::string m_sfx{};
        PlayCallback m_playCallback{};
    };

    // One clip of the state, drawn by weight. What the state or the body lacks is logged, and what plays goes on.
    void Play(CharacterAnimationState state, bool fade, bool loop = false, bool pause = false,
              const PlayCallback& callback = {});
    void Play(CharacterAnimationState state, const std::string& clip, bool fade, bool loop = false, bool pause = false,
              const std::string& fx = {}, const std::string& sfx = {});
    // Just before the present clip ends. Only what was asked for last waits.
    void PlayQueued(CharacterAnimationState state, bool fade, bool loop = false, bool pause = false,
                    const PlayCallback& callback = {});
    // On top of what plays.
    void Blend(CharacterAnimationState state);
    void Blend(const std::string& clip);
    void Stop();                         // freezes the present clip
    void Hold(const std::string& clip);  // the same for its first pose; nothing follows by itself
    void Stop(CharacterAnimationState state);
    // Goes to that share of the present clip, so that a crowd doesn't breathe in step.
    void Skip(float share);

    // A tick of the world. Whoever owns the layer calls it.
    void Process(float dt);

    // The index is that of the part that moves.
    bool IsPlaying(int index, CharacterAnimationState state) const;
    bool IsPlaying(int index, std::string_view clip) const;
    bool IsCurrentStateType(CharacterAnimationState state) const { return m_curAnim.m_stateType == state; }
    ClipState* GetCurState(int index) const;  // of the present clip; null when there is none

    void OnEnable() override;

    static constexpr float m_fadeLength = 0.3f;  // seconds

    std::map<CharacterAnimationState, std::vector<AnimationData>> m_stateNames;
    std::vector<Ref<ClipPlayer>> m_clipAnimators;

    FIELDS(m_clipAnimators)

private:
    const AnimationData* Draw(CharacterAnimationState state) const;
    void Play(AnimInfo info);
    void PlayNext();

    AnimInfo m_curAnim;
    std::queue<AnimInfo> m_queuedAnims;
    Ref<SceneObject> m_effect;  // of the present clip
};
