#include "tutorial/ui_tutorial_guide_popup.h"

#include "ui/opens_later.h"
#include "ui/ui_manager.h"

void UITutorialGuidePopup::Open(std::string guideGroup, std::function<void()> onClose) {
    if (!IsOpenYet("UITutorialGuidePopup")) return onClose();
    const auto pages = std::make_shared<UIArgument>();
    pages->m_guideGroup = std::move(guideGroup);
    pages->m_callback = std::move(onClose);
    UIManager::Instance().ShowUI("UITutorialGuidePopup", pages);
}
