#pragma once

#include "engine/component.h"

class ClipPlayer;

// A way through the water of a bowl, which pets swim again and again. It stands below the bowl's AquariumPropAgent,
// under the name that pets have as their PathType; its clip moves the object that has the ClipPlayer, or what is below.
class AquaPetPath : public Component {
public:
    // A pet from that template, on its own copy of this path. No two of them swim abreast.
    SceneObject* AddPet(std::string_view model, SceneObject* parent);

    void OnCreate() override;

private:
    SceneObject* Set(std::string_view model);

    Ref<ClipPlayer> m_path;
    int m_copies = 0;
};
