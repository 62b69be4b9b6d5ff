#pragma once

#include <string>
#include <string_view>
#include <vector>

// One word of a line in a readable file: words are parted by spaces, and "two words" are one. In quotes, \" and \\
// stand for the signs themselves and \n for a new line. A word that begins with # starts a comment.
struct Word {
    std::string text;
    bool quoted = false;
    size_t begin = 0;  // where it stands in the line
};
std::vector<Word> SplitWords(std::string_view line);
// The word as it stands in such a line.
std::string QuoteWord(std::string_view text);

// The whole text as a number, or none.
template<class T> bool ReadNumber(std::string_view text, T& number);
extern template bool ReadNumber(std::string_view, int&);
extern template bool ReadNumber(std::string_view, int64_t&);
extern template bool ReadNumber(std::string_view, uint64_t&);
extern template bool ReadNumber(std::string_view, float&);
extern template bool ReadNumber(std::string_view, double&);
