/*
 * Binds a name such as "position" or "Image.tint.w" to a place that can be read and written. The
 * name is resolved once, in the constructor: to a property of the object itself or, through
 * BindField, to a pointer into one of its components. Get and Set then go by the kind alone and
 * carry values as a vec4 whose spare numbers read as 0. Both use the owner and component
 * unchecked, so ask IsAlive first.
 */
#include "engine/animated_property.h"

#include "engine/component_type.h"
#include "engine/packed_rotation.h"
#include "engine/scene_object.h"

namespace {
// The prefix may be missing from the asked name but not added to it: field "m_tint" answers to
// "tint", while field "tint" does not answer to "m_tint".
bool IsSameField(std::string_view field, std::string_view name) {
    return field == name || (field.starts_with("m_") && field.substr(2) == name);
}

// Types are told apart by address. 0 means no vector, which BindField uses both as a condition and
// as a bound that no part can pass.
int VectorWidth(const Type& type) {
    if (&type == &TypeOf<glm::vec2>()) return 2;
    if (&type == &TypeOf<glm::vec3>()) return 3;
    if (&type == &TypeOf<glm::vec4>()) return 4;
    return 0;
}
}  // namespace

AnimatedProperty::AnimatedProperty(SceneObject* object, std::string_view name) {
    if (!object) return;
    m_owner = object;
    static constexpr struct {
        std::string_view name;
        Kind kind;
        int width;
    } own[] = {{"position", Kind::Position, 3},
               {"rotation", Kind::Rotation, 4},
               {"scale", Kind::Scale, 3},
               {"active", Kind::Active, 1}};
    for (const auto& each : own)
        if (each.name == name) {
            m_kind = each.kind;
            m_width = each.width;
        }
    const size_t dot = name.find('.');
    if (dot != name.npos) BindField(name.substr(0, dot), name.substr(dot + 1));
}

// The first component that yields a value wins. One that matches by name but lacks the field is
// passed over.
void AnimatedProperty::BindField(std::string_view owner, std::string_view field) {
    for (const auto& component : m_owner->Components()) {
        if (owner == "weight") {
            auto* weights = dynamic_cast<NamedWeights*>(component.get());
            m_value = weights ? weights->FindWeight(field) : nullptr;
            m_type = &TypeOf<float>();
        } else if (component->Kind().name == owner && component->Kind().fields) {
            // "tint.w" is one number of a vector.
            const size_t dot = field.find('.');
            // "tint.w" gives part 3. A letter outside xyzw gives npos, which the bound below
            // refuses.
            const size_t part = dot == field.npos ? 0 : std::string_view("xyzw").find(field.substr(dot + 1));
            for (const Field& each : component->Kind().fields->fields) {
                if (!IsSameField(each.name, field.substr(0, dot))) continue;
                m_type = &each.type();
                // A dynamic_cast to void* gives the start of the whole object, whichever base the
                // pointer is of.
                m_value = each.In(dynamic_cast<void*>(component.get()));
                if (dot == field.npos) break;
                // On a vec3, w is part 3 and not below 3, so the value becomes null and the search
                // goes on with the next component.
                const bool isThere = part < static_cast<size_t>(VectorWidth(*m_type));
                m_value = isThere ? static_cast<float*>(m_value) + part : nullptr;
                m_type = &TypeOf<float>();
                break;
            }
        }
        if (!m_value) continue;
        m_component = component.get();
        m_width = 1;
        if (const int width = VectorWidth(*m_type)) {
            m_kind = Kind::Number;
            m_width = width;
        } else if (m_type->kind == Type::Kind::Real) {
            m_kind = Kind::Number;
        } else if (m_type->kind == Type::Kind::Integer || m_type->kind == Type::Kind::Enum) {
            m_kind = Kind::Integer;
        } else if (m_type->kind == Type::Kind::Bool) {
            m_kind = Kind::Bool;
        }
        // A field of a type not handled above ends the search too, but keeps Kind::None, so the
        // property counts as not found.
        return;
    }
}

// Properties of the object itself have no m_value, so for them the owner alone decides.
bool AnimatedProperty::IsAlive() const { return m_owner && (!m_value || m_component); }

glm::vec4 AnimatedProperty::Get() const {
    glm::vec4 value{0};
    switch (m_kind) {
    case Kind::None:
        break;
    case Kind::Position:
        return {m_owner->LocalPosition(), 0};
    case Kind::Rotation:
        return PackRotation(m_owner->LocalRotation());
    case Kind::Scale:
        return {m_owner->LocalScale(), 0};
    case Kind::Active:
        value.x = m_owner->IsActiveSelf();
        break;
    case Kind::Bool:
        value.x = *static_cast<const bool*>(m_value);
        break;
    case Kind::Integer:
        // A float holds whole numbers exactly only up to 16777216; larger ones may be rounded
        // here.
        value.x = static_cast<float>(m_type->getInteger(m_value));
        break;
    case Kind::Number:
        if (m_type->kind == Type::Kind::Real)
            value.x = static_cast<float>(m_type->getReal(m_value));
        else
            std::copy_n(static_cast<const float*>(m_value), m_width, &value.x);
    }
    return value;
}

void AnimatedProperty::Set(const glm::vec4& value) const {
    switch (m_kind) {
    case Kind::None:
        return;
    case Kind::Position:
        return m_owner->SetLocalPosition(value);
    case Kind::Rotation:
        return m_owner->SetLocalRotation(UnpackRotation(value));
    case Kind::Scale:
        return m_owner->SetLocalScale(value);
    case Kind::Active:
        // A blend from 0 to 1 switches half way: 0.49 is still off, 0.5 is on.
        return m_owner->SetActive(value.x >= 0.5f);
    case Kind::Bool:
        *static_cast<bool*>(m_value) = value.x >= 0.5f;
        break;
    case Kind::Integer:
        m_type->setInteger(m_value, std::lround(value.x));
        break;
    case Kind::Number:
        if (m_type->kind == Type::Kind::Real)
            m_type->setReal(m_value, value.x);
        else
            std::copy_n(&value.x, m_width, static_cast<float*>(m_value));
    }
    // Reached after a write into a component's memory, which the component would not notice by
    // itself. Properties of the object have returned above through its setters.
    m_component->OnAnimated();
}
