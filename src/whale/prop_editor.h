#pragma once

#include <functional>

#include "engine/interface/pointer.h"
#include "player/prop_data.h"
#include "ui/ui_component.h"

class OpacityGroup;
class Slider;
class WorldAnchor;

// A prop that stands somewhere and can be moved there. While its editor is enabled it follows drags of the handle, by
// what it sets on its PropMoveHandle.
struct IEditorbleProp {
    virtual ~IEditorbleProp() = default;
    virtual void DisableEditor() = 0;
    virtual void EnableEditor(SceneObject& handle) = 0;
};

// Hangs beside the prop that is edited, and is dragged in its place.
class PropMoveHandle : public Component, public DragHandler {
public:
    std::function<void()> m_onBegin;
    std::function<void(const glm::vec2& way)> m_onDrag;  // in pixels, since the last call

    // On the side of the prop where more of the picture is. It never changes sides under a finger.
    void HangBeside(const SceneObject& prop);
    bool IsHeld() const { return m_isHeld; }

    void OnDisable() override { m_isHeld = false; }
    void OnBeginDrag(const PointerEvent&) override {
        m_isHeld = true;
        if (m_onBegin) m_onBegin();
    }
    void OnDrag(const PointerEvent& event) override {
        if (m_onDrag) m_onDrag(event.delta);
    }
    void OnEndDrag(const PointerEvent&) override { m_isHeld = false; }

private:
    bool m_isHeld = false;
};

// Edits one placed prop: marks it, hangs the handle beside it, and keeps its record.
class PropEditorUI : public UIComponent {
public:
    using GetPropData = std::function<PropBase*(const std::string& guid)>;  // the stored record, or null

    void Init(const ActiveProp& target, GetPropData getPropData);
    void OnSave();
    void OnClose();
    // Destroys it in the scene, and tells its guid: whoever placed it forgets its records.
    std::string OnRemoveProp();
    const SceneObject* Target() const { return m_target.m_tf.Get(); }  // none any more once somebody has destroyed it
    // What the player could want to see closer: the prop, but none that is on its way.
    const SceneObject* Resting() const { return m_move->IsHeld() ? nullptr : Target(); }

    void OnCreate() override;
    void OnLateFrame() override;

    FIELDS_AFTER(UIComponent, m_group, m_move)

private:
    void LetGo();  // of the prop edited so far, if there still is one

    Ref<OpacityGroup> m_group;
    Ref<PropMoveHandle> m_move;
    Ref<WorldAnchor> m_uiElement;
    ActiveProp m_target;
    Ref<IEditorbleProp> m_editorbleProp;
    GetPropData m_funcGetPropData;
};

// Turns it about one of its axes.
class PropEditorMenuUI : public UIComponent {
public:
    enum class Axis : uint8_t { Axis_X, Axis_Y, Axis_Z };
    static constexpr float MaxAngle = 180;

    void Set(const ActiveProp& model);
    void ChangeAxis(Axis axis);
    void ChangeAxis();  // the next one
    void OnRotation(float value);

    void OnCreate() override;

private:
    float& Angle() const;
    void ShowAngle();

    ActiveProp m_model;
    Axis m_axis = Axis::Axis_X;
    Ref<Slider> m_slider;
};
