#pragma once

#include <map>
#include <string>

#include "common/date_time.h"
#include "engine/reflect.h"

// The file that the game fetches before anything else: where its server is, whether that is being repaired, and which
// versions of the game may still play. Unless said otherwise, the keys are markets.
struct ServiceMaintenanceConfig {
    static constexpr const char* Path = "/korvessa/qa.json";
    static constexpr const char* Market = "GooglePlay";

    using Texts = std::map<std::string, std::string>;
    struct Maintain {
        DateTime start_dt, end_dt;
        Texts message;  // by language
        FIELDS(start_dt, end_dt, message)
    };

    Maintain MaintainInfo;
    // Versions are told apart by their last part, the patch.
    Texts Valid_App_Versions;  // the oldest patch that may play
    Texts Last_App_Versions;   // the latest
    Texts StoreDeepLinks;
    std::map<std::string, Texts> GameDNSList, CDNList;  // by market, then by patch; "0" is for all others
    bool bSandBox = false;
    FIELDS(MaintainInfo, Valid_App_Versions, Last_App_Versions, StoreDeepLinks, GameDNSList, CDNList, bSandBox)
};
