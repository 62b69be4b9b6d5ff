#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

#include "common/ordered_map.h"
#include "engine/json.h"

// A dictionary that JSON knows as two lists side by side.
template<class TKey, class TValue> struct SerializeDictionary {
    std::vector<TKey> keys;
    std::vector<TValue> values;
    FIELDS(keys, values)
};

// The save file of the player who is signed in: one section of JSON for each part of the state that remembers something
// by itself, and one of small values under free keys. The server's copy stays the truth; owners merge the two.
//
// Sections live in memory. Every few seconds, at the end of a frame, whoever has the player's state puts all of it into
// its sections, and what has changed is written; so nobody has to say that they changed something. What was paid and
// what it brought always reach the disk together. The file from before is kept, and steps in when the last one is
// damaged.
class UserPrefs {
public:
    // Opens the file of a player; what was pending for another one is written first.
    static void Init(const std::string& userKey);
    static bool IsInit() { return s_isInit; }
    // Whether there is a file of the player, but nothing of it can be read at this moment.
    static bool IsUnreadable(const std::string& userKey);
    static bool PutAside(const std::string& userKey);

    // Blanks around the key of a section don't count.
    template<class T> static void SavePref(std::string_view key, const T& record, int32_t version) {
        SaveSection(key, WriteJson(record), TypeName<T>(), version);
    }
    // The record of a section; a fresh T when there is none, when it is damaged, or of another version.
    template<class T> static T LoadPref(std::string_view key, int32_t version) {
        T record{};
        if (const std::string json = LoadSection(key, version); !json.empty() && !ReadJson(json, record)) record = T{};
        return record;
    }

    static bool HasKey(const std::string& key);  // of a section or a small value
    static void DeleteKey(const std::string& key);
    static void DeletePrefs();   // the whole file, with what was pending; closes it
    static void DeletePlayer();  // the same, and all else that the device keeps of them

    static int32_t GetInt(const std::string& key, int32_t defaultValue);
    static uint32_t GetUint(const std::string& key, uint32_t defaultValue);
    static float GetFloat(const std::string& key, float defaultValue);
    static bool GetBool(const std::string& key, bool defaultValue) { return GetInt(key, defaultValue) == 1; }
    static std::string GetString(const std::string& key);
    static void SetInt(const std::string& key, int32_t value) { SetString(key, std::to_string(value)); }
    static void SetUint(const std::string& key, uint32_t value) { SetString(key, std::to_string(value)); }
    static void SetFloat(const std::string& key, float value);
    static void SetBool(const std::string& key, bool value) { SetInt(key, value); }
    static void SetString(const std::string& key, std::string value);

    template<class T> struct ArrayWrapper {
        std::vector<T> m_array;
        FIELDS(m_array)
    };
    template<class T> static void SetArray(const std::string& key, std::vector<T> array) {
        SetString(key, WriteJson(ArrayWrapper<T>{std::move(array)}));
    }
    // Empty when there is none; a value that isn't a list of T is removed.
    template<class T> static std::vector<T> GetArray(const std::string& key) {
        ArrayWrapper<T> wrapper;
        std::string mistake;
        if (HasValue(key) && !ReadJson(GetString(key), wrapper, &mistake)) DropArray(key, TypeName<T>(), mistake);
        return std::move(wrapper.m_array);
    }

    // Puts the state of the player whose file is open into its sections. Set once they have signed in.
    static std::function<void()> Collect;
    static void SaveSoon();  // at the end of this frame, for what must not get lost
    static bool Save();      // now

    // Writes the sections, if one has changed. False when the disk refused: the next write tries again.
    static bool Flush();
    // What the file would hold; empty when none is open.
    static std::string GetUserPrefs();
    // A folder inside the player's own, made when it is missing. The tag is one plain folder name.
    static std::filesystem::path GetLocalPath(std::string_view tag);

private:
    struct Pref;  // one section as it stands in the file

    static void SaveSection(std::string_view key, std::string json, std::string_view type, int32_t version);
    static std::string LoadSection(std::string_view key, int32_t version);
    static bool HasValue(const std::string& key);
    static void DropArray(const std::string& key, std::string_view type, const std::string& mistake);
    static void LoadPrefs();
    static bool WriteMeanwhile();
    static void BeginWriting(bool meanwhile);
    static bool EndWriting();  // false when the disk refused
    static void TellOfFullDisk();
    static void WriteCommon();
    static void EndFrame();

    static inline bool s_isInit = false;
    static inline bool s_isPending = false;
    static inline bool s_isFileSound = false;              // the file on the disk is worth keeping beside the next one
    static inline float s_untilSave = 0;                   // seconds
    static inline float s_untilTold = 0;                   // seconds without a refusal, before another one is news
    static inline bool s_isCommonStale = false;            // the small values changed since their section was written
    static std::string s_localPath;                        // the player's folder
    static std::string s_dataPath;                         // their file; when it is empty, nothing is written
    static OrderedMap<std::string, Pref> s_prefs;          // the sections
    static OrderedMap<std::string, std::string> s_common;  // the small values
};
