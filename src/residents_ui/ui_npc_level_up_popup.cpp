/*
 * Shows one kind of helper with its model, level, bonus and costs, and lets the player get one
 * more or raise the level. OnShow takes the kind from the argument, has SetInfo draw the figures
 * and puts the model on the stage, which OnHide clears. SetInfo reads the player's data anew on
 * each call, so OnRefresh and the level-up routine simply call it again. Creating and levelling up
 * finish in callbacks, by which time the popup may have gone.
 */
#include "residents_ui/ui_npc_level_up_popup.h"

#include "actors/character_anim.h"
#include "actors/character_manager.h"
#include "actors/npc_base_model.h"
#include "actors/npc_bonus.h"
#include "actors/npc_requests.h"
#include "common/game_util.h"
#include "common/tables/inhabitant_rows.h"
#include "core/island.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/clip_player.h"
#include "hud/item_description.h"
#include "player/item_container.h"
#include "residents_ui/close_look.h"
#include "residents_ui/ui_npc_level_info_popup.h"
#include "residents_ui/ui_population_manager.h"
#include "ui/model_stage.h"
#include "ui/price_tag.h"
#include "ui/screen_lock.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UINpcLevelUpPopup);

UINpcLevelUpPopup::UIArgument UINpcLevelUpPopup::Sample() {
    return {.m_data = &TableDataManager::TableOf<DSNpc>().Rows().front()};
}

void UINpcLevelUpPopup::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UINpcLevelUpPopup::Hide>("Btn_Close");
    AddClickListener<&UINpcLevelUpPopup::OnCreateNPC>("Btn_Create");
    // A lambda, because OnLevelUp has two overloads and its bare address would be ambiguous as a
    // template argument.
    AddClickListener("Btn_LevelUp", "OnLevelUp", [this] { OnLevelUp(); });
    AddClickListener<&UINpcLevelUpPopup::OnView>("Btn_View");
    AddClickListener<&UINpcLevelUpPopup::OnInfo>("Btn_Info");
}

void UINpcLevelUpPopup::OnShow() {
    UIBase::OnShow();
    const auto argument = GetArgument<UIArgument>();
    m_data = argument ? argument->m_data : nullptr;
    if (!m_data) return;
    SetText("TitleText", Localization::GetText(m_data->Title_));
    SetText("DescText", Localization::GetText(m_data->Desc_));
    SetIcon("KindIcon", m_data->Icon);
    SetInfo(*m_data);
    const SceneObject* helper = m_stage->Show(m_data->Model);
    // Without a model, or without this component on it, m_model is null and the animations are
    // skipped.
    m_model = helper ? helper->Get<NpcBaseModel>() : nullptr;
    if (m_model) m_model->PlayAnimation(CharacterAnimationState::Idle, false);
}

void UINpcLevelUpPopup::OnRefresh() {
    if (m_data) SetInfo(*m_data);
}

void UINpcLevelUpPopup::OnHide() {
    UIBase::OnHide();
    m_stage->Clear();
}

void UINpcLevelUpPopup::SetInfo(const DSNpc& data) {
    const ItemContainer& items = *UserData::UserInventory;
    const NpcData* npc = UserData::UserNpc->Get(data.Key());
    const auto levels = RowsOf<DSNpc_Setting>(data.Type);
    // For a kind that the player doesn't have, the first level supplies the bonus and the level
    // cost; if the type has no level rows, the cost falls back to the Init values.
    const DSNpc_Setting* first = levels.empty() ? nullptr : &levels.front();

    const std::string bonus = BonusLines(npc ? npc->m_setting : first);
    SetActive("Capability", !bonus.empty());
    SetText("CapabilityText", bonus);

    const int32_t level = npc ? npc->m_level : 0;
    const int32_t levelItem = npc     ? npc->m_nextLevelRequiredItemID
                              : first ? first->NextLevelRequiredItemID
                                      : data.InitRequiredItemID;
    const int32_t levelPrice = npc     ? npc->m_nextLevelRequiredValue
                               : first ? first->NextLevelRequiredValue
                                       : data.InitRequiredValue;
    // One more helper has a price of its own, apart from the level's; the very first costs the
    // Init values.
    const int32_t item = npc ? npc->m_increaseCountRequiredItemID : data.InitRequiredItemID;
    const int32_t price = npc ? npc->m_increaseCountRequiredValue : data.InitRequiredValue;
    // A kind not yet owned has room. With a maximum of 3, a count of 2 has room and a count of 3
    // has none.
    const bool hasRoom = !npc || npc->m_count < npc->m_maxCount;
    // Complete takes both a full count and the top level. The last row is taken for the highest,
    // so the rows must come in rising order.
    const bool isComplete = npc && !hasRoom && !levels.empty() && level >= levels.back().Level;

    SetActive("LockIcon", !npc);
    SetActive("MaxLevel", isComplete);
    SetActive("Progress", !isComplete);
    SetActive("Required", npc != nullptr);
    SetActive("KindIcon", !npc);
    SetText("IncreaseCountRequiredItemCount", GameUtil::Format(Text(Words::Times), price));
    // When the next level names no item, the picture and text fall back to the item for one more
    // helper.
    const int32_t treat = levelItem != 0 ? levelItem : item;
    SetItemIcon("GrowthIcon", treat);
    SetText("GrowthText", isComplete ? "" : TreatDescription(treat));
    SetText("LevelText", level != 0 ? GameUtil::Format(Text(Words::Level), level) : "");
    SetText("NextLevelText", GameUtil::Format(Text(Words::Level), level + 1));
    ShowProgress(items.GetCount(levelItem), npc ? levelPrice : price, npc != nullptr, npc && npc->IsMaxLevel());

    GetButton("Btn_View")->Owner()->SetActive(npc != nullptr);
    // Places come before levels: with room only Btn_Create shows, when full only Btn_LevelUp, and
    // when complete neither.
    GetButton("Btn_Create")->Owner()->SetActive(hasRoom);
    GetButton("Btn_Create")->Need<PriceTag>().Set(item, price);
    GetButton("Btn_LevelUp")->Owner()->SetActive(!hasRoom && !isComplete);
    GetButton("Btn_LevelUp")->Need<PriceTag>().Set(levelItem, levelPrice);
    GetButton("Btn_LevelUp")->Need<PriceTag>().SetOpen(levelItem != 0);
}

void UINpcLevelUpPopup::ShowProgress(const BigInt& held, const BigInt& needed, bool isOwned, bool isComplete) {
    // If needed is 0, what is held is already enough, so the division below never meets a zero.
    // Holding 3 of 12 fills a quarter of the bar.
    const bool isEnough = isComplete || held >= needed;
    const float share = isEnough ? 1 : static_cast<float>(held.ToDouble() / needed.ToDouble());
    GetImage("ProgressBar")->SetFillAmount(share);
    SetText("CountText",
            isComplete ? Text(Words::Max) : GameUtil::Format(Text(Words::OutOf), held.ToString(), needed.ToString()));
    // A kind that the player doesn't have gets neither icon.
    SetActive("DisableIcon", isOwned && !isEnough);
    SetActive("EnableIcon", isOwned && isEnough);
}

void UINpcLevelUpPopup::OnCreateNPC() {
    // The popup may be gone when the answer comes, so it is held by Ref and checked before Hide.
    // The newcomer is introduced either way, as long as there is an island and it has a body.
    WebRequestAPI::CreateNPC(m_data->Key(), [self = Ref(this)](const std::string& key) {
        UIManager& screens = UIManager::Instance();
        screens.Hide<UIPopulationManager>();
        auto* newcomer = CharacterManager::Instance().Get<NpcBaseModel>(key);
        if (Island::Instance() && newcomer) CloseLook::Introduce(*newcomer);
        if (self) self->Hide();
    });
}

void UINpcLevelUpPopup::OnLevelUp() {
    // The routine starts in the callback and not on the click, because it draws the figures that
    // the request changes.
    WebRequestAPI::NPCLevelUp(m_data->Key(), WhileThere(this, [this] { StartRoutine(OnLevelUp(m_data)); }));
}

Routine UINpcLevelUpPopup::OnLevelUp(const DSNpc* data) {
    constexpr float JoySeconds = 1.2f;
    // Held through the wait of 1.2 seconds until the routine ends.
    const ScreenLock lock = ScreenLock::Take();
    m_animation->Play();
    if (m_model) m_model->PlayAnimation(CharacterAnimationState::Event1, true);
    // Fetches the player's data again, so the new level appears while the animation still plays.
    SetInfo(*data);
    co_await Seconds{JoySeconds};
    // The model may have been cleared from the stage during the wait, hence the second check.
    if (m_model) m_model->PlayAnimation(CharacterAnimationState::Idle, true);
}

void UINpcLevelUpPopup::OnView() {
    const NpcData* npc = UserData::UserNpc->Get(m_data->Key());
    // With no helper to look at, the popup stays open.
    if (!npc || npc->m_npcInfo.empty()) return;
    // The first helper stands for the whole kind. If it has no body, both screens still close,
    // only without the close look.
    auto* helper = CharacterManager::Instance().Get<NpcBaseModel>(npc->m_npcInfo.front().m_key);
    if (Island::Instance() && helper) CloseLook::At(*helper);
    Hide();
    UIManager::Instance().Hide<UIPopulationManager>();
}

void UINpcLevelUpPopup::OnInfo() { UIManager::Instance().ShowUI<UINpcLevelInfoPopup>({.m_npcID = m_data->Key()}); }
