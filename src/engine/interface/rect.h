#pragma once

#include <string>
#include <string_view>

#include "engine/component_type.h"
#include "engine/interface/area.h"
#include "engine/interface/part.h"

// Which part of the parent a rectangle keeps to, in a word: "center", "top", "bottom-left", …; "fill" covers the
// parent, "fill-top", "fill-left", … one side of it, "fill-x" and "fill-y" its middle. Or in numbers, lower left and
// upper right corner of that part and the pivot: "0,0 1,1 0.5,0.5".
struct Anchors {
    glm::vec2 min{0.5f};
    glm::vec2 max{0.5f};
    glm::vec2 pivot{0.5f};
    bool operator==(const Anchors&) const = default;
};
template<> struct TextForm<Anchors> {
    static std::string Write(const Anchors& anchors);
    static bool Read(std::string_view text, Anchors& anchors);
};

// The axes along which a rectangle is as large as what it holds: a layout group, a text, or a sprite.
enum class Hug : uint8_t { None, Width, Height, Both };

// Whether a rectangle whose parent is as large as the picture stays clear of the device's notch and of the sides of a
// wide window, or, in one that stays clear of them, covers them again.
enum class Notch : uint8_t { Ignored, Clear, Covered };

// A rectangle on a canvas, placed relative to its parent's. Everything of the interface has one; the pivot is where the
// object itself lies, so moving, turning or scaling the object moves, turns or scales the rectangle and all below it.
//
//     Btn_Ok   at=bottom  position=0,40  size=300,120        300 by 120, 40 above the parent's lower edge
//     Content  at=fill    margin=20,110,20,20                all of the parent but a rim: left, top, right, bottom
class Rect final : public InterfacePart {
public:
    const Anchors& Place() const { return m_at; }
    void SetPlace(const Anchors& anchors) { m_at = anchors; }
    void SetAnchors(glm::vec2 min, glm::vec2 max) { m_at.min = min, m_at.max = max; }
    glm::vec2 Pivot() const { return m_at.pivot; }
    void SetPivot(glm::vec2 pivot) { m_at.pivot = pivot; }

    // What is kept free along the sides where it spans a part: left, top, right, bottom.
    void SetMargin(const glm::vec4& margin) { m_margin = margin; }

    // From the anchored point (or the middle of the anchored part, weighed by the pivot) to the pivot.
    glm::vec2 AnchoredPosition() const;
    void SetAnchoredPosition(glm::vec2 position);
    // How large it is now, and the rectangle around its pivot. The parents are asked, so this is right at any moment;
    // in a layout group and for sizes that follow a content it is what the last layout gave.
    glm::vec2 Size() const;
    // Where it spans a part of its parent, the margins on both sides change evenly.
    void SetSize(glm::vec2 size);
    void SetWidth(float width) { SetSize({width, Size().y}); }
    void SetHeight(float height) { SetSize({Size().x, height}); }
    Area Local() const;

    // As large as its content along those axes, and a rim if it has one; at least as large as its own size says, and at
    // most as its parent without its margins.
    Hug Hugs() const { return m_hug; }
    void SetHug(Hug hug) { m_hug = hug; }

    // A share of the room that a layout group has left over, along its direction; 0 keeps the size.
    float Stretch() const { return m_stretch; }
    void SetStretch(float share) { m_stretch = share; }
    // Moved by so many of its own sizes: (0, -1) is out of sight for what stands on the lower edge.
    void SetSlide(glm::vec2 sizes) { m_slide = sizes; }
    // Isn't there for as long as no label on it has a text and no image a sprite.
    bool IsLeftOut() const;
    // Left out by layout groups.
    bool IsFloating() const { return m_floating; }

    Rect* ParentRect() const;

    // For the layout. Its own size, whatever it holds, and what it would take in a parent of that size, its content
    // measured:
    glm::vec2 OwnSize() const { return m_size; }
    glm::vec2 Measure(glm::vec2 parent);
    // That size, and more where its content needs it along an axis that it hugs.
    glm::vec2 GrownFrom(glm::vec2 size) const;
    // Takes its place in the parent's rectangle by its anchors, or in the slot that a group gives it.
    void Settle(const Area& parent);
    void SettleIn(const Area& slot);

    void OnCreate() override;
    LOOKS_FOLLOW_FIELDS()
    FIELDS(m_at, m_position, m_size, m_margin, m_notch, m_slide, m_hug, m_hugRim, m_stretch, m_floating, m_hidesEmpty)

private:
    glm::vec2 SizeIn(glm::vec2 parent) const;
    glm::vec4 Kept() const;  // by the notch and a wide window, as a margin
    glm::vec4 Margin() const;
    void MoveOwner(glm::vec2 to);
    void TakeUpMoves();

    Anchors m_at;
    glm::vec2 m_position{0};
    glm::vec2 m_size{0};  // counts along the axes where it keeps to a point
    glm::vec4 m_margin{0};
    Notch m_notch = Notch::Ignored;
    glm::vec2 m_slide{0};
    Hug m_hug = Hug::None;
    glm::vec2 m_hugRim{0};  // how much larger than its content
    float m_stretch = 0;
    bool m_floating = false;
    bool m_hidesEmpty = false;

    glm::vec2 m_given{-1};   // the size that a group or a content gave, or -1
    glm::vec2 m_settled{0};  // where the owner was put, to notice when somebody moves it
    bool m_isSettled = false;
};
