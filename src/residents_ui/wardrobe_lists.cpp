/*
 * Builds the open list of UICharacterFocusing and answers the taps on its cells. OpenList is the
 * way in: it records the list in m_listType, collects the keys into m_datas, sets m_totalSize and
 * hands the count to the grid, whose cells OnGetItemByIndex then makes from those same fields. A
 * cell gets callbacks that try, put on or take off its thing. m_selectableID holds what stands
 * out, so a change to it needs the grid drawn anew. Further down, the menu's padlocks, prices and
 * counts are painted for the same resident.
 */
#include <algorithm>
#include <utility>

#include "actors/character_ai.h"
#include "actors/character_anim.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/npc_base_model.h"
#include "common/account/guide_field.h"
#include "common/game_util.h"
#include "common/tables/inhabitant_rows.h"
#include "common/wardrobe.h"
#include "data/localization.h"
#include "engine/interface/recycling_grid.h"
#include "engine/scene_object.h"
#include "player/item_container.h"
#include "player/npc_container.h"
#include "player/user_data.h"
#include "residents_ui/ui_character_equipped_slot.h"
#include "residents_ui/ui_character_focusing.h"
#include "residents_ui/ui_character_resources_popup.h"
#include "residents_ui/ui_character_selectable_slot.h"
#include "residents_ui/wardrobe.h"
#include "ui/ui_manager.h"

// What the player has for a resident: the part of UICharacterFocusing that shows the wardrobe.

namespace {
using ListType = UICharacterFocusing::ListType;

using Wardrobe::Kind;
using Cupboard = UICharacterResourcesPopup::ListType;

struct ListKind {
    ListType list;
    Kind kind;
    Cupboard cupboard;
};
// Searched by list in Of and by cupboard in OnShowMoreList, so neither value may occur twice: the
// first row would win.
constexpr ListKind Lists[] = {
    {ListType::Color, Kind::Color, Cupboard::Color},
    {ListType::SpecialSkin, Kind::SpecialSkin, Cupboard::SpecialSkin},
    {ListType::HeadParts, Kind::Head, Cupboard::HeadParts},
    {ListType::FaceParts, Kind::Face, Cupboard::FaceParts},
    {ListType::BackParts, Kind::Back, Cupboard::BackParts},
    {ListType::FootParts, Kind::Foot, Cupboard::FootParts},
    {ListType::Animation, Kind::Moves, Cupboard::Animation},
    {ListType::Friends, Kind::Friends, Cupboard::Friends},
};

// The list must have a row in Lists. None has no row, so callers have to be sure that a list is
// open.
const ListKind& Of(ListType list) { return *std::ranges::find(Lists, list, &ListKind::list); }

// The rows of a table that the player has, in its order.
template<class Row, class Is> std::vector<int32_t> Held(const Is& is) {
    // Row appears in no argument, so the caller has to name it; the type of the test is deduced.
    std::vector<int32_t> held;
    for (const Row& row : TableDataManager::TableOf<Row>().Rows())
        if (is(row) && ItemData::IsLive(row.Key()) && UserData::UserInventory->Has(row.Key()))
            held.push_back(row.Key());
    return held;
}

// Those that they wear come first. What nobody has in the wardrobe may be on somebody else.
std::vector<int32_t> Things(const CharacterData& resident, std::string_view place) {
    // Both keep the order of the table: of the keys 1, 2, 3, 4 with 2 and 4 worn, the result is 2,
    // 4, 1, 3.
    std::vector<int32_t> worn, others;
    for (const DSCharacter_Prop& row : TableDataManager::TableOf<DSCharacter_Prop>().Rows())
        if (const int32_t id = row.Key();
            GameUtil::IsSameWord(row.Type, place) && ItemData::IsLive(id) && Wardrobe::Owned(id) > 0)
            (Wardrobe::Wears(resident, id) ? worn : others).push_back(id);
    worn.insert(worn.end(), others.begin(), others.end());
    return worn;
}

// Each kind of helper as often as there are some of it.
std::vector<int32_t> Helpers() {
    // Three helpers of kind 7 and one of kind 9 give 7, 7, 7, 9. Equal keys must stay side by
    // side, as HelperCell counts from the first of them to tell which helper a cell is for.
    std::vector<int32_t> helpers;
    for (const DSNpc& row : TableDataManager::TableOf<DSNpc>().Rows())
        if (const NpcData* kind = UserData::UserNpc->Get(row.Key()))
            helpers.insert(helpers.end(), kind->m_npcInfo.size(), row.Key());
    return helpers;
}

std::vector<int32_t> Contents(Kind kind, const CharacterData& resident) {
    // One table feeds two lists: rows whose Special is 0 go to Color, those with 1 to SpecialSkin.
    const auto isSkin = [kind](const DSCharacter_Color& row) { return row.Special == (kind == Kind::SpecialSkin); };
    // A move that isn't Selectable stays out of the list even if the player has it.
    const auto isMove = [](const DSCharacter_Animation& row) { return row.Selectable != 0; };
    switch (kind) {
    case Kind::Color:
    case Kind::SpecialSkin:
        return Held<DSCharacter_Color>(isSkin);
    case Kind::Moves:
        return Held<DSCharacter_Animation>(isMove);
    case Kind::Friends:
        return Helpers();
    // The places for parts share one table and differ only in the word that PlaceOf gives for
    // them.
    default:
        return Things(resident, Wardrobe::PlaceOf(kind));
    }
}
}  // namespace

void UICharacterFocusing::OnShowAnimations() { OpenList(ListType::Animation); }
void UICharacterFocusing::OnShowColor() { OpenList(ListType::Color); }
void UICharacterFocusing::OnShowSkin() { OpenList(ListType::SpecialSkin); }
void UICharacterFocusing::OnShowHeadParts() { OpenList(ListType::HeadParts); }
void UICharacterFocusing::OnShowFaceParts() { OpenList(ListType::FaceParts); }
void UICharacterFocusing::OnShowBackParts() { OpenList(ListType::BackParts); }
void UICharacterFocusing::OnShowFootParts() { OpenList(ListType::FootParts); }

// Whoever has a friend is asked about them first. One who is in the record, but left for somebody else before the game
// began anew, stands in nobody's way.
void UICharacterFocusing::OnShowFriends() {
    if (m_model->m_data->m_friendID != 0 && !m_model->m_friendKey.empty()) return ShowFriend(false);
    OpenList(ListType::Friends);
}

// Also serves to refresh: called with the list that is already open, it reads the contents again
// and keeps the scroll position. The fields that the cells read must be set before SetCount.
void UICharacterFocusing::OpenList(ListType list) {
    const auto kind = Of(list).kind;
    const CharacterData& data = *m_model->m_data;
    const bool isClosed = Wardrobe::IsClosed(data, kind);
    // A closed place is turned away below only while no list is open. Coming from another list,
    // the player still gets there and sees the barrier instead of cells.
    const bool isPaid = Wardrobe::PartsOf(kind) != 0;
    // The menu's padlocks answer for closed places.
    if (isClosed && !Wardrobe::PlaceOf(kind).empty() && m_listType == ListType::None) return;

    constexpr float PivotSeconds = 0.25f, PivotDrop = 0.15f;
    // Drops the choice made in the former list, be it a key or the uid of a helper.
    m_selectableID = 0;
    // exchange returns the former list, so isOpen is true only if this very list was on view
    // before.
    const bool isOpen = std::exchange(m_listType, list) == list;
    m_model->AI()->SetInteracting(false);
    m_model->GetAI<CharacterAI>()->ShowFront();
    // Measured from PivotOrigin and not from where the pivot is now, or each change of list would
    // lower it by another 0.15.
    m_model->LocalMovePivot(m_model->PivotOrigin - glm::vec3(0, PivotDrop, 0), PivotSeconds, {});
    if (kind != Kind::Moves && kind != Kind::Friends && !(isPaid && isClosed)) SetSpeechBubble(false);
    ShowPanels();
    Wardrobe::ShowBar(*this, data, kind);
    Wardrobe::ShowBarrier(*this, data, kind);

    m_datas = Contents(kind, data);
    // With six hats and the place for them closed, m_datas has six keys but the grid gets 0 cells.
    // A closed kind that isn't paid for keeps its cells.
    m_totalSize = isPaid && isClosed ? 0 : static_cast<int>(m_datas.size());
    const bool isWide = kind == Kind::Moves || kind == Kind::Friends;
    m_loopGridView->SetColumns(isWide ? m_animationColumnCount : m_partsColumnCount);
    m_loopGridView->SetCell(isWide ? m_animationSlotSize : m_partsSlotSize);
    m_loopGridView->SetSpacing(isWide ? m_animationSlotPadding : m_partsSlotPadding);
    m_loopGridView->SetPadding(isWide ? m_animationPadding : m_partsPadding);
    // Comes after columns, cell size, spacing and padding, so that the cells are laid out with the
    // measures of this list and not of the last one.
    m_loopGridView->SetCount(m_totalSize, isOpen ? RecyclingView::Scroll::Keep : RecyclingView::Scroll::ToStart);
    // Asks m_datas, not m_totalSize: a closed place has no cells either, but there the barrier
    // speaks for itself.
    m_textList["EmptyText"]->Owner()->SetActive(m_datas.empty() && !isClosed);

    if (kind != Kind::Friends && !UserData::HasCompletedGuide(GuideField::CharacterInventory))
        StartCharacterInventoryGuide();
}

SceneObject* UICharacterFocusing::OnGetItemByIndex(int index) {
    // Tested while the index still has its sign; as a size_t, -1 would become a huge position.
    if (index < 0 || index >= m_totalSize) return nullptr;
    // Several helpers can share a key, so their cells need the uid as well.
    if (m_listType == ListType::Friends) return HelperCell(index);
    const int32_t key = m_datas[static_cast<size_t>(index)];
    const bool isMove = m_listType == ListType::Animation;
    const bool isColor = m_listType == ListType::Color || m_listType == ListType::SpecialSkin;
    auto* cell = m_loopGridView->NewItem<UICharacterSelectableSlot>(isMove ? "UICharacterSelectableAnimationSlot"
                                                                           : "UICharacterSelectablePartsSlot");
    // Only moves have a step for trying. Skins and parts pass the same action twice, so the first
    // callback already puts them on.
    if (isMove)
        cell->Set(
            key, [this](int32_t id) { TryMove(id); }, [this](int32_t id) { OnEquipAnimation(id); },
            [this](int32_t id) { OnUnEquipAnimation(id); });
    else if (isColor)
        cell->Set(
            key, [this](int32_t id) { OnEquipSkinColor(id); }, [this](int32_t id) { OnEquipSkinColor(id); },
            [this](int32_t id) { OnUnEquipSkinColor(id); });
    else
        cell->Set(
            key, [this](int32_t id) { OnEquipParts(id); }, [this](int32_t id) { OnEquipParts(id); },
            [this](int32_t id) { OnUnEquipParts(id); });
    // Null while m_selectableID holds the uid of a helper; then no cell here stands out.
    const int32_t* selected = std::get_if<int32_t>(&m_selectableID);
    cell->SetEquipped(selected && *selected == key, Wardrobe::Wears(*m_model->m_data, key));
    return cell->Owner();
}

SceneObject* UICharacterFocusing::HelperCell(int index) {
    const int32_t kind = m_datas[static_cast<size_t>(index)];
    // With 7, 7, 7, 9 in m_datas, index 2 finds first 0 and so the third helper of kind 7; index 3
    // finds first 3 and so the first of kind 9.
    const auto first = static_cast<int>(std::ranges::find(m_datas, kind) - m_datas.begin());
    // Relies on m_datas matching the container: Helpers lists only kinds that are there, once per
    // helper. When helpers come or go, the list has to be collected again before its cells are
    // made.
    const NpcData& data = *UserData::UserNpc->Get(kind);
    const std::string uid = data.m_npcInfo[static_cast<size_t>(index - first)].m_key;
    auto* cell = m_loopGridView->NewItem<UICharacterSelectableSlot>("UICharacterSelectableFriendsSlot");
    cell->Set(
        *data.Data,
        [uid, this](int32_t) {
            // Looked up at the tap and not when the cell is made, because the helper may have left
            // the scene in between.
            if (auto* helper = CharacterManager::Instance().Get<NpcBaseModel>(uid)) LookAtHelper(*helper);
        },
        [this](int32_t id) { OnEquipFriends(id); }, [uid, this](int32_t id) { OnUnEquipFriends(uid, id); });
    // Null for a helper without a model in the scene, who then doesn't count as a guest.
    const CharacterBaseModel* helper = CharacterManager::Instance().Get(uid);
    const bool isGuest = helper && helper->AI()->m_pairingMode == PairMode::Guest;
    const std::string* selected = std::get_if<std::string>(&m_selectableID);
    cell->SetLinked(selected && *selected == uid, isGuest, m_model->m_friendKey == uid, uid);
    return cell->Owner();
}

void UICharacterFocusing::TryMove(int32_t id) {
    // Set before Redraw, since the cells read it there. Nothing is taught here: the move is only
    // played, and OnEquipAnimation does the rest.
    m_selectableID = id;
    m_loopGridView->Redraw();
    m_model->AI()->ResetDoingNow(true);
    if (const auto* move = TableDataManager::GetData<DSCharacter_Animation>(id)) m_model->PlayAnimation(*move);
}

void UICharacterFocusing::OnShowMoreList() {
    // Without an open list, Of would find no row for the cupboard below.
    if (m_listType == ListType::None) return;
    m_selectableID = 0;
    if (m_focusType == FocusType::Npc) LookAtResident();
    m_loopGridView->Redraw();  // the list of friends is still open afterwards
    const auto cupboard = std::make_shared<UICharacterResourcesPopup::UIArgument>();
    cupboard->m_model = m_model.Get();
    cupboard->m_listType = Of(m_listType).cupboard;
    // Holds a Ref and tests it, as the popup may report a change when this screen is gone.
    cupboard->m_onChangedValue = [self = Ref(this)](Cupboard list) {
        if (!self) return;
        // The popup may report another cupboard than the one it was opened with; the screen then
        // changes to that list. Friends aren't opened again, only the slots are set.
        if (list != Cupboard::Friends) self->OpenList(std::ranges::find(Lists, list, &ListKind::cupboard)->list);
        self->SetEquippedSlots();
    };
    UIManager::Instance().ShowUI("UICharacterResourcesPopup", cupboard);
}

void UICharacterFocusing::OnPartsLockState(const CharacterModel& model) {
    const auto show = [this](const std::string& name, bool isOpen) {
        SetActive(name + "Icon", isOpen);
        GetButton("Lock" + name)->Owner()->SetActive(!isOpen);
    };
    // Each name is the stem of several widgets: HeadParts leads to HeadPartsIcon, LockHeadParts
    // and HeadPartsUnlockCostText.
    const std::pair<const char*, CharacterData::PartsField> places[] = {{"HeadParts", CharacterData::PartsField::Head},
                                                                        {"FaceParts", CharacterData::PartsField::Face},
                                                                        {"BackParts", CharacterData::PartsField::Back}};
    for (const auto& [name, parts] : places) {
        show(name, Wardrobe::IsOpen(*model.m_data, parts));
        const PartsPrice price = PriceOfParts(parts);
        SetItemIcon(std::string(name) + "UnlockCostIcon", price.itemID);
        SetText(std::string(name) + "UnlockCostText", GameUtil::InThousands(price.count));
    }
    // Feet have no price here: a completed guide opens their place, for all residents alike.
    show("FootParts", UserData::HasCompletedGuide(GuideField::FootParts));
}

void UICharacterFocusing::OnPropOwnedIndicator() {
    const ItemContainer& items = *UserData::UserInventory;
    const CharacterData& data = *m_model->m_data;
    // The number is written in any case, but the badge shows only if something is owned and
    // nothing of that kind is new.
    const auto count = [this](const std::string& badge, const BigInt& owned, bool isNew) {
        SetText(badge + "Text", owned.ToString());
        SetActive(badge, !isNew && owned > 0);
    };
    count("AnimationPartsOnwed", items.GetAnimationPartsCount(data.m_inventory), items.IsNew("character_animation"));
    // Moves and colours are counted with regard to this resident, the parts for the player as a
    // whole.
    count("ColorPartsOnwed", items.GetColorPartsCount(data.m_skinID), items.IsNew("character_color"));
    count("HeadPartsOnwed", items.GetHeadPartsCount(), items.IsNewHeadParts());
    count("FacePartsOnwed", items.GetFacePartsCount(), items.IsNewFaceParts());
    count("BackPartsOnwed", items.GetBackPartsCount(), items.IsNewBackParts());
    count("FootPartsOnwed", items.GetFootPartsCount(), items.IsNewFootParts());
    Wardrobe::CountOwned(*this, data);
}

void UICharacterFocusing::SetEquippedSlots() {
    for (const Ref<UICharacterEquippedSlot>& slot : m_equippedSlots) slot->Set(*m_model->m_data);
}

// Both need an open list, whose kind decides what is unlocked or explained.
void UICharacterFocusing::UnlockList() { UnlockParts(Wardrobe::PartsOf(Of(m_listType).kind)); }
void UICharacterFocusing::ExplainList() { Wardrobe::ExplainBarrier(Of(m_listType).kind); }
