#pragma once

#include <functional>
#include <string>

#include "engine/component.h"
#include "engine/routine.h"

// The shows of the island: a new house, a new grade, what a worker has learned, a new corner of the land. They take
// turns, begin when the player is free to look, and can be skipped until they hide UICoroutineSkip themselves. One that
// fails ends as if it were skipped.
//
//     IslandShows::Await({this, "Grade", [this] { return ShowGrade(); }, [this] { FinishGrade(); }});
class IslandShows {
public:
    struct Show {
        Ref<Component> of;              // on which it runs, and with which it goes
        std::string name;               // each waits with one of a name, however often it is asked for
        std::function<Routine()> play;  // what one sees
        std::function<void()> finish;   // how the world stands after it, for those who skip it
    };
    static void Await(Show show);
    // One that the player has begun has the stage at once. No other begins before its end, and no guide.
    static void GiveStage(RoutineHandle show);
    static bool IsPlaying();
    static bool IsAwaitedBy(const Component& of);
    static bool IsAnyAwaited();
    // For so long something is to be seen that isn't a show, and none begins. The end of each show is such a thing,
    // too.
    static void LetSee(float seconds);
    static bool IsToSee();
    // None begins in the next frame, however many ticks that has, since somebody has something to say first.
    static void HoldBack();
    // In each tick of the world.
    static void PlayNext();
};
