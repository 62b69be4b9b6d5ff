#pragma once

#include "bubbles/world_widget.h"

// What somebody says, over them, until whoever lets them speak hides it:
//
//     m_speech = SpeechBubbleUI::Get(canvas);
//     m_speech->Active(&*model->m_uiTarget);
//     m_speech->Init(model->m_data->GetAffectionMessage());
//     ...
//     m_speech->OnHide();
class SpeechBubbleUI : public WorldWidget {
public:
    // A free one or a new one, on that canvas. Null without its template.
    static SpeechBubbleUI* Get(SceneObject* canvas);
    void Active(SceneObject* target) { Show(target); }
    void Init(std::string speech);
    // With an icon of what they would like to wear: "skin", "head", "back", "face" or "foot", in any case. Other words
    // leave the icon that is there.
    void Init(std::string speech, std::string_view type);
    // Fades it out after a moment. From then on it is free.
    void OnHide();
    // A small hand shows when a tap on that control counts, which has the words go on.
    void AskForTap(SceneObject* control);

    void OnCreate() override;

private:
    void Say(std::string speech, bool hasIcon);
};
