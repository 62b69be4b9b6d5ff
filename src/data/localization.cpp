/*
 * Keeps the game's language and gives out texts, kit codes and number formats for it. One table
 * ties the game's languages to the device's names, locale prefixes and thousands marks, and the
 * conversions between them search it by one column. Init reads the device first and the stored
 * choice second; SetLanguageType then passes the result on to the fonts and the preferences. Until
 * Init has run, the language is Korean.
 */
#include "data/localization.h"

#include <cstdlib>

#include "common/game_util.h"
#include "common/tables/general_rows.h"
#include "engine/interface/fonts.h"
#include "engine/log.h"
#include "engine/preferences.h"

namespace {
struct LanguageInfo {
    Language language;
    SystemLanguage system;
    std::string_view kitCode;
    std::string_view locale;  // how the device's locale begins
    std::string_view thousands = ",";
};
// The order counts, since the first match wins: zh_TW and zh_HK must stand before the bare zh,
// which would catch them too. English must stay first, as InfoOf falls back on row 0.
constexpr LanguageInfo Languages[] = {
    {Language::ENG, SystemLanguage::English, "en", "en"},
    {Language::KOR, SystemLanguage::Korean, "ko", "ko"},
    {Language::JPN, SystemLanguage::Japanese, "ja", "ja"},
    {Language::CHT, SystemLanguage::ChineseTraditional, "zh-hant", "zh_TW"},
    {Language::CHT, SystemLanguage::ChineseTraditional, "zh-hant", "zh_HK"},
    {Language::CHS, SystemLanguage::ChineseSimplified, "zh-hans", "zh"},
    {Language::GER, SystemLanguage::German, "de", "de", "."},
    {Language::FRE, SystemLanguage::French, "fr", "fr", "\u00a0"},
    {Language::SPN, SystemLanguage::Spanish, "es", "es", "."},
    {Language::POR, SystemLanguage::Portuguese, "pt", "pt", "."},
    {Language::RUS, SystemLanguage::Russian, "ru", "ru", "\u00a0"},
    {Language::IND, SystemLanguage::Indonesian, "id", "id", "."},
    {Language::ITL, SystemLanguage::Italian, "it", "it", "."},
    {Language::THA, SystemLanguage::Thai, "th", "th"},
    {Language::VTN, SystemLanguage::Vietnamese, "vi", "vi", "."},
};

// English for what the game doesn't speak.
template<class T> const LanguageInfo& InfoOf(T LanguageInfo::*member, T value) {
    for (const LanguageInfo& each : Languages)
        if (each.*member == value) return each;
    return Languages[0];
}

SystemLanguage DeviceLanguage() {
    // The first variable that isn't empty decides alone. With LC_ALL=C and LANG=ko_KR the answer
    // is Unknown, which InfoOf later turns into English; LANG isn't asked.
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(variable);
        if (!value || !*value) continue;
        for (const LanguageInfo& each : Languages)
            if (std::string_view(value).starts_with(each.locale)) return each.system;
        return SystemLanguage::Unknown;
    }
    return SystemLanguage::English;
}
}  // namespace

std::string Text(int32_t id) { return Localization::GetText<DSStringtable>(id, "Text_"); }

std::string GameUtil::InThousands(int64_t number) {
    const std::string_view mark = InfoOf(&LanguageInfo::language, Localization::LanguageType()).thousands;
    std::string text = std::to_string(number);
    const size_t first = number < 0 ? 1 : 0;
    // Goes from the right, so that marks already set don't shift the places still to come. For
    // -1234567 the text has 8 characters and first is 1: marks go in at 5 and at 2, then 2 > 4
    // fails, which leaves -1,234,567. The sign is never followed by a mark.
    for (size_t at = text.size(); at > first + 3;) text.insert(at -= 3, mark);
    return text;
}

void Localization::Init() {
    s_systemLanguage = DeviceLanguage();
    Preferences::SetInt("SystemLanguage", static_cast<int>(s_systemLanguage));
    const Language fallback = InfoOf(&LanguageInfo::system, s_systemLanguage).language;
    const int chosen = Preferences::GetInt("LanguageType", static_cast<int>(fallback));
    // The stored number may be none of this game's languages; the device's language is taken then,
    // and SetLanguageType stores it in its place.
    const bool isLanguage = chosen > static_cast<int>(Language::None) && chosen < static_cast<int>(Language::Count);
    SetLanguageType(isLanguage ? static_cast<Language>(chosen) : fallback);
}

void Localization::SetLanguageType(Language language) {
    // Must come before the fonts are told, since KITLanguageType reads s_language.
    s_language = language;
    Fonts::SetLanguage(std::string(KITLanguageType()));  // whose words and letters the texts are
    Preferences::SetInt("LanguageType", static_cast<int>(language));
}

void Localization::SetLanguage(SystemLanguage language) {
    SetLanguageType(InfoOf(&LanguageInfo::system, language).language);
}

SystemLanguage Localization::ConvertSystemLanguageType() { return InfoOf(&LanguageInfo::language, s_language).system; }
std::string_view Localization::KITLanguageType() { return GetFont(s_language); }
std::string_view Localization::GetFont(Language language) { return InfoOf(&LanguageInfo::language, language).kitCode; }
std::string_view Localization::GetFont(SystemLanguage language) {
    return InfoOf(&LanguageInfo::system, language).kitCode;
}

SystemLanguage Localization::ParseSystemLanguage(std::string_view name) {
    // A name that the enum doesn't have gives Unknown, and SetLanguage makes English of that.
    const std::optional<int64_t> value = TypeOf<SystemLanguage>().EnumValue(name);
    return value ? static_cast<SystemLanguage>(*value) : SystemLanguage::Unknown;
}

const std::string& Localization::In(Language language, const Type& type, const void* row, std::string_view columns) {
    static const std::string none;
    const Field* field = row ? type.Find(columns) : nullptr;
    // The cast below rests on this check: a column of another type would be read as a
    // LocalizedText otherwise.
    if (!field || &field->type() != &TypeOf<LocalizedText>()) return none;
    return static_cast<const LocalizedText*>(field->In(row))->In(language);
}

std::string Localization::GetText(const std::map<std::string, std::string>& message) {
    const std::string language = GameUtil::ToLower(TypeOf<Language>().EnumName(static_cast<int64_t>(s_language)));
    // From the best match to the worst. If the game is in Korean and the message holds only "fre"
    // and "ger", none of these is found, and the first in the map's order, "fre", is given.
    for (const std::string& key : {language, std::string("default"), std::string("0"), std::string("eng")})
        if (const auto found = message.find(key); found != message.end()) return found->second;
    return message.empty() ? std::string() : message.begin()->second;
}

std::string Localization::NotFound(std::string_view table, std::string_view id) {
    return "table not found : " + std::string(table) + " key " + std::string(id);
}
void Localization::LogNotFound(std::string_view table, std::string_view id) { Log::Error("{}", NotFound(table, id)); }
