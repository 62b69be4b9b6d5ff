#include "facilities/ui_facilities_reward_slot.h"

#include "common/game_util.h"
#include "common/tables/facility_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "engine/clone.h"
#include "player/item_container.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIFacilitiesRewardSlot);

void UIFacilitiesRewardSlot::OnCreate() {
    UIComponent::OnCreate();
    SetClickListener("Icon", [this] {
        if (m_item) UIManager::Instance().ShowItemTooltip(m_item);
    });
}

void UIFacilitiesRewardSlot::Show(const Sprite* icon, std::string text) {
    m_item = nullptr;
    if (m_imageList.HasComponent("TypeIcon")) SetActive("TypeIcon", false);
    GetImage("Icon")->SetSprite(icon);
    GetImage("Icon")->SetColor(glm::vec4(1));
    SetText("CountText", std::move(text));
}

void UIFacilitiesRewardSlot::SetItem(int32_t itemID, const std::string& count) {
    Show(GetItemIcon(itemID), "x" + count);
    m_item = TableDataManager::GetData<DSItem>(itemID);
    if (!m_item) return;
    GetImage("Icon")->SetColor(ItemData::GetIconColor(*m_item));
    if (const Sprite* type = m_imageList.HasComponent("TypeIcon") ? GetItemType(itemID) : nullptr) {
        GetImage("TypeIcon")->SetSprite(type);
        SetActive("TypeIcon", true);
    }
}

void UIFacilitiesRewardSlot::SetWorker(int32_t workerID) {
    const auto* worker = TableDataManager::GetData<DSFacilities_Worker>(workerID);
    Show(worker ? GetSprite(worker->Icon) : nullptr, Text(6));
}

void UIFacilitiesRewardSlot::SetIncresePopulation(int32_t count) {
    Show(GetSprite("Icon/Character/icon_character_population"), "+" + std::to_string(count));
}

void UIFacilitiesRewardSlot::ShowAll(const DSFacilities& row, UIFacilitiesRewardSlot& first,
                                     std::vector<Ref<UIFacilitiesRewardSlot>>& slots) {
    first.Owner()->SetActive(false);
    for (const auto& slot : slots) slot->Owner()->SetActive(false);
    size_t used = 0;
    const auto next = [&]() -> UIFacilitiesRewardSlot& {
        if (used == slots.size())
            slots.emplace_back(Clone(*first.Owner(), first.Owner()->Parent())->Get<UIFacilitiesRewardSlot>());
        UIFacilitiesRewardSlot& slot = *slots[used++];
        slot.Owner()->SetActive(true);
        return slot;
    };
    for (const DSPackage_Setting& gift : TableDataManager::TableOf<DSPackage_Setting>().Find(row.InitRewardPackageID))
        next().SetItem(gift.ItemID, GameUtil::BigInteger::GetUnit(BigInt::FromText(gift.Count)));
    if (row.InitWorkerID != 0) next().SetWorker(row.InitWorkerID);
    if (row.IncresePopulation != 0) next().SetIncresePopulation(row.IncresePopulation);
}
