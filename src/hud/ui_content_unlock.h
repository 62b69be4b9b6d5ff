#pragma once

#include "ui/ui_base.h"

class ClipPlayer;

// Announces that a part of the game has opened.
class UIContentUnlock : public UIBase {
public:
    enum class ContentType { Parts_Foot, Parts_SpecialSkin, Aquarium, MysticAbility };
    struct UIArgument : Argument {
        ContentType m_contentType = ContentType::Parts_Foot;
        std::function<void()> m_callback;  // whenever it is closed
    };

    void OnCreate() override;
    void OnShow() override;
    void Hide() override;
    // The end of the screen's own animation. The mystic ability begins to work now and shows what it changes.
    void CompletedUnlock();

private:
    Ref<ClipPlayer> m_animation;
};
