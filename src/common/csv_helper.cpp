/*
 * Loads a whole file, converts it to UTF-8 and cuts it into rows of cells once, in the
 * constructor; lookups then scan these rows from the top.
 */
#include "common/csv_helper.h"

#include <fstream>
#include <stdexcept>

#include <unicode/ucnv.h>

namespace {
std::string FromKoreanWindows(const std::string& bytes) {
    UErrorCode error = U_ZERO_ERROR;
    std::string text(bytes.size() * 2, '\0');  // a letter of two bytes has three in UTF-8
    const int32_t length = ucnv_convert("UTF-8", "windows-949", text.data(), static_cast<int32_t>(text.size()),
                                        bytes.data(), static_cast<int32_t>(bytes.size()), &error);
    // A result that fills the buffer exactly has no room for a closing zero, which ICU reports as
    // a warning and not as a failure.
    if (U_FAILURE(error)) throw std::runtime_error(u_errorName(error));
    text.resize(static_cast<size_t>(length));
    return text;
}

// Gives at least one part, even for empty text, so a row's front() exists. Neighbouring separators
// leave an empty part: "a,,b" has three.
std::vector<std::string> Split(std::string_view text, std::string_view separators) {
    std::vector<std::string> parts;
    while (true) {
        const size_t end = text.find_first_of(separators);
        parts.emplace_back(text.substr(0, end));
        if (end == text.npos) return parts;
        text.remove_prefix(end + 1);
    }
}
}  // namespace

GameUtil::CSVHelper::CSVHelper(const std::filesystem::path& path, std::string_view separator) {
    std::ifstream file(path, std::ios::binary);
    const std::string bytes(std::istreambuf_iterator<char>(file), {});
    if (!file.is_open() || file.bad()) throw std::runtime_error(path.string() + " can't be read");
    for (const std::string& line : Split(FromKoreanWindows(bytes), "\r\n"))
        if (!line.empty()) m_rows.push_back(Split(line, separator));
}

std::string GameUtil::CSVHelper::GetValue(std::string_view key, size_t index) const {
    // The first row that matches decides: if it's too short, later ones aren't tried.
    for (const auto& row : m_rows)
        if (row.front().starts_with(key)) return index < row.size() ? row[index] : std::string();
    return {};
}
