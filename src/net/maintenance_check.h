#pragma once

#include "common/wire/service_maintenance_config.h"
#include "core/app_scheduler_unit.h"

struct HttpReply;

// The first thing that the title does: fetches the service configuration, which tells where the game server is, whether
// it is being repaired, and which versions of the game may still play.
class MaintenanceCheck : public AppSchedulerUnitBase {
public:
    using Texts = ServiceMaintenanceConfig::Texts;

    // What the configuration means for a version of the game at a moment.
    struct Verdict {
        enum class Kind : uint8_t { Play, NoServer, Maintenance, MayUpdate, MustUpdate };
        Kind kind = Kind::Play;
        std::string server;
        std::string store;  // where the update is
    };
    static Verdict Judge(const ServiceMaintenanceConfig& config, std::string_view version, DateTime now);

    MaintenanceCheck() : AppSchedulerUnitBase(0, "MaintenanceCheck") {}
    std::string Description() const override { return "Checking Maintenance"; }
    State Start() override;
    State Wait() override;

private:
    enum class ResponseState : uint8_t { Wait, Break, Success };
    using Response = std::shared_ptr<ResponseState>;  // the popups and the reply may outlive the check

    static void OnReply(const Response& response, const HttpReply& reply);
    static void ShowMaintenance(const Texts& message);
    static void ShowUpdate(const Response& response, const Verdict& verdict);

    Response m_responseState = std::make_shared<ResponseState>(ResponseState::Wait);
};
