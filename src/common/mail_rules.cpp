/*
 * Works out what a mail gives and when it opens, in hours from the beginning of the game day.
 */
#include "common/mail_rules.h"

#include "common/big_int.h"
#include "common/game_day.h"
#include "common/tables/event_rows.h"
#include "common/tables/game_setting.h"

std::vector<ServerParameter::Item> RewardOf(std::vector<ServerParameter::Item> contents, MailGetRewardType how) {
    if (how != MailGetRewardType::None)
        for (ServerParameter::Item& item : contents)
            item.count = (BigInt::FromText(item.count) * GameSetting::Int("AdvertisementMailRewardRatio")).ToString();
    return contents;
}

DateTime OpeningOf(const DSMail& mail, DateTime now) {
    const DateTime today = BeginningOfGameDay(now);
    const DateTime opening = today.AddHours(mail.StartHour);
    // Open from hour 12 for 2 hours: at hour 13 it's today's opening, at hour 15 tomorrow's.
    return opening.AddHours(mail.ValidHour) < now ? opening.AddDays(1) : opening;
}

DateTime OpeningOfTaken(const DSMail& mail, DateTime now) {
    const DateTime opening = OpeningOf(mail, now);
    // Once the window has closed, OpeningOf names tomorrow; asked for a slightly earlier time, it
    // still finds the window that was open then.
    return opening <= now ? opening : OpeningOf(mail, now.AddHours(-HoursOfGrace).AddMinutes(-FilmMinutes));
}
