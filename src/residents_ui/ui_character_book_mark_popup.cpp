/*
 * Lists residents with their children, workers or special visitors, one kind at a time. A tab
 * leads to OnSelectMode or OnSort; both have OnSortingAndFilter fill the vector for the present
 * mode and m_totalSize, then ShowList gives that number to the list view. The view asks
 * OnGetItemByIndex for its rows, which reads the same vector, so the data must be ready before
 * ShowList. Residents are sorted, while workers and visitors are split into those who are here and
 * those still missing.
 */
#include "residents_ui/ui_character_book_mark_popup.h"

#include <algorithm>
#include <map>

#include "common/tables/facility_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/inhabitant_rows.h"
#include "data/localization.h"
#include "engine/interface/interface.h"
#include "engine/interface/recycling_list.h"
#include "player/character_container.h"
#include "player/child_container.h"
#include "player/facilities_container.h"
#include "player/special_container.h"
#include "residents_ui/ui_affection_rewards.h"
#include "residents_ui/ui_character_book_mark_info_slot.h"
#include "residents_ui/ui_character_book_mark_slot.h"
#include "residents_ui/ui_child_book_mark_slot.h"
#include "ui/game_notification_manager.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UICharacterBookMarkPopup);

namespace {
using SortingAndFilterType = UICharacterBookMarkPopup::SortingAndFilterType;
using ListMode = UICharacterBookMarkPopup::ListMode;

// These tables serve twice: for the listeners in OnCreate, and later to switch off the tab that is
// already chosen.
constexpr std::array<std::pair<const char*, ListMode>, 3> ListTabs{
    {{"Tab_Normal", ListMode::Normal}, {"Tab_Worker", ListMode::Worker}, {"Tab_Special", ListMode::Special}}};
constexpr std::array<std::pair<const char*, SortingAndFilterType>, 4> SortTabs{
    {{"Tab_Affection", SortingAndFilterType::Affection},
     {"Tab_Favorite", SortingAndFilterType::Favorite},
     {"Tab_Parts", SortingAndFilterType::EquippedParts},
     {"Tab_New", SortingAndFilterType::New}}};
constexpr std::array<std::pair<const char*, SortingAndFilterType>, 3> FilterTabs{
    {{"Tab_All", SortingAndFilterType::All},
     {"Tab_Possession", SortingAndFilterType::Possession},
     {"Tab_NotPossessed", SortingAndFilterType::NotPossessed}}};

// What residents are sorted by; the highest comes first. place is how many came before them.
int64_t RankOf(const CharacterData& resident, int64_t place, SortingAndFilterType type) {
    switch (type) {
    case SortingAndFilterType::Affection:
        return resident.m_affection;
    case SortingAndFilterType::Favorite:
        return resident.m_bookmark;
    case SortingAndFilterType::EquippedParts:
        // Counts all entries of m_inventory, in which a worn colour is listed too.
        return std::ssize(resident.m_inventory);
    case SortingAndFilterType::New:
        // Keeps the order in which the residents are stored: places 0, 1, 2 rank 0, -1, -2, so the
        // first is the highest. Reversing the order puts the last one first.
        return -place;
    default:
        return 0;
    }
}
}  // namespace

void UICharacterBookMarkPopup::OnCreate() {
    UIBase::OnCreate();
    using Self = UICharacterBookMarkPopup;
    AddClickListener<&Self::OnClose>("Btn_Close");
    AddClickListener<&Self::OnShop>("Btn_Shortcut");
    AddClickListener<&Self::OnSortOrder>("Btn_SortOrder");
    for (const auto& [tab, mode] : ListTabs)
        AddClickListener(tab, "OnSelectMode", [this, mode] { OnSelectMode(mode); });
    for (const auto& [tab, type] : SortTabs) AddClickListener(tab, "OnSort", [this, type] { OnSort(type); });
    for (const auto& [tab, type] : FilterTabs) AddClickListener(tab, "OnSort", [this, type] { OnSort(type); });
    // Begins empty. Rows are built on demand, and ShowList sets their number once there is data.
    m_loopListView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
    m_maxBookMarkCount = GameSetting::Int("CharacterBookMarkCount");
    m_affectionRewards = GetInChildren<UIAffectionRewards>(true);
}

void UICharacterBookMarkPopup::OnShow() {
    UIBase::OnShow();
    OnSelectMode(ListMode::Normal);
}

void UICharacterBookMarkPopup::OnRefresh() {
    UIBase::OnRefresh();
    // Workers and visitors are gathered anew on each refresh, since one may have moved from
    // missing to owned. Residents are sorted again just when somebody came or left.
    if (m_listMode != ListMode::Normal || !ListsEverybody()) OnSortingAndFilter(m_listMode, m_sortingType);
    ShowList(RecyclingView::Scroll::Keep);
    m_affectionRewards->OnRefresh();
}

// As long as it does, nobody loses their place, though what residents are sorted by changes all the time.
bool UICharacterBookMarkPopup::ListsEverybody() const {
    // Sort leaves dummies out as well; if they counted here, the numbers wouldn't match and the
    // list would be sorted on each refresh.
    const auto children =
        std::ranges::count_if(UserData::UserChildren->GetAll(), [](const ChildData& child) { return !child.m_dummy; });
    const auto residents = static_cast<ptrdiff_t>(UserData::UserCharacter->Count());
    // Both tests are needed. If one resident left and another came, the number is the same, but
    // Has fails for the one who left.
    return std::ssize(m_characterDatas) == residents + children &&
           std::ranges::all_of(m_characterDatas, [](const CharacterSlotInfo& each) {
               return each.m_child ? UserData::UserChildren->Has(each.m_id) : UserData::UserCharacter->Has(each.m_id);
           });
}

void UICharacterBookMarkPopup::OnSelectMode(ListMode mode) {
    const auto opened = GetArgument<UIArgument>();
    // Whoever opens the album can switch the tabs off. It then stays with the residents, and the
    // other two tabs are hidden.
    const bool hasTabs = !opened || !opened->m_disableTabs;
    m_listMode = hasTabs ? mode : ListMode::Normal;
    // Each change of mode begins with the highest first again.
    SetReverse(false);
    for (const char* other : {"Tab_Worker", "Tab_Special"}) GetButton(other)->Owner()->SetActive(hasTabs);
    for (const auto& [tab, other] : ListTabs) GetButton(tab)->SetInteractable(other != mode);
    SetActive("Normal", mode == ListMode::Normal);
    SetActive("WorkerAndSpecial", mode != ListMode::Normal);
    m_affectionRewards->Owner()->SetActive(mode == ListMode::Normal);
    m_affectionRewards->OnRefresh();

    // Built from the residents' own flags, and SetMark keeps both in step afterwards. In the other
    // modes it stays empty.
    m_bookmark.clear();
    if (m_listMode == ListMode::Normal)
        for (const CharacterData& resident : UserData::UserCharacter->GetAll())
            if (resident.m_bookmark) m_bookmark.push_back(resident.Key);
    // Residents begin sorted by affection, the others unfiltered. This fills the rows that
    // ShowList counts.
    OnSortingAndFilter(m_listMode,
                       m_listMode == ListMode::Normal ? SortingAndFilterType::Affection : SortingAndFilterType::All);
    ShowList(RecyclingView::Scroll::ToStart);
    Interface::Refresh();  // it may have more room than before, which this frame shall fill
}

void UICharacterBookMarkPopup::ShowList(RecyclingView::Scroll scroll) {
    constexpr int32_t AllHereText = 20095, NobodyText = 20174, NoVisitorsText = 20175;
    m_loopListView->SetCount(m_totalSize, scroll);
    const bool isEmpty = m_totalSize == 0, isSpecial = m_listMode == ListMode::Special;
    // If nothing is left among the missing ones, everybody is here, which calls for another text
    // than an empty list does otherwise.
    const bool isAllHere = m_sortingType == SortingAndFilterType::NotPossessed;
    SetText("EmptyText", Text(isAllHere ? AllHereText : NobodyText));
    SetText("ShortcutText", Text(isAllHere ? AllHereText : NoVisitorsText));
    // At most one of the two texts is seen: visitors have their own.
    m_textList["EmptyText"]->Owner()->SetActive(isEmpty && !isSpecial);
    m_textList["ShortcutText"]->Owner()->SetActive(isEmpty && isSpecial);
}

void UICharacterBookMarkPopup::OnSortingAndFilter(ListMode mode, SortingAndFilterType type) {
    m_sortingType = type;
    // The two arrays have 4 and 3 entries and so differ in type. As a span, one loop can go
    // through either.
    const auto& tabs =
        mode == ListMode::Normal ? std::span<const std::pair<const char*, SortingAndFilterType>>(SortTabs) : FilterTabs;
    for (const auto& [tab, other] : tabs) GetButton(tab)->SetInteractable(other != type);
    std::vector<int32_t> owned, missing;
    if (mode == ListMode::Normal) {
        Sort(type);
        m_totalSize = static_cast<int>(m_characterDatas.size());
    } else if (mode == ListMode::Worker) {
        // Buildings with a worker id of 0 have no worker and are left out. What is collected are
        // the keys of the buildings, by which WorkerAt looks them up.
        for (const auto& row : TableDataManager::TableOf<DSFacilities>())
            if (row.InitWorkerID != 0)
                (UserData::UserFacilities->Has(row.Key()) ? owned : missing).push_back(row.Key());
        m_workerDatas = Filter(type, owned, missing);
        // Labels are rows as well and count here.
        m_totalSize = static_cast<int>(m_workerDatas.size());
    } else {
        for (const auto& row : TableDataManager::TableOf<DSSpecial>())
            (UserData::UserSpecial->Has(row.Key()) ? owned : missing).push_back(row.Key());
        m_specialDatas = Filter(type, owned, missing);
        m_totalSize = static_cast<int>(m_specialDatas.size());
    }
}

// Children always come last, in the order of their birth.
void UICharacterBookMarkPopup::Sort(SortingAndFilterType type) {
    // The map sorts upwards, so ranks are negated to bring the highest first. Affections of 5, 9,
    // 5 become -5, -9, -5 and give 9 and then both 5s. With m_reverse the sign stays and the 9
    // comes last, but the two 5s keep their order.
    std::multimap<int64_t, const std::string*> residents;  // equal ones stay in the order in which they came
    // The size of the map before this one goes in is the resident's place, counted from 0.
    for (const CharacterData& each : UserData::UserCharacter->GetAll())
        residents.emplace((m_reverse ? 1 : -1) * RankOf(each, std::ssize(residents), type), &each.Key);
    m_characterDatas.clear();
    for (const auto& [rank, id] : residents) m_characterDatas.push_back({false, *id});
    // Neither the type of sorting nor m_reverse touches the children.
    for (const ChildData& child : UserData::UserChildren->GetAll())
        if (!child.m_dummy) m_characterDatas.push_back({true, child.Key});
}

UICharacterBookMarkPopup::SlotInfos UICharacterBookMarkPopup::Filter(SortingAndFilterType type,
                                                                     const std::vector<int32_t>& owned,
                                                                     const std::vector<int32_t>& missing) {
    using enum WorkerAndSpecialSlotInfo::WorkerAndSpecialSlotType;
    using enum SortingAndFilterType;
    SlotInfos rows;
    const auto add = [&rows](auto label, auto slots, const std::vector<int32_t>& ids) {
        // A group without anybody gets no label either, so an empty result has 0 rows and ShowList
        // can show its text. Three owned and two missing make 3 + 1 + 2 + 1 = 7 rows.
        if (!ids.empty()) rows.push_back({label});
        for (const int32_t id : ids) rows.push_back({slots, id});
    };
    if (type == All || type == Possession) add(PossessionLabel, PossessionSlots, owned);
    if (type == All || type == NotPossessed) add(NotPossessedLabel, NotPossessedSlots, missing);
    return rows;
}

void UICharacterBookMarkPopup::SetReverse(bool reverse) {
    // Changes the flag and the arrow but doesn't sort; the callers do that next. Filter doesn't
    // read the flag, so it has no effect on workers and visitors.
    m_reverse = reverse;
    SetActive("SortOrder_Down", !reverse);
    SetActive("SortOrder_Up", reverse);
}

void UICharacterBookMarkPopup::OnSortOrder() {
    SetReverse(!m_reverse);
    OnSort(m_sortingType);
}

void UICharacterBookMarkPopup::OnSort(SortingAndFilterType type) {
    // The rows are in a new order, so the old scroll position would mean nothing. OnRefresh keeps
    // it instead.
    OnSortingAndFilter(m_listMode, type);
    ShowList(RecyclingView::Scroll::ToStart);
}

SceneObject* UICharacterBookMarkPopup::OnGetItemByIndex(int index) {
    // Stays in range as long as m_totalSize belongs to the vector of the present mode. The vectors
    // of the other modes may still hold old rows.
    const auto place = static_cast<size_t>(index);
    if (m_listMode == ListMode::Worker) return WorkerAt(m_workerDatas[place]);
    if (m_listMode == ListMode::Special) return SpecialAt(m_specialDatas[place]);
    const CharacterSlotInfo& info = m_characterDatas[place];
    // Children and residents share one list but have different templates, so the type of row is
    // chosen for each index.
    if (info.m_child) {
        auto* child = m_loopListView->NewItem<UIChildBookMarkSlot>("UIChildBookMarkSlot");
        child->Set(info.m_id);
        return child->Owner();
    }
    auto* resident = m_loopListView->NewItem<UICharacterBookMarkSlot>("UICharacterBookMarkSlot");
    resident->Set(info.m_id, m_bookmark, [this](const std::string& key) { SetMark(key); }, false);
    return resident->Owner();
}

SceneObject* UICharacterBookMarkPopup::WorkerAt(const WorkerAndSpecialSlotInfo& info) {
    using enum WorkerAndSpecialSlotInfo::WorkerAndSpecialSlotType;
    // Labels carry no id, so they are dealt with before anything is looked up.
    if (info.m_type == PossessionLabel) return m_loopListView->NewItem("UICharacterWorkerInfoPossessionLabel");
    if (info.m_type == NotPossessedLabel) return m_loopListView->NewItem("UICharacterWorkerInfoNotPossessedLabel");
    // For a building that isn't owned there is no data to rely on, so this is read only for the
    // owned kind below. The other kind is filled from the table.
    const FacilitiesData* facility = UserData::UserFacilities->Get(info.m_id);
    auto* worker = m_loopListView->NewItem<UICharacterBookMarkInfoSlot>(
        info.m_type == PossessionSlots ? "UICharacterWorkerInfoSlot" : "UICharacterWorkerInfoUnlockSlot");
    if (info.m_type == PossessionSlots)
        worker->Set(*facility);
    else
        worker->Set(*TableDataManager::GetData<DSFacilities>(info.m_id));
    return worker->Owner();
}

SceneObject* UICharacterBookMarkPopup::SpecialAt(const WorkerAndSpecialSlotInfo& info) {
    using enum WorkerAndSpecialSlotInfo::WorkerAndSpecialSlotType;
    if (info.m_type == PossessionLabel) return m_loopListView->NewItem("UICharacterSpecialInfoPossessionLabel");
    if (info.m_type == NotPossessedLabel) return m_loopListView->NewItem("UICharacterSpecialInfoNotPossessedLabel");
    // As with workers, the type that Filter gave the row decides both the template and where its
    // data comes from.
    auto* visitor = m_loopListView->NewItem<UICharacterBookMarkInfoSlot>(
        info.m_type == PossessionSlots ? "UICharacterSpecialInfoSlot" : "UICharacterSpecialInfoUnlockSlot");
    if (info.m_type == PossessionSlots)
        visitor->Set(*UserData::UserSpecial->Get(info.m_id));
    else
        visitor->Set(*TableDataManager::GetData<DSSpecial>(info.m_id));
    return visitor->Owner();
}

// One fewer than the setting says.
void UICharacterBookMarkPopup::SetMark(const std::string& key) {
    CharacterData* resident = UserData::UserCharacter->Get(key);
    if (!resident) return;
    // Taking a mark away works even when all are in use; the limit applies to new ones.
    if (std::erase(m_bookmark, key) > 0) {
        resident->m_bookmark = false;
    } else {
        constexpr int32_t AllInUseText = 20178;
        // With a setting of 6 and four marks, 4 + 1 is below 6 and a fifth is added. With five, 5
        // + 1 reaches 6 and the player gets a toast.
        if (std::ssize(m_bookmark) + 1 >= m_maxBookMarkCount) return GameNotificationManager::Toast(Text(AllInUseText));
        m_bookmark.push_back(key);
        resident->m_bookmark = true;
    }
    // Draws the rows again without sorting, so nobody jumps away under the player's finger, even
    // when sorted by favourites.
    m_loopListView->Redraw();
}

void UICharacterBookMarkPopup::OnShop() {
    UIManager& screens = UIManager::Instance();
    // The album stays open until InitIAP calls back, and goes after the shop has been shown.
    screens.StartRoutine(screens.InitIAP([] {
        UIManager::Instance().ShowUI("UIShop");
        UIManager::Instance().Hide<UICharacterBookMarkPopup>();
    }));
}

void UICharacterBookMarkPopup::OnClose() {
    const auto opened = GetArgument<UIArgument>();
    // Runs for the close button alone: when the shop or a card hides the album, whoever opened it
    // isn't told here.
    if (opened && opened->m_callback) opened->m_callback();
    Hide();
}
