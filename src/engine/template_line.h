#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

// One object of a template or style as it was written, with the lines below it. See text_template.h for the grammar.
struct TemplateLine {
    // A bare word, key=value, or key=>path: "this key means that one, further down".
    struct Item {
        enum class Kind : uint8_t { Word, Value, Alias };
        Kind kind = Kind::Word;
        std::string key = {};
        std::string value = {};
        int line = 0;
    };

    std::string name = {};
    std::vector<Item> items = {};
    std::vector<TemplateLine> children = {};
    std::shared_ptr<const std::string> file;
    int line = 0;

    // Mistakes are logged with their file and line; the rest of the text still counts.
    static std::vector<TemplateLine> ParseAll(std::string_view text, std::string file);

    // Logs what is wrong on a line of this object, and what was expected there.
    void Mistake(int onLine, std::string_view text) const;
};
