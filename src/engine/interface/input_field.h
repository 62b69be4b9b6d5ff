#pragma once

#include <functional>
#include <string>

#include "engine/interface/label.h"
#include "engine/interface/pointer.h"
#include "engine/scene_object.h"

class Rect;

// One line of text that the player types. Its child "Text" shows it; its child "Placeholder" shows while it is empty.
// What an input method is still composing belongs to the text, and stays when the input ends.
class InputField : public InterfacePart, public ClickHandler, public PressHandler, public DragHandler {
public:
    const std::string& Text() const { return m_text; }
    void SetText(std::string text);
    bool IsInteractable() const { return m_interactable; }
    void SetInteractable(bool interactable);

    // Takes what is typed from now on; one field does at a time.
    void Focus();
    void Unfocus();
    // The player has tapped elsewhere, or is done. Where something has to stand, that ends nothing before it does.
    void Leave();
    bool HasFocus() const;
    // The text is only a proposal: what is typed takes its place, also after a first tap into it, which means the
    // field.
    void Offer();
    static InputField* Focused();

    // Every change, also by SetText: the listener may change the text again.
    void SetOnChanged(std::function<void(const std::string&)> changed) { m_onChanged = std::move(changed); }

    void OnCreate() override;
    void OnDisable() override { Unfocus(); }
    void OnFrame() override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent&) override {}
    void OnPointerClick(const PointerEvent&) override { Focus(); }
    void OnBeginDrag(const PointerEvent&) override {}
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent&) override {}

    void Draw(Brush& brush, const Area& own) const override;
    bool TakesTouch(glm::vec2 at, const Area& own) const override { return own.Contains(at); }
    void EnterChildren(Brush::Context& context, const Area& own) const override;
    LOOKS_FOLLOW_FIELDS(HasFocus(), ShowsCaret(), m_caret, m_anchor)
    FIELDS(m_text, m_interactable, m_required, m_label, m_placeholder, m_caretColor, m_selectionColor)

private:
    struct Draft {
        std::string text;
        size_t caret = 0;
        size_t anchor = 0;
    };

    void Type(std::string_view text);
    void Compose(const std::string& text);
    void KeepComposed();
    void Erase(size_t from, size_t to);
    void SelectAll();
    void MoveTo(size_t byte, bool selects);
    void Changed();
    void Show();
    bool ShowsCaret() const;
    size_t ByteUnder(glm::vec2 screen) const;
    // From one byte to another, as the label sees it.
    Area Span(const Rect& room, size_t from, size_t to) const;
    void TellCaret() const;

    std::string m_text;
    bool m_interactable = true;
    bool m_required = false;
    Ref<Label> m_label;
    Ref<SceneObject> m_placeholder;
    glm::vec4 m_caretColor{0.25f, 0.56f, 0.6f, 1};
    glm::vec4 m_selectionColor{0.5f, 0.82f, 0.84f, 0.5f};
    size_t m_caret = 0;   // bytes
    size_t m_anchor = 0;  // the other end of the selection
    bool m_isOffered = false;
    double m_moved = 0;      // when the caret last moved: it is steady for a moment then
    std::string m_composed;  // by an input method that hasn't finished it
    Draft m_before;          // what stands there without it
    std::function<void(const std::string&)> m_onChanged;
};
