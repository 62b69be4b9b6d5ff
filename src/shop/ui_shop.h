#pragma once

#include "ui/ui_base.h"

// What money, moonstones and tickets buy, a section for each. The sections are templates of their own, made of widgets
// that each know their product and fill themselves whenever they are switched on.
class UIShop : public UIBase {
public:
    enum class DisplayType { Package, GameMoney, Ticket, RandomBox };

    // Opens it there once it can sell; see SetDisplay.
    static void Open(DisplayType type, float verticalNormalizedPosition);
    // Whether it is open and nothing lies over it.
    static bool IsInFront();
    // What can be had without paying for it now. Its tab has a badge.
    static int CountPresents();
    // Turns to a tab, from its upper end (1) to its lower one (0).
    void SetDisplay(DisplayType type, float verticalNormalizedPosition);

    void OnCreate() override;
    void OnShow() override;
    using UIBase::OnRefresh;
    void OnRefresh() override;

private:
    void ShowSection();
    void SetNoti();
    Routine Turn(float verticalNormalizedPosition);

    DisplayType m_displayType = DisplayType::Package;
    RoutineHandle m_turning;
};
