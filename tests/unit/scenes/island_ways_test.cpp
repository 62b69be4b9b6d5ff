/*
 * Checks the paths of the main scene against its ground: where waypoints and treasures lie,
 * whether neighbours and far ends are joined, and whether residents keep to the ground while they
 * walk. PathFinderManager holds the waypoints, and which of them are in use depends on the
 * facilities owned. Own changes those and runs Init to bring the paths up to date, and AtEachStage
 * repeats a check for many sets of facilities. Ground is found by rays down to Layers::Ground, and
 * what can be walked on by asking Navigation for the nearest place.
 */
#include "../engine/world_test.h"
#include "activities/activity_spot.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/path_finder_manager.h"
#include "common/tables/facility_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/user_account.h"
#include "core/game_util_ground.h"
#include "core/layers.h"
#include "engine/random.h"
#include "engine/text_template.h"
#include "engine/world/collider.h"
#include "engine/world/navigation.h"
#include "engine/world/physics.h"
#include "events/looting_event_model.h"
#include "facilities/facilities_base.h"
#include "net/server_sync_time.h"
#include "player/facilities_container.h"
#include "player/user_data.h"
#include "scenes/main_controller.h"

namespace {
using testing::FloatNear;
using testing::IsEmpty;
using testing::Lt;
using testing::Not;

// Leaves out the height: (3, 7, 4) and (0, 0, 0) are 5 apart.
float Across(const glm::vec3& a, const glm::vec3& b) { return glm::distance(glm::vec2(a.x, a.z), {b.x, b.z}); }

// The main scene, and somebody who owns what a test says.
class IslandWays : public WorldTest {
protected:
    void SetUp() override {
        WorldTest::SetUp();
        ASSERT_TRUE(TableDataManager::Instance().Load(true));
        Scenes::Load("Main");
        Frames(3);
        ServerSyncTime::Instance().Set(DateTime::FromDate(2026, 3, 5, 10, 0));
        const std::string now = Now().ToText();
        UserData::Init({.uid = "ann", .regDate = now, .lastSyncDate = now, .completedTutorial = true, .level = 1});
    }

    static void Own(const std::vector<int32_t>& facilities) {
        UserData::UserFacilities->Clear();
        for (const int32_t id : facilities) UserData::UserFacilities->Add(id, 1, 1, 1, Now());
        // Init has to follow the change, since it is what takes the new facilities into the paths.
        PathFinderManager::Instance().Init();
    }
    // After the blowhole each one alone, then all of them one after another.
    template<class F> static void AtEachStage(F&& check) {
        std::vector<int32_t> all;
        for (const DSFacilities& facility : TableDataManager::Instance().m_tableFacilities) {
            all.push_back(facility.Key());
            // With keys 1, 2 and 3 in the table the third round checks {1, 3} and then {1, 2, 3}.
            // A failure thus tells whether it lies with one facility or with how it joins those
            // before it.
            for (const auto& owned : {std::vector{1, facility.Key()}, all}) {
                Own(owned);
                SCOPED_TRACE(facility.Type + (owned.size() > 2 ? " after all before it" : ""));
                check();
            }
        }
    }
};

TEST_F(IslandWays, EveryWaypointLiesWherePeopleCanStand) {
    const auto points = PathFinderManager::Instance().Owner()->GetAllInChildren<PathPoint>(true);
    ASSERT_THAT(points, Not(IsEmpty()));
    for (const PathPoint* point : points) {
        const glm::vec3 place = point->Owner()->Position();
        // The ray starts 2 above the point and is 4 long, so the ground may lie up to 2 above or
        // below it.
        const auto ground = Physics::Raycast({place + glm::vec3(0, 2, 0), {0, -1, 0}}, 4, 1 << Layers::Ground);
        ASSERT_TRUE(ground) << point->Owner()->Name();
        EXPECT_THAT(Across(*Navigation::Nearest(ground->point), place), Lt(0.1f)) << point->Owner()->Name();
        int free = 0;
        // Looks at sixteen places on the rim of the waypoint, 22.5 degrees apart. With twelve
        // required, up to four may be blocked.
        for (int i = 0; i < 16; ++i) {
            const float turn = static_cast<float>(i) * glm::pi<float>() / 8;
            const glm::vec3 aside = ground->point + glm::vec3(std::cos(turn), 0, std::sin(turn)) * point->m_radius;
            free += Across(*Navigation::Nearest(aside), aside) < 0.2f;
        }
        EXPECT_GE(free, 12) << point->Owner()->Name();
    }
}

// Residents stop within the radius of a waypoint, and would stand in a chest there.
TEST_F(IslandWays, TreasuresLieBesideThem) {
    constexpr float BesidePoint = 0.4f, BesideWay = 0.7f;
    const auto treasures = Scenes::FindAll<LootingEventModel>(true);
    ASSERT_THAT(treasures, Not(IsEmpty()));
    for (const LootingEventModel* treasure : treasures)
        for (const PathPoint* point : PathFinderManager::Instance().Owner()->GetAllInChildren<PathPoint>(true)) {
            const glm::vec3 place = treasure->Owner()->Position(), stop = point->Owner()->Position();
            EXPECT_GT(Across(place, stop), point->m_radius + BesidePoint)
                << treasure->Owner()->Path() << " at " << point->Owner()->Name();
            for (const int32_t link : point->m_link) {
                const glm::vec3 way = PathFinderManager::Instance().GetPathPoint(link)->Owner()->Position() - stop;
                // Finds the place on the stretch between the two stops that is nearest to the
                // treasure. With way (10, 0, 0) and the treasure at (3, 0, 4) from the stop, share
                // is 30 / 100 = 0.3 and the distance is 4. The clamp keeps the place between the
                // ends. Linked stops must not coincide, as the squared length of way is the
                // divisor.
                const float share = glm::clamp(glm::dot(place - stop, way) / glm::dot(way, way), 0.0f, 1.0f);
                EXPECT_GT(Across(place, stop + way * share), BesideWay)
                    << treasure->Owner()->Path() << " after " << point->Owner()->Name();
            }
        }
}

// A grade may build beside the walls that stood there. Whoever brushes past a pole is forgiven.
TEST_F(IslandWays, NobodyWalksThroughWhatAHouseHasBuilt) {
    static constexpr float Slender = 0.15f, Reach = 3.6f, Knee = 0.5f;
    static constexpr glm::vec3 Sides[] = {{1, 0, 0}, {-1, 0, 0}, {0, 0, 1}, {0, 0, -1}};
    const auto houses = Scenes::FindAll<FacilitiesBase>(true);
    // Turns on the grades of every house together, so that the walls of one are also met where
    // another left the way open.
    for (const FacilitiesBase* each : houses)
        if (const SceneObject* house = each->Owner()->Find("Object"))
            for (SceneObject* grade : house->Children()) grade->SetActive(true);
    // A place is inside a collider if the rays to all four sides meet that collider from within.
    // Hits are counted for each collider by itself, so different ones around a free place do not
    // add up. Walls further away than Reach are not seen.
    const auto isFilled = [](const glm::vec3& place) {
        std::map<const Collider*, size_t> seenFromWithin;
        for (const glm::vec3& side : Sides)
            for (const RayHit& hit : Physics::RaycastAll({place, side}, Reach, 1 << Layers::Houses))
                seenFromWithin[hit.collider] += hit.isInner;
        return std::ranges::any_of(seenFromWithin, [](auto& each) { return each.second == std::size(Sides); });
    };
    for (const FacilitiesBase* each : houses)
        for (float x = -Reach; x < Reach; x += Slender)
            for (float z = -Reach; z < Reach; z += Slender) {
                const glm::vec3 sky = each->Owner()->ToWorld() * glm::vec4(x, 2, z, 1);
                const auto ground = Physics::Raycast({sky, {0, -1, 0}}, 4, 1 << Layers::Ground);
                // Places without ground, or more than 0.03 from where one can walk, do not matter.
                if (!ground || Across(*Navigation::Nearest(ground->point), ground->point) > 0.03f) continue;
                const glm::vec3 knee = ground->point + glm::vec3(0, Knee, 0);
                // The four places 0.15 to the sides must all be filled. A pole 0.2 wide passes,
                // since they lie outside its half width of 0.1.
                EXPECT_FALSE(std::ranges::all_of(Sides, [&](auto& side) { return isFilled(knee + side * Slender); }))
                    << each->Owner()->Name() << " at " << x << ' ' << z;
            }
}

TEST_F(IslandWays, NeighboursAreAShortWalkApart) {
    AtEachStage([] {
        const PathFinderManager& ways = PathFinderManager::Instance();
        for (const auto& [id, point] : ways.m_pathPoints)
            for (const int32_t link : point->m_link) {
                // A pair that is linked from both ends is measured once, from the lower id.
                if (link < id) continue;
                const SceneObject* neighbour = ways.GetPathPoint(link)->Owner();
                NavigationPath path;
                ASSERT_TRUE(Navigation::FindPath(point->Owner()->Position(), neighbour->Position(), path));
                float length = 0;
                for (size_t i = 1; i < path.corners.size(); ++i)
                    length += glm::distance(path.corners[i - 1], path.corners[i]);
                EXPECT_EQ(path.status, NavigationPath::Status::Complete)
                    << point->Owner()->Name() << " to " << neighbour->Name();
                // Stops 10 apart may take a way of less than 15. The extra 1 is for short
                // stretches, where a small bend weighs more.
                EXPECT_THAT(length, Lt(1.4f * glm::distance(point->Owner()->Position(), neighbour->Position()) + 1))
                    << point->Owner()->Name() << " to " << neighbour->Name();
            }
    });
}

TEST_F(IslandWays, EverybodyGetsFromAnywhereToAnywhere) {
    AtEachStage([] {
        const PathFinderManager& ways = PathFinderManager::Instance();
        // Takes the result of each search in turn; only whether there is a way counts here.
        std::vector<int32_t> way;
        for (const auto& [from, point] : ways.m_pathPoints) {
            for (const auto& [to, other] : ways.m_pathPoints)
                EXPECT_TRUE(from == to || point->GetNavigation(to, way))
                    << point->Owner()->Name() << " to " << other->Owner()->Name();
            // A locked point is not asked for a next one. From an open one GetNext must lead to a
            // point that is open too and of the same type.
            if (point->m_lock) continue;
            const PathPoint* next = ways.GetPathPoint(point->GetNext({0, 0, 1}, point->m_type, false));
            EXPECT_TRUE(next && next->m_type == point->m_type && !next->m_lock) << point->Owner()->Name();
        }
    });
}

TEST_F(IslandWays, NobodyGetsStuckOrLeavesTheGround) {
    // Without a fixed seed a failure could hardly be repeated.
    Random::Seed(1);
    std::vector<int32_t> all;
    for (const DSFacilities& facility : TableDataManager::Instance().m_tableFacilities) all.push_back(facility.Key());
    Own(all);
    CharacterManager& people = CharacterManager::Instance();
    std::map<const CharacterBaseModel*, glm::vec3> starts;
    std::set<const CharacterBaseModel*> wanderers;
    constexpr float StageHeight = 0.35f;  // the highest step that they take
    for (int i = 0; i < 40; ++i) {
        const SceneObject* place = PathFinderManager::Instance().GetSpawnPoint();
        SceneObject* resident = CreateFrom("Prefab/Folk/Resident", people.Owner());
        const glm::vec3 ground = *GameUtil::GroundAround(place->Position(), 1);
        resident->SetPosition(ground);
        auto* model = resident->Add<CharacterModel>();
        // Ties the resident to the waypoint it starts from. The next line makes it known to the
        // manager under a key of its own.
        model->m_pathPointID = place->Id();
        people.m_cached.Set(std::to_string(i), model);
        starts[model] = ground;
    }
    for (ActivitySpot* spot : Scenes::FindAll<ActivitySpot>())
        spot->Owner()->SetActive(false);  // they lead off the ground
    MainController::Instance()->Refresh();
    for (int second = 0; second < 180; ++second) {
        Frames(30);
        for (const auto& [model, start] : starts) {
            const glm::vec3 here = model->Owner()->Position();
            const auto ground = Physics::Raycast({here + glm::vec3(0, 2, 0), {0, -1, 0}}, 4, 1 << Layers::Ground);
            ASSERT_TRUE(ground) << here.x << ' ' << here.z;
            // Somebody on a step may be up to 0.35 off the ground that the ray finds, but no more.
            ASSERT_THAT(ground->point.y, FloatNear(here.y, StageHeight)) << here.x << ' ' << here.z;
            ASSERT_THAT(Across(*Navigation::Nearest(here + glm::vec3(0, 0.4f, 0)), here), Lt(0.3f))
                << here.x << ' ' << here.z;
            // Having been more than 1.5 from the start at one look is enough, so whoever is back
            // there later still counts.
            if (Across(here, start) > 1.5f) wanderers.insert(model);
        }
    }
    EXPECT_EQ(wanderers.size(), starts.size());
}

TEST_F(IslandWays, EachFacilityBringsItsPlaces) {
    const PathFinderManager& ways = PathFinderManager::Instance();
    Own({1});
    EXPECT_TRUE(ways.GetSpawnPoint());
    EXPECT_EQ(ways.m_pathGroup.count("Hatchery-Child"), 0u);
    // Own clears what the round before had, so the next gate is still without points when its
    // round begins.
    for (const auto& [id, gate] : {std::pair(12, PathPoint::GateType::Cafe),
                                   {16, PathPoint::GateType::HotSpring},
                                   {18, PathPoint::GateType::SoundHall},
                                   {19, PathPoint::GateType::Library}}) {
        EXPECT_THAT(ways.GetPathPoint(gate), IsEmpty());
        Own({1, id});
        EXPECT_THAT(ways.GetPathPoint(gate), Not(IsEmpty())) << id;
    }
    Own({1, 3, 5});
    for (const char* playground : {"Hatchery-Child", "Nursery-Child"}) {
        const auto group = ways.m_pathGroup.find(playground);
        // The iterator is used on the next line, so a missing group has to end the test here.
        ASSERT_NE(group, ways.m_pathGroup.end()) << playground;
        EXPECT_GE(group->second->GetPoints(false).size(), 3u);
    }
    EXPECT_TRUE(ways.m_pathGroup.contains("Nursery-Newest"));
    EXPECT_FALSE(ways.m_pathGroup.contains("Hatchery-Newest"));
}
}  // namespace
