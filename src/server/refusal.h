#pragma once

#include <stdexcept>
#include <string>

// Thrown for a request that is impossible or dishonest. Nothing of it is kept, and the game shows the message and
// starts anew: what an honest game may ask for is never refused.
class Refusal : public std::runtime_error {
public:
    explicit Refusal(const std::string& message, int result = 1) : std::runtime_error(message), m_result(result) {}
    int Result() const { return m_result; }

private:
    int m_result;
};
