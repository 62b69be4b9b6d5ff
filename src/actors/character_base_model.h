#pragma once

#include <string>

#include "actors/character_animation_state.h"
#include "actors/character_base_ai.h"
#include "core/making_way.h"
#include "core/touchable_object.h"

class CharacterAnim;

// The body of everybody who walks on the whale. Each kind adds its AI and its clips in OnCreate.
class CharacterBaseModel : public TouchableObject {
public:
    // A tick of the world: shows or hides the body, lets the AI decide, moves the clips on. Who is hidden goes on
    // walking, but can't be tapped.
    virtual void Process(float dt);
    void ShowOrHide();
    virtual void OnCustomBehaviorUnit01() {}
    virtual void OnCustomBehaviorUnit02() {}
    virtual void PlayAnimation(CharacterAnimationState /*state*/, bool /*fade*/) {}
    // Poses the body as it is that many seconds into the clip.
    virtual void SampleAnimation(const std::string& clip, float time);

    // Throws for whom a damaged template has left without one.
    CharacterBaseAI* AI() const { return &*m_ai; }
    template<class T> T* GetAI() const { return &dynamic_cast<T&>(*m_ai); }
    bool HasAI() const { return static_cast<bool>(m_ai); }
    void SetAI(CharacterBaseAI* ai) { m_ai = ai; }

    bool IsShow() const { return m_isVisible; }
    Routine Show();  // from the next physics step on

    void OnCreate() override;

    bool IgnoreShowFlag = false;  // stays visible while everybody is hidden
    int32_t m_pathPointID = 0;    // the waypoint that they are at or on their way to
    Ref<CharacterAnim> m_animation;

private:
    bool IsLookedAt() const;

    bool m_isVisible = true;
    MakingWay m_makingWay;
    Ref<CharacterBaseAI> m_ai;
};
