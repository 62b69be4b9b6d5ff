/*
 * Sets things on a swimming whale, drags them and leaves the scene, and checks that they keep to
 * the skin and to the part of it that is allowed. Enter builds the scene around a Blowhole, whose
 * agent holds the things that show, while UserWhaleDeco holds their records. Set goes through the
 * Blowhole and needs a camera that sees the skin, so Enter looks at the brow first. After
 * LeaveAndReturn the things are made anew from the saved records and have to be looked up again by
 * guid.
 */
#include "whale/whale_prop_agent.h"

#include "../economy/economy_test.h"
#include "core/app_controller.h"
#include "core/camera_manager.h"
#include "engine/picture/camera.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/picture/posed_mesh.h"
#include "engine/text_template.h"
#include "engine/world/collider.h"
#include "engine/world/collision_mesh.h"
#include "player/whale_deco.h"
#include "whale/blowhole.h"
#include "whale/whale_prop_slot.h"

// The head of a scene with room for widgets.
class WhaleStage : public AppController {
public:
    FIELDS_AFTER(AppController)
};
// The scene's text below asks for the class by this name.
REGISTER_COMPONENT(WhaleStage);

namespace {
constexpr int32_t Lantern = 31, Palm = 32;
constexpr glm::vec3 Brow{-12, 30, 50}, Tail{20, 40, -90};  // where one sees it from
constexpr float Shore = 22.5f;                             // where the island ends, along the whale
constexpr float Eyes = 10;                                 // how high they reach

// The whale of the island, swimming.
class WhalePropAgentTest : public EconomyTest {
protected:
    WhalePropAgentTest() {
        Rows<DSFacilities>("Key,Type,ManufacturingItemID,ManufacturingCount\n1,Blowhole,7,1\n");
        Rows<DSFacilities_Setting>(
            "Key,BaseBlockObject,ConditionLevel,Grade,ProductionMethod\nBlowhole,Base_1,1,1,manual\n");
        // Items and props share their keys: 31 and 32 are looked up in both tables.
        Rows<DSItem>("Key,Type\n31,facilities_prop\n32,facilities_prop\n");
        Rows<DSWhale_Prop>(
            "Key,Group,Model\n31,common,Prefab/Decorations/Lantern\n32,common,Prefab/Decorations/Palm\n");
        Settings("PlayRandomMessageMins,10\nMaxEmotionPoint,100\n");
    }
    void SetUp() override {
        EconomyTest::SetUp();
        Enter();
    }

    void Enter() {
        SceneObject* scene = Template::Parse("Scene   WhaleStage worldSpaceCanvas=Widgets\n"
                                             "  Whale  ModelRenderer model=Model/Whale  ClipPlayer default=Swim\n"
                                             "    Blowhole  use=Prefab/Facilities/Blowhole\n"
                                             "  Widgets   Rect at=fill  Canvas\n",
                                             "test")
                                 ->Build();
        // Found anew at each entry, and before LookFrom, which aims at the pivot of this very
        // blowhole.
        m_hole = scene->GetInChildren<Blowhole>();
        m_head = scene->Find("Head");
        const Log::Capture quiet;
        m_hole->Init(scene->Find("Widgets"));
        LookFrom(Brow);
        Frames();
    }
    // The records are cleared between saving and loading, so what comes back has really been
    // through the saved form and isn't left over in memory.
    void LeaveAndReturn() {
        UserData::UserWhaleDeco->Save();
        World::Reset();
        UserData::UserWhaleDeco->m_datas.clear();
        UserData::UserWhaleDeco->Load();
        Enter();
    }
    void LookFrom(const glm::vec3& place) {
        SceneObject* eye = CameraManager::Instance().m_mainCamera->Owner();
        CameraManager::Instance().m_worldCamera->SetEnabled(false);
        // The place comes before LookAt, as the direction depends on it.
        eye->SetPosition(place);
        eye->LookAt(m_hole->m_editingPivot->Position());
    }

    WhalePropAgent& Agent() { return *m_hole->m_propAgent; }
    const ActiveProp* Set(int32_t kind) {
        std::string guid;
        // The callback runs only for a thing that was placed, so an empty guid has to go with a
        // refusal. The result is then null, which tests of a refusal rely on.
        const bool isPlaced = m_hole->SetProp(*TableDataManager::GetData<DSWhale_Prop>(kind),
                                              [&](const ActiveProp& placed) { guid = placed.m_data->m_guid; });
        EXPECT_EQ(isPlaced, !guid.empty());
        return Agent().m_activeProps.ByGuid(guid);
    }
    // The place in the head's own space, where the swimming drops out, so places from different
    // moments can be compared. The 1 makes the head's position count, not only its turn.
    glm::vec3 OnHead(const ActiveProp& prop) const {
        return glm::inverse(m_head->ToWorld()) * glm::vec4(prop.m_tf->Position(), 1);
    }

    // The point of the skin that is nearest to a place, as the whale lies now.
    glm::vec3 OnSkin(const glm::vec3& place) const {
        const MeshRenderer& body = *m_head->Parent()->Parent()->Find("Body")->Get<MeshRenderer>();
        // The corners as the bones hold them in this frame; those of the mesh at rest would lie
        // beside the moving skin.
        const std::vector<PosedMesh::Vertex> skin = PosedMesh(body).All();
        const std::vector<uint32_t>& corners = body.ItsMesh()->indices;
        // Farther away than any triangle here, so the first one replaces it.
        glm::vec3 nearest(1e9f);
        for (size_t i = 0; i < corners.size(); i += 3) {
            const glm::vec3 at = ClosestOnTriangle(
                place, {skin[corners[i]].position, skin[corners[i + 1]].position, skin[corners[i + 2]].position});
            if (glm::distance(at, place) < glm::distance(nearest, place)) nearest = at;
        }
        return nearest;
    }

    Ref<Blowhole> m_hole;
    Ref<SceneObject> m_head;
};

TEST_F(WhalePropAgentTest, WhatIsSetOnTheBrowSwimsWithIt) {
    const ActiveProp* lantern = Set(Lantern);
    ASSERT_TRUE(lantern);
    EXPECT_EQ(UserData::UserWhaleDeco->m_datas.Count(Lantern), 1);
    EXPECT_EQ(lantern->m_data->m_name, "Lantern");
    const glm::vec3 place = lantern->m_tf->Position();
    EXPECT_GT(place.z, Shore);
    EXPECT_GT(place.y, Eyes);
    // More than 0.8 upwards means less than 37 degrees off the vertical.
    EXPECT_GT(lantern->m_tf->Forward().y, 0.8f) << "its forward axis leads out of the skin";

    // The farthest that the lantern gets from its start. Without this a whale that lies still
    // would pass the loop below.
    float way = 0;
    const glm::quat turn = lantern->m_tf->Rotation();
    for (int i = 0; i < 72; ++i) {  // a whole stroke
        Frames();
        const glm::vec3 now = lantern->m_tf->Position();
        way = std::max(way, glm::distance(place, now));
        EXPECT_LT(glm::distance(now, OnSkin(now)), 0.1f);
        // The product is the turn from the first frame to this one; the lantern may rock a little
        // with the skin but not spin.
        EXPECT_LT(glm::degrees(glm::angle(lantern->m_tf->Rotation() * glm::inverse(turn))), 4) << "on the spot";
    }
    EXPECT_GT(way, 0.1f) << "the whale doesn't swim";
}

TEST_F(WhalePropAgentTest, ADragStopsBeforeTheIslandAndAboveTheEyes) {
    const ActiveProp* palm = Set(Palm);
    const glm::vec3 begin{-3, 13, 31};
    // Its middle as x and z; the height is left out when the distance is measured.
    constexpr glm::vec2 Lagoon{11.4f, 21.8f};  // 4 wide, once it is there
    const struct {
        glm::vec3 way;
        const char* where;
    } cases[] = {{{0, 0.1f, -1}, "island"},
                 {{1, 0.1f, -0.6f}, "lagoon"},
                 {{0, -0.4f, 1}, "nose"},
                 {{1, -0.2f, 0}, "left eye"},
                 {{-1, -0.2f, 0}, "right eye"}};
    for (const auto& each : cases) {
        Agent().TranslateProp(*palm, begin);
        // Read back, since the palm goes to the skin and not exactly to the place that was asked
        // for.
        const glm::vec3 from = palm->m_tf->Position();
        // Each goal is reckoned from the start and not from where the palm has got to. The last
        // one is 29.5 times the way: from a z of 31 the first case asks for 1.5, far beyond the
        // shore at 22.5.
        for (int i = 0; i < 60; ++i) Agent().TranslateProp(*palm, from + each.way * static_cast<float>(i) * 0.5f);
        const glm::vec3 end = palm->m_tf->Position();
        // A palm that never moved would keep within all the limits below.
        EXPECT_GT(glm::distance(from, end), 2) << each.where;
        EXPECT_GT(end.z, Shore) << each.where;
        EXPECT_GT(end.y, Eyes) << each.where;
        EXPECT_GT(glm::distance({end.x, end.z}, Lagoon), 5) << each.where;
        EXPECT_LT(glm::distance(glm::vec3(palm->m_data->m_position), end), 0.001f) << each.where;
    }
}

TEST_F(WhalePropAgentTest, NothingIsSetOrMovedWhereTheCameraDoesNotSeeTheSkin) {
    const ActiveProp* palm = Set(Palm);
    const glm::vec3 place = palm->m_tf->Position();
    LookFrom(Tail);
    Agent().TranslateProp(*palm, place + glm::vec3(3, 0, 0));
    // No frame has run since, so the place must be the very same, without a tolerance.
    EXPECT_EQ(palm->m_tf->Position(), place);
    EXPECT_FALSE(Set(Lantern));
    // A refusal mustn't leave a record behind, or the lantern would appear at the next entry.
    EXPECT_EQ(UserData::UserWhaleDeco->m_datas.Count(Lantern), 0);
}

TEST_F(WhalePropAgentTest, EverythingIsInItsPlaceAgainWhateverBecameOfTheModel) {
    Set(Lantern);
    const ActiveProp* palm = Set(Palm);
    Agent().TranslateProp(*palm, palm->m_tf->Position() + glm::vec3(4, 0, 0));
    UserData::WhaleDeco& deco = *UserData::UserWhaleDeco;
    PropData& stored = *deco.FindProp(palm->m_data->m_guid);
    // Copies the dragged place into the record, and the turn after it goes into the record alone,
    // so it can show only after a return.
    stored.Set(*palm->m_data);
    stored.m_angle.z = 90;
    const glm::vec3 onHead = OnHead(*palm);
    deco.m_datas.Add(99, std::make_shared<PropData>(stored));  // of a kind that is no more
    const std::string guid = stored.m_guid;

    // The record names a corner of the mesh, and only the first number still fits. 1 << 20 is
    // 1048576, past the end of a smaller mesh, -1 is no index, and 0 belongs to another spot. The
    // place must then be found without it, for which 0.7 is near enough.
    const struct {
        int32_t corner;
        float tolerance;
        const char* model;
    } cases[] = {{stored.m_p0, 0.05f, "the same"},
                 {1 << 20, 0.7f, "a smaller one"},
                 {-1, 0.7f, "a damaged record"},
                 {0, 0.7f, "another one"}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.model);
        deco.FindProp(guid)->m_p0 = each.corner;
        {
            const Log::Capture quiet;  // of the missing kind
            LeaveAndReturn();
        }
        // The old pointer belongs to the world that was left.
        const ActiveProp* again = Agent().m_activeProps.ByGuid(guid);
        ASSERT_TRUE(again);
        EXPECT_EQ(again->m_data.get(), deco.FindProp(guid)) << "edits go straight into the record";
        EXPECT_LT(glm::distance(OnHead(*again), onHead), each.tolerance);
        // A quarter turn about z takes the right axis to where up was, so their product is 1.
        EXPECT_NEAR(glm::dot(again->m_tf->Find("Forward")->Right(), again->m_tf->Up()), 1, 0.01f) << "its own turn";
        // The lantern and the palm, without the one of kind 99.
        EXPECT_EQ(Agent().m_activeProps.size(), 2u);
        EXPECT_EQ(deco.m_datas.Count(99), 1) << "kept, though it isn't shown";
    }
}

TEST_F(WhalePropAgentTest, OnlyTakingOffForgetsAThing) {
    // Keeps copies of the guids and no pointers, as the second Set adds to the same collection.
    const std::string first = Set(Lantern)->m_data->m_guid, second = Set(Lantern)->m_data->m_guid;
    // The object goes without the agent being told. Refresh has to drop its entry, but the record
    // stays, so the thing can return at the next entry.
    Agent().m_activeProps.ByGuid(first)->m_tf->DestroyNow();  // with the editor open
    Frames();
    Agent().Refresh();
    EXPECT_FALSE(Agent().m_activeProps.ByGuid(first));
    EXPECT_TRUE(UserData::UserWhaleDeco->FindProp(first));

    const Ref<SceneObject> thing = Agent().m_activeProps.ByGuid(second)->m_tf;
    // Takes away the object, the entry and the record, and touches no other lantern.
    Agent().Remove(Agent().m_activeProps.ByGuid(second)->m_data->m_guid);
    EXPECT_FALSE(thing);
    EXPECT_FALSE(UserData::UserWhaleDeco->FindProp(second));
    EXPECT_TRUE(UserData::UserWhaleDeco->FindProp(first));
}

TEST_F(WhalePropAgentTest, FollowsTheFingerOnItsHandle) {
    const ActiveProp lantern = *Set(Lantern);
    auto& slot = lantern.m_tf->Need<WhalePropSlot>();
    auto& collider = *lantern.m_tf->GetInChildren<Collider>();
    EXPECT_FALSE(collider.IsEnabled()) << "the whale is stroked through it";
    auto* handle = SceneObject::Create("Handle")->Add<PropMoveHandle>();
    slot.EnableEditor(*handle->Owner());
    // The collider is on only during an edit, when a finger has to find the thing.
    EXPECT_TRUE(collider.IsEnabled());

    const auto onScreen = [&] {
        return glm::vec2(CameraManager::Instance().WorldToScreenPoint(lantern.m_tf->Position()));
    };
    const glm::vec2 begin = onScreen();
    const auto drag = [&](const glm::vec2& way) {
        // Twenty small steps that add up to the way, as a finger moves.
        for (int i = 0; i < 20; ++i) handle->OnDrag({.delta = way / 20.0f});
    };
    // A hundredth of the picture's height, so the ways and the tolerance fit a picture of any
    // size.
    const float unit = static_cast<float>(CameraManager::Instance().m_mainCamera->PictureSize().y) / 100;
    drag({8 * unit, -3 * unit});
    EXPECT_LT(glm::distance(onScreen(), begin + glm::vec2(8, -3) * unit), unit);
    // The thing stops at the shore while the finger goes on. If the handle reckoned from the
    // thing, the way back would carry it too far down by all that was held up.
    drag({0, 80 * unit});  // over the island, and back
    drag({0, -80 * unit});
    EXPECT_LT(glm::distance(onScreen(), begin + glm::vec2(8, -3) * unit), unit);
    drag({0, 80 * unit});
    const glm::vec2 shore = onScreen();
    // Forgets how far the last finger was ahead. Otherwise the 5 units down would only make up for
    // that, and the thing would stay at the shore.
    handle->OnBeginDrag({});  // another finger begins where the thing is
    drag({0, -5 * unit});
    EXPECT_LT(glm::distance(onScreen(), shore - glm::vec2(0, 5) * unit), unit);

    slot.DisableEditor();
    const glm::vec2 end = onScreen();
    // The handle is still there, but after DisableEditor it mustn't move anything.
    drag({8 * unit, 0});
    EXPECT_EQ(onScreen(), end);
}

TEST_F(WhalePropAgentTest, WhatIsRoundTurnsAboutItsMiddle) {
    // Made asleep, so that the mesh and the setting are both there before the components start.
    SceneObject* ball = SceneObject::CreateAsleep("Ball");
    ball->SetPosition({1, 2, 3});
    const auto shape = std::make_shared<Mesh>();
    shape->low = {0, 0, 0};
    // The middle of this box is 1, 2, 1, so unchanged it would lie at 2, 4, 4 in the world. The
    // setting has to shift the mesh until it lies on the ball's own place.
    shape->high = {2, 4, 2};
    ball->Add<MeshRenderer>()->SetMesh(shape);
    ball->Add<WhalePropSetting>();
    ball->Wake();
    Frames();
    EXPECT_EQ(ball->Get<MeshRenderer>()->Around().middle, glm::vec3(1, 2, 3));
}
}  // namespace
