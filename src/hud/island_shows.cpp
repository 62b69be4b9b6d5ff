/*
 * Queues the shows of the island and runs them one after another. Await adds to the queue;
 * PlayNext tidies it, counts the pause down and starts the front show when nothing holds it back.
 * Shows begun elsewhere join through GiveStage and block the queue in the same way.
 */
#include "hud/island_shows.h"

#include <algorithm>

#include "core/island.h"
#include "data/signed_in.h"
#include "engine/time.h"
#include "engine/world.h"
#include "ui/game_notification_manager.h"
#include "ui/ui_coroutine_skip.h"
#include "ui/ui_manager.h"

namespace {
std::vector<IslandShows::Show> s_turns = OfPlayer(s_turns);
std::vector<RoutineHandle> s_onStage = OfPlayer(s_onStage);
constexpr float BreathSeconds = 1.5f;  // between two of them one sees the gifts fly
int s_ticksToSee = OfPlayer(s_ticksToSee);
int64_t s_heldBackIn = OfPlayer(s_heldBackIn);  // that frame

Routine Perform(IslandShows::Show show) {
    try {
        co_await show.play();
    } catch (...) {
        // The final state is set and the skip screen hidden before the error is passed on.
        World::Try(show.of.Get(), "the end of a show", [&] {
            show.finish();
            UIManager::Instance().Hide<UICoroutineSkip>();
        });
        throw;
    }
}
}  // namespace

void IslandShows::Await(Show show) {
    // Only waiting shows are compared, so one that is already playing can be queued again.
    const auto isSame = [&](const Show& each) { return each.of == show.of && each.name == show.name; };
    if (std::ranges::none_of(s_turns, isSame)) s_turns.push_back(std::move(show));
}

void IslandShows::GiveStage(RoutineHandle show) { s_onStage.push_back(std::move(show)); }
bool IslandShows::IsPlaying() { return std::ranges::any_of(s_onStage, &RoutineHandle::IsRunning); }

bool IslandShows::IsAwaitedBy(const Component& of) {
    return std::ranges::any_of(s_turns, [&](const Show& each) { return each.of == &of; });
}

bool IslandShows::IsAnyAwaited() { return !s_turns.empty(); }

void IslandShows::LetSee(float seconds) {
    // The longer wait wins: a short request never cuts a running one.
    s_ticksToSee = std::max(s_ticksToSee, static_cast<int>(seconds / Island::UpdateStep));
}
bool IslandShows::IsToSee() { return IsPlaying() || s_ticksToSee > 0; }

// Called in frame 100, it blocks each tick of frame 101 and lapses by itself in 102.
void IslandShows::HoldBack() { s_heldBackIn = Time::Frame() + 1; }

void IslandShows::PlayNext() {
    std::erase_if(s_turns, [](const Show& each) { return !each.of; });  // gone with their scene
    s_ticksToSee = std::max(s_ticksToSee - 1, 0);
    std::erase_if(s_onStage, [](const RoutineHandle& each) { return !each.IsRunning(); });
    // Renewed in each tick while a show runs, so the pause counts from its end.
    if (IsPlaying()) LetSee(BreathSeconds);
    if (s_turns.empty() || s_heldBackIn == Time::Frame() || IsToSee() || !UIManager::Instance().IsViewFree() ||
        GameNotificationManager::Instance().IsCovering())
        return;
    // Taken out of the queue before it starts, since a starting show may itself call Await and
    // change s_turns.
    const Show next = std::move(s_turns.front());
    s_turns.erase(s_turns.begin());
    const RoutineHandle show = next.of->StartRoutine(Perform(next));
    if (!show) return;  // it has failed at once
    GiveStage(show);
    UIManager::Instance().ShowUI<UICoroutineSkip>({
        .m_coroutine = show,
        .m_finished =
            [next] {
                if (next.of) next.finish();
            },
        .m_blockScreen = true,
    });
}
