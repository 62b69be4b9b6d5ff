#pragma once

#include "engine/resources.h"
#include "engine/text_template.h"

// A template in a screen's place, for the length of a test, whether there is another one or none.
class StandIn {
public:
    StandIn(std::string path, std::string_view text) : m_path(std::move(path)) {
        Resources::Add(m_path, Template::Parse(text, m_path));
    }
    ~StandIn() { Resources::Add<Template>(m_path, nullptr); }
    StandIn(const StandIn&) = delete;
    StandIn& operator=(const StandIn&) = delete;

private:
    const std::string m_path;
};
