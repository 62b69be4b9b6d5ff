#include "net/played_server.h"

#include "engine/words.h"

namespace {
std::filesystem::path FolderIn(const std::filesystem::path& home) {
    std::filesystem::create_directories(home / LocalServer::Folder);
    return home / LocalServer::Folder;
}
}  // namespace

PlayedServer::PlayedServer(const std::filesystem::path& home, uint64_t seed)
    : m_clock(FolderIn(home) / "clock"), m_server({.home = FolderIn(home),
                                                   .clock = FolderIn(home) / "clock",
                                                   .hasOrders = true,
                                                   .seed = seed,
                                                   .skipsTutorial = true}) {}

void PlayedServer::OnRequest() {
    if (!m_isKeptDown) m_server.Start();
}

PlayResult PlayedServer::Do(std::span<const std::string> words) {
    if (words.empty()) return PlayResult::Failure("what shall happen to the server", "nothing");
    const bool isStart = words[0] == "start", isKill = words[0] == "kill";
    if (isStart || isKill) m_isKeptDown = isKill;
    if (isKill || words[0] == "crash") {
        m_server.Kill();
        return {};
    }
    OnRequest();
    if (isStart) return {};
    std::string line;
    for (const std::string& word : words) line += QuoteWord(word) + " ";
    const std::string expected = m_server.Order(line);
    return expected.empty() ? PlayResult() : PlayResult::Failure(expected, line);
}
