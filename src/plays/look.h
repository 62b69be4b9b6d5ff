#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/picture/pixels.h"

struct Sight;

// What came of one look at somebody, for as long as it took.
class Look {
public:
    static constexpr float Enough = 0.8f, Half = 0.5f;  // of a body, or of the picture

    void Add(const Sight& sight, float seconds);
    void NoteTurn() { ++m_turns; }  // of the camera, around them

    bool HasAny() const { return m_seconds > 0; }
    float Seconds() const { return m_seconds; }
    // How much of them one saw. The shares of the time are those for which it was less than enough, one saw their face,
    // and a wall filled half of the picture; the longest times are in seconds.
    float Least() const { return m_least; }
    float Usual() const;
    float Average() const;
    float Short() const { return m_short / m_seconds; }
    float LongestHidden() const { return m_longestHidden; }
    float LongestWalled() const { return m_longestWalled; }
    float Face() const { return m_withFace / m_seconds; }
    float Wall() const { return m_withWall / m_seconds; }
    float TurnsPerMinute() const { return 60 * static_cast<float>(m_turns) / m_seconds; }

private:
    std::vector<std::pair<float, float>> m_shares;  // and for how long
    float m_least = 1;
    float m_seconds = 0, m_withFace = 0, m_withWall = 0, m_short = 0;
    float m_hidden = 0, m_longestHidden = 0, m_walled = 0, m_longestWalled = 0;
    int m_turns = 0;
};

// The picture of the moment in which one saw least of somebody, if it was ever less than enough.
class WorstMoment {
public:
    void Note(float seen);                      // now
    std::string Save(const std::string& name);  // answers its file, "" for none

private:
    float m_seen = 1;
    Pixels m_picture;
};

// Lets the game go on.
void PassFrame();
void Pass(float seconds);
