#pragma once

#include <string>
#include <vector>

#include "common/date_time.h"
#include "common/wire/health_operations.h"
#include "server/database.h"

// What the publisher tells everybody who plays. A notice goes out for a week; each game shows it once.
class PublicNotices {
public:
    explicit PublicNotices(Database& database);

    // In one text for all, or as a JSON object of languages: {"eng": "…", "kor": "…"}.
    void Publish(const std::string& text, DateTime now);
    std::vector<WebResponse::PublicNotice> At(DateTime now);

private:
    Database& m_database;
};
