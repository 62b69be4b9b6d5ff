/*
 * Keeps the list of loaded scenes, whose front is the active one, and carries out queued requests
 * to load more. Request only notes a wish; LoadRequested opens the scene, lets the builder fill it
 * while it is asleep, then wakes it. Replaced scenes move to m_ended and stay there until
 * FreeEnded, which must wait until the memory of their objects is free.
 */
#include "engine/scene_keeper.h"

#include "engine/engine.h"
#include "engine/log.h"
#include "engine/world.h"

SceneKeeper& SceneKeeper::Get() {
    static SceneKeeper& keeper = *new SceneKeeper;
    return keeper;
}

// An unnamed scene from the start, because Active takes the front without asking.
SceneKeeper::SceneKeeper() { m_loaded.push_back(std::make_unique<Scene>("")); }

std::vector<Scene*> SceneKeeper::All() {
    std::vector<Scene*> all;
    for (const auto& scene : m_loaded) all.push_back(scene.get());
    all.push_back(&m_kept);
    return all;
}

void SceneKeeper::End(std::span<Scene* const> scenes) {
    // What their last hooks still make never comes to life, and goes with the rest.
    for (Scene* scene : scenes) scene->m_asleep = true;
    // The roots are gathered anew each round, as the hooks of destroyed objects may have made
    // more.
    while (true) {
        std::vector<SceneObject*> roots;
        for (const Scene* scene : scenes) roots.insert(roots.end(), scene->m_roots.begin(), scene->m_roots.end());
        if (roots.empty()) return;
        Engine::Get().Destroy(roots, Farewell::SceneEnds);
    }
}

Scene& SceneKeeper::Open(std::string name, bool replace) {
    if (replace) {
        std::vector<Scene*> old = All();
        old.pop_back();  // the kept one
        End(old);
        std::ranges::move(m_loaded, std::back_inserter(m_ended));
        m_loaded.clear();
    }
    return *m_loaded.emplace_back(std::make_unique<Scene>(std::move(name)));
}

Until SceneKeeper::Request(std::string name, bool replace) {
    m_requests.push_back({std::move(name), replace});
    // Requests finish in order, so a count is enough: the second one holds once m_finished reaches
    // 2.
    const int number = ++m_requested;
    return Until([this, number] { return m_finished >= number; });
}

bool SceneKeeper::Activate(std::string_view name) {
    // Goes backwards to find the latest of that name; activating C in A, B, C gives C, A, B.
    for (auto scene = m_loaded.end(); scene != m_loaded.begin();) {
        if ((*--scene)->Name() != name) continue;
        std::rotate(m_loaded.begin(), scene, scene + 1);
        return true;
    }
    return false;
}

void SceneKeeper::LoadRequested() {
    // The list is taken out first, so requests made meanwhile wait for the next call.
    for (const auto& [name, replace] : std::exchange(m_requests, {})) {
        Scene& scene = Open(name, replace);
        scene.m_asleep = true;
        m_building = &scene;
        bool exists = false;
        World::Try(nullptr, "the builder of a scene", [&, &name = name] { exists = m_builder && m_builder(name); });
        // The scene stays open even so, and the request counts as finished, so nobody waits
        // forever.
        if (!exists) Log::Error("there is no scene {}", name);
        m_building = nullptr;

        scene.m_asleep = false;
        // A copy, since hooks may change the scene's roots during Refresh.
        const std::vector<SceneObject*> roots = scene.m_roots;
        Engine::Get().Refresh(roots);
        ++m_finished;
    }
}

void SceneKeeper::FreeEnded() { m_ended.clear(); }

void SceneKeeper::Reset() {
    m_requests.clear();
    // Lets every wait for a dropped request hold.
    m_finished = m_requested;
    End(All());
    // End put the kept scene to sleep too, but it is used again.
    m_kept.m_asleep = false;
    Open("", true);
}
