#pragma once

#include <functional>
#include <string>

class UIBase;

// For a button of a screen that leads to where things are sold for money:
//
//     void UIHeader::OnShop() {
//         PassStoreGate(*this, "Btn_Shop", [] { UIManager::Instance().ShowUI("UIShop"); });
//     }
//
// The store has to answer first, behind a cover. Where it can't sell, the button takes no taps for ten seconds, and
// then lets the player try again. The action comes at once or later, and never once the screen has closed.
void PassStoreGate(UIBase& from, std::string button, std::function<void()> action);
