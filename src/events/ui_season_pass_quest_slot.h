#pragma once

#include "ui/ui_component.h"

// One of today's quests of the season: how far it is, and what it pays.
class UISeasonPassQuestSlot : public UIComponent {
public:
    using OnClaimed = std::function<void(int32_t quest, SceneObject* start)>;
    void SetQuest(int32_t key, OnClaimed callback);

private:
    void OnComplete();

    int32_t m_key = 0;
    OnClaimed m_callback;
};
