/*
 * The parts of the type tables that need no template: finding a field by name, turning enum values
 * into names and back, and cutting enumerator names out of the compiler's spelling.
 */
#include "engine/reflect.h"

#include "engine/words.h"

const Field* Type::Find(std::string_view field) const {
    for (const Field& each : fields)
        if (each.name == field) return &each;
    return nullptr;
}

std::optional<int64_t> Type::EnumValue(std::string_view enumerator) const {
    // Values without a name have an empty entry, which an empty text would match.
    if (enumerator.empty()) return std::nullopt;
    for (size_t value = 0; value < enumerators.size(); ++value)
        if (enumerators[value] == enumerator) return static_cast<int64_t>(value);
    int64_t number = 0;
    return ReadNumber(enumerator, number) ? std::optional(number) : std::nullopt;
}

// A value without a name becomes its number, which EnumValue reads back.
std::string Type::EnumName(int64_t value) const {
    if (value >= 0 && value < static_cast<int64_t>(enumerators.size()) && !enumerators[value].empty())
        return std::string(enumerators[value]);
    return std::to_string(value);
}

// The compiler spells "... [values = <Colour::Red, (Colour)1, ...>]": a cast where a value has no name.
size_t reflect_detail::SplitEnumerators(std::string_view spelled, std::string_view* names) {
    spelled = spelled.substr(spelled.rfind('<') + 1);
    spelled = spelled.substr(0, spelled.rfind('>'));
    size_t count = 0;
    for (size_t value = 0; !spelled.empty(); ++value) {
        const size_t comma = std::min(spelled.find(", "), spelled.size());
        std::string_view name = spelled.substr(0, comma);
        spelled.remove_prefix(std::min(comma + 2, spelled.size()));
        // Cuts up to the last colon or bracket; with neither, npos + 1 is 0 and nothing goes.
        name.remove_prefix(name.find_last_of(":)") + 1);
        if (name.front() >= '0' && name.front() <= '9') continue;
        names[value] = name;
        count = value + 1;
    }
    return count;
}

template const Type& TypeOf<bool>();
template const Type& TypeOf<int32_t>();
template const Type& TypeOf<int64_t>();
template const Type& TypeOf<float>();
template const Type& TypeOf<std::string>();
template const Type& TypeOf<glm::vec2>();
template const Type& TypeOf<glm::vec3>();
template const Type& TypeOf<glm::vec4>();
template const Type& TypeOf<std::vector<int32_t>>();
template const Type& TypeOf<std::vector<std::string>>();
