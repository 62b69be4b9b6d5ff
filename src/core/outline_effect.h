#pragma once

#include <glm/glm.hpp>

#include "engine/component.h"
#include "engine/reflect.h"

class MeshRenderer;

// A line around all that its object shows, for as long as it is there.
class OutlineEffect : public Component {
public:
    void SetColor(const glm::vec4& color) { m_color = color; }
    void SetWidth(float width) { m_width = width; }
    // Looks anew for what its object shows, and takes over a changed colour or width.
    void Rebuild() { Show(m_width); }

    void OnEnable() override { Show(m_width); }
    void OnDisable() override { Show(0); }

    static void Remove(SceneObject* object);  // if it has one

    FIELDS(m_color, m_width)

private:
    void Show(float width);

    std::vector<Ref<MeshRenderer>> m_parts;  // which may belong to somebody else by now
    glm::vec4 m_color{1, 1, 1, 1};
    float m_width = 5;  // in pixels of a picture 1080 wide
};
