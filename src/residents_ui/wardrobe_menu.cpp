/*
 * Paints the menu of places for one resident: which are open, what opening costs, how much there
 * is and what is new. It keeps no state; all goes straight to named widgets of the screen it is
 * given, read from the resident and UserData, so it has to be called again after a change. Show
 * and MarkNew are independent, and only Show needs a resident.
 */
#include "residents_ui/wardrobe_menu.h"

#include "common/wardrobe.h"
#include "data/localization.h"
#include "engine/scene_object.h"
#include "player/item_container.h"
#include "residents_ui/ui_character_equipped_slot.h"
#include "residents_ui/wardrobe.h"
#include "ui/ui_component.h"

namespace {
void ShowLocks(UIComponent& screen, const CharacterData& resident) {
    // Icon and padlock are opposites: exactly one of the two is active.
    const auto show = [&](const std::string& name, bool isOpen) {
        screen.SetActive(name + "Icon", isOpen);
        screen.GetButton("Lock" + name)->Owner()->SetActive(!isOpen);
    };
    // The name is a stem: BackParts leads to BackPartsIcon, LockBackParts and
    // BackPartsUnlockCostIcon, so it must match the template.
    const std::pair<const char*, CharacterData::PartsField> places[] = {{"HeadParts", CharacterData::PartsField::Head},
                                                                        {"FaceParts", CharacterData::PartsField::Face},
                                                                        {"BackParts", CharacterData::PartsField::Back}};
    for (const auto& [name, parts] : places) {
        show(name, Wardrobe::IsOpen(resident, parts));
        // Written for open places too.
        const PartsPrice price = PriceOfParts(parts);
        screen.SetItemIcon(std::string(name) + "UnlockCostIcon", price.itemID);
        screen.SetText(std::string(name) + "UnlockCostText", GameUtil::InThousands(price.count));
    }
    // Not in the table above, as feet have no price to show.
    show("FootParts", !Wardrobe::IsClosed(resident, Wardrobe::Kind::Foot));
}

void CountOwned(UIComponent& screen, const CharacterData& resident) {
    const ItemContainer& items = *UserData::UserInventory;
    // With 3 owned the text is 3, but the badge stays hidden while something is new. MarkNew asks
    // the same questions, so its mark appears in place of the number.
    const auto count = [&](const std::string& badge, const BigInt& owned, bool isNew) {
        screen.SetText(badge + "Text", owned.ToString());
        screen.SetActive(badge, !isNew && owned > 0);
    };
    count("AnimationPartsOnwed", items.GetAnimationPartsCount(resident.m_inventory),
          items.IsNew("character_animation"));
    count("ColorPartsOnwed", items.GetColorPartsCount(resident.m_skinID), items.IsNew("character_color"));
    count("HeadPartsOnwed", items.GetHeadPartsCount(), items.IsNewHeadParts());
    count("FacePartsOnwed", items.GetFacePartsCount(), items.IsNewFaceParts());
    count("BackPartsOnwed", items.GetBackPartsCount(), items.IsNewBackParts());
    count("FootPartsOnwed", items.GetFootPartsCount(), items.IsNewFootParts());
    Wardrobe::CountOwned(screen, resident);
}
}  // namespace

void WardrobeMenu::MarkNew(UIComponent& screen) {
    const ItemContainer& items = *UserData::UserInventory;
    screen.SetActive("AnimationNew_Noti", items.IsNew("character_animation"));
    screen.SetActive("ColorNew_Noti", items.IsNew("character_color"));
    screen.SetActive("HeadPartsNew_Noti", items.IsNewHeadParts());
    screen.SetActive("BackPartsNew_Noti", items.IsNewBackParts());
    screen.SetActive("FootPartsNew_Noti", items.IsNewFootParts());
    screen.SetActive("FacePartsNew_Noti", items.IsNewFaceParts());
    Wardrobe::MarkNew(screen);
}

void WardrobeMenu::Show(UIComponent& screen, const CharacterData& resident) {
    ShowLocks(screen, resident);
    CountOwned(screen, resident);
    // Finds the slots among the children, so one added to the template is filled without a change
    // here.
    for (UICharacterEquippedSlot* place : screen.Owner()->GetAllInChildren<UICharacterEquippedSlot>(true))
        place->Set(resident);
}
