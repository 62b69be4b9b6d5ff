#pragma once

#include <cstdint>
#include <memory>
#include <string>

// How a server operation stands. All that the game asks of its server are functions of WebRequestAPI, one for each
// operation, declared with their feature (whale/whale_requests.h). Most carry along what the player did since the last
// one; the confirmed result is applied before a callback runs. After a refusal no callback runs: the player is shown
// why, and starts anew. So callers may ignore this.
class WebTask {
public:
    bool IsCompleted() const { return m_state->completed; }  // the reply has been applied
    bool IsFaulted() const { return !m_state->error.empty(); }
    bool IsOver() const { return IsCompleted() || IsFaulted(); }
    const std::string& Error() const { return m_state->error; }
    int32_t Result() const { return m_state->result; }  // the server's code: 0 unless it refuses

    // Refused before anything was sent.
    static WebTask Refused(std::string error) {
        WebTask task;
        task.m_state->error = std::move(error);
        return task;
    }

private:
    friend class WebRequestManager;
    struct State {
        bool completed = false;
        int32_t result = 0;
        std::string error;
    };
    std::shared_ptr<State> m_state = std::make_shared<State>();
};
