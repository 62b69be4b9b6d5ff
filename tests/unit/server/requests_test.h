#pragma once

#include "../engine/world_test.h"
#include "engine/log.h"
#include "net/web_request_manager.h"
#include "player/account_requests.h"
#include "player/user_data.h"
#include "server/player.h"
#include "server_test.h"

// A player of the real server, signed in. What goes wrong on the way is logged, and shall not be seen.
class RequestsTest : public WorldTest {
protected:
    void SetUp() override {
        WorldTest::SetUp();
        WebRequestManager::Instance().ServerDNS = m_home.server.Address();
        SignIn();
    }
    void SignIn() {
        WebRequestManager::Instance().AbandonRequests();
        WebRequestAPI::AuthenticationKit("app", "key", "secret", "device", 7, [](bool) {});
        Frames(2);
        UserData::Init(AtServer());
    }
    WebResponse::UserAccount AtServer() const {
        Player player;
        ReadJson(m_home.ReadPlayers("select state from players"), player);
        return player.account;
    }

    Log::Capture m_log;
    TestServer m_home;
};
