#pragma once

#include "common/date_time.h"
#include "common/wire/server_parameter.h"

// The counter whose offers the server draws anew each day.
class RotationShop {
public:
    struct RotationData {
        DateTime m_lastRotationTime;
        std::vector<ServerParameter::RotationShopProduct> m_display;  // one for each place
    };
    static RotationData Data;
    static bool IsKnown;  // the server has named them since the sign-in

    static void Load();
    static void Save();
    static void Load(DateTime lastRotationTime, std::vector<ServerParameter::RotationShopProduct> display);
    // Whether the offers are to be fetched anew. Those of the save file always are: the reply to the last redraw may
    // have got lost, and the player would pay for one thing and get another.
    static bool Expired();

private:
    struct LocalPrefs {
        uint64_t m_lastRotationTime = 0;
        std::vector<ServerParameter::RotationShopProduct> m_display;
        FIELDS(m_lastRotationTime, m_display)
    };
};
