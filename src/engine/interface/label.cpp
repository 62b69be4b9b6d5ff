/*
 * Lays out a text for the room it is given and draws it, over a shadow if that has a visible
 * colour. Draw gets its lines from Layout and places them with CornerIn and LineAlign.
 */
#include "engine/interface/label.h"

REGISTER_COMPONENT(Label);

const TextLayout& Label::Layout(glm::vec2 room) const {
    Fingerprint print;
    AddTo(print);
    print.Add(room);
    // Just one layout is kept, so asking for two rooms in turn lays the text out each time.
    if (m_layoutOf == print.Value()) return m_layout;
    m_layoutOf = print.Value();
    if (m_fit)
        m_layout = TextLayout::Fitting(m_text, Look(), m_smallest, room, m_wrap);
    else if (m_cut)
        m_layout = TextLayout::Cut(m_text, Look(), room, m_wrap);
    else
        m_layout = TextLayout(m_text, Look(), m_wrap ? room.x : 0);
    if (m_wrap && !m_cut && LineAlign() == 0.5f && m_layout.Lines().size() > 1) {
        // Takes over the size that the first layout came to, so that a shrunk text stays shrunk.
        TextLayout::Look look = Look();
        look.size = m_layout.Size();
        m_layout = TextLayout::Balanced(m_text, look, room.x);
    }
    return m_layout;
}

float Label::LineAlign() const {
    switch (m_align) {
    case Align::Left:
    case Align::TopLeft:
    case Align::BottomLeft:
        return 0;
    case Align::Right:
    case Align::TopRight:
    case Align::BottomRight:
        return 1;
    default:
        return 0.5f;
    }
}

glm::vec2 Label::CornerIn(const Area& own, const TextLayout& layout) const {
    const float spare = own.Size().y - layout.Extent().y;
    const bool top = m_align == Align::Top || m_align == Align::TopLeft || m_align == Align::TopRight;
    const bool bottom = m_align == Align::Bottom || m_align == Align::BottomLeft || m_align == Align::BottomRight;
    // Here y grows upwards. A layout 60 high in 100 starts 0, 20 or 40 below the top; one that is
    // too high and centred runs over both ends alike.
    return {own.min.x, own.max.y - (top ? 0 : bottom ? spare : spare / 2)};
}

void Label::Draw(Brush& brush, const Area& own) const {
    if (m_text.empty()) return;
    const TextLayout& layout = Layout(own.Size());
    const glm::vec2 corner = CornerIn(own, layout);
    if (m_shadowColor.a > 0)
        brush.Text(corner + m_shadowOffset, own.Size().x, LineAlign(), layout,
                   {glm::vec3(m_shadowColor), m_shadowColor.a * m_color.a});
    brush.Text(corner, own.Size().x, LineAlign(), layout, m_color);
}

glm::vec2 Label::ContentSize(float width) const {
    // Measured at the full font size, even with m_fit set.
    return glm::ceil(TextLayout(m_text, Look(), m_wrap ? width : 0).Extent());
}
