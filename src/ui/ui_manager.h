#pragma once

#include <string_view>

#include "core/mono_singleton.h"

// Shows the screens of the game. A screen goes by the name of its class, which needs no more than a declaration:
//     UIManager::Instance().Refresh<class UIHeader>();
class UIManager : public MonoSingleton<UIManager> {
public:
    // Has the screen show what is true now, if it is open.
    template<class T> void Refresh() { Refresh(TypeName<T>()); }
    void Refresh(std::string_view /*uiName*/) {}
    bool IsShowUI(std::string_view /*uiName*/) const { return false; }
    void ShowUI(std::string_view /*uiName*/) {}
    // Fades all screens in or out, for a player who comes back or goes.
    void ActivateUI(float /*seconds*/) {}
    void DeActivateUI(float /*seconds*/) {}
};
