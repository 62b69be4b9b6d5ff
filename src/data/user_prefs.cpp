/*
 * Keeps a player's saved state in memory as sections of JSON under keys, and writes them all as
 * one file. Init saves for the player before and then reads the new one's file through LoadPrefs,
 * with StandIn for a damaged or lost one. Changes merely mark s_isPending; every few seconds
 * EndFrame lets Collect gather the state and starts a write. BeginWriting takes a snapshot and
 * EndWriting fetches the outcome, with s_writing between them. Loose values live in s_common and
 * travel as one more section. While s_dataPath is empty, nothing is written.
 */
#include "data/user_prefs.h"

#include <charconv>
#include <future>

#include "common/letters.h"
#include "data/file_util.h"
#include "data/localization.h"
#include "engine/encoding.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/random.h"
#include "engine/time.h"
#include "engine/world.h"
#include "ui/game_notification_manager.h"

namespace {
constexpr std::string_view CommonKey = "common_prefs";
constexpr int32_t CommonVersion = 1;

constexpr const char* Before = ".before";  // ends the name of the save file that the last one replaced

// This and the two below are in seconds of unscaled time.
constexpr float SavesEvery = 5;
constexpr float Patience = 10;       // with a disk that refused
constexpr float ForgetsAfter = 600;  // that it has refused

// Valid from BeginWriting until EndWriting has fetched the result.
std::future<bool> s_writing;  // whether the disk took it
bool s_isUrgent = false;

constexpr int32_t CantBeSavedText = 20045, LastSaveLostText = 20046;

struct CommonPrefs {
    std::vector<std::string> m_keys, m_values;
    FIELDS(m_keys, m_values)
};

using SerializePrefsMap = SerializeDictionary<std::string, std::string>;

// A 32-bit sum over the UTF-16 units of a text, up to a zero unit. It finds accidents, not forgers.
int32_t StringHash(std::string_view text) {
    // The units take turns between the two sums, which are joined at the end. The result is stored
    // with each section, so another formula would make LoadSection drop all that was saved before.
    uint32_t sums[2] = {0x2B1F'57E9, 0x2B1F'57E9};
    size_t turn = 0;
    for (const char16_t unit : Encoding::ToUtf16(text.substr(0, text.find('\0')))) {
        uint32_t& sum = sums[turn++ % 2];
        // The product comes first, then the exclusive or; unsigned overflow simply wraps.
        sum = sum * 33 ^ unit;
    }
    return static_cast<int32_t>(sums[0] + sums[1] * 0x5D58'8B65u);
}

std::string RandomName() {
    static constexpr std::string_view Letters = "abcdefghijklmnopqrstuvwxyz0123456789";
    std::string name = "xxxxxxxx.xxx";
    for (char& c : name)
        if (c == 'x') c = Letters[Random::Between(0, static_cast<int>(Letters.size()))];
    return name;
}

std::optional<SerializePrefsMap> ReadSections(const std::string& bytes) {
    const auto text = FileUtil::Decompress(bytes);
    const auto json = text ? Encoding::FromBase64(*text) : std::nullopt;
    SerializePrefsMap map;
    // More values than keys is let through, since LoadPrefs pairs only as many as both lists have.
    if (!json || !ReadJson(*json, map) || map.values.size() < map.keys.size()) return std::nullopt;
    return map;
}

// The sections before the place where the text breaks off. Inside the JSON of the file a quote, a comma and a quote
// stand only between two of its texts.
SerializePrefsMap SalvageSections(std::string_view base64) {
    SerializePrefsMap map;
    // Four letters of base64 make three bytes, so an incomplete group at the end is cut off: of 10
    // letters 8 are used, for 6 bytes.
    const auto json = Encoding::FromBase64(base64.substr(0, base64.size() / 4 * 4));
    if (!json || ReadJson(*json, map)) return map;
    // The failed attempt may have filled a part of it.
    map = {};
    const size_t last = json->rfind("\",\"");
    // The last text may be incomplete, so it goes. Of a list that breaks off as ["x","y the part
    // up to x stays and is closed with a quote and brackets.
    if (last == json->npos || !ReadJson(json->substr(0, last) + "\"]}", map)) return {};
    return map;
}

std::string FileOf(const std::string& userKey) { return "player/" + userKey + "/player.dat"; }

std::optional<SerializePrefsMap> ReadBefore(const std::string& path) {
    const auto bytes = Files::ReadPrivate(path + Before);
    return bytes ? ReadSections(*bytes) : std::nullopt;
}

void Tell(int32_t textID) { GameNotificationManager::Toast(Text(textID)); }

// What the game goes on with when the save file is no good or has gone: the whole one from before, or else the sections
// that can be read of it. The file itself is kept aside, where it can still be looked at. None when the disk allows
// neither to read it nor to put it aside.
std::optional<SerializePrefsMap> StandIn(const std::string& path, const std::optional<std::string>& bytes) {
    auto map = ReadBefore(path);
    const bool isWhole = map.has_value(), isThere = Files::HasPrivate(path);
    // An empty map, not none: the player may be saved.
    if (!isWhole && !isThere) return SerializePrefsMap();  // of somebody new
    // The file could be read, but its contents made no sense.
    if (bytes) {
        if (!isWhole) map = SalvageSections(Encoding::Salvage(*bytes));
        Log::Error("The save file was damaged and put aside as {}; {}", Files::KeepAside(path),
                   isWhole ? "the one from before steps in"
                           : std::to_string(map->values.size()) + " of its sections could be read");
    } else if (isThere && !(isWhole && Files::PutAside(path))) {
        // The game goes on only if the one from before is whole and this file could be moved out
        // of the way. Otherwise LoadPrefs clears the path, so that no later save overwrites it.
        Log::Error("{} can't be read now: it is left alone, and nothing is saved until the next start", path);
        return std::nullopt;
    } else {
        // Either no file was there or it has just been put aside; in both cases the map from
        // before is whole.
        Log::Warning("{} is gone; the one from before steps in", path);
    }
    Tell(LastSaveLostText);
    return map;
}

template<class T> T ParseNumber(const std::string& key, const std::string* text, T defaultValue) {
    if (!text) return defaultValue;
    T number{};
    const char* end = text->data() + text->size();
    // The whole text must be a number that fits T. "12x" throws, and so does "3000000000" for
    // GetInt, though GetUint takes it.
    const auto [rest, error] = std::from_chars(text->data(), end, number);
    if (error != std::errc() || rest != end)
        throw std::invalid_argument("the saved value of " + key + " is no number: " + *text);
    return number;
}
}  // namespace

// One section as it lies in the file. m_json is itself JSON, kept as text, and m_hash must fit it,
// or LoadSection treats the section as absent.
struct UserPrefs::Pref {
    int32_t m_ver = 0;
    std::string m_type;
    std::string m_json;
    int32_t m_hash = 0;
    std::string m_chk;
    FIELDS(m_ver, m_type, m_json, m_hash, m_chk)
};

std::function<void()> UserPrefs::Collect;
std::string UserPrefs::s_localPath;
std::string UserPrefs::s_dataPath;
OrderedMap<std::string, UserPrefs::Pref> UserPrefs::s_prefs;
OrderedMap<std::string, std::string> UserPrefs::s_common;

bool UserPrefs::HasValue(const std::string& key) { return s_common.Contains(key); }

void UserPrefs::Init(const std::string& userKey) {
    // Static, so that the step is added once, however many players are signed in.
    [[maybe_unused]] static const bool isInFrame = (World::AddStep(World::Phase::EndOfFrame, &EndFrame), true);
    const bool isSaved = Save();  // for the player before
    // Only after the Save above, which still needs it to gather the state of the player before.
    Collect = {};
    const std::string folder = "player/" + userKey;
    if (!isSaved && folder == s_localPath) return;  // the disk refuses, and what is in memory is newer
    s_localPath = folder;
    s_dataPath = FileOf(userKey);
    s_isPending = false;
    s_untilSave = SavesEvery;
    s_prefs.clear();
    s_common.clear();
    LoadPrefs();

    // Needs the sections that LoadPrefs has just read.
    CommonPrefs common = LoadPref<CommonPrefs>(CommonKey, CommonVersion);
    for (size_t i = 0; i < std::min(common.m_keys.size(), common.m_values.size()); ++i)
        s_common.Set(common.m_keys[i], std::move(common.m_values[i]));
    // Without a common section, as for somebody new, one is written at once, and the player has a
    // file from the start.
    s_isCommonStale = !s_prefs.Contains(std::string(CommonKey));
    s_isPending |= s_isCommonStale;
    Flush();
    s_isInit = true;
}

bool UserPrefs::IsUnreadable(const std::string& userKey) {
    const std::string path = FileOf(userKey);
    // Damaged contents don't count, since LoadPrefs can salvage those; this is for a file whose
    // bytes can't be had and that has no whole predecessor.
    return Files::HasPrivate(path) && !Files::ReadPrivate(path) && !ReadBefore(path);
}

bool UserPrefs::PutAside(const std::string& userKey) { return Files::PutAside(FileOf(userKey)); }

void UserPrefs::LoadPrefs() {
    const auto bytes = Files::ReadPrivate(s_dataPath);
    auto map = bytes ? ReadSections(*bytes) : std::nullopt;
    // Only a whole file may become the one from before. BeginWriting looks at this, so that a
    // damaged one doesn't replace the last good copy.
    s_isFileSound = map.has_value();
    if (!map) {
        map = StandIn(s_dataPath, bytes);
        if (!map) return s_dataPath.clear();
        // What stands in is only in memory so far.
        s_isPending = true;
    }
    // A section that can't be parsed is left out, and the others are kept.
    for (size_t i = 0; i < std::min(map->keys.size(), map->values.size()); ++i)
        if (Pref pref; ReadJson(map->values[i], pref)) s_prefs.Set(map->keys[i], std::move(pref));
}

void UserPrefs::EndFrame() {
    s_untilSave -= Time::UnscaledDelta();
    s_untilTold -= Time::UnscaledDelta();
    if (s_untilSave > 0) return;
    s_untilSave = SavesEvery;
    if (Collect && !s_dataPath.empty()) Collect();
    // The urgency is used up here. An urgent save or one at the end of the game waits for the
    // disk; the others may run beside the frames.
    const bool mayTakeLong = !std::exchange(s_isUrgent, false) && !World::IsQuitting();
    // After a refusal the next attempt comes in 10 seconds instead of 5.
    if (!(mayTakeLong ? WriteMeanwhile() : Flush())) s_untilSave = Patience;
}

void UserPrefs::SaveSoon() {
    // The save itself happens in the next EndFrame, so several calls within a frame cost one
    // write.
    s_untilSave = 0;
    s_isUrgent = true;
}

bool UserPrefs::Save() {
    if (Collect && !s_dataPath.empty()) Collect();
    return Flush();
}

bool UserPrefs::Flush() {
    // Two writes must not work on the same file. If the one under way fails, this sets s_isPending
    // again, and the next line retries with the newest state.
    EndWriting();
    BeginWriting(false);
    // The write was deferred, so it runs in here, on the calling thread.
    return EndWriting();
}

// The game goes on, since a busy disk takes longer than a frame.
bool UserPrefs::WriteMeanwhile() {
    const bool isStillWriting =
        s_writing.valid() && s_writing.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
    // No refusal is known yet. Changes stay pending for a later turn.
    if (isStillWriting) return true;
    if (!EndWriting()) return false;
    BeginWriting(true);
    if (Time::IsVirtual() && s_writing.valid()) s_writing.wait();  // a play repeats exactly, also one that is killed
    return true;
}

void UserPrefs::BeginWriting(bool meanwhile) {
    if (!s_isPending || s_dataPath.empty()) return;
    // Everything is copied on the calling thread, so the writing one shares nothing with the game,
    // which may go on changing the sections.
    const auto write = [path = s_dataPath, bytes = GetUserPrefs(), before = s_isFileSound ? s_dataPath + Before : ""] {
        return FileUtil::WriteFile(path, bytes, false, before);
    };
    s_writing = std::async(meanwhile ? std::launch::async : std::launch::deferred, write);
    // Must follow GetUserPrefs, which can mark it again through WriteCommon. From here on it
    // stands for changes newer than the snapshot.
    s_isPending = false;
}

bool UserPrefs::EndWriting() {
    if (!s_writing.valid()) return true;
    const bool isWritten = s_writing.get();
    // Joined with what is there, since changes may have come in during the write. A failed one
    // leaves s_isFileSound as it was, because the old file is still in place.
    s_isPending |= !isWritten;
    s_isFileSound |= isWritten;
    if (!isWritten) TellOfFullDisk();
    return isWritten;
}

// Once, however long the disk stays full, and however often it just isn't.
void UserPrefs::TellOfFullDisk() {
    // Each refusal sets the time back to 600, and EndFrame counts it down. With a new attempt
    // every 10 seconds it can't reach 0 until the disk has taken the saves for ten minutes.
    if (std::exchange(s_untilTold, ForgetsAfter) <= 0) Tell(CantBeSavedText);
}

std::string UserPrefs::GetUserPrefs() {
    if (s_dataPath.empty()) return {};
    // Before the walk, because it puts the common section into s_prefs.
    if (s_isCommonStale) WriteCommon();
    SerializePrefsMap map;
    for (const auto& [key, pref] : s_prefs) {
        map.keys.push_back(key);
        map.values.push_back(WriteJson(pref));
    }
    // ReadSections undoes these steps in reverse: unzip, base64, JSON.
    return FileUtil::Compress(Encoding::ToBase64(WriteJson(map)));
}

void UserPrefs::SaveSection(std::string_view key, std::string json, std::string_view type, int32_t version) {
    key = Letters::Trimmed(key);
    const int32_t hash = StringHash(json);
    const Pref* before = s_prefs.Find(std::string(key));
    // An unchanged section marks nothing, so a game at rest doesn't write. The hash comes first,
    // as it is cheaper to compare than the text.
    if (before && before->m_hash == hash && before->m_ver == version && before->m_json == json) return;
    s_prefs.Set(std::string(key), {version, std::string(type), std::move(json), hash, RandomName()});
    s_isPending = true;
}

std::string UserPrefs::LoadSection(std::string_view key, int32_t version) {
    const Pref* pref = s_prefs.Find(std::string(Letters::Trimmed(key)));
    // Empty for a missing section as well as for one whose text no longer fits its hash.
    if (!pref || pref->m_hash != StringHash(pref->m_json)) return {};
    if (pref->m_ver == version) return pref->m_json;
    // Nothing is converted: whoever raises a version gives up what was saved under the old one.
    Log::Info("{} was saved as version {}, not {}: it starts anew", key, pref->m_ver, version);
    return {};
}

void UserPrefs::WriteCommon() {
    // Two lists side by side; Init pairs them again by index.
    CommonPrefs common;
    for (const auto& [key, value] : s_common) {
        common.m_keys.push_back(key);
        common.m_values.push_back(value);
    }
    SavePref(CommonKey, common, CommonVersion);
    s_isCommonStale = false;
}

void UserPrefs::DropArray(const std::string& key, std::string_view type, const std::string& mistake) {
    Log::Info("{} is no list of {}: {}", key, type, mistake);
    DeleteKey(key);
}

bool UserPrefs::HasKey(const std::string& key) { return s_prefs.Contains(key) || s_common.Contains(key); }

void UserPrefs::DeleteKey(const std::string& key) {
    // A section goes before a loose value of the same name, which then stays until a second call.
    if (s_prefs.Remove(key))
        s_isPending = true;
    else if (s_common.Remove(key))
        s_isPending = s_isCommonStale = true;
}

void UserPrefs::DeletePrefs() {
    // A write still under way would bring the file back after its removal.
    EndWriting();
    // So that the next player hears of a full disk at once.
    s_untilTold = 0;
    if (!s_dataPath.empty()) {
        Files::RemovePrivate(s_dataPath + Before);  // first, or it would step in if the power failed in between
        Files::RemovePrivate(s_dataPath);
    }
    Collect = {};
    // Ends all saving until the next Init.
    s_dataPath.clear();
    s_prefs.clear();
    s_common.clear();
    s_isPending = s_isCommonStale = false;
    s_isInit = false;
}

void UserPrefs::DeletePlayer() {
    DeletePrefs();
    // After DeletePrefs, which has waited for the writer that works in this folder.
    if (!s_localPath.empty()) Files::RemovePrivate(std::exchange(s_localPath, {}));
}

int32_t UserPrefs::GetInt(const std::string& key, int32_t defaultValue) {
    return ParseNumber(key, s_common.Find(key), defaultValue);
}
uint32_t UserPrefs::GetUint(const std::string& key, uint32_t defaultValue) {
    return ParseNumber(key, s_common.Find(key), defaultValue);
}
float UserPrefs::GetFloat(const std::string& key, float defaultValue) {
    return ParseNumber(key, s_common.Find(key), defaultValue);
}
std::string UserPrefs::GetString(const std::string& key) {
    const std::string* value = s_common.Find(key);
    return value ? *value : std::string();
}
void UserPrefs::SetFloat(const std::string& key, float value) { SetString(key, WriteNumbers({&value, 1})); }

void UserPrefs::SetString(const std::string& key, std::string value) {
    const std::string* there = s_common.Find(key);
    // Setting the same value again causes no write.
    if (there && *there == value) return;
    s_common.Set(key, std::move(value));
    s_isPending = s_isCommonStale = true;
}

std::filesystem::path UserPrefs::GetLocalPath(std::string_view tag) {
    // The tag must be relative, since an absolute path would replace all that stands before it.
    std::filesystem::path path = Files::Home() / s_localPath / tag;
    std::filesystem::create_directories(path);
    return path;
}
