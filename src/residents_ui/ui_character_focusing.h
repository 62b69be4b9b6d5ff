#pragma once

#include "actors/character_affection_manager.h"
#include "ui/ui_base.h"

class CharacterModel;
class OpacityGroup;
class SpeechBubbleUI;

// A resident near by: who they are, how fond they are of the player, and what they say.
class UICharacterFocusing : public UIBase {
public:
    enum class Mode : uint8_t { Info, Camera };
    struct UIArgument : Argument {
        CharacterModel* m_model = nullptr;
        Mode m_mode = Mode::Info;
    };
    // The server has confirmed that they are fonder of the player than before.
    void AffectionUpdate(CharacterAffectionManager::DoingType type, int32_t previous, int32_t affection,
                         bool isNewLevel);
    // What guides show in it.
    void StartFootPartsGuide();
    void StartSpecialSkinGuide();

    void OnCreate() override;
    void OnLateFrame() override;
    void OnShow() override;
    void OnRefresh(ArgumentPtr argument) override;
    void OnRefresh() override;
    bool AndroidFunc_GoBack() override;

private:
    void Fill();
    void OnClose();

    Ref<CharacterModel> m_model;
    Ref<SpeechBubbleUI> m_speech;
    Ref<OpacityGroup> m_words;  // what it says
};
