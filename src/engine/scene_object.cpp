/*
 * Keeps a tree of named objects and works out their world poses on demand. A root sits in its
 * scene's list, any other object in its parent's, and Siblings() picks the right one for whoever
 * moves or sorts. Waking, moving and SetActive end in Engine::Refresh. Setters of the local pose
 * only mark the world pose stale, down the tree; getters compute it again, up the tree, when
 * somebody asks.
 */
#include "engine/scene_object.h"

#include "engine/engine.h"
#include "engine/log.h"
#include "engine/scene.h"

SceneObject* SceneObject::CreateAsleep(std::string name, SceneObject* parent) {
    if (parent && !parent->IsAlive()) ThrowAbsentReference(typeid(SceneObject).name());
    Scene* scene = parent ? parent->m_scene : &Scenes::Active();
    auto* object = new SceneObject(std::move(name), scene);
    object->m_asleep = true;
    object->m_parent = parent;
    // Siblings() chooses the list by m_parent and m_scene, so both are set by now.
    object->Siblings().push_back(object);
    return object;
}

SceneObject::SceneObject(std::string name, Scene* scene) : m_name(std::move(name)), m_scene(scene) {}

SceneObject::~SceneObject() = default;

SceneObject* SceneObject::Create(std::string name, SceneObject* parent) {
    SceneObject* object = CreateAsleep(std::move(name), parent);
    object->Wake();
    return object;
}

void SceneObject::Wake() {
    m_asleep = false;
    RefreshActive();
}

void SceneObject::RefreshActive() {
    // Refresh takes a span of pointers, and `this` has no address of its own, hence the local
    // copy.
    SceneObject* const self = this;
    Engine::Get().Refresh({&self, 1});
}

void SceneObject::DestroyNow() {
    if (!IsAlive()) return;
    SceneObject* const self = this;
    Engine::Get().Destroy({&self, 1}, Farewell::Removed);
}

void SceneObject::Destroy(float afterSeconds) { Engine::Get().DestroyLater(*this, afterSeconds); }

std::string SceneObject::Path() const { return m_parent ? m_parent->Path() + "/" + m_name : m_name; }

void SceneObject::SetLayerOfTree(int layer) {
    ForEachInTree([layer](SceneObject& object) { object.SetLayer(layer); });
}

void SceneObject::SetActive(bool active) {
    m_activeSelf = active;
    RefreshActive();
}

std::vector<SceneObject*>& SceneObject::Siblings() const { return m_parent ? m_parent->m_children : m_scene->m_roots; }

int SceneObject::SiblingIndex() const {
    return static_cast<int>(std::ranges::find(Siblings(), this) - Siblings().begin());
}

void SceneObject::SetSiblingIndex(int index) {
    std::vector<SceneObject*>& siblings = Siblings();
    const auto from = siblings.begin() + SiblingIndex();
    const int last = static_cast<int>(siblings.size()) - 1;
    const auto to = siblings.begin() + (index < 0 ? last : std::min(index, last));
    // Rotating only the stretch between both places keeps the order of the others. In A B C D,
    // moving A to 2 gives B C A D, and moving D to 1 gives A D B C.
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
}

bool SceneObject::IsBelow(const SceneObject* ancestor) const {
    for (const SceneObject* object = this; object; object = object->m_parent)
        if (object == ancestor) return true;
    return false;
}

void SceneObject::Detach() {
    std::vector<SceneObject*>& siblings = Siblings();
    // The last children tend to go first.
    const auto place = std::find(siblings.rbegin(), siblings.rend(), this);
    // The base of a reverse iterator lies one past its element, so the base of the next one is the
    // element itself: in A B C, with `place` at B, that is B and not C.
    if (place != siblings.rend()) siblings.erase(std::next(place).base());
    m_parent = nullptr;
}

void SceneObject::SetParent(SceneObject* parent, Keep keep) {
    MoveTo(parent, parent ? parent->m_scene : m_scene, keep);
}

void SceneObject::KeepAcrossScenes() { MoveTo(nullptr, &Scenes::Kept(), Keep::WorldPose); }

void SceneObject::MoveTo(SceneObject* parent, Scene* scene, Keep keep) {
    // Already there: the place among the siblings stays too, rather than becoming the last.
    if (parent == m_parent && scene == m_scene) return;
    // Whoever came below a parent in its last hooks would go without their own.
    const bool isNoPlace = parent && (parent->IsBelow(this) || parent->m_dying || !parent->IsAlive());
    // An object put below itself would form a ring cut off from the scene, which the recursive
    // walks would never leave. IsBelow counts the object itself, so this covers its being its own
    // parent.
    if (m_dying || !IsAlive() || isNoPlace) {
        Log::Error("{} cannot be moved below {}", Path(), parent ? parent->Path() : scene->Name());
        return;
    }
    // Read before Detach, as all three follow from the old parent.
    const glm::vec3 position = Position();
    const glm::quat rotation = Rotation();
    const glm::vec3 scale = WorldScale();
    Detach();
    m_parent = parent;
    // Comes before Siblings(), which for a root reads m_scene. The whole tree has to change over,
    // since each object holds its own pointer to the scene.
    if (scene != m_scene) ForEachInTree([scene](SceneObject& object) { object.m_scene = scene; });
    Siblings().push_back(this);
    PoseChanged();
    if (keep == Keep::WorldPose) {
        const glm::vec3 around = parent ? parent->WorldScale() : glm::vec3(1);
        // A world scale of 6 below a parent of 2 becomes a local 3. On an axis where the parent is
        // 0 no value would do, so the local scale stays as it was.
        for (int axis = 0; axis < 3; ++axis)
            if (around[axis] != 0) m_scale[axis] = scale[axis] / around[axis];
        SetRotation(rotation);
        SetPosition(position);
    }
    RefreshActive();
}

SceneObject* SceneObject::FollowPath(std::span<SceneObject* const> among, std::string_view path) {
    // The whole path is tried as one name first, so a name that itself contains "/" can be found.
    // Below, a branch that leads nowhere lets the next one try: for "A/B/C", both a child "A" and
    // a child "A/B" are followed.
    for (SceneObject* object : among)
        if (object->m_name == path) return object;
    // The rest of the path, below each object whose name it begins with.
    for (SceneObject* object : among)
        if (path.size() > object->m_name.size() && path[object->m_name.size()] == '/' &&
            path.starts_with(object->m_name))
            if (SceneObject* found = FollowPath(object->m_children, path.substr(object->m_name.size() + 1)))
                return found;
    return nullptr;
}

SceneObject* SceneObject::FindBelow(std::span<SceneObject* const> among, std::string_view name) {
    for (SceneObject* object : among) {
        if (object->m_name == name) return object;
        if (SceneObject* found = FindBelow(object->m_children, name)) return found;
    }
    return nullptr;
}

SceneObject* SceneObject::Find(std::string_view name) {
    if (SceneObject* found = FindChild(name)) return found;
    return m_name == name ? this : FindBelow(m_children, name);
}

SceneObject& SceneObject::Need(std::string_view name) {
    if (SceneObject* found = Find(name)) return *found;
    ThrowAbsentReference(std::string(name).c_str());
}

void SceneObject::PoseChanged() {
    // Everything below a stale object is stale already, so the walk can stop here. Moving an
    // object many times between two questions walks its tree once.
    if (m_poseStale) return;
    m_poseStale = true;
    for (SceneObject* child : m_children) child->PoseChanged();
}

void SceneObject::RefreshPose() const {
    // Scaling the columns of the rotation and putting the position in the fourth gives scale
    // first, then rotation, then translation.
    const glm::mat3 turned(m_rotation);
    const glm::mat4 local(glm::vec4(turned[0] * m_scale.x, 0), glm::vec4(turned[1] * m_scale.y, 0),
                          glm::vec4(turned[2] * m_scale.z, 0), glm::vec4(m_position, 1));
    // ToWorld() refreshes a stale parent first, so no object becomes fresh below a stale one;
    // PoseChanged relies on that.
    m_toWorld = m_parent ? m_parent->ToWorld() * local : local;
    // Multiplied separately, because a matrix with uneven scales in it no longer yields a pure
    // rotation.
    m_worldRotation = m_parent ? m_parent->Rotation() * m_rotation : m_rotation;
    m_poseStale = false;
    ++m_poseVersion;
}

void SceneObject::SetLocalPosition(const glm::vec3& position) {
    m_position = position;
    PoseChanged();
}

void SceneObject::SetLocalRotation(const glm::quat& rotation) {
    m_rotation = rotation;
    PoseChanged();
}

void SceneObject::SetLocalScale(const glm::vec3& scale) {
    m_scale = scale;
    PoseChanged();
}

const glm::mat4& SceneObject::ToWorld() const {
    if (m_poseStale) RefreshPose();
    return m_toWorld;
}

glm::vec3 SceneObject::Position() const { return ToWorld()[3]; }

glm::quat SceneObject::Rotation() const {
    if (m_poseStale) RefreshPose();
    return m_worldRotation;
}

// Multiplies axis by axis and leaves rotations out: below a parent of (2, 1, 1), a child of scale
// 1 reads (2, 1, 1) however it is turned.
glm::vec3 SceneObject::WorldScale() const { return m_parent ? m_parent->WorldScale() * m_scale : m_scale; }

uint32_t SceneObject::PoseVersion() const {
    // The count grows in RefreshPose alone, so a pending change has to be worked out before it
    // shows. Several changes between two calls count as one.
    if (m_poseStale) RefreshPose();
    return m_poseVersion;
}

void SceneObject::SetPosition(const glm::vec3& position) {
    if (!m_parent) return SetLocalPosition(position);
    const glm::mat4& around = m_parent->ToWorld();
    const bool isFlat = glm::determinant(glm::mat3(around)) == 0;  // scaled to nothing: every place in it is the same
    SetLocalPosition(isFlat ? glm::vec3(0) : glm::vec3(glm::inverse(around) * glm::vec4(position, 1)));
}

void SceneObject::SetRotation(const glm::quat& rotation) {
    // World rotation is parent times local, so the parent's inverse goes on the left.
    SetLocalRotation(m_parent ? glm::inverse(m_parent->Rotation()) * rotation : rotation);
}

void SceneObject::LookAt(const glm::vec3& target, const glm::vec3& up) {
    const glm::vec3 towards = target - Position();
    if (glm::dot(towards, towards) == 0) return;
    const glm::vec3 forward = glm::normalize(towards);
    // Builds the three axes with forward as +z: up (0, 1, 0) and forward (0, 0, 1) give right (1,
    // 0, 0), which is no rotation at all.
    glm::vec3 right = glm::cross(up, forward);
    if (glm::dot(right, right) < 1e-12f) right = glm::cross(Forward(), forward);  // straight up or down
    // The present forward lies on the same line too, so there is no axis to take and the rotation
    // stays.
    if (glm::dot(right, right) < 1e-12f) return;
    right = glm::normalize(right);
    SetRotation(glm::quat_cast(glm::mat3(right, glm::cross(forward, right), forward)));
}

Component* SceneObject::Add(const ComponentType& type) {
    Component* component = m_components.emplace_back(type.make()).get();
    // Owner and kind are set before Begin, so that code run from there can reach the object
    // through the component. The pointer stays good when the list grows, since the list holds
    // unique_ptrs.
    component->m_owner = this;
    component->m_kind = &type;
    Engine::Get().Begin(*component);
    return component;
}

void SceneObject::Remove(Component* component) {
    if (component) Engine::Get().Remove(*component);
}

void SceneObject::CreateNow(Component& component) { Engine::Get().Create(component); }

void SceneObject::LetArrive(bool (*matches)(Component*), bool inactiveToo) {
    // Collected first and created afterwards: a hook may add components or children, which would
    // upset the lists being walked.
    std::vector<Component*> expected;
    ForEachInTree(
        [&](SceneObject& object) {
            for (const auto& component : object.m_components)
                if (component->IsExpected() && matches(component.get())) expected.push_back(component.get());
        },
        inactiveToo);
    for (Component* component : expected) HasArrived(*component);
}
