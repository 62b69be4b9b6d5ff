#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/reflect.h"

// JSON for every type with FIELDS; the keys are the names of the fields. Maps become objects, enums numbers, and types
// with a TextForm texts.
//
// Reading forgives what a later or earlier version may send: unknown keys are skipped, missing ones and null leave what
// stands there, numbers may come as texts and texts as numbers, enums by name. Anything else that doesn't fit is an
// error, which tells where ("rewards[2].count: expected a whole number, found \"many\""), and leaves the value
// untouched.

namespace json_detail {
bool Read(std::string_view json, const Type& type, void* value, std::string* error);
std::string Write(const Type& type, const void* value);
std::string Spread(std::string_view json);
}  // namespace json_detail

template<class T> bool ReadJson(std::string_view json, T& value, std::string* error = nullptr) {
    T read = value;
    if (!json_detail::Read(json, TypeOf<T>(), &read, error)) return false;
    value = std::move(read);
    return true;
}

// A new value, or none. Unlike the other it needs no copy, which takes long to compile for what is large.
template<class T> std::shared_ptr<T> ReadJson(std::string_view json) {
    auto value = std::make_shared<T>();
    return json_detail::Read(json, TypeOf<T>(), value.get(), nullptr) ? value : nullptr;
}

// Without blanks, the fields in their declared order.
template<class T> std::string WriteJson(const T& value) { return json_detail::Write(TypeOf<T>(), &value); }
// The same for people: a line for each value, four blanks further in at each step.
template<class T> std::string WriteReadableJson(const T& value) { return json_detail::Spread(WriteJson(value)); }
