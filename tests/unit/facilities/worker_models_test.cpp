#include "../engine/world_test.h"

#include "common/tables/facility_rows.h"
#include "common/tables/table_data_manager.h"
#include "engine/clip_player.h"
#include "engine/scene_object.h"
#include "engine/text_template.h"

namespace {
// Whoever gets a row in the table of workers needs a body, and a place in both shows, by the same id.
TEST_F(WorldTest, EveryWorkerHasABodyAndIsInBothShows) {
    ASSERT_TRUE(TableDataManager::Instance().Load(true));
    SceneObject* const shows[]{CreateFrom("Model/Other/WorkerCreate"), CreateFrom("Model/Other/WorkerLevelUp")};
    for (const auto& row : TableDataManager::TableOf<DSFacilities_Worker>()) {
        const std::string id = std::to_string(row.Key());
        std::vector<SceneObject*> bodies{CreateFrom("Prefab/Workers/" + id)};
        for (SceneObject* show : shows) bodies.push_back(show->Find("Worker/" + id));
        for (SceneObject* body : bodies) {
            ASSERT_TRUE(body) << id;
            body->SetActive(true);
            EXPECT_TRUE(body->Get<ClipPlayer>()->IsPlaying()) << body->Path();
        }
    }
}
}  // namespace
