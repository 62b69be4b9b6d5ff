/*
 * Checks when two marks of the same news turn red, turn pale or vanish. Build lays out both marks
 * on the popup canvas, Tell gives them a count and runs a few frames, and Seen sums up how they
 * look. Look and TurnAway open and close the screen that one of the marks names, so a test can let
 * a player read the news between two counts.
 */
#include "ui/news_mark.h"

#include "engine/interface/button.h"
#include "engine/text_template.h"
#include "screen_test.h"

namespace {
class NewsMarkTest : public ScreenTest {
protected:
    // Two marks of the same news: one leads to the wishes, the other lies on a tab.
    void SetUp() override {
        ScreenTest::SetUp();
        Build();
    }
    void Build() {
        if (m_places) m_places->DestroyNow();
        m_places = Template::Parse("Places  Rect\n"
                                   "  Strip  Rect  RoundedRectangle  NewsMark news=TestNews screen=UIQuest\n"
                                   "  Tab    Rect  Button\n"
                                   "  OnTab  Rect  RoundedRectangle  NewsMark news=TestNews tab=Tab\n",
                                   "test")
                       ->Build(Screens().GetCanvasTransform(eCanvasType::Popup));
    }
    NewsMark& Mark(const char* name) { return m_places->Need(name).Need<NewsMark>(); }
    void Tell(int things) {
        for (const char* each : {"Strip", "OnTab"}) Mark(each).Show(things);
        Pass(0.1f);
    }
    // What a player sees of both: nothing, a red mark or a pale one.
    std::string Seen() {
        // One letter for each mark, Strip first, so "R-" would be a red Strip and a hidden OnTab.
        std::string seen;
        for (const char* each : {"Strip", "OnTab"})
            seen += !m_places->Need(each).IsActive() ? "-" : Mark(each).IsNew() ? "R" : "p";
        return seen;
    }
    static void Look() {
        OpenSample("UIQuest", "");
        Pass(0.5f);
    }
    static void TurnAway() {
        Screens().Hide<class UIQuest>();
        Pass(0.5f);
    }

    SceneObject* m_places = nullptr;
};

TEST_F(NewsMarkTest, IsRedUntilItWasLookedAtAndWhenMoreJoins) {
    Tell(0);
    EXPECT_EQ(Seen(), "--");
    Tell(2);
    EXPECT_EQ(Seen(), "RR");
    Look();
    EXPECT_EQ(Seen(), "pp");
    Tell(4);
    EXPECT_EQ(Seen(), "pp") << "they see them come";
    Tell(3);
    TurnAway();
    EXPECT_EQ(Seen(), "pp");
    // The open screen lowered what was seen from 4 to 3. Falling to 2 afterwards doesn't lower it
    // again, so 3 stays pale and 4 is red.
    Tell(2);
    Tell(3);
    EXPECT_EQ(Seen(), "pp") << "no more than they saw";
    Tell(4);
    EXPECT_EQ(Seen(), "RR");
    Look();
    TurnAway();
    Tell(0);
    EXPECT_EQ(Seen(), "--");
    Tell(1);
    EXPECT_EQ(Seen(), "RR") << "all that they saw has gone";
}

TEST_F(NewsMarkTest, TheCurrentTabShowsIt) {
    Tell(2);
    Pass(0.1f);
    // A tab button that can't be pressed counts as the open tab.
    m_places->Need("Tab").Need<Button>().SetInteractable(false);
    Pass(0.1f);
    EXPECT_EQ(Seen(), "pp");
    m_places->Need("Tab").Need<Button>().SetInteractable(true);
    Tell(3);
    EXPECT_EQ(Seen(), "RR");
}

TEST_F(NewsMarkTest, WhatWasSeenIsRemembered) {
    Tell(2);
    Look();
    TurnAway();
    Build();
    Tell(2);
    EXPECT_EQ(Seen(), "pp");
    Build();
    Tell(3);
    EXPECT_EQ(Seen(), "RR");
}
}  // namespace
