#pragma once

#include <map>
#include <string>
#include <string_view>

#include "common/tables/localized_text.h"
#include "common/tables/table_data_manager.h"

// What devices call their languages; the numbers lie in the device's preferences.
enum class SystemLanguage : int32_t {
    English = 10,
    French = 14,
    German = 15,
    Indonesian = 20,
    Italian = 21,
    Japanese = 22,
    Korean = 23,
    Portuguese = 28,
    Russian = 30,
    Spanish = 34,
    Thai = 36,
    Vietnamese = 39,
    ChineseSimplified = 40,
    ChineseTraditional = 41,
    Unknown = 42,
};

// A text of the screens in the player's language:  label->SetText(Text(Words::OneMoment));
std::string Text(int32_t id);

namespace GameUtil {
// A number in full, as the player's language writes it: 1,500 or 1.500.
std::string InThousands(int64_t number);
}  // namespace GameUtil

// The language of the game, and every text in it.
//     Localization::GetText<DSWhale_Quest>(id, "Title_")
//     Localization::GetText(facility.Title_)
class Localization {
public:
    // At the start: the language that the player chose, or else the device's.
    static void Init();

    static Language LanguageType() { return s_language; }
    static void SetLanguageType(Language language);
    static SystemLanguage SystemLanguageType() { return s_systemLanguage; }
    // The player's choice, by the device's name for it (a key of the table Languege). Every text follows once the
    // screens are built anew.
    static void SetLanguage(SystemLanguage language);
    static SystemLanguage ConvertSystemLanguageType();                 // the device's name for the game's language
    static SystemLanguage ParseSystemLanguage(std::string_view name);  // a key of the table Languege
    static std::string_view KITLanguageType();                         // the platform kit's code for it: "pt"

    // For a label whose text is in that language and not in the game's:
    //     name->SetLanguage(Localization::GetFont(Language::THA));
    static std::string_view GetFont(Language language);
    static std::string_view GetFont(SystemLanguage language);

    static const std::string& GetText(const LocalizedText& text) { return text.In(s_language); }

    // The text of a family of columns ("Title_") of a row; empty for no row or no such column.
    template<class T> static const std::string& GetText(const T* row, std::string_view columns) {
        return In(s_language, TypeOf<T>(), row, columns);
    }
    // The same by key. A row that is missing says so in place of the text.
    template<class T> static std::string GetText(int32_t id, std::string_view columns) {
        const T* row = RowOf<T>(id);
        return row ? GetText(row, columns) : NotFound(TypeName<T>(), std::to_string(id));
    }
    // In another language than the game's. A row that is missing is logged and gives the empty text.
    template<class T> static std::string GetText(Language language, int32_t id, std::string_view columns) {
        if (const T* row = RowOf<T>(id)) return In(language, TypeOf<T>(), row, columns);
        LogNotFound(TypeName<T>(), std::to_string(id));
        return {};
    }
    template<class T> static std::string GetText(Language language, std::string_view id, std::string_view columns) {
        if (const T* row = RowOf<T>(id)) return In(language, TypeOf<T>(), row, columns);
        LogNotFound(TypeName<T>(), id);
        return {};
    }
    // Out of a message of the server in several languages ("kor", "eng"), its "default", or what there is.
    static std::string GetText(const std::map<std::string, std::string>& message);

private:
    static const std::string& In(Language language, const Type& type, const void* row, std::string_view columns);
    static std::string NotFound(std::string_view table, std::string_view id);
    static void LogNotFound(std::string_view table, std::string_view id);

    static inline Language s_language = Language::KOR;
    static inline SystemLanguage s_systemLanguage = SystemLanguage::Korean;
};
