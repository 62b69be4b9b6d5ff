#include "actors/special_create.h"

#include "actors/character_manager.h"
#include "core/game_camera_3d.h"
#include "core/sound_manager.h"
#include "engine/log.h"
#include "engine/scene_object.h"
#include "engine/words.h"
#include "hud/island_shows.h"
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
    constexpr float JoySeconds = 3, WayBackSeconds = 1;
    IslandShows::SetSurroundings(false);
    CharacterManager::Instance().IsShow = false;  // somebody might stand where the seed lands
    IslandShows::Eye().OnFixedCamera(m_viewPoint->Owner());
    m_dandelion->Owner()->SetActive(true);
    m_viewPoint->Play();
    m_dandelion->Play();
    const ClipState* way = m_viewPoint->DefaultClip();
    co_await Seconds{way ? way->Length() : 0};

    m_dandelion->Owner()->SetActive(false);
    SoundManager& sounds = SoundManager::Instance();
    if (const auto visitor = m_specials.find(specialID); visitor != m_specials.end()) {
        visitor->second->SetActive(true);
        sounds.PlaySFX("Sound/FX/Tutorial/SD_Npc_Happy");
    }
    sounds.PlaySFX("Sound/FX/SD_BG_etc1");
    co_await Seconds{JoySeconds};

    IslandShows::Eye().OnFocusing(nullptr, 0, 0);
    co_await Seconds{WayBackSeconds};
    UIManager::Instance().Hide<UICoroutineSkip>();
    Finish(callback);
}

void SpecialCreate::Finish(const std::function<void()>& callback) {
    IslandShows::Eye().OnFocusing(nullptr, 0, 0);
    IslandShows::SetSurroundings(true);
    CharacterManager::Instance().IsShow = true;
    Owner()->Destroy();
    callback();
}
