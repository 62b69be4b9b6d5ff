/*
 * Keeps animations in a map of maps, screen first and id second, and starts or rewinds all that
 * share both. Playing, rewinding and Contains look them up through Find, which adds no entry for
 * an unknown name.
 */
#include "ui/ui_tween_manager.h"

const UITweenManager::Tweens* UITweenManager::Find(std::string_view screen, std::string_view id) const {
    const auto known = m_tweens.find(screen);
    if (known == m_tweens.end()) return nullptr;
    const auto tweens = known->second.find(id);
    return tweens == known->second.end() ? nullptr : &tweens->second;
}

bool UITweenManager::Contains(std::string_view screen, std::string_view id) const { return Find(screen, id); }

void UITweenManager::AddTween(const std::string& screen, const std::string& id, EasedAnimation* tween) {
    m_tweens[screen][id].emplace_back(tween);
}

// The screen's own entry stays, emptied of ids, so Find answers null for it as for a screen never
// added.
void UITweenManager::RemoveTween(std::string_view screen) {
    if (const auto known = m_tweens.find(screen); known != m_tweens.end()) known->second.clear();
}

float UITweenManager::PlayTween(std::string_view screen, std::string_view id) {
    // Stays 0 for an unknown id; durations of 0.3 and 0.5 give 0.5, since all start together.
    float longest = 0;
    if (const Tweens* tweens = Find(screen, id))
        for (const Ref<EasedAnimation>& each : *tweens) {
            if (!each) continue;
            each->Restart();
            longest = std::max(longest, each->Duration());
        }
    return longest;
}

bool UITweenManager::RewindTween(std::string_view screen, std::string_view id) {
    const Tweens* tweens = Find(screen, id);
    if (!tweens) return false;
    for (const Ref<EasedAnimation>& each : *tweens)
        if (each) each->Rewind();
    return true;
}
