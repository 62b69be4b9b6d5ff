/*
 * Lets tests stop the game at any point and start it again on what was saved by then, while the
 * server lives on. Start signs in and loads the account, DieAndStart wipes the game's memory and
 * puts the saved file back before it calls Start, and EndAndStart saves first, as an orderly end
 * would.
 */
#pragma once

#include "../engine/world_test.h"
#include "common/wire/account_operations.h"
#include "data/user_prefs.h"
#include "engine/files.h"
#include "engine/log.h"
#include "net/web_request_manager.h"
#include "player/account_requests.h"
#include "player/user_data.h"
#include "server_test.h"

// One player on one device, with the real server, who may die at any moment and start again.
class DeviceTest : public WorldTest {
protected:
    void SetUp() override {
        WorldTest::SetUp();
        Start();
    }

    // The first two frames bring the user ID that the request for the account needs, and the next
    // two bring the account.
    void Start() {
        Server().AbandonRequests();
        Server().ServerDNS = home.server.Address();
        WebRequestAPI::AuthenticationKit("app", "key", "secret", "device", 7, [](bool) {});
        Frames(2);
        WebRequest::GetUserAccount request;
        WebRequest::Address(request, UserData::UserID);
        Server().Request(request, [](const WebResponse::GetUserAccount& reply) { UserData::Init(reply.user); });
        Frames(2);
        ASSERT_TRUE(UserData::IsInit());
    }
    // What isn't on the disk by now is gone.
    static std::string Disk() { return Files::ReadPrivate(File()).value_or(""); }
    // The default is worked out at the call, before the body deletes anything. A test may hand in
    // an older disk instead.
    void DieAndStart(const std::string& disk = Disk()) {
        // The name contains the player's tag, so it is taken before UserData is cleared.
        const std::string file = File();
        UserPrefs::DeletePrefs();
        Server().AbandonRequests();
        UserData::Clear();
        Files::WritePrivate(file, disk);
        home.clock.Advance(5);
        Start();
    }
    void EndAndStart() {
        UserPrefs::Save();
        DieAndStart();
    }
    static WebRequestManager& Server() { return WebRequestManager::Instance(); }

    TestServer home;
    Log::Capture m_log;

private:
    static std::string File() { return "player/" + UserData::Tag + "/player.dat"; }
};
