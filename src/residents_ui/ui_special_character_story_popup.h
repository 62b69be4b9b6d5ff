#pragma once

#include "ui/ui_base.h"

// A page of a picture book: the story of a special visitor.
class UISpecialCharacterStoryPopup : public UIBase {
public:
    struct UIArgument : Argument {
        int32_t m_specialID = 0;
        std::function<void()> m_callback;  // when the player has read it
    };
    static UIArgument Sample();

    void OnCreate() override;
    void OnShow() override;

private:
    void OnFavor();
    void OnClose();
};
