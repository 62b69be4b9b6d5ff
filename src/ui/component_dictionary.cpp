/*
 * Logs what a lookup by name ran into: no such object, or several that share the name.
 */
#include "ui/component_dictionary.h"

#include "engine/log.h"

void WarnOfMissing(std::string_view type, std::string_view name) {
    Log::Warning("there is no {} named \"{}\"", type, name);
}

void TellOfSeveral(std::string_view type, std::string_view name) {
    Log::Error("several {}s are named \"{}\": the last one was taken", type, name);
}
