#pragma once

#include <filesystem>
#include <unistd.h>

#include <gtest/gtest.h>

#include "engine/files.h"

// An empty private folder while it lives, so that a test never touches the player's.
class OwnHome {
public:
    OwnHome() {
        std::filesystem::remove_all(m_folder);
        Files::SetHome(m_folder);
    }
    ~OwnHome() {
        std::filesystem::remove_all(m_folder);
        Files::SetHome(m_before);
    }
    OwnHome(const OwnHome&) = delete;
    OwnHome& operator=(const OwnHome&) = delete;

    const std::filesystem::path& Folder() const { return m_folder; }

private:
    // Another name each time: preferences are read anew only for another folder.
    static std::string NextName() {
        static int count = 0;
        return "brinefold-home-" + std::to_string(getpid()) + "-" + std::to_string(++count);
    }

    std::filesystem::path m_before = Files::Home();
    std::filesystem::path m_folder = std::filesystem::path(testing::TempDir()) / NextName();
};
