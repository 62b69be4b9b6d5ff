#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/reflect.h"

// A moment in UTC, from the first midnight of the year 1 to the last moment of 9999, in steps of 100 nanoseconds.
// Arithmetic stops at both ends instead of overflowing. Which clock it was read from is the caller's business: game
// rules take it from the server's.
class DateTime {
public:
    static constexpr int64_t TicksPerSecond = 10'000'000;
    static constexpr int32_t SecondsPerDay = 86'400;
    static constexpr int64_t TicksPerDay = SecondsPerDay * TicksPerSecond;
    static constexpr int64_t UnixEpochTicks = 719'162 * TicksPerDay;
    static constexpr int64_t MaxTicks = 3'652'059 * TicksPerDay - 1;

    constexpr DateTime() = default;  // MinValue: "never"
    static constexpr DateTime FromTicks(int64_t ticks) {
        DateTime time;
        time.m_ticks = ticks < 0 ? 0 : ticks > MaxTicks ? MaxTicks : ticks;
        return time;
    }
    static DateTime FromDate(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    static DateTime FromUnixSeconds(double seconds);
    static constexpr DateTime Min() { return {}; }
    static constexpr DateTime Max() { return FromTicks(MaxTicks); }
    // What the device believes. Only for the time before the server has spoken, and for the server itself.
    static DateTime DeviceNow();
    // Virtual time begins on a fixed morning: a Monday, long after every table's dates.
    static DateTime PlayBegins() { return FromDate(2027, 3, 1, 9); }
    // What clocks and calendars show then where the player is.
    DateTime OnDevice() const;

    constexpr int64_t Ticks() const { return m_ticks; }
    // Since 1970, negative before; rounded down.
    int64_t ToWholeUnixSeconds() const;

    DateTime AddSeconds(double seconds) const;
    DateTime AddMinutes(double minutes) const { return AddSeconds(minutes * 60); }
    DateTime AddHours(double hours) const { return AddSeconds(hours * 3600); }
    DateTime AddDays(double days) const { return AddSeconds(days * SecondsPerDay); }
    // Seconds from the other moment to this one.
    double SecondsSince(DateTime other) const { return static_cast<double>(m_ticks - other.m_ticks) / TicksPerSecond; }

    constexpr DateTime Midnight() const { return FromTicks(m_ticks - m_ticks % TicksPerDay); }
    int Year() const;
    int Month() const;
    int Day() const;
    constexpr int Hour() const { return static_cast<int>(m_ticks / (3600 * TicksPerSecond) % 24); }
    constexpr int Minute() const { return static_cast<int>(m_ticks / (60 * TicksPerSecond) % 60); }
    constexpr int Second() const { return static_cast<int>(m_ticks / TicksPerSecond % 60); }
    constexpr int Millisecond() const { return static_cast<int>(m_ticks / 10'000 % 1000); }
    constexpr int DayOfWeek() const { return static_cast<int>((m_ticks / TicksPerDay + 1) % 7); }  // 0 is Sunday

    friend constexpr auto operator<=>(DateTime, DateTime) = default;

    // "2026-12-25T09:30:00.25+09:00", with a blank or a T, with or without seconds and their parts, a Z, an offset or
    // none (UTC). False for anything else, and for a day that the calendar doesn't have.
    static bool Parse(std::string_view text, DateTime& time);
    // As Parse reads it, always in UTC: "2026-12-25T00:30:00.25+00:00".
    std::string ToText() const;
    // For wire fields: what isn't a date gives the other one, or "never".
    static DateTime FromText(std::string_view text, DateTime otherwise);
    static DateTime FromText(std::string_view text) { return FromText(text, Min()); }

    // Save sections keep moments as whole seconds since 1970, and 0 for none. What no date can be is none, too.
    uint64_t ToSaved() const;
    static DateTime FromSaved(uint64_t seconds, DateTime otherwise);

private:
    int64_t m_ticks = 0;
};

template<> struct TextForm<DateTime> {
    static std::string Write(DateTime time) { return time.ToText(); }
    static bool Read(std::string_view text, DateTime& time) { return DateTime::Parse(text, time); }
};
