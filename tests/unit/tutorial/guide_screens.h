#pragma once

#include "tutorial/ui_tutorial_dialogue.h"
#include "tutorial/ui_tutorial_guide_popup.h"
#include "ui/ui_manager.h"

// Somebody who has read what a guide says, and closes it.
namespace GuideScreens {
// What was said. Empty when nothing is said.
inline std::string Read() {
    auto* words = UIManager::Instance().GetUI<UITutorialDialogue>();
    if (!words || !words->IsShow()) return {};
    UIManager::Instance().SetScreenUnlock();
    const std::string text = words->GetArgument<UITutorialDialogue::UIArgument>()->m_text;
    words->Hide();
    return text;
}
// The group of the pages that were open.
inline std::string CloseThePages() {
    auto* pages = UIManager::Instance().GetUI<UITutorialGuidePopup>();
    if (!pages || !pages->IsShow()) return {};
    const std::string group = pages->GetArgument<UITutorialGuidePopup::UIArgument>()->m_guideGroup;
    pages->Hide();
    return group;
}
}  // namespace GuideScreens
