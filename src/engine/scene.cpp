/*
 * Searches one scene or all of them by name, and hands the rest of the Scenes functions to the one
 * SceneKeeper, which holds the state.
 */
#include "engine/scene.h"

#include "engine/scene_keeper.h"

// The path from the roots wins over a deeper object of the same name; the search below runs only
// when it finds nothing.
SceneObject* Scene::Find(std::string_view name) const {
    if (SceneObject* found = SceneObject::FollowPath(m_roots, name)) return found;
    return SceneObject::FindBelow(m_roots, name);
}

Scene& Scenes::Active() { return SceneKeeper::Get().Active(); }
Scene& Scenes::Kept() { return SceneKeeper::Get().Kept(); }
std::vector<Scene*> Scenes::All() { return SceneKeeper::Get().All(); }

// Only queues the request, whereas Replace opens its scene before it returns.
Until Scenes::Load(std::string name) { return SceneKeeper::Get().Request(std::move(name), true); }
Until Scenes::Add(std::string name) { return SceneKeeper::Get().Request(std::move(name), false); }
bool Scenes::Activate(std::string_view name) { return SceneKeeper::Get().Activate(name); }
bool Scenes::IsLoading() { return SceneKeeper::Get().IsLoading(); }
Scenes::Builder Scenes::SetBuilder(Builder builder) { return SceneKeeper::Get().SetBuilder(std::move(builder)); }
Scene& Scenes::Replace(std::string name) { return SceneKeeper::Get().Open(std::move(name), true); }

SceneObject* Scenes::Find(std::string_view name) {
    for (const Scene* scene : All())
        if (SceneObject* found = scene->Find(name)) return found;
    return nullptr;
}
