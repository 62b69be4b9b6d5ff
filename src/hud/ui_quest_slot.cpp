/*
 * Fills one row of the quest list and answers its buttons. A quest in progress offers
 * Btn_Navigation until its goal is reached, then Btn_Complete. Completing sends a request and then
 * starts the collecting effect at the reward's icon. Navigating closes the list and leads to where
 * the goal can be worked on: a camera point, a screen, a shop tab or the list of facilities. As
 * slots are recycled, each filling must set whatever an earlier quest may have left behind,
 * listeners included.
 */
#include "hud/ui_quest_slot.h"

#include "bubbles/floating_ui.h"
#include "common/game_util.h"
#include "common/tables/facility_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/whale_rows.h"
#include "core/camera_manager.h"
#include "core/island.h"
#include "core/scene_controller.h"
#include "data/localization.h"
#include "economy/facilities_logic.h"
#include "economy/quest_manager.h"
#include "economy/quest_requests.h"
#include "hud/massive_collecting_item_ui.h"
#include "hud/ui_footer_facilities_upgrade.h"
#include "hud/ui_quest.h"
#include "net/server_sync_time.h"
#include "player/facilities_container.h"
#include "player/play_gift_container.h"
#include "player/quest_container.h"
#include "player/user_data.h"
#include "player/user_duration.h"
#include "residents_ui/ui_population_manager.h"
#include "shop/ui_shop.h"
#include "ui/game_notification_manager.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIQuestSlot);

void UIQuestSlot::SetQuestName(int32_t key) {
    const auto* row = TableDataManager::GetData<DSWhale_Questlist>(key);
    // If either row is missing, the name stays empty and the icon gets item 0.
    const auto* goal = row ? TableDataManager::GetData<DSWhale_Quest>(row->QuestID) : nullptr;
    SetText("NameText", goal ? GameUtil::Format(Localization::GetText(goal->Title_), row->Value) : "");
    SetItemIcon("RewardIcon", row ? row->RewardItemID : 0);
}

void UIQuestSlot::SetDoingQuest(int32_t key) {
    SetQuestName(key);
    // The key must belong to a quest in the container, as those from UIQuest::Rows do. The button
    // handlers run later, when it may be gone, and so check for null.
    const QuestData& quest = *UserData::UserQuest->Get(key);
    const bool isReached = quest.IsComplete();
    // The casts keep the fraction: 3 of 10 gives 0.3, where whole numbers would give 0.
    GetImage("ProgressBar")->SetFillAmount(static_cast<float>(quest.Count) / static_cast<float>(quest.Data->Value));
    SetActive("Reached", isReached);
    SetText("ProgressText", fmt::format("{}/{}", quest.Count, quest.Data->Value));
    SetText("RewardText", GameUtil::InThousands(quest.Data->RewardItemCount));
    GetButton("Btn_Complete")->Owner()->SetActive(isReached);
    // OnComplete may have switched the button off when this slot held another quest.
    GetButton("Btn_Complete")->SetInteractable(isReached);
    GetButton("Btn_Navigation")->Owner()->SetActive(!isReached);
    SetClickListener("Btn_Complete", [this, key] { OnComplete(key); });
    SetClickListener("Btn_Navigation", [key] { OnNavigation(key); });
}

void UIQuestSlot::SetLockedSlot(int32_t index) {
    constexpr int32_t OpensAtText = 206;
    const int32_t first = GameSetting::Int("FirstSlotIncreaseLevel");
    // The index counts the locked places before this one. With levels 10 and 20, a player at level
    // 5 sees 10 and 20; at level 12 the first place is open, so index 0 shows 20.
    const bool isFirst = index == 0 && UserData::Level < first;
    SetText("UnlockText",
            GameUtil::Format(Text(OpensAtText), isFirst ? first : GameSetting::Int("SecondSlotIncreaseLevel")));
}

void UIQuestSlot::OnComplete(int32_t key) {
    const QuestData* quest = UserData::UserQuest->Get(key);
    // The quest may have changed since the row was drawn; refreshing the screen brings the row up
    // to date.
    if (!quest || !quest->IsClaimable()) return UIManager::Instance().Refresh<UIQuest>();
    // Keeps a second tap from sending the request again while the first is under way.
    GetButton("Btn_Complete")->SetInteractable(false);
    // Item and place are read now and copied into the callback, because by then the slot may show
    // another quest.
    const int32_t reward = quest->Data->RewardItemID;
    const glm::vec3 place = GetImage("RewardIcon")->Owner()->Position();
    WebRequestAPI::CompleteQuest(key, [reward, place] { MassiveCollectingItemUI::Action(reward, place, 1); }, {});
}

void UIQuestSlot::OnNavigation(int32_t key) {
    // The list goes first, so that it doesn't cover the place or screen the player is led to.
    UIManager::Instance().Hide<UIQuest>();
    if (const QuestData* quest = UserData::UserQuest->Get(key)) LeadTo(*quest);
}

namespace {
void MoveCameraTo(std::string_view point) {
    Island* island = Island::Instance();
    // Without an island, or while it doesn't free the view, the camera stays where it is; the same
    // goes for a point the island doesn't have.
    if (!island || !island->FreesView()) return;
    if (SceneObject* view = island->View(point)) CameraManager::Instance().Init(view, GameCamera3D::Mode::Local);
}

bool HasSite(std::string_view kind) {
    return std::ranges::any_of(TableDataManager::TableOf<DSFacilities>(), [kind](const DSFacilities& each) {
        return GameUtil::IsSameWord(each.Type, kind) && UserData::UserFacilities->UnlockConditionsCheck(each.Key());
    });
}

// Whose level the wish is about, or that of who works there; the first one if it is any.
void ShowInList(QuestData::QuestType wish) {
    // There is no early exit, so the last match counts. Without a match 0 is passed on.
    int32_t wanted = 0;
    for (const DSFacilities& each : TableDataManager::TableOf<DSFacilities>())
        if (wish == QuestManager::LevelQuest(each.Type) || wish == QuestManager::WorkerLevelQuest(each.Type))
            wanted = each.Key();
    UIManager::Instance().ShowUI("UIFacilitiesUpgradePopup", UpgradeListArgument{.m_facilitiesID = wanted});
}
}  // namespace

void UIQuestSlot::LeadTo(const QuestData& quest) {
    using enum QuestData::QuestType;
    using Shop = UIShop::DisplayType;
    // May be null, so the cases that use it check it first; MoveCameraTo does its own check.
    Island* island = Island::Instance();
    const FacilitiesContainer& houses = *UserData::UserFacilities;
    // Says what is missing, if anything is.
    const auto isPossible = [&quest](bool possible) {
        const std::string missing = possible ? "" : quest.NavigationErrorMessage();
        if (!missing.empty()) GameNotificationManager::Toast(missing);
        return possible;
    };
    switch (quest.m_questType) {
    case FountainShow:
        isPossible(FacilitiesLogic::HasPossibleFountainShow());
        return MoveCameraTo("NavFountainshowCameraPosition");
    case GroupPhotosynthesis:
        // Without the square there is no place to show, so the list opens at the facility whose
        // level quest this is.
        if (!houses.HasType("PhotosynthesisSquare")) return ShowInList(PhotosynthesisSquareLevelUp);
        // Possible once the cycle has passed since the last one; if it hasn't, the message appears
        // and the camera moves all the same.
        isPossible(
            HavePassed(GameSetting::Int("GroupPhotosynthesisCycle"), UserData::UserDuration->m_groupPhotosynthesis));
        return MoveCameraTo("NavGroupphotosynthesisCameraPosition");
    case CameraQuest:  // it may be due, and nobody free to ask for it
        // A missing island or camera button counts as not possible, so both exist when the click
        // is passed on.
        if (isPossible(UserData::UserQuest->IsCameraQuestDue() && island && island->m_cameraUI))
            island->m_cameraUI->OnClick();
        return;
    case PlayGift:
        if (isPossible(UserData::UserPlayGift->HasArrived())) MoveCameraTo("InitCameraPosition");
        return;
    case FoodCraft:
        // Only a missing restaurant brings up the message; without an island nothing happens.
        if (isPossible(houses.HasType("Restaurant")) && island) island->OnFoodCraftFocusIn();
        return;
    case FoodStuffSell:
        if (isPossible(houses.HasType("Restaurant"))) UIManager::Instance().ShowUI("UIWhaleFoodStuff");
        return;
    case RotationProductBuy:
        if (isPossible(houses.HasType("Store")) && island) island->OnRotationShopFocusIn();
        return;
    case CreateChild:
        UIManager::Instance().ShowUI("UIPopulationManager");
        return;
    case CreatePets:
        // The same screen as for children, switched to the Npc tab.
        UIManager::Instance().ShowUI<UIPopulationManager>()->SetItems(UIPopulationManager::TabType::Npc);
        return;
    case UnlockParts:
        UIManager::Instance().ShowUI("UICharacterBookMarkPopup");
        return;
    case FoodQuestDone:
        SceneController::Landscape();
        return;
    case TicketRedemption:
        return UIShop::Open(Shop::Ticket, 1);
    case OpenShopRamdombox:
        return UIShop::Open(Shop::RandomBox, 1);
    case OpenShopRamdomboxPets:
        return UIShop::Open(Shop::RandomBox, 0);
    case CreateHatchery:  // as long as nothing can be built there, the place lies empty
        isPossible(HasSite("Hatchery"));
        return MoveCameraTo("NavHatcheryCameraPosition");
    case CreateNursery:
        isPossible(HasSite("Nursery"));
        return MoveCameraTo("NavNurseryCameraPosition");
    case GlowthUpChild:
        return MoveCameraTo("NavNurseryCameraPosition");
    case CreateStore:
        // Unlike the hatchery and the nursery above, the camera moves only once the building
        // stands.
        if (isPossible(houses.HasType("Store"))) MoveCameraTo("NavStoreCameraPosition");
        return;
    case CreatePhotosynthesisSquare:
        if (isPossible(houses.HasType("PhotosynthesisSquare"))) MoveCameraTo("NavPhotosynthesisSquareCameraPosition");
        return;
    case CreateRestaurant:
        if (isPossible(houses.HasType("Restaurant"))) MoveCameraTo("NavPhotosynthesisSquareCameraPosition");
        return;
    case WhaleLevel:
        return UIFooterFacilitiesUpgrade::OnOpenWhale();
    // These have no place of their own, so the view returns to the initial position.
    case None:
    case Harvesting:
    case WhaleEmotion:
        return MoveCameraTo("InitCameraPosition");
    default:  // levels of facilities, and of those who work there
        // A quest type without a case of its own also ends here; if no facility matches it, the
        // list opens with 0.
        ShowInList(quest.m_questType);
    }
}
