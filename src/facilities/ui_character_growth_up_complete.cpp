/*
 * Fills the announcement of a grown inhabitant from the argument it is shown with: picture,
 * colour, a sentence with the nickname, and the presents of a package. OnCreate only wires the
 * button that hides it, while OnShow fills it anew each time. An unknown character or skin leaves
 * out just its own picture.
 */
#include "facilities/ui_character_growth_up_complete.h"

#include "common/game_util.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "engine/scene_object.h"
#include "ui/screen_samples.h"

REGISTER_COMPONENT(UICharacterGrowthUpCompleteSlot);
REGISTER_SCREEN(UICharacterGrowthUpComplete);

namespace {
constexpr int32_t GrownUpText = 922;
}

void UICharacterGrowthUpCompleteSlot::SetItem(int32_t itemID, const std::string& count) {
    SetItemIcon("Icon", itemID);
    SetText("CountText", GameUtil::Format("x{0}", count));
}

UICharacterGrowthUpComplete::UIArgument UICharacterGrowthUpComplete::Sample() {
    return {.m_characterID = 1001, .m_skinID = 2111005, .m_nickname = "Marshmallowy", .m_packageID = 9106};
}

void UICharacterGrowthUpComplete::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UICharacterGrowthUpComplete::Hide>("Btn_Ok");
}

void UICharacterGrowthUpComplete::OnShow() {
    UIBase::OnShow();
    const auto news = GetArgument<UIArgument>();
    if (!news) return;
    if (const auto* row = TableDataManager::GetData<DSCharacter>(news->m_characterID))
        SetIcon("CharacterIcon", row->Icon);
    // The picture is of their whole kind; they may wear another colour.
    const auto* color = RowOf<DSItem>(news->m_skinID);
    // Set both ways, so that a colour hidden for one inhabitant comes back for the next.
    SetActive("ColorPlace", color != nullptr);
    if (color) SetItemIcon("Color", color->Key());
    SetText("DescText", GameUtil::Format(Text(GrownUpText), news->m_nickname));
    SetRewards(news->m_packageID);
}

void UICharacterGrowthUpComplete::SetRewards(int32_t packageID) {
    m_rewardSlots.Begin(*m_rewardPrefab);
    // Counts are stored as text and go through BigInt, so they aren't bound to the range of an
    // int; GetUnit makes the text that SetItem puts behind an "x".
    for (const DSPackage_Setting& present : RowsOf<DSPackage_Setting>(packageID))
        m_rewardSlots.Next().SetItem(present.ItemID, GameUtil::BigInteger::GetUnit(BigInt::FromText(present.Count)));
}
