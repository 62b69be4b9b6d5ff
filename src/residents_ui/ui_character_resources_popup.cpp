/*
 * Lists what a resident can wear, be coloured with, learn or befriend, the owned before the
 * missing. Open sets m_listType, and Fill has Contents sort the keys and Append cut them into the
 * rows of m_datas. The recycling list then asks OnGetItemByIndex for each row it needs. Since that
 * method reads m_listType, m_datas and m_totalSize together, a change of list has to go through
 * Fill.
 */
#include "residents_ui/ui_character_resources_popup.h"

#include <algorithm>

#include "actors/character_model.h"
#include "common/game_util.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "engine/interface/recycling_list.h"
#include "engine/scene_object.h"
#include "player/item_container.h"
#include "player/npc_container.h"
#include "residents_ui/ui_character_focusing.h"
#include "residents_ui/ui_character_preview_popup.h"
#include "residents_ui/ui_character_resources_slot.h"
#include "residents_ui/wardrobe.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UICharacterResourcesPopup);

namespace {
using Wardrobe::Kind;

Kind KindOf(UICharacterResourcesPopup::ListType list) {
    // Indexed by the number of the ListType, so the order must follow that enum, and a new list
    // needs its entry here.
    constexpr Kind Kinds[] = {Kind::Color, Kind::SpecialSkin, Kind::Back,  Kind::Head,
                              Kind::Foot,  Kind::Friends,     Kind::Moves, Kind::Face};
    return Kinds[static_cast<size_t>(list)];
}
}  // namespace

void UICharacterResourcesPopup::OnCreate() {
    UIBase::OnCreate();
    using Self = UICharacterResourcesPopup;
    const std::pair<const char*, ListType> tabs[] = {
        {"Tab_Color", ListType::Color},         {"Tab_Skin", ListType::SpecialSkin},
        {"Tab_HeadParts", ListType::HeadParts}, {"Tab_FaceParts", ListType::FaceParts},
        {"Tab_BackParts", ListType::BackParts}, {"Tab_FootParts", ListType::FootParts}};
    // Moves and friends have no tab among these; OnShow can open them through its argument.
    for (const auto& [tab, list] : tabs) AddClickListener(tab, "Open", [this, list] { Open(list); });
    for (const char* name : {"Dimmed", "Btn_Hide"}) AddClickListener<&Self::Hide>(name);
    AddClickListener<&Self::OnBack>("Btn_Back");
    AddClickListener<&Self::UnlockParts>("Btn_CostUnlockParts");
    AddClickListener("Btn_ContentUnlockParts", "ExplainBarrier",
                     [this] { Wardrobe::ExplainBarrier(KindOf(m_listType)); });
    // Starts with no rows, as there is no model to list for until OnShow.
    m_loopListView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
}

void UICharacterResourcesPopup::OnShow() {
    UIBase::OnShow();
    const auto opened = GetArgument<UIArgument>();
    if (!opened || !opened->m_model) return;
    m_model = opened->m_model;
    m_onChangedValue = opened->m_onChangedValue;
    Wardrobe::MarkNew(*this);
    Wardrobe::CountOwned(*this, *m_model->m_data);
    Open(opened->m_listType);
}

void UICharacterResourcesPopup::OnRefresh() {
    if (!m_model) return;
    Wardrobe::MarkNew(*this);
    Wardrobe::CountOwned(*this, *m_model->m_data);  // of the places that are still closed
    // The preview popup refreshes this screen when it hides, and the player should find the list
    // where they left it.
    Fill(RecyclingView::Scroll::Keep);
}

void UICharacterResourcesPopup::Open(ListType list) {
    m_listType = list;
    Fill(RecyclingView::Scroll::ToStart);
    // Called through a copy, which stays alive even if the callback leads to m_onChangedValue
    // being replaced or emptied.
    if (const auto tell = m_onChangedValue) tell(m_listType);
}

void UICharacterResourcesPopup::Fill(RecyclingView::Scroll scroll) {
    const auto kind = KindOf(m_listType);
    const CharacterData& data = *m_model->m_data;
    Wardrobe::ShowBar(*this, data, kind);
    Wardrobe::ShowBarrier(*this, data, kind);

    m_datas.clear();
    const auto& [owned, missing] = Contents();
    Append(owned, SlotType::PossessionLabel, SlotType::PossessionSlots);
    Append(missing, SlotType::NotPossessedLabel, SlotType::NotPossessedSlots);
    // A place that is still closed shows no rows, whatever m_datas holds. Kinds without a place
    // name don't count as closed here.
    const bool isEmpty = !Wardrobe::PlaceOf(kind).empty() && Wardrobe::IsClosed(data, kind);
    m_totalSize = isEmpty ? 0 : static_cast<int>(m_datas.size());
    // Comes last, because the list builds its rows from m_datas and m_totalSize.
    m_loopListView->SetCount(m_totalSize, scroll);
}

// Adds a label and then the rows, or nothing at all for an empty group. Seven moves at 4 columns
// give a label and rows of 4 and 3; twelve hats at 5 columns give a label and rows of 5, 5 and 2.
void UICharacterResourcesPopup::Append(const Group& group, SlotType label, SlotType slots) {
    const bool isWide = m_listType == ListType::Animation || m_listType == ListType::Friends;
    const size_t columns = isWide ? 4 : 5, count = group.keys.size();
    if (count > 0) m_datas.push_back({label, {}, {}});
    for (size_t from = 0; from < count; from += columns) {
        const auto row = [&](const auto& all) {
            // Both ends are held to the size of the vector. Where a group has no uids, this gives
            // an empty row instead of reading past the end.
            return std::remove_cvref_t<decltype(all)>(all.begin() + static_cast<ptrdiff_t>(std::min(from, all.size())),
                                                      all.begin() +
                                                          static_cast<ptrdiff_t>(std::min(from + columns, all.size())));
        };
        m_datas.push_back({slots, row(group.keys), row(group.uids)});
    }
}

std::pair<UICharacterResourcesPopup::Group, UICharacterResourcesPopup::Group>
UICharacterResourcesPopup::Contents() const {
    Group owned, missing;
    const ItemContainer& items = *UserData::UserInventory;
    const auto isWorn = [&](int32_t id) { return Wardrobe::Wears(*m_model->m_data, id); };
    const auto sortIn = [&](int32_t id, bool isOwned) { (isOwned ? owned : missing).keys.push_back(id); };
    switch (const auto kind = KindOf(m_listType)) {
    case Kind::Color:
    case Kind::SpecialSkin:
        for (const DSCharacter_Color& row : TableDataManager::TableOf<DSCharacter_Color>().Rows())
            if (row.Special == (kind == Kind::SpecialSkin) && TableDataManager::HasData<DSItem>(row.Key()))
                sortIn(row.Key(), items.Has(row.Key()) || isWorn(row.Key()));
        return {owned, missing};  // in the order of the table
    case Kind::Moves:
        for (const DSCharacter_Animation& row : TableDataManager::TableOf<DSCharacter_Animation>().Rows())
            if (row.Selectable != 0 && ItemData::IsLive(row.Key()))
                sortIn(row.Key(), items.Has(row.Key()) || isWorn(row.Key()));
        break;
    case Kind::Friends:
        for (const DSNpc& row : TableDataManager::TableOf<DSNpc>().Rows()) {
            const NpcData* helpers = UserData::UserNpc->Get(row.Key());
            if (!helpers) missing.keys.push_back(row.Key());
            if (!helpers) continue;
            // Each helper gets a cell of its own: a kind with two helpers puts its key into keys
            // twice, beside two different uids.
            for (const NpcData::NpcInfo& each : helpers->m_npcInfo) {
                owned.keys.push_back(row.Key());
                owned.uids.push_back(each.m_key);
            }
        }
        // Returns before the sort below, which would reorder keys alone and part them from their
        // uids.
        return {owned, missing};
    default:
        // The places for parts. Something worn stays in the list even if its item is no longer
        // live.
        for (const DSCharacter_Prop& row : TableDataManager::TableOf<DSCharacter_Prop>().Rows())
            if (GameUtil::IsSameWord(row.Type, Wardrobe::PlaceOf(kind)) &&
                (ItemData::IsLive(row.Key()) || isWorn(row.Key())))
                sortIn(row.Key(), Wardrobe::Owned(row.Key()) > 0);
    }
    // False sorts before true, so what is worn comes first and the rest follows by id: 3, 5 and 9
    // with 9 worn become 9, 3, 5. The missing keep the order of the table.
    std::ranges::sort(owned.keys, {}, [&](int32_t id) { return std::pair(!isWorn(id), id); });
    return {owned, missing};
}

SceneObject* UICharacterResourcesPopup::OnGetItemByIndex(int index) {
    if (index < 0 || index >= m_totalSize) return nullptr;
    const SlotInfo& info = m_datas[static_cast<size_t>(index)];
    if (info.m_slotType == SlotType::PossessionLabel) return m_loopListView->NewItem("UICharacterPossessionLabel");
    if (info.m_slotType == SlotType::NotPossessedLabel) return m_loopListView->NewItem("UICharacterNotPossessedLabel");
    if (m_listType == ListType::Friends) {
        auto* row = m_loopListView->NewItem<UICharacterResourcesSlot>("UICharacterResourcesFriendsSlot");
        // Uids are what tells helpers the player has from kinds still missing, which are shown by
        // their table rows.
        if (!info.m_uids.empty()) {
            row->SetSlots(*m_model, info.m_keys, info.m_uids);
        } else {
            std::vector<const DSNpc*> kinds;
            for (const int32_t id : info.m_keys) kinds.push_back(TableDataManager::GetData<DSNpc>(id));
            row->SetSlots(*m_model, kinds);
        }
        return row->Owner();
    }
    auto* row = m_loopListView->NewItem<UICharacterResourcesSlot>(
        m_listType == ListType::Animation ? "UICharacterResourcesAnimationSlot" : "UICharacterResourcesPartsSlot");
    // A tap doesn't put the thing on; it opens the preview, where that is decided.
    const auto look = [this](int32_t id) {
        UIManager::Instance().ShowUI<UICharacterPreviewPopup>(
            {.m_model = m_model.Get(), .m_item = TableDataManager::GetData<DSItem>(id)});
    };
    row->SetSlots(m_listType, *m_model, info.m_keys, look, {}, {});
    return row->Owner();
}

void UICharacterResourcesPopup::UnlockParts() {
    constexpr int32_t UnlockText = 6;
    if (m_model) Wardrobe::UnlockParts(*m_model->m_data, Wardrobe::PartsOf(KindOf(m_listType)), UnlockText);
}

void UICharacterResourcesPopup::Hide() {
    UIBase::Hide();
    // Told on closing too, with the list that was open last.
    if (const auto tell = m_onChangedValue) tell(m_listType);
}

// Through to the resident's menu, without a word to the list behind.
void UICharacterResourcesPopup::OnBack() {
    // Emptied until the next OnShow brings another. The base's Hide is called because the one of
    // this class would tell the callback.
    m_onChangedValue = {};
    UIBase::Hide();
    FinishHiding();
    if (auto* resident = UIManager::Instance().GetUI<UICharacterFocusing>()) resident->OnClose();
}
