#pragma once

#include <map>
#include <string>
#include <vector>

#include <glm/glm.hpp>

#include "engine/component.h"
#include "engine/reflect.h"

class Material;
class MeshRenderer;
class Model;

// Shows a model: its parts become named children of this object when it is created, and its clips can be played by the
// ClipPlayer on it (made when the model has any). In a template:
//
//     Gardener   ModelRenderer model=Model/Resident colours.Skin=#aedcf5   ClipPlayer default=Walk
class ModelRenderer : public Component {
public:
    void OnCreate() override;

    // Shows another one instead. What the template has hung on parts that the other one has, too, goes with them.
    void SetModel(const Model* model);

    // Takes over the colours that another one was given.
    void ColourLike(const ModelRenderer& other);

    // How far its top sways in the wind, in metres. Trees do.
    void SetSway(float sway);

    FIELDS(m_model, m_sway, m_shade, m_castsShadow, m_colours, m_material)

private:
    void Build();
    void TakeDown();
    void Colour(MeshRenderer& part) const;

    const Model* m_model = nullptr;
    float m_sway = 0;
    float m_shade = 1;  // how deep shadows are on it; people keep a friendly face in them with 0.5
    bool m_castsShadow = true;
    std::map<std::string, glm::vec4> m_colours;  // in place of those of its materials, by their names
    const Material* m_material = nullptr;        // in place of all of theirs
    std::vector<Ref<SceneObject>> m_madeParts;
    std::vector<Ref<SceneObject>> m_namedParts;  // children of the template that have become parts
};
