/*
 * Shows rewarded videos and gives the reward once a video has both closed and been confirmed by
 * the server. ShowAdvertisement files the actions under a new number and hands the network that
 * number alone. Events come back with it into m_events, OnFrame matches them with their Showing,
 * and Process carries each one out a little later. Init has to come before a showing, as it
 * subscribes to the events.
 */
#include "shop/advertisement_manager.h"

#include "core/sound_manager.h"
#include "data/localization.h"
#include "engine/log.h"
#include "net/service_settings.h"
#include "shop/advertisement_requests.h"
#include "ui/game_notification_manager.h"
#include "ui/ui_manager.h"

namespace {
constexpr float ProcessSeconds = 0.1f;  // from an event to what it does
constexpr size_t KeptShowings = 4;
constexpr int32_t NoVideo = 20017;

void Run(const AdvertisementManager::Action& action) {
    if (action) action();
}
}  // namespace

void AdvertisementManager::Init() {
    if (m_init) return;
    FilmNetwork& network = FilmNetwork::Instance();
    network.UseClientSideCallbacks(true);
    network.Init(ServiceSettings::FilmNetworkKey);
    // Unsubscribing first keeps a network that collects its listeners from telling this one twice.
    network.Unsubscribe(*this);
    network.Subscribe(*this);
    m_init = true;
}

void AdvertisementManager::OnPause(bool asleep) {
    if (m_init) FilmNetwork::Instance().SetPause(asleep);
}

int32_t AdvertisementManager::AdvertisementID(AdvertisementType type) {
    // Places without a number of their own, such as FreeStone, get 0.
    switch (type) {
    case AdvertisementType::FountainShow:
        return 1;
    case AdvertisementType::Offline:
        return 2;
    case AdvertisementType::Photosynthesis:
        return 3;
    case AdvertisementType::TastingSpoon:
        return 4;
    default:
        return 0;
    }
}

bool AdvertisementManager::IsAcitvieAdvertisement(AdvertisementType) {
    FilmNetwork& network = FilmNetwork::Instance();
    // The type plays no part, as a loaded video will do for any place. A miss starts a load, so
    // that a later try can succeed.
    if (network.IsVideoAvailable()) return true;
    GameNotificationManager::Toast(Text(NoVideo));
    network.LoadVideo();
    return false;
}

void AdvertisementManager::Watch(AdvertisementType type, Action reward) {
    if (!IsAcitvieAdvertisement(type)) return;
    // The lock hangs on AdOpening, so a video that can't be shown never locks the screen.
    ShowAdvertisement(
        type, {}, {}, [] { UIManager::Instance().SetScreenLock(); }, [] { UIManager::Instance().SetScreenUnlock(); },
        std::move(reward));
}

void AdvertisementManager::SpendPass(AdvertisementType type, Action reward) {
    WebRequestAPI::AdvertisementPass(AdvertisementID(type), std::move(reward));
}

void AdvertisementManager::ShowAdvertisement(AdvertisementType type, Action AdLoaded, Action, Action AdOpening,
                                             Action AdClosed, Action AdCompleted) {
    // Numbers start at 1 and rise, so the first entry of the map is the oldest. With four kept,
    // showing 5 drops number 1, whose later events OnFrame then ignores.
    m_showings[++m_lastShowing] = std::make_shared<Showing>(type, std::move(AdLoaded), std::move(AdOpening),
                                                            std::move(AdClosed), std::move(AdCompleted));
    if (m_showings.size() > KeptShowings) m_showings.erase(m_showings.begin());
    FilmNetwork::Instance().ShowVideo(m_lastShowing);
}

void AdvertisementManager::RewardedVideoOnAdOpenedEvent(int32_t showing) {
    OnProcessCallback(Kind::AdOpening, showing);
}
void AdvertisementManager::RewardedVideoOnAdClosedEvent(int32_t showing) { OnProcessCallback(Kind::AdClosed, showing); }
void AdvertisementManager::RewardedVideoOnAdRewardedEvent(int32_t showing) {
    OnProcessCallback(Kind::AdCompleted, showing);
}
void AdvertisementManager::RewardedVideoOnAdShowFailedEvent(int32_t showing) {
    OnProcessCallback(Kind::AdFailedToShow, showing);
}

void AdvertisementManager::OnProcessCallback(Kind kind, int32_t showing) {
    Log::Info("[AdvertisementManager] event {} of video {}", static_cast<int>(kind), showing);
    // The event is only noted here, because m_showings is changed without this lock and must be
    // left to the main thread.
    const std::lock_guard lock(m_mutex);
    m_events.emplace_back(kind, showing);
}

void AdvertisementManager::OnFrame() {
    const std::lock_guard lock(m_mutex);
    // Taking the whole list empties it, so each event is handled once. The delayed call holds the
    // Showing itself, which therefore outlives its removal from the map.
    for (const auto& [kind, number] : std::exchange(m_events, {}))
        if (const auto showing = m_showings.find(number); showing != m_showings.end())
            CallLater("Process", ProcessSeconds, [this, kind, showing = showing->second] { Process(kind, showing); });
}

void AdvertisementManager::Process(Kind kind, const std::shared_ptr<Showing>& showing) {
    switch (kind) {
    case Kind::AdLoaded:
        return Run(showing->AdLoaded);
    case Kind::AdFailedToShow:
        return AdFailedToShowDelegate();
    case Kind::AdOpening:
        return AdOpeningDelegate(*showing);
    case Kind::AdCompleted:
        return AdCompletedDelegate(showing);
    case Kind::AdClosed:
        return AdClosedDelegate(*showing);
    }
}

void AdvertisementManager::AdFailedToShowDelegate() {
    GameNotificationManager::Toast(Text(NoVideo));
    Run(OnAdFailedToShow);
}

void AdvertisementManager::AdOpeningDelegate(const Showing& showing) {
    // AdClosedDelegate resumes the music, so each opening needs a close after it.
    SoundManager::Instance().PauseMusic();
    Run(showing.AdOpening);
}

void AdvertisementManager::AdClosedDelegate(Showing& showing) {
    showing.m_adClosed = true;
    SoundManager::Instance().ResumeMusic();
    Run(showing.AdClosed);
    // If the server confirmed while the video was still open, the reward has waited for this
    // moment. Otherwise AdCompletedDelegate gives it when the confirmation comes.
    if (showing.m_adCompleted) Reward(showing);
}

void AdvertisementManager::AdCompletedDelegate(const std::shared_ptr<Showing>& showing) {
    // The flag is set before the request goes out, so a repeated event is dropped even while the
    // answer is awaited.
    if (std::exchange(showing->m_isReported, true)) return;
    WebRequestAPI::WatchingAdvertisement(AdvertisementID(showing->type), [showing] {
        showing->m_adCompleted = true;
        if (showing->m_adClosed) Reward(*showing);
    });
}

void AdvertisementManager::Reward(const Showing& showing) {
    FilmNetwork::Instance().LoadVideo();
    Run(showing.AdCompleted);
}
