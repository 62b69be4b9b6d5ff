#pragma once

#include "engine/resources.h"
#include "engine/text_template.h"
#include "tutorial/ui_tutorial_dialogue.h"
#include "tutorial/ui_tutorial_guide_popup.h"
#include "ui/ui_manager.h"

// The two screens that all guides use, as bare as can be, as long as this lives.
class GuideScreens {
public:
    GuideScreens() {
        for (const std::string name : Names)
            Resources::Add("UI/Tutorial/" + name, Template::Parse(name + " screen UIBase", name));
    }
    ~GuideScreens() {
        for (const std::string name : Names) Resources::Add("UI/Tutorial/" + name, std::unique_ptr<Template>());
    }

    // What is said, which the player has then read. Empty when nothing is said.
    static std::string Read() {
        UIBase* words = UIManager::Instance().GetUI("UITutorialDialogue");
        if (!words || !words->IsShow()) return {};
        words->Hide();
        return words->GetArgument<UITutorialDialogue::UIArgument>()->m_text;
    }
    // The pages that are open, which the player then closes.
    static std::string CloseThePages() {
        UIBase* pages = UIManager::Instance().GetUI("UITutorialGuidePopup");
        if (!pages || !pages->IsShow()) return {};
        pages->Hide();
        const auto read = pages->GetArgument<UITutorialGuidePopup::UIArgument>();
        read->m_callback();
        return read->m_guideGroup;
    }

private:
    static constexpr const char* Names[]{"UITutorialDialogue", "UITutorialGuidePopup"};
};
