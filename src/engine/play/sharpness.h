#pragma once

#include <cstddef>
#include <vector>

// How finely the world can be drawn at 30 frames a second: less so after a second in which the machine was too slow,
// and more again when it has had time for a while. One that has turned out to be too much is tried later each time, so
// the picture never flickers between two.
class Sharpness {
public:
    // A frame has taken so many seconds to make. Answers how many pixels in a row the next ones get, as a share of all:
    // from a half to 1.
    float After(double seconds);

private:
    void Follow(double frame);

    std::vector<double> m_frames;  // of this second
    double m_second = 0;
    size_t m_size = 0;
    int m_calm = 0;         // seconds with time left
    int m_patience = 0;     // how many of them come before a finer picture
    int m_sinceFiner = 60;  // seconds
};
