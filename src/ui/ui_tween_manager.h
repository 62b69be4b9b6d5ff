#pragma once

#include "core/mono_singleton.h"
#include "engine/eased_animation.h"

// The show and hide animations of all screens, by the name of the screen and their id.
class UITweenManager : public MonoSingletonDontDestroy<UITweenManager> {
public:
    bool Contains(std::string_view screen, std::string_view id) const;
    void AddTween(const std::string& screen, const std::string& id, EasedAnimation* tween);
    void RemoveTween(std::string_view screen);
    // Starts them anew. Answers how long the longest takes.
    float PlayTween(std::string_view screen, std::string_view id);
    // Back to their start, at rest.
    bool RewindTween(std::string_view screen, std::string_view id);

private:
    using Tweens = std::vector<Ref<EasedAnimation>>;
    const Tweens* Find(std::string_view screen, std::string_view id) const;

    std::map<std::string, std::map<std::string, Tweens, std::less<>>, std::less<>> m_tweens;
};
