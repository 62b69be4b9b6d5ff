#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

struct PlayResult;

// One end of the private line between a play's driver and the game's process. Messages are lists of texts.
class Channel {
public:
    using Message = std::vector<std::string>;

    explicit Channel(int file) : m_file(file) {}
    ~Channel();
    Channel(const Channel&) = delete;
    Channel& operator=(const Channel&) = delete;

    // False when the other side has gone.
    bool Send(const Message& message);
    std::optional<Message> Receive();

    static Message Pack(const PlayResult& result);
    static PlayResult Unpack(const Message& message);

private:
    bool ReadAll(void* bytes, size_t size);

    int m_file;
};
