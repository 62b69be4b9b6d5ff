#pragma once

#include <functional>
#include <map>

#include "engine/clip_player.h"
#include "engine/reflect.h"

// How a special visitor arrives: a seed as large as a house comes down, and out of it steps whoever was bought. It is
// seen along m_viewPoint, whose clip says how long the seed takes. The visitors stand below "Special", each named with
// their id, and greet as soon as they are switched on. Until it begins, nothing of it is seen.
class SpecialCreate : public Component {
public:
    // The callback comes at its end, when the show itself is gone.
    Routine Intro(int32_t specialID, std::function<void()> callback);
    void Finish(const std::function<void()>& callback);  // what it leaves behind, for those who skip it

    void OnCreate() override;

    Ref<ClipPlayer> m_viewPoint;

    FIELDS(m_viewPoint, m_dandelion)

private:
    Ref<ClipPlayer> m_dandelion;
    std::map<int32_t, Ref<SceneObject>> m_specials;
};
