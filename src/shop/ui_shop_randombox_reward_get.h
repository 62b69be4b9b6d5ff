#pragma once

#include "common/wire/server_parameter.h"
#include "ui/ui_base.h"

struct DSProducts_Randombox;

// The opening of a box: it trembles and bursts, and what was in it comes out tap by tap.
class UIShopRandomboxRewardGet : public UIBase {
public:
    struct UIArgument : Argument {
        // The i-th of the first says how many of the i-th given item the player had before.
        std::vector<ServerParameter::Item> m_previous, m_given;
        const DSProducts_Randombox* m_randombox = nullptr;
        std::function<void()> m_callback;  // when the player closes it
    };
};
