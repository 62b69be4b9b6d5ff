/*
 * Sets a line of some width on the renderers at and below its object, and remembers which ones, so
 * that the next Show can clear them before it looks anew.
 */
#include "core/outline_effect.h"

#include "engine/picture/mesh_renderer.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(OutlineEffect);

void OutlineEffect::Remove(SceneObject* object) {
    if (auto* effect = object->Get<OutlineEffect>()) object->Remove(effect);
}

void OutlineEffect::Show(float width) {
    // The list is emptied here and filled again below; a renderer that is gone by now is passed
    // over.
    for (const Ref<MeshRenderer>& part : std::exchange(m_parts, {}))
        if (part) part->SetOutline(m_color, 0);
    if (width <= 0) return;
    for (MeshRenderer* part : Owner()->GetAllInChildren<MeshRenderer>(true)) {
        part->SetOutline(m_color, width);
        m_parts.emplace_back(part);
    }
}
