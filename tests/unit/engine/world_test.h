#pragma once

#include <gmock/gmock.h>

#include "engine/scene.h"
#include "engine/time.h"
#include "engine/world.h"

// A world, and a notebook for the order in which things happen.
class WorldTest : public testing::Test {
protected:
    void SetUp() override { s_notes.clear(); }
    void TearDown() override { World::Reset(); }  // while all that a test has made is still there

    static void Frames(int count = 1, double seconds = 1 / 30.0) {
        for (int i = 0; i < count; ++i) World::Frame(seconds);
    }

    static void Note(std::string text) { s_notes.push_back(std::move(text)); }
    // What was noted since the last call.
    static std::vector<std::string> Notes() { return std::exchange(s_notes, {}); }

    // Notes its hooks, and does in them what a test asks for.
    class Diary : public Component {
    public:
        void OnCreate() override { Act("create", whenCreated); }
        void OnEnable() override { Act("enable", whenEnabled); }
        void OnDisable() override { Act("disable", whenDisabled); }
        void OnStart() override { Act("start", whenStarted); }
        void OnDestroy(Farewell why) override { Act(why == Farewell::SceneEnds ? "end" : "destroy", whenDestroyed); }

        std::function<void()> whenCreated, whenEnabled, whenDisabled, whenStarted, whenDestroyed;

    private:
        void Act(const char* hook, const std::function<void()>& act) {
            Note(Owner()->Name() + " " + hook);
            if (act) act();
        }
    };

    // An object with a diary that sleeps until its root is woken.
    static Diary* AddAsleep(const std::string& name, SceneObject* parent = nullptr) {
        SceneObject* object = parent ? SceneObject::Create(name, parent) : SceneObject::CreateAsleep(name);
        return object->Add<Diary>();
    }

private:
    static inline std::vector<std::string> s_notes;
};
