/*
 * Shows a line of speech over a target, with or without an icon. Init fades the bubble in and
 * fills it; OnHide fades it out and switches it off, and only then can Get hand it out again.
 */
#include "bubbles/speech_bubble_ui.h"

#include "common/game_util.h"
#include "ui/tap_sign.h"

REGISTER_COMPONENT(SpeechBubbleUI);

namespace {
constexpr std::pair<std::string_view, std::string_view> Icons[]{
    {"skin", "Sprites/Icons/Colour"},          {"head", "Sprites/Items/Props/SunHat"},
    {"back", "Sprites/Items/Props/SchoolBag"}, {"face", "Sprites/Items/Props/RoundGlasses"},
    {"foot", "Sprites/Items/Props/RainBoots"},
};
}  // namespace

SpeechBubbleUI* SpeechBubbleUI::Get(SceneObject* canvas) {
    return TakeTo<SpeechBubbleUI>("UI/Common/SpeechBubbleUI", canvas);  // its last one may be hidden
}

void SpeechBubbleUI::OnCreate() {
    WorldWidget::OnCreate();
    // Replaces the proximity that the base has just set, so it must come after the base's
    // OnCreate.
    m_uiElement->SetProximity({});  // words stay large enough to read
}

void SpeechBubbleUI::Init(std::string speech) { Say(std::move(speech), false); }
void SpeechBubbleUI::Init(std::string speech, std::string_view type) {
    Say(std::move(speech), true);
    for (const auto& [name, icon] : Icons)
        if (GameUtil::IsSameWord(type, name)) SetIcon("TypeIcon", icon);
}

void SpeechBubbleUI::Say(std::string speech, bool hasIcon) {
    FadeIn();
    SetText("SpeechText", std::move(speech));
    SetActive("TypeIcon", hasIcon);
}

void SpeechBubbleUI::AskForTap(SceneObject* control) { Ref(GetInChildren<TapSign>(true))->SetControl(control); }

void SpeechBubbleUI::OnHide() {
    // Ends a fade-in that may still run, as both would change the same opacity.
    Tweens::Kill(m_canvas.Get());
    // The object stays switched on for half a second, a delay of 0.25 and a fade of 0.25, and
    // isn't free before that.
    Tweens::To<&OpacityGroup::Opacity, &OpacityGroup::SetOpacity>(
        m_canvas.Get(), 0, 0.25f, {.delay = 0.25f, .onEnd = [this] { Owner()->SetActive(false); }});
}
