/*
 * Carries each request to the game server as an Exchange, which stays in m_exchanges until it is
 * answered for good. Send builds it and makes the first attempt if it is its turn; SendDue, run in
 * the network step, makes those that had to wait or be repeated. OnReply schedules a repeat or
 * hands over to HandleSuccess or HandleFailure, and what can't be used ends in Refuse with the
 * restart popup. Requests are numbered by marks, and m_awaited holds the marks whose replies
 * haven't been applied, which each new request tells the server.
 */
#include "net/web_request_manager.h"

#include "common/date_time.h"
#include "common/game_day.h"
#include "common/wire/signing.h"
#include "core/scene_controller.h"
#include "data/user_prefs.h"
#include "engine/log.h"
#include "engine/time.h"
#include "engine/world.h"
#include "net/restart_popup.h"
#include "net/server_sync_time.h"
#include "net/service_settings.h"
#include "ui/screen_lock.h"
#include "ui/ui_manager.h"

template class Singleton<WebRequestManager>;

namespace {
// It may live and hang. One that was only slow answers the second time what it has done since the first.
constexpr int32_t AttemptsWithOneServer = 2;
}  // namespace

struct WebRequestManager::Exchange {
    HttpRequest request;
    Read read;
    int64_t mark = 0;
    WebTask task;
    ScreenLock lock;       // while the player waits for the reply
    bool isAlone = false;  // nothing else is under way meanwhile
    double begun = Time::Running();
    int32_t attempts = 0;
    // Due from the start, so a request held back by IsItsTurn goes out in the first SendDue that
    // finds its way free.
    std::optional<double> due = Time::Running();  // when the next attempt is to be made; none while one is under way
};

WebRequestManager::WebRequestManager() {
    // The static registers the step once, however often a manager is constructed. The check inside
    // keeps the step from creating one.
    [[maybe_unused]] static const bool isPolled = [] {
        World::AddStep(World::Phase::Network, [] {
            if (IsInstaniated()) Instance().SendDue();
        });
        return true;
    }();
}

WebTask WebRequestManager::Send(std::string_view verb, const std::string& uri, std::string body, bool isSigned,
                                bool isAlone, bool playerWaits, Read read) {
    auto exchange = std::make_shared<Exchange>();
    if (playerWaits) exchange->lock = ScreenLock::Take();
    exchange->read = std::move(read);
    exchange->isAlone = isAlone;
    HttpRequest& request = exchange->request;
    request.verb = verb;
    request.url = ServerDNS + "/" + uri;
    if (request.verb != "GET") request.headers.emplace_back("Content-Type", "application/json; charset=utf-8");
    // The key is emptied as it is used. A second signed request sent before a reply brings a new
    // key goes out without this header.
    if (isSigned && !SecretKey.empty()) {
        // Without a signature the server decides what becomes of the request.
        if (const auto signature = Signing::Sign(std::exchange(SecretKey, {}), "/" + uri, body))
            request.headers.emplace_back(Signing::SecretHeader, *signature);
    }
    request.headers.emplace_back(Signing::OverlapHeader, OverlapToken);
    // Taken before this request's own mark is added below. With 7 as the last mark and still
    // awaited, this one says 8 and {7}; only then does m_awaited become {7, 8}. Repeats reuse
    // these headers and so keep their mark.
    RequestMark next = NextMark();
    next.time = Now();
    const std::string mark = WriteJson(next);
    request.headers.emplace_back(Signing::MarkHeader, mark);
    // The proof covers the very text of the mark header, and needs the body before it is moved
    // away below.
    if (!m_signIn.secret.empty())
        request.headers.emplace_back(Signing::ProofHeader,
                                     Signing::Prove(m_signIn.secret, mark, verb, "/" + uri, body));
    request.body = std::move(body);
    m_awaited.push_back(exchange->mark = ++m_lastMark);

    UserPrefs::SaveSoon();  // what the server is told, the device remembers; and what it answers, below
    m_proceeding = true;
    m_exchanges.push_back(exchange);
    if (IsItsTurn(*exchange)) Attempt(exchange);
    return exchange->task;
}

void WebRequestManager::HaveApplied() { std::erase(m_awaited, m_applying); }

bool WebRequestManager::IsItsTurn(const Exchange& exchange) const {
    // If 5 is alone and 6 and 7 are not, both wait for 5 and then may overlap. An 8 that is alone
    // waits until 6 and 7 have left the list.
    return std::ranges::none_of(m_exchanges, [&](const auto& other) {
        return other->mark < exchange.mark && (other->isAlone || exchange.isAlone);
    });
}

void WebRequestManager::Attempt(const std::shared_ptr<Exchange>& exchange) {
    ++exchange->attempts;
    // Without a due time SendDue passes over it, so no second attempt starts while this one is
    // under way.
    exchange->due.reset();
    Log::Info("{} {}", exchange->request.verb, exchange->request.url);
    HttpClient::Instance().Send(exchange->request, [weak = std::weak_ptr(exchange)](const HttpReply& reply) {
        // Nobody waits any more for what was abandoned.
        if (const auto exchange = weak.lock()) Instance().OnReply(exchange, reply);
    });
}

void WebRequestManager::OnReply(const std::shared_ptr<Exchange>& exchange, const HttpReply& reply) {
    // Only status 0, no answer at all, is repeated. With m_retries at 5 the first five losses lead
    // to another attempt and the sixth is final.
    if (reply.status == 0 && exchange->attempts <= m_retries) {
        Log::Warning("Retry #{} Status {}\nError: {}", exchange->attempts, reply.status, reply.error);
        exchange->due = Time::Running() + m_retrySecondsDelay;
        if (exchange->attempts == AttemptsWithOneServer) ServiceSettings::EndServer();
        return;
    }
    // Out of the list before the reply is handled, or a request sent while applying it could be
    // held back by this one.
    std::erase(m_exchanges, exchange);
    exchange->lock = {};  // what follows may ask the player something, or the server once more
    if (reply.IsSuccess())
        HandleSuccess(*exchange, reply);
    else
        HandleFailure(*exchange, reply);
}

void WebRequestManager::SendDue() {
    // A copy, so that the loop holds even if an attempt changes m_exchanges.
    const auto exchanges = m_exchanges;
    for (const auto& exchange : exchanges)
        if (exchange->due && *exchange->due <= Time::Running() + Time::Tolerance && IsItsTurn(*exchange))
            Attempt(exchange);
}

void WebRequestManager::HandleSuccess(Exchange& exchange, const HttpReply& reply) {
    if (std::string key = reply.Header(Signing::SecretHeader); !key.empty()) SecretKey = std::move(key);
    // A sign-in starts the numbering anew: with a firstMark of 40 the next request carries 41, and
    // nothing counts as awaited.
    if (SignInInfo signIn; ReadJson(reply.Header(Signing::SignInHeader), signIn)) {
        m_signIn = std::move(signIn);
        SetGameDayOffset(m_signIn.dayOffset);
        m_lastMark = m_signIn.firstMark;
        m_awaited.clear();
    }

    WebResponse::Response common;
    DateTime serverTime;
    const std::function<void()> apply = exchange.read(reply.body, common);
    if (!apply || !DateTime::Parse(common.serverTime, serverTime)) {
        Log::Warning("{} was answered with something else than a reply", exchange.request.url);
        return Refuse(exchange, {});
    }
    ServerSyncTime::Instance().Set(serverTime, Time::Running() - exchange.begun);
    exchange.task.m_state->result = common.result;
    m_applying = exchange.mark;
    if (common.result != 0) {
        // A refusal counts as dealt with, so its mark goes. After an unreadable reply the mark
        // stays in m_awaited, and later requests still name it.
        HaveApplied();  // there is nothing to apply
        return Refuse(exchange, common.errorMessage);
    }

    UserPrefs::SaveSoon();
    // Cleared before applying, because what applies the reply may send a request that sets it
    // again; clearing it afterwards would hide that one.
    m_proceeding = false;
    try {
        const auto escort = Escort;
        escort ? escort(apply) : apply();
        HaveApplied();
        exchange.task.m_state->completed = true;
    } catch (const OutOfLine& fault) {
        Log::Warning("{} was applied in part: {}", exchange.request.url, fault.what());
        exchange.task.m_state->error = fault.what();
        UIManager::Instance().SetScreenLock();  // nobody goes on with what is wrong
        SceneController::Restart();
    } catch (...) {
        World::ReportException(nullptr, "applying a reply");
        Refuse(exchange, {});
    }
}

void WebRequestManager::HandleFailure(Exchange& exchange, const HttpReply& reply) {
    WebResponse::Response common;
    // Read only for the server's message. What would apply the reply is thrown away, and the mark
    // stays awaited.
    exchange.read(reply.body, common);
    Log::Warning("{} {} failed: status {} {}", exchange.request.verb, exchange.request.url, reply.status, reply.error);
    if (reply.status == 0) ServiceSettings::EndServer();
    Refuse(exchange, common.errorMessage);
}

void WebRequestManager::Refuse(Exchange& exchange, const std::string& message) {
    exchange.task.m_state->error = message.empty() ? "the request failed" : message;
    m_proceeding = false;
    ShowRestartPopup(message);
}

void WebRequestManager::AbandonRequests() {
    for (const auto& exchange : m_exchanges) exchange->task.m_state->error = "the request was abandoned";
    // Drops the list's hold on the exchanges, so a late reply finds its weak pointer expired and
    // is ignored. m_lastMark isn't reset: numbering goes on until a sign-in sets it.
    m_exchanges.clear();
    m_awaited.clear();
    m_signIn = {};
    m_proceeding = false;
}
