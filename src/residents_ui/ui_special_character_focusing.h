#pragma once

#include "ui/ui_base.h"

class UICameraSelector;

// A special visitor near by: a line that is another one every day, their story, and the way to the next of them.
class UISpecialCharacterFocusing : public UIBase {
public:
    enum class Mode : uint8_t { Info, Camera };
    struct UIArgument : Argument {
        Mode m_mode = Mode::Info;
        int32_t m_specialID = 0;
    };
    static ArgumentPtr Sample();

    void OnCreate() override;
    void OnRefresh(ArgumentPtr argument) override;
    void OnRefresh() override;
    void OnShow() override;
    bool AndroidFunc_GoBack() override;

private:
    void Set();
    void SetKind();
    void SetMode(Mode mode);
    void OnTooltip(const char* button);
    void HideTooltips();
    void OnFavor();
    void OnStory();
    void OnClose();  // with the look at them
    void VisitNeighbour(int step);

    int32_t m_specialID = 0;
    Mode m_mode = Mode::Info;
    std::vector<std::pair<int32_t, std::string>> m_specialList;  // those known at first, and their names as actors
    Ref<UICameraSelector> m_selector;
};
