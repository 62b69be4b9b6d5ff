#pragma once

#include "net/platform_kit.h"
#include "ui/ui_base.h"

// The notices and the community page of a game that is in no store: each says in a few words what will be there.
class UIGuestPage : public UIBase {
public:
    struct UIArgument : Argument {
        PlatformKit::Page m_page = PlatformKit::Page::Notice;
        std::function<void()> m_closed;
    };

    static UIArgument Sample();
    void OnCreate() override;
    void OnShow() override;
    void Hide() override;
};
