/*
 * Checks the things that decorate a bowl: how they are dragged and turned, when they may be
 * edited, and what is left in the records when they go. A drag passes from the handle to the slot
 * of the thing, which moves it over the ground and writes its place into the record. Removing a
 * thing deletes its record too, while clearing the agent or leaving the scene takes away only the
 * figures.
 */
#include "aquarium_test.h"

#include "aquarium/aquarium_prop_slot.h"
#include "aquarium/ui_aquarium_decorating.h"
#include "engine/interface/canvas.h"
#include "ui/ui_manager.h"

namespace {
class AquariumPropAgentTest : public AquariumTest {
protected:
    // A finger on the handle, in units of a canvas.
    void Drag(const ActiveProp& prop, const glm::vec2& way) {
        // The way is cut into 40 parts with a frame after each, like a finger that moves. The
        // handle expects pixels, hence the factor: 200 units are 40 times 5 units, turned into
        // pixels.
        constexpr int Steps = 40;
        auto& slot = prop.m_tf->Need<AquariumPropSlot>();
        // The thing stays in editing after the drag, as nothing here ends it.
        slot.EnableEditor(*m_handle);
        for (int i = 0; i < Steps; ++i) {
            m_handle->Get<PropMoveHandle>()->m_onDrag(way / float(Steps) * CanvasKeeper::PixelsPerUnit());
            Frames();
        }
    }
    void SetUp() override {
        AquariumTest::SetUp();
        m_handle = SceneObject::Create("Handle");
        m_handle->Add<PropMoveHandle>();
    }

    Ref<SceneObject> m_handle;
};

TEST_F(AquariumPropAgentTest, ThingsStayOnTheGroundHoweverFarTheyAreDragged) {
    const ActiveProp* castle = Place(Castle);
    const SceneObject& thing = *castle->m_tf;
    EXPECT_EQ(thing.Position(), glm::vec3(0));
    Drag(*castle, {200, 100});
    // A thousand canvas units move a thing by one unit of the bowl: 200 and 100 become 0.2 and
    // 0.1.
    EXPECT_LT(glm::distance(thing.Position(), {0.2f, 0, 0.1f}), 0.001f);

    // Each drag starts where the last one ended, and 3000 would lead 3 units away.
    for (const glm::vec2& way : {glm::vec2(3000, 0), {0, 3000}, {-3000, -10}, {0, -3000}}) {
        Drag(*castle, way);
        const glm::vec3 at = thing.Position();
        EXPECT_LT(std::max(std::abs(at.x), std::abs(at.z)), Edge);
        // It must go on to the edge, not just refuse a drag that is too long.
        EXPECT_GT(std::max(std::abs(at.x), std::abs(at.z)), Edge - 0.2f);
        EXPECT_EQ(glm::vec3(castle->m_data->m_position), at);
    }
}

// Once they could also be tilted, until they stood on their heads in the sand.
TEST_F(AquariumPropAgentTest, ThingsTurnButStandUpright) {
    const ActiveProp* castle = Place(Castle);
    const SceneObject& shape = castle->m_tf->Need("Body");
    castle->m_data->m_angle = glm::vec3(180, 90, 45);
    Frames();
    // Of the three angles only the 90 around the upright axis has an effect.
    EXPECT_LT(glm::distance(shape.Forward(), {1, 0, 0}), 0.001f);
    EXPECT_LT(glm::distance(shape.Up(), {0, 1, 0}), 0.001f);
    EXPECT_LT(glm::distance(shape.Position(), {0, 0.1f, 0}), 0.001f);
}

TEST_F(AquariumPropAgentTest, OnlyRemovingAThingForgetsIt) {
    // The guids are copied, because the things themselves go away with the scene and are found
    // again by them.
    const std::string first = Place(Castle)->m_data->m_guid, second = Place(Castle)->m_data->m_guid;
    Drag(*Agent().m_activeProps.ByGuid(second), {100, 0});
    ASSERT_TRUE(Agent().IsEditing());
    Leave();  // in the middle of it
    Enter();
    EXPECT_EQ(Record().GetActiveDecoCount(), 2);
    ASSERT_TRUE(Agent().m_activeProps.ByGuid(first) && Agent().m_activeProps.ByGuid(second));

    Agent().EditorMode(true);
    Agent().Remove(first);
    EXPECT_FALSE(Agent().m_activeProps.ByGuid(first));
    EXPECT_FALSE(Record().m_deco.m_datas.Find(first));
    EXPECT_TRUE(Record().m_deco.m_datas.Find(second));
    Agent().Clear();
    EXPECT_TRUE(Agent().m_activeProps.empty());
    EXPECT_EQ(Record().GetActiveDecoCount(), 1) << "whoever empties the records does that before";
}

TEST_F(AquariumPropAgentTest, GrassGrowsOnlyWhereNothingWasPlaced) {
    // A bowl of its own beside that of the scene, with the wild growth as a child that the agent
    // knows by name.
    SceneObject* bowl = Template::Parse("Bowl    AquariumPropAgent wild=Wild\n"
                                        "  Wild\n",
                                        "test")
                            ->Build();
    auto& agent = bowl->Need<AquariumPropAgent>();
    const auto isWild = [bowl] {
        // The growth is looked at after a frame, as the agent may change it only then.
        Frames();
        return bowl->Need("Wild").IsActive();
    };
    EXPECT_TRUE(isWild());
    std::string guid;
    agent.SetProp(*TableDataManager::GetData<DSAquarium_Prop>(Castle),
                  [&](const ActiveProp& placed) { guid = placed.m_data->m_guid; });
    EXPECT_FALSE(isWild());
    agent.Remove(guid);
    EXPECT_TRUE(isWild());
}

TEST_F(AquariumPropAgentTest, ATappedThingIsEditedWhileThePlayerDecorates) {
    const ActiveProp* castle = Place(Castle);
    auto& slot = castle->m_tf->Need<AquariumPropSlot>();
    slot.OnTouchEvent({0, 0, 0});
    EXPECT_FALSE(Agent().IsEditing()) << "one only looks";

    const Log::Capture quiet;  // the screen has more texts and pictures than these tables
    auto* screen = UIManager::Instance().ShowUI<UIAquariumDecorating>();
    ASSERT_TRUE(screen);
    slot.OnTouchEvent({0, 0, 0});
    EXPECT_TRUE(Agent().IsEditing());
    screen->GetInChildren<PropEditorMenuUI>()->OnRotation(0.5f);
    Frames();
    // Half of the slider is a quarter turn, and it reaches the record while editing still goes on.
    EXPECT_EQ(Record().m_deco.m_datas.First(Castle)->m_angle.y, 90);
    screen->Hide();  // the back key, in the middle of it
    // Hiding the screen has to end the editing but keep the thing.
    EXPECT_FALSE(Agent().IsEditing());
    EXPECT_EQ(Record().GetActiveDecoCount(), 1);
}

TEST_F(AquariumPropAgentTest, NothingStandsWhereThereIsNoGround) {
    Agent().Owner()->Need("Ground").SetActive(false);
    EXPECT_FALSE(Place(Castle));
    // A failed attempt must not leave a record behind, or it would use up room without being seen.
    EXPECT_EQ(Record().GetActiveDecoCount(), 0);
}
}  // namespace
