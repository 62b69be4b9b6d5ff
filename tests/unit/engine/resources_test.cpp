/*
 * Checks that things load once, by a path without its ending, at once or for a waiting routine,
 * and that failures are logged. Both loaders here accept .txt, so the type asked for decides what
 * becomes of a file. The fixture writes its files to a folder of its own and makes that the root
 * for the length of one test.
 */
#include "engine/resources.h"

#include <fstream>
#include <semaphore>

#include <unistd.h>

#include <gmock/gmock.h>

#include "engine/log.h"
#include "engine/scene_object.h"
#include "engine/world.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {
struct Poem {
    std::string text;
};
int s_loaded = 0;
// The constant exists for its initialiser, which registers the loader before main begins.
[[maybe_unused]] const bool loadsPoems = Resources::AddLoader<Poem>({".poem", ".txt"}, [](Resources::File& file) {
    ++s_loaded;
    if (file.bytes.empty()) throw std::runtime_error("a poem has words");
    return std::make_unique<Poem>(Poem{file.bytes});
});

// Takes long to make, or as long as a test wants.
struct Epic {
    bool isAwaited;
};
std::binary_semaphore s_isLeft(0);
// The loader holds on for up to 2 seconds until a test releases the semaphore. If nobody does so
// in time, isAwaited is true. It may run on any thread, so the test can go on meanwhile.
[[maybe_unused]] const bool loadsEpics = Resources::AddLoader<Epic>(
    {".txt"},
    [](Resources::File&) { return std::make_unique<Epic>(!s_isLeft.try_acquire_for(std::chrono::seconds(2))); },
    Resources::Thread::Any);

class ResourcesTest : public testing::Test {
protected:
    ResourcesTest() {
        std::filesystem::create_directories(m_folder / "Poems");
        Write("Poems/Sea.txt", "waves");
        Write("Poems/Later.txt", "soon");
        Write("Poems/Empty.poem", "");
        Resources::SetRoot(m_folder);
    }
    ~ResourcesTest() override {
        Resources::SetRoot(m_before);
        std::filesystem::remove_all(m_folder);
    }
    void Write(const char* file, const char* text) { std::ofstream(m_folder / file) << text; }

    // Members are initialised before the constructor's body runs, so this is still the root from
    // before SetRoot. The process id in the folder's name keeps test programs that run at the same
    // time apart.
    std::filesystem::path m_before = Resources::Root();
    std::filesystem::path m_folder =
        std::filesystem::path(testing::TempDir()) / ("brinefold_resources" + std::to_string(getpid()));
};

TEST_F(ResourcesTest, ASecondLoadAnswersTheSameThing) {
    // The counter belongs to the whole program, and other tests load poems too.
    s_loaded = 0;
    const Poem* sea = Resources::Load<Poem>("Poems/Sea");
    ASSERT_TRUE(sea);
    EXPECT_EQ(sea->text, "waves");
    EXPECT_EQ(Resources::Load<Poem>("Poems/Sea"), sea);
    EXPECT_EQ(s_loaded, 1);
    EXPECT_EQ(Resources::PathOf(sea), "Poems/Sea");

    // A field that points to a resource is written as its path, and reading it gives the same
    // object as Load.
    const Poem* field = nullptr;
    EXPECT_EQ(ReadValue(TypeOf<const Poem*>(), &field, "Poems/Sea"), "");
    EXPECT_EQ(field, sea);
}

struct Reader : Component {};

TEST_F(ResourcesTest, ARoutineGetsItAFrameLater) {
    Reader* reader = SceneObject::Create("Reader")->Add<Reader>();
    const Poem* sea = nullptr;
    reader->StartRoutine([&]() -> Routine { sea = co_await Resources::LoadLater<Poem>("Poems/Later"); });
    // The routine has run as far as its co_await, so nothing is there yet, even for a small file.
    EXPECT_FALSE(sea);
    World::Frame(1.0 / 30);
    ASSERT_TRUE(sea);
    EXPECT_EQ(sea, Resources::Load<Poem>("Poems/Later"));
    World::Reset();
}

TEST_F(ResourcesTest, WhoLeavesDoesNotWaitForItAndTheNextOneFindsIt) {
    Reader* reader = SceneObject::Create("Reader")->Add<Reader>();
    reader->StartRoutine([]() -> Routine { co_await Resources::LoadLater<Epic>("Poems/Sea"); });
    // This frees the routine while its load is under way. If it waited for the loader, the release
    // below would come too late, the 2 seconds would run out and isAwaited would be true.
    reader->Owner()->DestroyNow();
    s_isLeft.release();
    World::Frame(1.0 / 30);
    const Epic* epic = Resources::Loaded<Epic>("Poems/Sea");
    ASSERT_TRUE(epic);
    EXPECT_FALSE(epic->isAwaited);
    World::Reset();
}

TEST_F(ResourcesTest, WhatCannotBeLoadedIsNullAndSaysWhy) {
    Log::Capture log;
    EXPECT_FALSE(Resources::Load<Poem>("Poems/Land"));
    EXPECT_FALSE(Resources::Load<Poem>("Poems/Empty"));
    // The first file does not exist. The second is there but empty, so its loader throws, and the
    // text of the exception ends up in the log instead of reaching the caller.
    EXPECT_THAT(log.Errors(), ElementsAre("there is no Poem \"Poems/Land\"", HasSubstr("a poem has words")));
    EXPECT_FALSE(Resources::Exists<Poem>("Poems/Land"));
}
}  // namespace
