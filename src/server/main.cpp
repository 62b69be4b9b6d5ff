#include <iostream>
#include <memory>
#include <sys/stat.h>
#include <thread>

#include "common/tables/table_data_manager.h"
#include "engine/files.h"
#include "server/controls.h"
#include "server/http_front.h"
#include "server/reception.h"
#include "server/server_clock.h"
#include "server/server_options.h"

namespace {
int Serve(const ServerOptions& options) {
    if (!TableDataManager::Instance().Load()) {
        std::cerr << "The tables can't be read. The server runs in the folder of the game.\n";
        return EXIT_FAILURE;
    }
    if (!options.home.empty()) Files::SetHome(options.home);
    std::filesystem::create_directories(Files::Home());

    const auto clock =
        options.clock.empty() ? std::make_unique<ServerClock>() : std::make_unique<ServerClock>(options.clock);
    Controls controls;
    Reception reception(*clock, controls, options.skipsTutorial);
    controls.PublishNotice = [&](const std::string& text) { reception.PublishNotice(text); };
    HttpFront front(reception, controls);
    if (options.socket >= 0) {
        front.TakeSocket(options.socket, options.address);
    } else if (const int port = front.Bind(options.port)) {
        std::cout << port << std::endl;
    } else {
        std::cerr << "Port " << options.port << " is taken.\n";
        return EXIT_FAILURE;
    }

    std::thread listener([&] { front.Listen(); });
    if (options.hasControls) {
        for (std::string line; std::getline(std::cin, line);) std::cout << controls.Do(line) << std::endl;
        front.Stop();
    }
    listener.join();
    return EXIT_SUCCESS;
}
}  // namespace

int main(int count, char** arguments) {
    std::string mistake;
    const auto options = ServerOptions::Read({arguments + 1, arguments + count}, mistake);
    if (!options) {
        std::cerr << mistake << '\n' << ServerOptions::Usage();
        return EXIT_FAILURE;
    }
    umask(077);  // players' secrets are nobody else's business
    try {
        return Serve(*options);
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return EXIT_FAILURE;
    }
}
