#pragma once

#include <memory>
#include <vector>

#include "engine/component.h"

class Material;

// Anything with a surface: part of a model, the sky, the sea. It wears one material for each of its colours' places,
// shared with everything made of the same stuff until it gets one of its own.
class Renderer : public Component {
public:
    int MaterialCount() const { return static_cast<int>(m_materials.size()); }
    const Material& SharedMaterial(int index = 0) const { return *m_materials.at(index); }
    bool HasPattern() const;  // on one of them
    // This object's own copy, made at the first call. What is changed in it shows in the next picture.
    Material& OwnMaterial(int index = 0);
    // Wears that material; whoever else holds it may go on changing it.
    void SetMaterial(int index, std::shared_ptr<const Material> material);

protected:
    void ResetMaterials(std::vector<std::shared_ptr<const Material>> materials);

private:
    std::vector<std::shared_ptr<const Material>> m_materials;
    std::vector<Material*> m_own;
};
