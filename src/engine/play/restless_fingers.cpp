/*
 * Plays at random for a given time and reports when the game leaves nothing to touch or shows
 * something that can't be understood. In each turn Play gathers the reachable buttons and a few
 * random spots, does one thing with them and lets some frames pass. Touches go into Input as a
 * player's would, and Pass runs the frames in which the game answers them. The counts of touches
 * in m_touched last over the turns and steer the choice to what was touched least.
 */
#include "engine/play/restless_fingers.h"

#include "engine/input.h"
#include "engine/interface/button.h"
#include "engine/interface/touch_target.h"
#include "engine/picture/device.h"
#include "engine/play/object_search.h"
#include "engine/play/play_senses.h"
#include "engine/random.h"
#include "engine/scene.h"
#include "engine/terminal.h"
#include "engine/time.h"
#include "engine/world.h"

using Phase = Input::Touch::Phase;

namespace {
constexpr double PatienceSeconds = 30;

template<class... Parts> void Tell(fmt::format_string<Parts...> text, Parts&&... parts) {
    Terminal::Print(stderr, "{:8.2f}  {}\n", Time::Running(), fmt::format(text, std::forward<Parts>(parts)...));
}
}  // namespace

// Takes the buttons of all scenes that a finger reaches at this moment. The places go stale as the
// game moves on, so Play asks anew in each turn.
std::vector<RestlessFingers::Place> RestlessFingers::Controls() const {
    std::vector<Place> found;
    for (const Scene* scene : Scenes::All())
        for (Button* button : scene->FindAll<Button>()) {
            std::string why;
            if (const auto at = PlaySenses::PlaceToTouch(*button->Owner(), why))
                found.push_back({button->Owner()->Path(), *at});
        }
    return found;
}

RestlessFingers::Place RestlessFingers::InPicture() const {
    const glm::vec2 at = glm::vec2(Random::Unit(), Random::Unit()) * glm::vec2(Device::Size());
    const SceneObject* there = TouchTarget::At(at);
    return {there ? there->Path() : "nothing", at};
}

// Needs at least one place. With counts of 2, 0 and 0 the first drops out, and chance picks one of
// the others, whose count becomes 1. Places are counted by name, so spots over the same object
// share a count, as do all those over nothing.
RestlessFingers::Place RestlessFingers::LeastTouched(std::vector<Place> places) {
    const auto least = std::ranges::min(places, {}, [&](const Place& each) { return m_touched[each.name]; });
    std::erase_if(places, [&](const Place& each) { return m_touched[each.name] > m_touched[least.name]; });
    Place& chosen = places[size_t(Random::Between(0, int(places.size())))];
    ++m_touched[chosen.name];
    return chosen;
}

void RestlessFingers::Pass(int frames) {
    for (; frames > 0 && !World::IsQuitting(); --frames) m_frame();
}

// No frame passes between the phases: the whole touch is fed at once, and a pause is up to the
// caller.
void RestlessFingers::Finger(int32_t id, glm::vec2 from, glm::vec2 to) {
    Input::FeedTouch(id, Phase::Began, from);
    if (to != from) Input::FeedTouch(id, Phase::Moved, to);
    Input::FeedTouch(id, Phase::Ended, to);
}

void RestlessFingers::Touch(const Place& place, const Place& other) {
    switch (Random::Between(0, 8)) {
    case 0:
    case 1: {
        const int taps = Random::Between(2, 4);
        Tell("{} times {}", taps, place.name);
        // One tap fewer than told, since the last follows below without frames after it.
        for (int i = 1; i < taps; ++i) {
            Finger(1, place.at, place.at);
            Pass(Random::Between(2, 8));
        }
        return Finger(1, place.at, place.at);
    }
    case 2:
        Tell("at once {} and {}", place.name, other.name);
        // Two ids make these two fingers, and no frame lies between them. The next case can use
        // one id twice because its first touch has ended.
        Finger(1, place.at, place.at);
        return Finger(2, other.at, other.at);
    case 3:
        Tell("one after the other {} and {}", place.name, other.name);
        Finger(1, place.at, place.at);
        Pass(Random::Between(2, 8));
        return Finger(1, other.at, other.at);
    case 4:
        Tell("from {} to {}", place.name, other.name);
        return Finger(1, place.at, other.at);
    case 5:
        Tell("{} and back", place.name);
        Finger(1, place.at, place.at);
        // May be no frames at all, and then the tap and the back key come together.
        Pass(Random::Between(0, 12));
        return Input::FeedBack();
    default:
        Tell("{}", place.name);
        Finger(1, place.at, place.at);
    }
}

// False when it isn't there.
bool RestlessFingers::Tap(const std::string& control) {
    std::string why;
    const std::vector<SceneObject*> found = FindForPlay(control);
    const auto at = found.empty() ? std::nullopt : PlaySenses::PlaceToTouch(*found[0], why);
    if (at) Finger(1, *at, *at);
    return at.has_value();
}

// Does in a hurry what the game shows. False when it shows nothing.
bool RestlessFingers::Obey(const Place& other) {
    const std::optional<CuriousPlayer::Request> request = m_mind.Asked();
    if (!request) return false;
    const Place place{"where a hand shows it", request->place};
    if (!request->isHeld) return Touch(place, other), true;
    Tell("hold {}", place.name);
    Input::FeedTouch(1, Phase::Began, place.at);
    Pass(Random::Between(10, 90));
    // Comes even when Pass broke off because the game is quitting, so the finger doesn't stay
    // down.
    Input::FeedTouch(1, Phase::Ended, place.at);
    return true;
}

PlayResult RestlessFingers::Play(double seconds) {
    constexpr int LongestBreak = 20;
    double lastControl = Time::Running();
    for (const double end = Time::Running() + seconds; Time::Running() < end && !World::IsQuitting();) {
        std::vector<Place> places = Controls();
        if (!places.empty()) lastControl = Time::Running();
        // Is judged before the random spots join the list, since with them it is never empty.
        if (Time::Running() - lastControl > PatienceSeconds)
            return PlayResult::Failure("something to touch", fmt::format("nothing for {:g} seconds", PatienceSeconds));
        for (int i = 0; i < 4; ++i) places.push_back(InPicture());

        // Refers into the list, so it is taken after the last push_back, which could move the
        // elements. LeastTouched thins out a copy and leaves it intact.
        const Place& other = places[size_t(Random::Between(0, int(places.size())))];
        // Comes before all else, so that a question whether to leave, as the back key may raise
        // it, is answered with no before a random tap can say yes.
        if (Tap(m_stays)) {
            Tell("stays");
        } else if (Random::Chance(0.05)) {
            Tell("back");
            Input::FeedBack();
        } else if (Random::Chance(0.01)) {
            const int away = Random::Between(1, LongestBreak);
            Tell("leaves for {} s", away);
            m_leave(away);
            // The time away doesn't count as time without anything to touch.
            lastControl += away;
        } else if (!Random::Chance(0.5) || !Obey(other)) {
            // Half of the remaining turns try to obey first. They end up here too when the game
            // shows nothing.
            Touch(LeastTouched(places), other);
        }
        if (Input::IsTextWanted()) Input::FeedStroke({.text = "Mo"});
        // Mostly at once, now and then after a look at what has come of it.
        const bool looks = Random::Chance(0.2);
        Pass(looks ? Random::Between(30, 120) : Random::Between(2, 20));
        // Without a look the result is an empty one, which holds, so the play goes on.
        if (PlayResult puzzled = looks ? m_mind.Understand() : PlayResult(); !puzzled.held) return puzzled;
    }
    return {};
}
