/*
 * Fills the braces in a line with noted texts or with sums of the amounts in them. Fill works from
 * left to right and hands what stands between two braces to Answer, which reads amounts through
 * AmountIn. The first question without an answer ends the filling, and what was filled before it
 * stays in the line.
 */
#include "engine/play/play_notes.h"

#include <cmath>

#include <fmt/core.h>

#include "engine/words.h"

std::optional<double> AmountIn(std::string_view text) {
    const auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
    const auto begin = std::ranges::find_if(text, isDigit);
    std::string digits;
    auto end = begin;
    for (; end != text.end() && (isDigit(*end) || *end == '.' || *end == ','); ++end)
        if (*end != ',') digits += *end;
    double amount = 0;
    if (!ReadNumber(digits, amount)) return std::nullopt;
    // The letter is a power of a thousand, A the first: "2.1B" becomes 2.1 * 1000^2 = 2100000.
    if (end != text.end() && *end >= 'A' && *end <= 'Z') amount *= std::pow(1000, *end - 'A' + 1);
    return amount;
}

bool PlayNotes::Fill(std::string& line, std::string& mistake) const {
    for (size_t begin = 0; (begin = line.find('{', begin)) != line.npos;) {
        const size_t end = line.find('}', begin);
        const std::string question = line.substr(begin + 1, end == line.npos ? end : end - begin - 1);
        const std::optional<std::string> answer = end == line.npos ? std::nullopt : Answer(question);
        if (!answer) {
            mistake = question;
            return false;
        }
        line.replace(begin, end - begin + 1, *answer);
        // Goes on behind the answer, so that a brace within a noted text isn't taken for another
        // question.
        begin += answer->size();
    }
    return true;
}

std::optional<std::string> PlayNotes::Answer(std::string_view question) const {
    // A bare name gives its text unchanged, so a note without any number can be used too.
    if (const auto whole = m_texts.find(question); whole != m_texts.end()) return whole->second;
    double sum = 0, sign = 1;
    for (const Word& word : SplitWords(question)) {
        if (word.text == "+" || word.text == "-") {
            // The sign holds until the next one. With stones noted as "1,030", "stones - 10" adds
            // 1030, then -10, and gives "1020".
            sign = word.text == "+" ? 1 : -1;
            continue;
        }
        const auto note = m_texts.find(word.text);
        const std::optional<double> amount = AmountIn(note != m_texts.end() ? note->second : word.text);
        if (!amount) return std::nullopt;
        sum += sign * *amount;
    }
    return fmt::format("{:.0f}", sum);
}
