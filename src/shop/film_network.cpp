/*
 * Picks the network in use: a replacement if set, otherwise IslandFilms.
 */
#include "shop/film_network.h"

#include "shop/island_films.h"

FilmNetwork& FilmNetwork::Instance() { return s_replacement ? *s_replacement : IslandFilms::Instance(); }
