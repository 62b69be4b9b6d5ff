/*
 * Gives the bare class name of an object from its runtime type, demangled where that works.
 */
#include "data/container_base.h"

#include <cxxabi.h>

std::string ClassName(const Object& object) {
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(typeid(object).name(), nullptr, nullptr, nullptr), &std::free);
    const std::string_view whole = name ? name.get() : typeid(object).name();
    // Without a colon rfind gives npos, and npos + 1 wraps to 0: the whole name stays.
    return std::string(whole.substr(whole.rfind(':') + 1));
}
