#include "trial.h"

#include <cstdio>
#include <cstdlib>

std::string Luck::Damage(std::string bytes) {
    static constexpr std::string_view strange[] = {
        "0",  "-1", "99999999999999999999999999", "1e999", "null", "true", "\"\"", "[]", "{}", "[[[[[[[[", "\xff\xfe",
        "\\", "\"", "-9223372036854775808"};
    for (int i = Between(1, 4); i > 0; --i) {
        const size_t at = Below(bytes.size() + 1), length = Below(std::min<size_t>(bytes.size() - at, 40) + 1);
        switch (Below(8)) {
        case 0:
        case 1:
            if (at < bytes.size()) bytes[at] = char(bytes[at] ^ (1 << Below(8)));
            break;
        case 2:
            bytes.erase(at, length);
            break;
        case 3:
            bytes.insert(at, bytes.substr(Below(bytes.size() + 1), length));
            break;
        case 4:
            bytes.resize(at);
            break;  // the disk was full, or the line broke
        case 5:
            bytes.replace(at, length, std::string(length, '\0'));
            break;
        default: {  // a value of a text format becomes another
            const size_t begin = bytes.find_first_of("0123456789\"[{", at);
            if (begin == std::string::npos) break;
            const size_t end = std::min(bytes.find_first_of(",}]", begin), bytes.size());
            bytes.replace(begin, end - begin, OneOf(strange));
        }
        }
    }
    return bytes;
}

void Trials::Count(std::string_view what, int times) {
    std::printf("count %d %.*s\n", times, int(what.size()), what.data());
}

Trials::Seeds Trials::SeedsOfThisRun() {
    Seeds seeds;
    if (const char* asked = std::getenv("TRIAL_SEEDS")) std::sscanf(asked, "%lu %lu", &seeds.first, &seeds.end);
    return seeds;
}
