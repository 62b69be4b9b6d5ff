#pragma once

#include <cstdint>

namespace ServerParameter {
struct Child;
}

// The rules about those who live on the whale.
class CharacterLogic {
public:
    // A child was born: it appears at the hatchery.
    static bool CreateChild(const ServerParameter::Child& child);

    // Whether the player has the price of another inhabitant, once so many live there.
    static bool CanPayInhabitant(int32_t population);
    // How many of the next ones the player could pay for, each by itself; 99 at most.
    static int32_t CountPayableInhabitants();
};
