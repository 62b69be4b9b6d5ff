#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include <glm/glm.hpp>

#include "engine/play/curious_player.h"

class SceneObject;

// A player who can't keep still, led by chance: taps twice, taps two things at once, presses and lifts elsewhere, goes
// back in the middle, leaves the game for a moment. They are drawn to what they have touched least, so that they come
// to everything in the end, and hurry through what the game shows them.
class RestlessFingers {
public:
    // How they let one frame pass, which control says no when the game asks whether to leave it, who understands for
    // them what is shown, and how they leave for so many seconds.
    RestlessFingers(const std::function<void()>& frame, const std::string& stays, CuriousPlayer& mind,
                    std::function<void(double seconds)> leave)
        : m_frame(frame), m_stays(stays), m_mind(mind), m_leave(std::move(leave)) {}

    // Stops in the middle of whatever it is. Tells on standard error what they do, so that it stands among the errors
    // that come of it. Fails when nothing of the interface can be touched for half a minute.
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
    bool Obey(const Place& other);

    void Touch(const Place& place, const Place& other);
    void Pass(int frames);
    void Finger(int32_t id, glm::vec2 from, glm::vec2 to);

    const std::function<void()>& m_frame;
    const std::string& m_stays;
    CuriousPlayer& m_mind;
    const std::function<void(double seconds)> m_leave;
    std::map<std::string, int> m_touched;
};
