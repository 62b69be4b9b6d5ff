/*
 * Starts the server from its command line and keeps it up until listening ends. Serve loads the
 * tables, prepares the home folder, and joins clock, controls, reception and HTTP front. One
 * thread listens while the main thread may answer control lines from standard input. Failures at
 * the start end in a message on stderr and a failing exit code.
 */
#include <iostream>
#include <memory>
#include <sys/stat.h>
#include <thread>

#include "common/tables/table_data_manager.h"
#include "engine/files.h"
#include "engine/terminal.h"
#include "server/controls.h"
#include "server/http_front.h"
#include "server/reception.h"
#include "server/server_clock.h"
#include "server/server_options.h"

namespace {
int Serve(const ServerOptions& options) {
    if (!TableDataManager::Instance().Load()) {
        Terminal::Print(stderr, "The tables can't be read. The server runs in the folder of the game.\n");
        return EXIT_FAILURE;
    }
    if (!options.home.empty()) Files::SetHome(options.home);
    std::filesystem::create_directories(Files::Home());

    const auto clock =
        options.clock.empty() ? std::make_unique<ServerClock>() : std::make_unique<ServerClock>(options.clock);
    Controls controls;
    Reception reception(*clock, controls, options.skipsTutorial);
    // Reception needs the controls when it is made, so their way back to it can only be set here.
    controls.PublishNotice = [&](const std::string& text) { reception.PublishNotice(text); };
    HttpFront front(reception, controls);
    if (options.socket >= 0) {
        front.TakeSocket(options.socket, options.address);
    } else if (const int port = front.Bind(options.port)) {
        // Bind answers 0 when it fails. Otherwise the port is printed before any control reply.
        Terminal::Print(stdout, "{}\n", port);
    } else {
        Terminal::Print(stderr, "Port {} is taken.\n", options.port);
        return EXIT_FAILURE;
    }

    std::thread listener([&] { front.Listen(); });
    if (options.hasControls) {
        // One printed reply for each line. The end of the input stops the front, which lets the
        // join below return.
        for (std::string line; std::getline(std::cin, line);) Terminal::Print(stdout, "{}\n", controls.Do(line));
        front.Stop();
    }
    // The thread uses front by reference, so it has to end before Serve's locals go.
    listener.join();
    return EXIT_SUCCESS;
}
}  // namespace

int main(int count, char** arguments) {
    Terminal::OutliveReaders();
    std::string mistake;
    const auto options = ServerOptions::Read({arguments + 1, arguments + count}, mistake);
    if (!options) {
        Terminal::Print(stderr, "{}\n{}", mistake, ServerOptions::Usage());
        return EXIT_FAILURE;
    }
    // Comes before Serve creates anything: a file asked for with 0666 gets 0600.
    umask(077);  // players' secrets are nobody else's business
    // Catches what this thread throws, not what the listener's thread does.
    try {
        return Serve(*options);
    } catch (const std::exception& error) {
        Terminal::Print(stderr, "{}\n", error.what());
        return EXIT_FAILURE;
    }
}
