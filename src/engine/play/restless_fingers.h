#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include <glm/glm.hpp>

#include "engine/play/play_hand.h"

class SceneObject;

// A player who can't keep still, led by chance: taps twice, taps two things at once, presses and lifts elsewhere, goes
// back in the middle. They are drawn to what they have touched least, so that they come to everything in the end.
class RestlessFingers {
public:
    // How they let one frame pass, what they have to know of the game's ways, and whether they understand what is
    // shown.
    RestlessFingers(const std::function<void()>& frame, const PlayHand::Entrance& ways,
                    std::function<PlayResult()> understands = {})
        : m_frame(frame), m_ways(ways), m_understands(std::move(understands)) {}

    // Tells on standard error what they do, so that it stands among the errors that come of it. Fails when nothing of
    // the interface can be touched for half a minute, or when the back key leads nowhere in the end.
    PlayResult Play(double seconds);

private:
    struct Place {
        std::string name;
        glm::vec2 at;
    };
    std::vector<Place> Controls() const;
    Place LeastTouched(std::vector<Place> places);
    Place InPicture() const;
    bool Tap(const std::string& control);
    PlayResult GoHome();

    void Touch(const Place& place, const Place& other);
    void Pass(int frames);
    void Finger(int32_t id, glm::vec2 from, glm::vec2 to);

    const std::function<void()>& m_frame;
    const PlayHand::Entrance& m_ways;
    const std::function<PlayResult()> m_understands;
    std::map<std::string, int> m_touched;
};
