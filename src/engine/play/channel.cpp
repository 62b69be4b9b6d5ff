/*
 * Carries lists of texts over a socket, and turns play results and times into such lists and back.
 * Send() writes the number of texts, then each one's length and bytes, and Receive() reads them in
 * that order. Pack() and Unpack() agree on positions alone, so they have to change together.
 */
#include "engine/play/channel.h"

#include <sys/socket.h>
#include <unistd.h>

#include "engine/play/play_result.h"

namespace {
// Four bytes in the machine's own order, so both ends must share it. {"time", "2"} becomes 17
// bytes: 4 + 4 + 4 + 4 + 1.
void AddNumber(std::string& bytes, size_t number) {
    const auto narrow = static_cast<uint32_t>(number);
    bytes.append(reinterpret_cast<const char*>(&narrow), sizeof narrow);
}
}  // namespace

Channel::~Channel() { close(m_file); }

bool Channel::Send(const Message& message) {
    std::string bytes;
    AddNumber(bytes, message.size());
    for (const std::string& text : message) {
        AddNumber(bytes, text.size());
        bytes += text;
    }
    for (size_t sent = 0; sent < bytes.size();) {
        // The socket may take only a part, hence the loop. MSG_NOSIGNAL turns a reader that has
        // gone into a false instead of a SIGPIPE, which would end the program.
        const ssize_t count = send(m_file, bytes.data() + sent, bytes.size() - sent, MSG_NOSIGNAL);
        if (count <= 0) return false;
        sent += static_cast<size_t>(count);
    }
    return true;
}

bool Channel::ReadAll(void* bytes, size_t size) {
    for (size_t done = 0; done < size;) {
        const ssize_t count = read(m_file, static_cast<char*>(bytes) + done, size - done);
        // 0 means that the other end has closed. What was read of a message by then is lost.
        if (count <= 0) return false;
        done += static_cast<size_t>(count);
    }
    return true;
}

std::optional<Channel::Message> Channel::Receive() {
    uint32_t count = 0;
    if (!ReadAll(&count, sizeof count)) return std::nullopt;
    Message message(count);
    for (std::string& text : message) {
        uint32_t size = 0;
        if (!ReadAll(&size, sizeof size)) return std::nullopt;
        text.resize(size);
        if (!ReadAll(text.data(), size)) return std::nullopt;
    }
    return message;
}

Channel::Message Channel::Pack(const PlayResult& result) {
    Message message{
        result.held ? "held" : "failed",  result.expected, result.found, result.says, std::to_string(result.seconds),
        result.isLasting ? "lasting" : ""};
    // The errors come last because their number varies: whatever follows the first six texts is
    // one.
    message.insert(message.end(), result.errors.begin(), result.errors.end());
    return message;
}

PlayResult Channel::Unpack(const Message& message) {
    if (message.size() < 6) return PlayResult::Failure("an answer of the game", "something unreadable");
    return {.held = message[0] == "held",
            .expected = message[1],
            .found = message[2],
            .says = message[3],
            .seconds = std::stod(message[4]),
            .isLasting = !message[5].empty(),
            .errors = {message.begin() + 6, message.end()}};
}

Channel::Message Channel::PackTime(double seconds) { return {"time", std::to_string(seconds)}; }

std::optional<double> Channel::UnpackTime(const Message& message) {
    // A packed result has at least six texts, so it can't be taken for a time.
    if (message.size() != 2 || message[0] != "time") return std::nullopt;
    return std::stod(message[1]);
}
