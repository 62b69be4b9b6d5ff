#include "server/notices.h"

#include <map>

#include "common/wire/health_operations.h"
#include "engine/json.h"

namespace {
constexpr int DaysOut = 7;
}

// The number of a notice is the second in which it was published, or the next one that is free. So it stays new to
// every game, even when the players have a new file.
PublicNotices::PublicNotices(Database& database) : m_database(database) {
    m_database.Run("create table if not exists notices (ridx integer primary key, messages text)");
}

void PublicNotices::Publish(const std::string& text, DateTime now) {
    std::map<std::string, std::string> messages;
    if (!ReadJson(text, messages)) messages = {{"default", text}};
    m_database.Run("insert into notices select max(?, ifnull(max(ridx), 0) + 1), ? from notices",
                   now.ToWholeUnixSeconds(), WriteJson(messages));
}

std::vector<WebResponse::PublicNotice> PublicNotices::At(DateTime now) {
    std::vector<WebResponse::PublicNotice> notices;
    for (const Database::Row& row : m_database.Run("select ridx, messages from notices where ridx > ? order by ridx",
                                                   now.AddDays(-DaysOut).ToWholeUnixSeconds()))
        notices.push_back({std::stoll(row[0]), row[1]});
    return notices;
}
