#pragma once

#include <string_view>

#include <glm/glm.hpp>

#include "engine/ref.h"

class Component;
class SceneObject;
struct Type;

// A component with values that animations reach by name though they are no fields of their own: the weights of a
// model's blend shapes. Implemented beside Component.
class NamedWeights {
public:
    virtual ~NamedWeights() = default;
    // Where the weight of that name (0..1) stands, or null when there is none. Stays valid while the component lives.
    virtual float* FindWeight(std::string_view name) = 0;
};

// One thing of an object that clips and eased animations write: up to four numbers under a name.
//
//     position  rotation  scale  active        of the object; a rotation is a quaternion x, y, z, w
//     weight.Smile                             a blend shape of a component with NamedWeights
//     Image.m_tint   Image.tint.w              a field of a component, or one number of a vector; m_ may be left out
class AnimatedProperty {
public:
    enum class Kind : uint8_t { None, Position, Rotation, Scale, Active, Number, Integer, Bool };

    AnimatedProperty() = default;
    AnimatedProperty(SceneObject* object, std::string_view name);

    explicit operator bool() const { return m_kind != Kind::None; }
    Kind What() const { return m_kind; }
    // How many numbers it has.
    int Width() const { return m_width; }

    // False when the object or component has gone.
    bool IsAlive() const;
    glm::vec4 Get() const;
    void Set(const glm::vec4& value) const;

private:
    void BindField(std::string_view component, std::string_view field);

    Kind m_kind = Kind::None;
    int m_width = 0;
    Ref<SceneObject> m_owner;
    Ref<Component> m_component;
    void* m_value = nullptr;
    const Type* m_type = nullptr;
};
