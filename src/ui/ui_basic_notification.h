#pragma once

#include "engine/tween.h"
#include "ui/ui_game_notification_base.h"

// A toast. It closes by itself after a while, or at a tap; a second button takes the player to what it is about.
class UIBasicNotification : public UIGameNotificationBase {
public:
    static ArgumentPtr Sample();

    void OnCreate() override;
    void OnShow() override;
    void OnShowFinished() override;
    void OnLateFrame() override;
    void Hide() override;
    // Another message comes. If it says the same, this one stays for it, and answers true; else it soon makes way.
    bool StaysWith(const std::string& nextText);
    FIELDS_AFTER(UIGameNotificationBase, m_delay, m_aside, m_asideWidth, m_asideFontSize)

private:
    void OnShortCut();
    void HideLater(float seconds);
    void LeaveHeadingFree(float seconds);

    float m_delay = 3;
    glm::vec2 m_aside{0};  // how far it moves for a sheet, and how it is there
    float m_asideWidth = 0, m_asideFontSize = 0;
    bool m_isAside = false;
    Tween m_glides;
    glm::vec2 m_size{0};  // at least, where it has room
    float m_fontSize = 0;
};
