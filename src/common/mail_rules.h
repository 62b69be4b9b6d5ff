#pragma once

#include "common/date_time.h"
#include "common/wire/server_parameter.h"

struct DSMail;

// What game and server have to agree on about letters.

// How the reward of a mail is taken: as it is, or more of it for a film or a pass.
enum class MailGetRewardType : int32_t { None, Advertisement, AdvertisementPass };

// What a mail brings when it is taken so.
std::vector<ServerParameter::Item> RewardOf(std::vector<ServerParameter::Item> contents, MailGetRewardType how);

// Whoever is reading a letter when it ends can still take it for an hour. A film that began by then may run across
// that.
inline constexpr int32_t HoursOfGrace = 1, FilmMinutes = 5;

// When a daily mail opens: the one that is open at that moment, or else the next.
DateTime OpeningOf(const DSMail& mail, DateTime now);
// When the one has opened that somebody takes at that moment. Still to come when there is none.
DateTime OpeningOfTaken(const DSMail& mail, DateTime now);
