/*
 * Plays clips on an object and blends them. A state holds a clip's time, weight and layer; a slot
 * stands for one property of one object and is shared by the states that move it, each of whose
 * tracks is bound to a slot by index. Play, CrossFade and their kin only change states. In each
 * step AdvanceAll has every enabled player move its states on, mix them into the slots, write the
 * slots, end what is over, start what is queued and, last, run the events that came due.
 */
#include "engine/clip_player.h"

#include "engine/log.h"
#include "engine/operation.h"
#include "engine/packed_rotation.h"
#include "engine/scene_object.h"
#include "engine/world.h"

REGISTER_COMPONENT(ClipPlayer);

namespace {
// The enabled players. One that leaves during the walk leaves a gap, which the walk closes.
std::vector<ClipPlayer*> s_players;

// Where in the clip a time is that may have gone on beyond its length.
float TimeInClip(const ClipState& state) {
    // With length 2, time 2.5 is round 1 with 0.5 left over: a loop stands at 0.5, a ping-pong on
    // its way back at 1.5. Floor and abs make negative times work as well: -0.5 is round -1 with
    // 1.5 left over. A length of 0 would divide by zero and gives 0.
    const double length = state.Length();
    if (length <= 0) return 0;
    if (state.wrap == Wrap::Once || state.wrap == Wrap::ClampForever)
        return static_cast<float>(std::clamp(state.time, 0.0, length));
    const double round = std::floor(state.time / length);
    const double time = state.time - round * length;
    return static_cast<float>(state.wrap == Wrap::PingPong && std::fmod(std::abs(round), 2) == 1 ? length - time
                                                                                                 : time);
}
}  // namespace

// The speed has no sign; AdvanceState finds the direction. From 0.25 to 1 in 0.5 seconds is 1.5 a
// second. Without a duration the weight is set at once and no fade is left running.
void ClipState::Fade(float weightTo, float seconds) {
    m_fadeTo = weightTo;
    m_fadeSpeed = seconds > 0 ? std::abs(weightTo - weight) / seconds : 0;
    if (seconds <= 0) weight = weightTo;
}

// The authored clips become states at the first use, which may come before any hook has run.
void ClipPlayer::Prepare() const {
    if (m_isPrepared) return;
    auto* self = const_cast<ClipPlayer*>(this);
    // Must be set before the loop: Add looks the name up through States, which calls Prepare
    // again.
    self->m_isPrepared = true;
    for (const Clip* clip : m_clips)
        if (clip) self->Add(clip);
}

const std::vector<std::unique_ptr<ClipState>>& ClipPlayer::States() const {
    Prepare();
    return m_states;
}

ClipState* ClipPlayer::Find(std::string_view name) {
    for (const auto& state : States())
        if (state->m_name == name) return state.get();
    return nullptr;
}

float ClipPlayer::LengthOf(std::string_view name) const {
    const ClipState* state = Find(name);
    return state ? state->Length() : 0;
}

// A default that is named but not found gives null, not the first clip.
ClipState* ClipPlayer::DefaultClip() {
    if (!m_default.empty()) return Find(m_default);
    return States().empty() ? nullptr : m_states.front().get();
}

// A state of the same name is reset in place, bindings included, so pointers to it stay valid. As
// each state has its own allocation, they also survive growth of the list.
ClipState& ClipPlayer::Place(std::string_view name) {
    ClipState* state = Find(name);
    if (!state) state = m_states.emplace_back(std::make_unique<ClipState>()).get();
    *state = {};
    state->m_name = name;
    return *state;
}

ClipState& ClipPlayer::Add(const Clip* resource) {
    ClipState& state = Place(resource->name);
    state.m_clip = resource;
    state.wrap = resource->wrap;
    return state;
}

ClipState& ClipPlayer::Add(Clip copy) {
    auto own = std::make_unique<const Clip>(std::move(copy));
    ClipState& state = Add(own.get());
    // Only now, because Add resets the state and would drop the clip again. The clip is on the
    // heap already, so the pointer the state has taken stays right.
    state.m_own = std::move(own);
    return state;
}

ClipState* ClipPlayer::Start(std::string_view name) {
    ClipState* state = Find(name);
    if (!state) return nullptr;
    // One that is still playing goes on from where it is; what has ended begins anew.
    if (!state->enabled || state->IsOver()) {
        state->time = 0;
        // Lets AdvanceState count events at time 0, which it would otherwise pass over.
        state->m_isFresh = true;
        // A state that is over but still enabled, such as a clamped one, keeps its weight, so that
        // starting anew does not make the blend jump.
        if (!state->enabled) state->weight = 0;
    }
    state->enabled = true;
    return state;
}

void ClipPlayer::StopState(ClipState& state) {
    state.enabled = false;
    state.weight = 0;
    state.time = 0;
    state.m_fadeSpeed = 0;
}

bool ClipPlayer::Play() {
    const ClipState* state = DefaultClip();
    return state && Play(state->m_name);
}

// Stops the whole layer, this clip included, so it begins at 0 even when it was playing. Other
// layers play on.
bool ClipPlayer::Play(std::string_view name) {
    ClipState* state = Find(name);
    if (!state) return false;
    m_queue.clear();
    for (const auto& other : m_states)
        if (other->layer == state->layer) StopState(*other);
    Start(name)->Fade(1, 0);
    return true;
}

// Unlike Play, a clip that is still running is not set back. The others keep playing while they
// fade, and Advance stops them once their weight is 0.
bool ClipPlayer::CrossFade(std::string_view name, float seconds) {
    ClipState* state = Find(name);
    if (!state) return false;
    m_queue.clear();
    for (const auto& other : m_states)
        if (other.get() != state && other->enabled && other->layer == state->layer) {
            other->Fade(0, seconds);
            if (seconds <= 0) StopState(*other);
        }
    Start(name)->Fade(1, seconds);
    return true;
}

bool ClipPlayer::Restart(std::string_view name, float seconds) {
    // Asked before Play, which would make the answer true.
    const bool isSeen = IsPlaying();
    if (!Play(name)) return false;
    // The pose last written is frozen and blended out by Write, so a clip can fade into its own
    // beginning, which CrossFade cannot do with a single state. 0.2 seconds give a speed of 5 a
    // second.
    for (Slot& slot : m_slots) slot.left = slot.last;
    m_leftWeight = isSeen && seconds > 0 ? 1.0f : 0.0f;
    m_leftSpeed = seconds > 0 ? 1 / seconds : 0;
    return true;
}

bool ClipPlayer::PlayQueued(std::string_view name, float fadeSeconds) {
    if (!Find(name)) return false;
    m_queue.push_back({std::string(name), fadeSeconds});
    // With nothing in the way the clip starts right here, not in the next step.
    StartQueued();
    return true;
}

// Leaves the other clips and the queue as they are.
bool ClipPlayer::Blend(std::string_view name, float weight, float seconds) {
    ClipState* state = Start(name);
    if (state) state->Fade(weight, seconds);
    return state != nullptr;
}

// Writes nothing back: the object stays in the pose it was given last.
void ClipPlayer::Stop() {
    m_queue.clear();
    for (const auto& state : States()) StopState(*state);
}

void ClipPlayer::Stop(std::string_view name) {
    if (ClipState* state = Find(name)) StopState(*state);
}

bool ClipPlayer::IsPlaying() const {
    return IsActive() && std::ranges::any_of(States(), [](const auto& state) { return state->enabled; });
}

bool ClipPlayer::IsPlaying(std::string_view name) const {
    const ClipState* state = Find(name);
    return state && state->enabled && IsActive();
}

bool ClipPlayer::Sample(float time) {
    const ClipState* state = DefaultClip();
    return state && Sample(state->Name(), time);
}

// Writes one clip's values at once, past weights, layers and the state's own time. The time is not
// wrapped into the clip, and slot.last stays as it was, so Restart does not blend from this pose.
bool ClipPlayer::Sample(std::string_view name, float time) {
    ClipState* state = Find(name);
    if (!state) return false;
    Bind(*state);
    for (size_t i = 0; i < state->m_bindings.size(); ++i) {
        ClipState::Binding& binding = state->m_bindings[i];
        if (binding.slot < 0) continue;
        const AnimatedProperty& property = m_slots[static_cast<size_t>(binding.slot)].property;
        if (property.IsAlive()) property.Set(state->m_clip->tracks[i].Sample(time, binding.cursor));
    }
    return true;
}

void ClipPlayer::OnEnable() {
    m_place = s_players.size();
    s_players.push_back(this);
    if (m_auto) Play();
}

void ClipPlayer::OnDisable() {
    // AdvanceAll may be walking the list, so the entry is emptied rather than erased; m_place
    // finds it without a search.
    s_players[m_place] = nullptr;
    Stop();
}

void ClipPlayer::AdvanceAll(float seconds) {
    // The count is taken once, so players that join during the walk wait for the next step. Going
    // by index matters because joining may move the list in memory.
    for (size_t i = 0, count = s_players.size(); i < count; ++i) {
        ClipPlayer* player = s_players[i];
        if (!player) continue;  // left during the walk
        World::Try(player, "a clip", [&] { player->Advance(seconds); });
    }
    if (!std::erase(s_players, nullptr)) return;
    // Erasing has shifted those behind the gaps, and OnDisable needs their right places.
    for (size_t i = 0; i < s_players.size(); ++i) s_players[i]->m_place = i;
}

void ClipPlayer::Advance(float seconds) {
    // An event may stop, change or destroy anything here: what is due is remembered by value.
    std::vector<ClipEvent> due;
    bool isAny = false;
    for (const auto& state : m_states) {
        if (!state->enabled) continue;
        isAny = true;
        AdvanceState(*state, seconds, due);
    }
    if (!isAny) return;
    m_leftWeight = std::max(m_leftWeight - m_leftSpeed * seconds, 0.0f);
    Pose();
    // Comes after Pose so that a clip's last pose is written before its state is set back to 0. A
    // state about to fade in also has weight 0, which is why the target and the speed are tested
    // as well.
    for (const auto& state : m_states) {
        const bool isFadedOut = state->weight <= 0 && state->m_fadeTo <= 0 && state->m_fadeSpeed == 0;
        if (state->enabled && ((state->wrap == Wrap::Once && state->IsOver()) || isFadedOut)) StopState(*state);
    }
    StartQueued();
    if (due.empty()) return;

    // An event may destroy the object and this player with it. From here on only locals are used,
    // and the owner is tested before each call.
    const Ref<SceneObject> owner(Owner());
    for (const ClipEvent& event : due)
        if (owner && !Operations::Run(owner.Get(), event.operation, event.argument))
            Log::Warning("a clip of {} calls {}, which none of its components has", owner->Name(), event.operation);
}

void ClipPlayer::AdvanceState(ClipState& state, float seconds, std::vector<ClipEvent>& due) {
    const float step = state.m_fadeSpeed * seconds;
    if (state.m_fadeSpeed > 0) {
        const float left = state.m_fadeTo - state.weight;
        state.weight += std::clamp(left, -step, step);
        // Sets the target exactly, so that the tests for a weight of 0 hold. From 0.9 to 1 with a
        // step of 0.25, the fade ends here.
        if (std::abs(left) <= step) {
            state.weight = state.m_fadeTo;
            state.m_fadeSpeed = 0;
        }
    }

    // Events count when they lie after `before` and up to the new time, so none fires twice on a
    // border between steps. Starting just below 0 lets one at 0 fire, once for each start.
    const double before = std::exchange(state.m_isFresh, false) ? -1e-6 : state.time;
    state.time += seconds * state.speed;
    const std::vector<ClipEvent>& events = state.m_clip->events;
    const double length = state.Length();
    // Standing still or running backwards calls no events.
    if (events.empty() || state.time <= before) return;
    // Every round that this step touches, forwards or, when it swings back, mirrored.
    const bool isEndless = length > 0 && (state.wrap == Wrap::Loop || state.wrap == Wrap::PingPong);
    // With length 1, a step from 0.9 to 1.3 touches rounds 0 and 1: an event at 0.2 is due at 1.2.
    // A step over several rounds calls it once in each.
    const int first = isEndless ? std::max(static_cast<int>(before / length), 0) : 0;
    const int last = isEndless ? static_cast<int>(state.time / length) : 0;
    for (int round = first; round <= last; ++round) {
        // On the way back, with length 2, an event at 0.5 falls on 2 + 1.5 = 3.5. Walking the
        // events in reverse keeps them in the order of time.
        const bool goesBack = state.wrap == Wrap::PingPong && round % 2 == 1;
        for (size_t i = 0; i < events.size(); ++i) {
            const ClipEvent& event = events[goesBack ? events.size() - 1 - i : i];
            const double time = round * length + (goesBack ? length - event.time : event.time);
            if (time > before && time <= state.time) due.push_back(event);
        }
    }
}

void ClipPlayer::StartQueued() {
    while (!m_queue.empty()) {
        // A copy, since CrossFade clears the queue that holds the name.
        const Queued next = m_queue.front();
        const ClipState* state = Find(next.name);
        const bool isBusy = state && std::ranges::any_of(m_states, [&](const auto& other) {
                                if (!other->enabled || other->layer != state->layer) return false;
                                // A clip that ends makes way early enough for the fade to finish
                                // with it: with length 2, speed 1 and a fade of 0.3, the next
                                // starts from 1.7. A looping one blocks its layer until it is
                                // stopped or has faded out.
                                const bool ends = other->wrap == Wrap::Once || other->wrap == Wrap::ClampForever;
                                return !ends || other->time + next.fade * other->speed < other->Length();
                            });
        if (isBusy) return;
        // Playing clears the queue: the others wait for this one.
        std::vector<Queued> others(m_queue.begin() + 1, m_queue.end());
        if (state) {
            // Without this, a clip queued behind itself would just go on from where it is, as
            // Start does not set back one that is still playing.
            StopState(*Find(next.name));
            CrossFade(next.name, next.fade);
        }
        m_queue = std::move(others);
    }
}

// Done once for each state: binding i belongs to track i. A track whose property was not found
// keeps slot -1 and is skipped from then on.
void ClipPlayer::Bind(ClipState& state) {
    const std::vector<ClipTrack>& tracks = state.m_clip->tracks;
    if (state.m_bindings.size() == tracks.size()) return;
    for (const ClipTrack& track : tracks) {
        ClipState::Binding& binding = state.m_bindings.emplace_back();
        binding.slot = FindSlot(track);
        // Additive clips add only their difference from this first value.
        binding.first = track.Sample(0, binding.cursor);
    }
}

int ClipPlayer::FindSlot(const ClipTrack& track) {
    for (size_t i = 0; i < m_slots.size(); ++i)
        if (m_slots[i].target == track.target && m_slots[i].name == track.property) return static_cast<int>(i);
    SceneObject* object = track.target.empty() ? Owner() : Owner()->Find(track.target);
    const AnimatedProperty property(object, track.property);
    if (!property) return -1;
    // The value found at the first binding becomes the rest, on which additive clips build when no
    // other clip moves the property.
    const glm::vec4 now = property.Get();
    m_slots.push_back(
        {.target = track.target, .name = track.property, .property = property, .rest = now, .last = now, .left = now});
    return static_cast<int>(m_slots.size()) - 1;
}

void ClipPlayer::Pose() {
    // All binding comes first, because it may add slots, and the loop below has to clear those
    // too.
    for (const auto& state : m_states)
        if (state->enabled) Bind(*state);
    for (Slot& slot : m_slots) {
        slot.sum = slot.added = {0, 0, 0, 0};
        slot.weight = slot.layerWeight = 0;
        slot.hasAdded = false;
    }

    // From the highest layer down: each covers what is below it by its weight.
    std::vector<ClipState*> playing;
    for (const auto& state : m_states)
        if (state->enabled && state->weight > 0) playing.push_back(state.get());
    std::ranges::sort(playing, std::greater(), &ClipState::layer);
    for (size_t begin = 0; begin < playing.size();) {
        size_t end = begin;
        float total = 0;
        for (; end < playing.size() && playing[end]->layer == playing[begin]->layer; ++end)
            if (!playing[end]->additive) total += playing[end]->weight;
        for (; begin < end; ++begin) {
            ClipState& state = *playing[begin];
            // Shares are scaled down only above a sum of 1: two clips at 1 get 0.5 each, while one
            // alone at 0.3 keeps 0.3 and leaves the rest to lower layers.
            Mix(state, state.additive ? state.weight : state.weight / std::max(total, 1.0f));
        }
        // Added only when the layer is complete, so that clips of one layer do not cover each
        // other.
        for (Slot& slot : m_slots) slot.weight += std::exchange(slot.layerWeight, 0.0f);
    }
    // A track may switch off this very object, or destroy what others move.
    for (size_t i = 0; i < m_slots.size(); ++i) Write(m_slots[i]);
}

void ClipPlayer::Mix(ClipState& state, float weight) {
    const float time = TimeInClip(state);
    for (size_t i = 0; i < state.m_bindings.size(); ++i) {
        ClipState::Binding& binding = state.m_bindings[i];
        if (binding.slot < 0) continue;
        Slot& slot = m_slots[static_cast<size_t>(binding.slot)];
        const bool isTurn = slot.property.What() == AnimatedProperty::Kind::Rotation;
        glm::vec4 value = state.m_clip->tracks[i].Sample(time, binding.cursor);
        if (!state.additive) {
            // What higher layers have left over: if they hold 0.75, a full weight here gets 0.25.
            const float share = weight * (1 - slot.weight);
            if (share <= 0) continue;
            // Opposite signs of the same turn would cancel out in the sum.
            if (isTurn && glm::dot(slot.sum, value) < 0) value = -value;
            slot.sum += share * value;
            slot.layerWeight += share;
        } else if (isTurn) {
            // The turn since the clip's first value, of which slerp takes the weighted part. It is
            // applied on the right, here and in Write; the order matters for turns.
            const glm::quat change = glm::inverse(UnpackRotation(binding.first)) * UnpackRotation(value);
            const glm::quat part = glm::slerp(glm::quat(1, 0, 0, 0), change, weight);
            slot.added = PackRotation(slot.hasAdded ? UnpackRotation(slot.added) * part : part);
            slot.hasAdded = true;
        } else {
            // With a first value of 10, a value of 14 at weight 0.5 adds 2.
            slot.added += weight * (value - binding.first);
            slot.hasAdded = true;
        }
    }
}

void ClipPlayer::Write(Slot& slot) const {
    // A slot that no clip moves now is left alone, so other code can set the property.
    if ((slot.weight <= 0 && !slot.hasAdded) || !slot.property.IsAlive()) return;
    const bool isTurn = slot.property.What() == AnimatedProperty::Kind::Rotation;
    // Dividing by the weight gives a mean: a lone clip at 0.4 with value 10 sums to 4 and still
    // shows 10. So a clip fading in alone does not blend with the rest pose.
    glm::vec4 value = slot.weight > 0 ? slot.sum / slot.weight : slot.rest;
    if (m_leftWeight > 0)
        value = glm::mix(value, isTurn && glm::dot(value, slot.left) < 0 ? -slot.left : slot.left, m_leftWeight);
    if (isTurn) {
        // A mean of quaternions is shorter than 1 and would not be a pure turn.
        value = glm::normalize(value);
        if (slot.hasAdded) value = PackRotation(UnpackRotation(value) * UnpackRotation(slot.added));
    } else {
        value += slot.added;
    }
    // Kept even when nothing is written below, as Restart blends from it.
    slot.last = value;
    // What holds still costs nothing further on.
    if (slot.property.Get() != value) slot.property.Set(value);
}
