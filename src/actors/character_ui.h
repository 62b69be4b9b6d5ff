#pragma once

#include "hud/world_widget.h"

class CharacterData;
class ChildData;
class FloatingUI;

// What the world shows over a resident or a child. Each has one of their own, for life.
class CharacterUI : public WorldWidget {
public:
    // Null in a scene where nothing can float.
    static CharacterUI* Create();
    void Init(SceneObject* target, CharacterData* data);
    void Init(SceneObject* target, ChildData* data);

    Ref<FloatingUI> m_floatingUI;  // the bubble that the world has hung over them
    CharacterData* m_characterData = nullptr;  // one of these two
    ChildData* m_childData = nullptr;
};
