#include "shop/film_network.h"

#include "shop/island_films.h"

namespace {
FilmNetwork* s_replacement = nullptr;
}

FilmNetwork& FilmNetwork::Instance() { return s_replacement ? *s_replacement : IslandFilms::Instance(); }
void FilmNetwork::Replace(FilmNetwork* network) { s_replacement = network; }
