#include "net/maintenance_check.h"

#include <charconv>

#include "core/application_mode.h"
#include "core/scene_controller.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/json.h"
#include "engine/links.h"
#include "engine/log.h"
#include "engine/net/http_client.h"
#include "net/restart_popup.h"
#include "net/server_sync_time.h"
#include "net/service_settings.h"
#include "net/user_authorization.h"
#include "net/web_request_manager.h"
#include "ui/ui_message_popup.h"

namespace {
constexpr const char* Market = ServiceMaintenanceConfig::Market;

std::string Find(const MaintenanceCheck::Texts& texts, const std::string& key) {
    const auto found = texts.find(key);
    return found == texts.end() ? std::string() : found->second;
}

int32_t ToNumber(std::string_view text) {
    int32_t number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

// "23" of "1.4.23"; a version without it is as good as patch 0.
std::string PatchOf(std::string_view version) {
    for (int i = 0; i < 2; ++i) {
        const size_t point = version.find('.');
        if (point == std::string_view::npos) return "0";
        version.remove_prefix(point + 1);
    }
    return std::string(version.substr(0, version.find('.')));
}
}  // namespace

MaintenanceCheck::Verdict MaintenanceCheck::Judge(const ServiceMaintenanceConfig& config, std::string_view version,
                                                  DateTime now) {
    using enum Verdict::Kind;
    const std::string patch = PatchOf(version);
    Verdict verdict;
    if (const auto servers = config.GameDNSList.find(Market); servers != config.GameDNSList.end()) {
        verdict.server = Find(servers->second, patch);
        if (verdict.server.empty()) verdict.server = Find(servers->second, "0");
    }
    verdict.store = Find(config.StoreDeepLinks, Market);

    if (config.MaintainInfo.start_dt <= now && now <= config.MaintainInfo.end_dt) {
        verdict.kind = Maintenance;
    } else if (verdict.server.empty()) {
        verdict.kind = NoServer;
    } else if (config.StoreDeepLinks.contains(Market)) {
        const int32_t installed = ToNumber(patch);
        if (installed < ToNumber(Find(config.Last_App_Versions, Market))) {
            const bool isValid = installed >= ToNumber(Find(config.Valid_App_Versions, Market));
            verdict.kind = isValid ? MayUpdate : MustUpdate;
        }
    }
    return verdict;
}

AppSchedulerUnitBase::State MaintenanceCheck::Start() {
    HttpClient::Instance().Send(
        {.verb = "GET", .url = ServiceSettings::ContentAddress + ServiceMaintenanceConfig::Path},
        [response = m_responseState](const HttpReply& reply) { OnReply(response, reply); });
    return State::Wait;
}

AppSchedulerUnitBase::State MaintenanceCheck::Wait() {
    switch (*m_responseState) {
    case ResponseState::Wait:
        return State::Wait;
    case ResponseState::Break:
        return State::Break;
    case ResponseState::Success:
        return State::Success;
    }
    return State::Wait;
}

void MaintenanceCheck::OnReply(const Response& response, const HttpReply& reply) {
    ApplicationMode::ServiceMode = ApplicationMode::Service::CBT;
    ServiceMaintenanceConfig config;
    std::string mistake = reply.error;
    if (!reply.IsSuccess() || !ReadJson(reply.body, config, &mistake)) {
        Log::Warning("there is no service configuration: status {} {}", reply.status, mistake);
        *response = ResponseState::Break;
        if (reply.status == 0) ServiceSettings::EndServer();
        return ShowRestartPopup();
    }
    UserAuthorization::KitSandBox = config.bSandBox;

    const Verdict verdict = Judge(config, ServiceSettings::Version, Now());
    WebRequestManager::Instance().ServerDNS = verdict.server;
    switch (verdict.kind) {
    case Verdict::Kind::Play:
        *response = ResponseState::Success;
        break;
    case Verdict::Kind::NoServer:
        Log::Warning("the service configuration names no game server");
        *response = ResponseState::Break;
        ShowRestartPopup();
        break;
    case Verdict::Kind::Maintenance:
        *response = ResponseState::Break;
        ShowMaintenance(config.MaintainInfo.message);
        break;
    case Verdict::Kind::MayUpdate:
    case Verdict::Kind::MustUpdate:
        ShowUpdate(response, verdict);
        break;
    }
}

void MaintenanceCheck::ShowMaintenance(const Texts& message) {
    constexpr int32_t MaintenanceText = 80;
    UIMessagePopup::Tell({.m_titleText = Text(MaintenanceText),
                          .m_messageText = Localization::GetText(message),
                          .m_positive = &SceneController::Restart});
}

// It comes back when the store has opened: whoever returns without the new version still has to choose.
void MaintenanceCheck::ShowUpdate(const Response& response, const Verdict& verdict) {
    constexpr int32_t UpdateText = 79, NewVersionText = 82, PleaseUpdateText = 83;
    const MessageContent content{.m_titleText = Text(NewVersionText),
                                 .m_messageText = Text(PleaseUpdateText),
                                 .m_positiveBtnText = Text(UpdateText),
                                 .m_negativeBtnText = Text(Words::Later),
                                 .m_positive =
                                     [response, verdict] {
                                         if (!verdict.store.empty()) Links::Open(verdict.store);
                                         ShowUpdate(response, verdict);
                                     },
                                 .m_negative = [response] { *response = ResponseState::Success; }};
    if (verdict.kind == Verdict::Kind::MayUpdate)
        UIMessagePopup::Ask(content);
    else
        UIMessagePopup::Tell(content);
}
