/*
 * Packs a small source folder into bundles, serves them from a local web server and lets the
 * client download, store and open them. Most tests repeat one cycle: change the source, Pack a
 * version, Run the client, then compare the paths asked for, the steps reported and the width of
 * the picture shown. Restart drops the manager, so what follows can rest only on what is stored.
 * The fault hook lets a test spoil single answers. Further down a fake connection replaces the
 * server where addresses or progress matter, and the helpers for names, files and the bundle
 * format are tested alone.
 */
#include <fstream>
#include <set>
#include <thread>

#include <httplib.h>
#include <unistd.h>

#include "../engine/world_test.h"
#include "../net/fake_http.h"
#include "../shell_word.h"
#include "bundles/asset_bundle_manager.h"
#include "core/resource_manager.h"
#include "engine/files.h"
#include "engine/interface/image.h"
#include "engine/log.h"
#include "engine/preferences.h"
#include "engine/scene_object.h"
#include "engine/text_template.h"

namespace {
namespace fs = std::filesystem;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using LoadProcess = AssetBundleManager::LoadProcess;
using Step = AssetBundleManager::LoadCallbackParams;

// The real packer, a file server on this machine, and the real client.
class AssetBundleTest : public WorldTest {
protected:
    // Any free port will do, and it is bound before the thread starts so that Address can name it.
    // The constructor returns only once the server is running, or the first request could come too
    // early.
    AssetBundleTest() {
        m_server.Get(".*", [this](const httplib::Request& request, httplib::Response& response) {
            m_asked.push_back(request.path);
            // The hook goes first. If it answers false, the file is served as usual, and any
            // status it has set is overwritten below.
            if (fault && fault(request.path, response)) return;
            std::ifstream file(m_folder / "site" / request.path.substr(1), std::ios::binary);
            response.status = file ? 200 : 404;
            response.body.assign(std::istreambuf_iterator<char>(file), {});
        });
        m_port = m_server.bind_to_any_port("127.0.0.1");
        m_server.set_keep_alive_max_count(1);  // or its end would wait for idle connections
        m_thread = std::thread([this] { m_server.listen_after_bind(); });
        while (!m_server.is_running()) std::this_thread::yield();
        // Two bundles: the template in screens-shop shows the picture in ui-common, so one look at
        // the offer tells whether both can be opened.
        PutPicture(1);
        Put("Screens/#Shop/Offer.txt", "Offer  Image sprite=UI/#Common/Icon color=#ffcc00\n");
    }
    // The thread returns only after stop, so joining first would wait forever. The folder is
    // removed when nobody serves from it any more.
    ~AssetBundleTest() override {
        m_server.stop();
        m_thread.join();
        fs::remove_all(m_folder);
    }

    void Put(const std::string& file, const std::string& content) const {
        fs::create_directories((m_folder / "source" / file).parent_path());
        std::ofstream(m_folder / "source" / file, std::ios::binary) << content;
    }
    // Tells by its width which one it is.
    void PutPicture(int width) const {
        const Pixels pixels{{width, 1}, std::vector<glm::u8vec4>(size_t(width))};
        const std::vector<uint8_t> png = pixels.EncodePng();
        Put("UI/#Common/Icon.png", {png.begin(), png.end()});
    }
    // Answers what the packer complains about.
    std::string Pack(int version) const {
        // The packer is expected next to the running test program, whatever the working directory
        // is.
        const fs::path program = fs::read_symlink("/proc/self/exe").parent_path() / "brinefold-bundles";
        // Its ordinary output is dropped and its complaints go to a file. The paths are quoted
        // because they pass through a shell.
        const std::string command =
            fmt::format("{} {} {} {} >/dev/null 2>{}", ShellWord(program), ShellWord(m_folder / "source"), version,
                        ShellWord(m_folder / "site"), ShellWord(m_folder / "mistakes"));
        const bool isDone = std::system(command.c_str()) == 0;
        std::ifstream file(m_folder / "mistakes");
        const std::string mistakes(std::istreambuf_iterator<char>(file), {});
        // The exit code and the complaints have to agree: a failure without a word is as wrong as
        // a complaint that ends in success.
        EXPECT_EQ(isDone, mistakes.empty());
        return mistakes;
    }

    std::string Address() const { return fmt::format("http://127.0.0.1:{}", m_port); }
    static AssetBundleManager& Manager() { return AssetBundleManager::Instance(); }

    // Address and version have to be set before loading begins. The permission to download is
    // given inside the callback, at the step that asks for it, unless grants is false.
    void Start(int version) {
        Manager().BundleDNS = Address();
        Manager().Version = std::to_string(version);
        Manager().StartLoading([this](const Step& step) {
            steps.push_back(step);
            if (step.m_process == LoadProcess::StartDownload && grants) Manager().m_doDownload = true;
        });
    }
    // Answers the files that were asked for.
    std::vector<std::string> Run(int version, int seconds = 15) {
        // Both lists are emptied first, so that they describe this run alone.
        steps.clear();
        m_asked.clear();
        Start(version);
        Await(LoadProcess::Exit, seconds);
        return m_asked;
    }
    // Thirty calls of Frames count as one second. When the time is over it just returns, so the
    // caller has to check what has been reached.
    void Await(LoadProcess process, int seconds = 15) {
        for (int i = 0; i < seconds * 30 && !Has(process); ++i) Frames();
    }
    bool Has(LoadProcess process) const { return Count(process) > 0; }
    long Count(LoadProcess process) const { return std::ranges::count(steps, process, &Step::m_process); }
    std::vector<std::string> StepNames() const {
        std::vector<std::string> names;
        for (const Step& step : steps) names.push_back(TypeOf<LoadProcess>().EnumName(int64_t(step.m_process)));
        return names;
    }

    // As if the process had ended: another manager, which remembers only what is on the disk.
    static void Restart() { Manager().DestroySingleton(); }

    // How wide the picture is that the template of the other bundle shows; 0 when something is missing.
    static float ShownWidth() {
        // Goes all the way through the template, its image and the sprite in the other bundle, so
        // a gap anywhere along it ends in 0.
        const SceneObject* offer = CreateFrom("Screens/#Shop/Offer");
        const Sprite* sprite = offer ? offer->Get<Image>()->ItsSprite() : nullptr;
        return sprite ? sprite->Size().x : 0;
    }

    std::function<bool(const std::string& path, httplib::Response& response)> fault;  // true: it has answered
    std::vector<Step> steps;
    // When false, the run stops at StartDownload until the test itself sets m_doDownload.
    bool grants = true;
    // The process number keeps test programs that run side by side out of each other's folders.
    const fs::path m_folder = fs::path(testing::TempDir()) / ("brinefold_bundles" + std::to_string(getpid()));

private:
    httplib::Server m_server;
    int m_port = 0;
    std::vector<std::string> m_asked;
    std::thread m_thread;
};

TEST_F(AssetBundleTest, BundlesArriveAndOnlyWhatHasChangedComesAgain) {
    ASSERT_EQ(Pack(2), "");
    // The manifest, which is named after the version, comes first, then the sizes, then the
    // bundles. The version file comes last, when both bundles are stored.
    EXPECT_THAT(Run(2), ElementsAre("/2/2", "/2/size.txt", "/2/screens-shop", "/2/ui-common", "/2/version.txt"));
    EXPECT_THAT(StepNames(), ElementsAre("Start", "DownloadManifest", "StartDownload", "EachDownloadStart",
                                         "LoadFromFile", "EachDownloadComplete", "EachDownloadStart", "LoadFromFile",
                                         "EachDownloadComplete", "CheckVersion", "Complete", "Exit"));
    EXPECT_EQ(Preferences::GetInt("AppBundleVersion"), 2);
    EXPECT_EQ(ShownWidth(), 1);

    // Only the picture changes, so in version 3 only ui-common differs from what is stored, and
    // screens-shop must not be asked for again.
    PutPicture(2);
    ASSERT_EQ(Pack(3), "");
    Restart();
    EXPECT_EQ(ShownWidth(), 1) << "without a word to the server";
    // Showing the picture has opened the old bundle. A new manager makes sure that the next look
    // reads the new file.
    Restart();
    EXPECT_THAT(Run(3), ElementsAre("/3/3", "/3/size.txt", "/3/ui-common", "/3/version.txt"));
    EXPECT_EQ(ShownWidth(), 2);

    Restart();
    // With nothing left to fetch, the two lists are all that is asked for. StartDownload is
    // reported even so, but CheckVersion is not.
    EXPECT_THAT(Run(3), ElementsAre("/3/3", "/3/size.txt"));
    EXPECT_THAT(StepNames(), ElementsAre("Start", "DownloadManifest", "StartDownload", "Complete", "Exit"));
}

TEST_F(AssetBundleTest, AFailureLeavesWhatIsStoredAndTheNextRunSucceeds) {
    ASSERT_EQ(Pack(2), "");
    Run(2);
    PutPicture(2);
    ASSERT_EQ(Pack(3), "");
    // A well-formed bundle with a well-formed list, so that only the names can be refused: one
    // leads out of the folder, the other has 300 letters.
    const std::string manifest = [&] {
        const std::string list = fmt::format(
            R"({{"bundles":[{{"name":"../player","hash":"0"}},{{"name":"{}","hash":"0"}}]}})", std::string(300, 'a'));
        const AssetBundle::Asset asset{AssetBundleManifest::AssetName, ".json", list};
        return AssetBundle::Write({&asset, 1});
    }();
    // The attempts are the number of times a download of a bundle begins: 6 when trying again may
    // help, 1 when the file doesn't exist, 0 when the manifest names nothing that can be fetched.
    struct {
        const char* what;
        const char* path;
        std::function<void(httplib::Response&)> answer;
        long attempts;
    } const cases[] = {
        {"hangs up in the middle", "/3/ui-common",
         [](httplib::Response& response) {
             // Announces 5000 bytes, sends 4 and gives up, so the client sees a connection that
             // ends too early.
             response.set_content_provider(5000, "application/octet-stream",
                                           [](size_t, size_t, httplib::DataSink& sink) {
                                               sink.write("BFB1", 4);
                                               return false;
                                           });
         },
         6},
        {"has no such file", "/3/ui-common", [](httplib::Response& response) { response.status = 404; }, 1},
        {"sends something else", "/3/ui-common", [](httplib::Response& response) { response.body = "Log in"; }, 6},
        {"names files that can't be", "/3/3", [&](httplib::Response& response) { response.body = manifest; }, 0},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        const Log::Capture log;
        Restart();
        fault = [&](const std::string& path, httplib::Response& response) {
            if (path != each.path) return false;
            // Set before the case answers, so that a case can still choose another status, as the
            // 404 does.
            response.status = 200;
            each.answer(response);
            return true;
        };
        Run(3);
        EXPECT_EQ(Count(LoadProcess::EachDownloadStart), each.attempts);
        // One error for the whole run, even after six attempts, and none for the manifest with the
        // bad names, which runs through to Complete without a download.
        EXPECT_EQ(Count(LoadProcess::NetworError), each.attempts > 0) << "reported once";
        EXPECT_EQ(Has(LoadProcess::Complete), each.attempts == 0);
        if (each.attempts > 0) EXPECT_EQ(steps.back().m_bundleName, "ui-common");
        EXPECT_THAT(log.Errors(), Not(IsEmpty()));
        // Bundles are stored as AssetBundle/<name>.bytes, so "../player" would have ended up here,
        // one folder higher.
        EXPECT_FALSE(Files::HasPrivate("player.bytes"));
        Restart();
        // After a failed run a new manager still finds the picture of version 2.
        EXPECT_EQ(ShownWidth(), 1);

        // The same version once more, now without the fault: what the failure has left must not
        // stand in the way of the new file.
        fault = nullptr;
        Restart();
        Run(3);
        EXPECT_TRUE(Has(LoadProcess::Complete));
        EXPECT_EQ(ShownWidth(), 2);

        Restart();
        Run(2);  // back to where the next case begins
        EXPECT_EQ(ShownWidth(), 1);
    }
}

// Or the old hash would stand for the new file, and whoever goes back to the old version would never get it.
TEST_F(AssetBundleTest, NoFileIsReplacedWhileItsHashCannotBe) {
    ASSERT_EQ(Pack(2), "");
    Run(2);
    PutPicture(2);
    ASSERT_EQ(Pack(3), "");
    Restart();
    // A folder that isn't empty takes the place of the file through which the list of hashes is
    // renewed, so the list cannot be written.
    fs::create_directories(Files::Home() / "AssetBundleHash.txt.new/in the way");
    {
        const Log::Capture log;
        Run(3);
    }
    // Ends with the same step as a failed download, but the flag says that the connection was not
    // to blame. What had arrived is cleared away.
    EXPECT_EQ(steps.back().m_process, LoadProcess::NetworError);
    EXPECT_FALSE(steps.back().m_networkConnectionError);
    EXPECT_FALSE(Files::HasPrivate("AssetBundle/arriving"));
    fs::remove_all(Files::Home() / "AssetBundleHash.txt.new");
    Restart();
    // Only the two lists are asked for: the old file and its old hash still belong together.
    EXPECT_THAT(Run(2), ElementsAre("/2/2", "/2/size.txt"));
    EXPECT_EQ(ShownWidth(), 1);
}

// One attempt fails, the next succeeds: only the permission that the failure has taken comes back.
TEST_F(AssetBundleTest, ATroubledDownloadGoesOnByItself) {
    ASSERT_EQ(Pack(2), "");
    const Log::Capture log;
    std::set<std::string> failed;
    // The insertion succeeds only the first time a path is seen, so each path but the manifest's
    // fails once with 500 and is served when it is asked for again.
    fault = [&](const std::string& path, httplib::Response& response) {
        response.status = 500;
        return path != "/2/2" && failed.insert(path).second;
    };
    Run(2);
    // The sizes, the two bundles and the version file.
    EXPECT_EQ(failed.size(), 4u);
    EXPECT_EQ(Count(LoadProcess::EachDownloadComplete), 2);
    EXPECT_EQ(Count(LoadProcess::CheckVersion), 1) << "the lists come, too, before the end";
    EXPECT_FALSE(Has(LoadProcess::Complete)) << "which a failure of the version takes away";
    EXPECT_EQ(steps.back().m_process, LoadProcess::Exit);
}

TEST_F(AssetBundleTest, ThePlayersPermissionIsTheirs) {
    ASSERT_EQ(Pack(2), "");
    grants = false;
    Start(2);
    // Two seconds' worth of frames without permission must not lead past StartDownload.
    Frames(60);
    EXPECT_EQ(steps.back().m_process, LoadProcess::StartDownload);
    Manager().m_doDownload = true;
    Await(LoadProcess::EachDownloadStart);
    // Taken back while the first bundle is on its way. The second must not begin, and the manager
    // must not grant itself the permission.
    Manager().m_doDownload = false;
    Frames(60);
    EXPECT_EQ(Count(LoadProcess::EachDownloadStart), 1);
    EXPECT_FALSE(Manager().m_doDownload);
    // Given again, the run goes on from where it waited and reaches its end.
    Manager().m_doDownload = true;
    Frames(60);
    EXPECT_TRUE(Has(LoadProcess::Exit));
}

TEST_F(AssetBundleTest, TheCallerMayClearOrStartAnewAtAnyStep) {
    ASSERT_EQ(Pack(2), "");
    // Two ways to interfere at nine steps. Stored bundles and preferences are removed before each
    // round, or a later round would find nothing to download and skip some of the steps.
    for (const bool startsAnew : {false, true})
        for (const std::string& when : {"Start", "DownloadManifest", "StartDownload", "EachDownloadStart",
                                        "LoadFromFile", "EachDownloadComplete", "CheckVersion", "Complete", "Exit"}) {
            SCOPED_TRACE(when + (startsAnew ? " starts anew" : " clears"));
            Restart();
            Preferences::RemoveAll();
            fs::remove_all(Files::Home() / "AssetBundle");
            Manager().BundleDNS = Address();
            Manager().Version = "2";
            steps.clear();
            bool hasActed = false;
            Manager().StartLoading([&, when](const Step& step) {
                Manager().m_doDownload = true;
                // The exchange answers the old value and stores the new one. It turns true at the
                // chosen step and stays so, hence a further call of this callback finds it true
                // and fails.
                if (std::exchange(hasActed,
                                  hasActed || TypeOf<LoadProcess>().EnumName(int64_t(step.m_process)) == when))
                    ADD_FAILURE() << "the old run goes on";
                if (!hasActed) return;
                if (startsAnew)
                    Start(2);
                else
                    Manager().Clear(true, true);
                // The step is a reference, and clearing or starting anew inside the callback must
                // not change what it refers to.
                EXPECT_EQ(TypeOf<LoadProcess>().EnumName(int64_t(step.m_process)), when) << "its step stays as it is";
            });
            Frames(120);
            EXPECT_TRUE(hasActed);
            // Only the callback that Start sets fills the list of steps. So there is one Exit when
            // a new run was started and none after a Clear.
            EXPECT_EQ(Count(LoadProcess::Exit), startsAnew);
        }
}

// Which reports a step inside the step.
TEST_F(AssetBundleTest, TheCallerMayOpenTheBundleThatAStepNames) {
    ASSERT_EQ(Pack(2), "");
    Run(2);
    PutPicture(2);
    ASSERT_EQ(Pack(3), "");
    Restart();
    bool isFound = false;
    Manager().Version = "3";
    Manager().BundleDNS = Address();
    Manager().StartLoading([&](const Step& step) {
        Manager().m_doDownload = true;
        if (step.m_process != LoadProcess::EachDownloadStart) return;
        // Asking opens the stored file, the one of version 2, in the middle of the step that
        // announces its download. The name is compared afterwards because the step reported in
        // between must not overwrite it.
        isFound = Manager().CheckAssetInBundle(step.m_bundleName, "Icon");
        EXPECT_EQ(step.m_bundleName, "ui-common");
    });
    Frames(60);
    EXPECT_TRUE(isFound);
    // The manager goes on with the bundle it has opened, though the new file is stored by now. The
    // next manager opens the new one.
    EXPECT_EQ(ShownWidth(), 1) << "it was open";
    Restart();
    EXPECT_EQ(ShownWidth(), 2);
}

TEST_F(AssetBundleTest, WhatIsDamagedOnTheDeviceComesAgain) {
    ASSERT_EQ(Pack(2), "");
    Run(2);
    const fs::path file = Files::Home() / "AssetBundle/ui-common.bytes";
    const auto size = fs::file_size(file);
    // The file is gone, cut in half, or altered in one byte near its end with its length
    // unchanged; last, the list of hashes breaks off.
    const std::function<void()> damages[] = {
        [&] { fs::remove(file); },
        [&] { fs::resize_file(file, size / 2); },
        [&] { std::fstream(file, std::ios::in | std::ios::out).seekp(long(size) - 3) << '?'; },
        [&] { std::ofstream(Files::Home() / "AssetBundleHash.txt") << "{\"ui-common\":"; },
    };
    for (const auto& damage : damages) {
        SCOPED_TRACE(&damage - damages);
        // The manager is dropped before the damage is done, so that Find has to read from the
        // disk. What it logs is captured, for errors are expected here.
        Restart();
        damage();
        {
            const Log::Capture log;
            Manager().Find("ui-common");
        }
        Restart();
        // Knowing the right hash is not enough: a bundle that could not be opened has to be
        // fetched again, although the version is the same.
        EXPECT_THAT(Run(2), Contains("/2/ui-common"));
        EXPECT_EQ(ShownWidth(), 1);
    }
}

TEST_F(AssetBundleTest, ListsThatMakeNoSenseCountAsMissing) {
    ASSERT_EQ(Pack(2), "");
    // Sizes that can't be read cost one error and the run goes on without them. The version file
    // is tried six times. In all three cases both bundles arrive and the run reaches Exit.
    struct {
        std::string list;
        const char* text;
        long attempts;  // sizes are of no use once the bundles are there
    } const cases[] = {
        {"/2/size.txt", "<html>", 1}, {"/2/size.txt", R"({"ui-common":"large"})", 1}, {"/2/version.txt", "two", 6}};
    for (const auto& [list, text, attempts] : cases) {
        SCOPED_TRACE(list + " " + text);
        Restart();
        // Only the bundles are deleted. The list of hashes remains, yet both files have to be
        // downloaded again.
        fs::remove_all(Files::Home() / "AssetBundle");
        fault = [&](const std::string& path, httplib::Response& response) {
            response.status = 200;
            response.body = path == list ? text : "";
            return path == list;
        };
        Run(2);
        EXPECT_EQ(Count(LoadProcess::NetworError), attempts);
        EXPECT_EQ(Count(LoadProcess::EachDownloadComplete), 2);
        EXPECT_EQ(steps.back().m_process, LoadProcess::Exit);
        EXPECT_EQ(ShownWidth(), 1);
    }
}

TEST_F(AssetBundleTest, AssetsAreFoundByBundleAndName) {
    // Packed like any other file, but it can't be read as a picture. Loading all sprites has to
    // leave it out and still answer the icon.
    Put("UI/#Common/Heart.png", "no picture");
    ASSERT_EQ(Pack(1), "");
    Run(1);
    const Sprite* icon = Manager().LoadAsset<Sprite>("ui-common", "Icon");
    ASSERT_TRUE(icon);
    // The way by path and the way by bundle and name have to lead to the same object, not to two
    // copies.
    EXPECT_EQ(Resources::Load<Sprite>("UI/#Common/Icon"), icon);
    EXPECT_EQ(Resources::PathOf(icon), "UI/#Common/Icon");
    EXPECT_TRUE(Manager().CheckAssetInBundle("ui-common", "Icon"));
    // There is such an asset, but in the other bundle.
    EXPECT_FALSE(Manager().CheckAssetInBundle("ui-common", "Offer"));
    EXPECT_FALSE(Manager().CheckAssetInBundle("ui-common", ""));

    const Template* later = nullptr;
    std::vector<const Sprite*> allLater;
    // The routine waits for two loads in turn, and both have to be through after three frames.
    // Their results are the same objects that loading at once gives.
    Manager().StartRoutine([&]() -> Routine {
        later = co_await Manager().LoadAssetAsync<Template>("screens-shop", "Offer");
        allLater = co_await Manager().LoadAllAssetAsync<Sprite>("ui-common");
    });
    Frames(3);
    EXPECT_EQ(later, Resources::Load<Template>("Screens/#Shop/Offer"));
    EXPECT_THAT(allLater, ElementsAre(icon));

    Log::Capture log;
    EXPECT_FALSE(Manager().LoadAsset<Sprite>("ui-common", "Moon"));
    EXPECT_FALSE(Manager().LoadAsset<Sprite>("../ui-common", "Icon"));
    EXPECT_THAT(Manager().LoadAllAsset<Sprite>("ui-common"), ElementsAre(icon));
    // One complaint for each call above, in their order: a name that isn't in the bundle, a bundle
    // that can't be found, and the heart that is no picture.
    EXPECT_THAT(log.Errors(), ElementsAre("there is no Sprite \"UI/#Common/Moon\"",
                                          "Could not found AssetBundle : ../ui-common", HasSubstr("is no Sprite")));

    // This closes the bundles but keeps what was loaded from them: the next load opens the bundle
    // again and answers the same sprite.
    Manager().Clear(false, false);
    EXPECT_TRUE(Manager().BundleCaches().empty());
    EXPECT_EQ(Manager().LoadAsset<Sprite>("ui-common", "Icon"), icon);
    Manager().Clear(false, false);
    // The caches are already empty from the call before, and still this one has to let go of the
    // loaded sprites, so that the next load makes a new one.
    Manager().Clear(true, true);
    const Sprite* anew = Manager().LoadAsset<Sprite>("ui-common", "Icon");
    EXPECT_NE(anew, icon);
    EXPECT_EQ(icon->Size(), anew->Size()) << "who remembers the old one can go on";
}

// What the game has asked for in vain may still arrive.
TEST_F(AssetBundleTest, WhatWasMissingIsThereOnceItHasCome) {
    ASSERT_EQ(Pack(1), "");
    {
        const Log::Capture log;
        // The failure must not be remembered, or the same question after the download would get
        // the same answer.
        EXPECT_FALSE(ResourceManager::LoadAssetResource<Sprite>("UI/#Common/Icon"));
    }
    Run(1);
    EXPECT_TRUE(Has(LoadProcess::CheckVersion)) << "version 1 always counts as new";
    EXPECT_TRUE(ResourceManager::LoadAssetResource<Sprite>("UI/#Common/Icon"));
}

TEST_F(AssetBundleTest, OnlySafeAddressesAreAsked) {
    // Takes the place of the connection and collects the requests, so that a test can count them
    // without asking any server.
    const FakeHttp http;
    const auto isAsked = [&](const char* address) {
        const size_t before = http.requests.size();
        steps.clear();
        Manager().BundleDNS = address;
        Manager().Version = "1";
        Manager().StartLoading([this](const Step& step) { steps.push_back(step); });
        // Either a request goes out and the step waits for its answer, or the address is refused
        // and the step is reported at once.
        EXPECT_EQ(Has(LoadProcess::DownloadManifest), http.requests.size() == before);
        return http.requests.size() > before;
    };
    // Encrypted addresses may lead anywhere. Plain ones are accepted only for this machine, by
    // name or by number.
    for (const char* address : {"https://content.example", "https://content.example:444/a", "http://127.0.0.1:8080",
                                "http://localhost/a", "http://[::1]:80"})
        EXPECT_TRUE(isAsked(address)) << address;
    // Some of these only look local: one host merely begins like the local number, and in others
    // the local name stands before an @, where it is a user and not the host.
    for (const char* address :
         {"", "http://content.example", "http://127.0.0.1.example", "http://localhost:1@b.example",
          "http://localhost@b.example", "file:///etc", "https://", "https://a b", "ftp://a"})
        EXPECT_FALSE(isAsked(address)) << address;
}

TEST_F(AssetBundleTest, TellsHowMuchHasArrived) {
    ASSERT_EQ(Pack(2), "");
    FakeHttp http;
    // Hands over the packed file as the answer to the request that waits, then lets the manager
    // take it in.
    const auto answer = [&](const std::string& name) {
        std::ifstream file(m_folder / "site/2" / name, std::ios::binary);
        http.Answer(std::string(std::istreambuf_iterator<char>(file), {}));
        Frames();
    };
    Start(2);
    answer("2");
    // These sizes are made up, and their sum, 3 + 40 = 43, has to appear in the step that asks for
    // permission.
    http.Answer(R"({"screens-shop": 3, "ui-common": 40})");
    Frames(3);
    EXPECT_EQ(steps.back().m_process, LoadProcess::Downloading);
    EXPECT_EQ(std::ranges::find(steps, LoadProcess::StartDownload, &Step::m_process)->m_totalDownloadSize, 43);
    EXPECT_TRUE(http.requests.back().isLarge);
    *http.requests.back().received = 2100;
    Frames();
    // 2100 bytes have arrived and 2 is reported, so progress is counted in whole kilobytes, like
    // the sizes in the list.
    EXPECT_EQ(steps.back().m_downloadSize, 2);
    answer("screens-shop");
    Frames(2);
    const auto complete = std::ranges::find(steps, LoadProcess::EachDownloadComplete, &Step::m_process);
    ASSERT_NE(complete, steps.end());
    // Once the bundle is complete it counts with the 3 from the list, not with the 2 reported on
    // the way.
    EXPECT_EQ(complete->m_downloadSize, 3);
}

TEST_F(AssetBundleTest, ThePackerNamesWhatCannotBeServed) {
    // Five folders that can't become bundles. In lower case "#Size.txt" would take the name of the
    // list of sizes, and "#7" that of the manifest of version 7. The folder without a # and the
    // .meta file are passed over without a complaint.
    Put("UI/Common#/Icon.png", "");
    Put("#My Shop/Icon.png", "");
    Put("#.hidden/Icon.png", "");
    Put("#7/Icon.png", "");
    Put("#Size.txt/Icon.png", "");
    Put("Plain/Icon.png", "");
    Put("UI/#Common/Icon.png.meta", "a note");
    const std::string mistakes = Pack(7);
    EXPECT_EQ(std::ranges::count(mistakes, '\n'), 5) << mistakes;
    for (const char* folder : {"UI/Common#: ", "#My Shop: ", "#.hidden: ", "#7: ", "#Size.txt: "})
        EXPECT_THAT(mistakes, HasSubstr(folder));
    // One mistake is enough for nothing to be written at all, not even the bundles that are in
    // order.
    EXPECT_FALSE(fs::exists(m_folder / "site"));

    fs::remove_all(m_folder / "source");
    PutPicture(1);
    // A file stands where the folder has to be, so nothing can be written. The packer has to name
    // the path itself instead of ending with an uncaught exception.
    std::ofstream(m_folder / "site") << "a file";
    EXPECT_THAT(Pack(7), AllOf(HasSubstr("site/7"), Not(HasSubstr("terminate"))));
}

TEST(AssetBundleUtilTest, NamesBundlesAfterTheirFolders) {
    const std::string root = AssetBundleConst::GetResourcePath();
    // Folder names are joined by dashes, in lower case and without the #. Unless build is set, the
    // last part counts as the asset: "UI/#Common" gives "ui" for an asset called "#Common", but
    // "ui-common" when the path is meant as a folder. Without a marked folder the name is empty.
    struct {
        std::string path;
        bool build;
        const char* name;
    } const cases[] = {
        {"UI/#Common/Icon.png", false, "ui-common"},
        {"UI/#Common/Icon", false, "ui-common"},
        {root + "UI/#Common/Icon.png", false, "ui-common"},
        {"UI\\#Common\\Icon.png", false, "ui-common"},
        {"UI/#Common/Icons/g.png", false, "ui-common-icons"},
        {"UI/#Icon/Icon.png", false, "ui-icon"},
        {"UI/Common#", false, "ui-common"},
        {"UI/#Common", true, "ui-common"},
        {"UI/#Common", false, "ui"},
        {"UI/Common/Icon.png", false, ""},
        {"Icon#2", false, ""},
        {"", false, ""},
    };
    for (const auto& each : cases)
        EXPECT_EQ(AssetBundleUtil::GetBundleName(each.path, each.build), each.name) << each.path;
    // Backslashes separate folders as well, and only the last extension is cut off.
    EXPECT_EQ(AssetBundleUtil::GetAssetName("UI\\#Common\\Icon.big.png"), "Icon.big");

    // Letters, digits, dashes, underscores and dots may occur, but no dot at the beginning.
    // Separators, spaces, percent signs and letters beyond ASCII are refused.
    for (const char* name : {"ui-common", "A_1.b"}) EXPECT_TRUE(AssetBundleUtil::IsPlainName(name)) << name;
    for (const char* name : {"", ".", "..", ".a", "a/b", "a\\b", "a b", "a%2f", "é"})
        EXPECT_FALSE(AssetBundleUtil::IsPlainName(name)) << name;
}

TEST(AssetBundleUtilTest, MovesFiles) {
    const std::string from = Files::Home() / "from", to = Files::Home() / "to";
    Log::Capture log;
    EXPECT_FALSE(AssetBundleUtil::CopyToFile(from, to, "a"));
    EXPECT_THAT(log.Errors(), ElementsAre("Can't copy file - no directory : " + from));
    fs::create_directories(from + "/below");
    // The folder exists now but the file doesn't, which is a failure, too.
    EXPECT_FALSE(AssetBundleUtil::CopyToFile(from, to, "a"));
    // The longer text goes first, so that anything left of it would show after the second call.
    // The file ends with a line break that SaveFile adds.
    AssetBundleUtil::SaveFile(from + "/a", "a long text");
    AssetBundleUtil::SaveFile(from + "/a", "text");
    EXPECT_TRUE(AssetBundleUtil::CopyToFile(from, to, "a"));
    // A second copy succeeds as well: the source is still there, and the existing target is no
    // obstacle.
    EXPECT_TRUE(AssetBundleUtil::CopyToFile(from, to, "a"));
    EXPECT_EQ(Files::ReadPrivate("to/a"), "text\n");

    AssetBundleUtil::DeleteAllFiles(from);
    // A folder that doesn't exist is passed over. In one that does, the files go and the folders
    // below it stay.
    AssetBundleUtil::DeleteAllFiles(from + "/nowhere");
    EXPECT_TRUE(fs::exists(from + "/below"));
    EXPECT_FALSE(fs::exists(from + "/a"));
}

// Whatever a file says about its own sizes, it is a bundle or none.
TEST(AssetBundleFileTest, RefusesWhatEndsTooEarly) {
    const AssetBundle::Asset asset{"#A/B", ".txt", "content"};
    const std::string bytes = AssetBundle::Write({&asset, 1});
    ASSERT_TRUE(AssetBundle::Read(bytes));
    // The asset was written with its whole path, "#A/B", but is found by the last part alone.
    EXPECT_EQ(AssetBundle::Read(bytes)->Find("B")->content, "content");
    // Cuts the bundle at each length from 0 to one byte short of the whole, so the end falls once
    // into every field and into the content.
    for (size_t size = 0; size < bytes.size(); ++size) EXPECT_FALSE(AssetBundle::Read(bytes.substr(0, size))) << size;
}
}  // namespace
