/*
 * Holds one switch for the whole process, off until allowed.
 */
#include "engine/desktop.h"

namespace {
bool s_isAllowed = false;
}  // namespace

bool Desktop::IsAllowed() { return s_isAllowed; }
void Desktop::Allow(bool allowed) { s_isAllowed = allowed; }
