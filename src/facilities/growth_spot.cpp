/*
 * Takes one shell from the moment a child lies in it until a new resident walks the island. Set
 * closes the shell and starts Wait, which lasts until m_status becomes Performing, set by Begin or
 * by GrowingUp. Perform then plays the birth, or cuts it short if the player skips, and in both
 * cases GrowUp asks the server for the resident. The status is shared with GrowingUp and the other
 * shells: None is free, Preparation waits for its turn, Performing holds the stage. It has to come
 * back to None however the show ends.
 */
#include "facilities/growth_spot.h"

#include <algorithm>
#include <memory>

#include "actors/character_anim.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/growth_requests.h"
#include "actors/island_stage.h"
#include "actors/path_finder_manager.h"
#include "bubbles/floating_ui.h"
#include "common/tables/item_rows.h"
#include "core/camera_manager.h"
#include "core/game_util_ground.h"
#include "core/island.h"
#include "core/layers.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "data/localization.h"
#include "economy/item_logic.h"
#include "engine/clip_player.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "facilities/facilities_base.h"
#include "facilities/ui_character_growth_up_complete.h"
#include "hud/massive_collecting_item_ui.h"
#include "player/character_data.h"
#include "shop/ui_shop_purchase_complete_popup.h"
#include "tutorial/guide.h"
#include "ui/screen_lock.h"
#include "ui/ui_coroutine_skip.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(GrowthSpot);

namespace {
using State = CharacterAnimationState;

constexpr std::string_view BirthClip = "NewBorn", StirClip = "Stir";
constexpr float LidSeconds = 1;           // until the shell is open
constexpr float HandOverSeconds = 0.25f;  // until the screen about them hides how they are put onto the lane

// From the middle of the picture.
void FlyPresents(int32_t packageID) {
    const SceneObject& eye = *CameraManager::Instance().m_worldCamera->Owner();
    // A point straight ahead of the eye is projected onto the centre of the screen, whatever its
    // size.
    glm::vec3 middle = CameraManager::Instance().WorldToScreenPoint(eye.Position() + eye.Forward() * 10.0f);
    middle.z = 0;
    MassiveCollectingItemUI::FlyPackage(packageID, middle);
}

// What isn't counted at the top of the screen is read first.
Routine ShowPresents(int32_t packageID) {
    std::vector<ServerParameter::Item> given;
    for (const DSPackage_Setting& each : RowsOf<DSPackage_Setting>(packageID))
        if (!ItemLogic::IsCurrency(each.ItemID)) given.push_back({each.ItemID, each.Count});
    // A package of nothing but currencies opens no popup; FlyPresents is enough for it.
    if (given.empty()) co_return;
    // Shared between the routine and the callback of the popup, so that the flag lives as long as
    // either of them needs it.
    const auto isRead = std::make_shared<bool>(false);
    UIManager::Instance().ShowUI<UIShopPurchaseCompletePopup>({
        .m_title = Localization::GetText(TableDataManager::GetData<DSPackage>(packageID)->Title_),
        .m_given = std::move(given),
        .m_callback = [isRead] { *isRead = true; },
    });
    co_await Until([isRead] { return *isRead; });
}

// Used when the show is skipped: the resident starts at the spawn point and is never paired with
// the shell.
void AppearOnLane(CharacterData& resident) {
    CharacterManager& everybody = CharacterManager::Instance();
    everybody.Load(PathFinderManager::Instance().GetSpawnPoint(), resident, false);
    everybody.RespawnAll();
}
}  // namespace

void GrowthSpot::OnCreate() {
    // ClampForever holds the last frame, so the shell stays open once its clip has run. Stirring
    // loops, because nobody knows how long Wait will last.
    if (ClipState* opens = m_shellFishAnim->DefaultClip()) opens->wrap = Wrap::ClampForever;
    if (ClipState* stirs = m_shellFishAnim->Find(StirClip)) stirs->wrap = Wrap::Loop;
    m_facilities = Owner()->GetInParents<FacilitiesBase>();
    SampleShell(true);
}

void GrowthSpot::HostSetting(CharacterBaseModel& target) {
    Pairing::HostSetting(target);
    // Set after the base call, so that this type stands whatever the base has put there.
    target.AI()->m_pairingHost.m_hostType = HostType::GrowthSpot;
}

void GrowthSpot::SampleShell(bool isOpen) {
    // The default clip runs from closed at 0 to open at its full length, so its two ends serve as
    // the two poses.
    const ClipState& clip = *m_shellFishAnim->DefaultClip();
    m_shellFishAnim->Stop();
    m_shellFishAnim->Sample(clip.Name(), isOpen ? clip.Length() : 0);
}

void GrowthSpot::Set(const std::string& key, bool ignoreTime) { StartOfTheShow(key, ignoreTime); }

// If any shell of the facility is performing, this one included, the call does nothing. The shell
// goes on waiting and its bubble can be tapped again.
void GrowthSpot::Begin() {
    const auto hasTheStage = [](const GrowthSpot* shell) { return shell->m_status == Status::Performing; };
    if (std::ranges::none_of(m_facilities->Owner()->GetAllInChildren<GrowthSpot>(), hasTheStage))
        m_status = Status::Performing;
}

void GrowthSpot::StartOfTheShow(const std::string& childID, bool ignoreTime) {
    m_key = childID;
    m_ignoreTime = ignoreTime;
    m_limitedPairCount = 1;
    m_status = Status::Preparation;
    SampleShell(false);
    // Comes last, since Wait and what follows it read the key, the status and ignoreTime set
    // above.
    StartRoutine(Wait());
}

Routine GrowthSpot::Wait() {
    // There may be no bubble; the shell then still waits, and GrowingUp can set it going.
    Ref<FloatingUI> bubble = FloatingUI::Get(FloatingUI::Growth, Island::Instance()->WorldSpaceCanvas());
    if (bubble) {
        bubble->Active(m_uiTarget.Get());
        bubble->SetCallBack([this] { Begin(); });
    }
    m_shellFishAnim->Play(StirClip);
    co_await Until([this] { return m_status == Status::Performing; });
    if (bubble) bubble->Owner()->SetActive(false);
    // Perform sets the status back itself when it runs to its end; the handler covers the case
    // that it throws halfway.
    try {
        co_await Perform();
    } catch (...) {
        m_status = Status::None;  // the others wait for the stage
        throw;
    }
}

Routine GrowthSpot::Perform() {
    UIManager& screens = UIManager::Instance();
    IslandStage stage({.view = m_facilities->Owner()->Find("ViewPoint"), .hero = Owner(), .isEmpty = true});
    const auto isSkipped = std::make_shared<bool>(false);
    // The moment the clip ends: begun at second 100 with a length of 3, the wait lasts until 103
    // unless a skip ends it sooner. Without the clip it ends at once.
    const double opens = Time::Now() + m_facilities->BeginClip(BirthClip);
    screens.ShowUI<UICoroutineSkip>({.m_finished = [isSkipped] { *isSkipped = true; }, .m_blockScreen = true});
    co_await Until([isSkipped, opens] { return *isSkipped || Time::Now() >= opens; });

    if (*isSkipped) {
        SampleShell(true);
        stage.ShowPeople();
        // Skipping leaves out the pictures, not the request: the child still has to be grown up by
        // the server.
        co_await GrowUp(&AppearOnLane);
        m_status = Status::None;
        m_facilities->RewindClip(BirthClip);
        stage.LeaveAtOnce();
        // This way has no growth screen, which is handed the package on the other one, so the
        // presents are shown in a popup here.
        co_await ShowPresents(m_packageID);
    } else {
        ScreenLock lock = ScreenLock::Take();
        screens.Hide<UICoroutineSkip>();
        co_await ComeOut(&stage);
        m_status = Status::None;
        // Let go before the growth screen opens, because the routine waits below until the player
        // has closed it.
        lock = {};
        Introduce();
        co_await Seconds{HandOverSeconds};
        // Done while the growth screen is up, and before the others are shown again, so that
        // nobody sees the jump from shell to lane.
        PutOnLane();
        stage.ShowPeople();
        co_await Until([] { return !UIManager::Instance().IsShowUI<UICharacterGrowthUpComplete>(); });
        m_facilities->RewindClip(BirthClip);
        co_await stage.Leave();
    }
    FlyPresents(m_packageID);
    Guide::Explain("GrowthUp", GuideField::GrowthUp, "Tutorial_Guide11");
}

// Once the server knows it, the new resident appears.
Routine GrowthSpot::GrowUp(std::function<void(CharacterData& resident)> appear) {
    const auto isGrown = std::make_shared<bool>(false);
    // The package is stored and appear has run before the flag is set. Once the await returns,
    // m_packageID is valid and, in ComeOut, so is m_newOne.
    const auto receive = WhileThere(this, [this, isGrown, appear](CharacterData& resident, int32_t packageID) {
        m_packageID = packageID;
        appear(resident);
        *isGrown = true;
    });
    WebRequestAPI::GrowthUp(m_key, m_ignoreTime, receive);
    co_await Until([isGrown] { return *isGrown; });
}

// The shell opens, and the new resident stretches in it.
Routine GrowthSpot::ComeOut(IslandStage* stage) {
    m_shellFishAnim->Play();
    SoundManager::Instance().PlaySFX("Sound/Unlock");
    ResourceManager::SpawnEffect("Prefab/FX/GrownUp", 4, Owner());
    // The request goes out after this pause, so that however fast the answer is, the resident
    // doesn't appear under a closed lid.
    co_await Seconds{LidSeconds};
    co_await GrowUp([this, stage](CharacterData& resident) {
        m_newOne = CharacterManager::Instance().Load(Owner(), resident, true);
        stage->Show(*m_newOne);
        ConnectPairing(*m_newOne);
    });
    const Ref newOne = m_newOne;
    newOne->Owner()->SetRotation(glm::quatLookAtLH(Owner()->Forward(), {0, 1, 0}));
    newOne->PlayAnimation(State::Stretching, true);
    // The animation may not count as playing in the frame that asks for it, and the wait below
    // would then end at once.
    co_await NextFrame{};
    // Ends as well if the resident is gone in the meantime.
    co_await Until([newOne] { return !newOne || !newOne->m_animation->IsPlaying(0, State::Stretching); });
}

void GrowthSpot::Introduce() const {
    // Needs ComeOut to have run, which sets m_newOne. The cast is to a reference, so a body of
    // another kind throws std::bad_cast.
    const CharacterData& data = *dynamic_cast<CharacterModel&>(*m_newOne).m_data;
    UIManager::Instance().ShowUI<UICharacterGrowthUpComplete>({.m_characterID = data.Data->Key(),
                                                               .m_skinID = data.m_skinID,
                                                               .m_nickname = data.m_nickName,
                                                               .m_packageID = m_packageID});
}

void GrowthSpot::PutOnLane() {
    // Undoes the pairing made in ComeOut before the resident is moved away from the shell.
    DisconnectPairing(*m_newOne);
    if (const SceneObject* lane = PathFinderManager::Instance().GetSpawnPoint()) {
        m_newOne->m_pathPointID = lane->Id();
        glm::vec3 ground, normal;
        // The shift makes a mask with the single bit of the ground layer; a layer numbered 8, say,
        // would give 256. If the ray finds no ground, the resident keeps its position, since the
        // point isn't filled in.
        if (GameUtil::RaycastPointAndNormal(lane->Position(), ground, normal, true, 1 << Layers::Ground))
            m_newOne->Owner()->SetPosition(ground);
    }
}
