#pragma once

#include <span>
#include <string>

#include "engine/play/play_result.h"

// The line `books` of plays: tells the server what the game holds, asks what it holds itself, and names what differs.
PlayResult CompareBooks(std::span<const std::string> words);
