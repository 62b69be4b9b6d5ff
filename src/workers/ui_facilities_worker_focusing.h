#pragma once

#include "ui/ui_base.h"

class Texture;
class UICameraSelector;
struct DSFacilities_Worker;

// Somebody who works on the whale, near by: a line that is another one every day, their music, and the way to the next
// of them.
class UIFacilitiesWorkerFocusing : public UIBase {
public:
    enum class Mode : uint8_t { Info, Camera };
    struct UIArgument : Argument {
        Mode m_mode = Mode::Info;
        int32_t m_workerID = 0;
    };
    static ArgumentPtr Sample();
    // Over the theme, which goes on softly.
    static void PlayTune(const DSFacilities_Worker& worker);

    void OnCreate() override;
    void OnRefresh(ArgumentPtr argument) override;
    void OnRefresh() override;
    void OnShow() override;
    bool AndroidFunc_GoBack() override;

    void OnClose();  // with the look at them, and their music

private:
    void Set();
    void SetMode(Mode mode);
    void VisitNeighbour(int step);
    void OnRest();
    void OnStory();
    void CompletedTakeShot(std::shared_ptr<Texture> picture);

    int32_t m_workerID = 0;
    Mode m_mode = Mode::Info;
    std::vector<int32_t> m_workerList;  // those known at first
    Ref<UICameraSelector> m_selector;
};
