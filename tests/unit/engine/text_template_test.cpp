/*
 * Builds scenes from short indented texts and checks the objects, components and fields that come
 * out. The components declared here exist to be filled: Panel holds references and notes in
 * OnCreate what it can already see, which shows the order of building. Build puts Styles before
 * the text of a test, parses both as one template and makes the objects from it. The last two
 * tests feed in mistakes and copy a built tree.
 */
#include "engine/text_template.h"

#include <gmock/gmock.h>

#include "engine/clone.h"
#include "engine/log.h"
#include "engine/resources.h"
#include "engine/scene.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {
enum class Shape { Round, Square };
struct Price {
    int item = 0;
    float amount = 1;
    FIELDS(item, amount)
};

class Picture : public Component {
public:
    // The texts write this field as sprite, without m_, while error messages give such a name in
    // full.
    std::string m_sprite;
    glm::vec4 m_colour{1};
    Shape shape = Shape::Round;
    FIELDS(m_sprite, m_colour, shape)
};

class Words : public Component {
public:
    std::string text = "nothing";
    int size = 30;
    FIELDS(text, size)
};

class Pressable {
public:
    virtual ~Pressable() = default;
    virtual int Presses() const = 0;
};

// Its first base is no Component, so that its fields lie elsewhere than the component.
class Knob : public Pressable, public Component {
public:
    int Presses() const override { return m_presses; }
    int m_presses = 0;
    std::vector<Price> prices;
    FIELDS(m_presses, prices)
};

class Panel : public Component {
public:
    Ref<SceneObject> m_title;
    Ref<Words> m_words;
    std::vector<Ref<Pressable>> m_knobs;
    std::map<std::string, int> sizes;
    FIELDS(m_title, m_words, m_knobs, sizes)

    // What was there when the first hook ran.
    void OnCreate() override {
        // Reads through m_words, so the references must be set before the hook runs. For the first
        // offer below it gives the title's text and then "2 2": two knobs and two children.
        seen = m_words->text + " " + std::to_string(m_knobs.size()) + " " + std::to_string(Owner()->Children().size());
    }
    std::string seen;
};

REGISTER_COMPONENT(Picture);
REGISTER_COMPONENT(Words);
REGISTER_COMPONENT(Knob);
REGISTER_COMPONENT(Panel);
// Pressable is no component, yet m_knobs refers to it, so it is registered apart for a reference
// to find a Knob by it.
REGISTER_INTERFACE(Pressable);

// text=>Label/text passes the text given to a knob on to its child Label. A name after a dot is a
// variant laid over the style before it.
constexpr std::string_view Styles = R"(
style knob          Picture sprite=Knob  Knob  text=>Label/text
  Label             Words size=40
style knob.red      colour=#ff0000
style knob.big      scale=2
  Label             size=60
  Shine             Picture
style ok            knob.red  text=OK
)";

class TemplateTest : public testing::Test {
protected:
    // The fixture keeps the template, so it lives as long as the test or until another Build
    // replaces it.
    SceneObject* Build(std::string_view text) {
        m_template = Template::Parse(std::string(Styles) + std::string(text), "Test.txt");
        return m_template->Build();
    }
    std::unique_ptr<Template> m_template;
};

TEST_F(TemplateTest, FieldsAndChildrenAreThereBeforeTheFirstHook) {
    Log::Capture log;
    SceneObject* offer = Build(R"(
Offer           Panel  title=Title  words=Title  knobs=Row/Less,Row/More  sizes.small=3   # a comment
  Title         Words  text="All \"fresh\"\ntoday"  tag=Head  position=1,2,3
  Row           layer=5  active=off
    Less        knob
    More        knob  presses=2  prices="7, 0.5; 8"  prices.1.amount=4
    + Words     text=plus  enabled=off
)");
    EXPECT_THAT(log.Errors(), IsEmpty());
    const Panel* panel = offer->Get<Panel>();
    EXPECT_EQ(panel->seen, "All \"fresh\"\ntoday 2 2");
    EXPECT_EQ(panel->m_title, offer->Find("Title"));
    EXPECT_EQ(panel->m_knobs[1]->Presses(), 2);
    EXPECT_EQ(panel->sizes.at("small"), 3);
    EXPECT_EQ(offer->Find("Title")->LocalPosition(), glm::vec3(1, 2, 3));

    SceneObject* more = offer->Find("More");
    // active=off stands on Row; its child More is inactive through it.
    EXPECT_FALSE(more->IsActive());
    EXPECT_EQ(more->Parent()->Layer(), 5);
    // "7, 0.5; 8" makes two prices. The second leaves out its amount, which would stay at 1 if
    // prices.1.amount=4 didn't follow.
    EXPECT_EQ(more->Get<Knob>()->prices[1].item, 8);
    EXPECT_EQ(more->Get<Knob>()->prices[1].amount, 4);
    EXPECT_EQ(more->Get<Words>()->text, "plus");
    EXPECT_FALSE(more->Get<Words>()->IsEnabled());
}

TEST_F(TemplateTest, StylesBuildOnOneAnotherAndTheirChildrenCanBeChanged) {
    Log::Capture log;
    SceneObject* bar = Build(R"(
Bar
  Plain         knob  text=Go
  Ok            ok.big  shape=Square
    Label       size=50
    Label       Words text=second
    Icon        Picture
)");
    EXPECT_THAT(log.Errors(), IsEmpty());
    EXPECT_EQ(bar->Find("Plain/Label")->Get<Words>()->text, "Go");
    EXPECT_EQ(bar->Find("Plain/Label")->Get<Words>()->size, 40);

    SceneObject* ok = bar->Find("Ok");
    std::vector<std::string> names;
    for (const SceneObject* child : ok->Children()) names.push_back(child->Name());
    // The first Label in the text is the one the styles made, whose size goes from 40 to 60 to 50.
    // The second can't mean the same child again, so it becomes a new one after Shine.
    EXPECT_THAT(names, ElementsAre("Label", "Shine", "Label", "Icon"));
    EXPECT_EQ(ok->Get<Picture>()->m_sprite, "Knob");
    EXPECT_EQ(ok->Get<Picture>()->m_colour, glm::vec4(1, 0, 0, 1));
    EXPECT_EQ(ok->Get<Picture>()->shape, Shape::Square);
    EXPECT_EQ(ok->LocalScale(), glm::vec3(2));
    EXPECT_EQ(ok->Find("Label")->Get<Words>()->text, "OK");
    EXPECT_EQ(ok->Find("Label")->Get<Words>()->size, 50);
}

TEST_F(TemplateTest, AnotherTemplateCanBeAPart) {
    Resources::Add("Parts/Counter", Template::Parse(R"(
style small     Words size=12
Counter         Panel  words=Number  knobs=Up
  Number        small  text=0
  Up            Knob
)",
                                                    "Parts/Counter.txt"));
    Log::Capture log;
    SceneObject* both = Build(R"(
Both            Panel  words=Second/Number
  First         use=Parts/Counter
  Second        use=Parts/Counter  Number/text=9  Up/presses=4
)");
    EXPECT_THAT(log.Errors(), IsEmpty());
    // Number is 9 because Second changes it from outside before the hooks run. First keeps the 0
    // of the template, with one knob and two children.
    EXPECT_EQ(both->Get<Panel>()->seen, "9 0 2");
    EXPECT_EQ(both->Find("First")->Get<Panel>()->seen, "0 1 2");
    EXPECT_EQ(both->Find("Second")->Get<Panel>()->m_knobs[0]->Presses(), 4);
}

TEST_F(TemplateTest, MistakesAreReportedWithTheirPlaceAndTheRestIsBuilt) {
    const std::pair<const char*, const char*> cases[] = {
        {"A Words txt=3", "Test.txt:1: A (Words) has no txt (did you mean text?)"},
        {"A Words size=big", "Test.txt:1: size=big: expected a whole number"},
        {"A layer=32", "layer=32: expected a layer from 0 to 31"},
        {"A Picture shape=Flat", "expected one of Round, Square"},
        {"A Wrods", "there is no style or component \"Wrods\""},
        {"A Words\n      B Words", "Test.txt:2: expected at most 2 blanks before this"},
        {"A Words\n B Words", "Test.txt:2: expected two blanks for each level"},
        {"A Panel words=Nobody", "Test.txt:1: there is no object Nobody here for m_words"},
        {"A Panel words=B\n  B Knob", "Test.txt:1: B has no component for m_words"},
        {"A Words text=\"open", "Test.txt:1: expected a closing \""},
        {"A B/text=3", "there is no B in A"},
        {"A use=Screens/None", "expected the path of a template"},
        {"style a b\nstyle b a\nA a", "contains itself"},
        {"style a\n  B a\n  C a\nA a", "contains itself"},  // twice, and soon without end
        {"+ Words\nA", "expected an object above"},
        {"text=3\nA", "expected a name first"},
    };
    // These texts go without Styles, so their lines count from 1. A fresh capture for each case
    // keeps its errors apart, and the object A has to be built in spite of the mistake.
    for (const auto& [text, expected] : cases) {
        Log::Capture log;
        const auto made = Template::Parse(text, "Test.txt");
        EXPECT_THAT(log.Errors(), testing::Contains(HasSubstr(expected))) << text;
        EXPECT_EQ(made->Build()->Name(), "A");
    }
}

TEST_F(TemplateTest, ACopyRefersToItsOwnParts) {
    SceneObject* first = Build(R"(
Offer           Panel  words=Title  title=Title  knobs=More
  Title         Words  text=one
  More          knob  active=off
)");
    SceneObject* outside = SceneObject::Create("Outside");
    first->Find("Title")->Get<Words>()->text = "changed";
    first->Get<Panel>()->m_title = outside;

    SceneObject* copy = Clone(*first);
    const Panel* panel = copy->Get<Panel>();
    // The copy runs the hook again and sees the changed text: values come from the living object,
    // not from the template.
    EXPECT_EQ(panel->seen, "changed 1 2");
    EXPECT_EQ(panel->m_words, copy->Find("Title")->Get<Words>());
    // The reference to an object outside the copied tree stays as it is; those to parts inside
    // lead to their copies.
    EXPECT_EQ(panel->m_title, outside);
    EXPECT_FALSE(copy->Find("More")->IsActiveSelf());
    EXPECT_EQ(dynamic_cast<const Knob*>(panel->m_knobs[0].Get()), copy->Find("More")->Get<Knob>());
}
}  // namespace
