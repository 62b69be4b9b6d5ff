/*
 * Converts moments between ticks since the year 1, calendar dates, text and whole Unix seconds.
 * CalendarOf and TicksOf carry days over to the calendar of std::chrono, which counts from 1970,
 * and back. Parse moves a Reader over the text and turns what it found into ticks at the very end.
 * New moments pass through FromTicks, which holds them within the range, so m_ticks is never
 * negative and plain divisions round down.
 */
#include "common/date_time.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <ctime>

#include "engine/time.h"

namespace {
using namespace std::chrono;

constexpr int64_t EpochDays = DateTime::UnixEpochTicks / DateTime::TicksPerDay;

// Divides before it shifts to 1970. The last tick of 1969 gives 719161 - 719162 = -1, the right
// day; shifted first, it would be cut toward zero and land on the first of January.
year_month_day CalendarOf(DateTime time) { return sys_days(days(time.Ticks() / DateTime::TicksPerDay - EpochDays)); }

int64_t TicksOf(year_month_day date) {
    return sys_days(date).time_since_epoch().count() * DateTime::TicksPerDay + DateTime::UnixEpochTicks;
}

// Reads a date-time from left to right; every step answers whether the text went on as expected.
class Reader {
public:
    explicit Reader(std::string_view text) : m_rest(text) {}

    bool AtEnd() const { return m_rest.empty(); }
    // A failed step takes nothing from the text and leaves the character at taken as it was, which
    // Parse uses for its default sign.
    bool Take(std::string_view anyOf, char* taken = nullptr) {
        if (m_rest.empty() || anyOf.find(m_rest[0]) == anyOf.npos) return false;
        if (taken) *taken = m_rest[0];
        m_rest.remove_prefix(1);
        return true;
    }
    // Exactly so many digits, or none are taken; the number may have changed even when this fails.
    bool Digits(size_t count, int& number) {
        if (m_rest.size() < count) return false;
        number = 0;
        for (size_t i = 0; i < count; ++i) {
            if (m_rest[i] < '0' || m_rest[i] > '9') return false;
            number = number * 10 + (m_rest[i] - '0');
        }
        m_rest.remove_prefix(count);
        return true;
    }
    // The digits after a decimal point, as ticks. Those beyond a tick are dropped.
    bool Fraction(int64_t& ticks) {
        // For ".25" this adds 2 * 1'000'000 + 5 * 100'000 = 2'500'000 ticks. After seven digits
        // worth is 0, so further ones are read but add nothing.
        int digit = 0;
        if (!Digits(1, digit)) return false;
        int64_t worth = DateTime::TicksPerSecond / 10;
        do {
            ticks += digit * worth;
            worth /= 10;
        } while (Digits(1, digit));
        return true;
    }

private:
    std::string_view m_rest;
};
}  // namespace

// Parts aren't checked as in Parse: an hour of 24 runs on into the next day.
DateTime DateTime::FromDate(int year, int month, int day, int hour, int minute, int second) {
    const year_month_day date{std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)};
    return FromTicks(TicksOf(date) + (hour * 3600LL + minute * 60LL + second) * TicksPerSecond);
}

DateTime DateTime::FromUnixSeconds(double seconds) { return FromTicks(UnixEpochTicks).AddSeconds(seconds); }

DateTime DateTime::DeviceNow() {
    if (Time::IsVirtual()) return PlayBegins().AddSeconds(Time::Running());
    const auto now = system_clock::now().time_since_epoch();
    return FromTicks(UnixEpochTicks + duration_cast<duration<int64_t, std::ratio<1, TicksPerSecond>>>(now).count());
}

// Shifts the moment by the zone's offset at that time, so that Hour() and Day() read as local
// ones. The result is for showing; as a moment in UTC it would be wrong.
DateTime DateTime::OnDevice() const {
    const std::time_t seconds = ToWholeUnixSeconds();
    std::tm there{};
    tzset();  // they may have travelled
    return localtime_r(&seconds, &there) ? AddSeconds(static_cast<double>(there.tm_gmtoff)) : *this;
}

int64_t DateTime::ToWholeUnixSeconds() const {
    // Half a second before 1970 gives 62'135'596'799 - 62'135'596'800 = -1.
    return m_ticks / TicksPerSecond - UnixEpochTicks / TicksPerSecond;  // both from the year 1: this rounds down
}

DateTime DateTime::AddSeconds(double seconds) const {
    const double ticks = std::round(seconds * TicksPerSecond);
    // The negated comparison catches NaN as well, which leaves the moment unchanged. Both limits
    // must be tested before the cast, since a double outside int64 has no defined conversion;
    // within them the sum can't overflow either.
    if (!(ticks < static_cast<double>(MaxTicks))) return ticks == ticks ? Max() : *this;
    if (ticks < -static_cast<double>(MaxTicks)) return Min();
    return FromTicks(m_ticks + static_cast<int64_t>(ticks));
}

int DateTime::Year() const { return static_cast<int>(CalendarOf(*this).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(CalendarOf(*this).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(CalendarOf(*this).day())); }

bool DateTime::Parse(std::string_view text, DateTime& time) {
    Reader reader(text);
    int year, month, day, hour = 0, minute = 0, second = 0;
    int64_t fraction = 0, offset = 0;
    if (!reader.Digits(4, year) || !reader.Take("-/") || !reader.Digits(2, month) || !reader.Take("-/") ||
        !reader.Digits(2, day))
        return false;
    // Refuses days such as 30 February, and the year 0, which lies before the first tick.
    const year_month_day date{std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)};
    if (year < 1 || !date.ok()) return false;
    if (reader.Take("T ")) {
        if (!reader.Digits(2, hour) || !reader.Take(":") || !reader.Digits(2, minute)) return false;
        if (reader.Take(":") && !reader.Digits(2, second)) return false;
        if (reader.Take(".") && !reader.Fraction(fraction)) return false;
        if (hour > 23 || minute > 59 || second > 59) return false;
        char sign = 'Z';
        if (reader.Take("+-", &sign)) {
            int hours, minutes = 0;
            if (!reader.Digits(2, hours)) return false;
            // Accepts "+09", "+0900" and "+09:00"; a colon with nothing behind it fails.
            if ((reader.Take(":") || !reader.AtEnd()) && !reader.Digits(2, minutes)) return false;
            if (hours > 14 || minutes > 59) return false;
            offset = (hours * 60 + minutes) * (sign == '-' ? -60 : 60);
        } else {
            reader.Take("Z");
        }
    }
    if (!reader.AtEnd()) return false;
    // The offset is taken away to get UTC: 09:30 at +09:00 is 32'400 seconds less, 00:30. Nothing
    // is written to time before this, so a failed Parse leaves it alone.
    time = FromTicks(TicksOf(date) + (hour * 3600LL + minute * 60LL + second - offset) * TicksPerSecond + fraction);
    return true;
}

std::string DateTime::ToText() const {
    const year_month_day date = CalendarOf(*this);
    char text[64];
    int length = std::snprintf(text, sizeof text, "%04d-%02u-%02uT%02d:%02d:%02d", static_cast<int>(date.year()),
                               static_cast<unsigned>(date.month()), static_cast<unsigned>(date.day()), Hour(), Minute(),
                               Second());
    // The part isn't 0, so cutting zeros off its end stops at a digit before it reaches the point:
    // ".2500000" becomes ".25".
    if (const int64_t part = m_ticks % TicksPerSecond) {
        length += std::snprintf(text + length, sizeof text - length, ".%07lld", static_cast<long long>(part));
        while (text[length - 1] == '0') --length;
    }
    return std::string(text, length) + "+00:00";
}

DateTime DateTime::FromText(std::string_view text, DateTime otherwise) {
    // Parse changes its target only on success, so the fallback survives a failure.
    Parse(text, otherwise);
    return otherwise;
}

// Moments before 1970 become 0 and so read back as none, as does the first second of 1970.
uint64_t DateTime::ToSaved() const { return static_cast<uint64_t>(std::max<int64_t>(0, ToWholeUnixSeconds())); }

DateTime DateTime::FromSaved(uint64_t seconds, DateTime otherwise) {
    if (seconds == 0 || seconds > Max().ToSaved()) return otherwise;
    return FromUnixSeconds(static_cast<double>(seconds));
}
