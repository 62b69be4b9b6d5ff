/*
 * Spoils a string in ways that follow from the seed, prints the figures of the trials, and reads
 * from the environment which seeds to run.
 */
#include "trial.h"

#include <cstdio>
#include <cstdlib>
#include <iterator>
#include <sstream>
#include <vector>

std::string Luck::Damage(std::string bytes) {
    static const std::vector<std::string> strange = [] {
        // Read word by word, split at white space, so no entry holds a space.
        std::istringstream words(
            R"(0 -1 2147483647 -2147483648 100000000 99999999999999999999999999 1e999 null true "" [] {}
                                    [[[[[[[[ " \ "1e99999999" "9999999999999999999999999999999999999999999999")");
        return std::vector<std::string>{std::istream_iterator<std::string>(words), {}};
    }();
    for (int i = Between(1, 4); i > 0; --i) {
        // Neither reaches past the end: of 100 bytes, a start at 90 leaves a length of 0 to 10. An
        // empty string gives 0 for both.
        const size_t at = Below(bytes.size() + 1), length = Below(std::min<size_t>(bytes.size() - at, 40) + 1);
        // Five of the eleven numbers have a case of their own; the other six go to default.
        switch (Below(11)) {
        case 0:
            if (at < bytes.size()) bytes[at] = char(bytes[at] ^ (1 << Below(8)));
            break;
        case 1:
            bytes.erase(at, length);
            break;
        case 2:
            bytes.insert(at, bytes.substr(Below(bytes.size() + 1), length));
            break;
        case 3:
            bytes.resize(at);  // the disk was full, or the line broke
            break;
        case 4:
            bytes.replace(at, length, std::string(length, '\0'));
            break;
        default: {  // a value of a text format becomes another
            const size_t colon = bytes.find(':', at);
            if (colon == std::string::npos) break;
            // Without a closing sign the search gives npos, the largest number, and min makes it
            // the end of the string.
            const size_t begin = colon + 1, end = std::min(bytes.find_first_of(",}]", begin), bytes.size());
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
    // What can't be read keeps its default. "5 8" runs the seeds 5, 6 and 7.
    if (const char* asked = std::getenv("TRIAL_SEEDS")) std::sscanf(asked, "%lu %lu", &seeds.first, &seeds.end);
    return seeds;
}
