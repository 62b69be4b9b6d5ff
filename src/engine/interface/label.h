#pragma once

#include <string>

#include "engine/interface/graphic.h"
#include "engine/interface/text_layout.h"

// A text. What doesn't fit is shrunk (fit), cut with "…" (cut), or runs over its rectangle. Tags: see TextLayout.
class Label : public Graphic {
public:
    enum class Align : uint8_t { Center, Left, Right, Top, TopLeft, TopRight, Bottom, BottomLeft, BottomRight };

    Label() { m_touch = false; }

    const std::string& Text() const { return m_text; }
    void SetText(std::string text) { m_text = std::move(text); }
    float FontSize() const { return m_fontSize; }
    void SetFontSize(float size) { m_fontSize = size; }
    // For a text that isn't in the game's language: "ja" gives it the letters that Japanese readers know.
    void SetLanguage(std::string_view language) { m_language = language; }
    void SetWrap(bool wrap) { m_wrap = wrap; }
    void SetCut(bool cut) { m_cut = cut; }
    void SetTags(bool tags) { m_tags = tags; }

    // How large a text would be in the manner of this label: on one line, or within a width.
    float WidthOf(std::string_view text) const { return TextLayout::WidthOf(text, Look()); }
    glm::vec2 ExtentOf(std::string_view text, float width) const { return TextLayout(text, Look(), width).Extent(); }

    // As it is shown in a room of that size.
    const TextLayout& Layout(glm::vec2 room) const;
    TextLayout::Look Look() const { return {m_fontSize, m_bold, m_tags, m_lineHeight, m_language, m_evenDigits}; }
    // Where the layout's top left corner lies, and the width that its lines are set in.
    glm::vec2 CornerIn(const Area& own, const TextLayout& layout) const;
    float LineAlign() const;

    void Draw(Brush& brush, const Area& own) const override;
    glm::vec2 ContentSize(float width) const override;
    bool HasContent() const override { return !m_text.empty(); }
    LOOKS_FOLLOW_FIELDS(Fonts::Language())
    FIELDS_AFTER(Graphic, m_text, m_fontSize, m_bold, m_align, m_wrap, m_fit, m_smallest, m_cut, m_lineHeight, m_tags,
                 m_evenDigits, m_language, m_shadowColor, m_shadowOffset)

private:
    std::string m_text;
    float m_fontSize = 32;
    bool m_bold = true;
    Align m_align = Align::Center;
    bool m_wrap = true;
    bool m_fit = false;
    float m_smallest = 10;
    bool m_cut = false;
    float m_lineHeight = 1;
    bool m_tags = true;
    bool m_evenDigits = false;  // for numbers that run
    std::string m_language;
    glm::vec4 m_shadowColor{0};
    glm::vec2 m_shadowOffset{0, -2};

    mutable TextLayout m_layout;
    mutable uint64_t m_layoutOf = 0;
};
