#pragma once

#include <cstdio>
#include <string_view>

#include <fmt/core.h>

// What the program says to whoever has started it: Terminal::Print(stderr, "{} can't be read\n", file). What can't be
// said is left unsaid: the disk that keeps it may be full, or the terminal closed.
namespace Terminal {
void Write(std::FILE* output, std::string_view text);

template<class... Args> void Print(std::FILE* output, fmt::format_string<Args...> text, Args&&... args) {
    Write(output, fmt::format(text, std::forward<Args>(args)...));
}

// Whoever reads along may leave. By default that ends a program as soon as it says more.
void OutliveReaders();
}  // namespace Terminal
