#pragma once

#include <cstdint>
#include <type_traits>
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

    // Up to which number each of them is drawn: its share and those before it, in percent. The last one takes whatever
    // rounding has left over.
    template<class T> using ProbabilityTable = std::vector<std::pair<T, float>>;
    static constexpr float NextAfter100 = 100.00001f;
    template<class T> static ProbabilityTable<T> MakeProbabilityTable(const Weights<T>& weights) {
        int64_t total = 0;
        for (const auto& [alternative, weight] : weights) total += weight;
        ProbabilityTable<T> table;
        table.reserve(weights.size());
        float running = 0;
        for (const auto& [alternative, weight] : weights) {
            running += static_cast<float>(weight) / static_cast<float>(total) * 100;
            table.emplace_back(alternative, table.size() + 1 == weights.size() ? NextAfter100 : running);
        }
        return table;
    }

    // False, and T's default value, when there is nothing to choose from. Weights that are all 0 choose the last.
    template<class T> static bool Choice(const Weights<T>& weights, T& choice) {
        const float number = RandomGenerater::GetNumber();
        for (auto& [alternative, upTo] : MakeProbabilityTable(weights))
            if (upTo > number) {
                choice = std::move(alternative);
                return true;
            }
        choice = T();
        return false;
    }
    // The same where something is sure to come:
    //     co_await OnAnimation(LotteryLogic::Draw<State>({{Write, 9000}, {Rest, 1000}}));
    template<class T> static T Draw(const Weights<T>& weights) {
        T choice;
        Choice(weights, choice);
        return choice;
    }

    // Any of these, with equal chances; of pointers, what it points to. Null when there are none.
    template<class Choices> static auto AnyOf(const Choices& choices) {
        const auto count = static_cast<int>(std::size(choices));
        const auto pointer = [](const auto& each) {
            if constexpr (std::is_pointer_v<std::remove_cvref_t<decltype(each)>>)
                return each;
            else
                return &each;
        };
        return count ? pointer(*std::next(std::begin(choices), RandomGenerater::GetNumber(0, count - 1))) : nullptr;
    }
};
