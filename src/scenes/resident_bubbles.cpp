/*
 * Decides in each call whether the photograph bubble and the speech bubble should hang, and over
 * whom. The world holds one reference for each kind, and the resident below holds another in m_ui;
 * Hang sets the resident's and TakeAway clears both. A resident whose reference is set is not
 * free, which keeps the two kinds apart. Taps lead to the camera's focus on that resident.
 */
#include "scenes/resident_bubbles.h"

#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/character_ui.h"
#include "bubbles/floating_ui.h"
#include "common/game_util.h"
#include "common/tables/game_setting.h"
#include "core/camera_manager.h"
#include "net/server_sync_time.h"
#include "player/character_data.h"
#include "player/quest_container.h"
#include "player/user_duration.h"
#include "scenes/main_controller.h"
#include "ui/ui_manager.h"

namespace {
using Residents = std::vector<CharacterModel*>;

// Those whom the player knows, who have time, and a place for a bubble.
Residents WhoHasTime() {
    Residents residents = CharacterManager::Instance().GetLazyCharacters<CharacterModel>(0);
    std::erase_if(residents,
                  [](const CharacterModel* each) { return !each->m_data || !each->m_ui || !each->m_uiTarget; });
    return residents;
}

// Every character is searched, not just those with time, since the one under the bubble may have
// become busy since it was hung.
void Leave(const FloatingUI* bubble) {
    for (CharacterModel* each : CharacterManager::Instance().GetAll<CharacterModel>(false))
        if (each->m_ui && each->m_ui->m_floatingUI == bubble) each->m_ui->m_floatingUI = nullptr;
}

void TakeAway(Ref<FloatingUI>& bubble) {
    if (!bubble) return;
    // This has to come before the reference is cleared, as residents are matched by the bubble's
    // pointer.
    Leave(bubble.Get());
    bubble->Owner()->SetActive(false);
    bubble = nullptr;
}

FloatingUI* Hang(FloatingUI::FloatingType type, CharacterModel& over, SceneObject* canvas) {
    FloatingUI* bubble = FloatingUI::Get(type, canvas);
    if (!bubble) return nullptr;
    bubble->Active(&*over.m_uiTarget);
    over.m_ui->m_floatingUI = bubble;
    UIManager::Instance().Refresh<class UIFooter>();
    return bubble;
}

bool IsFree(const CharacterModel* resident) { return !resident->m_ui->m_floatingUI; }

bool CanHang(const MainController& world) {
    const SceneObject* canvas = world.WorldSpaceCanvas();
    return canvas && canvas->IsActive();
}

// Whether the player looks closely at whoever has something to say.
bool IsBeingHeard(const MainController& world) {
    // Without this, a null bubble would match any resident who has none, and whoever is in focus
    // would count as heard.
    if (!world.m_simpleBubbleUI) return false;
    const GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    return std::ranges::any_of(CharacterManager::Instance().GetAll<CharacterModel>(false), [&](const auto* each) {
        return each->m_ui && each->m_ui->m_floatingUI == world.m_simpleBubbleUI &&
               camera.IsFocusingObject(each->Owner()->Id());
    });
}
}  // namespace

void ResidentBubbles::AskForPhotograph(MainController& world) {
    // Once the quest is no longer due, the bubble goes, even if the canvas is hidden.
    if (!UserData::UserQuest->IsCameraQuestDue()) return TakeAway(world.m_cameraUI);
    if (world.m_cameraUI || !CanHang(world)) return;
    Residents candidates = WhoHasTime();
    std::erase_if(candidates, [](const CharacterModel* each) { return !IsFree(each); });
    if (candidates.empty()) return;
    CharacterModel& chosen = *GameUtil::ShuffleArray(candidates, Now().Millisecond()).front();
    world.m_cameraUI = Hang(FloatingUI::CameraQuest, chosen, world.WorldSpaceCanvas());
    if (world.m_cameraUI)
        world.m_cameraUI->SetCallBack(
            WhileThere(&chosen, [&world, &chosen] { world.OnFocusIn(chosen, UICharacterFocusing::Mode::Camera); }));
}

void ResidentBubbles::Speak(MainController& world) {
    // While the player looks at the speaker, the bubble neither runs out nor moves to somebody
    // else.
    if (IsBeingHeard(world)) return;
    UserData::Duration& times = *UserData::UserDuration;
    const DateTime now = Now();
    const int32_t round = GameSetting::Int("CharacterSpeechDuration") + GameSetting::Int("CharacterSpeechLifeTime");
    // A speech bubble belongs to the time after m_nextCharacterSpeech. If that time lies ahead and
    // a bubble still hangs, it is taken away and a new time is set.
    if (HasEnded(times.m_nextCharacterSpeechRefresh, round, now) ||
        (times.m_nextCharacterSpeech >= now && world.m_simpleBubbleUI)) {
        times.RefreshCharacterSpeechTime();
        return TakeAway(world.m_simpleBubbleUI);
    }
    if (times.m_nextCharacterSpeech >= now || world.m_simpleBubbleUI || !CanHang(world)) return;
    const Residents residents = WhoHasTime();
    if (residents.size() < 2) return times.RefreshCharacterSpeechTime();  // nobody talks to the air
    // Residents with a bubble get the highest possible number and so come last. With 3, 1 and 0
    // things worn, where the last already has a bubble, the one with 1 speaks.
    const auto wornThings = [](const CharacterModel* each) {
        return IsFree(each) ? each->m_data->EquippedPropCount() : std::numeric_limits<int32_t>::max();
    };
    CharacterModel& speaker = **std::ranges::min_element(residents, {}, wornThings);
    world.m_simpleBubbleUI = Hang(FloatingUI::SimpleBubble, speaker, world.WorldSpaceCanvas());
    if (world.m_simpleBubbleUI)
        world.m_simpleBubbleUI->SetCallBack(
            WhileThere(&speaker, [&world, &speaker] { world.OnFocusIn(speaker, UICharacterFocusing::Mode::Info); }));
}

// To be called while the camera still focuses the speaker, otherwise nothing happens. The new time
// is needed too: with the old one already past, the next Speak could hang a bubble at once.
void ResidentBubbles::EndSpeech(MainController& world) {
    if (!IsBeingHeard(world)) return;
    UserData::UserDuration->RefreshCharacterSpeechTime();
    TakeAway(world.m_simpleBubbleUI);
}
