#pragma once

#include <array>

#include "workers/worker_base.h"

class HotSpringSpot;

// Drinks, and gets up for nothing but a push. There are two floors, with a board and a chair on each.
class HotSpringWorker : public WorkerBase {
public:
    enum class Stairs { Up, Down };

    Routine OnUpdate();
    void PlayAnimation(CharacterAnimationState state, bool fade) override;
    void OnCreate() override;

    Stairs m_currentStairs = Stairs::Down;
    Ref<HotSpringSpot> m_upStairsSpot, m_downStairsSpot;
    bool m_stay = false;  // sits there and waits
    Ref<SceneObject> m_upStairsChair, m_downStairsChair;
    Ref<SceneObject> m_upStairsGate, m_downStairsGate;  // one comes out of one when one goes into the other
    Ref<SceneObject> m_upStairsPushPoint, m_downStairsPushPoint;
    Ref<SceneObject> m_cup;

protected:
    float Pace(CharacterAnimationState walk) const override;

private:
    // What belongs to the present floor.
    template<class T> const Ref<T>& Here(const Ref<T>& up, const Ref<T>& down) const {
        return m_currentStairs == Stairs::Up ? up : down;
    }
    HotSpringSpot& Spot() const;
    void PutAt(const SceneObject& mark);
    Routine Run(Ref<SceneObject> mark);  // there are no obstacles on either floor
    Routine GoTo(Ref<SceneObject> mark);
    Routine Push();
};
