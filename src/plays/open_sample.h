#pragma once

#include <string>

// Opens a screen with made-up content: the line `open` of plays. The text is the message of a dialog or notification, or
// the name of what a highlight shows. Notifications queue up.
bool OpenSample(const std::string& screen, const std::string& text);
