#include <csignal>
#include <filesystem>

#include <gmock/gmock.h>
#include <unistd.h>

#include "common/hash_code.h"
#include "common/singleton.h"
#include "core/application_mode.h"
#include "core/mono_singleton.h"
#include "core/scene_controller.h"
#include "data/localization.h"
#include "data/user_prefs.h"
#include "engine/desktop.h"
#include "engine/files.h"
#include "engine/interface/fonts.h"
#include "engine/log.h"
#include "engine/net/http_client.h"
#include "engine/picture/device.h"
#include "engine/picture/picture.h"
#include "engine/random.h"
#include "engine/time.h"
#include "engine/world.h"
#include "hud/ui_cost_director.h"
#include "net/local_store.h"
#include "net/notices.h"
#include "net/service_settings.h"
#include "net/user_authorization.h"
#include "player/user_data.h"

namespace {
// A test that waits for what never comes fails by its name.
class Patience : public testing::EmptyTestEventListener {
    static constexpr unsigned Seconds = 600;  // the slowest test takes some of them, under the sanitizers

    void OnTestStart(const testing::TestInfo& test) override {
        s_test = fmt::format("{}.{}", test.test_suite_name(), test.name());
        std::signal(SIGALRM, [](int) {
            dprintf(STDERR_FILENO, "%s has run for %u s: FAILED\n", s_test.c_str(), Seconds);
            _exit(1);
        });
        alarm(Seconds);
    }
    void OnTestEnd(const testing::TestInfo&) override { alarm(0); }

    static inline std::string s_test;
};

// Lets every test begin as if the process had just started: on virtual time, in an empty world, without a player or
// tables, with an empty home, and with chances of its own that are the same in every run. So tests hold in any order,
// and none has to tidy up.
class FreshStart : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo& test) override {
        const Log::Capture quiet;
        Time::UseVirtualClock();
        Desktop::Allow(false);
        World::Reset();
        Device::SetSize({1080, 1920});
        Device::SetNotch({0, 0});
        Device::SetGraphicsCard(false);
        Device::SetGraphicsMemory({});
        Picture::SetRenderScale(1);
        Picture::SetQuality(Picture::Quality::High);
        Random::SetSource({});
        const char* const chances = std::getenv("TEST_CHANCES");  // for others than usual
        Random::Seed(static_cast<uint32_t>(GameUtil::GetHashCode(
            fmt::format("{}.{} {}", test.test_suite_name(), test.name(), chances ? chances : ""))));

        UserData::Clear();
        UserPrefs::DeletePrefs();
        SingletonManager::DestroyAll();
        MonoSingletonDontDestroyManager::DestroyAll();
        SceneController::AppFirst = UICostDirector::Pause = Notices::IsNew = false;
        ApplicationMode::ServiceMode = ApplicationMode::Service::Development;
        ServiceSettings::ContentAddress = "http://127.0.0.1:1";  // where nobody answers
        UserAuthorization::KitSandBox = false;
        UserAuthorization::KitPlayerID = 0;
        UserAuthorization::KitDID = UserAuthorization::UserPlayerToken = UserAuthorization::UserID = "";
        HttpClient::SetBeforeSending({});
        LocalStore::Do(std::vector<std::string>{"open"});

        // Another name each time: preferences are read anew only for another folder.
        std::filesystem::remove_all(Files::Home());
        Files::SetHome(m_homes / std::to_string(++m_count));
        setenv("LC_ALL", "C.UTF-8", 1);  // the device speaks English, whatever the machine does
        if (Localization::LanguageType() != Language::KOR) Localization::SetLanguageType(Language::KOR);
        Fonts::SetLanguage("en");
    }
    void OnTestProgramStart(const testing::UnitTest&) override { Files::SetHome(m_homes); }
    void OnTestProgramEnd(const testing::UnitTest&) override { std::filesystem::remove_all(m_homes); }

    const std::filesystem::path m_homes =
        std::filesystem::temp_directory_path() / ("brinefold-tests-" + std::to_string(getpid()));
    int m_count = 0;
};
}  // namespace

// For the leak sanitizer: what the graphics driver keeps until the end is its own.
extern "C" const char* __lsan_default_suppressions() { return "leak:_dri.so"; }

int main(int count, char** arguments) {
    setenv("TZ", "UTC0", 1);  // a day is the same everywhere
    testing::InitGoogleMock(&count, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new FreshStart);
    testing::UnitTest::GetInstance()->listeners().Append(new Patience);
    return RUN_ALL_TESTS();
}
