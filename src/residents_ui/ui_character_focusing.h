#pragma once

#include "actors/character_affection_manager.h"
#include "ui/ui_base.h"

class CharacterModel;

// A resident near by: who they are, or how they look in a photograph.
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
};
