/*
 * Compares kept dates with the present, allowing for wrong clocks.
 */
#include "common/kept_dates.h"

#include "common/date_time.h"

bool LiesAhead(DateTime date, DateTime now) { return date > now.AddDays(1); }

bool HasEnded(DateTime end, double lasts, DateTime now) {
    const double left = end.SecondsSince(now);
    // With 3600 seconds to last, 3650 left still runs, but 3700 is over.
    return left <= 0 || left > lasts + GraceSeconds;
}

bool IsBeforeGame(DateTime date) { return date < DateTime::FromDate(2026, 12, 1); }
