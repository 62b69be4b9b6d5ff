#pragma once

#include <functional>

#include "ui/outside_screen.h"

// Where the store of this machine asks for money.
class StoreSheet : public OutsideScreen {
public:
    static void Open(std::string title, std::string price, std::function<void(bool buys)> answer);

    void OnCreate() override;
    void OnFrame() override;

private:
    void OnCancel() override { Answer(false); }
    void OnBuy() { Answer(true); }
    void Answer(bool buys);

    std::function<void(bool buys)> m_answer;
    float m_calm = 0;  // seconds
};
