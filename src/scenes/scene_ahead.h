#pragma once

#include <deque>
#include <string>
#include <vector>

#include "engine/component.h"
#include "engine/reflect.h"

// Gets templates ready while the player looks at this scene: what they show and sound like is read on other threads,
// and a few of them are put together in each frame. So the next scene needn't stand still to begin.
class SceneAhead : public Component {
public:
    void OnStart() override;
    Routine Prepare();

    FIELDS(m_templates)

private:
    struct Thing {
        Routine (*read)(std::string path);
        std::string path;
    };
    struct Things {
        std::deque<Thing> toRead;
        std::vector<std::string> templates;  // each behind those that it uses
    };
    class Search;

    Routine Read();

    std::vector<std::string> m_templates;
    Things m_ahead;
    int m_readers = 0;
};
