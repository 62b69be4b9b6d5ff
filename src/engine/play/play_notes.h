#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

// The first number of a text, as counters show it: "1,030", or shortened, "65.0A" for 65 thousands, "2.1B" for
// millions.
std::optional<double> AmountIn(std::string_view text);

// What a play has noted of texts on the screen. In its later lines {pay} stands for such a text, and {stones - 10} or
// {stones + price} for what that makes.
class PlayNotes {
public:
    void Keep(const std::string& name, std::string text) { m_texts[name] = std::move(text); }
    // The line with all that filled in, or what of it can't be.
    bool Fill(std::string& line, std::string& mistake) const;

private:
    std::optional<std::string> Answer(std::string_view question) const;

    std::map<std::string, std::string, std::less<>> m_texts;
};
