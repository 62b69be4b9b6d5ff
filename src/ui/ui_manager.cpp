/*
 * Keeps a map from names to screens, builds a screen from its template when it is first asked for,
 * and hangs it on one of four canvases. ShowUI ends in the screen's Show; later changes only put
 * open screens on a stale list, which is worked off in a step before OnLateFrame, or at once for a
 * screen that GetUI reaches for. Canvases and covers come from one layer template, so OnCreate has
 * to run before they are used. OnLateFrame reads the back key and Enter, unless the lock or the
 * progress cover is up or a tapped button has yet to answer.
 */
#include "ui/ui_manager.h"

#include "core/camera_manager.h"
#include "core/changes.h"
#include "core/scene_controller.h"
#include "data/localization.h"
#include "data/signed_in.h"
#include "engine/input.h"
#include "engine/interface/button.h"
#include "engine/interface/canvas.h"
#include "engine/interface/interface.h"
#include "engine/interface/opacity_group.h"
#include "engine/log.h"
#include "engine/picture/device.h"
#include "engine/resources.h"
#include "engine/text_template.h"
#include "engine/time.h"
#include "engine/world.h"
#include "net/web_request_manager.h"
#include "ui/button_scale.h"
#include "ui/game_doors.h"
#include "ui/price_tag.h"
#include "ui/ui_load_info.h"
#include "ui/ui_message_popup.h"

template class MonoSingleton<UIManager>;

REGISTER_COMPONENT(UIManager);

void UIManager::OnCreate() {
    // The initializer of a static runs once in the life of the program, so the manager of a later
    // scene doesn't add the step and the follower again. That is why both look up the instance
    // when they run: a captured this would dangle once its scene is gone.
    [[maybe_unused]] static const bool isInFrame = [] {
        // Before OnLateFrame, where much follows what screens show.
        World::AddStep(World::Phase::Animation, [] {
            if (IsInstaniated()) Instance().RedrawStale();
        });
        // A change only marks the screens here, so several in one frame cost an open screen one
        // OnRefresh.
        return Changes::Follow([](Change) {
            if (IsInstaniated()) Instance().RefreshAll();
        });
    }();
    m_rootCanvas = Owner()->GetOrAdd<Canvas>();
    m_canvasGroup = Owner()->GetOrAdd<OpacityGroup>();
    UILoadInfo::Instance().Init();
    // The threshold is cut to whole pixels: 160 dots per inch give 160 * 0.5 / 2.54 = 31.5, and so
    // 31.
    Interface::SetDragThreshold(DragThreshold(Device::DotsPerInch()));
    // This has to come before the lookups below, which find the layers by name among what it
    // creates.
    CreateFrom("Common/ScreenLayers", Owner());
    const auto layer = [this](std::string_view name) { return Ref(Owner()->FindChild(name)); };
    m_mainCanvas = layer("Main")->Get<Canvas>();
    m_frontCanvas = layer("Front")->Get<Canvas>();
    m_popupCanvas = layer("Popup")->Get<Canvas>();
    m_systemCanvas = layer("System")->Get<Canvas>();
    m_lockScreen = layer("LockScreen");
    m_waiting = m_lockScreen->FindChild("Waiting");
    m_fadeScreen = layer("FadeScreen")->Get<OpacityGroup>();
    m_progress = layer("Progress");
    StartRoutine(FollowClocks());
}

// A finger moves half a centimetre before a press turns into a drag.
float UIManager::DragThreshold(float dotsPerInch) { return std::trunc(dotsPerInch * 0.5f / 2.54f); }

// An instant screen skips the lookup, so each such call makes a new copy. Of the others, one that
// is open gets OnRefresh with the argument, while a hidden one only stores it before the Show at
// the end. The answer is null when Load fails.
UIBase* UIManager::ShowUI(std::string_view name, UIBase::ArgumentPtr argument, bool instant) {
    Log::Info("[UIManager] <color=magenta>ShowUI : {0}</color>", name);
    // GetUI also works off a pending refresh, so none is left to follow the one with the new
    // argument.
    UIBase* screen = instant ? nullptr : GetUI(name);
    if (screen && screen->IsClosing()) {
        screen->FinishHiding();  // it comes back as from any other time
        // The old pointer may be dangling after FinishHiding, so it is looked up again; if the
        // screen is gone, the Ref in the map gives null and Load makes a new one.
        screen = GetUI(name);    // some are gone when they are hidden
    }
    if (!screen) {
        screen = Load(name, std::move(argument), instant);
    } else {
        if (screen->IsShow())
            screen->OnRefresh(std::move(argument));
        else
            screen->SetArgument(std::move(argument));
        screen->Owner()->SetSiblingIndex(-1);
    }
    if (screen && !screen->IsShow()) screen->Show();
    return screen;
}

UIBase* UIManager::Load(std::string_view name, UIBase::ArgumentPtr argument, bool instant) {
    const std::string& path = UILoadInfo::Instance().GetUIPrefebPath(name);
    if (!Resources::Exists<Template>(path)) {
        Log::Warning("There is no resource : {}", path);
        return nullptr;
    }
    // From here on an object exists. If it has no UIBase, or its canvas type leads nowhere, it is
    // destroyed at once, so that a failed call leaves nothing in the scene.
    SceneObject* object = CreateFrom(path);
    UIBase* screen = object ? object->Get<UIBase>() : nullptr;
    SceneObject* canvas = screen ? GetCanvasTransform(screen->AttachCanvasType()) : nullptr;
    if (!canvas) {
        Log::Error("This is not a UI : {}", name);
        if (object) object->DestroyNow();
        return nullptr;
    }
    // "UI/Common/UIMessagePopup" becomes "UIMessagePopup". Without a slash rfind gives npos, and
    // npos + 1 is 0, so the whole path stays.
    object->SetName(path.substr(path.rfind('/') + 1));
    screen->SetUIName(std::string(name));
    object->SetParent(canvas, Keep::LocalPose);
    if (instant) {
        screen->SetInstant(true);
        // The object's id keeps the copies apart. They get no entry in m_uis, so Find, RefreshAll
        // and ClearAll don't reach them.
        screen->SetUIName(fmt::format("{}_{}", name, object->Id()));
        object->SetName(screen->UIName());
    } else {
        m_uis.Set(std::string(name), screen);
    }
    // Init comes last, when the screen has its name, its parent and, unless it is instant, its
    // entry in m_uis. Code in Init that asks for the screen by name then finds it, instead of
    // loading a second one.
    screen->Init(std::move(argument));
    return screen;
}

// A known screen that hasn't been loaded, or has been destroyed, gives null without a word; only a
// name that UILoadInfo lacks is logged. Unlike GetUI this redraws nothing, so a mere question such
// as IsShowUI doesn't set off an OnRefresh.
UIBase* UIManager::Find(std::string_view name) const {
    if (const Ref<UIBase>* found = m_uis.Find(std::string(name))) return found->Get();
    if (!name.empty() && UILoadInfo::Instance().GetUIPrefebPath(name).empty())
        Log::Error("There is no screen \"{}\": ui_load_info.cpp has them all", name);
    return nullptr;
}

// The screen's OnRefresh may run inside this call, so the caller reads what is up to date.
UIBase* UIManager::GetUI(std::string_view name) {
    UIBase* screen = Find(name);
    if (screen) Redraw(screen);
    return screen;
}

bool UIManager::Hide(std::string_view name) {
    if (!IsShowUI(name)) return false;
    // IsShowUI has ruled out null, so the result of Find can be used unchecked.
    Find(name)->Hide();
    return true;
}

// The list holds Refs, since a popup may be destroyed between this call and Leave, which checks
// each one again.
std::vector<Ref<UIBase>> UIManager::PopupsFrom(const UIBase& screen, double since) const {
    std::vector<Ref<UIBase>> popups;
    for (const auto& [name, each] : m_uis)
        if (each && each->IsShow() && each->AttachCanvasType() == eCanvasType::Popup && each->OpenedFrom() == &screen &&
            each->ShownSince() >= since)
            popups.push_back(each);
    return popups;
}

void UIManager::Leave(const std::vector<Ref<UIBase>>& popups) {
    if (UserData::PlayingGuide) return;  // it has something to say
    for (const Ref<UIBase>& each : popups)
        if (each && each->IsShow()) each->GivesWay();
}

void UIManager::ClearAll() {
    // The screens are copied first, because a Hide may change m_uis, and that would upset a loop
    // over the map itself.
    std::vector<Ref<UIBase>> screens;
    for (const auto& [name, screen] : m_uis) screens.push_back(screen);
    // The flag spans the whole loop, so a screen that asks IsClearing while it is being hidden is
    // told yes.
    m_isClearing = true;
    for (const Ref<UIBase>& each : screens)
        if (each && each->IsShow()) each->Hide();
    m_isClearing = false;
}

// Find and not GetUI, which would redraw the screen right away instead of leaving it for the end
// of the frame.
void UIManager::RefreshUI(std::string_view name) {
    if (UIBase* screen = Find(name)) MarkStale(screen);
}

void UIManager::RefreshAll() {
    for (const auto& [name, screen] : m_uis)
        if (screen) MarkStale(screen.Get());
}

// What time alone brings isn't noted by anybody: an event ends, a day begins, somebody has time again.
Routine UIManager::FollowClocks() {
    // Open screens are marked every second whether or not anything has changed, so an OnRefresh
    // has to bear being called for nothing.
    while (true) {
        co_await Seconds{1};
        RefreshAll();
    }
}

// A screen stands in the list once, however often it is marked. Hidden ones are left out.
void UIManager::MarkStale(UIBase* screen) {
    if (screen->IsShow() && std::ranges::find(m_stale, screen) == m_stale.end()) m_stale.emplace_back(screen);
}

// The entry is erased before OnRefresh runs. A GetUI of the same screen from within then doesn't
// start it again, and a mark set meanwhile is kept as a new entry. A screen that has been hidden
// or is closing loses its entry without being drawn.
void UIManager::Redraw(UIBase* screen) {
    if (std::erase(m_stale, screen) && screen->IsShow() && !screen->IsClosing()) screen->OnRefresh();
}

// What OnRefresh marks in turn may wait for the next frame.
void UIManager::RedrawStale() {
    // Each pass takes the front entry away, in either branch. The count is fixed at the start: of
    // three screens, one that marks itself again is drawn once and waits for the next frame. The
    // list can also shrink faster than the count, when an OnRefresh reaches for another stale
    // screen by GetUI, hence the second condition.
    for (size_t left = m_stale.size(); left > 0 && !m_stale.empty(); --left)
        if (UIBase* screen = m_stale.front().Get())
            World::Try(screen, "OnRefresh", [=, this] { Redraw(screen); });
        else
            m_stale.erase(m_stale.begin());
}

void UIManager::ClearUI(std::string_view name) {
    UIBase* screen = Find(name);
    if (!screen || screen->Owner()->IsActiveSelf()) return;
    screen->Owner()->DestroyNow();
    m_uis.Remove(std::string(name));
}

bool UIManager::IsShowUI(std::string_view name) const {
    const UIBase* screen = Find(name);
    return screen && screen->IsShow();
}

bool UIManager::IsShowUI(eCanvasType canvas) const {
    return std::any_of(m_uis.begin(), m_uis.end(), [&](const auto& each) {
        const UIBase* screen = each.second.Get();
        return screen && screen->IsShow() && screen->AttachCanvasType() == canvas;
    });
}

// IsClosing is asked as well, since a screen can still count as shown while it closes.
bool UIManager::IsCovered() const {
    return std::any_of(m_uis.begin(), m_uis.end(), [](const auto& each) {
        const UIBase* screen = each.second.Get();
        return screen && screen->IsShow() && !screen->IsClosing() && screen->IsSheet() &&
               screen->AttachCanvasType() == eCanvasType::Popup;
    });
}

// The header tells the mode: if it is missing, hidden or closing, something else has the view. A
// taken camera counts even while the header is up.
bool UIManager::IsInAnotherMode() const {
    const UIBase* header = Find("UIHeader");
    return !header || !header->IsShow() || header->IsClosing() || CameraManager::Instance().m_worldCamera->IsTaken();
}

bool UIManager::IsViewFree() const {
    // IsFaded asks about the cover over everything, m_isFadedOut about the screens themselves;
    // either one is enough to say no.
    return !IsInAnotherMode() && !HasPopup() && !IsScreenLock() && !IsShowProgress() && !IsFaded() && !m_isFadedOut &&
           !SceneController::IsLoading() && !ButtonScale::IsAnswering();
}

Canvas* UIManager::GetCanvas(eCanvasType type) const {
    switch (type) {
    case eCanvasType::Main:
        return m_mainCanvas.Get();
    case eCanvasType::Front:
        return m_frontCanvas.Get();
    case eCanvasType::Popup:
        return m_popupCanvas.Get();
    case eCanvasType::System:
        return m_systemCanvas.Get();
    }
    // A value that is none of the four gives null, which Load takes as a sign that the screen
    // can't be hung anywhere.
    return nullptr;
}

SceneObject* UIManager::GetCanvasTransform(eCanvasType type) const {
    const Canvas* canvas = GetCanvas(type);
    return canvas ? canvas->Owner() : nullptr;
}

void UIManager::SetScreenLock() {
    Log::Info("LOCK");
    m_isLocked = true;
    Lock();
}

void UIManager::SetScreenLock(float seconds) {
    SetScreenLock();
    // The earlier timer is dropped, so the last timed lock decides: one of 5 seconds, followed a
    // second later by one of 2, ends after 3 seconds in all.
    CancelCall("SetScreenUnlock");
    CallLater("SetScreenUnlock", seconds, [this] { SetScreenUnlock(); });
}

void UIManager::SetScreenUnlock() {
    // Only a switch that was on is logged. Unlock runs in any case, and leaves the cover up while
    // m_lockHolders is above 0.
    if (std::exchange(m_isLocked, false)) Log::Info("UNLOCK");
    Unlock();
}

// What was tapped a moment before, and hasn't been done yet, would come in the middle of what the lock is for.
void UIManager::Lock() {
    ButtonScale::ForgetAllCallbacks();
    m_lockScreen->SetActive(true);
}

void UIManager::Unlock() {
    if (m_lockScreen) m_lockScreen->SetActive(m_isLocked || m_lockHolders > 0);  // it may go first, with the scene
}

bool UIManager::IsScreenLock() const { return m_lockScreen->IsActiveSelf(); }

void UIManager::StopWaiting() {
    SetScreenUnlock();
    HideProgress();
    // Completing the fade still runs its end action, so whoever waits for it isn't left hanging.
    // The cover is switched off afterwards, because a completed FadeOn would leave it up.
    Tweens::Kill(m_fadeScreen.Get(), Finish::Complete);
    m_fadeScreen->Owner()->SetActive(false);
}

void UIManager::ShowProgress(std::string text) {
    constexpr int32_t ProcessingText = 56;
    ButtonScale::ForgetAllCallbacks();  // as when it is locked
    m_progress->SetActive(true);
    Ref(m_progress->GetInChildren<Label>())->SetText(text.empty() ? Text(ProcessingText) : std::move(text));
}
void UIManager::HideProgress() { m_progress->SetActive(false); }

void UIManager::FadeOn(float seconds, std::function<void()> onComplete) { Fade(0, 1, seconds, std::move(onComplete)); }

void UIManager::FadeOff(float seconds, std::function<void()> onComplete) {
    Fade(1, 0, seconds, [this, onComplete = std::move(onComplete)] {
        // The cover goes before onComplete runs: if that action starts another fade, the cover it
        // switches on has to stay on.
        m_fadeScreen->Owner()->SetActive(false);
        if (onComplete) onComplete();
    });
}

bool UIManager::IsFaded() const { return m_fadeScreen->Owner()->IsActiveSelf(); }

void UIManager::Fade(float from, float to, float seconds, std::function<void()> onComplete) {
    // This has to come before the cover is switched on, since the end action of an interrupted
    // FadeOff switches it off.
    Tweens::Kill(m_fadeScreen.Get(), Finish::Complete);
    m_fadeScreen->Owner()->SetActive(true);
    m_fadeScreen->SetOpacity(from);
    Tweens::To<&OpacityGroup::Opacity, &OpacityGroup::SetOpacity>(
        m_fadeScreen.Get(), to, seconds, {.ease = Ease::Linear, .onEnd = std::move(onComplete)});
}

void UIManager::ActivateUI(float seconds) { FadeScreens(1, seconds); }
void UIManager::DeActivateUI(float seconds) { FadeScreens(0, seconds); }

void UIManager::FadeScreens(float to, float seconds) {
    // The second tap of two that wake the game can't mean what was hidden at the first.
    constexpr float DoubleTapSeconds = 0.5f;
    // The old value tells a real return from an ActivateUI while the screens are already in, which
    // doesn't hold up touches.
    const bool wasOut = std::exchange(m_isFadedOut, to == 0);
    if (wasOut && to > 0) {
        m_canvasGroup->SetInteractable(false);
        CallLater("TakeTouches", DoubleTapSeconds, [this] { m_canvasGroup->SetInteractable(true); });
    }
    m_mainCanvas->Owner()->GetOrAdd<OpacityGroup>()->SetStopsTouch(to > 0);
    // Nothing is completed and no start value is set here, unlike in Fade, so screens turned round
    // halfway go on from the opacity they have.
    Tweens::Kill(m_canvasGroup.Get());
    Tweens::To<&OpacityGroup::Opacity, &OpacityGroup::SetOpacity>(m_canvasGroup.Get(), to, seconds);
}

// When a tap has locked the screen and the server takes its time, one sees that the game hasn't died.
void UIManager::ShowWaiting() {
    constexpr double PatienceSeconds = 0.8;
    const bool waits = IsScreenLock() && WebRequestManager::Instance().Proceeding();
    // While nothing is waited for, the start moves along with the clock. If the last such frame
    // was at 10.0, the sign appears in the first frame after 10.8; one frame without lock or
    // request starts the count afresh.
    if (!waits) m_waitingSince = Time::Running();
    m_waiting->SetActive(Time::Running() - m_waitingSince > PatienceSeconds);
}

void UIManager::OnLateFrame() {
    // This comes before the return below, because it is under the lock that it has something to
    // show.
    ShowWaiting();
    const bool isCovered = IsScreenLock() || IsShowProgress();
    if (isCovered || ButtonScale::IsAnswering()) return;
    if (Input::BackPressed()) GoBack();
    if (std::ranges::any_of(Input::Strokes(), [](const auto& stroke) { return stroke.key == Input::Key::Enter; }))
        PressLeadingButton();
}

// The golden one of the dialog in front, as a finger would. Where there are several, the key means none of them.
void UIManager::PressLeadingButton() {
    std::vector<const SceneObject*> dialogs{GetCanvasTransform(eCanvasType::System),
                                            GetCanvasTransform(eCanvasType::Popup)};
    // Or of a screen on the lowest layer that covers everything up to the corner, such as a photograph.
    const SceneObject* corner = Interface::ObjectAt({1, Device::Size().y - 1});
    const UIBase* cover = corner ? corner->GetInParents<UIBase>() : nullptr;
    if (cover && cover->AttachCanvasType() == eCanvasType::Main) dialogs.push_back(cover->Owner());

    std::vector<SceneObject*> found;
    for (const SceneObject* dialog : dialogs)
        for (Button* button : dialog->GetAllInChildren<Button>()) {
            // A leading button whose price is money is passed over, so Enter can't press it.
            const auto* price = button->Get<PriceTag>();
            const bool leads = button->Leads() && !(price && price->IsMoney());
            // Dialogs that lie below others are searched too; being reachable is what rules out a
            // button that is covered.
            if (leads && Interface::IsReachable(button->Owner())) found.push_back(button->Owner());
        }
    if (found.size() != 1) return;
    const glm::vec2 place = *Interface::PlaceOf(*found.front());
    Input::FeedTouch(Input::KeyboardId, Input::Touch::Phase::Began, place);
    Input::FeedTouch(Input::KeyboardId, Input::Touch::Phase::Ended, place);
}

bool UIManager::IsGuiding() const {
    return UserData::PlayingGuide && (IsShowUI("UIHighlight") || IsShowUI("UITutorialDialogue"));
}

UIBase* UIManager::FrontSheet() const {
    UIBase* front = nullptr;
    for (const eCanvasType type : {eCanvasType::Main, eCanvasType::Front, eCanvasType::Popup, eCanvasType::System})
        for (const SceneObject* each : GetCanvasTransform(type)->Children()) {
            UIBase* screen = each->Get<UIBase>();
            if (!screen || !screen->IsShow() || !screen->IsSeen() || !screen->IsSheet()) continue;
            // With equal orders the later one wins, by canvas first and then by place among the
            // children. A message raised to order 504 beats later ones with a lower order.
            if (!front || Canvas::OrderOf(*each) >= Canvas::OrderOf(*front->Owner())) front = screen;
        }
    return front;
}

// While a guide speaks, the system's message is the one sheet that still gets the key itself;
// otherwise the question whether to leave would only be asked again.
void UIManager::GoBack() {
    constexpr double DoublePress = 0.3;
    UIBase* front = FrontSheet();
    if (!front && SceneController::IsLoading() && !IsShowUI("UITitle")) return;  // on the way to another scene
    const bool isQuick = Time::Running() - m_wentBack < DoublePress;
    // Take a first press at 10.0 and a second at 10.2. A sheet shown at 10.1 is spared, one shown
    // at 5.0 goes back too, and with no sheet left the second press is dropped.
    if (front ? front->IsClosing() || (isQuick && front->ShownSince() >= m_wentBack) : isQuick) return;
    // Only a press that does something is noted, so ignored ones don't stretch the 0.3 seconds.
    m_wentBack = Time::Running();
    // A guide mustn't lose what it shows.
    if (!front || (IsGuiding() && front != Find("UISystemMessagePopup")))
        AskToQuit();
    else
        front->AndroidFunc_GoBack();
}

void UIManager::AskToQuit() {
    constexpr int32_t LeaveText = 85, WillWaitText = 86;
    UISystemMessagePopup::Ask({.m_titleText = Text(LeaveText),
                               .m_messageText = Text(WillWaitText),
                               .m_positive = &SceneController::QuitApplication});
}

bool UIManager::ShowItemTooltip(const DSItem* item) { return GameDoors::Instance().ShowItemTooltip(item); }
Routine UIManager::InitIAP(std::function<void()> action) {
    return GameDoors::Instance().InitIAP(std::move(action), true);
}

// The flag is the whole difference from InitIAP: with false the action doesn't depend on whether
// the shop can sell.
Routine UIManager::GetPrices(std::function<void()> action) {
    return GameDoors::Instance().InitIAP(std::move(action), false);
}
