#include "engine/files.h"
#include "engine/log.h"
#include "engine/play/application.h"
#include "net/local_server.h"
#include "net/played_server.h"
#include "net/service_settings.h"
#include "scenes/main_controller.h"
#include "scenes/open_sample.h"

namespace {
// Without an address the game brings a server of its own, which ends with it.
std::unique_ptr<LocalServer> FindServer(const std::string& address) {
    ServiceSettings::ContentAddress = address;
    if (!address.empty()) return nullptr;
    try {
        auto server = std::make_unique<LocalServer>(
            LocalServer::Options{.home = Files::Home() / "server", .skipsTutorial = true});
        ServiceSettings::ContentAddress = server->Address();
        return server;
    } catch (const std::exception& error) {
        Log::Error("{}", error.what());  // the title will say that it finds no server
        return nullptr;
    }
}

bool IsOnIsland() {
    const MainController* island = MainController::Instance();
    return island && island->IsLoadCompleted();
}
}  // namespace

int main(int count, char** arguments) {
    std::unique_ptr<LocalServer> server;
    return Application{
        .title = "Brinefold",
        .firstScene = "Splash",
        .open = &OpenSample,
        .entrance = {.controls = {"NegativeBtn", "PositiveBtn", "Btn_Close", "Btn_Ok", "Skip"}, .isIn = &IsOnIsland},
        .makeServer = [](const std::filesystem::path& home) { return std::make_unique<PlayedServer>(home); },
        .useServer = [&](const std::string& address) { server = FindServer(address); },
    }
        .Run(count, arguments);
}
