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
    // Game time that has passed while a line is under way. None for another message.
    static Message PackTime(double seconds);
    static std::optional<double> UnpackTime(const Message& message);

private:
    bool ReadAll(void* bytes, size_t size);

    int m_file;
};
