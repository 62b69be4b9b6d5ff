/*
 * Fades two covers in and out and keeps them from being up together. Whether a cover's object is
 * active is the state both routines test: it is switched on before the fade begins and off only
 * when everything has faded out. The one instance is looked up or made on first use.
 */
#include "ui/loading_indicator.h"

#include "engine/interface/canvas.h"
#include "engine/interface/opacity_group.h"
#include "engine/scene.h"
#include "engine/text_template.h"
#include "engine/tween.h"
#include "ui/button_scale.h"

REGISTER_COMPONENT(LoadingIndicator);

namespace {
constexpr float GaugeStep = 0.1f;  // seconds in which the gauge moves
constexpr float SkyTime = 0.5f;    // that the sky behind the title cover takes to go
}  // namespace

LoadingIndicator& LoadingIndicator::Instance() {
    // One that already stands in a scene is taken first, and the template is used only when none
    // is found.
    if (!s_instance) s_instance = Scenes::FindFirst<LoadingIndicator>();
    if (!s_instance) s_instance = Ref(CreateFrom("Common/LoadingIndicator"))->Get<LoadingIndicator>();
    return *s_instance;
}

void LoadingIndicator::OnCreate() {
    UIComponent::OnCreate();
    Owner()->KeepAcrossScenes();
    m_sceneLoading->Owner()->SetActive(false);
    m_titleLoading->Owner()->SetActive(false);
}

// The first frame that shows it belongs to the animation, so the time counts from its end.
Routine LoadingIndicator::Fade(Ref<Canvas> cover, bool show) {
    if (show) ButtonScale::ForgetAllCallbacks();  // what was tapped a moment before would happen behind it
    const Ref group = cover->GetInChildren<OpacityGroup>();
    group->SetOpacity(show ? 0.0f : 1.0f);
    Tweens::To<&OpacityGroup::Opacity, &OpacityGroup::SetOpacity>(group.Get(), show ? 1.0f : 0.0f, m_fadeTime);
    co_await EndOfFrame{};
    co_await Seconds{m_fadeTime};
}

Routine LoadingIndicator::ShowTitleSceneLoadIndicator(bool show) {
    SceneObject* cover = m_titleLoading->Owner();
    if (m_sceneLoading->Owner()->IsActive() || cover->IsActive() == show) co_return;

    const Ref sky = GetImage("FadeScreen");
    if (show) {
        GetImage("Gauge")->SetFillAmount(0);
        sky->SetOpacity(0);
        cover->SetActive(true);
        co_await Fade(m_titleLoading, true);
    } else {
        // Fills the gauge while the cover goes, wherever the last reported progress left it.
        OnProgress(1);
        sky->SetColor(glm::vec4(1));
        // The sky waits out the cover's own fade. With m_fadeTime at 1 it starts at 1 s and is
        // gone at 1.5 s, so the cover has to stay active for SkyTime longer.
        Tweens::To<&Image::Opacity, &Image::SetOpacity>(sky.Get(), 0.0f, SkyTime, {.delay = m_fadeTime});
        co_await Fade(m_titleLoading, false);
        co_await Seconds{SkyTime};
        cover->SetActive(false);
    }
}

Routine LoadingIndicator::ShowSceneLoadIndicator(bool show, glm::vec4 color) {
    SceneObject* cover = m_sceneLoading->Owner();
    if (m_titleLoading->Owner()->IsActive() || cover->IsActive() == show) co_return;

    Ref(cover->GetInChildren<Image>(true))->SetColor(color);
    cover->SetActive(true);
    co_await Fade(m_sceneLoading, show);
    // Switching off comes after the fade, since the cover must be active to be seen fading.
    cover->SetActive(show);
}

void LoadingIndicator::OnProgress(float progress) {
    Tweens::To<&Image::FillAmount, &Image::SetFillAmount>(&*GetImage("Gauge"), progress, GaugeStep);
}
