#pragma once

#include <optional>

#include "engine/interface/pointer.h"
#include "ui/ui_component.h"

// A sticker on a photograph. The chosen one has a frame: it is moved by that, and turned and sized by the handles at
// its corners. Lengths are units of the canvas.
class UIStickerEditor : public UIComponent, public DragHandler {
public:
    void OnCreate() override;
    void OnEnable() override;

    // The callbacks: it was chosen, it was changed, it is to go.
    void Set(std::string_view path, std::function<void(int32_t id)> select, std::function<void()> refresh,
             std::function<void(int32_t id)> remove);
    void OnSelect(bool selected);
    bool IsSelected() const { return m_isSelected; }
    // Back to what it was before the last change, and before all of them.
    void OnUndo();
    void OnReset();
    bool IsChanged() const { return !m_stack.empty(); }
    // From a point, as seen from the middle of the picture, to the sticker's rim; less than nothing on the sticker.
    float DistanceTo(const glm::vec2& point) const;

    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

    FIELDS_AFTER(UIComponent, m_rt, m_editor)

private:
    struct Undo {
        glm::vec2 m_position{0};
        glm::vec2 m_sizeDelta{0};
        float m_angle = 0;  // degrees
    };
    void Place(const Undo& pose);
    glm::vec2 Centre() const { return glm::vec2(m_rt->Owner()->Position()); }

    std::vector<Undo> m_stack;
    Ref<Rect> m_rt;
    Ref<Rect> m_editor;  // the frame; its children are the handles, and the button that removes the sticker
    bool m_isSelected = false;
    std::function<void(int32_t)> m_selectCallback;
    std::function<void()> m_refreshCallback;
    std::function<void(int32_t)> m_deleteCallback;

    Undo m_pose;                      // now,
    Undo m_begin;                     // and when the drag under way began
    std::optional<int32_t> m_finger;  // that drags it,
    bool m_isCtrl = false;            // by a handle, which stood there, so far from the centre
    glm::vec2 m_pressed{0};
    float m_distance = 1;
};
