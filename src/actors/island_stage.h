#pragma once

#include "engine/ref.h"
#include "engine/routine.h"

class CharacterBaseModel;
class Island;
class SceneObject;

// The island belongs to a show: header, footer, bubbles and passing messages make room, and the camera stands where the
// show wants it. All of it is back at the end of the scope, be the show over, skipped, broken off by what it throws, or
// gone with its scene.
//
//     IslandStage stage({.view = Owner()->Find("ViewPoint")});
//     co_await Seconds{BeginClip("create")};
//     co_await stage.Leave();
class IslandStage {
public:
    struct Setting {
        SceneObject* view = nullptr;        // none: the show finds one itself
        const SceneObject* hero = nullptr;  // whom one sees there, whatever stands before them
        bool isEmpty = false;               // nobody stands before the lens
        bool fliesHome = false;  // the camera, from a show that doesn't get to its end; else it is there at once
    };
    explicit IslandStage(const Setting& setting);
    ~IslandStage();
    IslandStage(const IslandStage&) = delete;
    IslandStage& operator=(const IslandStage&) = delete;

    void ShowPeople();
    void Show(CharacterBaseModel& somebody);  // who is seen though nobody else stands there, in place of another
    // The camera flies home, and when it is nearly there, all but the messages is back: they wait for the end of the
    // scope.
    Routine Leave();
    void LeaveAtOnce();

private:
    Ref<Island> m_island;  // none any more once it was left
    bool m_fliesHome;
    Ref<CharacterBaseModel> m_shown;
};
