/*
 * Brings the stored bundles up to the manifest of the current version and serves their contents to
 * Resources. Prepare leads through a run: it fetches the manifest, compares it with the stored
 * hashes, waits until m_doDownload allows the download, and has DownloadAll fetch what changed,
 * one bundle at a time. Steps and errors go to the callback through InvokeCallBack, which may stop
 * the run, hence the waits after it. Reading goes the other way: FindContent asks Find, which
 * opens a stored bundle when it is first needed and keeps it in m_bundleCaches.
 */
#include "bundles/asset_bundle_manager.h"

#include <ctime>
#include <regex>

#include "engine/background.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/preferences.h"
#include "engine/words.h"
#include "engine/world.h"

namespace {
constexpr const char* m_resVersion = "AppBundleVersion";  // the preference that holds the last version seen
constexpr const char* HashFile = "AssetBundleHash.txt";
constexpr const char* BundleFolder = "AssetBundle/";
constexpr const char* ArrivingFile = "AssetBundle/arriving";
constexpr int32_t BundlePatience = 50;  // seconds without a byte
constexpr int Retries = 5;
constexpr float RetrySeconds = 1;

std::string FileOf(std::string_view bundleName) { return fmt::format("{}{}.bytes", BundleFolder, bundleName); }

// Over https, or to this machine.
bool CanBeRequested(const std::string& address) {
    static const std::regex allowed(R"((https://[!-.0-~]+|http://(localhost|127\.0\.0\.1|\[::1\])(:\d+)?)/[!-~]*)");
    return std::regex_match(address, allowed);
}
std::string Refusal(const std::string& address) {
    return fmt::format("The request can't be created : \"{}\" is no address over https", address);
}

// TryList and Download don't try again after one of these.
bool IsMissing(const HttpReply& reply) { return reply.status == 403 || reply.status == 404; }
std::string ErrorOf(const HttpReply& reply) {
    if (reply.status == 0) return reply.error;
    // A successful reply gets here when a list couldn't be read or Store refused the bytes.
    return reply.IsSuccess() ? "the content isn't what was expected" : fmt::format("status {}", reply.status);
}

// Differs each time (within twelve hours), so that no cache answers.
std::string Stamp() {
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    char text[32];
    return {text, std::strftime(text, sizeof text, "%Y-%m-%d-%I-%M-%S", &local)};
}

// The loader it returns holds the bundle, so the content stays readable even if Clear drops the
// bundle meanwhile.
std::optional<Resources::Content> FindContent(std::string_view path, std::span<const std::string> extensions) {
    const auto bundle = AssetBundleManager::Instance().Find(AssetBundleUtil::GetBundleName(path));
    if (!bundle) return std::nullopt;
    // The order of the extensions decides: the first one that the bundle has wins.
    for (const std::string& extension : extensions) {
        const std::string file = std::string(path) + extension;
        // Compares name and kind with the two ends of the wanted file; as the lengths add up,
        // "UI/Icon" and ".png" match just "UI/Icon.png".
        for (const AssetBundle::Asset& asset : bundle->Assets())
            if (asset.name.size() + asset.kind.size() == file.size() && file.starts_with(asset.name) &&
                file.ends_with(asset.kind))
                return Resources::Content{file, [bundle, content = asset.content] { return std::string(content); }};
    }
    return std::nullopt;
}
// Only there for its initialiser, which registers the source when the program starts.
[[maybe_unused]] const bool s_isSource = [] {
    Resources::SetSource(AssetBundleConst::m_bundlePrefix[0], &FindContent);
    return true;
}();
}  // namespace

// What a caller does meanwhile may have stopped the routine: it goes on at once, or never.
struct AssetBundleManager::UnlessStopped : WaitBase {
    void await_suspend(std::coroutine_handle<> waiting) { routine_detail::RunNext(waiting); }
};

// The callback has already run when the caller begins to wait. The wait is what keeps a routine
// that was stopped by it from going on.
AssetBundleManager::UnlessStopped AssetBundleManager::Report(const LoadCallbackParams& step) {
    InvokeCallBack(step);
    return {};
}

// One of the two lists beside the bundles of a version.
struct AssetBundleManager::List {
    const char* file;
    const char* missing;  // what is logged then
    bool isStamped;
    bool (AssetBundleManager::*take)(const std::string& text);  // false when it isn't what it should be

    // FetchList and TryList tell the lists apart by their address, so hand on these two and never
    // a copy.
    static const List Sizes, Version;
};
constexpr AssetBundleManager::List AssetBundleManager::List::Sizes{"size.txt", "There is no SizeInfoFile File\n", false,
                                                                   &AssetBundleManager::TakeSizes};
constexpr AssetBundleManager::List AssetBundleManager::List::Version{
    "version.txt", "There is no VersionInfo File\n: ", true, &AssetBundleManager::TakeVersion};

void AssetBundleManager::StartLoading(OnLoadCallBack onLoadCallBack) {
    // Comes first, so that no routine of an earlier run goes on with the state that is reset
    // below.
    StopRoutines();
    m_allBundles.clear();
    m_doDownload = m_hasLostPermission = false;
    // An earlier run may have given up a bundle and left this false, and DownloadAll would then
    // wait for ever.
    m_downCompleteEach = true;
    Log::Info("Load URL : {0}", BaseAddress());
    Log::Info("Hash Path : {0}", (Files::Home() / HashFile).string());
    Log::Info("Bundle Path : {0}", (Files::Home() / BundleFolder).string());
    m_onLoadCallBack = std::move(onLoadCallBack);
    // Has StoredHashes read the file anew.
    m_bundleHashes.reset();
    StartRoutine(Prepare());
}

Routine AssetBundleManager::Prepare() {
    using enum LoadProcess;
    co_await Report({.m_process = Start});
    // The bundle with the manifest is called like the version itself.
    const std::string address = BaseAddress() + Version;
    if (!CanBeRequested(address)) {
        InvokeCallBack({.m_process = DownloadManifest, .m_error = Refusal(address)});
        co_return;
    }
    HttpReply reply = co_await Fetch(address);
    if (!reply.IsSuccess()) {
        m_doDownload = false;
        const char* kind = reply.status == 0 ? "Network error : " : "Http error : ";
        InvokeCallBack({.m_process = NetworError, .m_error = kind + ErrorOf(reply), .m_networkConnectionError = true});
        co_return;
    }
    // Usually the sizes are there when this returns, and the handle is empty. Otherwise it belongs
    // to the routine that goes on asking while the manifest is taken.
    RoutineHandle sizes = co_await FetchList(List::Sizes);

    co_await Report({.m_process = DownloadManifest});
    // Read from memory and not stored, so each run needs the network for it.
    const Bundle bundle = AssetBundle::Read(std::move(reply.body));
    const AssetBundle::Asset* asset = bundle ? bundle->Find(AssetBundleManifest::AssetName) : nullptr;
    AssetBundleManifest manifest;
    if (!asset || !ReadJson(asset->content, manifest)) {
        InvokeCallBack({.m_process = StartDownload, .m_error = "Could not load a manifest"});
        co_return;
    }
    const std::vector<std::string> changed = TakeManifest(manifest);
    int64_t total = 0;
    // A bundle whose size isn't known yet adds 0, so the total may be too low.
    for (const std::string& name : changed) total += m_allBundles[name].m_size;
    // Summed in 64 bits and capped, since the callback's field has only 32.
    co_await Report(
        {.m_process = StartDownload, .m_totalDownloadSize = static_cast<int32_t>(std::min<int64_t>(total, INT32_MAX))});
    // Nothing in this routine gives the permission; it has to come from outside, for example after
    // the callback has seen the total.
    co_await Until{[this] { return m_doDownload; }};

    co_await DownloadAll(changed);
    sizes.Stop();  // nobody needs them any more
    RoutineHandle version;
    // Asked for only after a download, so the version in the preferences stays as it is when
    // nothing changed.
    if (!changed.empty()) version = co_await FetchList(List::Version);
    // Not reported while the permission is missing.
    if (m_doDownload) co_await Report({.m_process = Complete});
    co_await Seconds{1};
    co_await version;  // after the end nobody would hear of it
    co_await Report({.m_process = Exit});
    // From here on InvokeCallBack does nothing, so a bundle that is opened later by Find isn't
    // reported.
    m_onLoadCallBack = nullptr;
}

std::vector<std::string> AssetBundleManager::TakeManifest(const AssetBundleManifest& manifest) {
    std::vector<std::string> changed;
    for (const AssetBundleManifest::Bundle& each : manifest.bundles) {
        // The name becomes part of a path and of an address.
        if (!AssetBundleUtil::IsPlainName(each.name)) {
            Log::Error("the manifest has a bundle \"{}\", which can't be the name of a file", each.name);
            continue;
        }
        const bool isStored = HasStored(each.name, each.hash);
        const auto size = m_sizeInfos.find(each.name);
        const BundleInfo info{.m_name = each.name,
                              .m_hash = each.hash,
                              .m_dependencies = each.dependencies,
                              .m_size = size == m_sizeInfos.end() ? 0 : size->second,
                              .m_changed = !isStored};
        // The first entry of a name wins: emplace refuses a second one, which therefore isn't
        // downloaded twice either.
        if (m_allBundles.emplace(each.name, info).second && info.m_changed) changed.push_back(each.name);
    }
    return changed;
}

// A list that didn't come is asked for again in the background, by the routine that this answers.
RoutineOf<RoutineHandle> AssetBundleManager::FetchList(const List& list) {
    if (&list == &List::Sizes) m_sizeInfos.clear();
    if (co_await TryList(list)) co_return RoutineHandle();
    // Runs on after FetchList has ended and still refers to the list, which works because both
    // lists are static.
    co_return StartRoutine([this, &list]() -> Routine {
        // With the first try above, that makes six at most, with a second before each further one.
        for (int i = 0; i < Retries; ++i) {
            co_await Seconds{RetrySeconds};
            if (co_await TryList(list)) co_return;
        }
    });
}

// Whether it has come, or never will.
RoutineOf<bool> AssetBundleManager::TryList(const List& list) {
    const std::string address = BaseAddress() + list.file + (list.isStamped ? "?" + Stamp() : "");
    if (!CanBeRequested(address)) {
        if (&list == &List::Sizes)
            co_await Report({.m_process = LoadProcess::DownloadManifest, .m_error = Refusal(address)});
        co_return true;
    }
    const HttpReply reply = co_await Fetch(address);
    // The text is taken only from a successful reply. One that can't be read counts as not come
    // and is asked for again.
    const bool hasCome = reply.IsSuccess() && (this->*list.take)(reply.body);
    // TakeVersion may have called the callback, which may have stopped this routine.
    co_await UnlessStopped{};
    if (hasCome) co_return true;

    Log::Warning("response code : {}", reply.status);
    // Before the report, or it would take back a permission that the callback gives in answer to
    // the error.
    LosePermission();
    co_await Report({.m_process = LoadProcess::NetworError,
                     .m_error = "Network error : " + ErrorOf(reply),
                     .m_networkConnectionError = true});
    if (IsMissing(reply)) Log::Error("{}{}", list.missing, address);
    // A missing list won't turn up by asking again, so this counts as settled.
    co_return IsMissing(reply);
}

bool AssetBundleManager::TakeSizes(const std::string& text) {
    auto sizes = AssetBundleUtil::FromJSON<int32_t>(text);
    // One negative size spoils the whole list, and the sizes known so far stay.
    if (!sizes || std::ranges::any_of(*sizes, [](const auto& each) { return each.second < 0; })) return false;
    Log::Info("size info response data from text : {0}", text);
    m_sizeInfos = std::move(*sizes);
    // It may come after the manifest.
    for (const auto& [name, size] : m_sizeInfos)
        if (const auto bundle = m_allBundles.find(name); bundle != m_allBundles.end()) bundle->second.m_size = size;
    return true;
}

bool AssetBundleManager::TakeVersion(const std::string& text) {
    // Cuts blanks and line ends off the end: "12 \r\n" becomes "12". If there is nothing else,
    // npos + 1 is 0 and the number is empty.
    const std::string_view number = std::string_view(text).substr(0, text.find_last_not_of(" \r\n") + 1);
    int32_t version = 0;
    if (!ReadNumber(number, version)) return false;

    Log::Info("resource version : {0}", version);
    const int32_t previous = Preferences::GetInt(m_resVersion, 1);
    Log::Info("current version : {0}, prev version : {1}", Version, previous);
    // Version 1 is always reported as changed, because a previous 1 may also mean that nothing was
    // stored yet.
    if (version != 1 && version == previous) return true;
    Preferences::SetInt(m_resVersion, version);
    Log::Info("Resource Version Changed!!");
    InvokeCallBack({.m_process = LoadProcess::CheckVersion, .m_version = version});
    return true;
}

Routine AssetBundleManager::DownloadAll(std::vector<std::string> names) {
    // The index moves on only after a success, so a failed bundle stays the current one.
    for (size_t index = 0; index < names.size();) {
        co_await Until{[this] { return m_downCompleteEach; }};  // never after one was given up
        // Asked before each bundle: taking the permission away holds up the next one, but doesn't
        // break off the one on its way.
        co_await Until{[this] { return m_doDownload; }};
        // One that is already open is passed over, and its file isn't fetched again while
        // m_bundleCaches holds it.
        if (!m_bundleCaches.contains(names[index])) co_await Download(m_allBundles[names[index]]);
        if (m_downCompleteEach) ++index;
    }
}

// Works on a copy of the info, because a callback may clear m_allBundles while this waits.
Routine AssetBundleManager::Download(BundleInfo bundle) {
    using enum LoadProcess;
    const std::string address = BaseAddress() + bundle.m_name;
    std::string error;
    bool isDiskFull = false;
    // One try and five more, six in all.
    for (int attempt = 0; attempt <= Retries; ++attempt) {
        if (attempt > 0) co_await Seconds{RetrySeconds};
        co_await Report({.m_process = EachDownloadStart, .m_bundleName = bundle.m_name});
        Storing storing = Storing::Refused;
        // Stands for the reply when the address can't be requested, so that the error below says
        // why.
        HttpReply reply{.error = Refusal(address)};
        if (CanBeRequested(address)) reply = co_await Fetch(address, bundle.m_name);
        if (reply.IsSuccess()) {
            co_await NextFrame{};
            storing = co_await Store(bundle, std::move(reply.body));
        }
        if (storing == Storing::Done) {
            // Gives back only what a failure took. If the permission was missing before the
            // failure, it stays missing.
            if (std::exchange(m_hasLostPermission, false)) m_doDownload = true;
            // Opens the new file at once, which calls the callback, hence the wait that follows.
            AssetBundleLoadFromFile(bundle.m_name);
            co_await UnlessStopped{};
            // Set before the report, as DownloadAll goes on to the next bundle only when this is
            // true.
            m_downCompleteEach = true;
            co_await Report({.m_process = EachDownloadComplete,
                             .m_bundleName = bundle.m_name,
                             .m_downloadSize = m_allBundles[bundle.m_name].m_size});
            co_return;
        }
        Log::Warning("response code : {}", reply.status);
        LosePermission();
        m_downCompleteEach = false;
        // A full disk is told apart from a bad reply, since the report below must not blame the
        // connection for it.
        isDiskFull = storing == Storing::DiskFails;
        error = isDiskFull ? "it can't be stored" : ErrorOf(reply);
        if (IsMissing(reply)) Log::Error("There is no AssetBundle File\n: {}", address);
        // Another try would end the same way. Other errors, a wrong hash among them, may pass.
        if (IsMissing(reply) || isDiskFull || !CanBeRequested(address)) break;
    }
    Log::Error("{} was given up: {}", bundle.m_name, error);
    co_await Report({.m_process = NetworError,
                     .m_error = "Network error : " + error,
                     .m_bundleName = bundle.m_name,
                     .m_networkConnectionError = !isDiskFull});
}

// A reply that comes when the routine was stopped changes nothing.
RoutineOf<HttpReply> AssetBundleManager::Fetch(std::string address, std::string bundleName) {
    // Shared with the request, which may be answered after this routine and its locals are gone.
    const auto reply = std::make_shared<std::optional<HttpReply>>();
    const auto received = std::make_shared<size_t>(0);
    HttpRequest request{.verb = "GET", .url = std::move(address), .received = received};
    if (!bundleName.empty()) {
        // Only bundles get this patience and report their progress; lists and the manifest are
        // fetched without a name.
        request.patience = BundlePatience;
        request.isLarge = true;
    }
    HttpClient::Instance().Send(request, [reply](const HttpReply& its) { *reply = its; });
    // Looks once a frame, the first time a frame after sending. The callback runs just before the
    // next wait, so a routine that it stops does nothing more.
    for (co_await NextFrame{}; !*reply; co_await NextFrame{})
        if (!bundleName.empty())
            InvokeCallBack({.m_process = LoadProcess::Downloading,
                            .m_bundleName = bundleName,
                            .m_downloadSize = AssetBundleUtil::ConvertByteToKilobyte(int64_t(*received))});
    co_return std::move(**reply);
}

// Large files take longer than a frame to check and to write.
RoutineOf<AssetBundleManager::Storing> AssetBundleManager::Store(BundleInfo bundle, std::string bytes) {
    // A run that has ended may still be writing.
    co_await Until{[this] { return !m_storing || *m_storing != Storing::Pending; }};
    // The background work shares this value and sets it even if the routine was stopped. That is
    // how the next Store knows when the one arriving file is free.
    const auto storing = m_storing = std::make_shared<Storing>(Storing::Pending);
    Background::Run(
        [hash = bundle.m_hash, bytes = std::move(bytes)] {
            // Hash and structure are checked before anything is written. The work gets copies and
            // not the manager, which may be gone by then.
            if (AssetBundleManifest::HashOf(bytes) != hash || !AssetBundle::IsSound(bytes)) return Storing::Refused;
            return Files::WritePrivate(ArrivingFile, bytes) ? Storing::Done : Storing::DiskFails;
        },
        [storing](std::optional<Storing> result) { *storing = result.value_or(Storing::Refused); });
    co_await Until{[storing] { return *storing != Storing::Pending; }};
    if (*storing != Storing::Done) co_return *storing;

    // Whatever happens now, the old hash never stands for the new file.
    if (!WriteHashInfo(bundle.m_name, {})) {
        // The old hash couldn't be removed, so the old file stays in place and both still belong
        // together.
        Files::RemovePrivate(ArrivingFile);
        co_return Storing::DiskFails;
    }
    // If this fails the hash is already gone, and the next run fetches the bundle again.
    if (!Files::Replace(FileOf(bundle.m_name), ArrivingFile)) co_return Storing::DiskFails;
    // A failure here isn't passed on: the new file can be used, and without a hash it is merely
    // fetched once more by the next run.
    WriteHashInfo(bundle.m_name, bundle.m_hash);
    co_return Storing::Done;
}

// Remembers whether there was a permission to lose. A second failure in a row finds m_doDownload
// false already and leaves the memory at true.
void AssetBundleManager::LosePermission() { m_hasLostPermission |= std::exchange(m_doDownload, false); }

void AssetBundleManager::InvokeCallBack(const LoadCallbackParams& step) {
    // Without a callback CurrentProcess keeps its last value, too.
    if (!m_onLoadCallBack) return;
    CurrentProcess = step.m_process;
    const OnLoadCallBack callBack = m_onLoadCallBack;  // another may take its place meanwhile
    World::Try(this, "the progress of a download", [&] { callBack(step); });
}

// The second parameter has no effect. m_storing is left alone, so that a later Store still waits
// for a write that hasn't ended.
void AssetBundleManager::Clear(bool unLoadAllLoadedObjects, bool) {
    StopRoutines();
    if (!m_bundleCaches.empty()) {
        // Bundles are shared: one whose content is still held elsewhere stays mapped until it is
        // let go.
        m_bundleCaches.clear();
        Log::Info("All asset bundles were unloaded.");
    }
    if (unLoadAllLoadedObjects) Resources::LoadAnew(AssetBundleConst::m_bundlePrefix[0]);
    m_bundleHashes.reset();
    m_allBundles.clear();
}

void AssetBundleManager::OnDestroy(Farewell) { Clear(true, true); }

// Needs no manifest, only the stored file, so resources can be read before a run or without one.
AssetBundleManager::Bundle AssetBundleManager::Find(std::string_view bundleName) {
    AssetBundleLoadFromFile(std::string(bundleName));
    const auto found = m_bundleCaches.find(bundleName);
    if (found != m_bundleCaches.end()) return found->second;
    Log::Error("Could not found AssetBundle : {}", bundleName);
    return nullptr;
}

void AssetBundleManager::AssetBundleLoadFromFile(const std::string& bundleName) {
    // Does nothing for a bundle that is open already, not even for its dependencies.
    if (m_bundleCaches.contains(bundleName) || !Open(bundleName)) return;
    if (const auto info = m_allBundles.find(bundleName); info != m_allBundles.end())
        for (const std::string& name : info->second.m_dependencies) {
            // Goes one level deep: what a dependency depends on isn't opened here. A dependency
            // that isn't in the manifest, or whose stored hash differs from it, is left out
            // without an error.
            const auto dependency = m_allBundles.find(name);
            if (dependency != m_allBundles.end() && !m_bundleCaches.contains(name) &&
                HasStored(name, dependency->second.m_hash))
                Open(name);
        }
    // Comes after the loop, because the callback may clear m_allBundles, through which the loop
    // goes.
    InvokeCallBack({.m_process = LoadProcess::LoadFromFile});
}

bool AssetBundleManager::Open(const std::string& bundleName) {
    if (!AssetBundleUtil::IsPlainName(bundleName) || !Files::HasPrivate(FileOf(bundleName))) return false;
    Bundle bundle = AssetBundle::Open(Files::Home() / FileOf(bundleName));
    if (bundle) {
        m_bundleCaches[bundleName] = std::move(bundle);
        return true;
    }
    Log::Error("{} is damaged; the next start fetches it again", FileOf(bundleName));
    // Without its hash HasStored denies the bundle, and TakeManifest lists it as changed.
    WriteHashInfo(bundleName, {});
    return false;
}

AssetBundleManager::Hashes& AssetBundleManager::StoredHashes() {
    // Read once and then kept. A file that is missing or can't be parsed gives an empty map, which
    // makes every bundle count as changed.
    if (!m_bundleHashes)
        m_bundleHashes =
            AssetBundleUtil::FromJSON<std::string>(Files::ReadPrivate(HashFile).value_or("{}")).value_or(Hashes());
    return *m_bundleHashes;
}

bool AssetBundleManager::HasStored(const std::string& bundleName, const std::string& hash) {
    const auto stored = StoredHashes().find(bundleName);
    // Both the hash and the file have to be there. The file's own bytes aren't hashed again here.
    return stored != StoredHashes().end() && stored->second == hash && Files::HasPrivate(FileOf(bundleName));
}

bool AssetBundleManager::WriteHashInfo(const std::string& bundleName, const std::string& hash) {
    // Changes a copy, which replaces the map in memory only once the file is written, so both keep
    // saying the same.
    Hashes hashes = StoredHashes();
    hashes[bundleName] = hash;
    // An empty hash means that the entry is to go.
    if (hash.empty()) hashes.erase(bundleName);
    // Spares the write when nothing changes, as when the hash of a bundle that never had one is
    // removed.
    if (hashes == StoredHashes()) return true;
    if (!Files::WritePrivate(HashFile, AssetBundleUtil::ToJSON(hashes))) return false;
    m_bundleHashes = std::move(hashes);
    return true;
}

bool AssetBundleManager::CheckAssetInBundle(std::string_view bundleName, std::string_view assetName) {
    if (bundleName.empty() || assetName.empty()) return false;
    // Opens the bundle if need be; one that can't be found is logged as an error and gives false.
    const Bundle bundle = Find(bundleName);
    return bundle && bundle->Find(assetName);
}

// All resources of a bundle lie in one folder.
std::string AssetBundleManager::PathOf(std::string_view bundleName, std::string_view assetName) {
    const Bundle bundle = Find(bundleName);
    if (!bundle || bundle->Assets().empty()) return {};
    const std::string& first = bundle->Assets().front().name;
    // Takes the folder from the first resource: with "UI/#Common/Icon" in front, "Panel" becomes
    // "UI/#Common/Panel". Whether the bundle has such a resource isn't checked.
    return first.substr(0, first.rfind('/') + 1).append(assetName);
}

// Resources that differ only in their kind share a name, which is listed once, in the order of the
// bundle.
std::vector<std::string> AssetBundleManager::PathsOf(std::string_view bundleName) {
    std::vector<std::string> paths;
    if (const Bundle bundle = Find(bundleName))
        for (const AssetBundle::Asset& asset : bundle->Assets())
            if (std::ranges::find(paths, asset.name) == paths.end()) paths.push_back(asset.name);
    return paths;
}
