#include "scenes/scene_ahead.h"

#include <fstream>

#include "engine/component_type.h"
#include "engine/picture/model.h"
#include "engine/resources.h"
#include "engine/template_line.h"

REGISTER_COMPONENT(SceneAhead);

void SceneAhead::OnStart() { StartRoutine(ReadModels()); }

Routine SceneAhead::ReadModels() {
    Collect("Scenes/" + m_scene);
    for (const std::string& model : m_models) co_await Resources::LoadLater<Model>(model);
}

void SceneAhead::Collect(const std::string& path) {
    if (!m_templates.insert(path).second) return;
    std::ifstream file(Resources::Root() / (path + ".txt"));
    const std::string text(std::istreambuf_iterator(file), {});
    const auto visit = [&](auto& self, const TemplateLine& line) -> void {
        for (const TemplateLine::Item& item : line.items) {
            if (item.key == "use") Collect(item.value);
            if (item.key == "model" && Resources::Exists<Model>(item.value)) m_models.insert(item.value);
        }
        for (const TemplateLine& child : line.children) self(self, child);
    };
    for (const TemplateLine& line : TemplateLine::ParseAll(text, path)) visit(visit, line);
}
