#pragma once

#include <map>
#include <memory>
#include <string_view>

#include "engine/component.h"
#include "engine/ref.h"

class Material;
class Renderer;
struct DSCharacter_Color;

// The skin of somebody who lives here. It stands on the object with their model, after it, and knows the part of it
// that is made of the material "Skin". Who wears the same colour shares its material.
class CharacterBody : public Component {
public:
    static constexpr std::string_view BASE_COLOR = "_Base_Color";

    void OnCreate() override;

    void SetColor(const DSCharacter_Color& color);
    void ResetColor();  // the one they were born with

private:
    static std::map<int32_t, std::shared_ptr<const Material>> s_colorTable;

    Ref<Renderer> m_renderer;
    int m_skin = 0;  // the number of the material
    std::shared_ptr<const Material> m_natural;
};
