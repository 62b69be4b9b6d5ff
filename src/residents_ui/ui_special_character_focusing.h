#pragma once

#include "photographs/ui_close_look.h"

// A special visitor near by: a line that is another one every day, their story, and the way to the next of them.
class UISpecialCharacterFocusing : public UICloseLook {
public:
    struct UIArgument : UICloseLook::UIArgument {
        int32_t m_specialID = 0;
    };
    static UIArgument Sample();

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh() override;

private:
    void Set() override;
    void SetMode(Mode mode) override;
    void SetKind();
    void ShowLine();  // today's
    void OnTooltip(const char* button);
    void HideTooltips();
    void OnFavor();
    void OnStory();
    void Visit(int step);  // the next one, or the one before

    int32_t m_specialID = 0;
};
