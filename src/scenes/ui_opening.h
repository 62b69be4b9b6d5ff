#pragma once

#include "scenes/film_screen.h"

class ClipPlayer;

// The film that tells a new player where they are. Its clip "Opening" says how long it lasts; a tap on the skip button
// asks first.
class UIOpening : public FilmScreen {
public:
    void OnCreate() override;
    void OnShow() override;
    void Hide() override;

private:
    Routine Play();
    bool IsOver() const;
    void OnSkip();
    void SetRunning(bool running);

    bool m_isRunning = true;    // false while it asks whether to skip
    float m_mainVolume = 0.1f;  // of the main theme meanwhile
    Ref<ClipPlayer> m_animation;
};
