#pragma once

#include <functional>
#include <string>

#include "engine/component.h"

// "OnClose" for &UIOption::OnClose.
template<auto method> consteval std::string_view MethodName() {
    std::string_view text = __PRETTY_FUNCTION__;
    text = text.substr(0, text.rfind(']'));
    return text.substr(text.find_last_of(":&") + 1);
}

// What a tap on a button does: an operation of a widget, or a lambda with a name. Actions are told apart by that name,
// so a screen may add its own each time that it opens. One whose owner has gone does nothing.
struct ClickAction {
    std::string name;
    Ref<Component> owner;
    std::function<void()> call;

    template<auto method, class T> static ClickAction Of(T* owner) {
        return {std::string(MethodName<method>()), owner, [owner] { (owner->*method)(); }};
    }
};
