/*
 * Runs four guides on the screen that looks at a resident, and the second half of one of them on
 * the resources popup. Each step pairs an action, which points or speaks, with a condition that
 * ends it; Start then takes what is done after the last step. Steps build on what the one before
 * has brought about, such as an open list or popup, so their order matters. The inventory guide
 * crosses from one screen to the other under the same name.
 */
#include "data/signed_in.h"
#include "engine/scene_object.h"
#include "residents_ui/ui_character_focusing.h"
#include "residents_ui/ui_character_resources_popup.h"
#include "residents_ui/wardrobe_list.h"
#include "tutorial/guide.h"
#include "ui/ui_manager.h"

// The guides that point at something in UICharacterFocusing, and where one goes on in the cupboard. What may not begin
// now comes when the player looks at somebody again.

namespace {
bool MayBegin() { return Guide::MayBegin() && !UIManager::Instance().HasPopup(); }
}  // namespace

void UICharacterFocusing::StartCharacterFocusingGuide() {
    constexpr int32_t SunLeftText = 10042, FullerText = 10043;
    if (!MayBegin()) return;
    Guide guide("CharacterFocusing");
    guide.TakeTurn();
    guide.Step(
        [this] {
            Guide::PointAt(*GetButton("EnergeBar")->Owner());
            Guide::Say(SunLeftText, Guide::Place::Toast_Bottom, Guide::Until::Hushed);
        },
        [this] { return m_imageList["GuidePopup"]->Owner()->IsActive(); });
    guide.Step(
        [this] {
            Guide::PointAt(*m_imageList["GuidePopup"]->Owner());
            Guide::Say(FullerText, Guide::Place::Toast_Bottom);
        },
        &Guide::IsRead);
    guide.Start([this] {
        ShowHelp(false);
        Guide::Hush();
        Guide::Complete(GuideField::CharacterFocusing);
        Guide::EndWithPages("Tutorial_Guide19");
    });
}

void UICharacterFocusing::StartCharacterInventoryGuide() {
    constexpr int32_t ListText = 10044;
    if (!MayBegin()) return;
    Guide guide("CharacterInventory");
    guide.TakeTurn();
    guide.Step(
        [this] {
            Guide::PointAt(*m_imageList["ScrollRect"]->Owner(), Guide::Hand::None);
            Guide::Say(ListText);
        },
        &Guide::IsRead);
    guide.Step([this] { Guide::PointAt(*GetButton("Btn_More")->Owner()); },
               [] { return UIManager::Instance().IsShowUI<UICharacterResourcesPopup>(); });
    // The last step ended with the popup on show, so it can be fetched here. This half completes
    // its field and ends before the popup takes over, and the second half then only explains and
    // closes with pages.
    guide.Start([] {
        Guide::Hush();
        Guide::Complete(GuideField::CharacterInventory);
        Guide::End();
        Ref(UIManager::Instance().GetUI<UICharacterResourcesPopup>())->StartCharacterInventoryGuide();
    });
}

void UICharacterFocusing::StartSpecialSkinGuide() {
    constexpr int32_t NewColourText = 10055, SkinsText = 10056;
    if (UserData::PlayingGuide) return;
    Guide guide("SpecialSkin");
    guide.GoOnWith(*this);
    guide.Step(
        [this] {
            // The guide may start with a list open or in camera mode, so it first returns to the
            // menu that holds the button.
            BackToMenu();
            Guide::PointAt(*GetButton("Btn_Color")->Owner());
            Guide::Say(NewColourText);
        },
        [this] { return m_imageList["ScrollRect"]->Owner()->IsActive(); });
    // ShowBar disables the tab of the list on show, so a Tab_Skin that can't be pressed means that
    // the special skins have been chosen.
    guide.Step(
        [this] {
            UIManager::Instance().Hide<UITutorialDialogue>();
            Guide::PointAt(*GetButton("Tab_Skin")->Owner());
        },
        [this] { return !GetButton("Tab_Skin")->IsInteractable(); });
    guide.Step([this] { ExplainFirstCell(SkinsText); }, &Guide::IsRead);
    guide.Start([] {
        Guide::Hush();
        // IsClosed reads this field, so from now on the special skins are open even without an
        // Aquarium.
        Guide::Complete(GuideField::SpecialSkin);
        Guide::EndWithPages("Tutorial_Guide23");
    });
}

void UICharacterFocusing::StartFootPartsGuide() {
    constexpr int32_t FeetText = 10057, TryText = 10058;
    if (UserData::PlayingGuide) return;
    Guide guide("FootParts");
    guide.GoOnWith(*this);
    guide.Step(
        [this] {
            BackToMenu();
            Guide::PointAt(*GetButton("Btn_FootParts")->Owner());
            Guide::Say(FeetText);
        },
        [this] { return m_imageList["ScrollRect"]->Owner()->IsActive(); });
    guide.Step([this] { ExplainFirstCell(TryText); }, &Guide::IsRead);
    guide.Start([] {
        Guide::Hush();
        // As with the skins, this keeps the shoes open in IsClosed even without a Store.
        Guide::Complete(GuideField::FootParts);
        Guide::EndWithPages("Tutorial_Guide24");
    });
}

// With an empty list FirstCell gives the grid itself, so there is something to point at in that
// case too.
void UICharacterFocusing::ExplainFirstCell(int32_t text) {
    Guide::PointAt(m_list->FirstCell());
    Guide::Say(text);
}

// OnClose is called only while a list is open. With no list and outside camera mode nothing
// changes.
void UICharacterFocusing::BackToMenu() {
    if (m_listType != ListType::None) OnClose();
    if (CurrentMode() == Mode::Camera) SetMode(Mode::Info);
}

void UICharacterResourcesPopup::StartCharacterInventoryGuide() {
    constexpr int32_t CupboardText = 10045;
    Guide guide("CharacterInventory");
    guide.GoOnWith(*this);
    guide.Step(
        [this] {
            Guide::PointAt(*m_imageList["Tutorial"]->Owner(), Guide::Hand::None);
            Guide::Say(CupboardText);
        },
        &Guide::IsRead);
    // Falls silent and waits until the player has closed the popup, so that the pages come after
    // it.
    guide.Step(&Guide::Hush, [this] { return !IsShow(); });
    guide.Start([] { Guide::EndWithPages("Tutorial_Guide20"); });
}
