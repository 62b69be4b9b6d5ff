#pragma once

#include <memory>

#include "engine/component.h"
#include "engine/reflect.h"
#include "engine/resources.h"
#include "engine/world/shape.h"

class CollisionMesh;
class Model;

// What rays, touches and triggers find of an object. Its layer is the object's. Disabled colliders are not found.
class Collider : public Component {
public:
    // A trigger tells its object's components who enters and leaves it (OnTriggerEnter, OnTriggerLeave).
    bool IsTrigger() const { return m_isTrigger; }
    void SetTrigger(bool trigger) { m_isTrigger = trigger; }
    // In the object's space, as all sizes are.
    const glm::vec3& Center() const { return m_center; }
    void SetCenter(const glm::vec3& center) { Change(m_center, center); }

    // Where it is in the world, now.
    Bounds Around() const { return InWorld().Around(); }
    // The point itself when it lies inside.
    glm::vec3 ClosestPoint(const glm::vec3& point) const { return InWorld().Closest(point); }
    // Its shape as it stands in the world.
    virtual Shape InWorld() const = 0;

    void OnEnable() override;
    void OnDisable() override;

    FIELDS(m_isTrigger, m_center)

protected:
    template<class T> void Change(T& field, const T& value) {
        field = value;
        Changed();
    }

private:
    friend class ColliderIndex;
    void Changed();

    bool m_isTrigger = false;
    glm::vec3 m_center{0};
    uint32_t m_poseVersion = 0;  // of the pose that the index knows; 0: look again
    int m_slot = -1;             // in the index
};

class BoxCollider : public Collider {
public:
    const glm::vec3& Size() const { return m_size; }
    void SetSize(const glm::vec3& size) { Change(m_size, size); }
    Shape InWorld() const override;
    FIELDS_AFTER(Collider, m_size)

private:
    glm::vec3 m_size{1};
};

class SphereCollider : public Collider {
public:
    float Radius() const { return m_radius; }
    void SetRadius(float radius) { Change(m_radius, radius); }
    Shape InWorld() const override;
    FIELDS_AFTER(Collider, m_radius)

private:
    float m_radius = 0.5f;
};

// Upright in its object's space.
class CapsuleCollider : public Collider {
public:
    float Radius() const { return m_radius; }
    void SetRadius(float radius) { Change(m_radius, radius); }
    float Height() const { return m_height; }  // with both caps
    void SetHeight(float height) { Change(m_height, height); }
    Shape InWorld() const override;
    FIELDS_AFTER(Collider, m_radius, m_height)

private:
    float m_radius = 0.5f;
    float m_height = 2;
};

// A surface of triangles; it has no inside. Without a mesh of its own it takes the shapes of its model, which nobody
// needs to see, or else those that its object and all below it show when it is first enabled, as they were modelled.
class MeshCollider : public Collider {
public:
    // May be fed a new shape at any time; colliders can share one.
    void SetMesh(const std::shared_ptr<const CollisionMesh>& mesh) { Change(m_mesh, mesh); }
    const std::shared_ptr<const CollisionMesh>& Mesh() const { return m_mesh; }
    Shape InWorld() const override;
    void OnEnable() override;
    FIELDS_AFTER(Collider, m_model, m_glass)

private:
    const Model* m_model = nullptr;
    bool m_glass = true;  // what one sees through belongs to the model's shapes, too
    std::shared_ptr<const CollisionMesh> m_mesh;
};
