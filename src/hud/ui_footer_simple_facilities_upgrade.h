#pragma once

#include "engine/interface/rect.h"
#include "ui/ui_component.h"

// Stands in the place of UIFooterFacilitiesUpgrade while no facility can be raised, and is smaller.
class UIFooterSimpleFacilitiesUpgrade : public UIComponent {
public:
    static constexpr float ResizeSeconds = 0.25f;

    // Shrinks from that size to its own.
    void OnShow(glm::vec2 extend, int32_t ableFacilitiesLevelUpCount, int32_t ableWorkerLevelUpCount,
                int32_t ableStatusLevelUpCount);
    void Refresh(int32_t ableFacilitiesLevelUpCount, int32_t ableWorkerLevelUpCount, int32_t ableStatusLevelUpCount);
    bool IsShow() const;
    // Grows to that size again and goes; then comes the callback.
    void OnHide(std::function<void()> callback);

    void OnCreate() override;

private:
    void ShowCheapest();  // the facility whose next level costs least
    void Resize(glm::vec2 size, std::function<void()> onEnd = {});

    Ref<Rect> m_rt;
    glm::vec2 m_origin{0}, m_extend{0};
};
