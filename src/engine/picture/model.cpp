/*
 * Makes .glb files loadable as Model resources and turns a loaded model into a tree of scene
 * objects. Build goes over the parts twice: first it finds or makes their objects and sets their
 * poses, then it gives them meshes and skeletons. The renderers keep pointers to the model's
 * matrices, so the model must outlive their use of them.
 */
#include "engine/picture/model.h"

#include "engine/picture/mesh.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/resources.h"
#include "engine/scene_object.h"

[[maybe_unused]] static const bool s_loads = Resources::AddLoader<Model>(
    {".glb"}, [](Resources::File& file) { return Model::Read(file.bytes); }, Resources::Thread::Any);

namespace {
SceneObject* ChildOf(const SceneObject* parent, const std::string& name) {
    const auto children = parent->Children();
    const auto found =
        std::find_if(children.begin(), children.end(), [&](const SceneObject* child) { return child->Name() == name; });
    return found == children.end() ? nullptr : *found;
}
}  // namespace

std::vector<Ref<SceneObject>> Model::Build(SceneObject* parent) const {
    std::vector<Ref<SceneObject>> objects;
    objects.reserve(parts.size());
    for (const Part& part : parts) {
        // Parents stand before their children in the list, so the object above has been entered
        // already.
        SceneObject* above = part.parent < 0 ? parent : objects[part.parent].Get();
        SceneObject* object = ChildOf(above, part.name);
        // A template may hang a child straight below the parent under the name of a joint deep in
        // the tree. It is found here, and SetParent below moves it to its true place.
        if (!object && above != parent) object = ChildOf(parent, part.name);
        if (!object) {
            object = SceneObject::Create(part.name, above);
            object->SetLayer(parent->Layer());
        }
        object->SetParent(above, Keep::LocalPose);
        object->SetLocalPosition(part.position);
        object->SetLocalRotation(part.rotation);
        object->SetLocalScale(part.scale);
        objects.emplace_back(object);
    }
    // A second round, since the joints of a skeleton may be parts that come after the one that
    // wears it.
    for (size_t i = 0; i < parts.size(); ++i) {
        if (parts[i].mesh < 0) continue;
        MeshRenderer* renderer = objects[i]->GetOrAdd<MeshRenderer>();
        renderer->SetMesh(meshes[parts[i].mesh]);
        if (parts[i].skeleton < 0) continue;
        const Skeleton& skeleton = skeletons[parts[i].skeleton];
        std::vector<Ref<SceneObject>> joints;
        for (const int joint : skeleton.joints) joints.push_back(objects[joint]);
        renderer->SetSkeleton(std::move(joints), &skeleton.toJoint);
    }
    return objects;
}
