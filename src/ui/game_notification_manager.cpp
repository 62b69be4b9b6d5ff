/*
 * Queues messages and shows them one at a time, each on the screen of its type. Toast, ToastOnce
 * and Dim add entries; OnFrame counts down the pauses and then lets Process take the newest entry
 * that is due out of the list and open its screen. While one of those screens shows, nothing is
 * taken, and what isn't due stays in the list for a later frame.
 */
#include "ui/game_notification_manager.h"

#include "core/scene_controller.h"
#include "data/signed_in.h"
#include "data/user_prefs.h"
#include "engine/log.h"
#include "engine/picture/device.h"
#include "engine/time.h"
#include "net/server_sync_time.h"
#include "ui/ui_basic_notification.h"
#include "ui/ui_manager.h"

namespace {
// Indexed by NotificationType, so the order has to follow that of the enum.
constexpr std::array<std::string_view, 5> ScreenNames{"", "UIBasicNotification", "UIDimmedNotification",
                                                      "UIRewardItemPopup", "UISystemNotification"};
// Of toasts.
constexpr std::array Covers{"UITutorialDialogue", "UITutorialGuidePopup", "UIHighlight", "UIContentUnlock"};
size_t IndexOf(NotificationType type) { return static_cast<size_t>(type); }

// Has the toast that is being read make way for that text. Answers whether it says the same, and stays for it.
bool IsReadAlready(const std::string& text) {
    auto* shown = GameNotificationManager::Instance().IsShow(NotificationType::Basic)
                      ? UIManager::Instance().GetUI<UIBasicNotification>("UIBasicNotification")
                      : nullptr;
    return shown && shown->StaysWith(text);
}
}  // namespace

void GameNotificationManager::Toast(std::string text, std::function<void()> shortcut, std::function<void()> onSeen) {
    GameNotificationManager& messages = Instance();
    // A waiting toast with the same text gives way to the new one, which brings its own shortcut
    // and callback. Toasts that are set for a certain time stay.
    messages.Remove([&](const NotificationArgument& each) {
        return each.m_notificationType == NotificationType::Basic && each.m_ticks == 0 && each.m_toastMsg == text;
    });
    if (IsReadAlready(text)) return;
    // The text is moved away here, so both comparisons with it have to come before.
    const auto message = std::make_shared<BasicNotificationArgument>(std::move(text), std::move(shortcut));
    message->m_resultCallback = std::move(onSeen);
    messages.AddLast(message);
}

void GameNotificationManager::ToastOnce(const std::string& what, std::string text, std::function<void()> shortcut) {
    const std::string key = "Told_" + what;
    if (UserPrefs::GetBool(key, false)) return;
    // Noted before the toast is queued, so a second call is turned away even while the first toast
    // still waits.
    UserPrefs::SetBool(key, true);
    Toast(std::move(text), std::move(shortcut));
}

void GameNotificationManager::Dim(std::string text) {
    if (!IsReadAlready(text)) Instance().AddLast(std::make_shared<DimmedNotificationArgument>(std::move(text)));
}

void GameNotificationManager::ResumeAll() {
    for (size_t i = 0; i < TypeCount; ++i) Resume(static_cast<NotificationType>(i));
}

void GameNotificationManager::Remove(const std::function<bool(const NotificationArgument&)>& isObsolete) {
    std::erase_if(m_linkedList, [&](const Entry& each) { return isObsolete(*each); });
}

void GameNotificationManager::Clear() {
    ResumeAll();
    m_linkedList.clear();
}

// Takes the first entry of that type out of the list and hands it over, so asking twice gives two
// different entries; null when there is none.
GameNotificationManager::Entry GameNotificationManager::Find(NotificationType type) {
    const auto found =
        std::ranges::find(m_linkedList, type, [](const Entry& each) { return each->m_notificationType; });
    if (found == m_linkedList.end()) return nullptr;
    Entry entry = *found;
    m_linkedList.erase(found);
    return entry;
}

std::vector<GameNotificationManager::Entry> GameNotificationManager::FindAll(NotificationType type) {
    // Ends because each Find removes what it returns, until null comes.
    std::vector<Entry> found;
    while (Entry entry = Find(type)) found.push_back(std::move(entry));
    return found;
}

void GameNotificationManager::Pause(NotificationType type, float seconds) {
    if (IndexOf(type) >= TypeCount) return;
    // A new pause replaces what is left of the last one: 5 seconds and then 2 leave 2. Zero
    // seconds end it.
    m_pauseTime[IndexOf(type)] = seconds;
    m_isPause[IndexOf(type)] = seconds > 0;
}

bool GameNotificationManager::IsPause(NotificationType type) const {
    return IndexOf(type) < TypeCount && m_isPause[IndexOf(type)];
}

bool GameNotificationManager::IsShow() const {
    return std::ranges::any_of(ScreenNames, [](std::string_view name) { return UIManager::Instance().IsShowUI(name); });
}

bool GameNotificationManager::IsShow(NotificationType type) const {
    return IndexOf(type) < TypeCount && UIManager::Instance().IsShowUI(ScreenNames[IndexOf(type)]);
}

void GameNotificationManager::OnFrame() {
    for (size_t i = 0; i < TypeCount; ++i) {
        if (!m_isPause[i]) continue;
        m_pauseTime[i] -= Time::Delta();
        if (m_pauseTime[i] < 0) Resume(static_cast<NotificationType>(i));
    }
    const bool isOnTheWay = SceneController::AppFirst || SceneController::IsLoading();
    if (isOnTheWay) return ResumeAll();  // whoever held something back goes with their scene
    if (!IsPause() && ServerSyncTime::IsInstaniated()) Process();
}

// Whether a message may show now: its type isn't paused, its time has come, nothing that it waits
// for is in the way, and its own condition holds if it has one. Basic waits for the screens in
// Covers, System for these and for a guide being played; the other types wait for neither.
bool GameNotificationManager::IsDue(const NotificationArgument& message) const {
    const NotificationType type = message.m_notificationType;
    const auto isCovered = [] {
        return std::ranges::any_of(Covers, [](const char* name) { return UIManager::Instance().IsShowUI(name); });
    };
    const bool hasToWait = (type == NotificationType::Basic && isCovered()) ||
                           (type == NotificationType::System && (UserData::PlayingGuide || isCovered()));
    return !UIManager::Instance().IsFadedOut() && !IsPause(type) && message.m_ticks <= Now().Ticks() && !hasToWait &&
           (!message.m_isTrue || message.m_isTrue());
}

// Searches from the end, so a newer message that is due overtakes older ones; rend() when none is
// due.
std::list<GameNotificationManager::Entry>::const_reverse_iterator GameNotificationManager::NextDue() const {
    return std::find_if(m_linkedList.rbegin(), m_linkedList.rend(), [this](const Entry& each) { return IsDue(*each); });
}

// True while a message other than a toast shows, and already when one is due in the list, before
// Process has opened it.
bool GameNotificationManager::IsCovering() const {
    if (IsShow() && !IsShow(NotificationType::Basic)) return true;
    return !IsPause() && std::ranges::any_of(m_linkedList, [this](const Entry& each) {
        return each->m_notificationType != NotificationType::Basic && IsDue(*each);
    });
}

void GameNotificationManager::Process() {
    if (m_linkedList.empty() || IsShow()) return;
    const auto newest = NextDue();
    if (newest == m_linkedList.rend()) return;
    // A copy, which keeps the message alive when its place in the list is erased.
    const Entry entry = *newest;
    // The base() of a reverse iterator lies one element further on, hence the step. With B found
    // in A B C, newest.base() is C, and std::next(newest).base() is B.
    m_linkedList.erase(std::next(newest).base());
    Log::Info("[GameNotification] Process() : {}",
              TypeOf<NotificationType>().EnumName(int64_t(entry->m_notificationType)));
    UIManager::Instance().ShowUI(ScreenNames[IndexOf(entry->m_notificationType)], entry);
    if (entry->m_vibrator) Device::Vibrate();
}
