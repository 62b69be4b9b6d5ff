#pragma once

#include "ui/ui_base.h"

// Photo mode: the world without header and footer, until the player goes back.
class UICamera : public UIBase {
public:
    struct UIArgument : Argument {
        bool m_hideCharacterVisibleToggle = false;
        std::function<void()> m_callback;
    };

    void OnCreate() override;
    void OnRefresh(ArgumentPtr argument) override;
    void OnShow() override;
    bool AndroidFunc_GoBack() override;

    // Runs once, when the player closes the screen, after what was added before.
    void AddCallback(std::function<void()> callback);

private:
    void OnClose();

    std::vector<std::function<void()>> m_callback;
};
