/*
 * Moves the world camera to residents, children, travellers, workers, statues and the inside of
 * facilities, and hides header, footer and bubbles meanwhile. Most ways in refuse when the camera
 * is taken, then aim it, clear the line of sight with KeepInSight and show a screen whose argument
 * says whom it is about. OnResetCamera is the common way back; looks inside a facility wrap it in
 * the function that OnLookInside returns, since they have more to restore. The last part starts
 * the landmark's expansion show and picks a resident to recommend.
 */
#include "actors/character_ai.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/character_ui.h"
#include "actors/child_model.h"
#include "actors/npc_base_model.h"
#include "actors/special_base_model.h"
#include "common/account/guide_field.h"
#include "common/game_util.h"
#include "common/tables/game_define.h"
#include "common/tables/whale_rows.h"
#include "core/camera_manager.h"
#include "core/game_notification_manager.h"
#include "core/outline_effect.h"
#include "data/localization.h"
#include "engine/tween.h"
#include "facilities/island_shows.h"
#include "facilities/land_mark.h"
#include "facilities/restaurant.h"
#include "facilities/statue.h"
#include "facilities/store.h"
#include "facilities/ui_statue_controller.h"
#include "kitchen/ui_whale_food_craft.h"
#include "net/server_sync_time.h"
#include "net/web_request_api.h"
#include "photographs/ui_camera.h"
#include "player/character_data.h"
#include "player/child_container.h"
#include "player/item_container.h"
#include "player/rotation_shop.h"
#include "player/user_data.h"
#include "residents_ui/ui_child_focusing.h"
#include "residents_ui/ui_npc_growth_up.h"
#include "residents_ui/ui_special_character_focusing.h"
#include "residents_ui/ui_traveler_focusing.h"
#include "scenes/keep_in_sight.h"
#include "scenes/main_controller.h"
#include "scenes/resident_bubbles.h"
#include "shop/ui_rotation_shop.h"
#include "ui/ui_manager.h"
#include "ui/ui_text_editor_popup.h"
#include "whale/blowhole.h"
#include "whale/ui_whale_decorating.h"
#include "whale/whale_skin.h"
#include "workers/worker_base.h"

// How the player gets a close look at something, and back: the part of MainController that leads there. Each way takes
// the camera (TakeCameraTo) and opens a screen, which calls OnResetCamera when it closes.

namespace {
// The guard of most ways in: a second look must not start while another one holds the camera.
bool IsCameraTaken() { return CameraManager::Instance().m_worldCamera->IsTaken(); }
}  // namespace

// arms holds the nearest distance in x and the farthest in y. Whoever calls this has to make sure
// that OnResetCamera runs later, or header, footer and bubbles stay hidden.
void MainController::TakeCameraTo(SceneObject* target, const glm::vec2& arms, SceneObject* outlined) {
    CameraManager::Instance().m_worldCamera->OnFocusing(target, arms.x, arms.y, outlined);
    SetSurroundings(false);
}

// Hides UICharacterFocusing itself, because it is also called from elsewhere, such as the callback
// of the photo mode.
void MainController::OnResetCamera() {
    ResidentBubbles::EndSpeech(*this);
    CameraManager::Instance().m_worldCamera->OnFocusing(nullptr, 0, 0);
    UIManager::Instance().Hide<UICharacterFocusing>();
    SetSurroundings(true);
    UIManager::Instance().Hide<class UICameraQuest>();
}

// Ends in photo mode, whose callback is OnResetCamera, so closing that screen frees the camera
// again.
void MainController::OnFocusIn(SceneObject* targetPoint, const glm::vec2& cameraArms) {
    if (IsCameraTaken()) return;
    TakeCameraTo(targetPoint, cameraArms, targetPoint);
    // Things look best from a little above, and not from the sky.
    constexpr float Rise = 0.45f;
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    // The horizontal part of the way is kept and its height replaced by 0.45 of the horizontal
    // length, which gives about 24 degrees however high the camera was. A way of (3, 10, 4) has a
    // horizontal length of 5 and becomes (3, 2.25, 4).
    const glm::vec3 way = camera.Owner()->Position() - targetPoint->Position();
    camera.ApproachFrom(glm::normalize(glm::vec3(way.x, Rise * glm::length(glm::vec2(way.x, way.z)), way.z)));
    ShowPhotoMode(true);
}

void MainController::TakeCameraTo(NpcBaseModel& target) {
    SceneObject* body = target.m_animation->Owner();
    TakeCameraTo(body, GameDefine::NpcFocusRange, body);
    // From the body towards the camera, so that the search for a clear view begins on the side
    // where the camera already is.
    const glm::vec3 way = CameraManager::Instance().m_worldCamera->Owner()->Position() - body->Position();
    KeepInSight(*target.Owner(), body->Position(), way);
}

void MainController::OnFocusIn(NpcBaseModel& target) {
    if (IsCameraTaken()) return;
    TakeCameraTo(target);
    ShowPhotoMode(true);
}

// Doesn't ask whether the camera is taken: a newcomer is introduced in any case. It calls
// OnFocusing directly instead of TakeCameraTo, and therefore has to hide the surroundings itself.
void MainController::Introduce(NpcBaseModel& newcomer) {
    SceneObject* body = newcomer.m_animation->Owner();
    const auto [nearest, farthest] = std::pair(GameDefine::NpcFocusRange.x, GameDefine::NpcFocusRange.y);
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    camera.OnFocusing(body, nearest, farthest, body, true);
    // They turn to the camera before it has come, so it begins on the side from which it will look: rather from the
    // shore, with the village behind them instead of the bare whale.
    SceneObject* eye = camera.Owner();
    const glm::vec3 feet = body->Position(), way = eye->Position() - feet;
    // Without a landmark the origin counts as the middle of the island.
    const glm::vec3 middle = m_landMark ? m_landMark->Owner()->Position() : glm::vec3(0);
    // The wished direction leads from the middle outwards through the newcomer and rises by 0.6 of
    // that distance, about 31 degrees. At 10 units from the middle the height is 6.1. The added
    // 0.1 keeps the direction from being zero when the newcomer stands exactly in the middle.
    const float out = glm::distance(glm::vec2(feet.x, feet.z), {middle.x, middle.z});
    const glm::vec3 side =
        KeepInSight(*newcomer.Owner(), feet, {feet.x - middle.x, 0.6f * out + 0.1f, feet.z - middle.z});
    // Only the side changes, while height and horizontal distance of the camera stay. If way is
    // (3, 8, 4), the distance is 5, and a side that points along x puts the camera 5 units from
    // the feet along x. The y of ahead carries the z of the world.
    const glm::vec2 ahead = glm::normalize(glm::vec2(side.x, side.z)) * glm::length(glm::vec2(way.x, way.z));
    eye->SetPosition({feet.x + ahead.x, eye->Position().y, feet.z + ahead.y});
    SetSurroundings(false);
    const auto born = std::make_shared<UINpcGrowthUp::UIArgument>();
    born->m_data = newcomer.GetData()->Data;
    born->m_model = &newcomer;
    UIManager::Instance().ShowUI<UINpcGrowthUp>(born);
}

bool MainController::OnFocusIn(CharacterModel& target) {
    using enum UICharacterFocusing::Mode;
    // Unlike the other overload this one may close the shop's counter to get the camera. False
    // means that the look was refused and nothing has changed.
    if (!LeavesForSomebody()) return false;
    target.GetAI<CharacterAI>()->EndGlance();
    // Whether the player comes from photo mode has to be asked before UICamera is hidden in the
    // next step.
    ShowResident(target, UIManager::Instance().IsShowUI<UICamera>() ? Camera : Info);
    UIManager::Instance().Hide<UICamera>();
    return true;
}

bool MainController::OnFocusIn(CharacterModel& target, UICharacterFocusing::Mode mode) {
    if (IsCameraTaken()) return false;
    target.GetAI<CharacterAI>()->EndGlance();
    // Somebody who can't be interacted with right now gets the camera and photo mode, but no
    // screen of their own. The answer is true all the same, because the camera has been taken.
    if (target.AI()->Interactable()) {
        ShowResident(target, mode);
    } else {
        TakeCameraTo(target);
        ShowPhotoMode(false);
    }
    return true;
}

void MainController::OnFocusIn(ChildModel& target, const glm::vec2& cameraArms) {
    using enum UIChildFocusing::Mode;
    if (IsCameraTaken()) return;
    // The camera aims at the pivot, while the outline goes around the whole child.
    TakeCameraTo(&*target.m_pivot, cameraArms, target.Owner());
    const glm::vec3 face = target.m_pivot->Position();
    // The height below is 0.9 of the horizontal length, about 42 degrees: a way of (3, 1, 4)
    // becomes (3, 4.5, 4).
    const glm::vec3 way = CameraManager::Instance().m_worldCamera->Owner()->Position() - face;
    // From above: whoever is so small crawls behind something at once.
    KeepInSight(*target.Owner(), face, {way.x, glm::length(glm::vec2(way.x, way.z)) * 0.9f, way.z},
                target.AI()->Goal());
    const auto argument = std::make_shared<UIChildFocusing::UIArgument>();
    // Read while UICamera is still up, for it is hidden two steps later.
    argument->m_mode = UIManager::Instance().IsShowUI<UICamera>() ? Camera : Info;
    argument->m_model = target.m_data;
    UIManager::Instance().Hide<UICamera>();
    UIManager::Instance().ShowUI<UIChildFocusing>(argument);
}

// They don't turn to the camera, so it comes to their face.
void MainController::OnFocusIn(SceneObject& traveller, SceneObject& pivot, bool camera, const std::string& travelerID) {
    using enum UITravelerFocusing::Mode;
    if (IsCameraTaken()) return;
    TakeCameraTo(&pivot, GameDefine::TravelerFocusRange, &traveller);
    // The height of the forward direction is replaced by 0.5, so the camera looks down a little,
    // at about 27 degrees if the traveller faces level ground. The false at the end is passed for
    // those who keep facing their own way: travellers, workers and special characters.
    const glm::vec3 ahead = traveller.Forward();
    KeepInSight(traveller, pivot.Position(), glm::vec3(ahead.x, 0.5f, ahead.z), {}, false);
    UIManager::Instance().Hide<UICamera>();
    const auto argument = std::make_shared<UITravelerFocusing::UIArgument>();
    argument->m_mode = camera ? Camera : Info;
    argument->m_travelerID = travelerID;
    UIManager::Instance().ShowUI<UITravelerFocusing>(argument);
}

void MainController::TakeCameraTo(CharacterModel& target) {
    TakeCameraTo(&*target.m_pivot, GameDefine::CharacterFocusRange, target.Owner());
    const glm::vec3 face = target.m_pivot->Position();
    KeepInSight(*target.Owner(), face, CameraManager::Instance().m_worldCamera->Owner()->Position() - face);
}

// Has no guard of its own; both callers have made sure before that the camera may be taken.
void MainController::ShowResident(CharacterModel& target, UICharacterFocusing::Mode mode) {
    TakeCameraTo(target);
    const auto argument = std::make_shared<UICharacterFocusing::UIArgument>();
    argument->m_model = &target;
    argument->m_mode = mode;
    UIManager::Instance().ShowUI<UICharacterFocusing>(argument);
}

// Those who work look at their work: the camera comes to their face.
void MainController::OnFocusIn(WorkerBase& target, UIFacilitiesWorkerFocusing::Mode mode) {
    const SceneObject& body = *target.m_controller;
    TakeCameraTo(&*target.m_handler, GameDefine::CharacterFocusRange, target.m_controller.Get());
    // Adding 0.4 to a level forward direction lifts the view by about 22 degrees. The worker's
    // pivot goes along as one more object for KeepInSight.
    KeepInSight(body, target.m_handler->Position(), body.Forward() + glm::vec3(0, 0.4f, 0), target.m_pivot, false);
    UIManager::Instance().Hide<UICamera>();
    const auto argument = std::make_shared<UIFacilitiesWorkerFocusing::UIArgument>();
    argument->m_mode = mode;
    argument->m_workerID = target.m_workerID;
    UIManager::Instance().ShowUI<UIFacilitiesWorkerFocusing>(argument);
}

// They go on with what they do, so the camera comes to their face, too.
void MainController::OnFocusIn(SpecialBaseModel& target, bool camera) {
    const SceneObject& body = *target.Owner();
    TakeCameraTo(&*target.m_pivot, GameDefine::CharacterFocusRange, target.Owner());
    // A flatter view than that of workers: 0.2 above a level forward is about 11 degrees.
    KeepInSight(body, target.m_pivot->Position(), body.Forward() + glm::vec3(0, 0.2f, 0), {}, false);
    UIManager::Instance().Hide<UICamera>();
    const auto argument = std::make_shared<UISpecialCharacterFocusing::UIArgument>();
    argument->m_mode = camera ? UISpecialCharacterFocusing::Mode::Camera : UISpecialCharacterFocusing::Mode::Info;
    argument->m_specialID = target.m_specialID;
    UIManager::Instance().ShowUI<UISpecialCharacterFocusing>(argument);
}

void MainController::ShowPhotoMode(bool hidesPeopleSwitch) {
    const auto argument = std::make_shared<UICamera::UIArgument>();
    argument->m_hideCharacterVisibleToggle = hidesPeopleSwitch;
    // Holds a Ref instead of a bare pointer, since the screen may close after the controller has
    // gone with its scene.
    argument->m_callback = [self = Ref(this)] {
        if (self) self->OnResetCamera();
    };
    UIManager::Instance().ShowUI<UICamera>(argument);
}

void MainController::OnWhaleDecorating() {
    auto* blowhole = GetFacilities<Blowhole>();
    // The blowhole is tested first, because LeavesForSomebody may close the shop's counter, which
    // must not happen when there is nothing to decorate.
    if (!blowhole || !LeavesForSomebody()) return;
    SetSurroundings(false);
    const auto argument = std::make_shared<UIWhaleDecorating::UIArgument>();
    argument->m_model = blowhole;
    argument->m_skin = blowhole->Owner()->GetInParents<WhaleSkin>();
    argument->m_environments = Owner()->GetAllInChildren<WhaleSkinEnvironment>(true);
    UIManager::Instance().ShowUI<UIWhaleDecorating>(argument);
}

// The statue's ViewPoint serves as a moving mount. It is put where the camera is now, the camera
// is fixed to it, and then it flies back to its own place and takes the camera along.
void MainController::OnFocusIn(Statue& target) {
    if (IsCameraTaken()) return;
    constexpr float Speed = 50, ShortestFlight = 1, LongestFlight = 5;
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    SceneObject* view = &*Ref(target.Owner()->Find("ViewPoint"));
    // Place and rotation have to be noted before the point is moved below, or the flight would end
    // where it begins.
    const glm::vec3 place = view->LocalPosition();
    const glm::quat rotation = view->LocalRotation();
    // At 50 units a second, held between 1 and 5 seconds: 20 units would take 0.4 and get 1, 150
    // units take 3, and 400 would take 8 and get 5.
    const float seconds =
        std::clamp(glm::distance(camera.Owner()->Position(), view->Position()) / Speed, ShortestFlight, LongestFlight);
    view->SetPosition(camera.Owner()->Position());
    view->SetRotation(camera.Owner()->Rotation());
    camera.OnFixedCamera(view);
    UIManager& screens = UIManager::Instance();
    // Nothing can be tapped during the flight. The end of the move unlocks the screen; the turn
    // takes just as long and needs no unlocking of its own.
    screens.SetScreenLock();
    Tweens::Move(view, place, seconds, {.onEnd = [] { UIManager::Instance().SetScreenUnlock(); }});
    Tweens::Turn(view, rotation, seconds);
    SetSurroundings(false);
    screens.Hide<UICamera>();
    target.Owner()->GetOrAdd<OutlineEffect>();

    const auto argument = std::make_shared<UIStatueController::UIArgument>();
    argument->m_statue = &target;
    argument->m_callback = [this, statue = Ref(&target)] {
        // The statue may be gone when its screen closes, so the outline is removed only while the
        // reference still holds.
        if (statue) OutlineEffect::Remove(statue->Owner());
        BuildNavMesh();
        OnResetCamera();
    };
    screens.ShowUI<UIStatueController>(argument);
}

// Gives back the way out. The caller must run it when its screen closes, or residents stay hidden
// and the filter stays off.
std::function<void()> MainController::OnLookInside(const FacilitiesBase& facility) {
    CameraManager::Instance().OnMainSceneFilterToggle(false);
    SceneObject* aim = facility.m_pivot->Find("Aim");  // below it, where a screen covers the lower half
    // A facility without an Aim below its pivot is looked at by its LookAt point.
    if (!aim) aim = facility.Owner()->Find("LookAt");
    CameraManager::Instance().m_worldCamera->OnFixedCamera(&*facility.m_pivot, &*Ref(aim));
    CharacterManager::Instance().IsShow = false;  // paths lead past, and passers-by would stand before it
    SetSurroundings(false);
    UIManager::Instance().Hide<UICamera>();
    return [self = Ref(this)] {
        CharacterManager::Instance().IsShow = true;
        // Residents come back in any case. The rest is skipped once the camera is no longer fixed:
        // then another look has taken it, and a reset would end that one.
        if (!self || CameraManager::Instance().m_worldCamera->m_mode != GameCamera3D::Mode::Fixed) return;
        CameraManager::Instance().OnMainSceneFilterToggle(true);
        self->OnResetCamera();
    };
}

// Closes screens from the front until no other mode is left, and tells whether that worked. Guides
// are not interrupted.
bool MainController::EndsLook() {
    constexpr int MostSteps = 5;  // a list in front, one in the screen, and the screen itself
    const auto goBack = [](UIManager::eCanvasType canvas) {
        const auto children = UIManager::Instance().GetCanvasTransform(canvas)->Children();
        // The last child comes first. The list is a copy, as going back may change the children of
        // the canvas during the walk.
        const std::vector<SceneObject*> screens(children.rbegin(), children.rend());
        return std::ranges::any_of(screens, [](const SceneObject* each) {
            auto* screen = each->Get<UIBase>();
            return screen && screen->IsShow() && !screen->IsClosing() && screen->AndroidFunc_GoBack();
        });
    };
    using enum UIManager::eCanvasType;
    UIManager& screens = UIManager::Instance();
    const auto mayLeave = [&screens] { return screens.IsInAnotherMode() && !screens.IsGuiding(); };
    auto* editor = screens.GetUI<UITextEditorPopup>();
    // The text editor is asked before all others, and when it won't give up, the attempt ends with
    // the other screens untouched.
    if (mayLeave() && editor && !editor->GivesUp()) return false;
    // Popups go before main screens, and in each step the first screen that goes back ends the
    // search. The limit stops a screen that keeps answering true without closing.
    for (int step = 0; step < MostSteps && mayLeave(); ++step)
        if (!goBack(Popup) && !goBack(Main)) break;
    return !screens.IsInAnotherMode();
}

// The shop's counter is the one look that gives way to another. Its changes are taken back here by
// hand and without OnResetCamera, which would show header and footer just before the next look
// hides them.
bool MainController::LeavesForSomebody() {
    if (!IsCameraTaken()) return true;
    auto* store = GetFacilities<Store>();
    if (!store || !store->IsStoreMode()) return false;
    store->SetStoreMode(false);
    CharacterManager::Instance().IsShow = true;
    CameraManager::Instance().OnMainSceneFilterToggle(true);
    return true;
}

void MainController::OnRotationShopFocusIn() {
    if (!GetFacilities<Store>()) return;
    // Expired offers are fetched first, and the shop opens in the callback. The scene may have
    // changed by then, so the controller is held by a Ref.
    if (RotationShop::Expired())
        StartRoutine(UIRotationShop::Fetch([self = Ref(this)] {
            if (self) self->ShowOffers();
        }));
    else
        ShowOffers();
}

void MainController::ShowOffers() {
    // Relies on OnRotationShopFocusIn having found a store.
    const Ref store = GetFacilities<Store>();
    const auto argument = std::make_shared<UIRotationShop::UIArgument>();
    // OnLookInside runs right here, while the callback is being made, so the camera is already
    // fixed when the store changes its mode below. Only the way out is kept for later.
    argument->m_callback = [store, end = OnLookInside(*store)] {
        end();
        if (store) store->SetStoreMode(false);
    };
    store->SetStoreMode(true);
    UIManager::Instance().ShowUI<UIRotationShop>(argument);
}

void MainController::OnFoodCraftFocusIn() {
    const auto* restaurant = GetFacilities<Restaurant>();
    if (!restaurant) return;
    const auto argument = std::make_shared<UIWhaleFoodCraft::UIArgument>();
    // The focus target is cleared on every way out, even when end leaves the camera alone because
    // something else has taken it.
    argument->m_callback = [end = OnLookInside(*restaurant)] {
        CameraManager::Instance().SetFocusTarget(nullptr);
        end();
    };
    // The kitchen stays sharp behind a recipe; the screen says when.
    CameraManager::Instance().SetFocusTarget(&*Ref(restaurant->Owner()->Find("LookAt")));
    UIManager::Instance().ShowUI("UIWhaleFoodCraft", argument);
}

void MainController::OnLandMarkExpansion() {
    UIManager::Instance().Hide<class UIFacilitiesUpgradePopup>();
    UIManager::Instance().SetScreenUnlock();
    // The player's level is already the new one, so the row of the level before tells which layer
    // of the landmark is left behind. After growing from 4 to 5 it is the row of level 4. Without
    // that row there is no show.
    const auto* left = TableDataManager::GetData<DSWhale_Level>(UserData::Level - 1);
    if (!m_landMark || !left) return;
    constexpr float UntilItBegins = 2;  // what the new level has brought is told after the show
    GameNotificationManager::Instance().Pause(NotificationType::Basic, UntilItBegins);
    LandMark& island = *m_landMark;
    IslandShows::Await({&island, left->LandMark,
                        [&island, layer = left->LandMark] { return island.OnExpansion(layer); },
                        [&island, layer = left->LandMark] { island.FinishExpansion(layer); }});
}

namespace {
bool IsProp(int32_t id) { return TableDataManager::HasData<DSCharacter_Prop>(id); }

// Things and colours that they have, but for those of a kind of which the player's wardrobe has none left.
int32_t CountWhatCanChange(const CharacterModel& resident, bool knowsShoes) {
    // Take a resident with one head part, one face part and one colour, and a player without any
    // face parts: the face part can't be exchanged, so the count is 2. Foot parts are counted
    // without a look at the wardrobe until the guide about them is completed.
    const ItemContainer& wardrobe = *UserData::UserInventory;
    const bool hasHead = wardrobe.HasHeadParts(), hasFace = wardrobe.HasFaceParts(), hasBack = wardrobe.HasBackParts(),
               hasFoot = wardrobe.HasFootParts();
    return static_cast<int32_t>(std::ranges::count_if(resident.m_data->m_inventory, [&](int32_t id) {
        // What is neither a prop nor a colour doesn't count.
        if (!IsProp(id)) return TableDataManager::HasData<DSCharacter_Color>(id);
        return (hasHead || !ItemData::IsHeadParts(id)) && (hasFace || !ItemData::IsFaceParts(id)) &&
               (hasBack || !ItemData::IsBackParts(id)) && (hasFoot || !knowsShoes || !ItemData::IsFootParts(id));
    }));
}

int32_t CountProps(const CharacterModel& resident) {
    return static_cast<int32_t>(std::ranges::count_if(resident.m_data->m_inventory, IsProp));
}

// Shuffles with the current millisecond and takes the first; null if the list is empty.
CharacterModel* AnyOf(std::vector<CharacterModel*> residents) {
    return residents.empty() ? nullptr : GameUtil::ShuffleArray(residents, Now().Millisecond()).front();
}
}  // namespace

// Prefers somebody without a floating bubble who has room for another prop, and among those the
// one with the fewest things to change. If nobody has room, chance decides.
CharacterModel* MainController::RecommendedCharacterFocusing() const {
    const CharacterManager& everybody = CharacterManager::Instance();
    const bool knowsShoes = UserData::HasCompletedGuide(GuideField::FootParts);
    const int32_t places = knowsShoes ? 4 : 3;  // head, face and back, and then the feet

    std::vector<CharacterModel*> free = everybody.GetLazyCharacters<CharacterModel>(0);
    std::erase_if(free, [](const CharacterModel* each) { return each->m_ui && each->m_ui->m_floatingUI; });
    std::vector<CharacterModel*> withRoom = free;
    // A resident with three props is full before the guide about foot parts is completed, and has
    // one place left after it.
    std::erase_if(withRoom, [&](const CharacterModel* each) { return CountProps(*each) >= places; });
    // When several have the same lowest count, the first in the list wins: of the counts 3, 1 and
    // 1 the second resident is taken.
    if (!withRoom.empty())
        return *std::ranges::min_element(
            withRoom, {}, [&](const CharacterModel* each) { return CountWhatCanChange(*each, knowsShoes); });
    // With nobody free, those with a bubble are drawn from as well. The result is null if that
    // list is empty, too.
    return AnyOf(free.empty() ? everybody.GetAll<CharacterModel>(false) : free);
}
