/*
 * Checks that the worker tables and the prefabs agree, so that a row without its model or clip
 * fails here and not in play. Both tests load the tables and then go through the rows: one builds
 * the bodies by worker id and wakes them, the other builds each facility that has a worker and
 * looks up the clips that the worker's states name.
 */
#include "../engine/world_test.h"

#include "actors/character_anim.h"
#include "common/tables/facility_rows.h"
#include "common/tables/table_data_manager.h"
#include "engine/clip_player.h"
#include "engine/scene_object.h"
#include "engine/text_template.h"
#include "facilities/facilities_base.h"
#include "workers/worker_base.h"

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
            // A missing body ends the test here, since the next lines go through the pointer.
            ASSERT_TRUE(body) << id;
            body->SetActive(true);
            EXPECT_TRUE(body->Get<ClipPlayer>()->IsPlaying()) << body->Path();
        }
    }
}

// A misspelt one would only be missed when its turn comes.
TEST_F(WorldTest, EveryWorkerHasTheClipsOfTheirRoutine) {
    ASSERT_TRUE(TableDataManager::Instance().Load(true));
    for (const DSFacilities& row : TableDataManager::TableOf<DSFacilities>()) {
        // A zero marks a place without a worker, which has no figure to ask.
        if (!row.InitWorkerID) continue;
        const auto& facility = CreateFrom("Prefab/Facilities/" + row.Type)->Need<FacilitiesBase>();
        facility.m_workerTf->SetActive(true);
        const CharacterAnim& figure = *facility.Worker()->m_animation;
        for (const auto& [state, choices] : figure.m_stateNames)
            for (const auto& choice : choices)
                EXPECT_TRUE(figure.m_clipAnimators.front()->Find(choice.m_name)) << row.Type << ": " << choice.m_name;
    }
}
}  // namespace
