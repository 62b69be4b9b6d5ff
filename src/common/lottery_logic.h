#pragma once

#include <cstdint>
#include <utility>
#include <vector>

// Numbers for the lottery, from the secure source.
class RandomGenerater {
public:
    static int32_t GenRandomValue();                     // from 0 to 10,000,000, both included
    static float GetNumber();                            // from 0 to 100, both included, in steps of 0.00001
    static int32_t GetNumber(int32_t min, int32_t max);  // both included
};

// Every choice between things of unequal chance.
//     std::string meal;
//     if (LotteryLogic::Choice<std::string>({{"Soup", 70}, {"Cake", 30}}, meal)) Serve(meal);
class LotteryLogic {
public:
    // The alternatives with their weights. The order counts: the same number draws the same place.
    template<class T> using Weights = std::vector<std::pair<T, int32_t>>;

    // False, and T's default value, when there is nothing to choose from. Weights that are all 0 choose the last.
    template<class T> static bool Choice(const Weights<T>& weights, T& choice) {
        choice = T();
        const float number = RandomGenerater::GetNumber();
        int64_t total = 0;
        for (const auto& [alternative, weight] : weights) total += weight;
        float running = 0;
        for (const auto& [alternative, weight] : weights) {
            running += static_cast<float>(weight) / static_cast<float>(total) * 100;
            // The last one takes whatever rounding left over.
            if (running > number || &alternative == &weights.back().first) {
                choice = alternative;
                return true;
            }
        }
        return false;
    }
};
