#pragma once

#include "bubbles/pin.h"

class Label;

// The heart over a resident. From far away, those close to each other show as one, with their number: whoever leads.
class Heart : public Pin {
public:
    // Has each crowd show as one. Each tick does it.
    static void GatherAll();
    // All for which it stands, itself among them. If it has flown off, that is another one's crowd by now.
    std::vector<Heart*> Crowd() const;
    // Where it was seen last, in units of the canvas.
    const glm::vec2& Place() const { return m_place; }

    void OnEnable() override;
    void OnDisable() override;
    FIELDS_AFTER(Pin, m_number)

private:
    void Look(const Camera::Lens& lens);
    Heart* FindLeader(std::span<Heart* const> leaders) const;
    void Join(Heart& leader);
    void Lead();
    void ShowCrowd();

    Ref<Label> m_number;
    Ref<Heart> m_leader;  // stands for this one, or leads its crowd since it flew off; none for one that shows
    int m_crowd = 0;      // how many it stands for
    float m_farness = 0;  // from 0 to 1
    glm::vec2 m_place{0};
};
