#pragma once

#include <functional>
#include <vector>

#include "common/ordered_map.h"
#include "engine/component.h"
#include "engine/reflect.h"
#include "player/prop_data.h"

struct DSWhale_Prop;

// Holds what the player has set upon the whale: each thing is pinned to a triangle of its skin, and goes with it.
class WhalePropAgent : public Component {
public:
    // Pins a new one where the line from the whale's middle to the camera leaves the skin. False, and no call, when
    // nothing can stand there.
    bool SetProp(const DSWhale_Prop& prop, const std::function<void(const ActiveProp&)>& callback);
    void SetProp(const DSWhale_Prop& prop, std::shared_ptr<PropData> localData);  // brings back a stored one
    void TranslateProp(const ActiveProp& prop, const glm::vec3& position);

    // Takes it off the whale for good, with its stored record. Things that are merely destroyed come back next time.
    void Remove(std::string guid);

    const ActiveProp* GetActiveProp(const std::string& guid) const;
    void Refresh();  // forgets those that were destroyed
    bool IsEditing() const { return m_editorMode; }
    void EditorMode(bool on) { m_editorMode = on; }

    OrderedMap<int32_t, std::vector<ActiveProp>> m_activeProps;  // by kind

private:
    bool m_editorMode = false;
};
