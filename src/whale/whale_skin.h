#pragma once

#include <string>
#include <vector>

#include <glm/glm.hpp>

#include "engine/component.h"
#include "engine/reflect.h"

class Renderer;
struct DSWhale_Color;

// Gives a whale its colour: the one that is worn, from the first moment on, or another one that somebody tries on.
//
//     Body   ModelRenderer model=Model/Whale  WhaleSkin materialName=Skin
class WhaleSkin : public Component {
public:
    static constexpr std::string_view BASE_COLOR = "_Base_Color";

    void OnCreate() override;
    void SetColor(const DSWhale_Color& color);
    void ResetColor();
    void SetWorn();  // the worn colour, or its own

    int32_t m_skinID = 0;  // what it shows now; 0 is its own

    FIELDS(m_skins, m_materialName, m_index)

private:
    std::vector<Ref<SceneObject>> m_skins;  // what is coloured, with all its parts; without any, its own object
    std::string m_materialName;             // how the names of the materials begin …
    int m_index = 0;                        // … or else which one it is on each part
    struct Tinted {
        Ref<Renderer> part;
        int index;
        glm::vec4 own;
    };
    std::vector<Tinted> m_materials;
};

// Gives the sea that it stands on the two tints of a whale's colour.
class WhaleSkinEnvironment : public Component {
public:
    static constexpr std::string_view BASE_COLOR = "_Base", DEEP_COLOR = "_Deep";

    void OnCreate() override;
    void SetColor(const DSWhale_Color& color);
    void ResetColor();
    void SetWorn();

private:
    Ref<Renderer> m_renderer;
    glm::vec4 m_base{1}, m_deep{1};  // its own
};
