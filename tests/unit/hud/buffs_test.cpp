/*
 * Puts bonuses with chosen times left into the player's data and watches the row of slots in the
 * header. Run replaces whatever was active and refreshes the header, and the scripts then check
 * the slots and the tooltip that a tap on one opens. The tests cover slots that are used again,
 * what happens when a bonus ends, and where the tooltip stands.
 */
#include "../ui/screen_test.h"
#include "engine/interface/rect.h"
#include "hud/ui_buff_component.h"
#include "hud/ui_buff_slot.h"
#include "hud/ui_header.h"

namespace {
constexpr int32_t FreshBreeze = 2;  // 180 s

class BuffsTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        OpenSample("UIHeader", "");
        m_buffs = Screens().GetUI<UIHeader>()->m_buffComponent;
        Pass(0.5f);  // it slides in
    }
    // Clears first, so the list given is all that runs. The time is counted from now, and the
    // tenth of a second that passes below already uses up some of it.
    static void Run(std::initializer_list<std::pair<int32_t, double>> buffs) {
        UserData::UserBuff->Clear();
        for (const auto& [id, seconds] : buffs)
            UserData::UserBuff->ContainerBase::Add(BuffData::Create(id, Now().AddSeconds(seconds)));
        Screens().Refresh<UIHeader>();
        Pass(0.1f);
    }

    Ref<UIBuffComponent> m_buffs;
};

TEST_F(BuffsTest, SlotsAreUsedAgain) {
    Run({{1, 100}, {2, 100}, {3, 100}});
    Play({"expect Btn_Info count 3"});
    Run({{FreshBreeze, 89.5}});
    // Of 180 s just under 89.5 are left, which fills the bar to about 0.497, and the text rounds
    // up to 90 s.
    Play({"expect Btn_Info count 1", "expect Buffs/DurationText ~ \"1m 30s\"", "expect Buffs/Progress fill 0.5"});
    EXPECT_EQ(m_buffs->Owner()->GetAllInChildren<UIBuffSlot>(true).size(), 4u);  // with the one that all are copies of
}

TEST_F(BuffsTest, SlotAndTooltipGoWhenTheBonusEnds) {
    Run({{FreshBreeze, 3}});
    Play({"tap Btn_Info", "until UIBuffTooltip/BuffNameText \"Fresh Breeze\" within 1",
          "until no UIBuffTooltip within 5", "expect no Btn_Info"});
}

TEST_F(BuffsTest, WhatHasEndedHidesNothingOfTheNextOne) {
    Run({{1, 3}});
    // Taken after Run, so it is no earlier than the real end of the bonus. The loop below then
    // passes it by 0.2 s.
    const DateTime end = Now().AddSeconds(3);
    Play({"tap Btn_Info", "until UIBuffTooltip within 1", "wait 0.3", "back", "until no UIBuffTooltip within 1"});
    while (Now() < end.AddSeconds(0.2)) Pass(0.1f);
    Run({{FreshBreeze, 100}});
    // The first tooltip was closed by hand before its bonus ended. That end must not close the
    // tooltip opened here for another one.
    Play({"expect Btn_Info", "wait 1", "tap Btn_Info", "until UIBuffTooltip within 1", "wait 0.5",
          "expect UIBuffTooltip/BuffNameText \"Fresh Breeze\""});
}

// At both ends of the row, on a phone and on a tablet.
TEST_F(BuffsTest, TheTipTouchesTheSlotAndTheWordsStayInside) {
    Run({{1, 100}, {2, 100}, {3, 100}, {4, 100}});
    for (UIBuffSlot* slot : m_buffs->Owner()->GetAllInChildren<UIBuffSlot>()) {
        SceneObject& info = *slot->Owner()->Find("Btn_Info");
        // All slots name their button alike, so each is tapped by its place on the screen.
        const std::optional<glm::vec2> at = Interface::PlaceOf(info);
        ASSERT_TRUE(at);
        Play({fmt::format("tap {} {}", at->x, at->y).c_str(), "until UIBuffTooltip within 1", "wait 0.3"});
        SceneObject& tooltip = *Screens().GetUI("UIBuffTooltip")->Owner();
        EXPECT_NEAR(tooltip.Find("Popup")->Position().x, info.Position().x, 1);
        const Rect& words = tooltip.Find("Words")->Need<Rect>();
        // The distance of the words from the middle of the screen. With 200 and a width of 300
        // they reach to 350, which fits a screen 800 wide, whose half is 400.
        const float middle = words.Owner()->LocalPosition().x + tooltip.Find("Popup")->LocalPosition().x;
        EXPECT_LE(std::abs(middle) + words.Size().x / 2, tooltip.Need<Rect>().Size().x / 2);
        Play({"back", "until no UIBuffTooltip within 1"});
    }
}
}  // namespace
