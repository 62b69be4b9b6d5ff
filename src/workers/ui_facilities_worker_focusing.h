#pragma once

#include "photographs/ui_close_look.h"

class WorkerBase;
struct DSFacilities_Worker;

// Somebody who works on the whale, near by: a line that is another one every day, their music, and the way to the next
// of them.
class UIFacilitiesWorkerFocusing : public UICloseLook {
public:
    struct UIArgument : UICloseLook::UIArgument {
        int32_t m_workerID = 0;
    };
    static UIArgument Sample();
    // The camera comes to their face, whatever it does, and their screen opens.
    static void Open(WorkerBase& worker, Mode mode);
    // Over the theme, which goes on softly.
    static void PlayTune(const DSFacilities_Worker& worker);

    void OnCreate() override;
    void OnRefresh() override;
    void OnClose() override;  // with their music, too

private:
    void Set() override;
    void SetMode(Mode mode) override;
    void ShowDay();  // today's line, and whether they are at work
    void OnRest();
    void OnStory();
    void Visit(int step);  // the next one, or the one before

    int32_t m_workerID = 0;
    std::vector<int32_t> m_workerList;  // all who work for the player
};
