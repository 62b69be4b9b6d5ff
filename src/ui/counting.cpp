/*
 * Runs a number on a label from one value to another as a tween that belongs to the label.
 */
#include "ui/counting.h"

#include "common/game_util.h"
#include "data/localization.h"
#include "engine/interface/label.h"
#include "engine/ref.h"
#include "engine/tween.h"

void GameUtil::UpdateCost(Label* label, int64_t begin, int64_t end, std::function<void()> completeCallback,
                          std::function<void()> updateCallback) {
    constexpr std::string_view Name = "UpdateCost";
    // Otherwise two runs would write to the same label in turns.
    Tweens::Kill(label, Finish::Stop, Name);
    const auto show = [label = Ref(label), begin, end, update = std::move(updateCallback)](float share) {
        // From 100 to 250, a share of 0.5 shows 175.
        label->SetText(InThousands(begin + std::llround(static_cast<double>(end - begin) * share)));
        if (update) update();
    };
    Tweens::Value(0, 1, CalcDuration(begin, end), show,
                  {.ease = Ease::OutSine, .name = Name, .of = label, .onEnd = std::move(completeCallback)});
}
