/*
 * Registers a loader that parses the bytes of a .json file into a UISFXList, and finds a sound's
 * path by its number.
 */
#include "core/ui_sfx_list.h"

#include "engine/json.h"
#include "engine/resources.h"

[[maybe_unused]] static const bool loads = Resources::AddLoader<UISFXList>({".json"}, [](Resources::File& file) {
    auto list = std::make_unique<UISFXList>();
    std::string mistake;
    if (!ReadJson(file.bytes, *list, &mistake)) throw std::runtime_error(mistake);
    return list;
});

const std::string& UISFXList::GetPath(int32_t id) const {
    // Static, since the caller gets a reference to it.
    static const std::string none;
    for (const SoundInfo& sound : m_sfxList)
        if (sound.m_id == id) return sound.m_path;
    return none;
}
