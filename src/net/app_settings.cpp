/*
 * Fits the scale of the 3D picture to the window, the graphics memory and the chosen quality, and
 * watches the connection. OnStart may lower the saved quality before Refresh applies it; from then
 * on OnLateFrame calls Refresh whenever the window has another size. Recording replaces the steady
 * scale with hooks around each frame, and Refresh sets it again afterwards. A lost connection
 * clears the screens and leaves a message that leads to a restart.
 */
#include "net/app_settings.h"

#include "core/scene_controller.h"
#include "data/localization.h"
#include "data/user_prefs.h"
#include "data/words.h"
#include "engine/log.h"
#include "engine/net/network.h"
#include "engine/picture/device.h"
#include "engine/picture/picture.h"
#include "engine/preferences.h"
#include "engine/programs.h"
#include "net/service_settings.h"
#include "net/web_request_manager.h"
#include "ui/game_notification_manager.h"
#include "ui/ui_manager.h"
#include "ui/ui_message_popup.h"

REGISTER_COMPONENT(AppSettings);

namespace {
constexpr const char* QualityKey = "SetQualityLevel";
constexpr int32_t High = 2;
constexpr float EnoughMemory = 3 * 1024;  // megabytes

bool IsWide(glm::ivec2 window) { return window.x > window.y; }
int ShorterSide(glm::ivec2 window) { return std::min(window.x, window.y); }

bool HasConnection() {
    // As long as ServerDNS is empty, the content address is tried instead.
    const std::string& game = WebRequestManager::Instance().ServerDNS;
    return Network::Reaches(game.empty() ? ServiceSettings::ContentAddress : game);
}
}  // namespace

int32_t AppSettings::QualityLevel() { return std::clamp(Preferences::GetInt(QualityKey, High), 0, High); }
void AppSettings::SetQualityLevel(int32_t level) { Preferences::SetInt(QualityKey, level); }

void AppSettings::OnStart() {
    Programs::SetFailureListener([](Programs::Service service) {
        constexpr int32_t CantBeOpenedText = 20087, NoMessagesText = 20088;
        const bool opens = service == Programs::Service::Opener;
        GameNotificationManager::Toast(Text(opens ? CantBeOpenedText : NoMessagesText));
    });
    LowQuality = false;
    const std::optional<int> memory = Device::GraphicsMemory();
    // Unknown memory counts as enough. 2048 megabytes give a share of 2048 / 3072, about 0.67,
    // which then bounds m_ratio.
    if (const float share = memory ? static_cast<float>(*memory) / EnoughMemory : 1; share < 1) {
        if (QualityLevel() != 0) SetQualityLevel(0);
        LowQuality = true;
        m_ratio = std::min(m_ratio, share);
    }
    Refresh();
}

void AppSettings::Refresh() {
    m_window = Device::Size();
    const bool isSmall = !IsWide(m_window) && ShorterSide(m_window) < 1080;
    m_maxRenderSize = isSmall ? RenderRes::RES480p : RenderRes::RES720p;
    Picture::SetQuality(static_cast<Picture::Quality>(QualityLevel()));
    Picture::SetRenderScale(ScaleFor(m_maxRenderSize));
    Log::Info("quality {}, drawn at {:.2f}", QualityLevel(), Picture::RenderScale());
}

// An upright window is drawn as on a phone. A wide one has a desktop's large screen, which shows every coarse pixel.
float AppSettings::ScaleFor(RenderRes size) const {
    const glm::ivec2 window = Device::Size();
    if (IsWide(window) && QualityLevel() == High && Device::HasGraphicsCard()) return 1;
    const float side = size == RenderRes::RES1080p ? 1080 : size == RenderRes::RES720p ? 720 : 480;
    // An upright window of 1080 x 1920 at RES720p gives 720 / 1080, about 0.67; below High, an
    // m_ratio of 0.5 leaves 0.33 of it. A side of 0 divides to infinity, which the clamp turns
    // into 1.
    const float scale = std::clamp(side / static_cast<float>(ShorterSide(window)), 0.1f, 1.0f);
    return QualityLevel() == High ? scale : scale * m_ratio;
}

void AppSettings::BeginRecordingScaleSetting() {
    // m_isRecording stays false here, so the matching End does nothing either.
    if (QualityLevel() == 0) return;
    m_isRecording = true;
    Picture::SetFrameHooks([this] { Picture::SetRenderScale(ScaleFor(m_maxRenderSize)); },
                           [] { Picture::SetRenderScale(1); });
}

void AppSettings::EndRecordingScaleSetting() {
    if (!std::exchange(m_isRecording, false)) return;
    Picture::SetFrameHooks({}, {});
    Refresh();
}

void AppSettings::OnLateFrame() {
    if (m_window != Device::Size()) Refresh();
    // A scene that is on its way out would only wait for the answer.
    if (!UIManager::IsInstaniated() || SceneController::IsLoading() || HasConnection()) return;
    UIManager& screens = UIManager::Instance();
    screens.StopWaiting();
    // This runs in each late frame: without the look at an open popup, the message would be
    // cleared and told anew each time.
    if (!screens.IsShowUI<UISystemMessagePopup>()) TellThatItIsOffline();
}

void AppSettings::TellThatItIsOffline() {
    constexpr int32_t NoConnectionText = 84;
    UIManager::Instance().ClearAll();
    UISystemMessagePopup::Tell({.m_titleText = Text(Words::Notice),
                                .m_messageText = Text(NoConnectionText),
                                .m_positive = &SceneController::Restart});
}

void AppSettings::OnFocus(bool gained) {
    if (!gained) UserPrefs::Save();
}

void AppSettings::OnQuit() { UserPrefs::Save(); }

void AppSettings::OnDestroy(Farewell) {
    // The first hook holds this object, so it mustn't outlive it.
    if (m_isRecording) Picture::SetFrameHooks({}, {});
}
