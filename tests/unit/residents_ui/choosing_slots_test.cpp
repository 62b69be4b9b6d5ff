/*
 * Checks the slots from which a prop or a friend is chosen, without the screens they belong to.
 * Make builds a small cell with just the parts the slots look for by name, and adds the slot to
 * it. Each test then calls Set and reads the title, picture or button from that cell.
 */
#include "../ui/screen_test.h"

#include "common/account/new_account.h"
#include "common/tables/inhabitant_rows.h"
#include "engine/text_template.h"
#include "player/character_container.h"
#include "player/npc_container.h"
#include "player/user_data.h"
#include "residents_ui/ui_character_friend_slot.h"
#include "residents_ui/ui_character_prop_slot.h"
#include "ui/button_event_listener.h"

namespace {
class ChoosingSlotsTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        // The new account brings at least one resident and one animal, and the last test takes the
        // first of each.
        UserData::Init(NewAccountAfterTutorial("ann", Now()));
    }
    template<class Slot> static Slot& Make() {
        // The template is parsed once for each type of slot, but every call builds a new cell from
        // it. The names in it must match those the slots ask for.
        static const auto cell =
            Template::Parse("Cell Rect\n  Icon Image\n  TitleText Label\n  Btn_Select Button\n", "");
        return *cell->Build()->Add<Slot>();
    }
    static std::string TitleOf(const UIComponent& slot) { return Interface::TextOf(slot.Owner()->Find("TitleText")); }
};

TEST_F(ChoosingSlotsTest, AThingIsChosenWithItsButton) {
    constexpr int32_t Balloon = 2032006;
    auto& slot = Make<UICharacterPropSlot>();
    int32_t chosen = 0;
    slot.Set(*TableDataManager::GetData<DSCharacter_Prop>(Balloon),
             [&](const DSCharacter_Prop& prop) { chosen = prop.Key(); });
    EXPECT_EQ(TitleOf(slot), "Balloon");
    const Sprite* picture = slot.GetImage("Icon")->ItsSprite();
    EXPECT_TRUE(picture);
    // There is no such picture, and the one already shown has to stay.
    UICharacterPropSlot::SetTexture("Sprites/Nothing", *slot.GetImage("Icon"));
    EXPECT_EQ(slot.GetImage("Icon")->ItsSprite(), picture) << "better than none";
    // The click goes to the button's listener directly. The number stays 0 unless the slot hands
    // its own prop to the function given to Set.
    slot.GetButton("Btn_Select")->Owner()->Need<ButtonEventListener>().OnPointerClick({});
    EXPECT_EQ(chosen, Balloon);
}

TEST_F(ChoosingSlotsTest, WhoIsPairedAlreadyCantBeChosen) {
    auto& slot = Make<UICharacterFriendSlot>();
    const CharacterData& pip = *UserData::UserCharacter->GetAll().begin();
    slot.Set(pip, false, {});
    EXPECT_EQ(TitleOf(slot), pip.m_nickName);
    EXPECT_TRUE(slot.GetButton("Btn_Select")->IsInteractable());
    // The same slot is filled again, so Set must also replace the name and lock the button left
    // from the first time.
    slot.Set(pip, true, {});
    EXPECT_EQ(TitleOf(slot), "[Pair]");
    EXPECT_FALSE(slot.GetButton("Btn_Select")->IsInteractable());
    // An animal has no nickname here, so the number of its kind is the title.
    slot.Set(*UserData::UserNpc->GetAll().begin(), false, {});
    EXPECT_EQ(TitleOf(slot), "4011001");
}
}  // namespace
