#pragma once

class DateTime;

// A date is kept for as long as the player has what it belongs to, and no clock is right all that time.

// The clocks of game and server differ by less. Nothing is refused, and nothing is over, for so little.
inline constexpr double GraceSeconds = 60;

// Nothing has happened so far ahead: the clock was wrong then, or is now. What comes again doesn't wait for that time.
bool LiesAhead(DateTime date, DateTime now);

// Whether what lasts so many seconds, and ends then, is over. So is what would end further ahead than it lasts: the
// clock has been set back since it began.
bool HasEnded(DateTime end, double lasts, DateTime now);

// No clock was right that showed such a date: the game is younger. What began then begins on the first right day.
bool IsBeforeGame(DateTime date);
