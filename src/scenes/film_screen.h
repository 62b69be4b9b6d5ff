#pragma once

#include "ui/ui_base.h"

class VideoPlayer;

// A screen with a film. Its template has a VideoPlayer below it and the picture "RenderTarget", which shows the film.
class FilmScreen : public UIBase {
public:
    void OnCreate() override;

protected:
    bool HasFilm() const;
    // Ends when the film has begun.
    Routine StartFilm();

    Ref<VideoPlayer> m_videoPlayer;
};
