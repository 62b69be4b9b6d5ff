#pragma once

#include <span>

#include "core/mono_singleton.h"
#include "engine/play/play_result.h"
#include "shop/film_network.h"

class UIIslandFilm;

// The film network of a game that is not in any store: its films show the island. It gets the next one by itself, at
// the start and while one is shown, which takes a moment.
class IslandFilms : public MonoSingletonDontDestroy<IslandFilms>, public FilmNetwork {
public:
    using MonoSingletonDontDestroy<IslandFilms>::Instance;

    void UseClientSideCallbacks(bool use) override { m_tells = use; }
    void Init(const std::string& applicationKey) override;
    void Subscribe(Listener& listener) override { m_listener = &listener; }
    void Unsubscribe(Listener& listener) override;

    bool IsVideoAvailable() const override { return m_hasFilm; }
    void LoadVideo() override;
    void ShowVideo(int32_t showing) override;
    void SetPause(bool) override {}  // game time stands still

    // Lines of plays: "film none", until the next one has come, and "film fails" when it is to be shown.
    static PlayResult Do(std::span<const std::string> words);

private:
    using Event = void (Listener::*)(int32_t showing);
    void Tell(Event event, int32_t showing);
    void Open(int32_t showing);

    bool m_tells = false;
    Listener* m_listener = nullptr;
    bool m_hasFilm = false;
    bool m_fails = false;
};
