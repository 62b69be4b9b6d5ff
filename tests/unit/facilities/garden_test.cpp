/*
 * Checks how flower beds grow, are kept in the player's data and are tended by a worker. A bed
 * finds its record in UserPlant by its guid, so a bed built later with the same guid goes on where
 * the earlier one stopped. The first two tests call Growing themselves; the last lets the worker
 * walk on a real navigation mesh and watches the records.
 */
#include "../player/player_test.h"

#include "core/layers.h"
#include "engine/scene_object.h"
#include "engine/text_template.h"
#include "engine/world/collider.h"
#include "engine/world/navigation.h"
#include "player/plant_container.h"
#include "workers/garden_worker.h"
#include "workers/growing_plants.h"

namespace {
class GardenTest : public PlayerTest {
protected:
    void SetUp() override {
        PlayerTest::SetUp();
        Rows<DSPlant>("Key,Type\n1,tulip");
        // Each level needs one point, so every Growing(1) leads to the next. Level 1 names its
        // layer "stem" in small letters, and the tests expect nothing to be seen there; at level 2
        // it is Bloom.
        Rows<DSPlant_Setting>("Key,Level,NextRequiredEXP,Layer\n1,1,1,stem\n1,2,1,Bloom");
    }
    static GrowingPlants& Bed(const std::string& id) {
        return *Template::Parse("Bed  GrowingPlants guid=" + id + " id=1\n  Stem\n  Bloom\n", "test")
                    ->Build()
                    ->Get<GrowingPlants>();
    }
    static std::string Seen(const GrowingPlants& bed) {
        std::string seen;
        for (const SceneObject* stage : bed.Owner()->Children())
            if (stage->IsActiveSelf()) seen += stage->Name();
        return seen;
    }
};

TEST_F(GardenTest, ABedGrowsBloomsAndIsSownAnew) {
    GrowingPlants& bed = Bed("a");
    std::string seen = Seen(bed);
    for (int i = 0; i < 4; ++i) {
        bed.Growing(1);
        seen += "," + Seen(bed);
    }
    // Read from the start: nothing, Bloom, nothing, Bloom, nothing. The point after the last level
    // sows the bed anew instead of being lost.
    EXPECT_EQ(seen, ",Bloom,,Bloom,");
}

TEST_F(GardenTest, BedsAreFoundAsTheyWereLeft) {
    Bed("a").Growing(1);
    Bed("gone").Growing(1);
    UserData::UserPlant->Save();
    UserData::UserPlant->Load();
    EXPECT_EQ(Seen(Bed("a")), "Bloom");
    EXPECT_EQ(Seen(Bed("new")), "");
    // A record without a bed is kept through saving and loading.
    EXPECT_TRUE(UserData::UserPlant->Get("gone"));
}

TEST_F(GardenTest, SomebodyTendsEachBedAndNeverTheSameTwiceInARow) {
    SceneObject* ground = SceneObject::Create("Ground");
    ground->SetLayer(Layers::Ground);
    // The box is 1 high around the origin, so its top lies at 0.5, the height at which the worker
    // and both beds stand. The mesh needs this ground and is built before the worker starts.
    ground->Add<BoxCollider>()->SetSize({20, 1, 20});
    ASSERT_TRUE(ground->Add<NavigationMesh>()->Build());
    auto* flora =
        Template::Parse("Worker  GardenWorker\n  Controller position=0,0.5,0\n    Figure use=Prefab/Workers/10011\n"
                        "  FX_CH_ButterFly position=1,1,1\n"
                        "  Bed1 GrowingPlants guid=1 id=1 position=3,0.5,0\n    Stem\n    Bloom\n"
                        "  Bed2 GrowingPlants guid=2 id=1 position=-3,0.5,0\n    Stem\n    Bloom\n",
                        "test")
            ->Build()
            ->Get<GardenWorker>();
    flora->StartRoutine(flora->OnUpdate());
    std::string watered;
    // Looks every 15 frames, for at most 18000, which is ten minutes at 30 a second, and stops
    // after eight waterings. Any change of the points counts, also a fall when a bed is sown anew.
    for (int frames = 0, one = 0, two = 0; frames < 30 * 600 && watered.size() < 8; frames += 15, Frames(15)) {
        const int nowOne = UserData::UserPlant->Get("1")->m_exp, nowTwo = UserData::UserPlant->Get("2")->m_exp;
        if (one != nowOne) watered += "1";
        if (two != nowTwo) watered += "2";
        one = nowOne, two = nowTwo;
    }
    // Which bed comes first is left open; after that they must alternate.
    EXPECT_TRUE(watered == "12121212" || watered == "21212121") << watered;
}
}  // namespace
