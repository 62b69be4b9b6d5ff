#include "engine/reflect.h"

#include <charconv>

const Field* Type::Find(std::string_view field) const {
    for (const Field& each : fields)
        if (each.name == field) return &each;
    return nullptr;
}

std::optional<int64_t> Type::EnumValue(std::string_view enumerator) const {
    if (enumerator.empty()) return std::nullopt;
    for (size_t value = 0; value < enumerators.size(); ++value)
        if (enumerators[value] == enumerator) return static_cast<int64_t>(value);
    int64_t number = 0;
    const char* end = enumerator.data() + enumerator.size();
    const auto [rest, error] = std::from_chars(enumerator.data(), end, number);
    if (error != std::errc() || rest != end) return std::nullopt;
    return number;
}

std::string Type::EnumName(int64_t value) const {
    if (value >= 0 && value < static_cast<int64_t>(enumerators.size()) && !enumerators[value].empty())
        return std::string(enumerators[value]);
    return std::to_string(value);
}

// The compiler spells "... [values = <Colour::Red, (Colour)1, ...>]": a cast where a value has no name.
std::vector<std::string_view> reflect_detail::SplitEnumerators(std::string_view spelled) {
    spelled = spelled.substr(spelled.rfind('<') + 1);
    spelled = spelled.substr(0, spelled.rfind('>'));
    std::vector<std::string_view> names;
    while (!spelled.empty()) {
        const size_t comma = std::min(spelled.find(", "), spelled.size());
        std::string_view name = spelled.substr(0, comma);
        spelled.remove_prefix(std::min(comma + 2, spelled.size()));
        name.remove_prefix(name.find_last_of(":)") + 1);
        const bool isNumber = name.front() >= '0' && name.front() <= '9';
        names.push_back(isNumber ? std::string_view() : name);
    }
    while (!names.empty() && names.back().empty()) names.pop_back();
    return names;
}
