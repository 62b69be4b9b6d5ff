#pragma once

#include <optional>

#include "engine/interface/button.h"
#include "engine/scene_object.h"

// For what follows whether the button on its object can be used: answers it once at the start and after each change.
class ButtonWatch {
public:
    std::optional<bool> Changed(const Component& follower) {
        if (!m_button) m_button = follower.Get<Button>();
        if (!m_button || m_interactable == m_button->IsInteractable()) return std::nullopt;
        return m_interactable = m_button->IsInteractable();
    }

private:
    Ref<Button> m_button;
    std::optional<bool> m_interactable;
};
