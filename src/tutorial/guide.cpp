#include "tutorial/guide.h"

#include "core/mono_scheduler.h"
#include "data/localization.h"
#include "engine/scene_object.h"
#include "net/web_request_api.h"
#include "player/user_data.h"
#include "scenes/main_controller.h"
#include "tutorial/ui_tutorial_guide_popup.h"
#include "ui/ui_highlight.h"
#include "ui/ui_manager.h"

Guide::Guide(std::string name) {
    MainController* main = MainController::Instance();
    m_steps = SceneObject::Create(std::move(name), main ? main->Owner() : nullptr)->Add<MonoScheduler>();
}

void Guide::TakeTurn(std::function<bool()> isTime) {
    m_steps->RegisterScheduler([isTime = std::move(isTime)] {
        if (UserData::PlayingGuide || (isTime && !isTime())) return false;
        UserData::PlayingGuide = true;
        return true;
    });
}

void Guide::WaitForFreeView() {
    m_steps->RegisterScheduler([] { return !UIManager::Instance().HasPopup(); });
}

void Guide::Step(std::function<void()> action, std::function<bool()> until) {
    m_steps->RegisterScheduler(std::move(action), std::move(until));
}

void Guide::Start(std::function<void()> onEnd) {
    m_steps->OnStart({}, {}, [steps = m_steps, onEnd = std::move(onEnd)](const AppSchedulerUnitBase* failed) {
        steps->Owner()->Destroy();
        if (!failed) return onEnd();
        Hush();
        End();
    });
}

void Guide::PointAt(SceneObject& control, bool withHand) {
    const auto highlight = std::make_shared<UIHighlight::UIArgument>();
    highlight->m_target = &control;
    highlight->m_useTargetRectSize = true;
    highlight->m_useTouchHandle = withHand;
    UIManager::Instance().ShowUI<UIHighlight>(highlight);
}

void Guide::Say(int32_t text, Place place, Until until) { Say(Text(text), place, until); }

void Guide::Say(std::string text, Place place, Until until) {
    const auto words = std::make_shared<UITutorialDialogue::UIArgument>();
    words->m_lock = until == Until::Read;
    words->m_type = place;
    words->m_text = std::move(text);
    UIManager::Instance().ShowUI("UITutorialDialogue", words);
}

bool Guide::IsRead() { return !UIManager::Instance().IsShowUI<UITutorialDialogue>(); }

void Guide::Hush() {
    UIManager::Instance().Hide<UITutorialDialogue>();
    UIManager::Instance().Hide<UIHighlight>();
}

void Guide::Complete(GuideField guide) {
    UserData::CompletedGuideField |= static_cast<int32_t>(guide);
    WebRequestAPI::CompleteGuide(static_cast<int32_t>(guide));
}

void Guide::End() { UserData::PlayingGuide = false; }
void Guide::EndWithPages(std::string group, std::function<void()> onClosed) {
    UITutorialGuidePopup::Open(std::move(group), [onClosed = std::move(onClosed)] {
        End();
        if (onClosed) onClosed();
    });
}
