#pragma once

#include <array>
#include <string>
#include <string_view>

#include "engine/reflect.h"

// The languages that the game speaks, numbered as the device's preferences keep them.
enum class Language : int32_t { None, KOR, JPN, ENG, CHS, CHT, GER, FRE, SPN, POR, RUS, IND, ITL, THA, VTN, Count };

// One text in all languages: the columns Title_Kor to Title_Vtn of a table are the member Title_ of its rows.
struct LocalizedText {
    std::string Kor, Eng, Jpn, Chs, Cht, Ger, Fre, Spn, Por, Rus, Ind, Itl, Tha, Vtn;
    FIELDS(Kor, Eng, Jpn, Chs, Cht, Ger, Fre, Spn, Por, Rus, Ind, Itl, Tha, Vtn)

    // The text in that language, empty for what isn't one. There is no falling back to another language.
    const std::string& In(Language language) const;
};
