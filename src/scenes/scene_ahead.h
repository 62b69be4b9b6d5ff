#pragma once

#include <set>
#include <string>

#include "engine/component.h"
#include "engine/reflect.h"

// Reads the models of the scene that comes next, on other threads, while the player looks at this one.
class SceneAhead : public Component {
public:
    void OnStart() override;

    FIELDS(m_scene)

private:
    Routine ReadModels();
    void Collect(const std::string& path);  // also from the templates that this one uses

    std::string m_scene;
    std::set<std::string> m_templates, m_models;
};
