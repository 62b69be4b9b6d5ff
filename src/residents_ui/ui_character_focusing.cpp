#include "residents_ui/ui_character_focusing.h"

#include "ui/ui_manager.h"

void UICharacterFocusing::AffectionUpdate(CharacterAffectionManager::DoingType /*type*/, int32_t /*previous*/,
                                          int32_t /*affection*/, bool /*isNewLevel*/) {
    UIManager::Instance().Refresh<UICharacterFocusing>();
}
