/*
 * Fills the grid of a wardrobe with colours, clothes, moves or helpers and carries out what the
 * player does with a cell. Begin has to come first, as it sets the screen that Fill draws on; Show
 * then picks resident and kind. Fill gathers the ids in m_datas, from which OnGetItemByIndex makes
 * cells on demand. Clothes, colours and moves are handled here through Wardrobe, which changes the
 * record and tells the server, while helpers are passed on to the screen. Redraw then brings the
 * cells up to date.
 */
#include "residents_ui/wardrobe_list.h"

#include <algorithm>

#include "actors/character_ai.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/npc_base_model.h"
#include "common/game_util.h"
#include "common/tables/inhabitant_rows.h"
#include "engine/interface/recycling_grid.h"
#include "engine/scene_object.h"
#include "player/item_container.h"
#include "player/npc_container.h"
#include "residents_ui/ui_character_focusing.h"
#include "residents_ui/ui_character_selectable_slot.h"

REGISTER_COMPONENT(WardrobeList);

namespace {
using Wardrobe::Kind;

// The rows of a table that the player has, in its order.
template<class Row, class Is> std::vector<int32_t> Held(const Is& is) {
    std::vector<int32_t> held;
    for (const Row& row : TableDataManager::TableOf<Row>().Rows())
        if (is(row) && ItemData::IsLive(row.Key()) && UserData::UserInventory->Has(row.Key()))
            held.push_back(row.Key());
    return held;
}

// Those that they wear come first. What nobody has in the wardrobe may be on somebody else.
std::vector<int32_t> Things(const CharacterData& resident, std::string_view place) {
    // Rows 1, 2 and 3 with 3 worn give 3, 1, 2. Because Owned also counts what others wear, a
    // thing may be listed with none in stock; OnEquipParts deals with that.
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
    // Two helpers of kind 4 and one of kind 7 give 4, 4, 7. HelperCell needs equal ids to lie side
    // by side like this.
    std::vector<int32_t> helpers;
    for (const DSNpc& row : TableDataManager::TableOf<DSNpc>().Rows())
        if (const NpcData* kind = UserData::UserNpc->Get(row.Key()))
            helpers.insert(helpers.end(), kind->m_npcInfo.size(), row.Key());
    return helpers;
}

std::vector<int32_t> Contents(Kind kind, const CharacterData& resident) {
    const auto isSkin = [kind](const DSCharacter_Color& row) { return row.Special == (kind == Kind::SpecialSkin); };
    const auto isMove = [](const DSCharacter_Animation& row) { return row.Selectable != 0; };
    switch (kind) {
    case Kind::Color:
    case Kind::SpecialSkin:
        return Held<DSCharacter_Color>(isSkin);
    case Kind::Moves:
        return Held<DSCharacter_Animation>(isMove);
    case Kind::Friends:
        return Helpers();
    default:
        return Things(resident, Wardrobe::PlaceOf(kind));
    }
}
}  // namespace

void WardrobeList::Begin(UICharacterFocusing& screen) {
    m_screen = &screen;
    m_loopGridView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
}

// The tried move and the chosen helper belong to the list shown before, so both are dropped;
// Refresh keeps them.
void WardrobeList::Show(CharacterModel& resident, Wardrobe::Kind kind, bool keepsPlace) {
    m_model = &resident;
    m_kind = kind;
    m_triedMove = 0;
    m_helper.clear();
    Fill(keepsPlace ? RecyclingView::Scroll::Keep : RecyclingView::Scroll::ToStart);
}

void WardrobeList::Refresh() {
    // Before the first Show there is no resident, and Fill would read through a null model.
    if (m_model) Fill(RecyclingView::Scroll::Keep);
}

void WardrobeList::Fill(RecyclingView::Scroll scroll) {
    const CharacterData& data = *m_model->m_data;
    Wardrobe::ShowBar(*m_screen, data, m_kind);
    Wardrobe::ShowBarrier(*m_screen, data, m_kind);

    const bool isClosed = Wardrobe::IsClosed(data, m_kind);
    // Only a closed place that can be bought is left empty. Shoes or special skins that come later
    // are still listed, under the dimming that ShowBarrier puts up.
    m_datas = isClosed && Wardrobe::PartsOf(m_kind) != 0 ? std::vector<int32_t>() : Contents(m_kind, data);
    const bool isWide = m_kind == Kind::Moves || m_kind == Kind::Friends;
    m_loopGridView->SetColumns(isWide ? m_animationColumnCount : m_partsColumnCount);
    m_loopGridView->SetCell(isWide ? m_animationSlotSize : m_partsSlotSize);
    m_loopGridView->SetSpacing(isWide ? m_animationSlotPadding : m_partsSlotPadding);
    m_loopGridView->SetPadding(isWide ? m_animationPadding : m_partsPadding);
    // m_datas and the cell layout are set before the count, since cells are made from them.
    m_loopGridView->SetCount(static_cast<int>(m_datas.size()), scroll);
    // A closed place is empty for another reason, which the barrier already tells, so the text for
    // an empty list stays away.
    Owner()->Need("EmptyText").SetActive(m_datas.empty() && !isClosed);
}

// Leaves m_datas alone, so a thing just put on keeps its position and moves to the front only with
// the next Fill.
void WardrobeList::Redraw() { m_loopGridView->Redraw(); }

void WardrobeList::Choose(std::string helper) {
    m_triedMove = 0;
    m_helper = std::move(helper);
    Redraw();
}

SceneObject& WardrobeList::FirstCell() const {
    SceneObject* cell = m_loopGridView->ItemAt(0);
    return cell ? *cell : *m_loopGridView->Owner();
}

SceneObject* WardrobeList::OnGetItemByIndex(int index) {
    if (index < 0 || index >= static_cast<int>(m_datas.size())) return nullptr;
    if (m_kind == Kind::Friends) return HelperCell(index);
    const int32_t key = m_datas[static_cast<size_t>(index)];
    const bool isMove = m_kind == Kind::Moves;
    auto* cell = m_loopGridView->NewItem<UICharacterSelectableSlot>(isMove ? "UICharacterSelectableAnimationSlot"
                                                                           : "UICharacterSelectablePartsSlot");
    // Each cell takes three actions. Only a move can be tried without being equipped; for colours
    // and clothes the first two actions are the same.
    if (isMove)
        cell->Set(
            key, [this](int32_t id) { TryMove(id); }, [this](int32_t id) { OnEquipAnimation(id); },
            [this](int32_t id) { OnUnEquipAnimation(id); });
    else if (m_kind == Kind::Color || m_kind == Kind::SpecialSkin)
        cell->Set(
            key, [this](int32_t id) { OnEquipSkinColor(id); }, [this](int32_t id) { OnEquipSkinColor(id); },
            [this](int32_t) { OnUnEquipSkinColor(); });
    else
        cell->Set(
            key, [this](int32_t id) { OnEquipParts(id); }, [this](int32_t id) { OnEquipParts(id); },
            [this](int32_t id) { OnUnEquipParts(id); });
    cell->SetEquipped(m_triedMove == key, Wardrobe::Wears(*m_model->m_data, key));
    return cell->Owner();
}

SceneObject* WardrobeList::HelperCell(int index) {
    const int32_t kind = m_datas[static_cast<size_t>(index)];
    // The distance to the first equal id picks the helper within its kind. In 4, 4, 7 index 1
    // gives 1 - 0 = 1, the second helper of kind 4, and index 2 gives 2 - 2 = 0, the first of kind
    // 7.
    const auto first = static_cast<int>(std::ranges::find(m_datas, kind) - m_datas.begin());
    const NpcData& data = *UserData::UserNpc->Get(kind);
    // The callbacks keep a copy of the key and not a pointer, and look the helper up when the cell
    // is used, as the model may be gone by then.
    const std::string uid = data.m_npcInfo[static_cast<size_t>(index - first)].m_key;
    auto* cell = m_loopGridView->NewItem<UICharacterSelectableSlot>("UICharacterSelectableFriendsSlot");
    cell->Set(
        *data.Data,
        [uid, this](int32_t) {
            if (auto* helper = CharacterManager::Instance().Get<NpcBaseModel>(uid)) m_screen->LookAtHelper(*helper);
        },
        [uid, this](int32_t id) { m_screen->OnEquipFriends(uid, id); },
        [uid, this](int32_t) { m_screen->OnUnEquipFriends(uid); });
    const CharacterBaseModel* helper = CharacterManager::Instance().Get(uid);
    const bool isGuest = helper && helper->AI()->m_pairingMode == PairMode::Guest;
    cell->SetLinked(m_helper == uid, isGuest, m_model->m_friendKey == uid, uid);
    return cell->Owner();
}

// A preview only: neither the record nor the server learns of it. What the resident is doing is
// reset before the animation starts.
void WardrobeList::TryMove(int32_t id) {
    m_triedMove = id;
    Redraw();
    m_model->AI()->ResetDoingNow(true);
    if (const auto* move = TableDataManager::GetData<DSCharacter_Animation>(id)) m_model->PlayAnimation(*move);
}

void WardrobeList::OnEquipParts(int32_t key) {
    const auto* prop = TableDataManager::GetData<DSCharacter_Prop>(key);
    if (!prop) return;
    // Have looks at the stock alone, without what is worn. With none left, the last one is either
    // on this resident, who takes it off, or on somebody else, who is asked to return it.
    if (!UserData::UserInventory->Have(key, 1)) {
        if (Wardrobe::Wears(*m_model->m_data, key))
            OnUnEquipParts(key);
        else
            Wardrobe::AskForReturn(*prop);
        return;
    }
    Wardrobe::Wear(*m_model, *prop);
    Redraw();
}

void WardrobeList::OnUnEquipParts(int32_t key) {
    const auto* prop = TableDataManager::GetData<DSCharacter_Prop>(key);
    // Wear takes off what is worn and puts on what isn't, so without this check a prop that isn't
    // worn would be put on instead.
    if (!prop || !Wardrobe::Wears(*m_model->m_data, key)) return;
    Wardrobe::Wear(*m_model, *prop, false);
    Redraw();
}

// Taking a colour off is no present.
void WardrobeList::OnEquipSkinColor(int32_t key) {
    const auto* color = TableDataManager::GetData<DSCharacter_Color>(key);
    if (!color) return;
    // The comparison is made before Wear changes m_skinID. Choosing the colour already worn takes
    // it off, so it gives false and no thanks follow.
    Wardrobe::Wear(*m_model, *color, m_model->m_data->m_skinID != key);
    Redraw();
}

void WardrobeList::OnUnEquipSkinColor() {
    CharacterData& data = *m_model->m_data;
    // The colour is recorded twice, in the inventory and in m_skinID, and both must go. The search
    // needs m_skinID, so it comes before the reset to 0.
    const auto worn = std::ranges::find(data.m_inventory, data.m_skinID);
    if (worn != data.m_inventory.end()) data.m_inventory.erase(worn);
    data.m_skinID = 0;
    m_model->InitProp();
    Wardrobe::Send(data);
    Redraw();
}

void WardrobeList::OnEquipAnimation(int32_t key) {
    // Learn returns false for a move already known, and then nothing is sent.
    if (Wardrobe::Learn(*m_model, key)) SendMoves();
}

void WardrobeList::OnUnEquipAnimation(int32_t key) {
    if (Wardrobe::Forget(*m_model, key)) SendMoves();
}

// The list shows all selectable moves the player has, learned or not, so its contents stay the
// same and a Redraw is enough. Only the count in the bar has to be written anew.
void WardrobeList::SendMoves() {
    m_screen->SetText("AnimationBarText", Wardrobe::MovesText(*m_model->m_data));
    Wardrobe::Send(*m_model->m_data);
    Redraw();
}
