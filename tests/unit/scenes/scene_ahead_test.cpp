#include <fstream>

#include "../engine/world_test.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/picture/model.h"
#include "engine/resources.h"
#include "engine/text_template.h"

namespace {
class SceneAheadTest : public WorldTest {
protected:
    void SetUp() override {
        WorldTest::SetUp();
        std::filesystem::create_directories(m_folder / "Scenes");
        Resources::SetRoot(m_folder);
    }
    void TearDown() override {
        Resources::SetRoot(m_assets);
        WorldTest::TearDown();
    }
    void Write(const char* path, std::string_view text) const { std::ofstream(m_folder / path) << text; }

    const std::filesystem::path m_assets = Resources::Root(), m_folder = Files::Home() / "assets";
};

TEST_F(SceneAheadTest, ReadsWhatTheNextSceneAndItsTemplatesShow) {
    for (const char* model : {"Sail.glb", "Hut.glb"}) copy_file(m_assets / "Model/Rock.glb", m_folder / model);
    Write("Scenes/Next.txt", "Boat  ModelRenderer model=Sail\n  Cabin  use=Cabin\n");
    Write("Cabin.txt", "Cabin  ModelRenderer model=Hut\n  Guest  Visitor model=Door\n");  // which is no Model

    Log::Capture log;
    Template::Parse("Now  SceneAhead scene=Next", "Now.txt")->Build();
    Frames(5);
    EXPECT_TRUE(Resources::Loaded<Model>("Sail"));
    EXPECT_TRUE(Resources::Loaded<Model>("Hut"));
    EXPECT_THAT(log.Errors(), testing::IsEmpty());
}
}  // namespace
