/*
 * Turns gestures into touches, with a frame after each step, so that the game sees them as from a
 * real finger. Tap and Drag are kinds of Press; Pinch moves two touches at once, and Use adds
 * typing to a tap.
 */
#include "engine/play/play_finger.h"

#include "engine/input.h"
#include "engine/interface/input_field.h"
#include "engine/picture/device.h"
#include "engine/play/pace.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "engine/world.h"

using Phase = Input::Touch::Phase;

glm::vec2 PlayFinger::ToPixels(glm::vec2 units) { return units * glm::vec2(Device::Size()) / glm::vec2(1080, 1920); }

void PlayFinger::Pass(double seconds) const {
    // Half a frame less, so that rounding in the summed times doesn't add a frame.
    const double end = Time::Running() + seconds - Pace::FrameSeconds / 2;
    while (Time::Running() < end && !World::IsQuitting()) m_frame();
}

void PlayFinger::Press(glm::vec2 from, glm::vec2 to, double seconds) const {
    // At least one, so that even 0 seconds have a step between down and up.
    const auto frames = std::max(std::lround(seconds / Pace::FrameSeconds), 1L);
    Input::FeedTouch(1, Phase::Began, from);
    m_frame();
    for (int64_t i = 1; i <= frames; ++i) {
        // A finger that stays put sends no moves.
        if (to != from)
            Input::FeedTouch(1, Phase::Moved, glm::mix(from, to, static_cast<float>(i) / static_cast<float>(frames)));
        m_frame();
    }
    Input::FeedTouch(1, Phase::Ended, to);
    m_frame();
}

void PlayFinger::Tap(glm::vec2 place) const {
    constexpr double Seconds = 0.05;
    Press(place, place, Seconds);
}

void PlayFinger::Drag(glm::vec2 from, glm::vec2 units) const { Press(from, from + ToPixels(units), DragSeconds); }

void PlayFinger::Pinch(float factor) const {
    constexpr double Seconds = 0.4;
    const glm::vec2 middle = glm::vec2(Device::Size()) * 0.5f;
    const auto wide = static_cast<float>(Device::Size().x) / 3;  // each way
    // The wider of both distances is a third of the width: factor 2 goes from a sixth to a third,
    // factor 0.5 from a third to a sixth.
    const float from = wide / std::max(factor, 1.0f), to = from * factor;
    const auto feed = [&](Phase phase, float apart) {
        Input::FeedTouch(1, phase, middle - glm::vec2(apart, 0));
        Input::FeedTouch(2, phase, middle + glm::vec2(apart, 0));
        m_frame();
    };
    const auto frames = std::lround(Seconds / Pace::FrameSeconds);
    feed(Phase::Began, from);
    for (int64_t i = 1; i <= frames; ++i)
        feed(Phase::Moved, glm::mix(from, to, static_cast<float>(i) / static_cast<float>(frames)));
    feed(Phase::Ended, to);
}

void PlayFinger::Use(const SceneObject& control, glm::vec2 place) const {
    const auto* input = control.Get<InputField>();
    // Asked before the tap; an input that already has text keeps it.
    const bool asks = input && input->Text().empty();
    Tap(place);
    if (!asks || !Input::IsTextWanted()) return;
    Input::FeedStroke({.text = "Momo"});
    m_frame();
}

void PlayFinger::Back() const {
    Input::FeedBack();
    m_frame();
}
