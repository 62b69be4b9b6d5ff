/*
 * Shows what a guide says, either as the whale's words or on a strip along the upper or lower
 * edge. Opening and refreshing both pass through Begin, which fills in the argument and briefly
 * locks the screen. After that OnLateFrame watches the highlight and moves the strip to the other
 * edge when it would cover what is pointed at.
 */
#include "tutorial/ui_tutorial_dialogue.h"

#include "core/sound_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/interface/interface.h"
#include "engine/interface/opacity_group.h"
#include "engine/interface/rect.h"
#include "ui/screen_samples.h"
#include "ui/ui_highlight.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UITutorialDialogue);

UITutorialDialogue::UIArgument UITutorialDialogue::Sample() { return {.m_text = Text(Words::FoundFood)}; }

void UITutorialDialogue::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UITutorialDialogue::Hide>("Dimmed");
    m_canvasGroup = Get<OpacityGroup>();
    m_toast = GetImage("Toast")->Owner()->Get<Rect>();
}

void UITutorialDialogue::OnShow() {
    UIBase::OnShow();
    Begin();
}

void UITutorialDialogue::OnRefresh(ArgumentPtr argument) {
    UIBase::OnRefresh(std::move(argument));
    Begin();
}

// The first taps may still be meant for what was there before.
void UITutorialDialogue::Begin() {
    constexpr float ReadingSeconds = 1.5f;
    const auto argument = GetArgument<UIArgument>();
    if (argument) Set(*argument);
    // Words that only count on skip the lock, or each new number would stop the player for another
    // second and a half.
    if (!argument || !argument->m_countsOn) UIManager::Instance().SetScreenLock(ReadingSeconds);
}

void UITutorialDialogue::Set(const UIArgument& argument) {
    m_callback = argument.m_callback;
    const bool isWhale = argument.m_type == DialogueType::Whale;
    SetActive("Toast", !isWhale);
    SetActive("Whale", isWhale);
    // One flag governs all three: with the lock, a tap on the dimmed area closes the words;
    // without it, that area is gone and touches pass through to what lies beneath.
    GetButton("Dimmed")->Owner()->SetActive(argument.m_lock);
    m_canvasGroup->SetInteractable(argument.m_lock);
    m_canvasGroup->SetStopsTouch(argument.m_lock);
    if (isWhale) SoundManager::Instance().PlaySFX("Sound/FX/Tutorial/SD_Whale_Normal_00");
    SetText(isWhale ? "WhaleText" : "ToastText", argument.m_text);
    // Sets the starting edge for each new text, even if OnLateFrame had moved the strip before.
    PutAt(argument.m_type == DialogueType::Toast_Top);
}

// What stands on the lower edge hangs from the upper one upside down, but for its words.
void UITutorialDialogue::PutAt(bool upperEdge) {
    m_isAbove = upperEdge;
    const float edge = upperEdge ? 1 : 0;
    m_toast->SetPivot({0.5f, edge});
    m_toast->SetAnchors({0, edge}, {1, edge});
    m_toast->SetAnchoredPosition(glm::vec2(0));
    for (const char* turned : {"ToastBg", "ToastText"}) Owner()->Need(turned).SetLocalScale({1, upperEdge ? -1 : 1, 1});
}

// Whatever the hand shows stays in view.
void UITutorialDialogue::OnLateFrame() {
    const auto* highlight = UIManager::Instance().GetUI<UIHighlight>();
    const std::optional<Area> shown = highlight ? highlight->Shown() : std::nullopt;
    if (!shown || !m_toast->Owner()->IsActive()) return;
    const Rect& screen = Need<Rect>();
    const auto covers = [&](bool above) {
        const Area room = screen.Local();
        const float height = m_toast->Size().y;
        const glm::vec2 low = Interface::ToLocal(*Owner(), shown->min), high = Interface::ToLocal(*Owner(), shown->max);
        // Compared in this screen's own coordinates: with the upper end at 500 and a strip 200
        // high, anything shown that reaches above 300 is covered.
        return above ? high.y > room.max.y - height : low.y < room.min.y + height;
    };
    // Moves only if the other edge is free. When something tall reaches both, the strip stays
    // where it is instead of jumping to and fro in each frame.
    if (covers(m_isAbove) && !covers(!m_isAbove)) PutAt(!m_isAbove);
}

// What comes next may speak again at once.
void UITutorialDialogue::Hide() {
    GetButton("Dimmed")->Owner()->SetActive(false);
    UIBase::Hide();
}

void UITutorialDialogue::OnHide() {
    UIBase::OnHide();
    // Emptied before the call, so a callback that opens the dialogue again keeps the new callback
    // it brings.
    if (const auto callback = std::exchange(m_callback, {})) callback();
}
