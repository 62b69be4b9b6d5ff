/*
 * Runs guides step by step, one at a time. A Guide is a light handle that queues its steps on a
 * GuideRunner, a component on a scene object of the guide's name. The shared flag
 * UserData::PlayingGuide goes up with the first step that waited for a turn and comes down in End,
 * which onEnd has to bring about, or the others keep waiting. A waiting condition must be set
 * before the step it delays, and Start comes after the steps. Pages still to be read are noted in
 * the save file until they are opened.
 */
#include "tutorial/guide.h"

#include "core/island.h"
#include "core/mono_scheduler.h"
#include "core/scene_controller.h"
#include "data/localization.h"
#include "data/signed_in.h"
#include "data/user_prefs.h"
#include "engine/log.h"
#include "engine/scene.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "hud/island_shows.h"
#include "player/user_guides.h"
#include "tutorial/tutorial_requests.h"
#include "tutorial/ui_tutorial_guide_popup.h"
#include "ui/button_scale.h"
#include "ui/game_notification_manager.h"
#include "ui/ui_highlight.h"
#include "ui/ui_manager.h"
#include "ui/ui_message_popup.h"

namespace {
// A moment on the clock of Time::Running, before which MayBegin refuses.
double AloneUntil = OfPlayer(AloneUntil);

// Pages that the player has yet to read.
struct Explanation {
    std::string name;
    GuideField guide{};
    // The group of pages to open, and also the key by which ForgetToExplain finds the entry again.
    std::string pages;
    FIELDS(name, guide, pages)
};
constexpr const char* ToExplain = "ToExplain";  // in the save file
std::vector<Explanation> AllToExplain() { return UserPrefs::GetArray<Explanation>(ToExplain); }

void ForgetToExplain(const std::string& pages) {
    auto left = AllToExplain();
    // The save file is written only if something was removed.
    if (std::erase_if(left, [&](const Explanation& each) { return each.pages == pages; }) > 0)
        UserPrefs::SetArray(ToExplain, std::move(left));
}

// Whether the player has something to read that a tap closes.
bool IsReading() {
    auto* words = UIManager::Instance().GetUI<UITutorialDialogue>();
    // Words that are shown without a lock don't count as reading, since no tap is needed to go on
    // from them.
    const auto argument = words && words->IsShow() ? words->GetArgument<UITutorialDialogue::UIArgument>() : nullptr;
    return argument && argument->m_lock;
}

// What the player has taken comes first: it would lie over what is pointed at.
bool HasTurn() { return !UserData::PlayingGuide && !GameNotificationManager::Instance().IsCovering(); }

// All is dimmed but something that isn't there, or that quick fingers have opened something over.
bool IsLost() {
    UIManager& screens = UIManager::Instance();
    const auto* highlight = screens.GetUI<UIHighlight>();
    return highlight && highlight->IsShow() && (!highlight->HasTarget() || highlight->IsCovered()) && !IsReading() &&
           !screens.IsScreenLock();
}

void Point(SceneObject& target, UIHighlight::ScreenMode mode, glm::vec2 size, Guide::Hand hand) {
    // A button that was tapped before, and still bounces, would lead away from here.
    if (!UIManager::Instance().IsShowUI<UIHighlight>()) ButtonScale::ForgetAllCallbacks();
    // On the screen the frame takes its size from the target's own rect, so PointAt passes an
    // empty one; only things in the world bring a size.
    UIManager::Instance().ShowUI<UIHighlight>({
        .m_mode = mode,
        .m_target = &target,
        .m_size = size,
        .m_useTouchHandle = hand != Guide::Hand::None,
        .m_useTargetRectSize = mode == UIHighlight::ScreenMode::UI,
        .m_isHeld = hand == Guide::Hand::Holds,
    });
}
}  // namespace

// The steps of a guide, and its turn.
class GuideRunner : public MonoScheduler {
public:
    void LetGo() {
        // The action is taken out first, so it runs once at most. m_plays must be down before the
        // object is destroyed: otherwise OnDestroy would call End too, perhaps when another guide
        // already has the turn. m_isOver frees the name at once, although the object may still be
        // found until the frame ends.
        if (const auto action = std::exchange(m_finally, {})) action();
        m_plays = false;
        m_isOver = true;
        Owner()->Destroy();
    }
    // No onEnd follows here, so this clears the screen and passes the turn on itself.
    void GiveUp() {
        LetGo();
        Guide::Hush();
        Guide::End();
    }
    void OnLateFrame() override {
        constexpr float PatienceSeconds = 5;
        if (m_plays && UISystemMessagePopup::IsTelling()) return GiveUp();  // the only way leads back to the title
        // It doesn't matter how often the player is asked meanwhile whether to leave, nor for how long.
        if (UIManager::Instance().IsShowUI<UISystemMessagePopup>()) return;
        // Only an unbroken stretch counts: after 4.9 seconds lost, a single frame with the target
        // back starts again from 0. While the message popup is open the count stands still, as the
        // return above comes first.
        m_lostSeconds = m_plays && IsLost() ? m_lostSeconds + Time::Delta() : 0;
        if (m_lostSeconds < PatienceSeconds) return;
        // The limit can only be reached in a frame in which IsLost held, so the highlight exists
        // here.
        if (Ref(UIManager::Instance().GetUI<UIHighlight>())->HasTarget())
            Log::Info("The guide \"{}\" makes way for what has opened over it", Owner()->Name());
        else
            Log::Error("The guide \"{}\" shows something that has gone", Owner()->Name());
        GiveUp();
    }
    void OnDestroy(Farewell) override {
        // m_plays is still set only if the runner goes without LetGo, as when its scene is left in
        // the middle of a guide. Lowering the flag here keeps the next scene's guides from waiting
        // for one that is gone.
        if (m_plays) Guide::End();
    }

    std::function<bool()> m_isTurn;  // which the next step waits for
    bool m_plays = false;
    bool m_isOver = false;  // and goes at the end of the frame
    std::function<void()> m_finally;

private:
    float m_lostSeconds = 0;
};

Guide::Guide(std::string name) {
    Island* island = Island::Instance();
    // The runner belongs to the scene object, not to the Guide, which may therefore be a local
    // variable that ends right after Start.
    m_steps = SceneObject::Create(std::move(name), island ? island->Owner() : nullptr)->Add<GuideRunner>();
}

bool Guide::MayBegin() {
    return HasTurn() && !SceneController::IsLoading() && !IslandShows::IsPlaying() && Time::Running() >= AloneUntil;
}

void Guide::TakeTurn(std::function<bool()> isTime) {
    GoOn([isTime = std::move(isTime)] { return MayBegin() && (!isTime || isTime()); });
}

// All conditions must hold in the same frame. The caller's isTime is asked last, once everything
// else allows the turn, so it can't count on being called in each frame.
void Guide::TakeTurnOnIsland(std::function<bool()> isTime) {
    TakeTurn([isTime = std::move(isTime)] {
        const bool isShowing = IslandShows::IsAnyAwaited() || IslandShows::IsToSee();
        return UIManager::Instance().IsViewFree() && !ButtonScale::HasJustAnswered() && !isShowing &&
               !GameNotificationManager::Instance().IsShow() && (!isTime || isTime());
    });
}

void Guide::GoOn(std::function<bool()> isTime) {
    // There is room for one condition: a second call before the next Step replaces the first.
    m_steps->m_isTurn = [isTime = std::move(isTime)] { return HasTurn() && (!isTime || isTime()); };
}

void Guide::GoOnWith(const UIBase& screen) {
    // Kept as a Ref and tested first, since the screen may be destroyed while the guide waits.
    GoOn([screen = Ref(&screen)] { return screen && screen->IsShow() && !screen->IsClosing(); });
}

void Guide::AwaitReturn() {
    Step(&Hush, [] {
        // Shows are held back anew at each check, for as long as this step waits.
        IslandShows::HoldBack();
        return UIManager::Instance().IsViewFree() && !IslandShows::IsToSee();
    });
}

void Guide::Finally(std::function<void()> action) { m_steps->m_finally = std::move(action); }

// The first one begins with the turn: a frame later something else may have taken the view.
void Guide::Step(std::function<void()> action, std::function<bool()> until) {
    // Taking the condition out ties the wait to this one step; the steps after it are queued
    // plainly until GoOn or its like is called again.
    auto isTurn = std::exchange(m_steps->m_isTurn, {});
    if (!isTurn) return m_steps->RegisterScheduler(std::move(action), std::move(until));
    // Waiting for the turn is part of the step's own condition, and hasTurn lives on in the lambda
    // between calls. The flag is raised in the same call that finds the turn free, so of two
    // guides waiting in one frame the second already finds it taken.
    m_steps->RegisterScheduler([=, runner = m_steps, hasTurn = false]() mutable {
        if (!hasTurn) {
            if (!isTurn()) return false;
            hasTurn = runner->m_plays = UserData::PlayingGuide = true;
            if (action) action();
        }
        // Asked right after the action too, so a step whose condition already holds ends in the
        // same call.
        return !until || until();
    });
}

void Guide::PointAtUntil(std::function<SceneObject*()> control, std::function<bool()> until) {
    Step({}, PointingUntil(std::move(control), std::move(until)));
}

std::function<bool()> Guide::PointingUntil(std::function<SceneObject*()> control, std::function<bool()> until) {
    return [control = std::move(control), until = std::move(until), shown = Ref<SceneObject>()]() mutable {
        // Asked before the control is looked for, so nothing is pointed at once the step is over.
        if (until()) return true;
        // Points only when the control changes. If the function finds A, A, nothing and then B, A
        // is pointed at once, stays so while nothing is found, and then gives way to B.
        if (SceneObject* found = control(); found && found != shown.Get()) {
            shown = found;
            PointAt(*found);
        }
        return false;
    };
}

void Guide::Start(std::function<void()> onEnd) {
    // A condition that no step has used yet gets an empty step to carry it; CatchUp relies on
    // this, as its guides have no steps of their own.
    if (m_steps->m_isTurn) Step({}, {});
    m_steps->OnStart({}, {}, [steps = m_steps, onEnd = std::move(onEnd)](const AppSchedulerUnitBase* failed) {
        if (failed) return steps->GiveUp();
        // The runner is let go before onEnd, so there the name is free again and the Finally
        // action has run, while PlayingGuide is still up.
        steps->LetGo();
        onEnd();
    });
}

void Guide::Announce(std::string name, UIContentUnlock::ContentType content, std::function<bool()> isTime,
                     std::function<void()> leadThere) {
    if (IsUnderWay(name)) return;
    Guide news(std::move(name));
    news.TakeTurnOnIsland(std::move(isTime));
    news.Step([content] { UIManager::Instance().ShowUI<UIContentUnlock>({.m_contentType = content}); },
              [] { return !UIManager::Instance().IsShowUI<UIContentUnlock>(); });
    news.Start([leadThere = std::move(leadThere)] {
        // The turn is given back first, so that a guide begun by leadThere can take it.
        End();
        leadThere();
    });
}

void Guide::Explain(std::string name, GuideField guide, std::string pages) {
    if (UserData::HasCompletedGuide(guide)) return;
    // Noted once per guide field, but CatchUp runs either way, in case the noted pages have no
    // runner in this scene yet.
    if (!IsToExplain(guide)) {
        auto all = AllToExplain();
        all.push_back({std::move(name), guide, std::move(pages)});
        UserPrefs::SetArray(ToExplain, std::move(all));
    }
    CatchUp();
}

bool Guide::IsToExplain(GuideField guide) {
    return std::ranges::any_of(AllToExplain(), [guide](const Explanation& each) { return each.guide == guide; });
}

void Guide::CatchUp() {
    for (const Explanation& each : AllToExplain()) {
        if (IsUnderWay(each.name)) continue;
        Guide guide(each.name);
        guide.TakeTurnOnIsland();
        // The entry is copied into the lambda, because the list read from the save file is gone by
        // the time the pages come.
        guide.Start([each] {
            // The guide may have been completed while it waited; then only its pages are still
            // due, without another request.
            if (!UserData::HasCompletedGuide(each.guide)) Complete(each.guide);
            EndWithPages(each.pages);
        });
    }
}

// A shorter pause never cuts a longer one: at 100 with AloneUntil at 130, a call with 10 seconds
// leaves it at 130.
void Guide::LeaveAlone(float seconds) { AloneUntil = std::max(AloneUntil, Time::Running() + seconds); }

bool Guide::IsUnderWay(std::string_view name) {
    return std::ranges::any_of(Scenes::FindAll<GuideRunner>(), [name](const GuideRunner* each) {
        return !each->m_isOver && each->Owner()->Name() == name;
    });
}

void Guide::PointAt(SceneObject& control, Hand hand) { Point(control, UIHighlight::ScreenMode::UI, {}, hand); }
void Guide::PointAtPlace(SceneObject& thing, glm::vec2 size, Hand hand) {
    Point(thing, UIHighlight::ScreenMode::World, size, hand);
}

void Guide::Say(int32_t text, Place place, Until until) { Say(Text(text), place, until); }

void Guide::Say(std::string text, Place place, Until until) {
    UIManager::Instance().ShowUI<UITutorialDialogue>({.m_lock = until == Until::Read,
                                                      .m_type = place,
                                                      .m_text = std::move(text),
                                                      .m_countsOn = until == Until::CountsOn});
}

bool Guide::IsRead() { return !UIManager::Instance().IsShowUI<UITutorialDialogue>(); }

void Guide::Hush() {
    UIManager::Instance().Hide<UITutorialDialogue>();
    UIManager::Instance().Hide<UIHighlight>();
}

void Guide::Complete(GuideField guide) {
    // The bit is set here at once, without waiting for the server, and other guides' bits stay as
    // they are.
    UserData::CompletedGuideField |= static_cast<int32_t>(guide);
    WebRequestAPI::CompleteGuide(static_cast<int32_t>(guide));
}

void Guide::End() { UserData::PlayingGuide = false; }
void Guide::EndWithPages(std::string group, std::function<void()> onClosed) {
    // The note goes when the pages open, not when they are closed. PlayingGuide stays up until the
    // closing, so no other guide begins over them, and it comes down before onClosed, which may
    // start the next.
    ForgetToExplain(group);
    UITutorialGuidePopup::Open(std::move(group), [onClosed = std::move(onClosed)] {
        End();
        if (onClosed) onClosed();
    });
}
