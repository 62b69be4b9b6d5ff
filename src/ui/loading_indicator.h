#pragma once

#include "ui/ui_component.h"

class Canvas;

// The covers that hide one scene's end and the next one's beginning. There is one, kept across scenes.
//
//     co_await LoadingIndicator::Instance().ShowSceneLoadIndicator(true, white);
class LoadingIndicator : public UIComponent {
public:
    static LoadingIndicator& Instance();

    // The cover of the way into the game, with its gauge. Each routine ends when the cover stands or has gone, and at
    // once when that is so already or the other cover is up.
    Routine ShowTitleSceneLoadIndicator(bool show);
    Routine ShowSceneLoadIndicator(bool show, glm::vec4 color);
    void OnProgress(float progress);  // of the title cover's gauge, 0 to 1

    void OnCreate() override;
    FIELDS_AFTER(UIComponent, m_fadeTime, m_sceneLoading, m_titleLoading)

private:
    Routine Fade(Ref<Canvas> cover, bool show);

    static inline Ref<LoadingIndicator> s_instance;
    float m_fadeTime = 1;
    Ref<Canvas> m_sceneLoading;
    Ref<Canvas> m_titleLoading;
};
