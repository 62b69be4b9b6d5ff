/*
 * Lets requests through to the gate of the players, and refuses them politely while their file
 * can't be used. A house joins the gate with the keeper of the file's copy. FindHouse makes it
 * when it is first needed, after PlayersFile::Mend has looked at the file, and later calls share
 * it. When a sign-in ends in a failure the house is given up, so that the next call mends the file
 * and makes another.
 */
#include "server/reception.h"

#include "common/wire/account_operations.h"
#include "engine/files.h"
#include "engine/json.h"
#include "engine/log.h"
#include "server/server_clock.h"

namespace {
constexpr int Failed = 500;

// Who signs in with this request; nobody with any other.
std::string GuestOf(const Gate::Request& request) {
    WebRequest::AuthenticationKit asked;
    if (request.path != asked.Endpoint.path || !ReadJson(request.body, asked)) return {};
    return std::to_string(asked.player_id);
}
}  // namespace

Reception::House::House(const ServerClock& clock, Controls& controls, bool skipsTutorial)
    : gate(Files::Home() / PlayersFile::Name, clock, controls, skipsTutorial) {}

Reception::Reception(const ServerClock& clock, Controls& controls, bool skipsTutorial)
    : m_clock(clock), m_controls(controls), m_skipsTutorial(skipsTutorial) {
    // A failure isn't the end: m_house stays empty, and the next request tries again.
    try {
        FindHouse({});  // before anybody has to wait for it
    } catch (const std::exception& error) {
        Log::Error("The players can't be reached yet: {}", error.what());
    }
}

Gate::Reply Reception::Answer(const Gate::Request& request) {
    const std::string guest = GuestOf(request);
    WebResponse::Response refusal{.serverTime = m_clock.Now().ToText()};
    try {
        // This pointer keeps the house alive until the reply is done, even if another thread
        // resets m_house meanwhile.
        if (const auto house = FindHouse(guest)) {
            Gate::Reply reply = house->gate.Answer(request);
            house->file.OnRequest();
            // Guards m_house alone, as the gate has answered by now. Another thread may have put a
            // new house there already, which the comparison leaves in place.
            const std::lock_guard lock(m_mutex);
            // The next one who signs in has the file looked at.
            if (reply.status == Failed && !guest.empty() && m_house == house) m_house.reset();
            return reply;
        }
        refusal.result = WebResponse::Response::AnotherPlayer;
        refusal.errorMessage = "Your island can't be found right now.";
        return {.body = WriteJson(refusal)};
    } catch (const std::exception& error) {
        Log::Error("The players can't be reached: {}", error.what());
        refusal.result = Failed;
        return {.status = Failed, .body = WriteJson(refusal)};
    }
}

void Reception::PublishNotice(const std::string& text) {
    const auto house = FindHouse({});
    if (!house) throw std::runtime_error("their file can't be read");
    house->gate.PublishNotice(text);
    house->file.OnRequest();
}

std::shared_ptr<Reception::House> Reception::FindHouse(const std::string& guest) {
    // Held through the mending and the making, so that two threads can't open the file at once and
    // end up with two houses.
    const std::lock_guard lock(m_mutex);
    if (m_house) return m_house;
    if (!PlayersFile::Mend()) {
        // Neither copy can be used. If A signs in, A is remembered and turned away, as often as
        // they come. When B signs in after that, both files are put aside and a new house begins.
        // A call without a guest changes nothing.
        const bool isSomebodyElse = !guest.empty() && !m_turnedAway.empty() && guest != m_turnedAway;
        if (!isSomebodyElse || !PlayersFile::PutAside()) {
            if (!guest.empty()) m_turnedAway = guest;
            return nullptr;
        }
    }
    m_turnedAway.clear();
    m_house = std::make_shared<House>(m_clock, m_controls, m_skipsTutorial);
    return m_house;
}
