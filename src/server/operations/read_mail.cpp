/*
 * Opens mails of two sorts. Those of the tables stay, and a date for each in the account tells
 * when it was last opened; letters of the server are removed once their contents are given. Both
 * go through GiveContents, which can give more for a film or a pass, and both answer with the
 * letters as they stand afterwards.
 */
#include <algorithm>

#include "common/find_in.h"
#include "common/game_day.h"
#include "common/mail_rules.h"
#include "common/tables/event_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/mail_operations.h"
#include "server/letters.h"
#include "server/server_steps.h"

// What lies in the daily mails of the tables, and in the letters of the server.

namespace {
// As it is, or for a film or a pass more of it, if the mail offers that.
void GiveContents(Call& call, const std::vector<ServerParameter::Item>& contents, bool canBeMore) {
    // The call's second value says how the letter is opened; the first one names the letter.
    const auto how = static_cast<MailGetRewardType>(call.Number(2));
    if (how != MailGetRewardType::None) {
        if (!canBeMore) throw Refusal("There is no more in this letter.");
        if (how == MailGetRewardType::AdvertisementPass)
            SpendPass(call);
        else if (how != MailGetRewardType::Advertisement)
            throw Refusal("A letter can't be opened like that.");
        // Reached with a film and with a pass alike; only the pass has been spent before.
        CreditAdvertisement(call);
    }
    GrantItems(call, RewardOf(contents, how));
}

WebResponse::MailBox GetRewardedMail(Call& call, const WebRequest::GetRewardedMail&) {
    const auto* mail = RowOf<DSMail>(call.Number(1));
    // A missing row gets the latest date there is, so the next check refuses it before mail is
    // used.
    const DateTime opening = mail ? OpeningOfTaken(*mail, call.now) : DateTime::Max();
    if (opening > call.now) throw Refusal("There is no such letter now.");
    auto& taken = call.account.userRewardedMails;
    auto* last = FindIn(taken, mail->Key(), &ServerParameter::RewardedMail::mailID);
    // The earliest date lets a first opening pass the check of the day.
    if (!last) last = &taken.emplace_back(mail->Key(), DateTime::Min().ToText());
    if (!IsAnotherGameDay(DateTime::FromText(last->lastRewardDate), opening))
        throw Refusal("This letter was opened today.");
    // Keeps the date of the opening, not of the call, as the check above compares openings.
    last->lastRewardDate = opening.ToText();
    GiveContents(call, ContentsOf(mail->PackageID), mail->Advertisement == 1);
    return {{}, LettersFor(call)};
}

WebResponse::MailBox GetAttachedItems(Call& call, const WebRequest::MailBox&) {
    const auto letters = LettersFor(call);
    const auto letter = std::ranges::find(letters, call.values[1], &ServerParameter::Mail::id);
    if (letter == letters.end()) throw Refusal("There is no such letter now.");
    GiveContents(call, letter->items, letter->advertisement);
    // Comes after GiveContents, so a letter stays if that refuses. The letter found lies in a list
    // of its own and outlives the erasing.
    std::erase_if(call.player.letters, [&](const ServerParameter::Mail& each) { return each.id == letter->id; });
    return {{}, LettersFor(call)};
}
const Operation operations[]{Operation(GetRewardedMail), Operation(GetAttachedItems)};
}  // namespace
