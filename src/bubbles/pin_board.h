#pragma once

#include <vector>

#include "bubbles/pin.h"

// Arranges the bubbles of its canvas for each picture (Pin): they give way to each other, to the side rather than up or
// down, and where there is no room they are drawn smaller. What a guide points at shows from any distance.
class PinBoard : public Component {
public:
    void OnLateFrame() override;

private:
    // One that is to be seen. Lengths are pixels.
    struct Spot {
        Pin* pin;
        glm::vec2 home;  // of its middle
        float radius;
        glm::vec2 aside;  // from there
        float room = 1;   // the share of its size for which there is some
    };
    void Look(const Camera::Lens& lens, float seconds);
    void KeepApart();
    void Glide(float seconds);

    template<class F> void ForEachPair(F&& call) {
        for (size_t i = 0; i < m_spots.size(); ++i)
            for (size_t j = 0; j < i; ++j) call(m_spots[j], m_spots[i]);
    }
    static float RoomBetween(const Spot& a, const Spot& b);
    static void Part(Spot& a, Spot& b, float room);

    std::vector<Spot> m_spots;
};
