/*
 * Drives the menu that turns a thing and the editor that keeps what was turned. A thing is a data
 * record together with an object, whose Surface notes the handle that the editor gives it. Edits
 * land in the thing's own record first, and the editor copies them into the stored one that it
 * finds by guid.
 */
#include "../ui/screen_test.h"

#include "core/outline_effect.h"
#include "engine/interface/slider.h"
#include "engine/text_template.h"
#include "whale/axis_and_center.h"
#include "whale/prop_editor.h"

namespace {
// The handle is set only from EnableEditor to DisableEditor, so a test can read from it whether
// the thing is being edited.
struct Surface : Component, IEditorbleProp {
    void DisableEditor() override { m_handle = nullptr; }
    void EnableEditor(SceneObject& handle) override { m_handle = &handle; }
    Ref<SceneObject> m_handle;
};

class PropEditorTest : public ScreenTest {
protected:
    template<class Widget> static Widget& Make(std::string_view path) {
        return CreateFrom(path, Screens().GetCanvasTransform(eCanvasType::Main))->template Need<Widget>();
    }
    // Makes a new record and a new object at each call; two things with the same guid share
    // nothing else.
    static ActiveProp Thing(const std::string& guid = "a") {
        ActiveProp thing{std::make_shared<PropData>(), SceneObject::Create("Thing")};
        thing.m_data->m_guid = guid;
        thing.m_tf->Add<Surface>();
        return thing;
    }
};

TEST_F(PropEditorTest, OffersTheWaysThatAThingCanTurn) {
    auto& menu = Make<PropEditorMenuUI>("UI/Common/PropEditorMenuUI");
    const struct {
        bool x, y, z;
        const char* shown;  // the chosen one with a star
    } cases[] = {{true, true, true, "x* y z "}, {false, true, true, "y* z "}, {false, false, true, "z* "}};
    // The first axis that a thing allows gets the star, so without x it is y. One menu serves all
    // the cases and has to hide what the case before has shown.
    for (const auto& each : cases) {
        SCOPED_TRACE(each.shown);
        const ActiveProp thing = Thing();
        auto* ways = thing.m_tf->Add<AxisAndCenter>();
        ways->m_useAxisX = each.x, ways->m_useAxisY = each.y, ways->m_useAxisZ = each.z;
        menu.Set(thing);
        std::string shown;
        for (const auto& [name, button] : {std::pair("x", "Axis-X"), {"y", "Axis-Y"}, {"z", "Axis-Z"}}) {
            if (!menu.GetButton(button)->Owner()->IsActive()) continue;
            const bool isChosen = menu.GetImage(std::string("AxisIcon-") + name)->Owner()->IsActive();
            // The axis already chosen can't be pressed again.
            EXPECT_EQ(menu.GetButton(button)->IsInteractable(), !isChosen);
            shown += name + std::string(isChosen ? "* " : " ");
        }
        EXPECT_EQ(shown, each.shown);
    }
}

TEST_F(PropEditorTest, TurnsAThingAboutTheChosenAxis) {
    auto& menu = Make<PropEditorMenuUI>("UI/Common/PropEditorMenuUI");
    auto* slider = menu.GetInChildren<Slider>();
    const auto told = [&] { return Interface::TextOf(menu.Owner()->Find("AngleText")); };
    const ActiveProp thing = Thing();
    const SavedVector& angle = thing.m_data->m_angle;
    // The text cuts 44.9 down to 44, but the record must keep the fraction: setting the slider for
    // display mustn't write back.
    thing.m_data->m_angle = glm::vec3(44.9f, 0, 30);
    menu.Set(thing);
    EXPECT_EQ(told(), "44°");
    EXPECT_EQ(angle.x, 44.9f) << "to look at it changes nothing";

    // The slider counts in half turns: 0.5 is 90 degrees, and -0.25 is -45.
    slider->SetValue(0.5f);
    EXPECT_EQ(told(), "90°");
    menu.ChangeAxis();
    slider->SetValue(-0.25f);
    EXPECT_EQ(told(), "-45°");
    menu.ChangeAxis();
    EXPECT_EQ(told(), "90°") << "back to the first";
    // Without an argument the menu went from x to y and back to x, so z is asked for by name.
    menu.ChangeAxis(PropEditorMenuUI::Axis::Axis_Z);
    EXPECT_EQ(told(), "30°");
    EXPECT_EQ(glm::vec3(angle), glm::vec3(90, -45, 30));
}

// Whatever ends an edit, the stored record has it: another thing, the player's way back, or the end of the scene.
TEST_F(PropEditorTest, KeepsEveryEdit) {
    auto& editor = Make<PropEditorUI>("UI/Common/PropEditorUI");
    PlacedProps<PropData> stored;
    // The store gets copies, so an edit can reach it only through the editor.
    for (const char* guid : {"a", "b"})
        stored.Add(1, std::make_shared<PropData>(*static_cast<PropData*>(Thing(guid).m_data.get())));
    const auto find = [&](const std::string& guid) { return stored.Find(guid); };
    const ActiveProp first = Thing("a"), second = Thing("b");
    const auto isEdited = [](const ActiveProp& thing) {
        const bool isMarked = thing.m_tf->Get<OutlineEffect>() != nullptr;
        // Outline and handle have to come and go together, which is checked at every question.
        EXPECT_EQ(isMarked, bool(thing.m_tf->Need<Surface>().m_handle));
        return isMarked;
    };

    editor.Init(first, find);
    EXPECT_TRUE(isEdited(first));
    first.m_data->m_angle = glm::vec3(10, 0, 0);
    editor.Init(second, find);
    EXPECT_FALSE(isEdited(first));
    EXPECT_TRUE(isEdited(second));
    EXPECT_EQ(stored.Find("a")->m_angle.x, 10);

    second.m_data->m_angle = glm::vec3(20, 0, 0);
    Pass(0.1f);
    EXPECT_EQ(stored.Find("b")->m_angle.x, 20) << "nobody has closed it yet";
    // No time passes between this edit and OnClose, so closing itself has to save it.
    second.m_data->m_angle = glm::vec3(30, 0, 0);
    editor.OnClose();
    EXPECT_FALSE(isEdited(second));
    EXPECT_EQ(stored.Find("b")->m_angle.x, 30);
}

TEST_F(PropEditorTest, TellsWhatItRemoves) {
    auto& editor = Make<PropEditorUI>("UI/Common/PropEditorUI");
    const ActiveProp thing = Thing("a");
    // There is no stored record to be found here, and after the removal OnClose meets a thing
    // whose object is gone.
    editor.Init(thing, {});
    EXPECT_EQ(editor.OnRemoveProp(), "a");
    EXPECT_FALSE(thing.m_tf);
    editor.OnClose();
    EXPECT_FALSE(editor.Owner()->IsActive());
}
}  // namespace
