#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/scene.h"

// Loads and ends the scenes, for the files of this folder; everybody else works with Scenes.
class SceneKeeper {
public:
    static SceneKeeper& Get();

    // Where new objects go: the first one, or the one that is being built.
    Scene& Active() { return m_building ? *m_building : *m_loaded.front(); }
    Scene& Kept() { return m_kept; }
    std::vector<Scene*> All();

    Scene& Open(std::string name, bool replace);
    Until Request(std::string name, bool replace);
    bool Activate(std::string_view name);
    bool IsLoading() const { return m_finished < m_requested; }
    Scenes::Builder SetBuilder(Scenes::Builder builder) { return std::exchange(m_builder, std::move(builder)); }

    void LoadRequested();
    void FreeEnded();  // once the memory of their objects is free
    void Reset();

private:
    struct Wish {
        std::string name;
        bool replace;
    };

    SceneKeeper();
    static void End(std::span<Scene* const> scenes);

    std::vector<std::unique_ptr<Scene>> m_loaded;  // never empty
    std::vector<std::unique_ptr<Scene>> m_ended;
    Scene m_kept{"Kept"};
    Scene* m_building = nullptr;
    Scenes::Builder m_builder;
    std::vector<Wish> m_requests;
    int m_requested = 0;
    int m_finished = 0;
};
