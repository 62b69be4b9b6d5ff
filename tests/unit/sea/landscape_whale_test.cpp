/*
 * Loads the sea scene with a whale of a chosen level and checks how the whale looks, moves and
 * feels, what stands on its island, how the camera frames it and that the economy at home goes on.
 * The tests change the static UserData first and then call SailOut, which loads the scene; Pass
 * lets time go by before they look. Some measure the posed mesh itself instead of asking the
 * interface.
 */
#include "sea/landscape_whale_model.h"

#include "../ui/screen_test.h"
#include "common/account/new_account.h"
#include "common/tables/facility_rows.h"
#include "core/camera_manager.h"
#include "engine/clip_player.h"
#include "engine/interface/rect.h"
#include "engine/picture/camera.h"
#include "engine/picture/device.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/picture/posed_mesh.h"
#include "engine/world/collision_mesh.h"
#include "player/buff_container.h"
#include "player/capability_rebuild.h"
#include "player/character_container.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "player/whale_emotion.h"
#include "sea/landscape_controller.h"

namespace {
class LandscapeWhale : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        // The clock is set before the account is made, since the account takes its start from
        // Now().
        ServerSyncTime::Instance().Set(DateTime::FromDate(2026, 3, 5, 10));
        UserData::Init(NewAccountAfterTutorial("ann", Now()));
        UserData::NickName = "Sindri";
    }
    // The level has to be in place before the scene loads. Calling it again loads the scene anew,
    // so whatever was fetched from the whale before has to be fetched again, as the loops over
    // levels do.
    static void SailOut(int32_t level) {
        UserData::Level = level;
        Scenes::Load("Landscape");
        Pass(0.5f);
    }
    static SceneObject& Whale() { return *LandscapeController::Instance()->m_whaleModel->Owner(); }
    // Finds the face by its "Happy" weight, not by a name. Some part below the whale must have
    // that weight, because the result of the search is dereferenced at once.
    static MeshRenderer& Face() {
        const auto parts = Whale().GetAllInChildren<MeshRenderer>(true);
        return **std::ranges::find_if(parts, [](MeshRenderer* each) { return each->FindWeight("Happy"); });
    }
    // A clip that was played to its end doesn't count as moving, even while its state is enabled.
    static bool Moves(std::string_view clip) {
        const ClipState* state = Whale().Get<ClipPlayer>()->Find(clip);
        return state->enabled && !state->IsOver();
    }
};

TEST_F(LandscapeWhale, GrowsOlderWithItsLevel) {
    // 1, 11 and 21 are the first levels at which a new body is due.
    SailOut(1);
    EXPECT_TRUE(Scenes::Find("Whale1"));
    SailOut(11);
    EXPECT_TRUE(Scenes::Find("Whale2"));
    SailOut(21);
    EXPECT_TRUE(Scenes::Find("Whale3"));
}

TEST_F(LandscapeWhale, ABonusEndsAtItsTimeAlsoOutAtSea) {
    constexpr int32_t Stardust = 4;
    // The bonus lasts 3 seconds and SailOut uses up half of one, so it still counts at the first
    // look and has run out 3.5 seconds after the start.
    UserData::UserBuff->ContainerBase::Add(BuffData::Create(Stardust, Now().AddSeconds(3)));
    SailOut(1);
    EXPECT_GT(UserData::RegenPerGold, UserData::RegenPerGoldNotContainBuff);
    Pass(3);
    EXPECT_EQ(UserData::UserBuff->Count(), 0u);
    EXPECT_EQ(UserData::RegenPerGold, UserData::RegenPerGoldNotContainBuff);
}

TEST_F(LandscapeWhale, TellsHowFarItHasGrown) {
    // Both ends of each grade are tried, so a border that is off by one level shows: 10 is still
    // grade 1 and 11 is already grade 2.
    for (const auto& [level, grade] : {std::pair(1, 1), {10, 1}, {11, 2}, {20, 2}, {21, 3}, {30, 3}}) {
        SailOut(level);
        Screens().ShowUI("UILandscapeWhaleInfoPopup");
        Pass(0.5f);
        // All three marks are looked at, so that a second one lit beside the right one fails too.
        for (int each = 1; each <= 3; ++each)
            Play({fmt::format("expect {}Grade{}/On", each == grade ? "" : "no ", each).c_str()});
    }
}

TEST_F(LandscapeWhale, IsDressedOnlyOnceItHasTold) {
    SailOut(1);
    // The same button is tapped twice: with the info popup open it must not lead to the skins, and
    // once the popup is gone it must.
    Play({"tap Btn_WhaleInfo", "tap Btn_Decorating", "wait 1", "expect UILandscapeWhaleInfoPopup",
          "expect no UIWhaleSkinChange", "back", "until no UILandscapeWhaleInfoPopup within 1", "tap Btn_Decorating",
          "until UIWhaleSkinChange within 1"});
}

TEST_F(LandscapeWhale, AColourSeenOutAtSeaIsNewNoMore) {
    constexpr int32_t CoralPink = 3111002;
    UserData::UserInventory->Set(CoralPink, 1);
    UserData::UserInventory->SetNew(CoralPink);
    SailOut(1);
    Play({"tap Btn_Decorating", "until UIWhaleSkinChange within 1", "wait 0.5", "back",
          "until no UIWhaleSkinChange within 1"});
    EXPECT_FALSE(UserData::UserInventory->IsNew(CoralPink));
}

TEST_F(LandscapeWhale, CarriesWhatIsBuiltAndNothingElse) {
    UserData::UserFacilities->Add(12, 50, 2, 1, Now());
    SailOut(5);
    Play({"expect Plot_Cafe/Cafe", "expect Cafe/Base_1", "expect Cafe/Grade_2", "expect no Cafe/Grade_4"});
    // No library was added, so its plot has to stay empty, and the landmark shows its hill without
    // the lighthouse.
    Play({"expect no Plot_Library/Library", "expect LandMark/Hill", "expect no LandMark/Lighthouse"});
}

// A new kind of house needs its place here, too.
TEST_F(LandscapeWhale, HasRoomForEveryHouse) {
    for (const DSFacilities& row : TableDataManager::TableOf<DSFacilities>())
        UserData::UserFacilities->Add(row.Key(), 1, 1, 1, Now());
    SailOut(1);
    // The blowhole is the one type that isn't looked for under the island.
    for (const DSFacilities& row : TableDataManager::TableOf<DSFacilities>())
        if (row.Type != "Blowhole") Play({("expect Island/" + row.Type + "/Base_1").c_str()});
}

TEST_F(LandscapeWhale, IsTickledTwiceAndThenNeedsItsBreath) {
    SailOut(1);
    auto& whale = *Whale().Get<LandscapeWhaleModel>();
    // Gives back how many of the two body moves are running, 0 to 2, while the eyes have to close
    // at any tap. One call takes 2.7 seconds, which lets the moves end before the next.
    const auto tap = [&whale] {
        whale.OnTouchEvent({540, 960, 0});
        Pass(0.2f);
        const int moves = Moves("TailMove") + Moves("HandMove");
        EXPECT_TRUE(Moves("EyeClose"));
        Pass(2.5f);
        return moves;
    };
    // The taps fall at 0, 2.7 and 5.4 seconds and the last at 10.6. The third closes the eyes but
    // moves nothing; the extra 2.5 seconds before the fourth are what bring the moves back.
    EXPECT_EQ(tap(), 1);
    EXPECT_EQ(tap(), 1);
    EXPECT_EQ(tap(), 0);
    Pass(2.5f);
    EXPECT_EQ(tap(), 1);
}

TEST_F(LandscapeWhale, ShowsInItsFaceHowItFeels) {
    SailOut(1);
    MeshRenderer& face = Face();
    const auto isAt = [&](float happy, float sad) {
        return std::abs(*face.FindWeight("Happy") - happy) < 0.02f && std::abs(*face.FindWeight("Sad") - sad) < 0.02f;
    };
    UserData::UserWhaleEmotion->m_status = WhaleEmotionState::Bad;
    Pass(1.8f);
    EXPECT_TRUE(isAt(0, 1));
    // Points are added until the call returns true, so the test needn't know how many the change
    // of mood takes.
    while (!UserData::UserWhaleEmotion->IncreaseEmotionPoint(30)) {
    }
    // 100 steps of 1/60 second take 1.67 seconds, so 0.85 seconds are about 51 steps and the
    // weight is near 0.51. The 1.8 seconds before and the 1.85 in all here cover a whole change.
    Pass(0.85f);
    EXPECT_NEAR(*face.FindWeight("Happy"), 0.5f, 0.06f) << "100 steps of 1/60 s, however many pictures there are";
    Pass(1);
    EXPECT_TRUE(isAt(1, 0));
}

// Seen from the side, what stands off the skin seems to float beside the head.
TEST_F(LandscapeWhale, ShutsItsEyesFlatOnItsHead) {
    for (const int32_t level : {1, 11, 21}) {
        SailOut(level);
        auto& clips = *Whale().Get<ClipPlayer>();
        for (const char* name : {"Eye_L", "Eye_R"}) {
            clips.Sample("EyeClose", 0);
            SceneObject& eye = *Whale().Find(name);
            const std::vector<PosedMesh::Vertex> open = PosedMesh(Face()).All();
            // Shrinking the eye to nothing moves just the vertices that hang on it, which tells
            // them from the rest of the face without any list of vertices. The open pose has to be
            // taken before this.
            eye.SetLocalScale(glm::vec3(0));
            const std::vector<PosedMesh::Vertex> gone = PosedMesh(Face()).All();
            clips.Sample("EyeClose", 0.7f);
            const std::vector<PosedMesh::Vertex> shut = PosedMesh(Face()).All();

            // The sum of the open eye's normals points away from the head. It isn't brought to
            // length 1, which doesn't matter, as both heights are measured along the same vector
            // and only compared with each other.
            glm::vec3 outwards(0);
            const auto isOfTheEye = [&](size_t i) { return gone[i].position != open[i].position; };
            for (size_t i = 0; i < open.size(); ++i)
                if (isOfTheEye(i)) outwards += open[i].normal;
            const auto height = [&](const std::vector<PosedMesh::Vertex>& pose) {
                // Starting at 0 leaves out whatever lies behind the eye's own position.
                float highest = 0;
                for (size_t i = 0; i < pose.size(); ++i)
                    if (isOfTheEye(i))
                        highest = std::max(highest, glm::dot(pose[i].position - eye.Position(), outwards));
                return highest;
            };
            EXPECT_LT(height(shut), height(open) / 2) << name << " at level " << level;
        }
    }
}

TEST_F(LandscapeWhale, HangsItsMoustacheOverTheCornersOfItsSadMouth) {
    SailOut(21);
    *Face().FindWeight("Sad") = 1;
    // The places are taken from the posed mesh after the weight is set, so they show the sad
    // mouth; colours and triangles come from the mesh itself, whose vertices have the same
    // numbers.
    const Mesh& mesh = *Face().ItsMesh();
    std::vector<glm::vec3> places;
    for (const PosedMesh::Vertex& each : PosedMesh(Face()).All()) places.push_back(each.position);
    const auto isDark = [&](uint32_t vertex) { return mesh.vertices[vertex].colour.r < 50; };
    const auto sad = std::ranges::find(mesh.blendShapes, "Sad", &Mesh::BlendShape::name);
    for (const float side : {-1.0f, 1.0f}) {
        // The corner of the mouth is the dark vertex farthest back among those the sad shape pulls
        // on this side. Asking for at.x * side > 0 leaves out the middle and the other half.
        glm::vec3 corner(0, 0, 1000);  // it looks ahead along z
        for (const Mesh::BlendShape::Pull& pull : sad->pulls)
            if (const glm::vec3& at = places[pull.vertex]; isDark(pull.vertex) && at.x * side > 0 && at.z < corner.z)
                corner = at;
        // The ray starts 1000 out to the side and reaches just as far as the corner: with a corner
        // at x 3 it is 997 long. What it meets first is what one sees there from the side.
        float away = 1000 - std::abs(corner.x);
        const glm::vec3 beside(side * 1000, corner.y, corner.z);
        const int covers = CollisionMesh(places, mesh.indices).Raycast(beside, {-side, 0, 0}, away);
        ASSERT_GE(covers, 0);
        // The ray gives the number of a triangle, and three indices belong to each, so triangle 5
        // begins at index 15. A light first vertex means that something other than the mouth lies
        // on top.
        EXPECT_FALSE(isDark(mesh.indices[static_cast<size_t>(covers) * 3]));
    }
}

TEST_F(LandscapeWhale, LeavesTheIslandAliveBehind) {
    UserData::UserFacilities->Add(12, 1, 1, 1, Now());
    CharacterData& ann = *UserData::UserCharacter->GetAll().begin();
    ann.m_productionCycle = 1;
    ann.m_productionAutoAcquire = 3;
    const BigInt gold = UserData::UserInventory->GetCount(UserData::UserInventory->GoldID());
    SailOut(1);
    // Set again after SailOut, whose half second has gone by, so that the two seconds below begin
    // with a whole cycle.
    ann.m_productionCycle = 1;
    Pass(2);
    EXPECT_NEAR(ann.m_productionAutoAcquire, 2, 0.1f) << "a second for the harvest, and one towards collecting it";
    // The clock leaps ten minutes while hardly a frame passes, so the gold has to come from the
    // time and not from the number of frames.
    ServerSyncTime::Instance().Set(Now().AddSeconds(600));
    Pass(0.1f);
    EXPECT_GT(UserData::UserInventory->GetCount(UserData::UserInventory->GoldID()), gold);
}

TEST_F(LandscapeWhale, TheBubbleHangsOnTheSideThatOneSees) {
    SailOut(1);
    const SceneObject& target = *Scenes::Find("EmotionTarget");
    const glm::vec3 before = target.Position();
    SceneObject& eye = *CameraManager::Instance().m_worldCamera->Owner();
    // Mirrors the camera across the plane x = 0; the target has to follow to the mirrored place
    // exactly.
    eye.SetPosition(eye.Position() * glm::vec3(-1, 1, 1));
    Pass(0.2f);
    EXPECT_EQ(target.Position(), before * glm::vec3(-1, 1, 1));
}

// Its face is what one sees above the dishes, however many there are.
TEST_F(LandscapeWhale, RisesAboveItsDishes) {
    for (const int32_t level : {1, 4, 10})
        for (const int32_t dishes : {0, 3, 12}) {
            for (int32_t i = 0; i < dishes; ++i) UserData::UserInventory->Set(401 + i, 1);
            SailOut(level);
            Pass(0.5f);
            const auto heightOf = [](const SceneObject& thing) {
                // A share of the screen's height, so that it can be compared with the sheet's
                // share below, whatever the size of the screen.
                return Camera::Main()->WorldToScreen(thing.Position()).y / static_cast<float>(Device::Size().y);
            };
            const SceneObject& cheek = *LandscapeController::Instance()->m_emotionTarget;
            const float before = heightOf(cheek);
            Play({"tap Btn_Feeding", "wait 1.5"});
            const Rect& sheet = Ref(Screens().GetUI("UIWhaleFeedingFood"))->Owner()->Need("Panel").Need<Rect>();
            const float top = sheet.Size().y / sheet.ParentRect()->ParentRect()->Size().y;
            // The cheek has to end up between 0.05 and 0.42 of the height above the sheet: not
            // hidden, and not pushed towards the top either.
            EXPECT_GT(heightOf(cheek), top + 0.05f) << level << " " << dishes;
            EXPECT_LT(heightOf(cheek), top + 0.42f) << level << " " << dishes;
            Play({"back", "wait 1"});
            // Closing the sheet has to bring the view back to where it was.
            EXPECT_NEAR(heightOf(cheek), before, 0.01f);
        }
}

TEST_F(LandscapeWhale, TheEyeStaysOverTheWater) {
    for (const int32_t level : {1, 4, 10}) {
        SailOut(level);
        // Four drags of 400 in the same direction push the camera on long enough to meet its
        // limits, if it has them.
        for (int i = 0; i < 4; ++i) Play({"drag 540 500 0 900 0.3", "wait 0.4"});
        const SceneObject& eye = *CameraManager::Instance().m_worldCamera->Owner();
        EXPECT_GT(eye.Position().y, 20);
        EXPECT_LT(eye.Position().y, 60) << "low enough to look it in the eye";
        // The length is taken from the origin, so this keeps the camera from coming closer than
        // 450 to it.
        EXPECT_GE(glm::length(eye.Position()), 450);
    }
}
}  // namespace
