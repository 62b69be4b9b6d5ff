#include <gmock/gmock.h>

#include "engine/log.h"
#include "engine/scene.h"
#include "engine/time.h"
#include "engine/world.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {
std::vector<std::string> s_log;

// Writes down its hooks, and does in them what a test asks for.
class Diary : public Component {
public:
    void OnCreate() override { Note("create", whenCreated); }
    void OnEnable() override { Note("enable", whenEnabled); }
    void OnDisable() override { Note("disable", whenDisabled); }
    void OnStart() override { Note("start", whenStarted); }
    void OnDestroy(Farewell why) override { Note(why == Farewell::SceneEnds ? "end" : "destroy", whenDestroyed); }

    std::function<void()> whenCreated, whenEnabled, whenDisabled, whenStarted, whenDestroyed;

private:
    void Note(const char* hook, const std::function<void()>& act) {
        s_log.push_back(Owner()->Name() + " " + hook);
        if (act) act();
    }
};

class Life : public testing::Test {
protected:
    void SetUp() override {
        Time::UseVirtualClock();
        World::Reset();
        s_log.clear();
    }
    void TearDown() override { World::Reset(); }

    static void Frame(float seconds = 1 / 30.0f) { World::Frame(seconds); }
    static std::vector<std::string> Log() { return std::exchange(s_log, {}); }
    static Diary* Asleep(const std::string& name, SceneObject* parent = nullptr) {
        return SceneObject::CreateAsleep(name, parent)->Add<Diary>();
    }
};

TEST_F(Life, ACreatingCallRunsOnCreateAndTheNextFrameOnStart) {
    SceneObject* object = SceneObject::Create("a");
    object->Add<Diary>();
    EXPECT_THAT(Log(), ElementsAre("a create", "a enable"));
    Frame();
    EXPECT_THAT(Log(), ElementsAre("a start"));
    object->SetActive(false);
    object->SetActive(true);
    Frame();
    EXPECT_THAT(Log(), ElementsAre("a disable", "a enable"));
    object->DestroyNow();
    EXPECT_THAT(Log(), ElementsAre("a disable", "a destroy"));
}
}  // namespace
