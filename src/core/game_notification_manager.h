#pragma once

#include <functional>
#include <list>
#include <memory>
#include <string>

#include "common/big_int.h"
#include "core/mono_singleton.h"

enum class NotificationType : int32_t { None, Basic, Dimmed, Item, System, Count };

// A passing message to the player.
struct NotificationArgument {
    explicit NotificationArgument(NotificationType type) : m_notificationType(type) {}
    virtual ~NotificationArgument() = default;

    std::string m_title, m_toastMsg;
    NotificationType m_notificationType;
};

// A toast. Its shortcut takes the player to what it is about.
struct BasicNotificationArgument : NotificationArgument {
    explicit BasicNotificationArgument(std::string text, std::function<void()> shortcut = {})
        : NotificationArgument(NotificationType::Basic), m_shortcut(std::move(shortcut)) {
        m_toastMsg = std::move(text);
    }
    std::function<void()> m_shortcut;
};

// What came into the inventory.
struct RewardItemNotificationArgument : NotificationArgument {
    RewardItemNotificationArgument(int32_t itemID, BigInt previous, BigInt increase)
        : NotificationArgument(NotificationType::Item), m_itemID(itemID), m_previous(std::move(previous)),
          m_increase(std::move(increase)) {}
    int32_t m_itemID;
    BigInt m_previous, m_increase;
};

// The one queue of everything that the game tells the player in passing.
//     GameNotificationManager::Instance().AddLast(std::make_unique<BasicNotificationArgument>(text));
class GameNotificationManager : public MonoSingletonDontDestroy<GameNotificationManager> {
public:
    void AddLast(std::unique_ptr<NotificationArgument> argument) { m_linkedList.push_back(std::move(argument)); }
    bool Any() const { return !m_linkedList.empty(); }
    void Clear() { m_linkedList.clear(); }

private:
    std::list<std::unique_ptr<NotificationArgument>> m_linkedList;
};
