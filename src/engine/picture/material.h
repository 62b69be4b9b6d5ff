#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include <glm/glm.hpp>

#include "engine/reflect.h"

// How a surface looks: a few named colours, as they stand on the screen, from 0 to 1. A thing shows "_Base_Color"; a
// sky has "_DeepSky", "_Sky" and "_Ground"; a sea has "_Base", "_Deep" and "_Foam". Materials are shared by all that
// wear them; Renderer::OwnMaterial gives an object a copy of its own. A file of one (.material) is a JSON record of its
// fields. What is named "Light" is a lamp or a window: it shines while the air has lamps. What is named "Glass" is the
// brighter, the more one looks along it.
class Material {
public:
    static constexpr std::string_view BaseColour = "_Base_Color";
    static constexpr std::string_view Lamp = "Light";
    static constexpr std::string_view Glass = "Glass";

    struct NamedColour {
        std::string name;
        glm::vec4 value{1};
        FIELDS(name, value)
    };

    Material() = default;
    explicit Material(std::string name) : m_name(std::move(name)) {}

    const std::string& Name() const { return m_name; }
    void SetName(std::string name) { m_name = std::move(name); }

    // White when it has no colour of that name.
    glm::vec4 Colour(std::string_view name) const;
    void SetColour(std::string_view name, const glm::vec4& colour);

    // What is drawn on it, in "_Second" and "_Third": stars on a sky of two colours, a rainbow's bands, or the striped
    // rind of a melon. It lies where the model's own points are, so that it moves with the body.
    enum class Pattern : uint8_t { None, Stars, Bands, Stripes };
    Pattern ItsPattern() const { return m_pattern; }

    // How much light it gives by itself: 0 none, 1 a lamp at dusk.
    float Glow() const { return m_glow; }
    void SetGlow(float glow) { m_glow = glow; }

    FIELDS(m_name, m_colours, m_glow, m_pattern)

private:
    std::string m_name;
    std::vector<NamedColour> m_colours;
    float m_glow = 0;
    Pattern m_pattern = Pattern::None;
};
