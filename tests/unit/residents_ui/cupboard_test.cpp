/*
 * Opens the two popups in which wearable things are shown, one for a single thing and one for a
 * whole list, and reads back which buttons, cells and texts are active. The tests put the
 * inventory, the account or the resident's data into a certain state, show a popup and let time
 * pass before they look at it. Loops hide the popup and wait again, so that a round reads its own
 * screen and not the last one's. The last test builds two templates on a bare canvas instead and
 * measures their texts.
 */
#include "../ui/screen_test.h"
#include "../ui/text_fit.h"

#include <algorithm>
#include <cmath>

#include "../prices.h"
#include "actors/character_model.h"
#include "common/account/guide_field.h"
#include "common/account/new_account.h"
#include "common/tables/facility_rows.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "engine/text_template.h"
#include "player/character_container.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "residents_ui/ui_character_preview_popup.h"
#include "residents_ui/ui_character_resources_popup.h"
#include "residents_ui/ui_character_selectable_slot.h"

namespace {
constexpr int32_t Moonstone = 3, Balloon = 2032006, ButterflyWings = 2032003, AngelWings = 2032001, SchoolBag = 2032002;

// Pip, who wears a balloon; the only butterfly wings are Lulu's.
class CupboardTest : public ScreenTest {
protected:
    // The account has to be there before its first character can be fetched, and that character's
    // table row names the model to create.
    void SetUp() override {
        ScreenTest::SetUp();
        UserData::Init(NewAccountAfterTutorial("ann", Now()));
        CharacterData& pip = *UserData::UserCharacter->GetAll().begin();
        m_pip = CreateFrom(pip.Data->Model)->Add<CharacterModel>();
        m_pip->Set(&pip);
    }
    UICharacterResourcesPopup& Open(UICharacterResourcesPopup::ListType list) const {
        Screens().ShowUI<UICharacterResourcesPopup>({.m_listType = list, .m_model = m_pip});
        Pass(0.5f);
        return *Screens().GetUI<UICharacterResourcesPopup>();
    }
    CharacterModel* m_pip = nullptr;
};

// The expected text lists the active buttons in the order in which they are asked for, with a
// blank between them. A button too many therefore fails a case just as a missing one does: one
// moonstone short of the price, Btn_Lock has to stay and Btn_NotEnough has to join it.
TEST_F(CupboardTest, OffersTheOneThingThatCanBeDoneWithWhatIsLookedAt) {
    const struct {
        const char* what;
        int32_t item, moonstones;
        bool isFor;  // somebody
        const char* button;
    } cases[] = {
        {"worn", Balloon, 0, true, "Btn_Equip"},
        {"worn by somebody else", ButterflyWings, 0, true, "Btn_Equip"},
        {"for sale", AngelWings, PriceOf(AngelWings), true, "Btn_Lock"},
        {"too dear", AngelWings, PriceOf(AngelWings) - 1, true, "Btn_Lock Btn_NotEnough"},
        {"neither", SchoolBag, 60, true, "Btn_Ok"},
        {"only to look at", Balloon, 60, false, ""},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        // Set for every case, also where money plays no part, so that no count is left over from
        // the case before.
        UserData::UserInventory->Set(Moonstone, each.moonstones);
        // Without a model there is nobody to dress, and then none of the buttons may show.
        Screens().ShowUI<UICharacterPreviewPopup>(
            {.m_model = each.isFor ? m_pip : nullptr, .m_item = TableDataManager::GetData<DSItem>(each.item)});
        Pass(0.5f);
        auto* popup = Screens().GetUI<UICharacterPreviewPopup>();
        std::string shown;
        // No case expects Btn_Owned; asking for it as well proves that it stays hidden.
        for (const char* name : {"Btn_Equip", "Btn_Lock", "Btn_NotEnough", "Btn_Ok", "Btn_Owned"})
            if (popup->GetButton(name)->Owner()->IsActive()) shown += (shown.empty() ? "" : " ") + std::string(name);
        EXPECT_EQ(shown, each.button);
        popup->Hide();
        Pass(0.5f);
    }
}

// Above it may be the counters, below them the way back.
TEST_F(CupboardTest, WhatGoesWellWithAThingUnfoldsDownwards) {
    constexpr int32_t StrawberryCap = 2012017;
    Screens().ShowUI<UICharacterPreviewPopup>({.m_item = TableDataManager::GetData<DSItem>(StrawberryCap)});
    Pass(0.6f);
    SceneObject& screen = *Screens().GetUI<UICharacterPreviewPopup>()->Owner();
    const Area folded = PlaceOf(screen.Need("Popup"));
    Play({"tap RecommendInfo", "wait 0.6"});
    const Area unfolded = PlaceOf(screen.Need("Popup"));
    // Here y grows upwards, so max is the top edge. It may shift by one unit at most, which leaves
    // only the bottom edge to make room.
    EXPECT_NEAR(unfolded.max.y, folded.max.y, 1);
    EXPECT_GT(unfolded.min.y, PlaceOf(screen).min.y);
    // The lower edge of the set must end above the upper edge of the close button, or the unfolded
    // part would lie over it.
    EXPECT_GT(PlaceOf(screen.Need("Set")).min.y, PlaceOf(screen.Need("Btn_Close")).max.y);
}

TEST_F(CupboardTest, KeepsClosedListsBehindTheirBarrier) {
    using List = UICharacterResourcesPopup::ListType;
    // All guides are done except these two, and that closes the lists of special skins and foot
    // parts.
    UserData::CompletedGuideField = AllGuides & ~int32_t(GuideField::SpecialSkin) & ~int32_t(GuideField::FootParts);
    // Assigned and not added, so that the back is the one place unlocked and head and face still
    // ask for their price.
    m_pip->m_data->m_partsUnlockField = CharacterData::Back;
    const struct {
        List list;
        // The first two are different barriers, one to be paid for and one that waits for
        // progress. The third tells whether the list has any cell at all: special skins can be
        // seen behind their barrier, foot parts can't.
        bool price, later, things;
    } cases[] = {{List::Color, false, false, true},     {List::SpecialSkin, false, true, true},
                 {List::BackParts, false, false, true}, {List::HeadParts, true, false, false},
                 {List::FaceParts, true, false, false}, {List::FootParts, false, true, false}};
    for (const auto& each : cases) {
        SCOPED_TRACE(static_cast<int>(each.list));
        auto& popup = Open(each.list);
        EXPECT_EQ(popup.GetButton("Btn_CostUnlockParts")->Owner()->IsActive(), each.price);
        EXPECT_EQ(popup.GetButton("Btn_ContentUnlockParts")->Owner()->IsActive(), each.later);
        EXPECT_EQ(popup.Owner()->GetInChildren<UICharacterSelectableSlot>() != nullptr, each.things);
        popup.Hide();
        Pass(0.5f);
    }
    // They come with their houses, however much later the first pair.
    for (const DSFacilities& row : TableDataManager::TableOf<DSFacilities>())
        UserData::UserFacilities->Add(row.Key(), 1, 1, 1, Now());
    // The two guide bits are still cleared, so it has to be the facilities just added that open
    // these lists.
    for (const List list : {List::SpecialSkin, List::FootParts}) {
        EXPECT_FALSE(Open(list).GetButton("Btn_ContentUnlockParts")->Owner()->IsActive());
        Screens().Hide<UICharacterResourcesPopup>();
        Pass(0.5f);
    }
}

// What the player has comes first, and of that what is worn; then what is still to find.
TEST_F(CupboardTest, SortsThingsByWhoHasThem) {
    auto& popup = Open(UICharacterResourcesPopup::ListType::BackParts);
    std::vector<UICharacterSelectableSlot*> cells = popup.Owner()->GetAllInChildren<UICharacterSelectableSlot>();
    // Sorts the cells as one reads them, whatever their order in the scene. The negative height
    // puts upper rows first, and x decides within a row. Rounding keeps a row together: cells at
    // heights 200.2 and 199.9 both count as 200.
    std::ranges::sort(cells, {}, [](const UICharacterSelectableSlot* cell) {
        const glm::vec3 place = cell->Owner()->Position();
        return std::pair(-std::round(place.y), place.x);
    });
    std::string shown;
    // A dash marks what is locked and a star what is worn, so a worn balloon reads "*Balloon, ".
    // Butterfly Wings get neither mark, though somebody else wears them.
    for (const UICharacterSelectableSlot* cell : cells) {
        if (cell->GetImage("Locked")->Owner()->IsActive()) shown += '-';
        if (cell->GetImage("Equipped")->Owner()->IsActive()) shown += '*';
        shown += Interface::TextOf(cell->Owner()->Find("NameText")) + ", ";
    }
    EXPECT_EQ(shown, "*Balloon, Butterfly Wings, Cape, -Angel Wings, -School Bag, -Turtle Shell, ");
}

TEST_F(CupboardTest, CountsOnlyWhatWaitsBehindClosedPlaces) {
    constexpr int32_t ChefsHat = 2012003;
    UserData::UserInventory->Set(ChefsHat, 1);
    auto& popup = Open(UICharacterResourcesPopup::ListType::HeadParts);
    Play({"expect TabHeadPartsOnwedText"});
    // Adds the bit for the head and keeps the others. The hat then has to move from the text on
    // the tab into a cell of the list.
    m_pip->m_data->m_partsUnlockField |= CharacterData::Head;
    popup.OnRefresh();  // as after the server's reply
    Play({"expect no TabHeadPartsOnwedText", "expect UICharacterResourcesPartsSlot/NameText \"Chef's Hat\""});
}

TEST_F(CupboardTest, NamesHaveRoomBelowThePictures) {
    SceneObject* canvas = SceneObject::Create("Canvas");
    canvas->Add<Canvas>();
    SceneObject& helper = *Template::Parse("Helper  wearable.friend", "test")->Build(canvas);
    // The areas of picture and text may not share any space; the name of the text is printed if
    // they do.
    for (const char* text : {"NameText", "EquippedText"})
        EXPECT_TRUE(PlaceOf(helper.Need("Icon")).Common(PlaceOf(helper.Need(text))).IsEmpty()) << text;

    SceneObject& name = Template::Parse("Thing  garment", "test")->Build(canvas)->Need("NameText");
    const glm::vec2 room = name.Need<Rect>().Size();
    auto& label = name.Need<Label>();
    // Starts at 1, so the language with the value 0 is not tried. The title is looked up inside
    // the loop because it depends on the language just set.
    for (int language = 1; language < static_cast<int>(Language::Count); ++language) {
        Localization::SetLanguageType(Language{language});
        for (const DSItem& item : TableDataManager::TableOf<DSItem>()) {
            if (!GameUtil::IsSameWord(item.Type, "character_prop")) continue;
            label.SetText(Localization::GetText(item.Title_));
            // Measures each title against the size the template gave the label. A failure doesn't
            // end the loop, so one run names every title that is cut.
            EXPECT_FALSE(TextFit::CutsWords(label, label.Layout(room), room.x)) << label.Text();
        }
    }
}
}  // namespace
