/*
 * Looks settings up by name and parses their text on each call, so nothing is cached here; the row
 * type picks the table, that of the game or that of the live events.
 */
#include "common/tables/game_setting.h"

#include <charconv>

#include "common/tables/game_define.h"
#include "common/tables/general_rows.h"
#include "common/tables/table_data_manager.h"
#include "engine/log.h"

namespace {
template<class Row, class T> T Read(std::string_view name) {
    const Row* setting = TableDataManager::GetData<Row>(name);
    if (!setting) return {};
    const std::string& text = setting->Value;
    T value{};
    // Compares where parsing stopped with the end of the text: "3.5" read as a whole number is
    // logged and still gives 3.
    if (std::from_chars(text.data(), text.data() + text.size(), value).ptr != text.data() + text.size())
        Log::Error("the setting {} is \"{}\", which is not a number for it", name, text);
    return value;
}
}  // namespace

int32_t GameSetting::Int(std::string_view name) { return Read<DSGamesetting, int32_t>(name); }
float GameSetting::Float(std::string_view name) { return Read<DSGamesetting, float>(name); }
int32_t GameSetting::EventInt(std::string_view name) { return Read<DSGameevent_Setting, int32_t>(name); }

BigInt GameSetting::Amount(std::string_view name) {
    // BigInt parses its own text, so this goes round Read; a missing row gives a default BigInt.
    const DSGamesetting* setting = TableDataManager::GetData<DSGamesetting>(name);
    return setting ? BigInt::FromText(setting->Value) : BigInt();
}

int32_t GameDefine::AdvertisementPassItemID() { return GameSetting::Int("AdvertisementPassItemID"); }
