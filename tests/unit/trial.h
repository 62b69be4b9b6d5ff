#pragma once

#include <gmock/gmock.h>

#include <cstdint>
#include <random>
#include <string>
#include <string_view>

#include "engine/random.h"

// What leads a trial: all of it follows from the seed.
class Luck {
public:
    explicit Luck(uint64_t seed) : m_source(seed) {}

    uint64_t Below(uint64_t end) { return end ? m_source() % end : 0; }
    int Between(int least, int most) { return least + int(Below(uint64_t(most - least) + 1)); }
    bool OneIn(uint64_t count) { return Below(count) == 0; }
    template<class List> auto& OneOf(List& list) { return list[Below(std::size(list))]; }

    // What a bad disk or somebody's hand could make of a file, a request or a reply: bits turned, parts lost, doubled,
    // emptied or swapped, numbers grown without measure, texts where something else belongs.
    std::string Damage(std::string bytes);

private:
    std::mt19937_64 m_source;
};

namespace Trials {
// Adds to the figures that `./test long` prints at its end: "power cuts", "requests sent".
void Count(std::string_view what, int times = 1);

// The seeds of this run: a few that never change, or those that `./test long` asks for.
struct Seeds {
    uint64_t first = 1, end = 3;
};
Seeds SeedsOfThisRun();

template<class Fixture, class Case> bool Add(const char* fixture, const char* name, const char* file, int line) {
    const auto [first, end] = SeedsOfThisRun();
    for (uint64_t seed = first; seed < end; ++seed)
        testing::RegisterTest(("Trial_" + std::string(fixture)).c_str(), (name + ("/" + std::to_string(seed))).c_str(),
                              nullptr, nullptr, file, line, [seed]() -> Fixture* { return new Case(seed); });
    return true;
}
}  // namespace Trials

// A test that `luck` leads. `./test` runs it with a few fixed seeds, `./test long` with ever new ones. The fixture is
// one like those of other tests; what fails names its seed.
//     TRIAL(ServerTrial, KeepsWhatWasBought) { … if (luck.OneIn(3)) server.Kill(); … }
#define TRIAL(fixture, name)                                                                                           \
    class fixture##_##name : public fixture {                                                                          \
    public:                                                                                                            \
        explicit fixture##_##name(uint64_t seed) : luck(seed) { Random::Seed(seed); }                                  \
                                                                                                                       \
    private:                                                                                                           \
        void TestBody() override;                                                                                      \
        Luck luck;                                                                                                     \
        static inline const bool s_isKnown =                                                                           \
            Trials::Add<fixture, fixture##_##name>(#fixture, #name, __FILE__, __LINE__);                               \
    };                                                                                                                 \
    void fixture##_##name::TestBody()
