/*
 * Finds objects by walking the tree and matching paths from their end. FindForPlay cuts the name
 * at each numbered mark, searches the piece before it and makes the chosen object the scope of the
 * rest. IsMeant and IsMeantBy call each other: one tries both names of an object, the other takes
 * a name off the path and climbs to the parents with what is left.
 */
#include "engine/play/object_search.h"

#include "engine/scene.h"
#include "engine/words.h"

namespace {
bool IsMeant(const SceneObject* object, std::string_view path, const SceneObject* scope);

bool IsMeantBy(std::string_view name, const SceneObject* object, std::string_view path, const SceneObject* scope) {
    if (path == name) return true;
    // Text takes the end of UIHeader/Text and leaves UIHeader for the parents; the slash keeps it
    // from matching GoldText.
    if (path.size() <= name.size() || !path.ends_with(name) || path[path.size() - name.size() - 1] != '/') return false;
    path.remove_suffix(name.size() + 1);
    // Levels in between may be skipped, but the scope itself isn't matched.
    for (const SceneObject* above = object->Parent(); above && above != scope; above = above->Parent())
        if (IsMeant(above, path, scope)) return true;
    return false;
}

// Whether the path leads to the object from somewhere below the scope. Names may have slashes of their own.
bool IsMeant(const SceneObject* object, std::string_view path, const SceneObject* scope) {
    if (IsMeantBy(object->Name(), object, path, scope)) return true;
    const std::string name = s_nameForPlay ? s_nameForPlay(*object) : "";
    return !name.empty() && IsMeantBy(name, object, path, scope);
}

std::vector<SceneObject*> Search(std::string_view path, SceneObject* scope) {
    std::vector<SceneObject*> shown, hidden;
    const auto visit = [&](SceneObject& object) {
        if (&object != scope && IsMeant(&object, path, scope)) (object.IsActive() ? shown : hidden).push_back(&object);
    };
    if (scope) {
        scope->ForEachInTree(visit);
    } else {
        for (const Scene* scene : Scenes::All())
            for (SceneObject* root : scene->Roots()) root->ForEachInTree(visit);
    }
    return shown.empty() ? hidden : shown;
}
}  // namespace

std::vector<SceneObject*> FindForPlay(std::string_view name) {
    SceneObject* scope = nullptr;
    while (true) {
        // Up to the next "#2", which chooses one of several.
        const size_t mark = name.find('#');
        // For Bed#2/Stage the mark is at 3 and the end at 5, so 2 is the number and Stage the
        // rest.
        const size_t end = std::min(name.find('/', std::min(mark, name.size())), name.size());
        int which = 0;
        // A mark without a number belongs to the name.
        if (mark == name.npos || !ReadNumber(name.substr(mark + 1, end - mark - 1), which)) return Search(name, scope);
        const std::vector<SceneObject*> found = Search(name.substr(0, mark), scope);
        if (which < 1 || static_cast<size_t>(which) > found.size()) return {};
        scope = found[static_cast<size_t>(which) - 1];
        if (end == name.size()) return {scope};
        name.remove_prefix(end + 1);
    }
}
