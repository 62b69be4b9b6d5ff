/*
 * Builds the Type of a C++ type: Describe picks a kind from the type's traits and fills in
 * captureless functions that work on void pointers, so that code without templates can read, write
 * and walk values. A caller has to pass the address of exactly the type described, as the casts
 * check nothing. Elements, keys and fields are kept as pointers to TypeOf, not called here, so a
 * record may hold a list of its own kind without endless recursion. TypeOf then keeps one finished
 * Type for each T.
 */
#pragma once

// How reflect.h builds the Type of each C++ type. Include engine/reflect.h, never this.

// How an object is seen as a T. Components that are added or registered fill it in, REGISTER_INTERFACE does it for
// interfaces and abstract components; so a field Ref<T> needs no definition of T.
template<class T> struct CastTo {
    // While this is null, refer turns objects down and leaves the reference as it was.
    static inline T* (*from)(Object*) = nullptr;
};

namespace reflect_detail {

// Matches templates whose parameters are all types. std::array also takes a size, hence isArray.
template<class T, template<class...> class Template> inline constexpr bool isA = false;
template<template<class...> class Template, class... Args>
inline constexpr bool isA<Template<Args...>, Template> = true;
template<class T> inline constexpr bool isArray = false;
template<class T, size_t N> inline constexpr bool isArray<std::array<T, N>> = true;

// sizeof needs a complete type, so a TextForm that is only declared doesn't count. A
// specialisation has to be visible before its T is first asked about, since the answer must not
// change later.
template<class T>
concept HasTextForm = requires { sizeof(TextForm<T>); };
// Accepts what VisitFields hands to a visitor, a member pointer as template argument and a name,
// just to ask whether the call compiles.
struct AnyVisitor {
    template<auto> constexpr void operator()(std::string_view) const {}
};
template<class T>
concept HasFields = requires(AnyVisitor visit) { T::template VisitFields<T>(visit); };

template<class T> struct FieldCounter {
    size_t count = 0;
    template<auto> constexpr void operator()(std::string_view) { ++count; }
};
// Each call writes one Field at next without checking for room, so the array has to be sized by
// CountFields of the same T. The member is a template argument, which is why the lambda needs no
// capture.
template<class T> struct FieldCollector {
    Field* next;
    template<auto member> constexpr void operator()(std::string_view name) {
        using Member = std::remove_reference_t<decltype(std::declval<T&>().*member)>;
        *next++ = {name, &TypeOf<Member>, [](void* record) -> void* { return &(static_cast<T*>(record)->*member); }};
    }
};
template<class T> constexpr size_t CountFields() {
    FieldCounter<T> counter;
    T::template VisitFields<T>(counter);
    return counter.count;
}
// VisitFields runs twice, once to size the array and once to fill it, so it has to report the same
// members both times. Their order is the order in which ReadRecord takes values.
template<class T> constexpr auto CollectFields() {
    std::array<Field, CountFields<T>()> all{};
    FieldCollector<T> collector{all.data()};
    T::template VisitFields<T>(collector);
    return all;
}
template<class T> inline constexpr auto fieldsOf = CollectFields<T>();

// The names of an enum's values 0 to 127, read off the compiler's own spelling of them.
inline constexpr int EnumLimit = 128;
// GCC and Clang spell a value that has an enumerator by its name, and another as a cast such as
// (E)5.
template<auto... values> constexpr std::string_view Spelled() { return __PRETTY_FUNCTION__; }
template<class E, int... values> constexpr std::string_view SpellAll(std::integer_sequence<int, values...>) {
    return Spelled<static_cast<E>(values)...>();
}
// Fills in the names and answers how many there are, up to the last value that has one.
size_t SplitEnumerators(std::string_view spelled, std::string_view* names);
template<class E> std::span<const std::string_view> EnumeratorsOf() {
    // Static because the returned span points into it. The names are split once for each enum, on
    // the first call.
    static std::string_view names[EnumLimit];
    static const size_t count = SplitEnumerators(SpellAll<E>(std::make_integer_sequence<int, EnumLimit>()), names);
    return {names, count};
}

template<class T> constexpr void DescribeList(Type& type) {
    using Element = typename T::value_type;
    type.kind = Type::Kind::List;
    type.hasCommas = true;
    type.element = &TypeOf<Element>;
    // There is no bounds check: index has to be below count.
    type.at = [](void* list, size_t index) -> void* { return &(*static_cast<T*>(list))[index]; };
    type.count = [](const void* list) { return static_cast<const T*>(list)->size(); };
    type.forEach = [](const void* list, void* context, void (*visit)(void*, const void*, const void*)) {
        for (const Element& each : *static_cast<const T*>(list)) visit(context, nullptr, &each);
    };
    if constexpr (isArray<T>) {
        type.clear = [](void* list) { *static_cast<T*>(list) = T{}; };
        // An array can't grow: with three elements, indexes 0 to 2 give an address and 3 gives
        // null, which ReadList reports as too many.
        type.add = [](void* list, const void*, size_t index) -> void* {
            T& all = *static_cast<T*>(list);
            return index < all.size() ? &all[index] : nullptr;
        };
    } else {
        static_assert(!std::is_same_v<Element, bool>, "a list of bool has no addressable elements: use uint8_t");
        type.clear = [](void* list) { static_cast<T*>(list)->clear(); };
        // The index is ignored, since new elements go to the end. The address holds only until the
        // next add, which may move them all.
        type.add = [](void* list, const void*, size_t) -> void* { return &static_cast<T*>(list)->emplace_back(); };
    }
}

template<class T> constexpr void DescribeMap(Type& type) {
    type.kind = Type::Kind::Map;
    type.hasCommas = true;
    type.element = &TypeOf<typename T::mapped_type>;
    type.key = &TypeOf<typename T::key_type>;
    type.count = [](const void* map) { return static_cast<const T*>(map)->size(); };
    type.clear = [](void* map) { static_cast<T*>(map)->clear(); };
    type.forEach = [](const void* map, void* context, void (*visit)(void*, const void*, const void*)) {
        for (const auto& [key, value] : *static_cast<const T*>(map)) visit(context, &key, &value);
    };
    // Finds the entry or makes it, so a key that comes twice gives the same value again and count
    // doesn't grow. Unlike in a list, the key must not be null.
    type.add = [](void* map, const void* key, size_t) -> void* {
        return &(*static_cast<T*>(map))[*static_cast<const typename T::key_type*>(key)];
    };
}

template<class T> constexpr void DescribeOptional(Type& type) {
    // Works like a list of at most one: count is 0 or 1, and another add replaces the held value
    // with a fresh one.
    type.kind = Type::Kind::Optional;
    type.element = &TypeOf<typename T::value_type>;
    type.count = [](const void* value) -> size_t { return static_cast<const T*>(value)->has_value(); };
    type.clear = [](void* value) { static_cast<T*>(value)->reset(); };
    type.forEach = [](const void* value, void* context, void (*visit)(void*, const void*, const void*)) {
        // This asks whether a value is held, not what it is: an optional<bool> that holds false is
        // still visited.
        if (const T& held = *static_cast<const T*>(value)) visit(context, nullptr, &*held);
    };
    type.add = [](void* value, const void*, size_t) -> void* { return &static_cast<T*>(value)->emplace(); };
}

// Worked out by the compiler, but for enums: no program start waits for it, and no file that uses T repeats its code.
template<class T> constexpr Type Describe() {
    Type type;
    type.name = TypeName<T>();
    type.size = sizeof(T);
    // Types that can't be assigned, such as a record with a unique_ptr in it, get no copy
    // function.
    if constexpr (std::is_copy_assignable_v<T>)
        type.copy = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
    // The order of these tests matters: a TextForm wins over every other form, and bool has to
    // come before the integers because is_integral holds for it too.
    if constexpr (HasTextForm<T>) {
        type.kind = Type::Kind::Custom;
        // Only the presence of HasCommas counts, not its value.
        type.hasCommas = requires { TextForm<T>::HasCommas; };
        type.write = [](const void* value) { return TextForm<T>::Write(*static_cast<const T*>(value)); };
        type.read = [](void* value, std::string_view text) { return TextForm<T>::Read(text, *static_cast<T*>(value)); };
    } else if constexpr (std::is_same_v<T, bool>) {
        type.kind = Type::Kind::Bool;
    } else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
        type.kind = std::is_enum_v<T> ? Type::Kind::Enum : Type::Kind::Integer;
        if constexpr (std::is_enum_v<T>) type.enumerators = EnumeratorsOf<T>();
        type.isSigned = std::is_signed_v<T> || std::is_enum_v<T>;
        // Integers of every size travel as int64_t. The highest uint64_t arrives as -1, and the
        // casts in setInteger and WriteValue turn it back.
        type.getInteger = [](const void* value) { return static_cast<int64_t>(*static_cast<const T*>(value)); };
        type.setInteger = [](void* value, int64_t number) { *static_cast<T*>(value) = static_cast<T>(number); };
    } else if constexpr (std::is_floating_point_v<T>) {
        type.kind = Type::Kind::Real;
        type.getReal = [](const void* value) { return static_cast<double>(*static_cast<const T*>(value)); };
        type.setReal = [](void* value, double number) { *static_cast<T*>(value) = static_cast<T>(number); };
    } else if constexpr (std::is_same_v<T, std::string>) {
        type.kind = Type::Kind::Text;
    } else if constexpr (isA<T, std::vector> || isArray<T>) {
        DescribeList<T>(type);
    } else if constexpr (isA<T, std::map> || isA<T, std::unordered_map>) {
        DescribeMap<T>(type);
    } else if constexpr (isA<T, std::optional>) {
        DescribeOptional<T>(type);
    } else if constexpr (isA<T, Ref>) {
        type.kind = Type::Kind::Reference;
        type.idOf = [](const void* reference) { return static_cast<const T*>(reference)->Id(); };
        type.refer = [](void* reference, Object* object) {
            // Looked up on each call, because the function may be set after this Type was built.
            const auto cast = CastTo<typename T::Target>::from;
            auto* target = cast ? cast(object) : nullptr;
            if (target) *static_cast<T*>(reference) = T(target, *object);
            return target != nullptr;
        };
    } else if constexpr (HasFields<T>) {
        // Only a view: fieldsOf<T> holds the fields and lives as long as the program.
        type.fields = {fieldsOf<T>.data(), fieldsOf<T>.size()};
        type.hasCommas = true;
    } else {
        // A class without fields passes and keeps the kind that Type starts with; other types,
        // such as a raw pointer, stop the build.
        static_assert(std::is_class_v<T>, "give it a TextForm; for a resource, include engine/resources.h");
    }
    return type;
}
}  // namespace reflect_detail

template<class T> const Type& TypeOf() {
    // A local static, so a Type the compiler can't work out is built on the first call, whichever
    // file's statics make it.
    static const Type type = reflect_detail::Describe<T>();
    return type;
}

// Vectors are written "1, 2, 3"; a vec4 may also be a colour, "#ffcc00" or "#ffcc0080".
std::string WriteNumbers(std::span<const float> numbers);
bool ReadNumbers(std::string_view text, std::span<float> numbers);
template<glm::length_t N> struct TextForm<glm::vec<N, float>> {
    static constexpr bool HasCommas = true;
    // The components lie side by side, so a span from the first one covers all N.
    static std::string Write(const glm::vec<N, float>& v) { return WriteNumbers({&v[0], size_t(N)}); }
    static bool Read(std::string_view text, glm::vec<N, float>& v) { return ReadNumbers(text, {&v[0], size_t(N)}); }
};

// Rotations are written as degrees about x, y and z: a tilt, then a turn, as one aims a camera.
template<> struct TextForm<glm::quat> {
    static constexpr bool HasCommas = true;
    static std::string Write(const glm::quat& rotation);
    static bool Read(std::string_view text, glm::quat& rotation);
};

// What nearly every record has is described once, in reflect.cpp.
extern template const Type& TypeOf<bool>();
// Each of these lines needs a matching explicit instantiation in a source file, or the program
// doesn't link.
extern template const Type& TypeOf<int32_t>();
extern template const Type& TypeOf<int64_t>();
extern template const Type& TypeOf<float>();
extern template const Type& TypeOf<std::string>();
extern template const Type& TypeOf<glm::vec2>();
extern template const Type& TypeOf<glm::vec3>();
extern template const Type& TypeOf<glm::vec4>();
extern template const Type& TypeOf<std::vector<int32_t>>();
extern template const Type& TypeOf<std::vector<std::string>>();
