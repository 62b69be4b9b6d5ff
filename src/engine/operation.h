#pragma once

#include <string>
#include <string_view>

#include "engine/component.h"

// Operations of components that authored things (clip events) call by name, with a whole number, a text or nothing. One
// line in the .cpp file of the class:
//
//     REGISTER_OPERATION(PlaySfx, PlaySFX);
namespace Operations {
using Call = bool (*)(Component& component, std::string_view argument);  // false: not an object of that class

void Register(std::string_view name, Call call);
// Calls it on every component of the object that has it. False when none has.
bool Run(SceneObject* object, std::string_view name, std::string_view argument);
int ToNumber(std::string_view argument);  // 0 when it is none
}  // namespace Operations

namespace operation_detail {
template<class T, class R> void Invoke(T& component, R (T::*operation)(), std::string_view) {
    (component.*operation)();
}
template<class T, class R, class A> void Invoke(T& component, R (T::*operation)(A), std::string_view argument) {
    if constexpr (std::is_integral_v<A>)
        (component.*operation)(static_cast<A>(Operations::ToNumber(argument)));
    else
        (component.*operation)(std::remove_cvref_t<A>(argument));
}
template<class T, auto operation> bool Call(Component& component, std::string_view argument) {
    T* target = dynamic_cast<T*>(&component);
    if (target) Invoke<T>(*target, operation, argument);
    return target != nullptr;
}
}  // namespace operation_detail

#define REGISTER_OPERATION(T, operation)                                                                               \
    [[maybe_unused]] static const bool registered_##T##_##operation =                                                  \
        (Operations::Register(#operation, &operation_detail::Call<T, &T::operation>), true)
