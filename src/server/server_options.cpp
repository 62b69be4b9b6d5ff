/*
 * Turns the server's command line into options and holds the help text. Read goes from left to
 * right, and a repeated option replaces its earlier value. The first mistake ends it with an empty
 * result and a message; options that aren't named keep their defaults.
 */
#include "server/server_options.h"

#include "engine/words.h"

// The literals join into one string that lives as long as the program, so nobody has to free it.
const char* ServerOptions::Usage() {
    return "brinefold-server [--home FOLDER] [--port NUMBER | --socket NUMBER --address ADDRESS]\n"
           "                 [--finished-tutorial] [--controls] [--clock FILE]\n"
           "  --home FOLDER         keeps the players in that folder\n"
           "  --port NUMBER         serves there; otherwise takes any free port. The first line says which\n"
           "  --socket NUMBER       serves at this open socket instead, which the game that starts it hands down\n"
           "  --address ADDRESS     is where that game finds it\n"
           "  --finished-tutorial   lets new players begin after the tutorial\n"
           "  --controls            obeys the lines of its standard input, and ends with it; see controls.h\n"
           "  --clock FILE          goes by the clock of a play\n";
}

std::optional<ServerOptions> ServerOptions::Read(const std::vector<std::string>& arguments, std::string& mistake) {
    ServerOptions options;
    for (size_t i = 0; i < arguments.size(); ++i) {
        const std::string& name = arguments[i];
        if (name == "--finished-tutorial") {
            options.skipsTutorial = true;
        } else if (name == "--controls") {
            options.hasControls = true;
        } else if (name != "--home" && name != "--clock" && name != "--port" && name != "--socket" &&
                   name != "--address") {
            mistake = "unknown option " + name;
            return std::nullopt;
        } else if (++i == arguments.size()) {
            // The condition has already moved i on to the value, while name still refers to the
            // option. Whatever comes next is taken as the value, even if it starts with dashes.
            mistake = name + " needs a value";
            return std::nullopt;
        } else if (name == "--home") {
            options.home = arguments[i];
        } else if (name == "--clock") {
            options.clock = arguments[i];
        } else if (name == "--address") {
            options.address = arguments[i];
        } else if (name == "--socket") {
            if (ReadNumber(arguments[i], options.socket)) continue;
            mistake = name + " needs the number of an open one, not " + arguments[i];
            return std::nullopt;
        } else if (!ReadNumber(arguments[i], options.port) || options.port < 0 || options.port > 65535) {
            // Only --port gets this far, as unknown names were turned away above. 0 and 65535
            // pass, 65536 doesn't.
            mistake = name + " needs a port, not " + arguments[i];
            return std::nullopt;
        }
    }
    return options;
}
