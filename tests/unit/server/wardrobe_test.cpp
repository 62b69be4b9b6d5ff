/*
 * Dresses residents and opens places on them through a test server, and checks both the refusals
 * and what the account keeps. The fixture signs in and takes one snapshot of the residents, which
 * serves only to find their uids. Dress and Open send one request each. Results are read from a
 * freshly fetched account, so a change that was merely answered but not kept would be noticed.
 */
#include <gmock/gmock.h>

#include "common/big_int.h"
#include "common/wire/resident_operations.h"
#include "server_test.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {
constexpr int32_t Heart = 4, Balloon = 2032006, Butterfly = 2032003, DivingMask = 2012007, Lemon = 2111006,
                  Rose = 2111007, Cocoa = 2111008, Wave = 2121001;
constexpr int32_t Chick = 4011001, Crab = 4011002;

class WardrobeTest : public testing::Test {
protected:
    WardrobeTest() {
        game.SignIn();
        residents = game.Account().userCharacter;
    }
    // Gives back the refusal, or an empty text when the server agreed. A skin or friend of 0
    // stands for none.
    std::string Dress(const std::string& uid, std::vector<int32_t> wears, int32_t skin = 0, int32_t friendID = 0) {
        auto request = game.Make<WebRequest::UpdateCharacterDeco>();
        request.characterID = uid;
        request.inventory = std::move(wears);
        request.skinID = skin;
        request.friendID = friendID;
        return game.Send(request).errorMessage;
    }
    WebResponse::UnlockParts Open(const std::string& uid, int32_t parts) {
        auto request = game.Make<WebRequest::UnlockParts>();
        request.characterID = uid;
        request.partsID = parts;
        return game.Send(request);
    }

    TestServer home;
    TestGame game{home.server.Address()};
    std::vector<ServerParameter::Character> residents;
};

// The cases build on each other, so their order matters. Pip is refused the Butterfly while Lulu
// wears it and gets it once she has taken everything off. Bubbles puts the mask down first, so
// that Pip is refused for the closed place and not because there are too few masks. A list that is
// accepted replaces the former one as a whole: after {Rose}, Pip's Balloon is gone.
TEST_F(WardrobeTest, KeepsWhatResidentsWear) {
    const std::string pip = residents[0].uid, lulu = residents[3].uid, bubbles = residents[6].uid;
    const std::vector<int32_t> moves{Wave, Wave + 1, Wave + 2, Wave + 3, Wave + 4, Wave + 5};
    const struct {
        const char* what;
        std::string uid;
        std::vector<int32_t> wears;
        int32_t skin, friendID;
        const char* refusal;  // or a part of it; empty when it is kept
    } changes[] = {
        {"their own balloon", pip, {Balloon, Lemon}, Lemon, Chick, ""},
        {"nobody here", "somebody", {}, 0, 0, "no such resident"},
        {"a cap that nobody owns", pip, {2012008}, 0, 0, "enough of this"},
        {"wings that Lulu wears", pip, {Butterfly}, 0, 0, "enough of this"},
        {"a colour that Lulu wears, too", pip, {Rose}, Rose, 0, ""},
        {"an unknown colour", pip, {}, Cocoa, 0, "this colour"},
        {"two things on one back", lulu, {Butterfly, Balloon}, 0, 0, "one place"},
        {"two colours", pip, {Lemon, Rose}, Rose, 0, "one place"},
        {"two colours, one of them on the list", pip, {Lemon}, Rose, 0, "one place"},
        {"what isn't worn", pip, {Heart}, 0, 0, "wear this"},
        {"six moves", pip, moves, 0, 0, "so many moves"},
        {"a friend who isn't here", pip, {}, 0, Crab, "no such helper"},
        {"nothing", lulu, {}, 0, 0, ""},
        {"wings that Lulu wore", pip, {Butterfly}, 0, 0, ""},
        {"no mask any more", bubbles, {}, 0, 0, ""},
        {"that mask, without having paid for the place", pip, {DivingMask}, 0, 0, "open yet"},
        {"the mask again", bubbles, {DivingMask}, 0, 0, ""},
    };
    for (const auto& each : changes) {
        SCOPED_TRACE(each.what);
        const std::string refusal = Dress(each.uid, each.wears, each.skin, each.friendID);
        // An empty refusal begins with the terminating zero, which counts as false, so such a case
        // goes on to the account.
        if (*each.refusal) {
            EXPECT_THAT(refusal, HasSubstr(each.refusal));
            continue;
        }
        EXPECT_EQ(refusal, "");
        const auto kept = game.Account().userCharacter;
        const auto dressed = std::ranges::find(kept, each.uid, &ServerParameter::Character::uid);
        EXPECT_EQ(dressed->inventory, each.wears);
        EXPECT_EQ(dressed->skinID, each.skin);
        EXPECT_EQ(dressed->friendID, each.friendID);
    }
}

// Places are bits of one field, and opening one adds its bit to those that are open. A request may
// name one place only, so Head | Face is refused although both exist. Opening Head leaves too
// little to pay for Face, and the last line shows that no refusal changed the field.
TEST_F(WardrobeTest, SellsPlacesOnce) {
    using enum ServerParameter::Character::PartsField;
    const std::string pip = residents[0].uid;  // whose back is open
    EXPECT_EQ(Open(pip, Head).partsUnlockField, Head | Back);
    EXPECT_THAT(Open(pip, Head).errorMessage, HasSubstr("open already"));
    EXPECT_THAT(Open(pip, 8).errorMessage, HasSubstr("no such place"));
    EXPECT_THAT(Open(pip, Head | Face).errorMessage, HasSubstr("no such place"));
    EXPECT_THAT(Open(pip, Face).errorMessage, HasSubstr("too little"));
    EXPECT_EQ(game.Account().userCharacter[0].partsUnlockField, Head | Back);
}
}  // namespace
