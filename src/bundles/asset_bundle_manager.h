#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "bundles/asset_bundle.h"
#include "bundles/asset_bundle_util.h"
#include "core/mono_singleton.h"
#include "engine/net/http_client.h"
#include "engine/resources.h"
#include "engine/routine.h"

// Fetches resources that arrive later than the game: bundles, which tools/bundles packs and any file server offers.
// They are kept in the private folder, and only what has changed is fetched again.
//
//     auto& bundles = AssetBundleManager::Instance();
//     bundles.BundleDNS = "https://content.example/brinefold";
//     bundles.Version = "12";
//     bundles.StartLoading([&bundles](const AssetBundleManager::LoadCallbackParams& step) {
//         if (step.m_process == AssetBundleManager::LoadProcess::StartDownload) bundles.m_doDownload = true;
//     });
//
// Once a bundle is there, its resources load by their paths like all others:
// Resources::Load<Sprite>("UI/#Common/Icon").
class AssetBundleManager : public MonoSingletonDontDestroy<AssetBundleManager> {
public:
    enum class LoadProcess {
        None,
        CheckVersion,  // m_version is new
        NetworError,   // of a list, or with the name of a bundle that was given up
        Start,
        DownloadManifest,
        StartDownload,  // waits for m_doDownload; m_totalDownloadSize says how much will come
        EachDownloadStart,
        Downloading,
        EachDownloadComplete,
        LoadFromFile,
        Complete,
        Exit,
    };
    struct LoadCallbackParams {
        LoadProcess m_process = LoadProcess::None;
        std::string m_error;
        std::string m_bundleName;
        int32_t m_totalDownloadSize = 0;  // kilobytes, as all sizes
        int32_t m_downloadSize = 0;
        bool m_networkConnectionError = false;
        int32_t m_version = -1;
    };
    using OnLoadCallBack = std::function<void(const LoadCallbackParams& step)>;
    using Bundle = std::shared_ptr<const AssetBundle>;

    std::string BundleDNS;  // where the folders of all versions lie
    std::string Version;    // a whole number, the name of one of them
    // Permission to download. A failure takes it away until the next bundle arrives; to stop that one, call Clear.
    bool m_doDownload = false;
    LoadProcess CurrentProcess = LoadProcess::None;

    // Ends a run that is under way. The callback hears of each step and may do anything, Clear and StartLoading
    // included.
    void StartLoading(OnLoadCallBack onLoadCallBack);
    // Stops everything and closes the bundles. What was loaded from them stays in memory, since anybody may remember
    // it; unLoadAllLoadedObjects has the next load make it anew. So nothing ever counts as unused, and
    // the second changes nothing.
    void Clear(bool unLoadAllLoadedObjects, bool unLoadUnusedAssets);

    const std::map<std::string, Bundle, std::less<>>& BundleCaches() const { return m_bundleCaches; }
    static bool BundleDownloadComplete() { return true; }

    // Opens the stored bundle if it isn't open yet. Null, with an error line, when there is none.
    Bundle Find(std::string_view bundleName);
    bool CheckAssetInBundle(std::string_view bundleName, std::string_view assetName);

    // Null when the bundle or the asset isn't there.
    template<class T> const T* LoadAsset(std::string_view bundleName, std::string_view assetName) {
        const std::string path = PathOf(bundleName, assetName);
        return path.empty() ? nullptr : Resources::Load<T>(path);
    }
    template<class T> RoutineOf<const T*> LoadAssetAsync(std::string bundleName, std::string assetName) {
        std::string path = PathOf(bundleName, assetName);
        if (path.empty()) co_return nullptr;
        co_return co_await Resources::LoadLater<T>(std::move(path));
    }
    // All that can be loaded as a T.
    template<class T> std::vector<const T*> LoadAllAsset(std::string_view bundleName) {
        std::vector<const T*> all;
        for (const std::string& path : PathsOf(bundleName))
            if (Resources::Exists<T>(path)) all.push_back(Resources::Load<T>(path));
        std::erase(all, nullptr);
        return all;
    }
    template<class T> RoutineOf<std::vector<const T*>> LoadAllAssetAsync(std::string bundleName) {
        std::vector<const T*> all;
        for (const std::string& path : PathsOf(bundleName))
            if (Resources::Exists<T>(path)) all.push_back(co_await Resources::LoadLater<T>(path));
        std::erase(all, nullptr);
        co_return all;
    }

    void OnDestroy(Farewell why) override;

private:
    struct BundleInfo {
        std::string m_name;
        std::string m_hash;
        std::vector<std::string> m_dependencies;
        int32_t m_size = 0;
        bool m_changed = false;  // the stored copy is missing or differs
    };
    struct List;
    struct UnlessStopped;
    enum class Storing { Pending, Done, Refused, DiskFails };

    // The run, and the parts that it waits for.
    Routine Prepare();
    RoutineOf<RoutineHandle> FetchList(const List& list);
    RoutineOf<bool> TryList(const List& list);
    Routine DownloadAll(std::vector<std::string> names);
    Routine Download(BundleInfo bundle);
    RoutineOf<HttpReply> Fetch(std::string address, std::string bundleName = {});
    RoutineOf<Storing> Store(BundleInfo bundle, std::string bytes);

    bool TakeSizes(const std::string& text);
    bool TakeVersion(const std::string& text);
    // Answers the names of those that have changed.
    std::vector<std::string> TakeManifest(const AssetBundleManifest& manifest);
    void LosePermission();

    void InvokeCallBack(const LoadCallbackParams& step);
    UnlessStopped Report(const LoadCallbackParams& step);  // the same within the run:  co_await Report(…)
    std::string BaseAddress() const { return BundleDNS + "/" + Version + "/"; }

    void AssetBundleLoadFromFile(const std::string& bundleName);
    bool Open(const std::string& bundleName);
    // An empty hash forgets the one that is there. False when the disk refuses: then nothing has changed.
    bool WriteHashInfo(const std::string& bundleName, const std::string& hash);
    std::string PathOf(std::string_view bundleName, std::string_view assetName);
    std::vector<std::string> PathsOf(std::string_view bundleName);

    using Hashes = std::map<std::string, std::string>;
    Hashes& StoredHashes();
    bool HasStored(const std::string& bundleName, const std::string& hash);

    std::map<std::string, Bundle, std::less<>> m_bundleCaches;
    std::optional<Hashes> m_bundleHashes;  // of the copies on this device, once somebody has asked
    std::map<std::string, int32_t> m_sizeInfos;
    std::map<std::string, BundleInfo> m_allBundles;
    OnLoadCallBack m_onLoadCallBack;
    bool m_downCompleteEach = true;      // false from a failed download until the bundle has come after all
    bool m_hasLostPermission = false;    // by a failure, not by the caller
    std::shared_ptr<Storing> m_storing;  // of the bundle that is being written
};
