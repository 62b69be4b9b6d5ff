/*
 * Checks the tree of objects: searches, poses, the order of siblings, and the change from one
 * scene to another. The fixture takes the game's scene builder out and puts it back afterwards,
 * because the whole program shares one. Objects made in a test are found from the top through
 * Scenes or from one of them through its own methods. In the last test Diary hooks note the order
 * of events, and a Ref turns empty when its object goes.
 */
#include "engine/scene.h"

#include "engine/log.h"
#include "world_test.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {
// An interface that knows nothing of Component, so finding a Clock by it needs the real class of
// the object.
class Tickable {
public:
    virtual ~Tickable() = default;
    virtual void Tick() = 0;
};
class Clock : public Component, public Tickable {
public:
    int ticks = 0;
    void Tick() override { ++ticks; }
};
class LoudClock final : public Clock {};

class SceneTest : public WorldTest {
protected:
    void SetUp() override {
        WorldTest::SetUp();
        // SetBuilder returns the builder it replaces.
        m_builder = Scenes::SetBuilder({});
    }
    void TearDown() override {
        Scenes::SetBuilder(m_builder);
        WorldTest::TearDown();
    }

private:
    Scenes::Builder m_builder;  // the game's own
};

TEST_F(SceneTest, ObjectsAreFoundByNameInTheAgreedOrder) {
    //  root ─ first ─ goal(1)
    //       ─ goal(2, off) ─ path ─ end
    //       ─ goal/path(3)
    SceneObject* root = SceneObject::Create("root");
    SceneObject* first = SceneObject::Create("first", root);
    SceneObject* deep = SceneObject::Create("goal", first);
    SceneObject* direct = SceneObject::Create("goal", root);
    direct->SetActive(false);
    SceneObject* end = SceneObject::Create("end", SceneObject::Create("path", direct));
    SceneObject* slashed = SceneObject::Create("goal/path", root);
    SceneObject* twin = SceneObject::Create("root", root);

    // A direct child wins over the deeper goal, though that comes first in the tree and this one
    // is switched off.
    EXPECT_EQ(root->Find("goal"), direct);
    // A child whose whole name fits wins over the path goal, then path. The next search needs the
    // path after all, as the slashed one has no child.
    EXPECT_EQ(root->Find("goal/path"), slashed);
    EXPECT_EQ(root->Find("goal/path/end"), end);
    // Children come before the object itself. It answers to its own name when none of them does,
    // as first shows in the next line.
    EXPECT_EQ(root->Find("root"), twin);
    EXPECT_EQ(first->Find("first"), first);
    EXPECT_EQ(root->Find("end"), end);
    EXPECT_EQ(root->Find("nobody"), nullptr);
    EXPECT_EQ(Scenes::Find("root/first/goal"), deep);
    EXPECT_EQ(deep->Path(), "root/first/goal");
}

TEST_F(SceneTest, ComponentsAreFoundByClassAndInterfaceWithAndWithoutInactiveOnes) {
    SceneObject* root = SceneObject::Create("root");
    SceneObject* off = SceneObject::Create("off", root);
    off->SetActive(false);
    auto* loud = off->Add<LoudClock>();
    auto* plain = SceneObject::Create("on", root)->Add<Clock>();

    EXPECT_THAT(Scenes::FindAll<Tickable>(), ElementsAre(plain));
    // The result follows the tree, and off was created before on.
    EXPECT_THAT(Scenes::FindAll<Tickable>(true), ElementsAre(loud, plain));
    EXPECT_EQ(Scenes::FindFirst<Clock>(), plain);
    EXPECT_EQ(off->Get<Clock>(), loud);
    // Get accepts a derived class, GetExact wants the very class that was added.
    EXPECT_EQ(off->GetExact<Clock>(), nullptr);
    EXPECT_EQ(off->GetInParents<Component>(), loud);
    Ref<Tickable> remembered = off->Get<Tickable>();
    remembered->Tick();
    EXPECT_EQ(loud->ticks, 1);
    off->DestroyNow();
    EXPECT_FALSE(remembered);
}

TEST_F(SceneTest, AnotherParentKeepsTheWorldPoseOrTheLocalOne) {
    SceneObject* parent = SceneObject::Create("parent");
    parent->SetLocalPosition({10, 0, 0});
    parent->SetLocalScale(glm::vec3(2));
    parent->LookAt({20, 0, 0});
    SceneObject* child = SceneObject::Create("child");
    child->SetLocalPosition({1, 2, 3});
    const auto isAt = [&](glm::vec3 place) { return glm::distance(child->Position(), place) < 1e-4f; };

    // The pose in the world is kept by default, so the local one has to change: under a parent of
    // scale 2 the child's scale becomes 0.5.
    child->SetParent(parent);
    EXPECT_TRUE(isAt({1, 2, 3}));
    EXPECT_FLOAT_EQ(child->LocalScale().x, 0.5f);
    EXPECT_LT(glm::distance(child->Forward(), glm::vec3(0, 0, 1)), 1e-5f);
    child->SetParent(nullptr);
    child->SetParent(parent, Keep::LocalPose);
    // The parent looks along x, so the child's z of 3 becomes 2 * 3 on x, and its x of 1 becomes
    // -2 on z. Added to the parent's 10, that gives 16, 4, -2.
    EXPECT_TRUE(isAt({10 + 2 * 3, 2 * 2, -2 * 1}));

    // The child itself is not touched, yet its version has to change, or whoever remembers its
    // pose by that number would miss the parent's move.
    const uint32_t version = child->PoseVersion();
    parent->SetPosition({0, 0, 0});
    EXPECT_NE(child->PoseVersion(), version);
    EXPECT_TRUE(isAt({2 * 3, 2 * 2, -2 * 1}));

    const Log::Capture log;
    // A parent beneath its own child would close a ring. The move is refused with an error, and
    // the parent stays at the top.
    parent->SetParent(child);
    EXPECT_EQ(parent->Parent(), nullptr);
    EXPECT_THAT(log.Errors(), ElementsAre(HasSubstr("cannot be moved")));
}

TEST_F(SceneTest, SiblingsAreOrdered) {
    SceneObject* root = SceneObject::Create("root");
    for (const char* name : {"a", "b", "c"}) SceneObject::Create(name, root);
    const auto order = [&] {
        std::string names;
        for (const SceneObject* child : root->Children()) names += child->Name();
        return names;
    };
    // An index past the end means the last place, and so does -1 below.
    root->Find("a")->SetSiblingIndex(99);
    EXPECT_EQ(order(), "bca");
    root->Find("b")->SetSiblingIndex(-1);
    EXPECT_EQ(order(), "cab");
    root->Find("b")->SetSiblingIndex(0);
    EXPECT_EQ(order(), "bca");
    // The place counts in the order after the move: taken out of "bca", a goes to place 1 of "bc"
    // and gives "bac".
    root->Find("a")->SetSiblingIndex(1);
    EXPECT_EQ(order(), "bac");
    EXPECT_EQ(root->Find("a")->SiblingIndex(), 1);
}

TEST_F(SceneTest, TheOldSceneIsAbsentBeforeTheFirstHookOfTheNewOne) {
    static std::vector<Ref<SceneObject>> s_pool;  // outlives scenes
    SceneObject* old = SceneObject::Create("old");
    // An object made while the old scene is being destroyed has to go with it, which is checked at
    // the end.
    old->Add<Diary>()->whenDestroyed = [] { SceneObject::Create("leftover")->Add<Diary>(); };
    s_pool = {old};
    SceneObject* kept = SceneObject::Create("kept");
    kept->Add<Diary>();
    kept->KeepAcrossScenes();
    // Throws away the notes made so far, so that the list below begins with the first frame.
    Notes();

    Scenes::SetBuilder([](const std::string& name) {
        if (name != "Village") return false;
        Diary* first = SceneObject::Create("first")->Add<Diary>();
        // The hooks wait until the builder has finished, so the first object can already find the
        // second. "built" therefore comes before the first "create".
        first->whenCreated = [] {
            EXPECT_FALSE(s_pool.front());
            EXPECT_TRUE(Scenes::Find("second"));
        };
        SceneObject::Create("second")->Add<Diary>();
        Note("built");
        return true;
    });
    // The routine runs on the kept object; on the old one it would end with the scene it is
    // waiting to leave.
    kept->Get<Diary>()->StartRoutine([]() -> Routine {
        co_await Scenes::Load("Village");
        Note("loaded " + Scenes::Active().Name());
    });
    EXPECT_TRUE(Scenes::IsLoading());
    // Load merely asks for the change, and the old scene stays whole until a frame carries it out.
    EXPECT_TRUE(s_pool.front());
    Frames(2);
    EXPECT_THAT(Notes(), ElementsAre("old start", "kept start", "old disable", "old end", "built",  //
                                     "first create", "second create", "first enable", "second enable", "first start",
                                     "second start", "loaded Village"));
    EXPECT_FALSE(Scenes::IsLoading());
    EXPECT_EQ(Scenes::Find("leftover"), nullptr);
    EXPECT_TRUE(kept->IsActive());
    s_pool.clear();

    Scenes::Add("Village");
    Frames();
    // The kept Diary and two from each of the two Villages, as Add leaves the first one standing.
    EXPECT_EQ(Scenes::FindAll<Diary>().size(), 5u);
    EXPECT_EQ(Scenes::All().size(), 3u);
}
}  // namespace
