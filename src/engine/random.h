#pragma once

#include <cstdint>
#include <functional>
#include <span>

#include <glm/glm.hpp>

// Chance. The ordinary source is quick and does for looks and behaviour; the secure one is for what nobody may foresee.
namespace Random {
int Between(int first, int end);         // the end is left out; with none between them, the first
float Between(float least, float most);  // both ends can come
double Unit();                           // from 0 up to, but without, 1
bool Chance(double probability);
glm::vec2 InDisc();  // evenly inside the unit circle

void FillSecure(std::span<uint8_t> bytes);
uint32_t Secure();

// Repeatable: both sources run on from this seed. For plays and tests; without it, every run differs.
void Seed(uint64_t seed);
// A test's own sources; empty ones give the usual sources back.
using Source = std::function<uint64_t()>;
using SecureSource = std::function<void(std::span<uint8_t>)>;
void SetSource(Source source);
void SetSecureSource(SecureSource source);
}  // namespace Random
