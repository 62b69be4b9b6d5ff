/*
 * Plays the game with a finger of its own, steered by what the callbacks in m_life tell. Live is
 * the long loop: each round obeys a request or follows a wish, looks elsewhere when that is due,
 * lets a little time pass and checks that what is shown makes sense. Follow is the narrow one and
 * does only what the game asks for. Both lead to Obey. Count is told of the taps there and in
 * FollowWish, and ExpectAtMost judges its numbers, which add up over the whole life of the player.
 */
#include "engine/play/curious_player.h"

#include <algorithm>
#include <fmt/core.h>

#include "engine/input.h"
#include "engine/play/play_senses.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "engine/world.h"

namespace {
constexpr double ThoughtSeconds = 0.4;  // between two taps
}

// Their own is what they turn to while nothing holds them, and all that follows until the next hand.
void CuriousPlayer::Count(std::optional<Request::Kind> asked) {
    constexpr double OwnSeconds = 15;
    ++m_taps;
    if (asked == Request::Kind::Hand) ++m_led;
    if (asked == Request::Kind::Page) ++m_pages;
    if (m_hasBeenFree) return;
    // A hand ends the spell of freedom, and m_bound catches up with all taps so far, their own
    // among them. An own tap at 20 seconds starts a spell and is itself not bound; a hand at 30
    // undoes that, while without one the first tap from 35 on settles m_bound for good.
    if (asked == Request::Kind::Hand) m_freeSince.reset();
    if (!m_freeSince && !asked && IsFree()) m_freeSince = Time::Running();
    if (!m_freeSince) m_bound = m_taps;
    m_hasBeenFree = m_freeSince && Time::Running() >= *m_freeSince + OwnSeconds;
}

// Taps what invites most among what a finger reaches, and answers its name. A guide's hand comes first.
std::string CuriousPlayer::FollowWish() {
    constexpr float ListWay = 700;
    constexpr double HoldSeconds = 1.5;
    if (ObeyOnce()) return "where a hand shows it";
    for (const Wish& wish : m_life.wishes()) {
        // A new entry starts at 0, so what hasn't been tapped yet isn't held back.
        double& restsUntil = m_resting[wish.target ? wish.target->Id() : 0];
        if (restsUntil > Time::Running()) continue;
        std::string why;
        const auto place = wish.target ? PlaySenses::PlaceToTouch(*wish.target, why) : std::nullopt;
        // Passed over before its rest begins, so it gets its turn as soon as a finger can reach
        // it.
        if (wish.target && !place) continue;
        // The back key has no place and isn't counted here, yet its name is answered, so Live
        // takes it for a tap.
        if (place) Count({});
        restsUntil = Time::Running() + wish.restSeconds;
        std::string name = wish.target ? wish.target->Path() : "the back key";
        // A list or a repeating wish needs a target, for only that gives it a place.
        if (wish.isList)
            m_finger.Drag(*place, {0, ListWay});
        else if (wish.repeats)
            m_finger.Press(*place, *place, HoldSeconds);
        else if (place)
            m_finger.Use(*wish.target, *place);
        else
            m_finger.Back();
        return name;
    }
    return "";
}

// What makes no sense may just be on its way.
PlayResult CuriousPlayer::Understand() {
    constexpr double SurpriseSeconds = 2, TrustSeconds = 60;
    if (m_life.looksAgain && Time::Running() > m_lookedAgain + TrustSeconds) {
        m_lookedAgain = Time::Running();
        if (PlayResult result = m_life.looksAgain(); !result.held) return result;
    }
    if (!m_life.complaint || m_life.complaint().empty()) return {};
    // Only a complaint that is still there two seconds later counts. The second text is reported,
    // which may differ from the first.
    m_finger.Pass(SurpriseSeconds);
    const std::string what = m_life.complaint();
    return what.empty() ? PlayResult()
                        : PlayResult::Failure("a list with something in it, or a word that says why", what);
}

// Drags the view on, each time in another direction, and by turns from nearby and from farther away.
void CuriousPlayer::LookAround() {
    constexpr float GoldenAngle = 2.4f, Way = 400, Closer = 2;
    // The first look has m_looks at 0, so it pinches by 2 and drags by (400, 0); the second
    // pinches by 0.5 and drags by about (-295, 270). Steps of 2.4 radians don't soon come back to
    // the same direction.
    m_finger.Pinch(m_looks % 2 ? 1 / Closer : Closer);
    const float angle = GoldenAngle * static_cast<float>(m_looks++);
    m_finger.Drag(PlayFinger::ToPixels({540, 1152}), Way * glm::vec2(std::cos(angle), std::sin(angle)));
}

PlayResult CuriousPlayer::Live(double seconds, std::optional<double> patience) {
    constexpr double PatienceSeconds = 60;
    constexpr double LookSeconds = 8;      // with nothing to tap, until they look elsewhere
    constexpr double CuriousSeconds = 60;  // until they do so anyway
    if (!m_life.wishes) return PlayResult::Failure("a game that knows what invites a player", "one that doesn't");
    std::map<std::string, int> taps;
    const double begin = Time::Running();
    const auto gained = [this] { return m_life.gained ? m_life.gained() : std::vector<std::string>(); };
    // What they have at the start is no gain, so it neither gets into the text nor renews the
    // patience.
    std::vector<std::string> known = gained();
    std::string text;
    double lastTap = begin, lastLook = begin, lastGain = begin;
    while (Time::Running() < begin + seconds && !World::IsQuitting()) {
        if (const std::string name = FollowWish(); !name.empty()) {
            ++taps[name];
            lastTap = Time::Running();
        }
        // With the last look at 0 and the last tap at 10, the next look is due after 18 seconds.
        // If taps go on without a pause, it comes after 60.
        if (Time::Running() > std::min(std::max(lastTap, lastLook) + LookSeconds, lastLook + CuriousSeconds)) {
            LookAround();
            lastLook = Time::Running();
        }
        // Looking around doesn't renew this wait, only a tap does.
        if (Time::Running() - lastTap > PatienceSeconds)
            return PlayResult::Failure("something that invites to a tap", "none for a minute");
        m_finger.Pass(ThoughtSeconds);
        if (PlayResult puzzled = Understand(); !puzzled.held) return puzzled;
        std::vector<std::string> now = gained();
        for (const std::string& each : now) {
            // Compared with the round before, not with all of them: what went away and came back
            // is news again.
            if (std::ranges::find(known, each) != known.end()) continue;
            lastGain = Time::Running();
            // Rounded down, or 59.7 seconds would show as 60. A gain after 125.8 seconds reads
            // 2:05.
            text += fmt::format("{:3.0f}:{:02.0f}  {}\n", std::floor((Time::Running() - begin) / 60),
                                std::floor(std::fmod(Time::Running() - begin, 60)), each);
        }
        if (patience && Time::Running() - lastGain > *patience)
            return PlayResult::Failure(fmt::format("something new within {:g} seconds", *patience),
                                       "nothing, after\n" + text);
        known = std::move(now);
    }
    for (const auto& [name, count] : taps) text += fmt::format("{:5} x {}\n", count, name);
    return PlayResult::Saying(text.empty() ? "nothing to tap" : text);
}

bool CuriousPlayer::ObeyOnce() {
    const std::optional<Request> request = Asked();
    if (request) Obey(*request, false);
    return request.has_value();
}

// A finger that is to stay down isn't lifted by the short breaks in between.
void CuriousPlayer::Obey(const Request& request, bool twice) {
    using Phase = Input::Touch::Phase;
    constexpr double BreakSeconds = 2;
    // Whether to leave the game isn't part of playing it, so such a tap stays out of the numbers.
    if (request.kind != Request::Kind::Question) Count(request.kind);
    if (!request.isHeld) {
        m_finger.Tap(request.place);
        if (twice) m_finger.Tap(request.place);
        return;
    }
    // Each frame with a held request puts the end off to two seconds from then. One that isn't
    // held lifts the finger at once, and none at all does so after two seconds. The finger stays
    // at the first place, even if later requests name another.
    Input::FeedTouch(1, Phase::Began, request.place);
    for (double until = Time::Running() + BreakSeconds; Time::Running() < until && !World::IsQuitting();) {
        m_finger.PassFrame();
        const std::optional<Request> now = m_life.request();
        if (now && !now->isHeld) break;
        if (now) until = Time::Running() + BreakSeconds;
    }
    Input::FeedTouch(1, Phase::Ended, request.place);
    m_finger.PassFrame();
}

PlayResult CuriousPlayer::Follow(bool twice, const std::function<bool()>& isOver) {
    constexpr double LongestWait = 30;
    if (!m_life.request) return PlayResult::Failure("a game that shows what to do", "one that doesn't");
    for (double lastTime = Time::Running(); !World::IsQuitting();) {
        // Asked before each request, so nothing more is done once it is over.
        if (isOver && isOver()) return {};
        if (const std::optional<Request> request = m_life.request()) {
            Obey(*request, twice);
            if (!isOver) return {};
            lastTime = Time::Running();
        } else if (Time::Running() - lastTime > LongestWait) {
            return PlayResult::Failure("a hand or a sign that shows what to do",
                                       fmt::format("none for {:g} seconds", LongestWait));
        }
        m_finger.Pass(ThoughtSeconds / 2);
    }
    return {};
}

PlayResult CuriousPlayer::ExpectAtMost(int count, std::string_view kind) const {
    const std::map<std::string_view, int> kinds{{"led", m_led}, {"pages", m_pages}, {"bound", m_bound}};
    const auto found = kinds.find(kind);
    // An unknown kind fails before anything is compared, so a misspelt one can't pass. The limit
    // itself still holds: 3 led pass for at most 3, a fourth fails.
    if (found == kinds.end()) return PlayResult::Failure("led, pages or bound", std::string(kind));
    std::string text = fmt::format("{} taps: {} led, {} pages, {} bound", m_taps, m_led, m_pages, m_bound);
    if (found->second <= count) return PlayResult::Saying(text + '\n');
    return PlayResult::Failure(fmt::format("at most {} {}", count, kind), std::move(text));
}
