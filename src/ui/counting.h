#pragma once

#include <cstdint>
#include <functional>

class Label;

namespace GameUtil {
// Has a label count up to a number; down it goes at once. Another call takes over from where the last one stands.
void UpdateCost(Label* label, int64_t begin, int64_t end, std::function<void()> completeCallback = {},
                std::function<void()> updateCallback = {});
}  // namespace GameUtil
