/*
 * Checks what a facility earns over time, when it waits for a tap, and which parts of the house
 * and of its mark show. Build makes a house of one kind from small tables of the fixture, then
 * Init puts the mark on a canvas. Later moves the time and Tick updates the mark, where pay and
 * looks catch up. Each test therefore ticks after a wait or a change of the record, before it
 * looks.
 */
#include "../economy/economy_test.h"

#include "core/camera_manager.h"
#include "engine/interface/canvas.h"
#include "engine/scene_object.h"
#include "engine/text_template.h"
#include "facilities/facilities_base.h"
#include "facilities/facilities_manufacturing_ui.h"

namespace {
class FacilityTest : public EconomyTest {
protected:
    // The numbers are the keys of the rows below: 2 is the FishingHole, 3 the Nursery, 4 the Cafe,
    // whose cycle time of 0 makes it idle.
    enum Kinds : int32_t { Auto = 2, Manual, Idle };

    FacilityTest() {
        Rows<DSFacilities>("Key,Type,ManufacturingItemID,ManufacturingCount\n2,FishingHole,2,100\n3,Nursery,2,100\n"
                           "4,Cafe,2,100\n");
        // A cycle lasts 10 seconds and brings 100. Of the grades of the Nursery only the second
        // unlocks a part, Grade_2; the third adds nothing new, and two tests rest on that
        // difference.
        Rows<DSFacilities_Setting>(
            "Key,BaseBlockObject,ConditionLevel,Grade,ProductionMethod,ManufacturingTime,UnloadkedObjectGroup\n"
            "FishingHole,Base_1,1,1,auto,10,\nNursery,Base_1,1,1,manual,10,\nNursery,Base_1,5,2,manual,10,Grade_2\n"
            "Nursery,Base_1,10,3,manual,10,\n"
            "Cafe,Base_1,1,1,auto,0,\n");
    }

    void Build(Kinds kind) {
        CameraManager::Instance().m_worldCamera->m_mode = GameCamera3D::Mode::Local;
        // The record is added before the house is built and initialised, so that Init can find it.
        // The tests keep the pointer to level the facility up behind the house's back.
        m_record = &Facilities().Add(kind, 1, 1, 1, Now());
        m_house = Template::Parse("House  FacilitiesBase facilitiesId=" + std::to_string(kind) +
                                      "\n  Lock\n    UITarget\n  Unlock\n    UITarget\n"
                                      "  Object\n    Base_1\n    Grade_2\n    Roof\n",
                                  "test")
                      ->Build();
        SceneObject* canvas = SceneObject::Create("Canvas");
        canvas->Add<Canvas>();
        House().Init(canvas);
        // The template has no mark; it is there only once Init has run, hence the check.
        m_mark = canvas->GetInChildren<FacilitiesManufacturingUI>(true);
        ASSERT_TRUE(m_mark);
    }
    FacilitiesBase& House() { return m_house->Need<FacilitiesBase>(); }
    void Tick() { m_mark->OnUpdate(1 / 30.0f); }
    static BigInt Gold() { return Inventory().GetCount(Items::Gold); }
    // The parts of the house and of its mark that show.
    std::string Shown() {
        std::string shown;
        for (const SceneObject* at : {static_cast<const SceneObject*>(m_house->Find("Object")),
                                      static_cast<const SceneObject*>(m_mark->Owner())})
            for (const SceneObject* part : at->Children())
                if (part->IsActiveSelf()) shown += part->Name() + " ";
        return shown;
    }

    FacilitiesData* m_record = nullptr;
    SceneObject* m_house = nullptr;
    FacilitiesManufacturingUI* m_mark = nullptr;
};

TEST_F(FacilityTest, IsPaidForOneCycleHoweverLongNobodyCame) {
    Build(Auto);
    EXPECT_EQ(Shown(), "Base_1 Busy ");
    // 35 seconds are three cycles and a half, yet only one is paid, and further ticks add nothing.
    // The 5 seconds left over count: 5 more complete the next cycle and bring the gold to 200.
    Later(35);
    for (int i = 0; i < 3; ++i) Tick();
    EXPECT_EQ(Gold(), 100);
    Later(5);  // the cycle under way has gone on
    Tick();
    EXPECT_EQ(Gold(), 200);
}

TEST_F(FacilityTest, WaitsForATapAndIsPaidBeforeItGrows) {
    Build(Manual);
    Later(12);
    Tick();
    EXPECT_EQ(Shown(), "Base_1 Ready ");
    EXPECT_EQ(Gold(), 0);
    House().OnTouchEvent({});
    EXPECT_EQ(Gold(), 100);
    EXPECT_EQ(Shown(), "Base_1 Busy ");

    Later(10);
    Tick();
    // The finished cycle waits unpaid when the level rises. It is paid at this moment, without a
    // tap, and a new cycle starts.
    m_record->LevelUp(2);
    Tick();
    EXPECT_EQ(Gold(), 200);
    EXPECT_EQ(Shown(), "Base_1 Busy ");
}

TEST_F(FacilityTest, KeepsANewGradeForItsShow) {
    Build(Manual);
    m_record->LevelUp(5);
    Tick();
    EXPECT_FALSE(House().IsAwaitingShow());
    m_record->GradeUp(2);
    Tick();
    EXPECT_TRUE(House().IsAwaitingShow());
    // Another level in the meantime must not reveal Grade_2 early: it stays hidden as long as the
    // show is awaited.
    m_record->LevelUp(6);
    Tick();
    EXPECT_EQ(Shown(), "Base_1 Busy ");
}

TEST_F(FacilityTest, AGradeWithoutNewPartsTakesNobodyFromWhatTheyDo) {
    Build(Manual);
    m_record->LevelUp(10);
    // From grade 1 straight to 3, with no tick between. Grade 3 has no parts of its own, so there
    // is no show, and Grade_2 from the grade passed over appears at once.
    m_record->GradeUp(3);
    Tick();
    EXPECT_FALSE(House().IsAwaitingShow());
    EXPECT_EQ(Shown(), "Base_1 Grade_2 Busy ");
}

TEST_F(FacilityTest, WithoutACycleMakesNothing) {
    Build(Idle);
    Later(100);
    Tick();
    EXPECT_EQ(Gold(), 0);
    EXPECT_EQ(Shown(), "Base_1 ");
}
}  // namespace
