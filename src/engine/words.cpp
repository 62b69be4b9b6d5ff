/*
 * Takes lines of text apart into words, writes single words back in quoted form, and reads
 * numbers. SplitWords moves one position through the line, and QuoteWord adds the escapes that
 * SplitWords undoes, so a quoted word comes back unchanged. ReadNumber stands apart, and its
 * template is instantiated here for the number types on offer.
 */
#include "engine/words.h"

#include <charconv>

std::vector<Word> SplitWords(std::string_view line) {
    std::vector<Word> words;
    size_t at = 0;
    while (true) {
        while (at < line.size() && (line[at] == ' ' || line[at] == '\t' || line[at] == '\r')) ++at;
        if (at == line.size() || line[at] == '#') return words;
        Word& word = words.emplace_back();
        word.begin = at;
        if (line[at] != '"') {
            const size_t end = std::min(line.find_first_of(" \t\r", at), line.size());
            word.text = line.substr(at, end - at);
            at = end;
            continue;
        }
        word.quoted = true;
        for (++at; at < line.size() && line[at] != '"'; ++at) {
            const bool escaped = line[at] == '\\' && at + 1 < line.size();
            if (escaped) ++at;
            word.text += escaped && line[at] == 'n' ? '\n' : line[at];
        }
        // Without a closing quote the word has taken the rest of the line, and there is nothing to
        // step over.
        if (at < line.size()) ++at;
    }
}

std::string QuoteWord(std::string_view text) {
    std::string quoted = "\"";
    for (const char letter : text) {
        if (letter == '"' || letter == '\\') quoted += '\\';
        quoted += letter == '\n' ? "\\n" : std::string(1, letter);
    }
    return quoted + '"';
}

// from_chars accepts no leading plus, so one is removed first. On failure number keeps its old
// value: "12px" fails because "px" is left over.
template<class T> bool ReadNumber(std::string_view text, T& number) {
    if (text.starts_with('+')) text.remove_prefix(1);
    const char* const end = text.data() + text.size();
    T read{};
    const auto [rest, error] = std::from_chars(text.data(), end, read);
    if (error != std::errc() || rest != end) return false;
    number = read;
    return true;
}
template bool ReadNumber(std::string_view, int&);
template bool ReadNumber(std::string_view, int64_t&);
template bool ReadNumber(std::string_view, uint64_t&);
template bool ReadNumber(std::string_view, float&);
template bool ReadNumber(std::string_view, double&);
