/*
 * Does the work shared by the popups on one bowl: shows the price of its next enlargement, asks
 * the server for it, and empties the bowl. OnShow takes the bowl from the argument and leaves it
 * null without one. BowlName, ShowExpansion, IsEmpty and Clear read it unchecked, so a subclass
 * must check m_fishbowl first. A confirmed enlargement comes back through OnExpanded, which plays
 * the effects.
 */
#include "aquarium/ui_aquarium_bowl_popup.h"

#include "aquarium/aquarium_controller.h"
#include "aquarium/aquarium_prop_agent.h"
#include "aquarium/aquarium_requests.h"
#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "core/changes.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/scene_object.h"
#include "player/item_container.h"
#include "shop/ui_not_enough_item_popup.h"
#include "ui/button_event_listener.h"
#include "ui/game_notification_manager.h"
#include "ui/price_tag.h"
#include "ui/ui_manager.h"

void UIAquariumBowlPopup::OnShow() {
    UIBase::OnShow();
    const auto argument = GetArgument<BowlArgument>();
    m_fishbowl = argument ? argument->m_fishbowl : nullptr;
}

// Returns from the first pass of the loop; a player without bowls gets an argument with a null
// one.
UIAquariumBowlPopup::BowlArgument UIAquariumBowlPopup::FirstBowl() {
    for (AquariumData& bowl : UserData::UserAquarium->GetAll()) return {.m_fishbowl = &bowl};
    return {};
}

std::string UIAquariumBowlPopup::BowlName() const {
    const auto* item = TableDataManager::GetData<DSItem>(m_fishbowl->Key);
    return item ? Localization::GetText(item->Title_) : "";
}

// ---- Making it larger ---------------------------------------------------------------------------------------------

void UIAquariumBowlPopup::ShowExpansion() {
    SetText("BowlLevelText", GameUtil::Format(Text(Words::Level), m_fishbowl->Level));
    // No next setting means the largest size: Btn_Ok then takes the place of Btn_Increase.
    const DSAquarium_Setting* next = m_fishbowl->GetNextSetting();
    GetButton("Btn_Ok")->Owner()->SetActive(!next);
    GetButton("Btn_Increase")->Owner()->SetActive(next);
    if (!next) return;
    // Free needs both to be 0. No item but a value of 5 still counts as a price.
    const bool isFree = next->RequiredItemID == 0 && next->RequiredItemValue == 0;
    SetText("RequiredItemValueFree", isFree ? Text(Words::Free) : "");
    GetButton("Btn_Increase")->Need<PriceTag>().Set(next->RequiredItemID, next->RequiredItemValue);
}

void UIAquariumBowlPopup::OnAquariumExpansion() {
    if (!m_fishbowl) return;
    // The reply goes through the virtual OnExpanded, so a subclass can add to it.
    WebRequestAPI::AquariumExpansion(m_fishbowl->Key, WhileThere(this, &UIAquariumBowlPopup::OnExpanded));
}

void UIAquariumBowlPopup::OnExpanded() {
    constexpr int32_t RoomierText = 20040;
    constexpr float Seconds = 5, RestSeconds = 0.5f;
    // The first time is free: whoever taps again, as the reply took so long, doesn't mean the next price.
    GetButton("Btn_Increase")->Need<ButtonEventListener>().Rest(RestSeconds);
    ResourceManager::SpawnEffect("Prefab/LevelUpText", Owner()->Need("LevelUpPoint").Position(), Seconds, Owner());
    ResourceManager::SpawnEffect("Prefab/UIEffect_Particle", GetImage("Dummy")->Owner()->Position(), m_sparkleSeconds,
                                 Owner());
    SoundManager::Instance().PlaySFX("Sound/FX/SD_BG_etc1");
    GameNotificationManager::Toast(Text(RoomierText));
}

void UIAquariumBowlPopup::OnNotEnough() {
    UINotEnoughItemPopup::Open(UINotEnoughItemPopup::Type::Stone, WhileThere(this, &UIAquariumBowlPopup::Hide));
}

// ---- Emptying it --------------------------------------------------------------------------------------------------

bool UIAquariumBowlPopup::IsEmpty() const {
    return m_fishbowl->m_deco.m_datas.empty() && m_fishbowl->m_pet.m_datas.empty();
}

void UIAquariumBowlPopup::Clear() {
    m_fishbowl->m_deco.m_datas.clear();
    m_fishbowl->m_pet.m_datas.clear();
    // Noted after both maps are empty, so whoever reacts to it finds the new state.
    Changes::Note(Change::Aquarium);
    const AquariumController* scene = AquariumController::Instance();
    // Models are taken out just when the scene shows this same bowl; another one on show keeps its
    // own.
    if (scene && scene->m_propAgent && scene->m_fishbowl.Get() == m_fishbowl.Get()) scene->m_propAgent->Clear();
}
