#pragma once

#include "core/mono_singleton.h"
#include "engine/reflect.h"

// Stands in every scene and minds the device: how much of the picture it can draw, and whether it has a connection.
// When the game loses the focus or ends, it saves what the player has.
class AppSettings : public MonoSingleton<AppSettings> {
public:
    enum class RenderRes { RES1080p, RES720p, RES480p };  // the shorter side of the 3D picture, in pixels

    // The player's choice: 0 low, 1 middle, 2 high. Refresh follows it.
    static int32_t QualityLevel();
    static void SetQualityLevel(int32_t level);

    void Refresh();
    // While the picture is being recorded, only its own frames are drawn at the render scale.
    void BeginRecordingScaleSetting();
    void EndRecordingScaleSetting();

    void OnStart() override;
    void OnLateFrame() override;
    void OnFocus(bool gained) override;
    void OnQuit() override;
    void OnDestroy(Farewell why) override;

    bool LowQuality = false;  // the device is short of graphics memory

    RenderRes m_maxRenderSize = RenderRes::RES720p;
    float m_ratio = 1;  // of the render scale, below the highest quality
    FIELDS(m_ratio)

private:
    float ScaleFor(RenderRes size) const;
    static void TellThatItIsOffline();

    bool m_isRecording = false;
    glm::ivec2 m_window{0};  // which Refresh has seen
};
