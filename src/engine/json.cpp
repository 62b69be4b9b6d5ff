/*
 * Reads JSON straight into values described by a Type, and writes such values as JSON. The parser
 * calls Reader for each piece of the text: objects and lists push a level, key chooses the field
 * or the map entry, and Next tells where the coming value belongs. A value that has no place is
 * passed over, and one of the wrong kind ends the reading with a message that names its path.
 * Write walks the same descriptions and calls itself for fields and elements.
 */
#include "engine/json.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace {
using Kind = Type::Kind;
constexpr size_t DepthLimit = 100;

// Puts each value of the text where it belongs as the parser meets it, without a tree in between.
class Reader : public nlohmann::json_sax<nlohmann::json> {
public:
    Reader(const Type& type, void* value) : m_root{&type, value} {}
    const std::string& Error() const { return m_error; }

    // Leaves a field as it was and doesn't fill an optional one. Next is still needed, since in a
    // list it adds the element and counts it.
    bool null() override {
        Next();
        return true;
    }
    bool boolean(bool value) override {
        const Place place = Next().Inside();
        if (place.type && place.type->kind == Kind::Bool) {
            *static_cast<bool*>(place.value) = value;
            return true;
        }
        return ReadText(place, value ? "true" : "false");
    }
    bool number_integer(number_integer_t number) override { return ReadInteger(number, number < 0); }
    bool number_unsigned(number_unsigned_t number) override { return ReadInteger(int64_t(number), false); }
    bool number_float(number_float_t number, const std::string& text) override {
        const Place place = Next().Inside();
        if (!place.type) return true;
        if (place.type->kind == Kind::Real) {
            place.type->setReal(place.value, number);
            return true;
        }
        // Lets 5.0 or 1e3 into an integer, as "5" or "1000". Below 1e15 a double holds whole
        // numbers exactly, so the cast loses nothing.
        const bool isWhole = number == std::trunc(number) && std::abs(number) < 1e15;
        if (isWhole && (place.type->kind == Kind::Integer || place.type->kind == Kind::Enum))
            return ReadText(place, fmt::to_string(int64_t(number)));
        return ReadText(place, text);
    }
    bool string(std::string& text) override {
        const Place place = Next().Inside();
        if (place.type && place.type->kind == Kind::Text) {
            *static_cast<std::string*>(place.value) = std::move(text);
            return true;
        }
        return ReadText(place, text, true);
    }
    bool binary(nlohmann::json::binary_t&) override { return false; }

    bool start_object(size_t) override {
        const Place place = Next().Inside();
        if (place.type && place.type->kind != Kind::Record && place.type->kind != Kind::Map)
            return Fail(fmt::format("expected {}, found an object", Expected(*place.type)));
        // A map loses its former entries, whereas a record keeps the value of each field that the
        // text doesn't name.
        if (place.type && place.type->kind == Kind::Map) place.type->clear(place.value);
        return Enter(place);
    }
    bool start_array(size_t) override {
        const Place place = Next().Inside();
        if (place.type && place.type->kind != Kind::List)
            return Fail(fmt::format("expected {}, found a list", Expected(*place.type)));
        if (place.type) place.type->clear(place.value);
        return Enter(place);
    }
    bool key(std::string& name) override {
        Level& level = m_levels.back();
        if (!level.place.type) return true;
        if (level.place.type->kind == Kind::Map) {
            level.key = std::move(name);
            return true;
        }
        // Fields mostly come in their order.
        const std::span<const Field> fields = level.place.type->fields;
        // The search starts behind the field found last and wraps around, so names in their order
        // match at once. An unknown name leaves this null, and its value is passed over.
        level.field = nullptr;
        for (size_t i = 0; i < fields.size(); ++i) {
            const size_t index = (level.index + i) % fields.size();
            if (fields[index].name != name) continue;
            level.field = &fields[index];
            level.index = index + 1;
            break;
        }
        return true;
    }
    bool end_object() override { return Leave(); }
    bool end_array() override { return Leave(); }

    bool parse_error(size_t position, const std::string&, const nlohmann::json::exception& error) override {
        std::string_view what = error.what();  // "[json.exception...] parse error at line 1, column 2: what is wrong"
        what.remove_prefix(std::min(what.find("] ") + 2, what.size()));
        m_error = what.empty() ? fmt::format("broken at byte {}", position) : std::string(what);
        return false;
    }

private:
    // Where a value goes; without a type it is skipped.
    struct Place {
        const Type* type = nullptr;
        void* value = nullptr;

        // The value inside an optional one, made for it.
        Place Inside() const {
            Place place = *this;
            // A loop, because an optional may hold another optional.
            while (place.type && place.type->kind == Kind::Optional)
                place = {&place.type->element(), place.type->add(place.value, nullptr, 0)};
            return place;
        }
    };
    struct Level {
        Place place;
        size_t index = 0;              // of the next element or field
        const Field* field = nullptr;  // of a record: the one whose value comes
        std::string key = {};          // of a map
    };

    // To be called exactly once for each value, as it adds the element when the level is a list.
    // Below a level without a type it gives an empty place again, so a whole unknown branch is
    // passed over.
    Place Next() {
        if (m_levels.empty()) return m_root;
        Level& level = m_levels.back();
        const auto [type, value] = level.place;
        if (!type) return {};
        if (type->kind == Kind::Record)
            return level.field ? Place{&level.field->type(), level.field->In(value)} : Place{};
        if (type->kind == Kind::Map) return AddToMap(*type, value, level.key);
        void* added = type->add(value, nullptr, level.index++);
        // The list may refuse an element by returning null; that value is then passed over.
        return added ? Place{&type->element(), added} : Place{};
    }

    static Place AddToMap(const Type& map, void* value, const std::string& key) {
        const Type& its = map.key();
        if (its.kind == Kind::Text) return {&map.element(), map.add(value, &key, 0)};
        // Room for a key of up to eight bytes, which ReadValue fills as the key's own type. A
        // larger type or an unreadable key drops the entry without an error.
        int64_t number = 0;
        if (its.size > sizeof number || !ReadValue(its, &number, key).empty()) return {};
        return {&map.element(), map.add(value, &number, 0)};
    }

    // Unsigned numbers arrive with their bits unchanged, and isNegative tells how to read them:
    // 18446744073709551615 comes in as -1 and is turned back by the casts to uint64_t below.
    bool ReadInteger(int64_t number, bool isNegative) {
        const Place place = Next().Inside();
        if (!place.type) return true;
        const Type& type = *place.type;
        // Sets the common integer without a detour through text. A number that the cast would
        // change, such as 3000000000, goes on to ReadText.
        if (type.kind == Kind::Integer && type.isSigned && type.size == 4 && number == int32_t(number)) {
            type.setInteger(place.value, number);
            return true;
        }
        if (type.kind == Kind::Real) {
            type.setReal(place.value, isNegative ? double(number) : double(uint64_t(number)));
            return true;
        }
        return ReadText(place, isNegative ? fmt::to_string(number) : fmt::to_string(uint64_t(number)));
    }

    bool ReadText(Place place, std::string_view text, bool wasQuoted = false) {
        // A reference can't be read from JSON, so whatever stands there is accepted and ignored.
        if (!place.type || place.type->kind == Kind::Reference) return true;
        const Type& type = *place.type;
        // Rests on the order of Kind: what stands before Record is a single value that ReadValue
        // can take.
        const bool isPlain = type.kind < Kind::Record;
        // ReadValue answers with what it expected, or with nothing when it succeeded.
        const std::string expected = isPlain ? ReadValue(type, place.value, text) : std::string(Expected(type));
        if (expected.empty()) return true;
        const char* quote = wasQuoted ? "\"" : "";
        return Fail(fmt::format("expected {}, found {}{}{}", expected, quote, text.substr(0, 40), quote));
    }

    static std::string_view Expected(const Type& type) {
        if (type.kind == Kind::List) return "a list";
        if (type.kind == Kind::Record || type.kind == Kind::Map) return "an object";
        return type.kind == Kind::Text ? "a text" : "a single value";
    }

    bool Enter(Place place) {
        // Levels that are passed over count too, so the limit holds for the whole text: the 101st
        // nested level fails.
        if (m_levels.size() == DepthLimit) return Fail("nested too deeply");
        m_levels.push_back({place});
        return true;
    }
    bool Leave() {
        m_levels.pop_back();
        return true;
    }

    // Builds a path such as "items[2].name" from the open levels. The false it returns travels
    // through the handler to the parser, which then stops.
    bool Fail(std::string_view what) {
        std::string path;
        for (const Level& level : m_levels) {
            if (!level.place.type) continue;
            // Next has already counted the element being read, so its own index is one less.
            if (level.place.type->kind == Kind::List)
                path += fmt::format("[{}]", level.index - 1);
            else
                path += (path.empty() ? "" : ".") + (level.field ? std::string(level.field->name) : level.key);
        }
        m_error = path.empty() ? std::string(what) : fmt::format("{}: {}", path, what);
        return false;
    }

    Place m_root;
    std::vector<Level> m_levels;
    std::string m_error;
};

void WriteText(std::string_view text, std::string& json) {
    // Holds whether char is signed or not: a byte from 128 on is either below the space or above
    // 126, and so takes the slower way.
    const auto isPlain = [](char letter) { return letter >= ' ' && letter < 127 && letter != '"' && letter != '\\'; };
    if (std::ranges::all_of(text, isPlain)) {
        json += '"';
        json += text;
        json += '"';
    } else {
        // What is no UTF-8 is replaced: the text must stay readable.
        json += nlohmann::json(text).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
    }
}

void Write(const Type& type, const void* value, std::string& json) {
    // The callbacks of forEach capture nothing, so what they need travels through the context
    // pointer.
    struct Walk {
        const Type& type;
        std::string& json;
        bool isFirst = true;
    } walk{type, json};
    switch (type.kind) {
    case Kind::Bool:
        json += *static_cast<const bool*>(value) ? "true" : "false";
        return;
    case Kind::Integer:
        json += WriteValue(type, value);
        return;
    case Kind::Enum:
        // Enums are written as their number, not by name.
        fmt::format_to(std::back_inserter(json), "{}", type.getInteger(value));
        return;
    case Kind::Real:
        // JSON knows neither infinity nor NaN. Reader leaves a field alone on null, so such a
        // value isn't restored.
        json += std::isfinite(type.getReal(value)) ? WriteValue(type, value) : "null";
        return;
    case Kind::Text:
        WriteText(*static_cast<const std::string*>(value), json);
        return;
    case Kind::Custom:
        WriteText(type.write(value), json);
        return;
    case Kind::Reference:
        json += "null";
        return;
    case Kind::Optional:
        // An empty optional has no element for forEach to visit, so just one of the two writes
        // something.
        if (type.count(value) == 0) json += "null";
        type.forEach(value, &walk, [](void* context, const void*, const void* each) {
            const Walk& its = *static_cast<Walk*>(context);
            Write(its.type.element(), each, its.json);
        });
        return;
    case Kind::Record:
        json += '{';
        for (const Field& field : type.fields) {
            if (&field != type.fields.data()) json += ',';
            json += '"';
            json += field.name;
            // Field names go in without escaping and must not contain quotes or backslashes.
            json += "\":";
            Write(field.type(), field.In(value), json);
        }
        json += '}';
        return;
    case Kind::List:
    case Kind::Map:
        break;
    }
    json += type.kind == Kind::List ? '[' : '{';
    type.forEach(value, &walk, [](void* context, const void* key, const void* each) {
        Walk& its = *static_cast<Walk*>(context);
        // Puts a comma before each element but the first.
        if (!std::exchange(its.isFirst, false)) its.json += ',';
        // Lists have no key. JSON wants map keys as text, so a 7 is written as "7", and AddToMap
        // turns it back into a number.
        if (key) {
            WriteText(WriteValue(its.type.key(), key), its.json);
            its.json += ':';
        }
        Write(its.type.element(), each, its.json);
    });
    json += type.kind == Kind::List ? ']' : '}';
}
}  // namespace

bool json_detail::Read(std::string_view json, const Type& type, void* value, std::string* error) {
    Reader reader(type, value);
    // Fails on broken text as well as when a handler returns false. What was read until then stays
    // in the value.
    if (nlohmann::json::sax_parse(json, &reader)) return true;
    if (error) *error = reader.Error();
    return false;
}

std::string json_detail::Write(const Type& type, const void* value) {
    // Each thread has its own, and the caller gets a copy. A custom type's write must not come
    // back here on the same thread, as that would clear the unfinished text.
    thread_local std::string json;  // keeps its memory: growing anew each time would take most of the time
    json.clear();
    ::Write(type, value, json);
    return json;
}

// The ordered kind keeps the fields in their order, where the usual one would sort them by name.
// Broken text throws.
std::string json_detail::Spread(std::string_view json) { return nlohmann::ordered_json::parse(json).dump(4); }
