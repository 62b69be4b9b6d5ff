/*
 * Fills one row for one resident: whether they can be visited, their bookmark, icon, names, hearts
 * and worn things. Set keeps the key and the callback, and both buttons work from these later. The
 * row doesn't change the marks itself: the bookmark button, and with favourites the whole row,
 * hands the key to the callback, whose owner decides and fills the rows again. Otherwise a tap
 * goes on to the close look at the resident and hides the album.
 */
#include "residents_ui/ui_character_book_mark_slot.h"

#include <algorithm>

#include "actors/character_ai.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "common/game_util.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "core/island.h"
#include "data/localization.h"
#include "engine/scene_object.h"
#include "player/character_container.h"
#include "player/item_container.h"
#include "residents_ui/affection_hearts.h"
#include "residents_ui/close_look.h"
#include "residents_ui/wardrobe.h"
#include "ui/ellipsised_text.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UICharacterBookMarkSlot);

void UICharacterBookMarkSlot::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener<&UICharacterBookMarkSlot::OnClick>("Btn_Action");
    AddClickListener<&UICharacterBookMarkSlot::OnBookMark>("Btn_BookMark");
}

void UICharacterBookMarkSlot::Set(const std::string& id, const std::vector<std::string>& marked,
                                  std::function<void(const std::string&)> editorCallback, bool favorites) {
    m_id = id;
    m_editorCallback = std::move(editorCallback);
    m_favorites = favorites;
    const CharacterData* resident = UserData::UserCharacter->Get(id);
    if (!resident) return;
    // For whom there was no ground, there is nobody to visit.
    const auto* body = CharacterManager::Instance().Get<CharacterModel>(id);
    // Without a body the test stops before AI() is asked, and the resident counts as busy. This
    // holds among favourites, too: the row of somebody busy can't be tapped, while the bookmark
    // button still reaches the same callback.
    const bool isFree = body && body->AI()->Interactable();
    SetActive("Busy", !isFree);
    GetButton("Btn_Action")->SetInteractable(isFree);
    const bool isMarked = std::ranges::find(marked, id) != marked.end();
    SetActive("BookMarkOn", isMarked);
    if (m_imageList.HasComponent("Selected")) SetActive("Selected", isMarked);

    SetIcon("Icon", resident->Data->Icon);
    // Whoever still has their own name bears it once.
    const std::string name = Localization::GetText(resident->Data->Title_);
    GameUtil::SetEllipsisedText(m_textList["NameText"], name == resident->m_nickName ? "" : name);
    GameUtil::SetEllipsisedText(m_textList["NickNameText"], resident->m_nickName);
    ShowAffectionHearts(*this, *resident);
    ShowWorn(*resident);
}

void UICharacterBookMarkSlot::ShowWorn(const CharacterData& resident) {
    const bool hasLayer = m_imageList.HasComponent("Layer");
    // The loop below only turns things on, so the layer and the places are first turned off. A row
    // that is filled anew would otherwise keep what the former resident wore.
    if (hasLayer) SetActive("Layer", false);
    const bool hasPlaces = m_imageList.HasComponent("Color");
    if (hasPlaces) {
        for (const char* place : {"Color", "Head", "Back", "Face", "Foot"}) SetActive(place, false);
        using enum CharacterData::PartsField;
        SetActive("LockHeadParts", !Wardrobe::IsOpen(resident, Head));
        SetActive("LockBackParts", !Wardrobe::IsOpen(resident, Back));
        SetActive("LockFaceParts", !Wardrobe::IsOpen(resident, Face));
        SetActive("LockFootParts", Wardrobe::IsClosed(resident, Wardrobe::Kind::Foot));
        if (const auto* color = RowOf<DSItem>(resident.m_skinID)) {
            ShowWornItem("Color", color->Key());
            GetImage("Color")->SetColor(ItemData::GetIconColor(*color));
        }
        const auto* helper = RowOf<DSNpc>(resident.m_friendID);
        const Sprite* face = helper ? GetSprite(helper->Icon) : nullptr;
        SetActive("Friends", face != nullptr);
        GetImage("Friends")->SetSprite(face);
    }
    // Ids without a prop row are passed over. A head's thumbnail takes the place of the resident's
    // icon, which is why Set puts the plain icon there before it calls ShowWorn. A face's
    // thumbnail lies on the layer instead, so both can show together.
    for (const int32_t id : resident.m_inventory) {
        const auto* prop = RowOf<DSCharacter_Prop>(id);
        if (!prop) continue;
        const std::string place = GameUtil::ToLower(prop->Type);
        if (place == "head" && !prop->Thumbnail.empty()) SetIcon("Icon", prop->Thumbnail);
        if (place == "face" && !prop->Thumbnail.empty() && hasLayer) {
            SetActive("Layer", true);
            SetIcon("Layer", prop->Thumbnail);
        }
        if (!hasPlaces) continue;
        if (place == "head") ShowWornItem("Head", id);
        if (place == "back") ShowWornItem("Back", id);
        if (place == "face") ShowWornItem("Face", id);
        if (place == "foot") ShowWornItem("Foot", id);
    }
}

void UICharacterBookMarkSlot::ShowWornItem(std::string_view place, int32_t itemID) {
    const Sprite* icon = GetItemIcon(itemID);
    GetImage(place)->SetSprite(icon);
    SetActive(place, icon != nullptr);
}

void UICharacterBookMarkSlot::OnBookMark() {
    // The callback may lead back to Set, which overwrites m_editorCallback; the copy keeps the
    // running function alive until it returns.
    if (const auto callback = m_editorCallback) callback(m_id);  // which may fill this row anew
}

void UICharacterBookMarkSlot::OnClick() {
    if (m_favorites) return OnBookMark();
    auto* resident = CharacterManager::Instance().Get<CharacterModel>(m_id);
    // The model is looked up again at the tap, as it may have gone since the row was filled. Then
    // nothing happens and the album stays open.
    if (!Island::Instance() || !resident) return;
    resident->GetAI<CharacterAI>()->EndGlance();
    CloseLook::GoOnTo(*resident, CloseLook::Mode::Info);
    UIManager::Instance().Hide<class UICharacterBookMarkPopup>();
}
