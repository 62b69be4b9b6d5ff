/*
 * Brings the camera close to somebody and opens the screen that suits them. A look usually starts
 * by asking whether the camera is taken; then the camera goes to the target, KeepInSight settles
 * the side from which they are seen, and a screen opens in info or camera mode. Residents who
 * can't interact at the moment are only shown in photo mode. Apart from that, it picks the
 * resident for whom something new to wear makes the most difference.
 */
#include "residents_ui/close_look.h"

#include "actors/character_ai.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/character_ui.h"
#include "actors/child_model.h"
#include "actors/npc_ai.h"
#include "actors/npc_base_model.h"
#include "actors/special_base_model.h"
#include "common/account/guide_field.h"
#include "common/game_util.h"
#include "common/tables/game_define.h"
#include "core/camera_manager.h"
#include "core/island.h"
#include "core/keep_in_sight.h"
#include "facilities/land_mark.h"
#include "facilities/store.h"
#include "net/server_sync_time.h"
#include "photographs/ui_camera.h"
#include "player/character_data.h"
#include "player/item_container.h"
#include "player/user_guides.h"
#include "residents_ui/ui_character_focusing.h"
#include "residents_ui/ui_child_focusing.h"
#include "residents_ui/ui_npc_growth_up.h"
#include "residents_ui/ui_special_character_focusing.h"
#include "residents_ui/ui_traveler_focusing.h"
#include "ui/ui_manager.h"

namespace {
// Points from the thing to the camera and keeps its full length. KeepInSight gets it as the side
// to look from, so that the camera needn't swing round without need.
glm::vec3 WayToCamera(const SceneObject& thing) {
    return CameraManager::Instance().m_worldCamera->Owner()->Position() - thing.Position();
}
}  // namespace

void CloseLook::TakeCameraTo(NpcBaseModel& target) {
    SceneObject* body = target.m_animation->Owner();
    Island::Here().TakeCameraTo(body, GameDefine::NpcFocusRange, body);
    KeepInSight(*target.Owner(), *body);
}

void CloseLook::At(NpcBaseModel& target) {
    if (Island::IsCameraTaken()) return;
    TakeCameraTo(target);
    UICamera::Open(true);
}

void CloseLook::Introduce(NpcBaseModel& newcomer) {
    SceneObject* body = newcomer.m_animation->Owner();
    const auto [nearest, farthest] = std::pair(GameDefine::NpcFocusRange.x, GameDefine::NpcFocusRange.y);
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    camera.OnFocusing(body, nearest, farthest, body, true);
    // They turn to the camera before it has come, so it begins on the side from which it will look: rather from the
    // shore, with the village behind them instead of the bare whale.
    SceneObject* eye = camera.Owner();
    const glm::vec3 feet = body->Position(), way = eye->Position() - feet;
    // Without a landmark the origin stands for the middle of the village. The way from the middle
    // to the newcomer's feet is then the side wished for, which puts the camera further out than
    // they are.
    const auto* land = Island::Here().GetInChildren<LandMark>(true);
    const glm::vec3 middle = land ? land->Owner()->Position() : glm::vec3(0);
    const glm::vec3 side = KeepInSight(*newcomer.Owner(), *body, feet - middle);
    // Keeps the camera's height and its level distance, and changes only the side. If it is 3 and
    // 4 away along x and z, the distance is 5, and a side of (0, 1) places it 5 along z from the
    // feet.
    const glm::vec2 ahead = glm::normalize(glm::vec2(side.x, side.z)) * glm::length(glm::vec2(way.x, way.z));
    eye->SetPosition({feet.x + ahead.x, eye->Position().y, feet.z + ahead.y});
    Island::Here().SetSurroundings(false);
    UIManager::Instance().ShowUI<UINpcGrowthUp>({.m_data = newcomer.GetData()->Data, .m_model = &newcomer});
}

bool CloseLook::At(CharacterModel& target) {
    using enum Mode;
    // A refusal comes before the glance is ended or the camera moved, so the caller can go on as
    // if nothing had been asked.
    if (!Store::LeavesForSomebody()) return false;
    target.GetAI<CharacterAI>()->EndGlance();
    // The mode is read before photo mode is hidden below; in the other order, a tap made in photo
    // mode would open the info view.
    GoOnTo(target, UIManager::Instance().IsShowUI<UICamera>() ? Camera : Info);
    UIManager::Instance().Hide<UICamera>();
    return true;
}

bool CloseLook::At(CharacterModel& target, Mode mode) {
    if (Island::IsCameraTaken()) return false;
    target.GetAI<CharacterAI>()->EndGlance();
    // Whoever can't interact gets photo mode whatever mode was asked for. The result is still
    // true, since the camera did come.
    if (target.AI()->Interactable()) {
        GoOnTo(target, mode);
    } else {
        TakeCameraTo(target);
        UICamera::Open(false);
    }
    return true;
}

void CloseLook::At(ChildModel& target, const glm::vec2& cameraArms) {
    using enum Mode;
    if (Island::IsCameraTaken()) return;
    Island::Here().TakeCameraTo(&*target.m_pivot, cameraArms, target.Owner());
    KeepInSight(*target.Owner(), *target.m_pivot);
    // Asked before photo mode is hidden, or the answer would be Info each time.
    const Mode mode = UIManager::Instance().IsShowUI<UICamera>() ? Camera : Info;
    UIManager::Instance().Hide<UICamera>();
    UIManager::Instance().ShowUI<UIChildFocusing>({{.m_mode = mode}, target.m_data});
}

// They don't turn to the camera, so it comes to their face.
void CloseLook::At(SceneObject& traveller, SceneObject& pivot, bool camera, const std::string& travelerID) {
    using enum Mode;
    if (Island::IsCameraTaken()) return;
    Island::Here().TakeCameraTo(&pivot, GameDefine::TravelerFocusRange, &traveller);
    KeepInSight(traveller, pivot);
    // Photo mode can go first here, because the mode comes from the caller and not from what is
    // open.
    UIManager::Instance().Hide<UICamera>();
    UIManager::Instance().ShowUI<UITravelerFocusing>({{.m_mode = camera ? Camera : Info}, travelerID});
}

void CloseLook::TakeCameraTo(CharacterModel& target) {
    Island::Here().TakeCameraTo(&*target.m_pivot, GameDefine::CharacterFocusRange, target.Owner());
    // Somebody who can interact will turn to the camera, so the side where it already stands is
    // preferred. For others no side is asked for.
    if (target.AI()->Interactable())
        KeepInSight(*target.Owner(), *target.m_pivot, WayToCamera(*target.m_pivot));
    else
        KeepInSight(*target.Owner(), *target.m_pivot);
}

// Doesn't ask whether the camera is taken, since it also leads on from a look under way. Whoever
// begins a look with it has to ask first, as both ways to a resident above do.
void CloseLook::GoOnTo(CharacterModel& target, Mode mode) {
    TakeCameraTo(target);
    UIManager::Instance().ShowUI<UICharacterFocusing>({{.m_mode = mode}, &target});
}

void CloseLook::At(SpecialBaseModel& target, bool camera) {
    const SceneObject& body = *target.Owner();
    Island::Here().TakeCameraTo(&*target.m_pivot, GameDefine::CharacterFocusRange, target.Owner());
    // The side wished for is the one the visitor faces already. What KeepInSight settles on is
    // passed to StayFor, so that visitor and camera agree.
    target.GetAI<SpecialAI>()->StayFor(KeepInSight(body, *target.m_pivot, body.Forward()));
    UIManager::Instance().Hide<UICamera>();
    UIManager::Instance().ShowUI<UISpecialCharacterFocusing>(
        {{.m_mode = camera ? Mode::Camera : Mode::Info}, target.m_specialID});
}

namespace {
bool IsProp(int32_t id) { return TableDataManager::HasData<DSCharacter_Prop>(id); }

// Things and colours that they have, but for those of a kind of which the player's wardrobe has none left.
int32_t CountWhatCanChange(const CharacterModel& resident, bool knowsShoes) {
    const ItemContainer& wardrobe = *UserData::UserInventory;
    const bool hasHead = wardrobe.HasHeadParts(), hasFace = wardrobe.HasFaceParts(), hasBack = wardrobe.HasBackParts(),
               hasFoot = wardrobe.HasFootParts();
    return static_cast<int32_t>(std::ranges::count_if(resident.m_data->m_inventory, [&](int32_t id) {
        // What is no prop counts only if it is a colour. For a prop, the clauses of the other
        // kinds hold by themselves, and its own asks the wardrobe: a worn head part doesn't count
        // while HasHeadParts is false. Until the guide for shoes is completed, foot parts count
        // whatever the wardrobe holds.
        if (!IsProp(id)) return TableDataManager::HasData<DSCharacter_Color>(id);
        return (hasHead || !ItemData::IsHeadParts(id)) && (hasFace || !ItemData::IsFaceParts(id)) &&
               (hasBack || !ItemData::IsBackParts(id)) && (hasFoot || !knowsShoes || !ItemData::IsFootParts(id));
    }));
}

int32_t CountProps(const CharacterModel& resident) {
    return static_cast<int32_t>(std::ranges::count_if(resident.m_data->m_inventory, IsProp));
}

// Takes the list by value, because the shuffle may reorder it; the caller's list stays as it was.
// An empty list gives null.
CharacterModel* AnyOf(std::vector<CharacterModel*> residents) {
    return residents.empty() ? nullptr : GameUtil::ShuffleArray(residents, Now().Millisecond()).front();
}
}  // namespace

CharacterModel* CloseLook::RecommendedResident() {
    const CharacterManager& everybody = CharacterManager::Instance();
    const bool knowsShoes = UserData::HasCompletedGuide(GuideField::FootParts);
    const int32_t places = knowsShoes ? 4 : 3;  // head, face and back, and then the feet

    std::vector<CharacterModel*> free = everybody.GetLazyCharacters<CharacterModel>(0);
    // Somebody with a floating UI above them is busy with that already. The check for m_ui comes
    // first, as a resident can be without one.
    std::erase_if(free, [](const CharacterModel* each) { return each->m_ui && each->m_ui->m_floatingUI; });
    // A copy, since the wider list is needed again if nobody has room.
    std::vector<CharacterModel*> withRoom = free;
    // With three places, a resident with two props stays in the list and one with three drops out;
    // colours take up no place.
    std::erase_if(withRoom, [&](const CharacterModel* each) { return CountProps(*each) >= places; });
    // The first of equals wins: with counts of 2, 1 and 1, the second resident is returned.
    if (!withRoom.empty())
        return *std::ranges::min_element(
            withRoom, {}, [&](const CharacterModel* each) { return CountWhatCanChange(*each, knowsShoes); });
    // Nobody free has room left. Any free resident will do then, and if none is free, anybody at
    // all.
    return AnyOf(free.empty() ? everybody.GetAll<CharacterModel>(false) : free);
}
