#pragma once

#include <glm/vec2.hpp>

#include "actors/passer_by.h"
#include "common/lottery_logic.h"

// Eats and drinks for a while, and walks off.
class GastronomerFolk : public PasserBy {
public:
    GastronomerFolk() { travelerID = "GastronomerFolk"; }

    Routine OnDeliciousMeal(float duration);  // seconds of the way to the exit
    Routine OnRetrun(float duration);

    glm::vec2 m_doingRange{3, 10};  // how often they eat or drink
    Ref<SceneObject> m_exit;
    LotteryLogic::Weights<std::string> m_weightTable{{"drink", 1000}, {"eat", 1000}};

    FIELDS(m_doingRange, m_exit)

protected:
    Routine Stay() override { return OnDeliciousMeal(20); }
};
