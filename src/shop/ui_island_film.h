#pragma once

#include "ui/outside_screen.h"

class VideoPlayer;

// One showing: the film fills the picture, and a ring closes around the cross. Whoever taps the cross before that has
// not watched it.
class UIIslandFilm : public OutsideScreen {
public:
    void OnCreate() override;
    void OnFrame() override;

    std::function<void()> m_onWatched, m_onClosed;

    FIELDS_AFTER(OutsideScreen, m_seconds)

protected:
    void OnCancel() override { Close(); }

private:
    void Close();

    float m_seconds = 6;  // until the ring is closed
    float m_time = 0;
    Ref<VideoPlayer> m_film;
};
