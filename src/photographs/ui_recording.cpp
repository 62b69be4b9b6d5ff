/*
 * Films the world into an MP4 among the private copies, then offers to keep or share it. A set
 * m_finishedCallback means that the recording runs, and calling it stops that; StopRecording does
 * so and then lets the recorder finish the file, whose path arrives in OnStopped. Closing, hiding
 * and destroying all end in ForgetVideo, which stops a running film and removes the finished one.
 */
#include "photographs/ui_recording.h"

#include "common/game_util.h"
#include "core/sound_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/files.h"
#include "engine/input.h"
#include "engine/log.h"
#include "engine/sharing.h"
#include "engine/sound/sound_source.h"
#include "engine/time.h"
#include "hud/time_text.h"
#include "net/app_settings.h"
#include "photographs/album.h"
#include "ui/game_notification_manager.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIRecording);

void UIRecording::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIRecording::StopRecording>("Btn_StopRecording");
    for (const char* name : {"Btn_Close1", "Btn_Close2"}) AddClickListener<&UIRecording::OnClose>(name);
    AddClickListener<&UIRecording::OnSave>("Btn_Save");
    AddClickListener<&UIRecording::OnShare>("Btn_Share");
}

void UIRecording::OnShow() {
    UIBase::OnShow();
    SetActive("Recording", true);
    SetActive("SaveAndShare", false);
    StartRecording();
}

void UIRecording::StartRecording() {
    FilmRecorder::Settings settings;
    settings.size = {m_videoWidth, m_videoHeight};
    if (const SoundSource* theme = SoundManager::Instance().MainTheme()) {
        settings.music = theme->Clip();
        // The film's music carries on from the theme's present position, not from its beginning.
        settings.musicFrom = theme->PlayTime();
    }
    // Needs its counterpart in m_finishedCallback. Whoever runs that callback takes it out of the
    // member first, so the pair is closed once.
    AppSettings::Instance().BeginRecordingScaleSetting();
    const std::filesystem::path folder = Files::Home() / PrivateCopies::Folder;
    m_recorder = std::make_unique<FilmRecorder>(folder / (GameUtil::NewGuid() + ".mp4"), settings);
    m_recordingTime = 0;
    m_finishedCallback = [this] {
        if (AppSettings::IsInstaniated())
            AppSettings::Instance().EndRecordingScaleSetting();  // the scene may be ending
        m_recorder->Stop();
    };
}

void UIRecording::OnLateFrame() {
    if (!m_finishedCallback) return;
    Input::FeedPresence();  // whoever films watches, and needs the stop button
    // Shown before the frame's time is added, so the clock starts at zero.
    SetText("RecordingTime", ClockText(m_recordingTime));
    m_recordingTime += Time::Delta();
}

void UIRecording::StopRecording() {
    if (!m_finishedCallback) return;
    std::exchange(m_finishedCallback, {})();
    UIManager::Instance().SetScreenLock();
    m_recorder->Finish(WhileThere(this, &UIRecording::OnStopped));
}

void UIRecording::OnStopped(const std::filesystem::path& file) {
    UIManager::Instance().SetScreenUnlock();
    m_videopath = file;
    // An empty path means that no film came of it. Closing also runs the opener's callback, which
    // brings the screen behind back.
    if (file.empty()) {
        GameNotificationManager::Toast(Text(Words::CantBeSaved));
        OnClose();
        return;
    }
    SetActive("Recording", false);
    SetActive("SaveAndShare", true);
    Log::Info("Saved recording to: {}", file.string());
}

void UIRecording::OnSave() { Album::Keep(Gallery::Kind::Film, m_videopath, GetButton("Btn_Save")); }
void UIRecording::OnShare() { Sharing::Instance().Share(m_videopath); }

void UIRecording::OnClose() {
    if (IsClosing()) return;
    // Hiding comes here again through OnHide, and finds nothing left to stop.
    ForgetVideo();
    if (const auto opened = GetArgument<UIArgument>())
        if (const auto callback = std::exchange(opened->m_callback, {})) callback();
    Hide();
}

// However the screen goes, the camera stops.
void UIRecording::OnHide() {
    ForgetVideo();
    UIBase::OnHide();
}

void UIRecording::OnDestroy(Farewell why) {
    ForgetVideo();
    UIBase::OnDestroy(why);
}

void UIRecording::ForgetVideo() {
    if (m_finishedCallback) std::exchange(m_finishedCallback, {})();
    // The recorder goes before the file does. After one call the callback, the recorder and the
    // path are all empty, so OnClose, OnHide and OnDestroy can each call this without knowing of
    // the others.
    m_recorder.reset();
    PrivateCopies::Remove(std::exchange(m_videopath, {}));
}
