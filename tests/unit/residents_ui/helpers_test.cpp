/*
 * Checks the popup in which a helper is got, raised in level or doubled, and the ladder that shows
 * what each level brings. The first test sets the helper, buttons and shells, opens the popup anew
 * and writes what it offers as a short text. The second drags the model on its stage, and the
 * third calls Rungs directly without any screen.
 */
#include "../ui/screen_test.h"

#include "common/account/new_account.h"
#include "common/tables/inhabitant_rows.h"
#include "player/item_container.h"
#include "player/npc_container.h"
#include "player/user_data.h"
#include "residents_ui/ui_npc_level_info_popup.h"
#include "residents_ui/ui_npc_level_up_popup.h"
#include "ui/model_stage.h"

namespace {
constexpr int32_t Crab = 4011002, Shells = 5, Buttons = 42;

class HelpersTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        UserData::Init(NewAccountAfterTutorial("ann", Now()));
    }
    static void Open() {
        Screens().ShowUI<UINpcLevelUpPopup>({.m_data = TableDataManager::GetData<DSNpc>(Crab)});
        Pass(0.5f);
    }
};

// Whether a button is there and can be had: "+" for one more, "^" for a level, "!" where there is too little.
TEST_F(HelpersTest, OfferOneMoreALevelOrNothing) {
    struct State {
        int32_t level, count, held, shells;
        const char* offer;
        const char* progress;
    };
    // Buttons pay for the first crab and for levels: four of five are too few, whatever the
    // shells. One more crab at level 3 costs shells instead. There 60 buttons don't help with 79
    // shells, while 80 shells are enough with 9 buttons. At level 5 with three crabs nothing is
    // left to offer.
    constexpr State States[]{{0, 0, 4, 99, "+!", "4/5"},  {0, 0, 5, 0, "+", "5/5"},      {1, 1, 4, 99, "^!", "4/5"},
                             {1, 1, 9, 0, "^", "9/5"},    {3, 1, 60, 79, "+!", "60/20"}, {3, 1, 9, 80, "+", "9/20"},
                             {4, 3, 40, 0, "^", "40/40"}, {5, 3, 0, 0, "", ""}};
    for (const State& state : States) {
        SCOPED_TRACE(fmt::format("{} of level {}, {} held", state.count, state.level, state.held));
        // Takes away the crab of the case before. For level 0 none is added, which stands for not
        // having it.
        UserData::UserNpc->Remove(Crab);
        if (state.level > 0) UserData::UserNpc->Add(NpcData::Create(Crab, state.level, state.count));
        UserData::UserInventory->Set(Buttons, state.held);
        UserData::UserInventory->Set(Shells, state.shells);
        Open();
        auto* popup = Screens().GetUI<UINpcLevelUpPopup>();
        std::string offer;
        for (const auto& [name, sign] : {std::pair("Btn_Create", "+"), std::pair("Btn_LevelUp", "^")}) {
            const auto button = popup->GetButton(name);
            if (button->Owner()->IsActive()) offer += button->IsInteractable() ? sign : std::string(sign) + "!";
        }
        EXPECT_EQ(offer, state.offer);
        EXPECT_EQ(popup->GetButton("Btn_View")->Owner()->IsActive(), state.level > 0);
        EXPECT_EQ(Interface::TextOf(popup->Owner()->Find("CountText")), state.progress);
        popup->Hide();
        Pass(0.5f);
    }
}

TEST_F(HelpersTest, TurnUnderAFingerThatGoesSideways) {
    Open();
    const SceneObject* table = Scenes::Find("ModelStage/Root");
    // The one child is the model on show; it has to be gone again after hiding.
    ASSERT_EQ(table->Children().size(), 1u);
    const glm::quat before = table->LocalRotation();
    // A drag straight up or down must not turn the table at all, hence the exact comparison.
    Play({"drag Stage 0 200"});
    EXPECT_EQ(table->LocalRotation(), before);
    Play({"drag Stage 300 0"});
    // The product with the x axis is how far the model faces sideways, so a drag to the right has
    // to turn it that way.
    EXPECT_GT(glm::dot(table->Forward(), {1, 0, 0}), 0.3f) << "the face follows the finger";
    Screens().Hide<UINpcLevelUpPopup>();
    Pass(0.5f);
    EXPECT_FALSE(Scenes::Find("ModelStage")->IsActive()) << "its camera would go on drawing";
    EXPECT_TRUE(table->Children().empty());
}

TEST_F(HelpersTest, ClimbALadderWithRoomForMoreAboveTheLevelThatBringsIt) {
    using enum UINpcLevelInfoPopup::SlotType;
    // Writes a level as its number and room for one more as "+", each followed by "!" once it is
    // reached.
    const auto rungs = [](int32_t level, int32_t count) {
        std::string text;
        for (const auto& rung : UINpcLevelInfoPopup::Rungs(Crab, level, count)) {
            const bool isLevel = rung.m_slotType == PrevLevel || rung.m_slotType == NextLevel;
            text += isLevel ? std::to_string(rung.m_level) : "+";
            if (rung.m_slotType == PrevLevel || rung.m_slotType == GetCompleted) text += "!";
        }
        return text;
    };
    EXPECT_EQ(rungs(0, 0), "123+4+5");
    // Level 3 opens the first extra place, which one crab leaves empty. With two crabs, as below,
    // that "+" is done, and level 4 has opened the next.
    EXPECT_EQ(rungs(3, 1), "1!2!3!+4+5");
    EXPECT_EQ(rungs(4, 2), "1!2!3!+!4!+5");
}
}  // namespace
