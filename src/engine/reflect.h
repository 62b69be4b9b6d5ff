#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include <glm/glm.hpp>

#include "engine/ref.h"

// One table of its fields for every record, component, table row and save section, from one line in the type:
//
//     struct Plant {
//         std::string Name;
//         int Stages = 3;
//         std::vector<Reward> Rewards;
//         FIELDS(Name, Stages, Rewards)
//     };
//     struct Tree : Plant {
//         float Height = 1;
//         FIELDS_AFTER(Plant, Height)      // the fields of Plant first, then its own
//     };
//
// The readers and writers of each format walk these tables (TypeOf<Plant>()), so nobody writes field by field. Fields
// keep their declared order and exact names; a field may be private. A type that is one text in every format (a date, a
// big number) gives itself a TextForm.

struct Type;

struct Field {
    std::string_view name;
    const Type& (*type)();
    void* (*in)(void* record);
    void* In(void* record) const { return in(record); }
    const void* In(const void* record) const { return in(const_cast<void*>(record)); }
};

// Specialise for a type that every format writes as one text:
//     static std::string Write(const T&);  static bool Read(std::string_view, T&);   // false: not understood
//     static constexpr bool HasCommas = true;   // only if so: a list of them is then written with semicolons
template<class T> struct TextForm;

struct Type {
    enum class Kind : uint8_t { Bool, Integer, Real, Text, Enum, Custom, Record, List, Map, Optional, Reference };

    std::string_view name;  // without namespaces
    Kind kind = Kind::Record;
    uint32_t size = 0;
    void (*copy)(void* to, const void* from) = nullptr;  // none for what can't be copied
    bool isSigned = false;                               // Integer
    bool hasCommas = false;                              // its text (WriteValue) may have some
    std::span<const Field> fields;                       // Record
    std::span<const std::string_view> enumerators;       // Enum: by value from 0; empty where a value has no name
    const Type& (*element)() = nullptr;                  // List, Map, Optional
    const Type& (*key)() = nullptr;                      // Map

    // Integer and Enum, Real
    int64_t (*getInteger)(const void*) = nullptr;
    void (*setInteger)(void*, int64_t) = nullptr;
    double (*getReal)(const void*) = nullptr;
    void (*setReal)(void*, double) = nullptr;
    // Custom
    std::string (*write)(const void*) = nullptr;
    bool (*read)(void*, std::string_view) = nullptr;
    // List, Map and Optional: how many there are, emptying it, and walking it (key is null but for a Map)
    size_t (*count)(const void*) = nullptr;
    void (*clear)(void*) = nullptr;
    void (*forEach)(const void*, void* context,
                    void (*visit)(void* context, const void* key, const void* value)) = nullptr;
    // Adds an element with its default value and answers where it is. A Map takes the key; one that is there is
    // answered as it is. A fixed array answers null when it is full; Clear starts it anew.
    void* (*add)(void*, const void* key, size_t index) = nullptr;
    void* (*at)(void*, size_t index) = nullptr;  // List
    // Reference: the id of what it points to, and pointing it at a scene object or component, if that is of its class.
    int32_t (*idOf)(const void*) = nullptr;
    bool (*refer)(void*, Object* target) = nullptr;

    const Field* Find(std::string_view field) const;
    // The value of an enumerator's name (or of a number), or none.
    std::optional<int64_t> EnumValue(std::string_view enumerator) const;
    std::string EnumName(int64_t value) const;
};

template<class T> const Type& TypeOf();

// One text for a value of any kind, as it stands in templates, preferences and messages: on, 12, 0.5, Blue, "1, 2, 3".
// A list has commas between its elements, or semicolons where the elements have commas themselves; a record is its
// fields in order with commas. ReadValue answers what it expected when it doesn't understand, else an empty text.
std::string WriteValue(const Type& type, const void* value);
std::string ReadValue(const Type& type, void* value, std::string_view text);

// "Plant" for game::Plant.
template<class T> consteval std::string_view TypeName() {
    std::string_view text = __PRETTY_FUNCTION__;
    text.remove_prefix(text.find("T = ") + 4);
    text = text.substr(0, text.rfind(']'));
    const size_t plain = text.substr(0, text.find('<')).rfind(':');
    return plain == text.npos ? text : text.substr(plain + 1);
}

// The table itself is built by visitors over the member pointers that the macros hand out.
#define FIELDS(...)                                                                                                    \
    template<class Self, class Visitor> static constexpr void VisitFields([[maybe_unused]] Visitor&& visit) {          \
        __VA_OPT__(REFLECT_EXPAND(REFLECT_EACH(__VA_ARGS__)))                                                          \
    }
#define FIELDS_AFTER(Base, ...)                                                                                        \
    template<class Self, class Visitor> static constexpr void VisitFields(Visitor&& visit) {                           \
        Base::template VisitFields<Self>(visit);                                                                       \
        __VA_OPT__(REFLECT_EXPAND(REFLECT_EACH(__VA_ARGS__)))                                                          \
    }
#define REFLECT_EACH(field, ...)                                                                                       \
    visit.template operator()<&Self::field>(#field);                                                                   \
    __VA_OPT__(REFLECT_AGAIN REFLECT_PARENS(__VA_ARGS__))
#define REFLECT_PARENS ()
#define REFLECT_AGAIN() REFLECT_EACH
#define REFLECT_EXPAND(...) REFLECT_EXPAND3(REFLECT_EXPAND3(REFLECT_EXPAND3(REFLECT_EXPAND3(__VA_ARGS__))))
#define REFLECT_EXPAND3(...) REFLECT_EXPAND2(REFLECT_EXPAND2(REFLECT_EXPAND2(REFLECT_EXPAND2(__VA_ARGS__))))
#define REFLECT_EXPAND2(...) REFLECT_EXPAND1(REFLECT_EXPAND1(REFLECT_EXPAND1(REFLECT_EXPAND1(__VA_ARGS__))))
#define REFLECT_EXPAND1(...) __VA_ARGS__

#include "engine/reflect_types.h"
