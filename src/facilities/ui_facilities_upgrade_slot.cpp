/*
 * Fills one row of the upgrade list and carries out what its buttons ask for. The setters for a
 * row that shows prices hand their drawing to DrawWith, which runs it at once and keeps it, so
 * that Redraw can repeat it with the data of that moment. SetBase stores the facility key, and the
 * button handlers read it when they are pressed, so a row has to be filled before it can be used.
 * Levels, grades and workers are bought through FacilitiesLogic, and their effects follow only if
 * it reports success; building goes out as a web request instead.
 */
#include "facilities/ui_facilities_upgrade_slot.h"

#include "common/game_util.h"
#include "common/tables/facility_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/island.h"
#include "data/localization.h"
#include "data/words.h"
#include "economy/facilities_logic.h"
#include "economy/facility_requests.h"
#include "facilities/facilities_base.h"
#include "facilities/level_up_show.h"
#include "facilities/ui_facilities_upgrade_popup.h"
#include "hud/ui_footer.h"
#include "player/facilities_container.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "shop/ui_not_enough_item_popup.h"
#include "shop/ui_probability_notice_popup.h"
#include "ui/pressed_button_component.h"
#include "ui/price_tag.h"
#include "ui/screen_lock.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIFacilitiesUpgradeSlot);

namespace {
using GameUtil::BigInteger;

// The list makes way for whoever goes to get some.
void OnNotEnough(UINotEnoughItemPopup::Type type) {
    UINotEnoughItemPopup::Open(type, [] { UIManager::Instance().Hide<class UIFacilitiesUpgradePopup>(); });
}

constexpr int32_t WhaleNeededText = 607;

std::string Level(int32_t level) { return GameUtil::Format(Text(Words::Level), level); }

// In a second, of whatever currency it makes.
BigInt RateOf(const FacilitiesData& record) {
    using Cost = ItemContainer::CostType;
    // The first currency whose item matches what the facility makes decides the rate, and the rest
    // aren't asked.
    for (const Cost cost :
         {Cost::Water, Cost::Gold, Cost::Stone, Cost::Heart, Cost::ShellFish, Cost::AdvertisementPoint})
        if (UserData::UserInventory->GetCostItemID(cost) == record.Data->ManufacturingItemID)
            return record.RegenPerCost(cost);
    // An item that is none of these currencies has no rate, so DrawBase would write an amount of
    // zero for it.
    return 0;
}

// Until the request is over, however it ends; the list is gone by then.
Routine LockDuring(WebTask task) {
    // The lock is a local of the coroutine, so it is held across the wait and let go when the
    // routine ends.
    const ScreenLock lock = ScreenLock::Take();
    co_await Until([task] { return task.IsOver(); });
}
}  // namespace

void UIFacilitiesUpgradeSlot::OnCreate() {
    UIComponent::OnCreate();
    const auto listen = [this](std::string_view button, std::function<void()> action) {
        // A template may lack any of these buttons, and a missing one is passed over, so that one
        // OnCreate serves them all.
        if (m_buttonList.HasComponent(button)) SetClickListener(button, std::move(action));
    };
    listen("Btn_FacilitiesCreate", [this] { OnFacilitiesCreate(); });
    // The key is read at the click, not now: it is still 0 here, and a row that is filled again
    // needs no new listener.
    listen("Btn_FacilitiesLevelUp", [this] { OnFacilitiesLevelUp(m_facilitiesKey); });
    listen("Btn_FacilitiesGradeUp", [this] { OnFacilitiesGradeUp(); });
    listen("Btn_WorkerLevelUp", [this] { OnWorkerLevelUp(); });
    listen("Btn_NotEnoughHeart", [] { OnNotEnough(UINotEnoughItemPopup::Type::Heart); });
    listen("Btn_NotEnoughGold", [] { OnNotEnough(UINotEnoughItemPopup::Type::Gold); });
    listen("Btn_Probability", [this] {
        UIProbabilityNoticePopup::Open(UIProbabilityNoticePopup::ProbabilityType::NestReward, m_facilitiesKey);
    });
    // Only templates with this button get past here, so whatever all rows need has to stand above.
    if (!m_buttonList.HasComponent("Btn_FacilitiesLevelUp")) return;
    m_pressedButton = GetButton("Btn_FacilitiesLevelUp")->Owner()->GetOrAdd<PressedButtonComponent>();
    m_pressedButton->SetPressedCallback([this] { OnHeld(); });
}

void UIFacilitiesUpgradeSlot::Write(std::string_view text, std::string words) {
    if (m_textList.HasComponent(text)) SetText(text, std::move(words));
}
void UIFacilitiesUpgradeSlot::Picture(std::string_view image, const Sprite* sprite) {
    if (m_imageList.HasComponent(image)) GetImage(image)->SetSprite(sprite);
}
// Looks among the scene objects below the row, not in the text, image or button lists, so it can
// also switch parts that are in none of them.
void UIFacilitiesUpgradeSlot::Show(std::string_view part, bool shown) {
    if (SceneObject* found = Owner()->Find(part)) found->SetActive(shown);
}

// Previews what a capability would add. The icon of the product appears only if the gain is one in
// production, and title and text vanish together if there is nothing to tell. Both icon names are
// tried, as a template may have either.
void UIFacilitiesUpgradeSlot::ShowGain(const FacilitiesData& record, int32_t capabilityID, int32_t value) {
    std::string gain = record.NextGainText(capabilityID, value);
    const bool isMade = record.GetNextGain(capabilityID, value) != 0;
    for (const char* icon : {"ManufacturingIcon", "ManufacturingIBaseIcon"})
        Picture(icon, isMade ? GetItemIcon(record.Data->ManufacturingItemID) : nullptr);
    // Both checks have to come before the text is moved away below.
    Show("FacilitiesAbilityTitleText", !gain.empty());
    Show("FacilitiesAbilityText", !gain.empty());
    Write("FacilitiesAbilityText", std::move(gain));
}

PriceTag& UIFacilitiesUpgradeSlot::Price(std::string_view button) const { return GetButton(button)->Need<PriceTag>(); }

// Replaces whatever the row drew before. The callers capture their table row by reference, so that
// row has to outlive the slot's use of it.
void UIFacilitiesUpgradeSlot::DrawWith(std::function<void()> draw) {
    m_draw = std::move(draw);
    m_draw();
}

// Rows that were never given a drawing have nothing to repeat and stay as they are.
void UIFacilitiesUpgradeSlot::Redraw() {
    if (m_draw) m_draw();
}

void UIFacilitiesUpgradeSlot::SetBase(const DSFacilities& row) {
    m_facilitiesKey = row.Key();
    Picture("FacilitiesIcon", GetSprite(row.Icon));
    Write("FacilitiesText", Localization::GetText(row.Title_));
}

void UIFacilitiesUpgradeSlot::SetRequiredLevel(int32_t level) {
    SetText("RequiredLevel", GameUtil::Format(Text(WhaleNeededText), level));
}

void UIFacilitiesUpgradeSlot::SetLockedSlot(const DSFacilities& row) {
    SetBase(row);
    std::string waitsFor;
    // The unlock conditions come first, and the level of the whale is named only once they are
    // met. With them met, a whale at level 4 and an UnlockLevel of 6, the text asks for 6; at
    // level 6 it is empty.
    if (!UserData::UserFacilities->UnlockConditionsCheck(row.Key()))
        waitsFor = Localization::GetText(row.UnlockDesc_);
    else if (UserData::Level < row.UnlockLevel)
        waitsFor = GameUtil::Format(Text(WhaleNeededText), row.UnlockLevel);
    SetText("UnlockedText", waitsFor);
}

void UIFacilitiesUpgradeSlot::SetNextUnlockSlot(const DSFacilities& row) {
    DrawWith([this, &row] {
        SetBase(row);
        // The table keeps this amount as text, so it is parsed into a BigInt before it can be
        // compared and shortened.
        const BigInt makes = BigInt::FromText(row.ManufacturingCount);
        Picture("ManufacturingIcon", GetItemIcon(row.ManufacturingItemID));
        Show("FacilitiesAbilityText", makes > 0);
        Write("FacilitiesAbilityText", "+" + BigInteger::GetUnit(makes));
        Price("Btn_FacilitiesCreate").Set(row.InitRequiredItemID, FacilitiesLogic::GetCreateCost(row));
    });
}

void UIFacilitiesUpgradeSlot::SetFacilities(const DSFacilities& row) {
    DrawWith([this, &row] {
        // The record is looked up in each drawing and not captured, so a Redraw shows the present
        // level. Without a record the row is left untouched.
        if (const FacilitiesData* record = UserData::UserFacilities->Get(row.Key())) DrawFacilities(row, *record);
    });
}

void UIFacilitiesUpgradeSlot::SetFacilitiesAndWorker(const DSFacilities& row) {
    DrawWith([this, &row] {
        const FacilitiesData* record = UserData::UserFacilities->Get(row.Key());
        if (!record) return;
        // DrawFacilities writes a gain only if a grade is due or a next level has a price. Cleared
        // first, the text of an earlier drawing can't remain when neither holds.
        Write("FacilitiesAbilityText", "");
        DrawFacilities(row, *record);
        if (record->Worker) SetWorker(*record, *record->Worker);
        DrawBase(row, *record);
    });
}

void UIFacilitiesUpgradeSlot::DrawFacilities(const DSFacilities& row, const FacilitiesData& record) {
    SetBase(row);
    // A due grade takes the place of the next level: its button replaces the other, and the gain
    // shown is that of the grade. Only the level button gets its price here.
    const bool isGradeDue = record.IsGradeDue();
    Write("FacilitiesLevelText", Level(record.Level));
    Show("Btn_FacilitiesGradeUp", isGradeDue);
    if (isGradeDue) {
        Show("Btn_FacilitiesLevelUp", false);
        ShowGain(record, row.GradeCapabilityID, row.GradeCapabilityValue);
    } else if (row.NextLevelRequiredItemID != 0) {
        Show("Btn_FacilitiesLevelUp", true);
        ShowGain(record, row.LevelCapabilityID, row.LevelCapabilityValue);
        Price("Btn_FacilitiesLevelUp").Set(row.NextLevelRequiredItemID, record.GetNextRequiredValue());
    }
}

void UIFacilitiesUpgradeSlot::DrawBase(const DSFacilities& row, const FacilitiesData& record) {
    Picture("FacilitiesBaseIcon", GetSprite(row.Icon));
    Write("FacilitiesBaseText", Localization::GetText(row.Title_));
    // A facility that makes nothing has no amount to show, and any earlier text is wiped.
    if (row.ManufacturingItemID == 0) return Write("FacilitiesBaseAbilityText", "");
    const int32_t cycle = record.ManufacturingTime();
    // The rate is per second, so it is multiplied by the cycle: 3 a second with a cycle of 20
    // reads as 60 every 20.
    Write("FacilitiesBaseAbilityText",
          GameUtil::Format(Text(Words::AmountEvery), BigInteger::GetUnit(RateOf(record) * cycle), cycle));
}

void UIFacilitiesUpgradeSlot::SetWorker(const FacilitiesData& record, const FacilitiesWorkerData& worker) {
    Picture("WorkerIcon", GetSprite(worker.Data->Icon));
    Write("WorkerText", Localization::GetText(worker.Data->Title_));
    Write("WorkerLevelText", Level(worker.Level));
    // Wiped before the return below, so that a worker at the highest level shows no gain left from
    // the level before.
    Write("WorkerAbilityText", "");
    Show("MaxLevel", worker.IsMaxLevel());
    Show("Btn_WorkerLevelUp", !worker.IsMaxLevel());
    if (worker.IsMaxLevel()) return;

    std::string gains;
    if (const DSFacilities_Worker_Setting* next = worker.NextSetting())
        for (size_t i = 0; i < next->CapabilityID.size(); ++i) {
            // Each capability gets its own line, and those without a gain are left out. The break
            // goes in front of all but the first, so gains of "A", "" and "B" make two lines with
            // no gap.
            const std::string gain = record.NextGainText(next->CapabilityID[i], next->CapabilityValue[i]);
            if (!gain.empty()) gains += (gains.empty() ? "" : "\n") + gain;
        }
    Write("WorkerAbilityText", gains);
    Price("Btn_WorkerLevelUp").Set(worker.Data->NextLevelRequiredItemID, worker.GetNextRequiredValue());
}

// Both a click and a held button end up here, and each call buys at most one level. Until the
// tutorial is completed the level is bought without any show.
void UIFacilitiesUpgradeSlot::OnFacilitiesLevelUp(int32_t id) {
    if (!FacilitiesLogic::OnUpgradeFacilities(id)) return;
    if (UserData::CompetedTutorial) {
        ShowLevelUp(*UserData::UserFacilities->Get(id));
        UIFacilitiesUpgradePopup::ShowRise(*GetButton("Btn_FacilitiesLevelUp")->Owner());
        UIFooter::ForgetUpgrade();
    }
}

// A level a time, up to the next grade.
void UIFacilitiesUpgradeSlot::OnHeld() {
    // Runs while the level button is held. It stops the holding once the record is missing, a
    // grade is due or the price can't be paid; the record is checked first because the other tests
    // rely on it.
    const FacilitiesData* record = UserData::UserFacilities->Get(m_facilitiesKey);
    if (record && !record->IsGradeDue() && Price("Btn_FacilitiesLevelUp").CanPay())
        OnFacilitiesLevelUp(record->Key);
    else
        m_pressedButton->OnFinished();
}

void UIFacilitiesUpgradeSlot::OnFacilitiesGradeUp() {
    if (!FacilitiesLogic::OnUpgradeFacilities(m_facilitiesKey)) return;
    UIFooter::ForgetUpgrade();
    // Asked after the upgrade, so it speaks of the new grade. A new part closes the list;
    // otherwise the list stays and the button shows the rise.
    if (UserData::UserFacilities->Get(m_facilitiesKey)->HasNewPart())
        UIManager::Instance().Hide<UIFacilitiesUpgradePopup>();
    else
        UIFacilitiesUpgradePopup::ShowRise(*GetButton("Btn_FacilitiesGradeUp")->Owner());
}

void UIFacilitiesUpgradeSlot::OnWorkerLevelUp() {
    if (!FacilitiesLogic::OnUpgradeWorker(m_facilitiesKey)) return;
    // No island is looked up before the tutorial is completed, and the house may be missing too.
    // Either way only its show is skipped: the level is already bought and the list still closes.
    Island* island = UserData::CompetedTutorial ? Island::Instance() : nullptr;
    if (FacilitiesBase* house = island ? island->GetFacilities(m_facilitiesKey) : nullptr) house->WorkerLevelUp();
    UIManager::Instance().Hide<UIFacilitiesUpgradePopup>();
}

void UIFacilitiesUpgradeSlot::OnFacilitiesCreate() {
    UIManager& screens = UIManager::Instance();
    // The routine is started on the UIManager and not on this row, as the list with the row in it
    // is hidden right after.
    screens.StartRoutine(LockDuring(WebRequestAPI::CreateFacilities(m_facilitiesKey)));
    screens.Hide<UIFacilitiesUpgradePopup>();
}
