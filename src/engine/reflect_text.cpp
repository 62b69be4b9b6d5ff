/*
 * Turns values into text and back through their Type. ReadValue and WriteValue switch on the kind;
 * lists, records and optionals come back to them for their parts, so nesting follows the
 * description. Reading answers an empty string on success and otherwise words for what was
 * expected, which outer levels hand on. A list or record that fails keeps what was read before the
 * failing part. ReadNumbers and WriteNumbers do the same for plain runs of floats, on which
 * rotations build.
 */
#include <charconv>

#include <fmt/format.h>

#include "engine/reflect.h"
#include "engine/words.h"

namespace {
std::string_view Trimmed(std::string_view text) {
    while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
    while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
    return text;
}

// Calls take(part) for each part between the separators; an empty text has none.
template<class F> void Split(std::string_view text, char separator, F&& take) {
    // The loop ends once only spaces are left, so "1, 2," gives two parts, while "1,,2" gives
    // three with an empty one in the middle.
    while (!Trimmed(text).empty()) {
        const size_t end = std::min(text.find(separator), text.size());
        take(Trimmed(text.substr(0, end)));
        // Without a further separator, end is the whole length and end + 1 would go past it, which
        // remove_prefix doesn't allow.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
}

std::string ReadInteger(const Type& type, void* value, std::string_view text) {
    const int bits = int(type.size) * 8;
    if (!type.isSigned) {
        uint64_t number = 0;
        // A shift by all 64 bits is undefined, so bits is checked first. For one byte, 255 >> 8 is
        // 0 and passes, 300 >> 8 is 1 and is refused.
        if (!ReadNumber(text, number) || (bits < 64 && number >> bits)) return "a whole number from 0";
        type.setInteger(value, int64_t(number));
        return {};
    }
    int64_t number = 0;
    if (!ReadNumber(text, number)) return "a whole number";
    // For one byte the limit is INT64_MAX >> 56, or 127, and the lowest number is -127 - 1 = -128.
    // Written this way, 64 bits don't overflow either.
    if (const int64_t limit = INT64_MAX >> (64 - bits); number > limit || number < -limit - 1)
        return fmt::format("a whole number up to {}", limit);
    type.setInteger(value, number);
    return {};
}

std::string ReadEnum(const Type& type, void* value, std::string_view text) {
    if (const auto number = type.EnumValue(text)) return type.setInteger(value, *number), std::string();
    std::string names;
    for (const std::string_view each : type.enumerators)
        if (!each.empty()) names += (names.empty() ? "" : ", ") + std::string(each);
    return "one of " + names;
}

std::string ReadBool(void* value, std::string_view text) {
    const bool isOn = text == "on" || text == "true" || text == "yes" || text == "1";
    if (!isOn && text != "off" && text != "false" && text != "no" && text != "0") return "on or off";
    *static_cast<bool*>(value) = isOn;
    return {};
}

std::string ReadList(const Type& type, void* value, std::string_view text) {
    const Type& element = type.element();
    std::string expected;
    size_t index = 0;
    // The old elements go first, so an empty text gives an empty list. An array gets default
    // elements instead and keeps them where parts are missing.
    type.clear(value);
    // Elements that contain commas are parted by semicolons: "1, 2; 3, 4" is two vec2.
    Split(text, element.hasCommas ? ';' : ',', [&](std::string_view part) {
        // Split can't be stopped, so the parts after the first failure are skipped here.
        if (!expected.empty()) return;
        // A full array answers null. The pointer is used up before the next add, which may move a
        // vector's elements.
        void* added = type.add(value, nullptr, index++);
        expected = added ? ReadValue(element, added, part) : fmt::format("at most {} of them", type.count(value));
    });
    return expected;
}

std::string ReadRecord(const Type& type, void* value, std::string_view text) {
    std::string expected;
    size_t index = 0;
    Split(text, ',', [&](std::string_view part) {
        if (!expected.empty()) return;
        // Values go to fields by position. Too few leave the later fields as they were; one too
        // many is an error.
        if (index == type.fields.size()) {
            expected = fmt::format("at most {} values", index);
            return;
        }
        const Field& field = type.fields[index++];
        expected = ReadValue(field.type(), field.In(value), part);
        if (!expected.empty()) expected += fmt::format(" for {}", field.name);
    });
    return expected;
}
}  // namespace

std::string ReadValue(const Type& type, void* value, std::string_view text) {
    using Kind = Type::Kind;
    switch (type.kind) {
    case Kind::Bool:
        return ReadBool(value, text);
    case Kind::Integer:
        return ReadInteger(type, value, text);
    case Kind::Enum:
        return ReadEnum(type, value, text);
    case Kind::Real: {
        double number = 0;
        if (!ReadNumber(text, number) || !std::isfinite(number)) return "a number";
        type.setReal(value, number);
        return {};
    }
    case Kind::Text:
        *static_cast<std::string*>(value) = text;
        return {};
    case Kind::Custom:
        return type.read(value, text) ? std::string() : fmt::format("a {}", type.name);
    case Kind::List:
        return ReadList(type, value, text);
    case Kind::Record:
        return ReadRecord(type, value, text);
    case Kind::Optional:
        // An empty text leaves no value. Otherwise add makes a fresh one before the text is read,
        // and it stays even if reading fails.
        type.clear(value);
        return text.empty() ? std::string() : ReadValue(type.element(), type.add(value, nullptr, 0), text);
    case Kind::Map:
    case Kind::Reference:
        break;
    }
    return "nothing: this field can't be written as one text";
}

std::string WriteValue(const Type& type, const void* value) {
    using Kind = Type::Kind;
    switch (type.kind) {
    case Kind::Bool:
        return *static_cast<const bool*>(value) ? "on" : "off";
    case Kind::Integer:
        return type.isSigned ? fmt::to_string(type.getInteger(value))
                             : fmt::to_string(uint64_t(type.getInteger(value)));
    case Kind::Enum:
        return type.EnumName(type.getInteger(value));
    case Kind::Real:
        // A float is written as a float: 0.1f gives 0.1, where its double would give
        // 0.10000000149011612.
        return type.size == sizeof(float) ? fmt::to_string(float(type.getReal(value)))
                                          : fmt::to_string(type.getReal(value));
    case Kind::Text:
        return *static_cast<const std::string*>(value);
    case Kind::Custom:
        return type.write(value);
    case Kind::Reference:
        return fmt::format("#{}", type.idOf(value));
    case Kind::Record: {
        std::string text;
        for (const Field& field : type.fields)
            text += (text.empty() ? "" : ", ") + WriteValue(field.type(), field.In(value));
        return text;
    }
    case Kind::List:
    case Kind::Map:
    case Kind::Optional:
        break;
    }
    struct Walk {
        const Type& type;
        std::string text;
    } walk{type, {}};
    // forEach takes a plain function pointer, which can't capture anything, so type and text
    // travel through context. Maps hand in a key, lists and optionals null.
    type.forEach(value, &walk, [](void* context, const void* key, const void* each) {
        Walk& its = *static_cast<Walk*>(context);
        const Type& element = its.type.element();
        if (!its.text.empty()) its.text += element.hasCommas ? "; " : ", ";
        if (key) its.text += WriteValue(its.type.key(), key) + ": ";
        its.text += WriteValue(element, each);
    });
    return walk.text;
}

std::string WriteNumbers(std::span<const float> numbers) { return fmt::format("{}", fmt::join(numbers, ", ")); }

static bool ReadColour(std::string_view digits, std::span<float> numbers) {
    if ((digits.size() != 6 && digits.size() != 8) || numbers.size() != 4) return false;
    // Six digits leave the fourth number at 1: "ffcc00" gives 255 / 255 = 1, 204 / 255 = 0.8, 0
    // and 1.
    numbers[3] = 1;
    for (size_t i = 0; i < digits.size() / 2; ++i) {
        int part = 0;
        const char* end = digits.data() + 2 * i + 2;
        // Both digits have to be used up: "1g" stops after the 1 and is refused.
        if (const auto [rest, error] = std::from_chars(end - 2, end, part, 16); error != std::errc() || rest != end)
            return false;
        numbers[i] = float(part) / 255;
    }
    return true;
}

bool ReadNumbers(std::string_view text, std::span<float> numbers) {
    if (text.starts_with('#')) return ReadColour(text.substr(1), numbers);
    size_t index = 0;
    bool isGood = true;
    Split(text, ',', [&](std::string_view part) {
        // The order matters: the index is checked before numbers[index++] is touched, and after a
        // failure nothing more is read.
        isGood = isGood && index < numbers.size() && ReadNumber(part, numbers[index++]);
    });
    // The count has to match exactly: "1, 2" for three numbers ends at index 2 and fails, though
    // two are already written.
    return isGood && index == numbers.size();
}

std::string TextForm<glm::quat>::Write(const glm::quat& rotation) {
    // The turn (y) comes last, so the angles are read off turn * tilt * roll.
    const glm::mat3 m = glm::mat3_cast(rotation);
    // glm indexes column first, and m[2][1] is -sin(tilt). Rounding can push it just past 1, where
    // asin would give NaN.
    const float tilt = std::asin(std::clamp(-m[2][1], -1.0f, 1.0f));
    // From about 89.74 degrees up or down, turn and roll go about nearly the same axis and can't
    // be told apart; the turn gets all of it and roll is 0.
    const bool isUpright = std::abs(m[2][1]) > 0.99999f;
    const float turn = isUpright ? std::atan2(-m[0][2], m[0][0]) : std::atan2(m[2][0], m[2][2]);
    const float roll = isUpright ? 0 : std::atan2(m[0][1], m[1][1]);
    const float degrees[] = {glm::degrees(tilt), glm::degrees(turn), glm::degrees(roll)};
    return WriteNumbers(degrees);
}

bool TextForm<glm::quat>::Read(std::string_view text, glm::quat& rotation) {
    glm::vec3 degrees;
    if (!ReadNumbers(text, {&degrees[0], 3})) return false;
    const glm::vec3 angles = glm::radians(degrees);
    // Has to stay the order that Write takes apart: the rightmost factor, the roll, acts first,
    // then the tilt, then the turn.
    rotation = glm::angleAxis(angles.y, glm::vec3(0, 1, 0)) * glm::angleAxis(angles.x, glm::vec3(1, 0, 0)) *
               glm::angleAxis(angles.z, glm::vec3(0, 0, 1));
    return true;
}
