/*
 * Puts the user id and further values into a path's numbered places.
 */
#include "common/wire/web_request.h"

std::string WebRequest::FillPath(std::string_view path, const std::string& userID,
                                 std::span<const std::string> values) {
    std::string filled;
    for (size_t i = 0; i < path.size(); ++i) {
        if (path[i] != '{') {
            filled += path[i];
            continue;
        }
        // {0} is the user id, so {2} reads values[1].
        const size_t which = path[i + 1] - '0';
        filled += which == 0 ? userID : values[which - 1];
        i += 2;
    }
    return filled;
}
