/*
 * Picks the string of one language out of a LocalizedText through a table of member pointers
 * indexed by the Language value.
 */
#include "common/tables/localized_text.h"

const std::string& LocalizedText::In(Language language) const {
    // By value of Language, whose order is not that of the columns.
    static constexpr std::string LocalizedText::* Columns[] = {
        nullptr,
        &LocalizedText::Kor,
        &LocalizedText::Jpn,
        &LocalizedText::Eng,
        &LocalizedText::Chs,
        &LocalizedText::Cht,
        &LocalizedText::Ger,
        &LocalizedText::Fre,
        &LocalizedText::Spn,
        &LocalizedText::Por,
        &LocalizedText::Rus,
        &LocalizedText::Ind,
        &LocalizedText::Itl,
        &LocalizedText::Tha,
        &LocalizedText::Vtn,
    };
    // Static, so that the reference returned for None, Count or a number out of range outlives the
    // call.
    static const std::string none;
    return language > Language::None && language < Language::Count ? this->*Columns[static_cast<int>(language)] : none;
}
