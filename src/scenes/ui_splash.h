#pragma once

#include "scenes/film_screen.h"

// The first thing that the player sees. It leads to the title.
class UISplash : public FilmScreen {
public:
    void OnShow() override;

private:
    Routine Play();
};
