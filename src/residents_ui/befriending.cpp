/*
 * Pairs a resident in focus with a helper and parts them again. A request first lets the old
 * friend go, then a routine moves camera and panel, finds a spot on the ground, links both in the
 * resident's record and sends it while they celebrate. It ends in the wardrobe menu whether or not
 * a spot was found. Parting needs no routine: the bond ends, the list is redrawn and the record is
 * sent, after a question if the friend belongs to another resident.
 */
#include <limits>
#include <optional>

#include "actors/character_affection_manager.h"
#include "actors/character_ai.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/npc_base_model.h"
#include "common/tables/inhabitant_rows.h"
#include "core/camera_manager.h"
#include "core/game_util_ground.h"
#include "core/layers.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "data/localization.h"
#include "engine/interface/rect.h"
#include "engine/scene_object.h"
#include "engine/tween.h"
#include "net/server_sync_time.h"
#include "residents_ui/ui_character_focusing.h"
#include "residents_ui/ui_npc_preview_popup.h"
#include "residents_ui/wardrobe_list.h"
#include "residents_ui/wardrobe_menu.h"
#include "ui/screen_lock.h"
#include "ui/ui_manager.h"
#include "ui/ui_message_popup.h"

// How a resident gets a friend, and loses them: the part of UICharacterFocusing that brings helpers along.

namespace {
// Panel, pivot and turning bodies share this time, so one wait of the same length covers the
// pivot's way back.
constexpr float PivotSeconds = 0.25f;

glm::quat TowardsCamera(const SceneObject& body) {
    return CameraManager::Instance().m_worldCamera->FrontAt(body.Position());
}

// Where a friend stands, from the resident who looks into the camera, and on the ground.
struct Place {
    // The first is an offset in the axes of a resident who faces the camera, the second a point in
    // the world.
    glm::vec3 aside, ground;
};

// Where the marker will be once they have turned to the camera; or on their other side, if a wall would push the friend
// behind them.
std::optional<Place> PlaceBeside(const SceneObject& body, const SceneObject* marker) {
    // The other side has to be nearer by more than this to win: with 0.5 on the first side, 0.4 on
    // the second changes nothing, but 0.1 does.
    constexpr float Close = 0.2f;
    if (!marker) return {};
    std::optional<Place> best;
    float least = std::numeric_limits<float>::infinity();
    for (const float side : {1.0f, -1.0f}) {
        const glm::vec3 aside = marker->LocalPosition() * glm::vec3(side, 1, 1);
        const glm::vec3 wanted = body.Position() + TowardsCamera(body) * aside;
        glm::vec3 ground{0}, normal{0};
        // A side without ground below is left out; if both are, the result is empty.
        if (!GameUtil::RaycastPointAndNormal(wanted, ground, normal, true, 1 << Layers::Ground)) continue;
        // Only the distance across the ground counts, so a slope or step doesn't make a side
        // worse.
        const float away = glm::distance(glm::vec2(ground.x, ground.z), glm::vec2(wanted.x, wanted.z));
        if (away < least - Close) least = away, best = {aside, ground};
    }
    return best;
}

// A share of 0 is the panel in its place and 1 is the panel gone, so swapping the two ends brings
// it back.
void SlideDown(Rect* panel, float from, float to) {
    constexpr float WithItsArrows = 1.5f;
    Tweens::Value(from, to, PivotSeconds, [panel](float share) { panel->SetSlide({0, -WithItsArrows * share}); },
                  {.of = panel});
}
}  // namespace

void UICharacterFocusing::OnEquipFriends(const std::string& uid, int32_t key) {
    CharacterBaseModel* newcomer = CharacterManager::Instance().Get(uid);
    if (!m_model || !newcomer) return;
    Wardrobe::LetFriendGo(*m_model);  // the record names them until the new one is there
    StartRoutine(Befriend(key, newcomer, uid));
}

// The panel goes down, and the picture is theirs. Nobody leaves in the middle: the friend would stay behind unseen.
Routine UICharacterFocusing::Befriend(int32_t key, Ref<CharacterBaseModel> npc, std::string uid) {
    constexpr float FlightSeconds = 1, JoySeconds = 2, EffectSeconds = 5;
    constexpr float WithoutPanel = 0.4f;  // the middle of the picture is higher then
    // Held across the waits below, and given back by hand before the menu opens.
    ScreenLock lock = ScreenLock::Take();
    Rect* panel = GetImage("Panel")->Owner()->Get<Rect>();
    SlideDown(panel, 0, 1);
    m_wish.Hide();
    npc->Owner()->SetActive(false);
    // The waits below let other code run, so the routine keeps to this resident and doesn't read
    // the member again.
    const Ref<CharacterModel> resident = m_model;
    if (!CameraManager::Instance().m_worldCamera->IsFocusingObject(resident->Owner()->Id())) {
        LookAtResident();
        co_await Seconds{FlightSeconds};
    }
    m_focusType = FocusType::Character;

    // This has to follow the flight, since the spot depends on where the camera stands.
    const auto place = PlaceBeside(*resident->Owner(), resident->Owner()->Find("Friends"));
    if (place) {
        const glm::vec3 pivot = resident->m_pivot->LocalPosition();
        // The camera's pivot goes halfway between the two: with the friend 1 aside and the origin
        // at 0, it moves to 0.5. Height is set apart from that.
        glm::vec3 between = (place->aside + resident->PivotOrigin) / 2.0f;
        between.y = resident->PivotOrigin.y + WithoutPanel;
        resident->LocalMovePivot(between, PivotSeconds, {});
        npc->Owner()->SetPosition(place->ground);
        resident->AI()->ConnectPairing(*npc);
        resident->m_data->m_friendID = key;
        resident->m_friendKey = uid;
        // Shared, because both the answer and the waiting routine use it. The answer sets it even
        // if the resident is gone, or the wait would not end.
        const auto isConfirmed = std::make_shared<bool>(false);
        Wardrobe::Send(*resident->m_data, [resident, isConfirmed] {
            if (resident) resident->m_data->m_connectedTime = Now();
            *isConfirmed = true;
        });

        SoundManager::Instance().PlaySFX("Sound/Facilities/SD_Ui_CreatB_01");
        npc->Owner()->SetActive(true);
        ResourceManager::SpawnEffect("Prefab/FX/FX_NP_Creat", place->ground, EffectSeconds, npc->Owner());
        for (const auto& [who, shows] :
             {std::pair<CharacterBaseModel*, CharacterAnimationState>{resident.Get(), CharacterAnimationState::Clap},
              {npc.Get(), CharacterAnimationState::Point}}) {
            SceneObject* body = who->Owner();
            who->AI()->ResetDoingNow(true);
            Tweens::TurnInWorld(body, TowardsCamera(*body), PivotSeconds);
            CharacterBehaviorUnit::OnPlayAnimation(who->AI(), shows);
            ResourceManager::SpawnEffect("Prefab/FX/FX_NP_Friendship", body->Position(), EffectSeconds, body);
        }
        // The answer may arrive during the joy; only a slower one makes the player wait longer.
        co_await Seconds{JoySeconds};
        resident->LocalMovePivot(pivot, PivotSeconds, {});
        co_await Seconds{PivotSeconds};
        co_await Until([isConfirmed] { return *isConfirmed; });  // they are friends from then on
    }
    // Without a spot the steps above were skipped, and the helper would otherwise stay hidden.
    npc->Owner()->SetActive(true);
    SlideDown(panel, 1, 0);
    ShowName();
    lock = {};
    OnClose();
    WardrobeMenu::Show(*this, *resident->m_data);
    if (resident->m_data->m_friendID != 0) ShowFriend(true);
    if (place) CharacterAffectionManager::Instance().Doing(CharacterAffectionManager::Make_Friends, *resident->m_data);
}

void UICharacterFocusing::ShowFriend(bool isNew) {
    UIManager::Instance().ShowUI<UINpcPreviewPopup>({
        .m_character = m_model.Get(),
        .m_uid = m_model->m_friendKey,
        .m_linked = true,
        .m_data = TableDataManager::GetData<DSNpc>(m_model->m_data->m_friendID),
        .m_disableLink = isNew,
    });
}

// The resident's own friend leaves at once, while one who stays with somebody else leaves only
// after a yes.
void UICharacterFocusing::OnUnEquipFriends(const std::string& uid) {
    if (uid == m_model->m_friendKey) {
        LookAtResident();
        Wardrobe::EndFriendship(*m_model);
        m_list->Redraw();
        return Wardrobe::Send(*m_model->m_data);
    }
    constexpr int32_t GoodbyeText = 14, BackToMeadowText = 923;
    UIMessagePopup::Ask({.m_titleText = Text(GoodbyeText),
                         .m_messageText = Text(BackToMeadowText),
                         .m_positive = [self = Ref(this), uid] {
                             // The host is looked up when the answer comes, not when the question
                             // is put, so a bond that has ended meanwhile is left alone.
                             CharacterModel* host = Wardrobe::FriendOf(CharacterManager::Instance().Get(uid));
                             if (!host) return;
                             Wardrobe::EndFriendship(*host);
                             // The screen may be gone by then; the parting is still sent, and only
                             // the redraw is dropped.
                             if (self) self->m_list->Redraw();
                             Wardrobe::Send(*host->m_data);
                         }});
}
