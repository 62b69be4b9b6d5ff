#pragma once

#include <string_view>

class Label;

namespace GameUtil {
// Shows a text on one line of a label, cut with "…" where the label is too narrow for it.
void SetEllipsisedText(Label* label, std::string_view text);
}  // namespace GameUtil
