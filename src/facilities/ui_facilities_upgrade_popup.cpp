/*
 * Lists facilities, special facilities or whale skills in one recycled list shared by three tabs.
 * SetMode is the centre: it fills m_facilities or m_skills, then ListIn moves the list into the
 * tab's area and sets its count, and OnGetListByIndex builds a row whenever the list asks for one.
 * The data must therefore be ready before the count is set, and must match m_mode. Rows decides
 * the order and kind of the facility entries, and LeadTo searches that result.
 */
#include "facilities/ui_facilities_upgrade_popup.h"

#include "common/game_util.h"
#include "common/tables/facility_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/resource_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "facilities/ui_facilities_upgrade_slot.h"
#include "facilities/ui_whale_skill_upgrade_slot.h"
#include "facilities/whale_growth_requests.h"
#include "hud/ui_footer_facilities_upgrade.h"
#include "player/facilities_container.h"
#include "player/user_data.h"
#include "player/whale_status_contanier.h"
#include "tutorial/guide.h"
#include "ui/price_tag.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIFacilitiesUpgradePopup);

namespace {
using Mode = UIFacilitiesUpgradePopup::UpgradeType;

constexpr int32_t NextLevelText = 606, BuildText = 608, TeachText = 610, SkillsText = 611, BirdsText = 614;

// What has a price for its next level goes to the first tab, and what has neither that nor a
// product to the special one. A facility that makes something but has no such price is in neither.
bool IsListedIn(Mode mode, const DSFacilities& row) {
    if (mode == Mode::Facilities) return row.NextLevelRequiredItemID != 0;
    return row.NextLevelRequiredItemID == 0 && row.ManufacturingItemID == 0;
}
}  // namespace

void UIFacilitiesUpgradePopup::OnCreate() {
    UIBase::OnCreate();
    SetClickListener("Tab_Upgrade", [this] { SetMode(Mode::Facilities); });
    SetClickListener("Tab_Speical", [this] { SetMode(Mode::Special); });
    SetClickListener("Tab_Skill", [this] { SetMode(Mode::Whale); });
    SetClickListener("Btn_LevelUp", [this] { OnLevelUp(); });
    AddClickListener<&UIFacilitiesUpgradePopup::Hide>("Btn_Close");
    // Starts with no rows, as there is no data until OnShow sets a mode.
    m_loopListView->Begin(0, [this](int index) { return OnGetListByIndex(index); });
}

void UIFacilitiesUpgradePopup::OnShow() {
    UIBase::OnShow();
    ShowCounts();
    const auto argument = GetArgument<UpgradeListArgument>();
    SetMode(argument && argument->m_isWhaleFirst ? Mode::Whale : Mode::Facilities);
    // Comes after SetMode, because LeadTo searches the rows that it has built.
    if (const auto* wanted = RowOf<DSFacilities>(argument ? argument->m_facilitiesID : 0)) LeadTo(*wanted);
    if (Guide::MayBegin()) StartWhaleLevelUpGuide();  // whoever is led here by another guide is led on by that one
}

void UIFacilitiesUpgradePopup::OnRefresh() {
    UIBase::OnRefresh();
    ShowCounts();
    RefreshList();
    if (m_mode != Mode::Facilities) StartWhaleLevelUpGuideSimple();
}

UIComponent* UIFacilitiesUpgradePopup::SetTutorial(bool begins) {
    m_loopListView->SetDirections(false, !begins);
    // Null if the list shows no row at the moment, so callers have to check.
    const std::vector<SceneObject*> rows = m_loopListView->ShownItems();
    return rows.empty() ? nullptr : rows.front()->Get<UIComponent>();
}

// The next opening builds it afresh.
void UIFacilitiesUpgradePopup::OnHide() {
    UIBase::OnHide();
    UIManager::Instance().Clear<UIFacilitiesUpgradePopup>();
}

void UIFacilitiesUpgradePopup::ShowCounts() {
    UIFooterFacilitiesUpgrade::SetCounts(*this, UserData::UserFacilities->AbleLevelUpCount(),
                                         UserData::UserFacilities->AbleWorkerLevelUpCount(),
                                         UserData::UserWhaleStatus->AbleStatusLevelUpCount());
}

void UIFacilitiesUpgradePopup::SetTextActive(std::string_view text, bool active) {
    m_textList[text]->Owner()->SetActive(active);
}

void UIFacilitiesUpgradePopup::SetMode(UpgradeType mode) {
    // Compared before m_mode changes: the same tab again keeps its scroll position, another one
    // starts at the top.
    m_scroll = mode == m_mode ? RecyclingView::Scroll::Keep : RecyclingView::Scroll::ToStart;
    m_mode = mode;
    GetButton("Tab_Upgrade")->SetInteractable(mode != Mode::Facilities);
    GetButton("Tab_Speical")->SetInteractable(mode != Mode::Special);
    GetButton("Tab_Skill")->SetInteractable(mode != Mode::Whale);
    // Cleared for every tab; only ShowSkills may turn it on again.
    SetTextActive("EmptyText", false);
    SetActive("WhaleSkill_Bg", mode == Mode::Whale);
    SetActive("Facilities", mode != Mode::Whale);
    if (mode == Mode::Whale) return ShowSkills();
    SetText("PopupDescText", Text(mode == Mode::Facilities ? BuildText : BirdsText));
    SetActive("WhaleLevelInfo", false);
    SetActive("Btn_LevelUp", false);
    // Filled before ListIn, since the list reads it by index as soon as it needs a row.
    m_facilities = Rows(mode);
    ListIn("Facilities", m_facilities.size());
}

std::vector<UIFacilitiesUpgradePopup::FacilitiesSlotInfo> UIFacilitiesUpgradePopup::Rows(UpgradeType mode) {
    const FacilitiesContainer& facilities = *UserData::UserFacilities;
    std::vector<const DSFacilities*> owned, waiting;
    const DSFacilities* ready = nullptr;  // only the first: the next one follows when it is built
    for (const DSFacilities& row : TableDataManager::TableOf<DSFacilities>()) {
        if (!IsListedIn(mode, row)) continue;
        // Built ones go to owned. Of the others, those with unmet conditions wait, and so do all
        // in the special tab. In the first tab only one that could be built now is kept, and
        // further ones are left out.
        if (!facilities.IsLock(row.Key()))
            owned.push_back(&row);
        else if (!facilities.UnlockConditionsCheck(row.Key()))
            waiting.push_back(&row);
        else if (mode == Mode::Special)
            waiting.push_back(&row);  // nests don't wait for each other
        else if (!ready)
            ready = &row;
    }
    // By unlock level, then by key, so that rows of equal level keep a fixed order.
    const auto order = [](const DSFacilities* row) { return std::pair(row->UnlockLevel, row->Key()); };
    std::ranges::sort(owned, {}, order);
    std::ranges::sort(waiting, {}, order);
    // Put in after sorting, which would otherwise move it behind those with a lower level.
    if (ready) waiting.insert(waiting.begin(), ready);

    std::vector<FacilitiesSlotInfo> rows;
    for (const DSFacilities* row : owned) rows.push_back({FacilitiesSlotType::Unlocked, row->Key()});
    // The level is named once, before the first row above the player's. At level 5, waiting rows
    // for levels 3, 7 and 9 become: locked 3, the heading for 7, locked 7, locked 9.
    bool isLevelNamed = false;
    for (const DSFacilities* row : waiting) {
        if (!isLevelNamed && UserData::Level < row->UnlockLevel) {
            // Here the ID field holds a level and not a facility's key, so the type must be
            // checked before the field is used.
            rows.push_back({FacilitiesSlotType::NextRequired, row->UnlockLevel});
            isLevelNamed = true;
        }
        rows.push_back({FacilitiesSlotType::Locked, row->Key()});
    }
    return rows;
}

void UIFacilitiesUpgradePopup::LeadTo(const DSFacilities& facility) {
    // Changing the tab rebuilds m_facilities, so it has to happen before the search.
    if (IsListedIn(Mode::Special, facility)) SetMode(Mode::Special);
    const auto row = std::ranges::find_if(m_facilities, [&](const FacilitiesSlotInfo& each) {
        // Without the check of the type, a heading for level 7 would be taken for the facility
        // with key 7.
        return each.m_type != FacilitiesSlotType::NextRequired && each.m_id == facility.Key();
    });
    // A facility that Rows left out isn't found, and the list stays where it is.
    if (row != m_facilities.end()) m_loopListView->MoveTo(static_cast<int>(row - m_facilities.begin()));
}

// The one list stands where the tab has room for it.
void UIFacilitiesUpgradePopup::ListIn(std::string_view area, size_t count) {
    SceneObject* place = GetImage(area)->Owner();
    // Moved only when the area changes; both facility tabs share one.
    if (m_loopListView->Owner()->Parent() != place) m_loopListView->Owner()->SetParent(place, Keep::LocalPose);
    m_loopListView->SetCount(static_cast<int>(count), m_scroll);
}

void UIFacilitiesUpgradePopup::ShowSkills() {
    SetText("PopupDescText", Text(TeachText));
    m_skills.clear();
    for (const DSWhale_Level_Setting& limit : RowsOf<DSWhale_Level_Setting>(UserData::Level))
        m_skills.push_back(TableDataManager::GetData<DSWhale_Status>(limit.whaleStatusID));
    SetTextActive("EmptyText", m_skills.empty());

    const WhaleGrowth growth = UserData::UserWhaleStatus->Growth();
    const DSWhale_Level* price = growth.Price();
    // The button and the progress exclude each other: with a price the level can be bought,
    // without one the progress towards it is shown. With neither a price nor skills both stay
    // hidden.
    SetActive("Btn_LevelUp", price);
    SetActive("WhaleLevelInfo", !m_skills.empty() && !price);
    if (price) {
        GetButton("Btn_LevelUp")
            ->Need<PriceTag>()
            .Set(price->NextLevelRequiredItemID, price->NextLevelRequiredBaseValue);
    } else if (!m_skills.empty()) {
        GetImage("Progress")->SetFillAmount(growth.Share());
        SetText("WhaleLevelText", GameUtil::Format(Text(Words::WhaleLevel), UserData::Level));
        std::string next;  // behind the last level only the skills grow
        if (!growth.m_isLast)
            next = GameUtil::Format(Text(NextLevelText), UserData::Level + 1);
        else if (!growth.IsComplete())
            next = GameUtil::Format(Text(SkillsText), growth.m_levels - growth.m_least, growth.m_most - growth.m_least);
        SetText("NextLevelText", std::move(next));
        GetImage("WhaleLevelInfo")->Owner()->Need("Bar").SetActive(!growth.IsComplete());
        SetTextActive("MaxLevelInfo", growth.IsComplete());
    }
    ListIn("Whale", m_skills.size());
}

void UIFacilitiesUpgradePopup::ShowRise(SceneObject& button) {
    // The text appears at the button's point but belongs to the popup, so it doesn't depend on a
    // row that the list may reuse. The popup must be open for this; a button without the point
    // shows nothing.
    if (const SceneObject* point = button.Find("LevelUpPoint"))
        ResourceManager::SpawnEffect("Prefab/LevelUpText", point->Position(), 5,
                                     UIManager::Instance().GetUI<UIFacilitiesUpgradePopup>()->Owner());
}

// The island's show closes this screen before the reply gets here.
void UIFacilitiesUpgradePopup::OnLevelUp() {
    WebRequestAPI::LevelUp(WhileThere(this, &UIFacilitiesUpgradePopup::RefreshList));
}

SceneObject* UIFacilitiesUpgradePopup::OnGetListByIndex(int index) {
    // The index is within the vector of the current mode, because ListIn took the count from that
    // same vector.
    if (m_mode == Mode::Whale) {
        auto* skill = m_loopListView->NewItem<UIWhaleSkillUpgradeSlot>("UIWhaleSkillUpgradeSlot");
        skill->Set(*m_skills[static_cast<size_t>(index)]);
        return skill->Owner();
    }
    const auto [type, id] = m_facilities[static_cast<size_t>(index)];
    // type_identity_t keeps the last parameter out of deduction, so Value comes from the setter
    // alone. For a setter that takes const DSFacilities&, passing a row would otherwise deduce
    // plain DSFacilities as well, and the two would conflict.
    const auto fill = [this]<class Value>(std::string_view name, void (UIFacilitiesUpgradeSlot::*set)(Value),
                                          std::type_identity_t<Value> value) {
        auto* slot = m_loopListView->NewItem<UIFacilitiesUpgradeSlot>(name);
        (slot->*set)(value);
        return slot->Owner();
    };
    using Slot = UIFacilitiesUpgradeSlot;
    // Handled before the table is asked, since the ID is a level here.
    if (type == FacilitiesSlotType::NextRequired)
        return fill("UIFacilitiesRequiredLevelSlot", &Slot::SetRequiredLevel, id);
    const DSFacilities& row = *TableDataManager::GetData<DSFacilities>(id);
    const bool isSpecial = m_mode == Mode::Special;
    if (type == FacilitiesSlotType::Unlocked) {
        // Without a worker both tabs use the same slot; with one, each tab has its own.
        if (row.InitWorkerID == 0) return fill("UIFacilitiesUpgradeSlot", &Slot::SetFacilities, row);
        return fill(isSpecial ? "UISpecialFacilitiesAndWorkerUpgradeSlot" : "UIFacilitiesAndWorkerUpgradeSlot",
                    &Slot::SetFacilitiesAndWorker, row);
    }
    // Locked entries have two looks. One whose level and conditions are both met gets the slot for
    // the next to build; if either is missing, it gets the tab's locked slot. The special tab can
    // show several of the first kind, as Rows keeps them all there.
    if (UserData::Level >= row.UnlockLevel && UserData::UserFacilities->UnlockConditionsCheck(id))
        return fill("UIFacilitiesUpgradeNextUnlockSlot", &Slot::SetNextUnlockSlot, row);
    return fill(isSpecial ? "UISpecialFacilitiesUpgradeLockedSlot" : "UIFacilitiesUpgradeLockedSlot",
                &Slot::SetLockedSlot, row);
}
