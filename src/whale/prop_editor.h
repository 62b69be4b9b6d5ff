#pragma once

#include <functional>

#include "engine/interface/pointer.h"
#include "player/prop_data.h"
#include "ui/ui_component.h"

// A prop that stands somewhere and can be moved there. While its editor is enabled it follows drags of the handle, on
// which it sets PropMoveHandle::m_onDrag.
struct IEditorbleProp {
    virtual ~IEditorbleProp() = default;
    virtual void DisableEditor() = 0;
    virtual void EnableEditor(SceneObject& handle) = 0;
};

// Hangs beside the prop that is edited, and is dragged in its place.
class PropMoveHandle : public Component, public DragHandler {
public:
    std::function<void(const glm::vec2& way)> m_onDrag;  // in pixels, since the last call

    void OnBeginDrag(const PointerEvent&) override {}
    void OnDrag(const PointerEvent& event) override {
        if (m_onDrag) m_onDrag(event.delta);
    }
    void OnEndDrag(const PointerEvent&) override {}
};

// Edits one placed prop: marks it, hangs the handle beside it, and keeps its record.
class PropEditorUI : public UIComponent {
public:
    using GetPropData = std::function<PropBase*(const std::string& guid)>;  // the stored record, or null

    void Init(const ActiveProp& target, GetPropData getPropData);
    void OnSave();
    void OnClose();
    void OnRemoveProp();  // destroys it in the scene; whoever placed it forgets its records
};

// Turns it about one of its axes.
class PropEditorMenuUI : public UIComponent {
public:
    enum class Axis : uint8_t { Axis_X, Axis_Y, Axis_Z };

    void Set(const ActiveProp& model);
    void ChangeAxis(Axis axis);
    void ChangeAxis();  // the next one
    void OnRotation(float value);
};
