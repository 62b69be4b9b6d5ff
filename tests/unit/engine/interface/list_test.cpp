/*
 * Checks scrolling lists, carousels, grids and text fields by building them on a canvas, feeding
 * touches, wheel turns and keys, and reading back which rows show and where they stand. A list
 * gets its rows from a provider, which asks the list for an item made from a template and fills
 * it; the fixture builds such lists and turns the shown rows into texts to compare. Where a glide,
 * a snap or a spring is to be seen, frames have to run between the input and the reading. Places
 * are in canvas units with y upwards, so the window around 540, 960 spans 660 to 1260.
 */
#include <gmock/gmock.h>

#include "engine/interface/carousel.h"
#include "engine/interface/input_field.h"
#include "engine/interface/label.h"
#include "engine/interface/recycling_grid.h"
#include "engine/interface/recycling_list.h"
#include "engine/interface/scroll_view.h"
#include "engine/log.h"
#include "engine/text_template.h"
#include "interface_stage.h"

namespace {
using testing::ElementsAre;
using testing::HasSubstr;

class ListTest : public InterfaceStage {
protected:
    // A window of 400 × 600 in the middle, with two kinds of rows, 100 and 40 high.
    template<class List> List* MakeList(Rect* parent = nullptr) {
        Rect& window = Add("List", "center", {400, 600}, parent);
        Rect& content = Add("Content", "fill", {0, 0}, &window);
        Rect& items = Add("Items", "fill", {0, 0}, &window);
        // Row carries a Label and Title does not, so the provider from Rows works with Row, and
        // asking for a Label on Title fails. NewItem finds both by these names.
        Add("Row", "center", {400, 100}, &items).Owner()->Add<Label>();
        Add("Title", "center", {400, 40}, &items);
        // The templates are switched off, so that they are not seen beside the rows made from
        // them.
        items.Owner()->SetActive(false);
        content.Owner()->GetExact<RoundedRectangle>()->SetEnabled(false);
        return window.Owner()->Add<List>();
    }
    // The pointers are captured by value, so the provider may outlive this call, but the counter
    // behind made has to live as long as the list may ask for rows. It counts calls, not objects:
    // an object that is filled a second time counts twice.
    static RecyclingView::Provider Rows(RecyclingView* list, int* made = nullptr) {
        return [=](int index) {
            if (made) ++*made;
            SceneObject* row = list->NewItem("Row");
            row->Get<Label>()->SetText(std::to_string(index));
            return row;
        };
    }
    // So high, with a carousel at its top.
    std::pair<ScrollView*, Carousel*> MakePage(float height) {
        Rect& outer = Add("Outer", "center", {1000, 1500});
        Add("Content", "fill-top", {0, height}, &outer);
        auto* page = outer.Owner()->Add<ScrollView>();
        auto* banners = MakeList<Carousel>(page->Content());
        // Hangs the window from the middle of the content's upper edge. The page is 1500 high
        // around 960, so its top is at 1710 and the banner spans 1110 to 1710 until the page
        // moves; touches at 1400 and the wheel at 1300 then meet it.
        banners->Get<Rect>()->SetPlace({{0.5f, 1}, {0.5f, 1}, {0.5f, 1}});
        banners->Begin(10, Rows(banners));
        return {page, banners};
    }
    // A row without text gives an empty string and keeps its place in the result, while an index
    // that has no object leaves no gap.
    static std::vector<std::string> Shown(const RecyclingView* list) {
        std::vector<std::string> texts;
        for (SceneObject* each : list->ShownItems()) texts.push_back(Interface::TextOf(each));
        return texts;
    }
};

TEST_F(ListTest, ThousandsOfRowsTakeAHandfulOfObjects) {
    auto* list = MakeList<RecyclingList>();
    int made = 0;
    list->Begin(10000, Rows(list, &made));
    EXPECT_THAT(Shown(list), ElementsAre("0", "1", "2", "3", "4", "5"));
    // 600 of window hold six rows of 100, and the provider runs once for each of them.
    EXPECT_EQ(made, 6);
    list->MoveTo(5000);
    EXPECT_THAT(Shown(list), ElementsAre("5000", "5001", "5002", "5003", "5004", "5005"));
    // Nothing follows row 9999, so it cannot come to the top: the list stops with 9994 to 9999 in
    // view, and 9997 can still be asked for below.
    list->MoveTo(9999);
    EXPECT_EQ(Shown(list).back(), "9999");
    EXPECT_EQ(list->NormalizedPosition().y, 0) << "the last row rests at the lower end";
    EXPECT_LE(list->Content()->Owner()->Children().size(), 8u);
    EXPECT_EQ(list->IndexOf(list->ItemAt(9997)), 9997);
}

TEST_F(ListTest, ARowThatFailsLeavesTheOthersAlone) {
    auto* list = MakeList<RecyclingList>();
    Log::Capture log;
    // Three ways to fail: index 1 throws when its text is already set, so its row stays; index 3
    // names no template and gets no object at all; index 4 gets an object without a Label, which
    // shows as an empty text.
    list->Begin(6, [=](int index) {
        auto* row = list->NewItem<Label>(index == 3 ? "Rwo" : index == 4 ? "Title" : "Row");
        row->SetText(std::to_string(index));
        if (index == 1) throw std::runtime_error("no such guest");
        return row->Owner();
    });
    EXPECT_THAT(Shown(list), ElementsAre("0", "1", "2", "", "5"));
    EXPECT_THAT(log.Errors(), ElementsAre(HasSubstr("no such guest"), HasSubstr("List has no item template \"Rwo\""),
                                          HasSubstr("List has no Label on its item template \"Title\"")));
    list->MoveTo(5);
    list->Redraw(0);
    EXPECT_THAT(Shown(list), ElementsAre("0", "1", "2", "", "5"));
}

TEST_F(ListTest, RowsOfSeveralTemplatesAndNoneStandOneBelowTheOther) {
    auto* list = MakeList<RecyclingList>();
    list->SetSpacing(10);
    // Indices 0, 4 and 8 are Titles of 40, index 1 has no row, and the others are Rows of 100.
    // With the spacing of 10 the next top comes 110 after a Row and 50 after a Title.
    list->Begin(9, [&](int index) -> SceneObject* {
        return index == 1 ? nullptr : list->NewItem(index % 4 == 0 ? "Title" : "Row");
    });
    // Measures downwards from the window's upper edge, 960 + 300.
    const auto top = [&](int index) { return 1260 - OnCanvas(*list->ItemAt(index)->Get<Rect>()).max.y; };
    EXPECT_EQ(top(0), 0);
    EXPECT_EQ(top(3) - top(2), 110);
    EXPECT_EQ(top(5) - top(4), 50);
}

TEST_F(ListTest, TheCountChangesWithOrWithoutLosingThePlace) {
    auto* list = MakeList<RecyclingList>();
    list->Begin(100, Rows(list));
    list->MoveTo(50);
    // Row 50 can still stand at the top among 90 rows, as the last possible top row is 84. Without
    // Keep the list starts again at 0.
    list->SetCount(90, RecyclingView::Scroll::Keep);
    EXPECT_EQ(Shown(list).front(), "50");
    list->SetCount(90);
    EXPECT_EQ(Shown(list).front(), "0");
    list->SetCount(0);
    EXPECT_TRUE(Shown(list).empty());
}

TEST_F(ListTest, AFlickGlidesOnAndTheEndsGiveAndSpringBack) {
    auto* list = MakeList<RecyclingList>();
    list->Begin(100, Rows(list));
    Drag({540, 800}, {0, 300}, true);
    const float lifted = list->NormalizedPosition().y;
    for (int i = 0; i < 100; ++i) Frame();
    // The list can travel 100 × 100 - 600 = 9400, so a hundredth is 94 units that it has to glide
    // after the finger has left.
    EXPECT_LT(list->NormalizedPosition().y, lifted - 0.01f);

    list->MoveTo(0);
    Finger(Input::Touch::Phase::Began, {540, 800});
    Finger(Input::Touch::Phase::Moved, {540, 500});
    // The finger has pulled 300 down at the very beginning of the list. The row follows, but by
    // less than the finger went, and it stays out until the finger lifts.
    EXPECT_GT(list->PlaceOf(0), 30);
    EXPECT_LT(list->PlaceOf(0), 290);
    Finger(Input::Touch::Phase::Ended, {540, 500});
    for (int i = 0; i < 40; ++i) Frame();
    EXPECT_FLOAT_EQ(list->PlaceOf(0), 0);
}

TEST_F(ListTest, ADragAcrossGoesToTheListAround) {
    const auto [page, banners] = MakePage(4000);
    Interface::Refresh();
    ASSERT_TRUE(Interface::ObjectAt({540, 1400})->IsBelow(banners->Owner()));
    Drag({540, 1400}, {10, 200});
    // The page can travel 4000 - 1500 = 2500, so 200 units are 0.08 of it and bring it from 1 to
    // about 0.92.
    EXPECT_LT(page->NormalizedPosition().y, 0.95f);
    EXPECT_EQ(banners->NearestIndex(), 0);
    // Puts the banner back where the next touch expects it.
    page->SetNormalizedPosition({0, 1});
    Drag({540, 1400}, {-300, 20});
    for (int i = 0; i < 60; ++i) Frame();
    EXPECT_EQ(page->NormalizedPosition().y, 1);
    EXPECT_EQ(banners->NearestIndex(), 1);
}

TEST_F(ListTest, TheWheelMovesThePageAlsoOverABannerOnIt) {
    const auto [page, banners] = MakePage(1700);
    const auto turn = [] {
        Input::FeedWheel(-1, {540, 1300});
        Frame();
    };
    turn();
    // The page can travel 1700 - 1500 = 200, and one turn takes 0.6 of that, 120 units. The second
    // turn uses up the remaining 80, so the third finds the page at its end.
    EXPECT_FLOAT_EQ(page->NormalizedPosition().y, 0.4f);
    turn();
    turn();
    EXPECT_FLOAT_EQ(page->NormalizedPosition().y, 0);
    EXPECT_FLOAT_EQ(banners->PlaceOf(0), 0) << "nor is it the banner's at the page's end";

    page->Content()->SetSize({0, 1000});  // all of it shows
    Frame();
    // With 1000 of content in a page of 1500 there is nothing to scroll, so the turn is left to
    // the banner.
    page->SetNormalizedPosition({0, 1});
    turn();
    EXPECT_NE(banners->PlaceOf(0), 0);
}

TEST_F(ListTest, AnEndlessCarouselRunsBothWaysAndRestsOnAnItem) {
    auto* carousel = MakeList<Carousel>();
    std::vector<int> nearest;
    carousel->SetOnNearestChanged([&](int index) { nearest.push_back(index); });
    carousel->Begin(RecyclingView::Endless, Rows(carousel));
    const auto settle = [] {
        for (int i = 0; i < 60; ++i) Frame();
    };
    carousel->SnapTo(-2);
    settle();
    EXPECT_THAT(Shown(carousel), ElementsAre("-2"));
    EXPECT_FLOAT_EQ(carousel->PlaceOf(-2), 0);
    // A quarter of the window's width of 400 would be too little to change the nearest item; the
    // speed of the flick carries it on.
    Drag({540, 960}, {-100, 0}, true);
    settle();
    EXPECT_EQ(carousel->NearestIndex(), -1) << "a flick goes on by one";
    // The way from 0 to -2 reports -1 in passing. The start at 0 is not reported.
    EXPECT_THAT(nearest, ElementsAre(-1, -2, -1));

    // The provider may end the list.
    carousel->Begin(RecyclingView::Endless, [&](int index) -> SceneObject* {
        return index < 0 || index > 2 ? nullptr : carousel->NewItem("Row");
    });
    // Rows exist for 0 to 2 only, so a snap to 7 has to end on 2.
    carousel->SnapTo(7);
    settle();
    carousel->SnapTo(7);
    settle();
    EXPECT_EQ(carousel->NearestIndex(), 2);
}

TEST_F(ListTest, AGridChangesItsShapeWhileItShows) {
    auto* grid = MakeList<RecyclingGrid>();
    grid->SetCell({100, 100});
    grid->Begin(1000, Rows(grid));
    EXPECT_EQ(grid->Columns(), 4);
    // Four cells of 100 fit the width of 400 and six rows the height of 600; with two columns it
    // is 2 × 6.
    EXPECT_EQ(Shown(grid).size(), 24u);
    grid->SetColumns(2);
    EXPECT_EQ(Shown(grid).size(), 12u);
    grid->SetPadding({0, 50, 0, 0});
    // Item 3 is the second in the second row: 50 of padding and one row of 100 above it make 150.
    // The two columns are centred, from 440 to 640.
    EXPECT_EQ(OnCanvas(*grid->ItemAt(3)->Get<Rect>()).max, glm::vec2(640, 1260 - 150));
}

TEST_F(ListTest, AnInputTakesWhatIsTyped) {
    Rect& rect = Add("Input", "center", {400, 80});
    Add("Text", "fill", {0, 0}, &rect).Owner()->Add<Label>();
    auto* field = rect.Owner()->Add<InputField>();
    std::vector<std::string> changes;
    field->SetOnChanged([&](const std::string& text) {
        changes.push_back(text);
        if (text == "x") field->SetText("");  // a listener may correct it
    });
    const auto type = [](Input::Key key, std::string text = {}, bool shift = false) {
        Input::FeedStroke({key, std::move(text), shift});
        Frame();
    };
    type(Input::Key::Text, "lost");
    EXPECT_EQ(field->Text(), "") << "nobody tapped it yet";
    Tap({540, 960});
    type(Input::Key::Text, "고래 wa");
    EXPECT_EQ(field->Text(), "고래 wa");
    type(Input::Key::Backspace);
    type(Input::Key::Home);
    // Shift and Right select the whole first syllable, though it is three bytes long in UTF-8, and
    // the b then replaces it.
    type(Input::Key::Right, {}, true);
    type(Input::Key::Text, "b");
    EXPECT_EQ(field->Text(), "b래 w");
    type(Input::Key::SelectAll);
    type(Input::Key::Text, "x");
    EXPECT_EQ(field->Text(), "");

    // It covers the canvas and so keeps the keys from the field, which gets them back without
    // another tap once the question is gone.
    SceneObject* question = Add("Question", "fill", {0, 0}).Owner();
    type(Input::Key::Text, "no");
    type(Input::Key::Enter);
    EXPECT_EQ(field->Text(), "") << "that was for the question in front";
    question->DestroyNow();
    type(Input::Key::Text, "b");
    EXPECT_EQ(field->Text(), "b") << "the keys come back";
    Tap({100, 100});
    EXPECT_FALSE(field->HasFocus());
}

TEST_F(ListTest, WhatIsComposedBelongsToTheText) {
    Rect& rect = Add("Input", "center", {400, 80});
    Add("Text", "fill", {0, 0}, &rect).Owner()->Add<Label>();
    auto* field = rect.Owner()->Add<InputField>();
    // Cuts to four bytes, so a letter put in before the end pushes the last one out.
    field->SetOnChanged([&](const std::string& text) { field->SetText(text.substr(0, 4)); });
    const auto compose = [&](const char* text) {
        Input::FeedComposition(text);
        Frame();
        return Interface::TextOf(m_canvas->Owner()->Find("Text"));
    };
    Tap({540, 960});
    Input::FeedStroke({.text = "abcd"});
    Input::FeedStroke({.key = Input::Key::Left});
    Frame();
    // The caret stands before the d: abc, x and d are cut to abcx. The d is only out of sight and
    // returns when the composition is emptied.
    EXPECT_EQ(compose("x"), "abcx");
    EXPECT_EQ(compose("xy"), "abcx");
    EXPECT_EQ(compose(""), "abcd") << "it was taken back";

    compose("x");
    Input::FeedStroke({.text = "z"});
    EXPECT_EQ(compose(""), "abcz") << "it was finished as something else";

    field->SetText("a");
    Frame();
    const float before = Input::TheCaret().foot.x;
    compose("x");
    EXPECT_GT(Input::TheCaret().foot.x, before);
    SceneObject* question = Add("Question", "fill", {0, 0}).Owner();
    Frame();
    EXPECT_EQ(Input::Composition(), "");
    question->DestroyNow();
    // The x that was being composed when the question came has stayed in the text, and the y
    // follows it.
    EXPECT_EQ(compose("y"), "axy");
    Tap({540, 960});
    EXPECT_EQ(Input::Composition(), "") << "the caret went elsewhere";
    compose("z");
    Tap({100, 100});
    // The letters a, x, y and z have all stayed. Where the z stands depends on where the tap put
    // the caret, so the size is compared.
    EXPECT_EQ(field->Text().size(), 4u);
    EXPECT_FALSE(field->HasFocus());
}

TEST_F(ListTest, AListCanRunUpwards) {
    auto* list = MakeList<RecyclingList>();
    // Sets the field by its name, as a text would. If no field has that name nothing is set, and
    // the check of 660 below fails, since a list running downwards has row 0 at 1160.
    for (const Field& field : TypeOf<RecyclingList>().fields)
        if (field.name == "m_upwards") ReadValue(field.type(), field.In(list), "on");
    list->Begin(20, Rows(list));
    const auto lower = [&](int index) { return OnCanvas(*list->ItemAt(index)->Get<Rect>()).min.y; };
    EXPECT_EQ(lower(0), 660) << "the first one stands at the lower end";
    EXPECT_EQ(lower(1), 760);
    EXPECT_EQ(list->NormalizedPosition().y, 0);
    Drag({540, 960}, {0, -250});
    // Row 3 starts at 660 + 3 × 100 = 960 and goes down with the finger by 250, to 710.
    EXPECT_EQ(lower(3), 660 + 300 - 250 + 0) << "what is pulled down brings the later ones";
    Drag({540, 960}, {0, 900});
    for (int i = 0; i < 60; ++i) Frame();
    EXPECT_EQ(lower(0), 660) << "and it springs back at its end";
    list->SetNormalizedPosition({0, 1});
    EXPECT_EQ(Shown(list).back(), "19");
}

TEST_F(ListTest, AListIsThereWithTheFirstPictureOfItsSheet) {
    const auto tree = Template::Parse("Sheet        panel.sheet\n"
                                      "  List       list.inlay\n"
                                      "    Items\n"
                                      "      Row    card Label\n",
                                      "sheet");
    auto* list = tree->Build(m_canvas->Owner())->Find("List")->Get<RecyclingList>();
    list->Begin(3, Rows(list));
    Frame();
    EXPECT_THAT(Shown(list), ElementsAre("0", "1", "2"));
    // Three rows of 176 with 16 above, between and below them: 528 + 64 = 592.
    EXPECT_EQ(list->Owner()->Get<Rect>()->Size().y, 3 * 176 + 4 * 16);
}
}  // namespace
