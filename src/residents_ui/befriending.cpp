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
#include "engine/interface/recycling_grid.h"
#include "engine/scene_object.h"
#include "net/server_sync_time.h"
#include "residents_ui/ui_character_focusing.h"
#include "residents_ui/ui_npc_preview_popup.h"
#include "residents_ui/wardrobe.h"
#include "ui/ui_manager.h"
#include "ui/ui_message_popup.h"

// How a resident gets a friend, and loses them: the part of UICharacterFocusing that brings helpers along.

void UICharacterFocusing::OnEquipFriends(const std::string& uid, int32_t key) {
    m_selectableID = uid;
    OnEquipFriends(key);
}

void UICharacterFocusing::OnEquipFriends(int32_t key) {
    CharacterManager& everybody = CharacterManager::Instance();
    const std::string* uid = std::get_if<std::string>(&m_selectableID);
    CharacterBaseModel* newcomer = uid ? everybody.Get(*uid) : nullptr;
    if (!m_model || !newcomer) return;
    // The record names them until the new one is there.
    if (CharacterBaseModel* old = everybody.Get(m_model->m_friendKey)) m_model->AI()->DisconnectPairing(*old);
    StartRoutine(OnEquipFriends(key, newcomer, *uid));
}

Routine UICharacterFocusing::OnEquipFriends(int32_t key, Ref<CharacterBaseModel> npc, std::string uid) {
    constexpr float PivotSeconds = 0.25f, FlightSeconds = 1, JoySeconds = 2, EffectSeconds = 5;
    UIManager& screens = UIManager::Instance();
    // Nobody leaves in the middle: the friend would stay behind unseen.
    screens.SetScreenLock();
    SetActive("ScrollRect", false);
    m_textList["Nickname"]->Owner()->SetActive(false);
    const Ref<CharacterModel> resident = m_model;
    SceneObject* place = resident->Owner()->Find("Friends");
    glm::vec3 ground{0}, normal{0};
    if (place && GameUtil::RaycastPointAndNormal(place->Position(), ground, normal, true, 1 << Layers::Ground)) {
        m_focusType = FocusType::Character;
        npc->Owner()->SetActive(false);
        if (!CameraManager::Instance().m_worldCamera->IsFocusingObject(resident->Owner()->Id())) {
            LookAtResident();
            co_await Seconds{FlightSeconds};
        }
        const glm::vec3 pivot = resident->m_pivot->LocalPosition();
        resident->LocalMovePivot((place->LocalPosition() + resident->PivotOrigin) / 2.0f, PivotSeconds, {});
        ShowName();
        npc->Owner()->SetPosition(ground);
        resident->AI()->ConnectPairing(*npc);
        resident->m_data->m_friendID = key;
        resident->m_friendKey = uid;
        m_loopGridView->Redraw();
        Wardrobe::Send(*resident->m_data, [resident, self = Ref(this)] {
            if (!resident) return;
            resident->m_data->m_connectedTime = Now();
            if (self && self->m_model) self->SetEquippedSlots();
            CharacterAffectionManager::Instance().Doing(CharacterAffectionManager::Make_Friends, *resident->m_data);
        });

        SoundManager::Instance().PlaySFX("Sound/Facilities/SD_Ui_CreatB_01");
        ResourceManager::SpawnEffect("Prefab/FX/FX_NP_Creat", ground, {}, EffectSeconds, resident->Owner());
        npc->Owner()->SetActive(true);
        for (const auto& [who, shows] :
             {std::pair<CharacterBaseModel*, CharacterAnimationState>{resident.Get(), CharacterAnimationState::Clap},
              {npc.Get(), CharacterAnimationState::Point}}) {
            who->AI()->ResetDoingNow(true);
            CharacterBehaviorUnit::OnPlayAnimation(who->AI(), shows);
            ResourceManager::SpawnEffect("Prefab/FX/FX_NP_Friendship", who->Owner()->Position(), {}, EffectSeconds,
                                         who->Owner());
        }
        co_await Seconds{JoySeconds};
        resident->LocalMovePivot(pivot, PivotSeconds, {});
        co_await Seconds{PivotSeconds};
    }
    m_textList["Nickname"]->Owner()->SetActive(true);
    ShowName();
    screens.SetScreenUnlock();
    OnClose();
    if (resident->m_data->m_friendID != 0) ShowFriend(true);
}

void UICharacterFocusing::ShowFriend(bool isNew) {
    const auto preview = std::make_shared<UINpcPreviewPopup::UIArgument>();
    preview->m_character = m_model.Get();
    preview->m_linked = true;
    preview->m_uid = m_model->m_friendKey;
    preview->m_data = TableDataManager::GetData<DSNpc>(m_model->m_data->m_friendID);
    preview->m_disableLink = isNew;
    UIManager::Instance().ShowUI<UINpcPreviewPopup>(preview);
}

void UICharacterFocusing::OnUnEquipFriends(const std::string& uid, int32_t /*key*/) {
    if (uid == m_model->m_friendKey) {
        LookAtResident();
        Wardrobe::EndFriendship(*m_model);
        return SendDeco();
    }
    constexpr int32_t GoodbyeText = 14, BackToMeadowText = 923, YesText = 1, NoText = 2;
    UIMessagePopup::Ask({.m_titleText = Text(GoodbyeText),
                         .m_messageText = Text(BackToMeadowText),
                         .m_positiveBtnText = Text(YesText),
                         .m_negativeBtnText = Text(NoText),
                         .m_positive = [self = Ref(this), uid] {
                             CharacterModel* host = Wardrobe::FriendOf(CharacterManager::Instance().Get(uid));
                             if (!host) return;
                             Wardrobe::EndFriendship(*host);
                             if (self) self->m_loopGridView->Redraw();
                             Wardrobe::Send(*host->m_data);
                         }});
}
