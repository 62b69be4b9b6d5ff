#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "common/big_int.h"
#include "common/date_time.h"
#include "common/wire/request_mark.h"
#include "common/wire/user_account.h"
#include "engine/reflect.h"

// Somebody who has signed in at least once, and all that the server knows of them.
struct Player {
    static constexpr int64_t MarksOfSignIn = 1'000'000'000;  // nobody asks more in one

    std::string id;
    WebResponse::UserAccount account;  // without a uid until the game has asked for one
    int64_t signIns = 0;
    int64_t lastArrival = 0;  // the sign-in whose account the game has fetched last
    // Of the items that the game counts itself, the account holds what the last snapshot told, and these changes.
    int64_t lastSnapshot = 0;  // its mark
    std::vector<CountChange> changes;
    // The offers of the day, and how often each was bought.
    struct Rotation {
        std::string lastRotationTime;
        std::vector<ServerParameter::RotationShopProduct> display;
        FIELDS(lastRotationTime, display)
    } rotationShop;
    ServerParameter::EventSurpriseShop surpriseShop{.seed = {}, .lastPurchase = DateTime::Min().ToText()};
    // What they have of the live events, and when the day of these began last.
    ServerParameter::EventFlipCard flipCard;
    ServerParameter::EventLooting looting;
    ServerParameter::EventSeasonPass seasonPass;
    int32_t season = -1;   // which one they have (SeasonAt)
    DateTime seasonBegan;  // for them
    // The one whose last quests still have to be counted, since only Services brings what the game has counted.
    std::optional<int32_t> uncountedSeason;
    // What was taken back with the ones before. It returns with its season, if the clock was only wrong for a while.
    struct PastSeason {
        int32_t season = -1;
        std::string points;
        std::vector<ServerParameter::PurchaseRecord> pass;
        std::vector<ServerParameter::EventSeasonPassLevel> progress;
        DateTime began;
        FIELDS(season, points, pass, progress, began)
    };
    std::vector<PastSeason> pastSeasons;  // the last one at the end
    PastSeason pastSeason;                // the only one that an older version kept
    DateTime lastEventDay;
    // What was paid in a store, and what came of it.
    struct Redeemed {
        std::string transaction;
        std::vector<ServerParameter::Item> given;
        FIELDS(transaction, given)
    };
    std::vector<Redeemed> redeemed;
    // How they can sign in besides the platform kit: "google", and who they are there.
    struct Provider {
        std::string type, id;
        FIELDS(type, id)
    } provider;
    std::vector<ServerParameter::Mail> letters;  // in their box
    DateTime lastLetters;                        // when the server looked whether there are new ones
    std::string messageToken;                    // where messages reach the player's device
    std::vector<int32_t> paidDays;               // calendars whose next day was paid for and isn't taken yet
    // When their day begins (common/game_day.h); none for who came before there was a choice.
    std::optional<int32_t> dayOffset;
    // Were spent in this sign-in for something that the game asks for afterwards, and hasn't yet.
    int32_t openPasses = 0;
    // One of an item was the price of what only the game can give. If it never hears the reply, Services returns it.
    struct Pledge {
        int64_t mark = 0;  // of the request
        int32_t itemID = 0;
        FIELDS(mark, itemID)
    };
    std::vector<Pledge> pledges;
    FIELDS(id, account, signIns, lastArrival, lastSnapshot, changes, rotationShop, surpriseShop, flipCard, looting,
           seasonPass, season, seasonBegan, uncountedSeason, pastSeasons, pastSeason, lastEventDay, redeemed, provider,
           letters, lastLetters, messageToken, paidDays, dayOffset, openPasses, pledges)

    bool HasAccount() const { return !account.uid.empty(); }
    int64_t FirstMark() const { return signIns * MarksOfSignIn; }

    // One that was spent for nothing comes back, and the reel goes that it had left. Both, or neither: false.
    bool ReturnPass();
    // The game has ended before it asked for what they were spent for.
    void ReturnOpenPasses();
    // The game has counted these. What it hadn't seen by then comes on top, and the rest can be forgotten.
    void TakeCounts(const RequestMark& mark, const std::vector<ServerParameter::Item>& items);
    // What has changed since the counts were these.
    void NoteChanges(int64_t mark, const std::map<int32_t, BigInt>& before);
};
