/*
 * Shows one message in the whale's bubble and plays a sound with it. Open hands the text over as
 * the screen's argument; a first showing and a refresh both end in Say, which reads that argument
 * again.
 */
#include "hud/ui_whale_message.h"

#include "core/sound_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIWhaleMessage);

UIWhaleMessage::UIArgument UIWhaleMessage::Sample() { return {.m_message = Text(Words::FeelBrandNew)}; }

void UIWhaleMessage::Open(std::string message) {
    UIManager::Instance().ShowUI<UIWhaleMessage>({.m_message = std::move(message)});
}

void UIWhaleMessage::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIWhaleMessage::Hide>("Btn_Close");
}

void UIWhaleMessage::OnShow() {
    UIBase::OnShow();
    Say();
}

// It has thought of something else while the first still stood there.
void UIWhaleMessage::OnRefresh(ArgumentPtr argument) {
    // Say takes its text from GetArgument and not from this parameter, so the base gets the new
    // argument first.
    UIBase::OnRefresh(argument);
    Say();
}

void UIWhaleMessage::Say() {
    const auto speech = GetArgument<UIArgument>();
    if (!speech) return;
    SoundManager::Instance().PlaySFX("Sound/FX/Tutorial/SD_Whale_Normal_00");
    SetText("WhaleText", speech->m_message);
}
