#pragma once

#include <string>
#include <string_view>

#include "engine/component.h"
#include "engine/reflect.h"

class Button;
class UIComponent;

// On a badge: that something waits for the player, and how much. It is red until they have looked at it, then pale, and
// red again once more waits than they saw. They have looked when its screen was open, or its tab was the current one.
//
//     Quest_Noti   noti   NewsMark news=Quests screen=UIQuest
//       CompleteQuestText  badge
//     NewsMark::Show(*this, "Quest_Noti", count, "CompleteQuestText");
//
// Marks of the same news turn pale together, wherever they stand. The save file remembers what was seen by that name.
class NewsMark : public Component {
public:
    // Nothing waits: it goes, and whatever comes next is new.
    void Show(int things);
    // Of a widget, by its name, with the label that counts.
    static void Show(UIComponent& widget, std::string_view mark, int things, std::string_view number = {});
    // In the place of others, which are folded away, as red as the reddest of them.
    void StandFor(int things, bool isNew);
    bool IsNew() const { return m_isNew; }

    void OnLateFrame() override;
    FIELDS(m_news, m_screen, m_tab)

private:
    bool IsLookedAt() const;
    void Paint(bool isNew);

    std::string m_news;
    std::string m_screen;
    Ref<Button> m_tab;  // leads to it where the mark is
    int m_things = -1;  // not known yet
    bool m_isNew = true;
};
