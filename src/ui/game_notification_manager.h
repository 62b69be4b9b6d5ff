#pragma once

#include <array>
#include <list>

#include "common/big_int.h"
#include "core/mono_singleton.h"
#include "ui/message_dialog.h"
#include "ui/ui_game_notification_base.h"

// Shows the game's passing messages one at a time, the newest first, each in the screen of its kind. They wait while
// the scene changes and on the title, through restarts, until their player signs in again, and while the screens are
// faded out, so that whoever comes back reads them; toasts also while a guide says, shows or points at something, which
// would lie over them, and dialogs until it is over.
//
//     GameNotificationManager::Toast(Text(Words::QuestDone));
class GameNotificationManager : public MonoSingletonDontDestroy<GameNotificationManager> {
public:
    enum class NotificationType { None, Basic, Dimmed, Item, System, Count };

    struct NotificationArgument : UIBase::AnyArgument, UIGameNotificationBase::UIArgument {
        explicit NotificationArgument(NotificationType type, std::string toastMsg = {}) : m_notificationType(type) {
            m_toastMsg = std::move(toastMsg);
        }

        bool m_vibrator = false;
        int64_t m_ticks = 0;             // not before this moment of the server's clock; 0: at once
        std::function<bool()> m_isTrue;  // by then; while it isn't, the message waits
        const NotificationType m_notificationType;
        std::function<void()> m_resultCallback;  // the message has been seen
    };
    // A toast.
    struct BasicNotificationArgument : NotificationArgument {
        explicit BasicNotificationArgument(std::string toastMsg = {}, std::function<void()> shortcut = {})
            : NotificationArgument(NotificationType::Basic, std::move(toastMsg)), m_shortcut(std::move(shortcut)) {}
        std::function<void()> m_shortcut;
    };
    // A toast over a dimmed screen.
    struct DimmedNotificationArgument : NotificationArgument {
        explicit DimmedNotificationArgument(std::string toastMsg = {})
            : NotificationArgument(NotificationType::Dimmed, std::move(toastMsg)) {}
        std::function<void()> m_shortcut;
    };
    // An item that was received.
    struct RewardItemNotificationArgument : NotificationArgument {
        explicit RewardItemNotificationArgument(int32_t itemID = 0, BigInt previous = 0, BigInt increase = 0)
            : NotificationArgument(NotificationType::Item), m_itemID(itemID), m_previous(std::move(previous)),
              m_increase(std::move(increase)) {}
        int32_t m_itemID;
        BigInt m_previous;
        BigInt m_increase;
    };
    // A dialog that waits for its turn.
    struct SystemNotificationArgument : NotificationArgument, MessageContent {
        SystemNotificationArgument() : NotificationArgument(NotificationType::System) {}
    };

    // What most of them are. A shortcut puts a button on it. It mostly answers a tap, so one that is being read makes
    // way; and whoever taps again and again reads the answer once. The last action comes when it has been read.
    static void Toast(std::string text, std::function<void()> shortcut = {}, std::function<void()> onSeen = {});
    // The same for what the player meets for the first time. The save file remembers it by that name.
    static void ToastOnce(const std::string& what, std::string text, std::function<void()> shortcut = {});
    // Over a dimmed screen. A toast that is being read makes way for it, too.
    static void Dim(std::string text);

    using Entry = std::shared_ptr<NotificationArgument>;
    void AddLast(Entry argument) { m_linkedList.push_back(std::move(argument)); }
    void AddFirst(Entry argument) { m_linkedList.push_front(std::move(argument)); }
    bool Any() const { return !m_linkedList.empty(); }
    void Remove(const std::function<bool(const NotificationArgument&)>& isObsolete);
    void Clear();  // lifts all pauses, too
    void ResumeAll();
    // Takes entries of that kind out of the queue: the first (or none), and all.
    Entry Find(NotificationType type);
    std::vector<Entry> FindAll(NotificationType type);

    // Holds one kind back for some seconds; None holds back all.
    void Pause(NotificationType type, float seconds);
    void Pause(float seconds) { Pause(NotificationType::None, seconds); }
    void Resume(NotificationType type) { Pause(type, 0); }
    void Resume() { Resume(NotificationType::None); }
    bool IsPause(NotificationType type = NotificationType::None) const;

    // Whether there is something to read, now or at once.
    bool IsBusy() const { return IsShow() || (!IsPause() && NextDue() != m_linkedList.rend()); }
    // Whether one of them is more than a toast: it covers the screen, or will as soon as a toast has gone.
    bool IsCovering() const;
    // Whether a message is on the screen.
    bool IsShow() const;
    bool IsShow(NotificationType type) const;

    void OnFrame() override;

private:
    static constexpr size_t TypeCount = static_cast<size_t>(NotificationType::Count);
    void Process();
    bool IsDue(const NotificationArgument& message) const;
    std::list<Entry>::const_reverse_iterator NextDue() const;

    std::list<Entry> m_linkedList;
    std::array<bool, TypeCount> m_isPause{};
    std::array<float, TypeCount> m_pauseTime{};
};

using NotificationType = GameNotificationManager::NotificationType;
using NotificationArgument = GameNotificationManager::NotificationArgument;
using BasicNotificationArgument = GameNotificationManager::BasicNotificationArgument;
using DimmedNotificationArgument = GameNotificationManager::DimmedNotificationArgument;
using RewardItemNotificationArgument = GameNotificationManager::RewardItemNotificationArgument;
using SystemNotificationArgument = GameNotificationManager::SystemNotificationArgument;
