#pragma once

#include "common/date_time.h"
#include "common/ordered_map.h"
#include "core/mono_singleton.h"
#include "engine/reminders.h"

// One reminder on its way to the device.
struct NotificationData {
    int32_t id = 1;
    std::string title, text;
    int64_t delay = 0;                  // milliseconds
    double lasts = Reminders::ForGood;  // seconds

    Reminders::Reminder GetLocalNotification() const;
};

// Reminds players who are elsewhere of what has become ready: the idle reward, a new day, the whale's wishes, the
// presents of the day. It plans all of that when the game loses the focus, and withdraws it when they come back.
class LocalNotificationManager : public MonoSingletonDontDestroy<LocalNotificationManager> {
public:
    enum NotificationID : int32_t {
        MaxOfflineRewards = 100001,
        ResetAttendance = 200001,
        MaxFoodQuests = 300001,
        Mail = 400001,
    };
    struct LocalNotificationData {
        int32_t id = 0;
        std::string title, content;
        int32_t fireTime = 0;  // seconds after addTime
        DateTime addTime;
        double lasts = Reminders::ForGood;  // seconds

        DateTime Due() const { return addTime.AddSeconds(fireTime); }
    };

    // The service begins with the player; a desktop asks for nothing more.
    void Init() {}

    // Plans a reminder, in place of an earlier one with that id, for two minutes after the moment that it tells of. One
    // that has passed already changes nothing. It is true for so many seconds, or for good.
    void AddLocalNotification(int32_t id, std::string title, std::string content, int32_t second,
                              double lasts = Reminders::ForGood);
    bool HasNotification(int32_t id) const { return notificationDatas.Contains(id); }
    static void SetLocalNotification(const NotificationData& data);
    // Hands over all that is still to come.
    void SetLocalNotifications() const;
    void CancelScheduleNotification(int32_t id);
    // Withdraws all from the device, and forgets those that were due.
    void CancelAllScheduleNotifications();

    void OnFocus(bool gained) override;
    void OnQuit() override;

    OrderedMap<int32_t, LocalNotificationData> notificationDatas;

private:
    void AddAll();
    void AddMails();
};
