/*
 * Lists what a random box or a nest reward can give, with the chance of each in percent. OnShow
 * finds the table row for the requested type and ID, Add turns its weighted rewards into finished
 * texts in m_datas, and the recycling list fetches its rows from there by index. So m_datas has to
 * be complete before the list is told its count.
 */
#include "shop/ui_probability_notice_popup.h"

#include "common/big_int.h"
#include "common/game_util.h"
#include "common/tables/facility_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/interface/recycling_list.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIProbabilityNoticePopup);
REGISTER_COMPONENT(UIProbabilityNoticeSlot);

namespace {
// In percent with at most four decimals, of the seven digits that a share has; an exact half goes to the even one.
std::string ChanceText(int32_t weight, int32_t total) {
    const float share = static_cast<float>(weight) / static_cast<float>(total) * 100;
    const std::string digits = fmt::format("{:.6e}", share);  // "3.333333e+01"
    // Joins the seven digits into a whole number, and the exponent is read from position 9. These
    // fixed positions need a weight that isn't negative and a total above 0.
    int64_t parts = std::stoll(digits.substr(0, 1) + digits.substr(2, 6));
    int64_t unit = 1;  // of these parts in a ten-thousandth
    // For 1 of 8 the share is 12.5, so parts is 1250000 and the exponent 1; one step makes unit
    // 10, which leaves 125000 ten-thousandths. The limit on unit only cuts off shares so small
    // that they round to 0 anyway.
    for (int exponent = std::stoi(digits.substr(9)); exponent < 2 && unit < 100'000'000; ++exponent) unit *= 10;
    const int64_t rest = parts % unit;
    parts /= unit;
    // 312 and a half stays 312, while 937 and a half becomes 938.
    if (2 * rest > unit || (2 * rest == unit && parts % 2 != 0)) ++parts;
    std::string text = fmt::format("{}.{:04}", parts / 10000, parts % 10000);
    // The four decimals are always written, so the trimming stops at the point at the latest:
    // "100.0000" becomes "100." and then "100", keeping its own zeros.
    text.erase(text.find_last_not_of('0') + 1);
    if (text.ends_with('.')) text.pop_back();
    return GameUtil::Format(Text(Words::Percent), text);
}
}  // namespace

UIProbabilityNoticePopup::UIArgument UIProbabilityNoticePopup::Sample() { return {.m_id = 200001}; }

void UIProbabilityNoticePopup::Open(ProbabilityType type, int32_t id) {
    UIManager::Instance().ShowUI<UIProbabilityNoticePopup>({.m_type = type, .m_id = id});
}

void UIProbabilityNoticePopup::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIProbabilityNoticePopup::Hide>("Btn_Close");
    m_loopListView->Begin(0, [this](int index) { return OnGetItemByIndex(*m_loopListView, index); });
}

void UIProbabilityNoticePopup::OnShow() {
    UIBase::OnShow();
    // Emptied first, so a missing argument or an unknown ID gives an empty list and not the rows
    // of the last notice.
    m_datas.clear();
    const auto notice = GetArgument<UIArgument>();
    const auto show = [this](const auto* whose) {
        if (!whose) return;
        SetText("NameText", Localization::GetText(whose->Title_));
        Add(whose->RandomRewardType);
    };
    if (notice && notice->m_type == ProbabilityType::ShopRandomBox)
        show(TableDataManager::GetData<DSProducts_Randombox>(notice->m_id));
    if (notice && notice->m_type == ProbabilityType::NestReward)
        show(TableDataManager::GetData<DSNest_Reward>(notice->m_id));
    m_loopListView->SetCount(static_cast<int>(m_datas.size()));
}

// What can't be shown counts all the same, since it is drawn.
void UIProbabilityNoticePopup::Add(const std::string& rewardType) {
    const auto rewards = RowsOf<DSRandomrewards>(rewardType);
    int32_t total = 0;
    // The total is summed before any reward is skipped. With weights 1 and 3, where the second has
    // an empty package, the first still shows 25 percent and not 100.
    for (const DSRandomrewards& reward : rewards) total += reward.Weight;
    for (const DSRandomrewards& reward : rewards) {
        const auto inside = RowsOf<DSPackage_Setting>(reward.PackageID);
        if (inside.empty()) continue;
        // A package is represented by its first row alone.
        const DSPackage_Setting& first = inside.front();
        m_datas.push_back({first.ItemID, GameUtil::BigInteger::GetUnit(BigInt::FromText(first.Count)),
                           ChanceText(reward.Weight, total), reward.Bold == 1});
    }
}

SceneObject* UIProbabilityNoticePopup::OnGetItemByIndex(RecyclingList& listView, int32_t index) const {
    if (index < 0 || index >= std::ssize(m_datas)) return nullptr;
    const SlotInfo& info = m_datas[static_cast<size_t>(index)];
    auto* row = listView.NewItem<UIProbabilityNoticeSlot>("UIProbabilityNoticeSlot");
    row->Set(info.m_itemID, info.m_value, info.m_bold, info.m_probability);
    return row->Owner();
}

void UIProbabilityNoticePopup::Hide() {
    UIBase::Hide();
    // Comes last, so nothing here touches the screen after it has been given up.
    UIManager::Instance().Clear<UIProbabilityNoticePopup>();
}

void UIProbabilityNoticeSlot::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener<&UIProbabilityNoticeSlot::OnTooltip>("Tooltip");
}

void UIProbabilityNoticeSlot::Set(int32_t itemID, const std::string& value, bool bold, const std::string& probability) {
    constexpr int32_t NameAndCountText = 76;
    // Replaced on each call, because a recycled row may have shown another item and the tooltip
    // reads this pointer.
    m_item = TableDataManager::GetData<DSItem>(itemID);
    SetItemIcon("ItemIcon", itemID);
    if (m_item)
        SetText("ItemNameText", GameUtil::Format(Text(NameAndCountText), Localization::GetText(m_item->Title_), value));
    SetText("ProbabilityValueText", probability);
    SetActive("Bold", bold);
}

void UIProbabilityNoticeSlot::OnTooltip() { UIManager::Instance().ShowItemTooltip(m_item); }
