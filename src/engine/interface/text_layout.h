#pragma once

#include <string>
#include <string_view>
#include <vector>

#include <glm/glm.hpp>

#include "engine/interface/fonts.h"

// A text laid out in lines. Needs no graphics card.
//
// Tags: <color=#ef6a5a>…</color> (also names such as red), <b>…</b>. Anything else in angle brackets stands as it is.
class TextLayout {
public:
    struct Look {
        float size = 32;  // of an em, in units of the canvas
        bool bold = true;
        bool tags = true;
        float lineHeight = 1;            // times the usual
        std::string_view language = {};  // the game's when empty
        bool evenDigits = false;         // all equally wide: a number that runs doesn't jitter
    };
    struct Glyph {
        Fonts::Glyph glyph;
        glm::vec2 pen;        // from the top left corner of the text; y runs down to negative values
        bool tinted = false;  // by a tag
        glm::vec4 colour{1};
    };
    struct Line {
        uint32_t firstGlyph;
        uint32_t endGlyph;
        float width;
    };

    TextLayout() = default;
    // Breaks lines at the width; one that is 0 or less never breaks any.
    TextLayout(std::string_view text, const Look& look, float width);

    // The same with the largest size from the look's down to the smallest that fits the room without cutting a word.
    static TextLayout Fitting(std::string_view text, Look look, float smallest, glm::vec2 room, bool wrap);
    // Cuts what doesn't fit the room and puts "…" in its place.
    static TextLayout Cut(std::string_view text, const Look& look, glm::vec2 room, bool wrap);

    // In lines of about the same length, no more of them than the width asks for, so that none ends in a lonely word.
    static TextLayout Balanced(std::string_view text, const Look& look, float width);

    // How wide the text is on one line (of several, the widest).
    static float WidthOf(std::string_view text, const Look& look) { return TextLayout(text, look, 0).Extent().x; }

    glm::vec2 Extent() const { return m_extent; }
    float Size() const { return m_size; }  // of an em, after fitting
    const std::vector<Glyph>& Glyphs() const { return m_glyphs; }
    const std::vector<Line>& Lines() const { return m_lines; }

    // On a single line: where the caret stands before that byte, and the byte whose caret is nearest.
    float CaretAt(size_t byte) const;
    size_t ByteAt(float x, std::string_view text) const;

private:
    void AddParagraph(std::string_view text, std::string_view bold, const Look& look,
                      const std::vector<glm::vec4>& colours, float width);

    std::vector<Glyph> m_glyphs;
    std::vector<Line> m_lines;
    glm::vec2 m_extent{0};
    float m_size = 0;
    float m_lineAdvance = 0;
    bool m_cutsWords = false;  // one was too long for a line
};

// Colours by name or as #rrggbb and #rrggbbaa. False when it is neither.
bool ReadColour(std::string_view text, glm::vec4& colour);
