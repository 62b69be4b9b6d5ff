#pragma once

#include "ui/ui_component.h"

class QuestData;

// A wish of the whale. One that has come true pays; any other leads to where it does, or says what is missing.
class UIQuestSlot : public UIComponent {
public:
    void SetDoingQuest(int32_t key);
    void SetLockedSlot(int32_t index);
    void SetQuestName(int32_t key);

private:
    // Of the quest that was tapped: the row may show another one by now.
    void OnComplete(int32_t key);
    static void OnNavigation(int32_t key);
    static void LeadTo(const QuestData& quest);
};
