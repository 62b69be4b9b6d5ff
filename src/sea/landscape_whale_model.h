#pragma once

#include <queue>

#include "actors/character_animation_state.h"
#include "common/date_time.h"
#include "core/i_update.h"
#include "core/touchable_object.h"
#include "engine/reflect.h"

class CharacterAnim;
class MeshRenderer;

// The whale at sea: it is ticklish, and one sees in its face how it feels.
class LandscapeWhaleModel : public TouchableObject, public IUpdate {
public:
    void PlayAnimation(CharacterAnimationState type, bool fade);
    void SetTouchCallback(std::function<void()> callback) { m_touchCallback = std::move(callback); }  // once

    void OnCreate() override;
    void OnTouchEvent(const glm::vec3& screenPoint) override;
    void OnUpdate(float step) override;

    FIELDS(m_animation)

private:
    void SetEmotionQueue();
    void Tickle();
    void OnLongPress(Gesture::State state);
    static void SpawnTouchEffect(const glm::vec3& position);

    Ref<CharacterAnim> m_animation;
    std::vector<Ref<MeshRenderer>> m_renderers;  // with a face
    LongPressGesture m_longPressGesture;
    DateTime m_pressed;  // when the present one began
    glm::vec2 m_landscapeTabIncreaseEmotionPoint{0};
    std::queue<CharacterAnimationState> m_emotionQueue;  // what the next taps bring
    std::function<void()> m_touchCallback;
    float m_happy = 0, m_sad = 0;
};

// A part of the whale's back that stands for a facility: it is there once the player has that, as far as it is built.
class LandscapeWhaleProp : public Component {
public:
    void OnCreate() override;
    FIELDS(m_facilitiesID)

private:
    int32_t m_facilitiesID = 0;
};

// The land that has grown with the whale's levels: a LandMark that nobody else takes care of.
class LandscapeWhaleLand : public Component {
public:
    void OnCreate() override;
};
