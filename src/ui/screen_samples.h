#pragma once

#include "ui/ui_base.h"

// Screens with made-up content: for the line `open` of plays, and for the test that opens every screen. A screen is
// opened with what its class answers as Sample(), else with an empty UIArgument of it, else with nothing.
namespace ScreenSamples {
using Maker = UIBase::ArgumentPtr (*)();
void Register(std::string_view screen, Maker make);
Maker Find(std::string_view screen);  // null for a screen that nobody registered

template<class T> UIBase::ArgumentPtr Make() {
    if constexpr (requires { UIBase::Wrap(T::Sample()); })
        return UIBase::Wrap(T::Sample());
    else if constexpr (requires { T::Sample(); })
        return T::Sample();  // a message as GameNotificationManager keeps them
    else if constexpr (requires { typename T::UIArgument; })
        return UIBase::Wrap(typename T::UIArgument{});
    else
        return nullptr;
}

// FIELDS in a screen's class hides the fields of UIBase: its template could no longer say isSheet.
template<class T> consteval bool HasFieldsOfUIBase() {
    bool has = false;
    T::template VisitFields<T>([&]<auto member>(std::string_view name) { has |= name == "m_isSheet"; });
    return has;
}
}  // namespace ScreenSamples

// Makes a screen known to its template, and to the samples. One line in its .cpp file.
#define REGISTER_SCREEN(T)                                                                                             \
    REGISTER_COMPONENT(T);                                                                                             \
    static_assert(ScreenSamples::HasFieldsOfUIBase<T>(), "write FIELDS_AFTER(UIBase, ...) in place of FIELDS(...)");   \
    [[maybe_unused]] static const bool sampled_##T = (ScreenSamples::Register(#T, &ScreenSamples::Make<T>), true)
