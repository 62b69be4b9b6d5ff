#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/touchable_object.h"
#include "engine/reflect.h"
#include "engine/routine.h"

class ClipPlayer;

// The land that the whale has gained with its levels. Each level may bring a layer (DSWhale_Level::LandMark), which is
// there once the whale has gone past that level. Its template has the children
//
//     Object        a child for each layer, by its name in the table
//     ViewPoint     from where one sees the whole island
//     Views         perhaps a nearer view for some of the layers, by their names
//
// and clips: "default", which comes before all of them, and two for each layer: in "MeadowRises" it pushes up out of
// the ground, and in "Meadow" it stands there and is glad of it.
//
// The island's ways are made before any layer is shown, so what stands there has its obstacle outside of the layers.
class LandMark : public TouchableObject {
public:
    void OnCreate() override;
    // Shows exactly the layers that the whale's level has brought.
    void Rebuild();

    // What the whale's last level has brought comes in a show, as soon as the player looks.
    void OnLevelUp();
    // The show of the layer that has just come; none is named by a level that brings nothing. And how the island stands
    // after it, for those who skip it.
    Routine OnExpansion(std::string layerID);
    void FinishExpansion(const std::string& layerID);

    // For clips: something pushes up there ("x,y,z"), birds fly off, and the ground trembles for so many tenths of a
    // second.
    void PushUp(const std::string& place);
    void Startle(const std::string& place);
    void Tremble(int32_t tenths);

    // Whether that layer stands there, and no clip moves it.
    bool IsGrown(std::string_view layerID) const;

    Ref<ClipPlayer> m_animation;
    std::vector<Ref<SceneObject>> m_layer;

private:
    SceneObject* ViewOf(const std::string& layerID) const;
    Tween FlyTo(SceneObject& view);
    float Begin(std::string_view clip);  // answers its seconds
    Routine HoldNews();
    Routine ThrowConfetti();
    void End();
    void Spawn(std::string_view effect, std::string_view place);

    Ref<SceneObject> m_view;  // along which the camera looks in a show
    glm::vec3 m_place{0};     // where that stands when nothing trembles
};

// What belongs to a layer but comes and goes by itself, like the blossom of its trees: its children show only while the
// layer stands there.
class GrowsWith : public Component {
public:
    void OnStart() override;
    void OnFrame() override;
    FIELDS(m_layer)

private:
    std::string m_layer;
    Ref<LandMark> m_land;
};
