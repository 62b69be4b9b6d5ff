#pragma once

#include "engine/interface/area.h"
#include "ui/ui_base.h"

class OpacityGroup;
class Rect;

// What a guide tells the player: in the words of the whale, or on a strip along one edge. It makes way for what the
// hand shows.
class UITutorialDialogue : public UIBase {
public:
    enum class DialogueType { Whale, Toast_Top, Toast_Bottom };
    struct UIArgument : Argument {
        bool m_lock = true;  // nothing else is touched until the player has read it
        DialogueType m_type = DialogueType::Whale;
        std::string m_text;
        bool m_countsOn = false;           // it says only another number than before, and locks nothing
        std::function<void()> m_callback;  // once it is gone
    };
    static UIArgument Sample();

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh(ArgumentPtr argument) override;
    void OnLateFrame() override;
    void Hide() override;
    void OnHide() override;

private:
    void Set(const UIArgument& argument);
    void Begin();
    void PutAt(bool upperEdge);

    Ref<OpacityGroup> m_canvasGroup;
    Ref<Rect> m_toast;
    bool m_isAbove = false;
    std::function<void()> m_callback;
};
