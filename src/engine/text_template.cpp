/*
 * Turns a readable text into a template and builds objects from it as often as wanted. Parse
 * splits the text into lines, a TemplateTree resolves them, and Fill flattens that tree into lists
 * of objects, parts and links that refer to one another by index. Build goes through the lists: it
 * makes the objects with their components, copies the authored fields, sets the references and
 * wakes the roots last.
 */
#include "engine/text_template.h"

#include "engine/resources.h"
#include "engine/scene.h"
#include "engine/template_tree.h"

namespace {
REGISTER_INTERFACE(SceneObject);

[[maybe_unused]] const bool loadsTemplates = Resources::AddLoader<Template>(
    {".txt"}, [](Resources::File& file) { return Template::Parse(file.bytes, file.path + ".txt"); });

[[maybe_unused]] const bool buildsScenes = [] {
    Scenes::SetBuilder([](const std::string& name) {
        const Template* scene = Resources::Load<Template>("Scenes/" + name);
        if (scene) scene->Build();
        return scene != nullptr;
    });
    return true;
}();
}  // namespace

// A component with the fields that were authored; they are copied from one that never lives.
struct Template::Part {
    const ComponentType* type;
    std::unique_ptr<Component> values;
    // Build copies these alone; the other fields keep what a new component has.
    std::vector<const Field*> authored;
    bool isEnabled;
};

struct Template::Object {
    std::string name;
    std::string tag;
    int layer;
    bool isActive;
    std::optional<glm::vec3> position, scale;
    std::optional<glm::quat> rotation;
    int parent;  // -1: a root
    // How many of m_parts are its own. They follow those of the object before, so no start index
    // is kept.
    uint32_t parts;
};

// A reference inside the tree: the way to the field, and what it points to.
struct Template::Link {
    uint32_t from;
    std::vector<TemplateStep> steps;
    const Type* type;
    uint32_t object;
    int part;  // -1: the object itself
};

// Defined here because Object, Part and Link are incomplete in the header, and a vector must know
// its element to destroy it.
Template::Template() = default;
Template::~Template() = default;

std::unique_ptr<Template> Template::Parse(std::string_view text, std::string file) {
    std::unique_ptr<Template> made(new Template);
    made->m_lines = TemplateLine::ParseAll(text, std::move(file));
    // The tree points into m_lines, so these are filled first. It is gone after this line: Fill
    // moves or copies out what stays.
    made->Fill(TemplateTree(made->m_lines));
    return made;
}

static void* Follow(Component& component, const std::vector<TemplateStep>& steps) {
    // Offsets count from the start of the whole component, which dynamic_cast to void* finds from
    // any base. A step with offset 40 and no list, then one with offset 8, a list and index 2,
    // lead 48 bytes on and then to element 2 of that list.
    void* at = dynamic_cast<void*>(&component);
    for (const TemplateStep& step : steps) {
        at = static_cast<char*>(at) + step.offset;
        if (step.list) at = step.list->at(at, step.index);
    }
    return at;
}

void Template::Fill(const TemplateTree& tree) {
    struct Numbers {
        int object;
        uint32_t firstPart;
    };
    std::unordered_map<const TemplateNode*, Numbers> numbers;
    const auto add = [&](auto& self, TemplateNode& node, int parent) -> void {
        const int index = int(m_objects.size());
        // Depth first, so a parent's index is known to its children. A first root with two parts
        // gets {0, 0}, its first child {1, 2}.
        numbers[&node] = {index, uint32_t(m_parts.size())};
        m_objects.push_back({std::move(node.name), std::move(node.tag), node.layer, node.isActive, node.position,
                             node.scale, node.rotation, parent, uint32_t(node.parts.size())});
        for (TemplateNode::Part& part : node.parts)
            m_parts.push_back({part.type, std::move(part.values), std::move(part.authored), part.isEnabled});
        for (const auto& child : node.children) self(self, *child, index);
    };

    // All targets are looked up before add moves the names out of the nodes. One that isn't found
    // stays here as null, which keeps the indices equal to those of the references.
    std::vector<const TemplateNode*> targets;
    for (const TemplateReference& reference : tree.References()) {
        targets.push_back(tree.Find(reference));
        if (!targets.back())
            reference.line->Mistake(reference.lineNumber,
                                    fmt::format("there is no object {} here for {}", reference.name, reference.field));
    }
    for (const auto& root : tree.Roots()) add(add, *root, -1);

    for (size_t i = 0; i < targets.size(); ++i) {
        if (!targets[i]) continue;
        const TemplateReference& reference = tree.References()[i];
        const Numbers target = numbers.at(targets[i]);
        Link link{numbers.at(reference.from).firstPart + uint32_t(reference.part), reference.steps, reference.type,
                  uint32_t(target.object), -1};
        if (reference.type != &TypeOf<Ref<SceneObject>>()) {
            const uint32_t count = m_objects[size_t(target.object)].parts;
            void* field = Follow(*m_parts[link.from].values, link.steps);
            // The first component that the field accepts is taken, in the order of the parts. With
            // none, only this link is dropped.
            uint32_t part = 0;
            while (part < count && !link.type->refer(field, m_parts[target.firstPart + part].values.get())) ++part;
            if (part == count) {
                reference.line->Mistake(reference.lineNumber,
                                        fmt::format("{} has no component for {}, a {}", reference.name, reference.field,
                                                    reference.type->name));
                continue;
            }
            link.part = int(target.firstPart + part);
        }
        m_links.push_back(std::move(link));
    }
}

SceneObject* Template::Build(SceneObject* parent, const Place* place) const {
    if (m_objects.empty()) return nullptr;
    std::vector<SceneObject*> objects;
    std::vector<Component*> components;
    objects.reserve(m_objects.size());
    components.reserve(m_parts.size());
    for (const Object& its : m_objects) {
        SceneObject* object = its.parent < 0 ? SceneObject::CreateAsleep(its.name, parent)
                                             : SceneObject::Create(its.name, objects[size_t(its.parent)]);
        objects.push_back(object);
        object->SetTag(its.tag);
        object->SetLayer(its.layer);
        if (!its.isActive) object->SetActive(false);
        if (its.position) object->SetLocalPosition(*its.position);
        if (its.rotation) object->SetLocalRotation(*its.rotation);
        if (its.scale) object->SetLocalScale(*its.scale);
        for (uint32_t i = 0; i < its.parts; ++i) {
            // components grows in step with m_parts, so its size is the index of the next part.
            const Part& part = m_parts[components.size()];
            Component* component = object->Add(*part.type);
            components.push_back(component);
            if (!part.isEnabled) component->SetEnabled(false);
            if (part.authored.empty()) continue;
            void* to = dynamic_cast<void*>(component);
            const void* from = dynamic_cast<const void*>(part.values.get());
            for (const Field* field : part.authored) field->type().copy(field->In(to), field->In(from));
        }
    }
    // Links wait until here because a target may be made after the object that refers to it, and
    // because copying an authored field would overwrite the reference.
    for (const Link& link : m_links) {
        ::Object* target = link.part < 0 ? static_cast<::Object*>(objects[link.object]) : components[size_t(link.part)];
        link.type->refer(Follow(*components[link.from], link.steps), target);
    }
    // Done before waking, so that the components wake at their final place.
    if (place) {
        objects.front()->SetPosition(place->position);
        objects.front()->SetRotation(place->rotation.value_or(objects.front()->LocalRotation()));
    }
    // A root may have ended since it was made, as when another one woke, so each is checked at its
    // turn.
    for (size_t i = 0; i < m_objects.size(); ++i)
        if (m_objects[i].parent < 0 && objects[i]->IsAlive()) objects[i]->Wake();
    return objects.front();
}

SceneObject* CreateFrom(std::string_view path, SceneObject* parent) {
    const Template* found = Resources::Load<Template>(path);
    return found ? found->Build(parent) : nullptr;
}
