#pragma once

#include <array>
#include <span>

// How loud something is to an ear, in LUFS (ITU-R BS.1770): the loudest 0.4 s of all that it was given.
class Loudness {
public:
    explicit Loudness(int rate);
    void Add(std::span<const float> piece);  // two channels in turn
    double Most() const;

private:
    // What an ear makes of a wave: it hardly hears what is deep, and best what is high.
    struct Filter {
        Filter(double frequency, int rate, std::array<double, 3> above, double damping);
        double Pass(double sample, size_t side);

        std::array<double, 3> in;
        std::array<double, 2> back;
        std::array<std::array<double, 2>, 2> kept{};  // of each channel
    };

    int m_tenth;  // samples of a channel in a tenth of a second
    Filter m_head, m_depth;
    std::array<double, 4> m_powers{};  // of the last tenths, the present one first
    int m_count = 0;                   // samples in the present one
    double m_most = 0;
};
