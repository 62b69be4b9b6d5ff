/*
 * Lays a text out as lines of placed glyphs. The constructor takes the tags out, keeping weight
 * and colour by byte, and gives each paragraph between line feeds to AddParagraph, which shapes
 * it, breaks it and appends its lines. Fitting, Cut and Balanced lay the text out repeatedly with
 * other sizes, endings or widths and keep the one that suits. Shaped glyphs are measured in ems
 * and become canvas units only when they are placed.
 */
#include "engine/interface/text_layout.h"

#include "engine/reflect.h"
#include "engine/utf8.h"

bool ReadColour(std::string_view text, glm::vec4& colour) {
    static constexpr std::pair<std::string_view, uint32_t> Names[] = {
        {"white", 0xffffffff}, {"black", 0x000000ff},  {"red", 0xff0000ff},    {"green", 0x008000ff},
        {"blue", 0x0000ffff},  {"yellow", 0xffff00ff}, {"orange", 0xffa500ff}, {"grey", 0x808080ff},
        {"cyan", 0x00ffffff},  {"magenta", 0xff00ffff}};
    if (text.starts_with('#')) return TextForm<glm::vec4>::Read(text, colour);
    const auto named = std::find_if(std::begin(Names), std::end(Names), [&](auto& each) { return each.first == text; });
    if (named == std::end(Names)) return false;
    const uint32_t value = named->second;
    // The bytes are red, green, blue and alpha from the top down: 0xffa500ff gives 255, 165, 0 and
    // 255, so about 1, 0.65, 0 and 1.
    colour = glm::vec4(value >> 24, value >> 16 & 255, value >> 8 & 255, value & 255) / 255.0f;
    return true;
}

namespace {
// Named and hexadecimal colours have no negative channel, so this can mark a byte outside the
// colour tags.
constexpr glm::vec4 Untinted(-1);

// A text without its tags, and for each byte what they say.
struct Plain {
    std::string text;
    std::string bold;
    std::vector<glm::vec4> colours;  // empty when no tag tints anything
};

// The weights come back either as one for each byte or as a single one for the whole text. The
// constructor tells them apart by their length.
Plain TakeTags(std::string_view text, const TextLayout::Look& look) {
    Plain plain;
    if (!look.tags || text.find('<') == text.npos) {
        plain.text = text;
        plain.bold = std::string(1, look.bold);
        return plain;
    }
    // A stack, so that a closing tag brings back the colour around it. The lowest entry is never
    // popped.
    std::vector<glm::vec4> tints = {Untinted};
    // Counts nested tags on top of the look's own weight: a bold look starts at 1, and a closing
    // tag without its opening one is refused and stays as text.
    int bold = look.bold;
    const auto takeTag = [&](std::string_view tag) {
        glm::vec4 tint;
        if (tag == "b")
            ++bold;
        else if (tag == "/b" && bold > look.bold)
            --bold;
        else if (tag == "/color" && tints.size() > 1)
            tints.pop_back();
        else if (tag.starts_with("color=") && ReadColour(tag.substr(6), tint))
            tints.push_back(tint);
        else
            return false;
        return true;
    };
    for (size_t at = 0; at < text.size();) {
        if (text[at] == '<') {
            const size_t end = text.find('>', at);
            if (end != text.npos && takeTag(text.substr(at + 1, end - at - 1))) {
                at = end + 1;
                continue;
            }
        }
        plain.text += text[at++];
        plain.bold += static_cast<char>(bold > 0);
        // Untinted bytes get an entry too, so that a byte's index finds its colour.
        plain.colours.push_back(tints.back());
    }
    if (plain.bold.empty()) plain.bold = std::string(1, look.bold);
    return plain;
}

bool IsSpace(std::string_view text, uint32_t byte) { return text[byte] == ' ' || text[byte] == '\t'; }

// Every digit stands in the middle of the room that a 0 would have there.
std::vector<Fonts::Glyph> WithEvenDigits(std::vector<Fonts::Glyph> glyphs, std::string_view text, std::string_view bold,
                                         std::string_view language) {
    const auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
    // Replacing digits by zeros keeps the number of bytes, so the same weights and byte indices
    // fit both texts.
    std::string zeros(text);
    std::ranges::replace_if(zeros, isDigit, '0');
    const std::shared_ptr<const Fonts::Run> even = Fonts::Shape(zeros, bold, language);
    for (size_t i = 0; i < glyphs.size() && i < even->glyphs.size(); ++i) {
        Fonts::Glyph& glyph = glyphs[i];
        const Fonts::Glyph& room = even->glyphs[i];
        // A 1 with an advance of 0.4 in a room of 0.6 moves right by 0.1.
        if (isDigit(text[glyph.byte])) glyph.offset.x += (room.advance - glyph.advance) / 2;
        // The pens come from the zeros as well, otherwise what follows a digit would shift
        // whenever the digit changes.
        glyph.pen = room.pen;
        glyph.advance = room.advance;
    }
    return glyphs;
}
}  // namespace

TextLayout::TextLayout(std::string_view text, const Look& look, float width)
    : m_size(look.size), m_lineAdvance(look.size * Fonts::LineHeight * look.lineHeight) {
    const Plain plain = TakeTags(text, look);
    for (size_t from = 0;;) {
        const size_t end = std::min(plain.text.find('\n', from), plain.text.size());
        // A single weight is passed on whole, while a longer string is cut to the paragraph's
        // bytes.
        const auto part = [&](const auto& each) { return each.size() > 1 ? each.substr(from, end - from) : each; };
        std::vector<glm::vec4> colours;
        if (!plain.colours.empty())
            colours.assign(plain.colours.begin() + static_cast<ptrdiff_t>(from),
                           plain.colours.begin() + static_cast<ptrdiff_t>(end));
        const size_t first = m_glyphs.size();
        AddParagraph(std::string_view(plain.text).substr(from, end - from), part(plain.bold), look, colours, width);
        // AddParagraph counts from the start of its paragraph; from here on the bytes count from
        // the start of the text without tags.
        for (size_t i = first; i < m_glyphs.size(); ++i) m_glyphs[i].glyph.byte += static_cast<uint32_t>(from);
        // Tested after the paragraph is added, so a line feed at the end still opens an empty last
        // line: "a\n" gives two.
        if (end == plain.text.size()) break;
        from = end + 1;
    }
    for (const Line& line : m_lines) m_extent.x = std::max(m_extent.x, line.width);
    m_extent.y = m_size * (Fonts::Ascent + Fonts::Descent) + m_lineAdvance * static_cast<float>(m_lines.size() - 1);
}

void TextLayout::AddParagraph(std::string_view text, std::string_view bold, const Look& look,
                              const std::vector<glm::vec4>& colours, float width) {
    // An empty paragraph gets an empty slice of the weights, and this single one stands in for it.
    if (bold.empty()) bold = std::string_view("\1", 1);
    const std::shared_ptr<const Fonts::Run> run = Fonts::Shape(text, bold, look.language);
    std::vector<Fonts::Glyph> evened;
    if (look.evenDigits) evened = WithEvenDigits(run->glyphs, text, bold, look.language);
    const std::vector<Fonts::Glyph>& glyphs = look.evenDigits ? evened : run->glyphs;
    // In ems, like the advances. The small extra keeps a rounding error from breaking a line that
    // just fits.
    const float room = width > 0 ? width / m_size + 1e-3f : std::numeric_limits<float>::max();

    size_t first = 0;
    // Runs once even without glyphs, so that an empty paragraph takes up a line.
    do {
        // The line reaches as far as a break allows; a single word that is too long is cut where it has to be.
        const float start = glyphs.empty() ? 0 : glyphs[first].pen;
        size_t end = first;
        size_t lastBreak = first;
        while (end < glyphs.size()) {
            const Fonts::Glyph& glyph = glyphs[end];
            // Several glyphs can belong to one byte, and a break counts only before the first of
            // them. The search relies on the breaks being in rising order.
            if (end > first && std::binary_search(run->breaks.begin(), run->breaks.end(), glyph.byte) &&
                glyphs[end - 1].byte != glyph.byte)
                lastBreak = end;
            // Spaces may hang over the edge. The first glyph is taken however wide it is, so each
            // line moves on and the loop ends.
            if (glyph.pen + glyph.advance - start > room && !IsSpace(text, glyph.byte) && end > first) break;
            ++end;
        }
        // Glyphs are left over, so the line goes back to its last break. Without one it is cut
        // where it stands, and the flag makes Fitting and Balanced look for another layout.
        if (end < glyphs.size()) {
            if (lastBreak > first)
                end = lastBreak;
            else
                m_cutsWords = true;
        }

        // Spaces before a break count neither as glyphs nor as width, but those at the end of the
        // paragraph stay.
        size_t visible = end;
        while (visible > first && end < glyphs.size() && IsSpace(text, glyphs[visible - 1].byte)) --visible;
        Line line{static_cast<uint32_t>(m_glyphs.size()), 0, 0};
        const float y = -(Fonts::Ascent * m_size + m_lineAdvance * static_cast<float>(m_lines.size()));
        for (size_t i = first; i < visible; ++i) {
            Glyph placed{glyphs[i], {(glyphs[i].pen - start) * m_size, y}};
            if (!colours.empty() && colours[glyphs[i].byte] != Untinted) {
                placed.tinted = true;
                placed.colour = colours[glyphs[i].byte];
            }
            m_glyphs.push_back(placed);
            line.width = placed.pen.x + glyphs[i].advance * m_size;
        }
        line.endGlyph = static_cast<uint32_t>(m_glyphs.size());
        m_lines.push_back(line);
        first = end;
    } while (first < glyphs.size());
}

TextLayout TextLayout::Fitting(std::string_view text, Look look, float smallest, glm::vec2 room, bool wrap) {
    const auto fits = [&](const TextLayout& layout) {
        return layout.Extent().x <= room.x + 0.5f && layout.Extent().y <= room.y + 0.5f && !layout.m_cutsWords;
    };
    TextLayout layout(text, look, wrap ? room.x : 0);
    if (fits(layout)) return layout;
    if (!wrap && layout.Extent().x > 0) {  // one line shrinks evenly
        // Width and height grow in step with the size here, so no search is needed: 400 wide in a
        // room of 300, with height to spare, takes a size of 32 to 24.
        look.size = std::max(smallest, look.size * std::min(room.x / layout.Extent().x, room.y / layout.Extent().y));
        return TextLayout(text, look, 0);
    }
    float large = look.size;
    // The search keeps a size that fits in small and one that doesn't in large. The smallest
    // itself isn't tried beforehand, so a text that fits at no size comes back at the smallest and
    // may run over.
    float small = std::min(smallest, large);
    while (large - small > 0.5f) {
        look.size = (large + small) / 2;
        (fits(TextLayout(text, look, room.x)) ? small : large) = look.size;
    }
    look.size = small;
    return TextLayout(text, look, room.x);
}

TextLayout TextLayout::Cut(std::string_view text, const Look& look, glm::vec2 room, bool wrap) {
    const auto fits = [&](const TextLayout& layout) {
        // A single line passes whatever its height, since fewer letters wouldn't make it lower.
        return layout.Extent().x <= room.x + 0.5f && (layout.Lines().size() == 1 || layout.Extent().y <= room.y + 0.5f);
    };
    const float width = wrap ? room.x : 0;
    TextLayout layout(text, look, width);
    if (fits(layout)) return layout;
    // The longest beginning that fits, found by halving.
    std::vector<size_t> ends = {0};
    // Collects where each letter ends, so that no cut falls inside a UTF-8 sequence: "aé" gives 0,
    // 1 and 3.
    for (size_t at = 0; at < text.size(); ends.push_back(at)) Utf8::Next(text, at);
    const auto shortened = [&](size_t letters) {
        std::string_view kept = text.substr(0, ends[letters]);
        while (!kept.empty() && kept.back() == ' ') kept.remove_suffix(1);
        return TextLayout(std::string(kept) + "…", look, width);
    };
    // No letters at all counts as fitting without a try, so the narrowest room still gets the "…".
    // The other end is the whole text, which has just failed.
    size_t good = 0;
    for (size_t bad = ends.size() - 1; bad > good + 1;) {
        const size_t middle = (good + bad) / 2;
        (fits(shortened(middle)) ? good : bad) = middle;
    }
    return shortened(good);
}

TextLayout TextLayout::Balanced(std::string_view text, const Look& look, float width) {
    TextLayout layout(text, look, width);
    const size_t lines = layout.Lines().size();
    // Only the text's own line feeds break it, so a narrower width has nothing to even out.
    if (lines == 1 || lines == 1 + static_cast<size_t>(std::ranges::count(text, '\n'))) return layout;
    float narrow = width / 2;
    // Looks for the narrowest width that needs no more lines and cuts no word. The layout kept is
    // the last that passed; at a size of 32 the search stops within 8 units.
    for (float wide = width; wide - narrow > look.size / 4;) {
        const float middle = (narrow + wide) / 2;
        TextLayout tried(text, look, middle);
        if (tried.Lines().size() > lines || tried.m_cutsWords) {
            narrow = middle;
        } else {
            wide = middle;
            layout = std::move(tried);
        }
    }
    return layout;
}

// Beyond the last glyph the caret stands at its right edge, and in an empty text at 0.
float TextLayout::CaretAt(size_t byte) const {
    float x = 0;
    for (const Glyph& each : m_glyphs) {
        if (each.glyph.byte >= byte) return each.pen.x;
        x = each.pen.x + each.glyph.advance * m_size;
    }
    return x;
}

// The middle of a glyph is the border: left of it the caret goes before this glyph, right of it
// before a later one or to the end.
size_t TextLayout::ByteAt(float x, std::string_view text) const {
    for (const Glyph& each : m_glyphs)
        if (x < each.pen.x + each.glyph.advance * m_size / 2) return each.glyph.byte;
    return text.size();
}
