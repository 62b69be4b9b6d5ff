/*
 * Runs work on threads of its own and calls what follows it from a step of the frame. The task
 * list has no lock, so Start belongs on the thread that runs the frames.
 */
#include "engine/background.h"

#include <future>
#include <vector>

#include "engine/time.h"
#include "engine/world.h"

namespace {
struct Task {
    std::future<void> work;  // waits for its end when it is destroyed
    std::function<void()> done;
};

std::vector<Task>& Tasks() {
    static std::vector<Task> tasks;
    return tasks;
}

void HandOut() {
    std::vector<Task> over;
    // Finished tasks leave the list before anything is called, because a follow-up may call Start
    // and grow it.
    std::erase_if(Tasks(), [&](Task& task) {
        const bool isOver =
            Time::IsVirtual() || task.work.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
        if (isOver) over.push_back(std::move(task));
        return isOver;
    });
    for (Task& task : over) {
        // Rethrows what the work threw; the follow-up runs all the same.
        World::Try(nullptr, "work in the background", [&] { task.work.get(); });
        World::Try(nullptr, "what follows work in the background", task.done);
    }
}

[[maybe_unused]] const bool s_inFrame = [] {
    World::AddStep(World::Phase::Network, &HandOut);
    World::AddReset([] { Tasks().clear(); });
    return true;
}();
}  // namespace

void Background::Start(std::function<void()> work, std::function<void()> done) {
    Tasks().push_back({std::async(std::launch::async, std::move(work)), std::move(done)});
}
