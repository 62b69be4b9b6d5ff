/*
 * Plays the arrival of a visitor and then removes itself. OnCreate hides the seed and files the
 * figures by id; Intro lets the seed fall, swaps it for the chosen figure, waits, and ends in
 * Finish, which can also be called directly to cut the show short.
 */
#include "actors/special_create.h"

#include "actors/island_stage.h"
#include "core/camera_manager.h"
#include "core/game_camera_3d.h"
#include "core/sound_manager.h"
#include "engine/log.h"
#include "engine/scene_object.h"
#include "engine/words.h"
#include "ui/ui_coroutine_skip.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(SpecialCreate);

void SpecialCreate::OnCreate() {
    m_dandelion->Owner()->SetActive(false);
    for (SceneObject* visitor : Owner()->Need("Special").Children()) {
        int32_t id = 0;
        if (!ReadNumber(visitor->Name(), id))
            Log::Error("{} should be named with the id of a visitor", visitor->Path());
        m_specials[id] = visitor;
        visitor->SetActive(false);
    }
}

Routine SpecialCreate::Intro(int32_t specialID, std::function<void()> callback) {
    constexpr float JoySeconds = 3, Room = 3;
    // Somebody might stand where the seed lands.
    IslandStage stage({.view = m_viewPoint->Owner(), .hero = m_dandelion->Owner(), .isEmpty = true, .fliesHome = true});
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    camera.SetRoom(Room);
    m_dandelion->Owner()->SetActive(true);
    m_viewPoint->Play();
    m_dandelion->Play();
    const ClipState* way = m_viewPoint->DefaultClip();
    // Without a clip the wait is zero and the visitor appears at once.
    co_await Seconds{way ? way->Length() : 0};

    m_dandelion->Owner()->SetActive(false);
    SoundManager& sounds = SoundManager::Instance();
    // With an unknown id nobody steps out, but the show runs on, so the callback still comes.
    if (const auto visitor = m_specials.find(specialID); visitor != m_specials.end()) {
        visitor->second->SetActive(true);
        camera.SetHero(visitor->second.Get());
        sounds.PlaySFX("Sound/FX/Tutorial/SD_Npc_Happy");
    }
    sounds.PlaySFX("Sound/FX/SD_BG_etc1");
    co_await Seconds{JoySeconds};

    // Goes before the stage is left, so that nobody can still skip while the show is ending and
    // reach Finish twice.
    UIManager::Instance().Hide<UICoroutineSkip>();
    co_await stage.Leave();
    Finish(callback);
}

void SpecialCreate::Finish(const std::function<void()>& callback) {
    Owner()->Destroy();
    callback();
}
