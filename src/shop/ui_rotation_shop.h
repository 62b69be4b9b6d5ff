#pragma once

#include "engine/interface/recycling_view.h"
#include "ui/ui_base.h"

class CountdownTimer;
class RecyclingGrid;

// What the shop's keeper has behind the counter today.
class UIRotationShop : public UIBase {
public:
    struct UIArgument : Argument {
        std::function<void()> m_callback;  // when it is closed
    };

    static UIArgument Sample();  // also lays something on an empty counter

    // Has the server name today's offers, and goes on then. The screen is covered meanwhile.
    static void Fetch(std::function<void()> then);

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh() override;
    void Close();

    FIELDS_AFTER(UIBase, m_loopGridView)

private:
    void Fill(RecyclingView::Scroll scroll);
    SceneObject* OnGetItemByIndex(int index);
    void StartCountdown();
    Routine OnNextDay();
    void OnRotation();

    Ref<RecyclingGrid> m_loopGridView;
    Ref<CountdownTimer> m_timer;
    std::function<void()> m_callback;
};
