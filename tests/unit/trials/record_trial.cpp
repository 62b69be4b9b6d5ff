// Damaged records: the save file, the replies of the server, and its players. Whatever stands there, the game goes on.
#include "../engine/world_test.h"
#include "../net/fake_http.h"
#include "../server/server_test.h"
#include "../trial.h"

#include "common/tables/table_data_manager.h"
#include "common/wire/account_operations.h"
#include "common/wire/facility_operations.h"
#include "data/user_prefs.h"
#include "economy/facilities_logic.h"
#include "engine/encoding.h"
#include "engine/files.h"
#include "engine/log.h"
#include "player/account_requests.h"
#include "player/capability_rebuild.h"
#include "player/item_container.h"
#include "player/user_data.h"

namespace {
// The account comes from a real sign-in before each trial, so a trial can hand the same sound
// record to the client again after every damage, or compare with it what a damaged server still
// gives.
class RecordTrial : public WorldTest {
protected:
    void SetUp() override {
        WorldTest::SetUp();
        TestGame game(home.server.Address());
        game.SignIn();
        account = game.Account();
    }
    // What every player does all the time.
    static void Play() {
        FacilitiesLogic::CollectFinishedCycles();
        UserData::UserInventory->Increase(2, 1000, false);
        FacilitiesLogic::OnUpgradeFacilities(2);
        UserData::BuildCapability();
        UserPrefs::Save();
        Frames(2);
    }

    TestServer home;
    WebResponse::UserAccount account;
    Log::Capture m_log;
};
}  // namespace

TRIAL(RecordTrial, SignsInWithADamagedSaveFile) {
    UserData::Init(account);
    const std::string file = "player/" + UserData::Tag + "/player.dat";
    for (int i = 0; i < 5; ++i) {
        Play();
        // Dereferenced unchecked: this relies on the save at the end of Play having written the
        // file.
        std::string bytes = *Files::ReadPrivate(file);
        if (luck.OneIn(3)) {
            bytes = luck.Damage(bytes);
        } else {  // below its layers, where more of it is read
            const std::string json = luck.Damage(*Encoding::FromBase64(*Encoding::Unzip(bytes)));
            // The layers go back on in the opposite order, so unzipping and decoding succeed and
            // the damage is met only when the JSON is read.
            bytes = Encoding::Zip(Encoding::ToBase64(json));
        }
        // The damaged bytes are written after this, so nothing that is deleted here can take them
        // away before Init reads them.
        UserPrefs::DeletePrefs();
        Files::WritePrivate(file, bytes);
        ASSERT_NO_THROW(UserData::Init(account));
        ASSERT_NO_THROW(Play());
        Trials::Count("damaged save files");
    }
}

TRIAL(RecordTrial, OutlivesDamagedReplies) {
    FakeHttp http;
    const WebResponse::GetUserAccount sound = [&] {
        WebResponse::GetUserAccount reply;
        reply.serverTime = account.lastSyncDate;
        reply.user = account;
        return reply;
    }();
    for (int i = 0; i < 5; ++i) {
        UserData::UserID = "ann";
        WebRequestAPI::GetUserAccount();
        // Each round damages a fresh copy of the sound reply, so damage doesn't pile up from round
        // to round.
        http.Answer(luck.Damage(WriteJson(sound)));
        // A reply may be too damaged to be accepted. Play needs a player in memory, so it only
        // runs if there is one.
        if (UserData::IsInit()) ASSERT_NO_THROW(Play());
        UserData::Clear();
        // The sound account has to be accepted right after, whatever the damaged reply has left
        // behind.
        ASSERT_NO_THROW(UserData::Init(account));
        Trials::Count("damaged replies");
    }
}

TRIAL(RecordTrial, ServesPlayersFromADamagedDatabase) {
    for (int i = 0; i < 2; ++i) {
        TestGame game(home.server.Address());
        game.SignIn();
        game.Send(game.Make<WebRequest::SyncUserData>());
        home.KeepCopy();
        home.server.Kill();
        // The choice is made anew for each content handed in, so one round may damage several
        // files, one or none.
        home.ChangeFiles([&](const std::string& bytes) { return luck.OneIn(2) ? luck.Damage(bytes) : bytes; });
        ASSERT_NO_THROW(home.server.Start());
        TestGame again(home.server.Address());
        EXPECT_EQ(again.SignIn().errorMessage, "");
        // The measure is the account from SetUp, fetched before anything was damaged.
        EXPECT_EQ(again.Account().userFacilities.size(), account.userFacilities.size());
        Trials::Count("damaged databases");
    }
}
