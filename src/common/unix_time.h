#pragma once

#include "common/date_time.h"

// Seconds since the first moment of 1970, for those who keep or are sent them as numbers. What has fields for moments
// uses DateTime itself.
namespace GameUtil {
inline DateTime OriginDateTime() { return DateTime::FromUnixSeconds(0); }
inline DateTime ConvertFromUnixTimestamp(double seconds) { return DateTime::FromUnixSeconds(seconds); }
inline double ConvertToUnixTimestamp(DateTime date) { return static_cast<double>(date.ToWholeUnixSeconds()); }

// What clocks show in Korea then, nine hours ahead.
inline DateTime ConvertFromUnixTimestampKST(double seconds) { return ConvertFromUnixTimestamp(seconds).AddHours(9); }
inline double ConvertToUnixTimestampKST(DateTime date) { return ConvertToUnixTimestamp(date.AddHours(-9)); }
}  // namespace GameUtil
