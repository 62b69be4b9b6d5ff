#pragma once

#include "engine/film/film_recorder.h"
#include "ui/ui_base.h"

// Films the world from the moment it opens, with the main theme as its sound. Afterwards one can keep and share the
// film.
class UIRecording : public UIBase {
public:
    struct UIArgument : Argument {
        std::function<void()> m_callback;  // runs once, when the screen is closed
    };

    void OnCreate() override;
    void OnShow() override;
    void OnLateFrame() override;
    void OnHide() override;
    void OnDestroy(Farewell why) override;

    FIELDS_AFTER(UIBase, m_videoWidth, m_videoHeight)

private:
    void StartRecording();
    void StopRecording();
    void OnStopped(const std::filesystem::path& file);
    void OnSave();
    void OnShare();
    void OnClose();
    void ForgetVideo();

    int32_t m_videoWidth = 720;
    int32_t m_videoHeight = 1280;
    std::unique_ptr<FilmRecorder> m_recorder;
    std::function<void()> m_finishedCallback;  // while the camera runs: stops it
    std::filesystem::path m_videopath;         // of the finished film
    float m_recordingTime = 0;
};
