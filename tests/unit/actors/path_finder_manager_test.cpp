/*
 * Checks how people find their way over waypoints: the way from one point to another, the random
 * choice of the next point, and the places where somebody may appear. A test first lays out groups
 * of points under a sleeping parent and joins some of them by hand. Own then says which facilities
 * are built, wakes the parent and lets the manager start over. Whether a group takes part depends
 * on its name, which is held against the facility types in the rows. Answers come back as ids and
 * are turned into letters again, so that a way reads like "asd".
 */
#include "actors/path_finder_manager.h"

#include "../player/player_test.h"
#include "core/layers.h"
#include "engine/log.h"
#include "engine/world/collider.h"
#include "engine/world/navigation.h"
#include "player/facilities_container.h"

namespace {
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

// A flat ground with groups of waypoints that a test lays out, named by letters.
class PathFinderManagerTest : public PlayerTest {
protected:
    PathFinderManagerTest() { Rows<DSFacilities>("Key,Type\n1,Blowhole\n2,Store\n3,Cafe\n4,Nest_01\n"); }
    void SetUp() override {
        PlayerTest::SetUp();
        SceneObject* ground = SceneObject::Create("Ground");
        ground->SetLayer(Layers::Ground);
        auto* box = ground->Add<BoxCollider>();
        box->SetSize({100, 1, 100});
        ASSERT_TRUE(ground->Add<NavigationMesh>()->Build());
        // Sleeps until Own, so that the groups and points are complete before they wake. A test
        // therefore calls Group and Connect before its first Own.
        m_ways = SceneObject::CreateAsleep("Ways");
        m_ways->Add<PathFinderManager>();
    }

    // A chain of points, two steps apart.
    PathGroup* Group(const std::string& name, const std::string& letters, float z, bool overlap = false) {
        SceneObject* group = SceneObject::Create(name, m_ways);
        for (const char letter : letters) {
            SceneObject* point = SceneObject::Create({letter}, group);
            // The place within the group gives x, so "abcd" stands at 0, 2, 4 and 6.
            point->SetPosition({2.0f * static_cast<float>(point->SiblingIndex()), 0.5f, z});
            // One map holds the letters of all groups, so a letter may be used once in a test; a
            // second one would push out the first.
            m_points[letter] = point->Add<PathPoint>();
        }
        auto* component = group->Add<PathGroup>();
        component->m_overlap = overlap;
        return component;
    }
    // Joined in both directions, since each point has a list of its own. Both letters must be laid
    // out already: an unknown one gives a null pointer here.
    void Connect(char a, char b) {
        m_points[a]->m_connectedFieldPoint.emplace_back(m_points[b]->Owner());
        m_points[b]->m_connectedFieldPoint.emplace_back(m_points[a]->Owner());
    }
    // May be called repeatedly in a test. The facilities are replaced before Init, which has to
    // see the new ones, and the parent is woken just the first time.
    void Own(std::initializer_list<int32_t> facilities) {
        UserData::UserFacilities->Clear();
        for (const int32_t id : facilities) {
            const Log::Capture quiet;
            UserData::UserFacilities->Add(id, 1, 1, 0, Now());
        }
        if (!m_ways->IsActive()) m_ways->Wake();
        PathFinderManager::Instance().Init();
    }

    std::string Names(const std::vector<int32_t>& ids) const {
        std::string names;
        for (const int32_t id : ids)
            for (const auto& [letter, point] : m_points)
                if (point->ID() == id) names += letter;
        return names;
    }
    std::string Way(char from, char to) {
        std::vector<int32_t> way;
        return m_points[from]->GetNavigation(m_points[to]->ID(), way) ? Names(way) : "none";
    }
    // How often somebody who looks along x goes on to each point.
    std::map<std::string, int> Choices(char from, PathPoint::PathType type = PathPoint::PathType::All,
                                       bool ignoreLock = false) {
        std::map<std::string, int> choices;
        for (int i = 0; i < 600; ++i) ++choices[Names({m_points[from]->GetNext({1, 0, 0}, type, ignoreLock)})];
        return choices;
    }

    SceneObject* m_ways = nullptr;
    std::map<char, PathPoint*> m_points;
};

TEST_F(PathFinderManagerTest, WaysFollowWhatIsBuilt) {
    Group("Blowhole", "abcd", 0);
    Group("Store", "s", 2);
    Group("Store-Newest", "n", 4, true);
    Group("Cafe", "xy", 6);
    Group("Statue", "z", 8);
    Connect('a', 's');
    Connect('s', 'd');
    Connect('b', 'x');
    Connect('b', 'n');

    Own({1});
    EXPECT_EQ(Way('a', 'd'), "abcd");
    EXPECT_EQ(Way('a', 's'), "none");
    EXPECT_EQ(Way('a', 'a'), "none");
    Own({1, 2});
    // The number of steps counts, not the length: a-s-d takes two steps over about 8.3 units,
    // a-b-c-d three steps over 6.
    EXPECT_EQ(Way('a', 'd'), "asd");
    EXPECT_EQ(Way('d', 'n'), "dcbn");
    Own({1, 2, 3, 4});  // a nest is no newest facility, but the cafe is
    // With the cafe as the newest, the group Store-Newest closes again, and n with it.
    EXPECT_EQ(Way('s', 'y'), "sabxy");
    EXPECT_EQ(Way('a', 'n'), "none");
    EXPECT_EQ(PathFinderManager::Instance().GetPathPoint(m_points['n']->ID()), nullptr);
    EXPECT_EQ(PathFinderManager::Instance().GetPathPoint(m_points['z']->ID()), nullptr);
    // Blowhole, Store and Cafe. No facility row has the type Statue.
    EXPECT_EQ(PathFinderManager::Instance().m_pathGroup.size(), 3u);
}

TEST_F(PathFinderManagerTest, PeopleKeepGoingTheWayTheyFace) {
    Group("Blowhole", "abc", 0);
    Own({1});
    const auto choices = Choices('b');
    // Of 600 draws more than 430 go on to c, which lies ahead, yet turning back to a has to stay
    // possible.
    EXPECT_GT(choices.at("c"), 430);
    EXPECT_GT(choices.at("a"), 50);
}

TEST_F(PathFinderManagerTest, EverybodyKeepsToTheirOwnPoints) {
    Group("Blowhole", "abc", 0);
    Group("Cafe", "x", 2);
    Connect('b', 'x');
    m_points['a']->m_lock = true;
    m_points['c']->m_type = PathPoint::PathType::Child;
    m_points['x']->m_gateType = PathPoint::GateType::Cafe;

    Own({1});
    // Only c is left, as a is locked.
    EXPECT_EQ(Choices('b', PathPoint::PathType::Child).size(), 1u);
    // Now only a is left: its lock is ignored, but c is for children.
    EXPECT_EQ(Choices('b', PathPoint::PathType::All, true).size(), 1u);
    // Whoever has nowhere to go goes anywhere, but never to what isn't built.
    EXPECT_EQ(Choices('b').size(), 2u);
    EXPECT_FALSE(Choices('b').contains("x"));
    EXPECT_THAT(PathFinderManager::Instance().GetPathPoint(PathPoint::GateType::Cafe), IsEmpty());

    Own({1, 3});
    // With the cafe built, x is a proper choice, so nobody has to fall back on a or c.
    EXPECT_EQ(Choices('b').size(), 1u);
    EXPECT_THAT(PathFinderManager::Instance().GetPathPoint(PathPoint::GateType::Cafe), ElementsAre(m_points['x']));
    std::set<SceneObject*> places;
    for (int i = 0; i < 100; ++i) places.insert(PathFinderManager::Instance().GetSpawnPoint());
    EXPECT_THAT(places, UnorderedElementsAre(m_points['b']->Owner(), m_points['x']->Owner()));
}

TEST_F(PathFinderManagerTest, WithoutNeighboursOneStays) {
    Group("Blowhole", "a", 0);
    Own({1});
    EXPECT_EQ(m_points['a']->GetNext({1, 0, 0}, PathPoint::PathType::All, false), 0);
}
}  // namespace
