/*
 * Lets SceneAhead prepare a scene that hasn't been opened and checks that its models and the
 * templates it uses are loaded within a few frames. The files are written to a folder of the
 * test's own, which serves as the resource root until the test ends.
 */
#include <fstream>

#include "../engine/world_test.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/picture/model.h"
#include "engine/resources.h"
#include "engine/text_template.h"
#include "scenes/scene_ahead.h"

namespace {
class SceneAheadTest : public WorldTest {
protected:
    void SetUp() override {
        WorldTest::SetUp();
        for (const char* folder : {"Scenes", "Model"}) std::filesystem::create_directories(m_folder / folder);
        Resources::SetRoot(m_folder);
    }
    // The root is shared by the whole process, so it has to point to the usual assets again before
    // other tests load something.
    void TearDown() override {
        Resources::SetRoot(m_assets);
        WorldTest::TearDown();
    }
    // The stream is a temporary and closes with the statement, so the text is in the file on
    // return. A folder that doesn't exist would go unreported.
    void Write(const char* path, std::string_view text) const { std::ofstream(m_folder / path) << text; }

    // Both are set at construction, before SetUp changes the root, so m_assets keeps the former
    // one.
    const std::filesystem::path m_assets = Resources::Root(), m_folder = Files::Home() / "assets";
};

TEST_F(SceneAheadTest, ReadsWhatTheNextSceneAndItsTemplatesShow) {
    for (const char* model : {"Model/Sail.glb", "Model/Hut.glb"})
        copy_file(m_assets / "Model/Rock.glb", m_folder / model);
    // Next names one model itself and reaches the other only through Cabin, so the hut is found
    // only if used templates are followed too.
    Write("Scenes/Next.txt", "Boat  ModelRenderer model=Model/Sail\n  Cabin  use=Scenes/Cabin\n");
    Write("Scenes/Cabin.txt", "Cabin  ModelRenderer model=Model/Hut\n");
    // Common file systems allow 255 characters for one name, so looking for this one can end in an
    // error instead of a plain "not found".
    const std::string longerThanAnyName = "Scenes/" + std::string(300, 'x');

    // Starts before the template is built, so the missing and the overlong name must cause no
    // error at any step.
    Log::Capture log;
    auto& ahead =
        Template::Parse("Now  SceneAhead templates=Scenes/Next,Scenes/Nowhere," + longerThanAnyName, "Now.txt")
            ->Build()
            ->Need<SceneAhead>();
    ahead.StartRoutine(ahead.Prepare());
    Frames(9);
    for (const char* model : {"Model/Sail", "Model/Hut"}) EXPECT_TRUE(Resources::Loaded<Model>(model)) << model;
    for (const char* part : {"Scenes/Next", "Scenes/Cabin"}) EXPECT_TRUE(Resources::Loaded<Template>(part)) << part;
    EXPECT_THAT(log.Errors(), testing::IsEmpty());
}
}  // namespace
