#include "ui/component_dictionary.h"

#include "engine/log.h"

void WarnOfMissing(std::string_view type, std::string_view name) {
    Log::Warning("there is no {} named \"{}\"", type, name);
}
