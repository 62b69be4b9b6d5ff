#pragma once

#include "player/whale_emotion.h"
#include "ui/ui_base.h"

// The whale: its name, how it feels, and how far it has grown.
class UILandscapeWhaleInfoPopup : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnRefresh() override;

private:
    void ShowMood();

    WhaleEmotionState m_mood{};
};
