#pragma once

#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/ref.h"

// One number for the present look of a canvas. Controls are plain fields that anybody may write (game code, a template,
// a clip, a tween); the canvas compares fingerprints once a frame, and only a changed one is laid out and drawn anew.
class Fingerprint {
public:
    uint64_t Value() const { return m_value; }

    void Add(std::string_view text) {
        const char* at = text.data();
        size_t left = text.size();
        for (; left >= 8; at += 8, left -= 8) Mix(at, 8);
        Mix(at, left);
        m_value += text.size();
    }
    void Add(const std::string& text) { Add(std::string_view(text)); }
    template<class T> void Add(const Ref<T>& reference) { Add(reference.Id()); }
    template<class T> void Add(const std::vector<T>& list) {
        for (const T& each : list) Add(each);
        Add(list.size());
    }
    template<class T>
        requires std::is_trivially_copyable_v<T>
    void Add(const T& value) {
        Add(std::string_view(reinterpret_cast<const char*>(&value), sizeof value));
    }

    // Every field that the type lists in its FIELDS.
    template<class T> void AddFields(const T& record) { T::template VisitFields<T>(Visitor<T>{*this, record}); }

private:
    template<class T> struct Visitor {
        Fingerprint& print;
        const T& record;
        template<auto member> void operator()(std::string_view) const { print.Add(record.*member); }
    };

    void Mix(const char* bytes, size_t count) {
        uint64_t word = 0;
        std::memcpy(&word, bytes, count);
        m_value = (m_value ^ word) * 0x9E3779B97F4A7C15u;
        m_value ^= m_value >> 29;
    }

    uint64_t m_value = 0x2545F4914F6CDD1Du;
};
