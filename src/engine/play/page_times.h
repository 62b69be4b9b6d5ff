#pragma once

#include <string>
#include <vector>

#include "engine/play/play_result.h"

// When the game has explained something to the player, page by page, and how long it left them alone in between.
class PageTimes {
public:
    // In each frame: the page that is open now, by any name that only this one has. Mostly there is none.
    void See(const std::string& page);
    // Says when each one came. Fails when one followed another sooner than that.
    PlayResult ExpectApart(double seconds) const;

private:
    struct Page {
        std::string name;
        double opened = 0, closed = 0;
    };
    std::vector<Page> m_pages;
    bool m_isOpen = false;
};
