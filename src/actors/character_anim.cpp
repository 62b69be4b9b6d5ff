/*
 * Picks a clip for a state and plays it on the moving parts together. The public calls to start a
 * clip pack their wishes into an AnimInfo; the private Play starts the parts, keeps it as
 * m_curAnim and sets off effect, sound and callback. Process watches the time of that clip, starts
 * the queued one shortly before the end, or empties m_curAnim. An empty clip name there means that
 * the next tick plays what is queued, or Idle.
 */
#include "actors/character_anim.h"

#include "common/lottery_logic.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "engine/log.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(CharacterAnim);

namespace {
bool IsEndless(const ClipState& clip) { return clip.wrap == Wrap::Loop || clip.wrap == Wrap::PingPong; }
}  // namespace

// Weights of 7 and 3 draw the first clip in 70% of cases. The result points into m_stateNames and
// is null when nothing could be drawn, so callers copy what they need at once.
const CharacterAnim::AnimationData* CharacterAnim::Draw(CharacterAnimationState state) const {
    const auto clips = m_stateNames.find(state);
    LotteryLogic::Weights<const AnimationData*> weights;
    if (clips != m_stateNames.end())
        for (const AnimationData& clip : clips->second) weights.emplace_back(&clip, clip.m_weight);
    const AnimationData* drawn = nullptr;
    if (!LotteryLogic::Choice(weights, drawn))
        Log::Error("{} has no clip for state {}", Owner()->Path(), static_cast<int32_t>(state));
    return drawn;
}

void CharacterAnim::Play(CharacterAnimationState state, bool fade, bool loop, bool pause,
                         const PlayCallback& callback) {
    if (const AnimationData* clip = Draw(state))
        Play({state, clip->m_name, fade, loop, pause, clip->m_fx, clip->m_sfx, callback});
}

void CharacterAnim::Play(CharacterAnimationState state, const std::string& clip, bool fade, bool loop, bool pause,
                         const std::string& fx, const std::string& sfx) {
    Play({state, clip, fade, loop, pause, fx, sfx, {}});
}

void CharacterAnim::Play(AnimInfo info) {
    const std::string& name = info.m_stateName;
    // The first part decides whether the clip exists. This is checked before anything changes, so
    // a wrong name leaves the present clip alone.
    if (m_clipAnimators.empty() || !m_clipAnimators.front()->Find(name)) {
        Log::Error("{} has no clip {}", Owner()->Path(), name);
        return;
    }
    for (const Ref<ClipPlayer>& animator : m_clipAnimators) {
        ClipState* part = animator->Find(name);
        // The first part without the clip ends the round, so the order of m_clipAnimators matters:
        // those after it aren't started either.
        if (!part) break;
        // Stop and Blend leave their marks on the same ClipState, a speed of 0 or an additive
        // upper layer, and these must be undone.
        part->speed = 1;
        part->layer = 0;
        part->additive = false;
        part->wrap = info.m_loop ? Wrap::Loop : Wrap::ClampForever;
        animator->SetEnabled(true);
        // With a fade, a clip that is still enabled and doesn't loop is restarted. Others are
        // faded in.
        if (!info.m_fade)
            animator->Play(name);
        else if (part->enabled && !info.m_loop)
            animator->Restart(name, m_fadeLength);
        else
            animator->CrossFade(name, m_fadeLength);
    }
    // From here on the name must be read from m_curAnim, as the reference above points into what
    // has been moved away.
    m_curAnim = std::move(info);
    if (m_effect) m_effect->Destroy();  // who wakes up doesn't snore on
    if (const ClipState* clip = GetCurState(0); clip && !m_curAnim.m_fx.empty())
        m_effect = ResourceManager::SpawnEffect(m_curAnim.m_fx, clip->Length(), Owner());
    if (!m_curAnim.m_sfx.empty()) SoundManager::Instance().PlaySFX(m_curAnim.m_sfx);
    // The callback is taken out before it runs, so that it comes once, even if OnEnable plays the
    // same clip again.
    if (const PlayCallback callback = std::exchange(m_curAnim.m_playCallback, {})) callback(m_curAnim.m_stateName);
}

void CharacterAnim::PlayQueued(CharacterAnimationState state, bool fade, bool loop, bool pause,
                               const PlayCallback& callback) {
    if (m_curAnim.m_stateName.empty()) {
        Play(state, fade, loop, pause, callback);
        return;
    }
    // The queue is emptied before the draw, so a state without clips cancels what was waiting,
    // too.
    m_queuedAnims = {};
    if (const AnimationData* clip = Draw(state))
        m_queuedAnims.push({state, clip->m_name, fade, loop, pause, clip->m_fx, clip->m_sfx, callback});
}

void CharacterAnim::PlayNext() {
    // It leaves the queue before it plays, because its callback may queue another one, which a
    // later pop would remove.
    AnimInfo next = std::move(m_queuedAnims.front());
    m_queuedAnims.pop();
    Play(std::move(next));
}

void CharacterAnim::Blend(CharacterAnimationState state) {
    if (const AnimationData* clip = Draw(state)) Blend(clip->m_name);
}

// The blended clip isn't entered in m_curAnim, so Process doesn't wait for it and IsPlaying
// doesn't report it. It starts from its beginning each time.
void CharacterAnim::Blend(const std::string& clip) {
    for (const Ref<ClipPlayer>& animator : m_clipAnimators) {
        ClipState* part = animator->Find(clip);
        if (!part) return;
        part->speed = 1;
        part->layer = 1;
        part->additive = true;
        part->wrap = Wrap::ClampForever;
        part->time = 0;
        animator->SetEnabled(true);
        animator->Blend(clip);
    }
}

void CharacterAnim::Stop() {
    for (size_t i = 0; i < m_clipAnimators.size(); ++i) {
        ClipState* clip = GetCurState(static_cast<int>(i));
        if (!clip) return;
        // m_curAnim stays as it is, so this still counts as the present clip. The next Play
        // restores the speed and enables the parts.
        clip->speed = 0;
        m_clipAnimators[i]->SetEnabled(false);
    }
}

void CharacterAnim::Hold(const std::string& clip) {
    // A waiting clip would otherwise replace the held pose on a later tick. Play has to come
    // before Stop, which freezes whatever is present.
    m_queuedAnims = {};
    Play(CharacterAnimationState::Point, clip, false, false, true);
    Stop();
}

void CharacterAnim::Stop(CharacterAnimationState state) {
    const auto clips = m_stateNames.find(state);
    if (clips == m_stateNames.end()) return;
    for (const Ref<ClipPlayer>& animator : m_clipAnimators)
        for (const AnimationData& clip : clips->second) animator->Stop(clip.m_name);
}

void CharacterAnim::Skip(float share) {
    // A share of 0.25 puts a clip of 4 seconds at its first second.
    for (size_t i = 0; i < m_clipAnimators.size(); ++i)
        if (ClipState* clip = GetCurState(static_cast<int>(i))) clip->time = share * clip->Length();
}

void CharacterAnim::Process(float) {
    if (m_clipAnimators.empty()) return;
    if (m_curAnim.m_stateName.empty()) {
        if (m_queuedAnims.empty())
            Play(CharacterAnimationState::Idle, true);
        else
            PlayNext();
        return;
    }
    for (size_t i = 0; i < m_clipAnimators.size(); ++i) {
        const ClipState* clip = GetCurState(static_cast<int>(i));
        if (!clip) continue;
        const bool ends = !IsEndless(*clip);
        // With a fade of 0.3 seconds, the queued clip starts at 1.7 of a clip of 2 seconds. An
        // endless clip has no such moment, so the queue waits until it is no longer enabled. A
        // clip with m_pause gives way to the queue as well, but is never cleared by its end.
        if (!m_queuedAnims.empty() && (!clip->enabled || (ends && clip->Length() - clip->time <= m_fadeLength)))
            PlayNext();
        else if (ends && clip->NormalisedTime() >= 1 && !m_curAnim.m_pause)
            m_curAnim = {.m_pause = true};
    }
}

bool CharacterAnim::IsPlaying(int index, CharacterAnimationState state) const {
    const auto clips = m_stateNames.find(state);
    return clips != m_stateNames.end() &&
           std::ranges::any_of(clips->second, [&](const AnimationData& clip) { return IsPlaying(index, clip.m_name); });
}

bool CharacterAnim::IsPlaying(int index, std::string_view clip) const {
    if (clip != m_curAnim.m_stateName) return false;
    const ClipState* state = GetCurState(index);
    // A clamped clip keeps its last pose, so its time has to tell that it is over.
    if (!state || (state->wrap == Wrap::ClampForever && state->NormalisedTime() >= 1)) return false;
    return m_clipAnimators[static_cast<size_t>(index)]->IsPlaying(clip);
}

ClipState* CharacterAnim::GetCurState(int index) const {
    const auto i = static_cast<size_t>(index);
    // A negative index becomes a huge number in the cast and is caught by the comparison with the
    // size.
    if (m_curAnim.m_stateName.empty() || i >= m_clipAnimators.size() || !m_clipAnimators[i]) return nullptr;
    return m_clipAnimators[i]->Find(m_curAnim.m_stateName);
}

void CharacterAnim::OnEnable() {
    // The present clip starts over with its effect and sound. After a clip has run out the state
    // is None, and Process picks the next one.
    if (m_curAnim.m_stateType != CharacterAnimationState::None) Play(AnimInfo(m_curAnim));
}
