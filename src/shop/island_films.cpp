/*
 * Plays the part of a film network with films of its own. One film at a time is in stock:
 * LoadVideo brings it after a delay, ShowVideo uses it up and orders the next, and Open passes
 * what happens to the film on to the listener through Tell.
 */
#include "shop/island_films.h"

#include "engine/text_template.h"
#include "shop/ui_island_film.h"

namespace {
constexpr float LoadSeconds = 2;
}

void IslandFilms::Init(const std::string&) { LoadVideo(); }

void IslandFilms::Unsubscribe(Listener& listener) {
    if (m_listener == &listener) m_listener = nullptr;
}

void IslandFilms::LoadVideo() {
    // A film in stock or on its way is enough; a second order would change nothing.
    if (m_hasFilm || IsCalling("Load")) return;
    CallLater("Load", LoadSeconds, [this] { m_hasFilm = true; });
}

void IslandFilms::Tell(Event event, int32_t showing) {
    if (m_tells && m_listener) (m_listener->*event)(showing);
}

// Never answers inside the call.
void IslandFilms::ShowVideo(int32_t showing) {
    // The film is taken out before LoadVideo, which does nothing while there is one. Without a
    // film, m_fails isn't looked at and stays set for the next showing that has one.
    const bool canShow = std::exchange(m_hasFilm, false) && !std::exchange(m_fails, false);
    LoadVideo();
    CallLater("Show", 0, [this, canShow, showing] {
        if (canShow)
            Open(showing);
        else
            Tell(&Listener::RewardedVideoOnAdShowFailedEvent, showing);
    });
}

void IslandFilms::Open(int32_t showing) {
    const Ref film = Ref(CreateFrom("Common/IslandFilm"))->Get<UIIslandFilm>();
    film->m_onWatched = [this, showing] { Tell(&Listener::RewardedVideoOnAdRewardedEvent, showing); };
    film->m_onClosed = [this, showing] { Tell(&Listener::RewardedVideoOnAdClosedEvent, showing); };
    Tell(&Listener::RewardedVideoOnAdOpenedEvent, showing);
}

PlayResult IslandFilms::Do(std::span<const std::string> words) {
    const std::string what = words.size() == 1 ? words[0] : "";
    IslandFilms& films = Instance();
    if (what == "none") {
        // An order on its way would otherwise put a film back within two seconds.
        films.CancelCall("Load");
        films.m_hasFilm = false;
    } else if (what == "fails") {
        films.m_fails = true;
    } else {
        return PlayResult::Failure("film none, or film fails", "something else");
    }
    return {};
}
