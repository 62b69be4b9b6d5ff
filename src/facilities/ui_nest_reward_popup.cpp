/*
 * Fills a film offer with the texts, icon and possible presents of the nest named in the argument.
 * The presents take two lookups: each row of the reward group names a package, and the package's
 * first row gives item and amount. The caller's action is kept until the offer is earned.
 */
#include "facilities/ui_nest_reward_popup.h"

#include "common/tables/facility_rows.h"
#include "common/tables/item_rows.h"
#include "data/localization.h"
#include "hud/ui_item_slot.h"
#include "shop/ui_probability_notice_popup.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UINestRewardPopup);

UINestRewardPopup::UIArgument UINestRewardPopup::Sample() {
    // Takes the first row of the table, which therefore must not be empty.
    return {.m_nestID = TableDataManager::TableOf<DSNest_Reward>().Rows().front().Key()};
}

void UINestRewardPopup::OnCreate() {
    UIFilmOffer::OnCreate();
    AddClickListener<&UINestRewardPopup::Hide>("Btn_Close");
    AddClickListener<&UINestRewardPopup::OnProbability>("Btn_Probability");
}

void UINestRewardPopup::OnShow() {
    UIFilmOffer::OnShow();
    const auto argument = GetArgument<UIArgument>();
    const auto* nest = argument ? TableDataManager::GetData<DSNest_Reward>(argument->m_nestID) : nullptr;
    if (!nest) return;
    m_callback = argument->m_callback;
    SetText("TitleText", Localization::GetText(nest->Title_));
    SetText("DescText", Localization::GetText(nest->Desc_));
    SetIcon("NestIcon", nest->Icon);
    ShowPresents(nest->RandomRewardType);
}

void UINestRewardPopup::ShowPresents(const std::string& group) {
    const auto presents = RowsOf<DSRandomrewards>(group);
    for (size_t i = 0; i < m_presents.size(); ++i) {
        // Slots without a row are hidden: with 3 rows and 5 slots, slots 0 to 2 stay and 3 and 4
        // go.
        m_presents[i]->Owner()->SetActive(i < presents.size());
        if (i >= presents.size()) continue;
        const auto inside = RowsOf<DSPackage_Setting>(presents[i].PackageID);
        if (!inside.empty()) m_presents[i]->Set(inside.front().ItemID, BigInt::FromText(inside.front().Count));
    }
}

void UINestRewardPopup::OnProbability() {
    if (const auto nest = GetArgument<UIArgument>())
        UIProbabilityNoticePopup::Open(UIProbabilityNoticePopup::ProbabilityType::NestReward, nest->m_nestID);
}

void UINestRewardPopup::OnEarned() {
    // Hidden first, so that the action begins after the popup was told to close.
    Hide();
    if (m_callback) m_callback();
}
