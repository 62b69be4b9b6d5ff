#pragma once

#include "core/app_scheduler.h"

// A sequence that is run once, on an object made for it:
//
//     auto* scheduler = SceneObject::Create("FeedingGuide", parent)->Add<MonoScheduler>();
//     scheduler->RegisterScheduler([=] { worker->WalkTo(table); }, [=] { return worker->HasArrived(); });
//     scheduler->RegisterScheduler([] { return !UIManager::Instance().IsShowUI<class UIFeed>(); });
//     scheduler->OnStart({}, {}, [=](AppSchedulerUnitBase*) { scheduler->Owner()->Destroy(); });
class MonoScheduler : public Component {
public:
    void RegisterScheduler(std::shared_ptr<AppSchedulerUnitBase> unit) { m_units.push_back(std::move(unit)); }
    // Does something, then waits until the condition holds.
    void RegisterScheduler(std::function<void()> action, std::function<bool()> predicate) {
        RegisterScheduler(std::make_shared<AppSchedulerUnitCondition>(std::move(action), std::move(predicate)));
    }
    void RegisterScheduler(std::function<bool()> predicate) { RegisterScheduler({}, std::move(predicate)); }

    using Component::OnStart;
    void OnStart(AppScheduler::OnStateChange onStateChange, AppScheduler::OnStateComplete onStateComplete,
                 AppScheduler::OnComplete onComplete) {
        m_scheduler.SetMember(m_units);
        m_scheduler.Start(*this, std::move(onStateChange), std::move(onStateComplete), std::move(onComplete));
    }

private:
    AppScheduler m_scheduler;
    AppSchedulerUnits m_units;
};
