/*
 * Checks how a label counts from an old amount to a new one over several frames. Count starts
 * UpdateCost and collects the differing texts of 12 frames, which must be enough for the counting
 * to end, as the last text is compared with the goal.
 */
#include "hud/ui_cost_director.h"

#include "../player/player_test.h"

namespace {
class CostDirectorTest : public PlayerTest {
protected:
    void SetUp() override {
        PlayerTest::SetUp();
        m_label = SceneObject::Create("GoldText")->Add<Label>();
    }
    // What the label shows while it counts, without repeats.
    std::vector<std::string> Count(const std::string& from, const std::string& to) {
        UICostDirector::UpdateCost(m_label, from, to, "");
        std::vector<std::string> texts;
        for (int frame = 0; frame < 12; ++frame) {
            Frames();
            if (texts.empty() || texts.back() != m_label->Text()) texts.push_back(m_label->Text());
        }
        return texts;
    }

    Label* m_label = nullptr;
};

TEST_F(CostDirectorTest, CountsInTheUnitOfTheOldAmount) {
    const auto whole = Count("500", "800");
    EXPECT_EQ(whole.back(), "800");
    EXPECT_GT(whole.size(), 4);
    for (const std::string& text : whole) EXPECT_EQ(text.find('.'), std::string::npos) << text;

    for (const std::string& text : Count("1.5A", "2.3A")) EXPECT_THAT(text, testing::MatchesRegex("[12]\\.[0-9]A"));
    EXPECT_EQ(m_label->Text(), "2.3A");

    // Starting without a unit, it begins in whole numbers and has the A when it reaches the goal.
    EXPECT_THAT(Count("999", "1.0A").front(), testing::MatchesRegex("[0-9]+"));
    EXPECT_EQ(m_label->Text(), "1.0A");
    EXPECT_THAT(Count("3.0B", "3.0B"), testing::ElementsAre("3.0B"));
}

TEST_F(CostDirectorTest, ASecondChangeTakesOver) {
    UICostDirector::UpdateCost(m_label, "0", "100", "");
    Frames(3);
    // The first count still has its goal of 100 ahead; it mustn't write over the 50.
    Count("100", "50");
    EXPECT_EQ(m_label->Text(), "50");
}
}  // namespace
