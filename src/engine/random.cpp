/*
 * Two separate streams of chance share one Sources object, made at first use. Ordinary numbers all
 * come through Next, secure ones through FillSecure, and each prefers a source that was set over
 * its usual one.
 */
#include "engine/random.h"

#include <random>
#include <stdexcept>

#include <openssl/rand.h>

namespace {
struct Sources {
    std::mt19937_64 generator{std::random_device{}()};
    Random::Source ordinary;
    Random::SecureSource secure;
};
Sources& TheSources() {
    static Sources sources;
    return sources;
}

uint64_t Next() {
    Sources& sources = TheSources();
    return sources.ordinary ? sources.ordinary() : sources.generator();
}
}  // namespace

int Random::Between(int first, int end) {
    if (end <= first) return first;
    // Counted in 64 bits, as the distance between two ints may not fit into an int.
    const auto count = uint64_t(int64_t(end) - first);
    // Scales the upper 32 bits to the count. For Between(1, 7) the count is 6, and a draw from the
    // middle, 0x80000000, gives 3, so 4.
    return int(first + int64_t((Next() >> 32) * count >> 32));
}

float Random::Between(float least, float most) {
    // A float holds 24 bits exactly. Dividing by the largest such number lets 1 itself come.
    constexpr uint64_t Steps = (uint64_t(1) << 24) - 1;
    return std::lerp(least, most, float(Next() >> 40) / float(Steps));
}

double Random::Unit() { return double(Next() >> 11) * 0x1p-53; }
bool Random::Chance(double probability) { return Unit() < probability; }

// Draws from the square until a point lies in the disc, which about 79 in 100 do.
glm::vec2 Random::InDisc() {
    for (;;)
        if (const glm::vec2 point(Between(-1.0f, 1.0f), Between(-1.0f, 1.0f)); glm::dot(point, point) <= 1)
            return point;
}

void Random::FillSecure(std::span<uint8_t> bytes) {
    if (const SecureSource& source = TheSources().secure) return source(bytes);
    if (RAND_bytes(bytes.data(), int(bytes.size())) != 1) throw std::runtime_error("the system has no secure numbers");
}
uint32_t Random::Secure() {
    std::array<uint8_t, 4> bytes;
    FillSecure(bytes);
    return uint32_t(bytes[0]) | uint32_t(bytes[1]) << 8 | uint32_t(bytes[2]) << 16 | uint32_t(bytes[3]) << 24;
}

void Random::Seed(uint64_t seed) {
    TheSources().generator.seed(seed);
    // The inverted seed keeps the secure stream from repeating the ordinary one.
    SetSecureSource([generator = std::mt19937_64(~seed)](std::span<uint8_t> bytes) mutable {
        for (uint8_t& byte : bytes) byte = uint8_t(generator());
    });
}
void Random::SetSource(Source source) { TheSources().ordinary = std::move(source); }
void Random::SetSecureSource(SecureSource source) { TheSources().secure = std::move(source); }
