/*
 * Copies a tree in two passes. Copy makes the objects and components from the top down and notes
 * in m_copies which copy belongs to which original id; PointReferences then goes through the
 * reflected fields of the new components. The second pass has to wait for the whole first one,
 * because a field may refer to something further down the tree. The root is created asleep and
 * woken last.
 */
#include "engine/clone.h"

#include "engine/scene_object.h"

namespace {
class Cloner {
public:
    SceneObject* Copy(SceneObject& from, SceneObject* parent, bool isRoot) {
        SceneObject* to =
            isRoot ? SceneObject::CreateAsleep(from.Name(), parent) : SceneObject::Create(from.Name(), parent);
        m_copies[from.Id()] = to;
        to->SetTag(from.Tag());
        to->SetLayer(from.Layer());
        if (!from.IsActiveSelf()) to->SetActive(false);
        to->SetLocalPosition(from.LocalPosition());
        to->SetLocalRotation(from.LocalRotation());
        to->SetLocalScale(from.LocalScale());
        // A component that is no longer alive gets no copy and no entry in m_copies, so references
        // to it are left as they were copied.
        for (const auto& component : from.Components())
            if (component->IsAlive()) CopyComponent(*component, *to);
        for (SceneObject* child : from.Children()) Copy(*child, to, false);
        return to;
    }

    void PointReferences() {
        for (Component* component : m_components) Point(*component->Kind().fields, dynamic_cast<void*>(component));
    }

private:
    void CopyComponent(const Component& from, SceneObject& owner) {
        Component* to = owner.Add(from.Kind());
        m_copies[from.Id()] = to;
        m_components.push_back(to);
        to->SetEnabled(from.IsEnabled());
        // A cast to void* gives the start of the most derived object, whatever its bases; the
        // fields of both sides are found from there.
        const void* source = dynamic_cast<const void*>(&from);
        void* target = dynamic_cast<void*>(to);
        for (const Field& field : from.Kind().fields->fields)
            if (const Type& type = field.type(); type.copy) type.copy(field.In(target), field.In(source));
    }

    // Turns every reference in a value to the copy of what it points to, where there is one.
    void Point(const Type& type, void* value) {
        switch (type.kind) {
        case Type::Kind::Reference:
            // Objects and components share one map. What stands outside the tree has no entry, so
            // such a reference keeps the target it was copied with.
            if (const auto copy = m_copies.find(type.idOf(value)); copy != m_copies.end())
                type.refer(value, copy->second);
            break;
        case Type::Kind::Record:
            for (const Field& field : type.fields) Point(field.type(), field.In(value));
            break;
        case Type::Kind::List:
        case Type::Kind::Map:
        case Type::Kind::Optional: {
            struct Walk {
                Cloner& cloner;
                const Type& element;
            } walk{*this, type.element()};
            // The test goes by the order of Type::Kind: a kind that can hold references must not
            // stand before Record, or its lists are skipped here.
            if (!CanRefer(walk.element)) break;
            type.forEach(value, &walk, [](void* context, const void*, const void* each) {
                Walk& its = *static_cast<Walk*>(context);
                its.cloner.Point(its.element, const_cast<void*>(each));
            });
            break;
        }
        default:
            break;
        }
    }

    // False for plain values, so that long lists of them aren't walked.
    static bool CanRefer(const Type& type) { return type.kind >= Type::Kind::Record; }

    std::unordered_map<int32_t, Object*> m_copies;  // by the id of the original
    std::vector<Component*> m_components;
};
}  // namespace

SceneObject* Clone(SceneObject& original, SceneObject* parent) {
    Cloner cloner;
    SceneObject* copy = cloner.Copy(original, parent, true);
    cloner.PointReferences();
    copy->Wake();
    return copy;
}
