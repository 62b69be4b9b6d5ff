/*
 * Edits one line of UTF-8 text from the strokes and the composition that Input delivers. OnFrame
 * serves the field that s_focused names, and turns strokes into Type, Erase or MoveTo. Changes of
 * the text end in Changed, which updates the label and then calls the listener; the listener may
 * call SetText or end the input, so the code after it checks again. Caret and anchor are byte
 * offsets with the selection between them. Composed text already stands in m_text, while m_before
 * keeps the state without it.
 */
#include "engine/interface/input_field.h"

#include "engine/input.h"
#include "engine/interface/clipboard.h"
#include "engine/interface/interface.h"
#include "engine/interface/label.h"
#include "engine/interface/rect.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "engine/utf8.h"

REGISTER_COMPONENT(InputField);

namespace {
Ref<InputField> s_focused;
}  // namespace

InputField* InputField::Focused() { return s_focused.Get(); }
bool InputField::HasFocus() const { return s_focused == this; }

void InputField::OnCreate() {
    if (!m_label)
        if (const SceneObject* child = Owner()->Find("Text")) m_label = child->Get<Label>();
    if (!m_placeholder) m_placeholder = Owner()->Find("Placeholder");
    if (m_label) {
        // ByteUnder and Span look at x alone, so the text has to stay on one line.
        m_label->SetWrap(false);
        m_label->SetTags(false);
    }
    m_caret = m_anchor = m_text.size();
    Show();
}

// The caret stays between the letters where it was, if they are still there.
void InputField::SetText(std::string text) {
    KeepComposed();
    if (text == m_text) return;
    const std::string before = m_text.substr(0, m_caret), after = m_text.substr(before.size());
    // With "abcd" and the caret at 2, "abXcd" leaves it at 2, while "1abcd" keeps "cd" behind it:
    // 5 - 2 = 3. If neither side survives, it goes to the end, where a caret that stood at the end
    // stays too.
    if (after.empty() || !text.starts_with(before)) m_caret = text.size() - (text.ends_with(after) ? after.size() : 0);
    m_anchor = m_caret;
    m_text = std::move(text);
    Changed();
}

void InputField::SetInteractable(bool interactable) {
    m_interactable = interactable;
    if (!interactable) Unfocus();
}

void InputField::Focus() {
    if (!m_interactable || HasFocus()) return;
    s_focused = this;
    m_moved = Time::Now();
    if (m_isOffered) SelectAll();
    Input::SetTextWanted(true);
}

void InputField::Unfocus() {
    if (!HasFocus()) return;
    s_focused = nullptr;
    KeepComposed();
    m_anchor = m_caret;
    Input::SetTextWanted(false);
    Show();
}

// Not for a question that lies over it: that gives the keys back.
void InputField::Leave() {
    // An empty required field keeps the focus here, but Unfocus, as called when the field is
    // disabled, ends it all the same.
    if ((!m_required || !m_text.empty()) && !Interface::IsCovered(*Owner())) Unfocus();
}

void InputField::Changed() {
    m_isOffered = false;
    Show();
    // The listener may set the text anew; that is a change of its own and ends when nothing differs any more.
    if (m_onChanged) m_onChanged(m_text);
}

void InputField::Show() {
    if (m_label) m_label->SetText(m_text);
    if (m_placeholder) m_placeholder->SetActive(m_text.empty());
}

void InputField::MoveTo(size_t byte, bool selects) {
    m_caret = byte;
    if (!selects) m_anchor = byte;
    m_isOffered = false;
    m_moved = Time::Now();
}

void InputField::Erase(size_t from, size_t to) {
    m_text.erase(from, to - from);
    // The caret moves before the listener hears of the change, because a SetText from there works
    // from it.
    MoveTo(from, false);
    Changed();
}

void InputField::SelectAll() {
    MoveTo(0, false);
    MoveTo(m_text.size(), true);
}

void InputField::Offer() {
    SelectAll();
    // Has to follow SelectAll, whose moves clear the mark.
    m_isOffered = true;
}

// It takes the place of what was selected, and of what was composed, if anything was.
void InputField::Type(std::string_view text) {
    std::string line;
    // Drops line ends and other control characters, also from pasted text; the cast lets the bytes
    // of longer UTF-8 characters through.
    for (const char c : text)
        if (static_cast<uint8_t>(c) >= ' ' && c != 127) line += c;
    // With "abcd" and bytes 1 to 3 selected, typing "X" gives "aXd" and the caret 2. While
    // something is composed, the start is m_before, so the final text replaces the composed one
    // instead of following it.
    const Draft before = std::exchange(m_composed, {}).empty() ? Draft{m_text, m_caret, m_anchor} : m_before;
    const auto [from, to] = std::minmax(before.caret, before.anchor);
    std::string typed = before.text;
    typed.replace(from, to - from, line);
    MoveTo(from + line.size(), false);
    if (typed == m_text) return;
    m_text = typed;
    Changed();
    // What the listener has refused leaves selected what was.
    if (m_text == before.text && typed != m_text) m_caret = before.caret, m_anchor = before.anchor;
}

// Begins each time with the text as it was before, so that nothing is lost when the listener shortens what is composed.
void InputField::Compose(const std::string& text) {
    // Taken before Type, which clears m_composed. After "ab", composing "k" and then "ka" gives
    // "abk" and then "abka", since both start from "ab".
    const Draft before = m_composed.empty() ? Draft{m_text, m_caret, m_anchor} : m_before;
    Type(text);
    if (!HasFocus()) return;
    m_composed = text;
    m_before = before;
}

void InputField::KeepComposed() {
    // The letters already stand in m_text, so forgetting the draft is enough to keep them. Input
    // is told only if there was something to end.
    if (!std::exchange(m_composed, {}).empty()) Input::EndComposition();
}

void InputField::OnFrame() {
    if (!HasFocus()) return;
    // What lies in front has the keys as well as the fingers, and gives them back.
    const bool isCovered = Interface::IsCovered(*Owner());
    if (isCovered) KeepComposed();
    Input::SetTextWanted(!isCovered);
    if (isCovered) return;
    for (const Input::Stroke& stroke : Input::Strokes()) {
        // A listener may have changed the text or ended the input.
        if (!HasFocus()) return;
        m_caret = std::min(m_caret, m_text.size());
        m_anchor = std::min(m_anchor, m_text.size());
        // minmax returns references, so these two follow m_caret and m_anchor. Read them before
        // MoveTo or Erase changes the fields.
        const auto [from, to] = std::minmax(m_caret, m_anchor);
        size_t next = m_caret;
        if (next < m_text.size()) Utf8::Next(m_text, next);
        const size_t before = Utf8::Before(m_text, m_caret);
        switch (stroke.key) {
        case Input::Key::Text:
            Type(stroke.text);
            break;
        case Input::Key::Backspace:
            from != to ? Erase(from, to) : before != m_caret ? Erase(before, m_caret) : void();
            break;
        case Input::Key::Delete:
            from != to ? Erase(from, to) : next != m_caret ? Erase(m_caret, next) : void();
            break;
        case Input::Key::Left:
            // Without shift, a selection collapses to its edge instead of taking a step: with 2 to
            // 5 selected, Left goes to 2 and Right to 5.
            MoveTo(from != to && !stroke.shift ? from : before, stroke.shift);
            break;
        case Input::Key::Right:
            MoveTo(from != to && !stroke.shift ? to : next, stroke.shift);
            break;
        case Input::Key::Home:
            MoveTo(0, stroke.shift);
            break;
        case Input::Key::End:
            MoveTo(m_text.size(), stroke.shift);
            break;
        case Input::Key::SelectAll:
            SelectAll();
            break;
        case Input::Key::Copy:
            Clipboard::Instance().Copy(m_text.substr(from, to - from));
            break;
        case Input::Key::Cut:
            Clipboard::Instance().Copy(m_text.substr(from, to - from));
            if (from != to) Erase(from, to);
            break;
        case Input::Key::Paste:
            Type(stroke.text.empty() ? Clipboard::Instance().Text() : stroke.text);
            break;
        case Input::Key::Enter:
            Leave();
            break;
        }
    }
    // Comes after the strokes, so that finished text has replaced the old composition before a new
    // one is laid on top. A composition that became empty differs too, and its letters are taken
    // out again.
    if (HasFocus() && Input::Composition() != m_composed) Compose(std::string(Input::Composition()));
    if (HasFocus()) TellCaret();
}

size_t InputField::ByteUnder(glm::vec2 screen) const {
    const Rect* room = m_label ? m_label->Get<Rect>() : nullptr;
    if (!room) return m_text.size();
    const Area own = room->Local();
    const TextLayout& layout = m_label->Layout(own.Size());
    // What the alignment leaves free before the text. In a room from -150 to 150, a centred text
    // 100 wide has 100 to spare and begins at -50.
    const float spare = (own.Size().x - layout.Extent().x) * m_label->LineAlign();
    return layout.ByteAt(Interface::ToLocal(*m_label->Owner(), screen).x - own.min.x - spare, m_text);
}

Area InputField::Span(const Rect& room, size_t from, size_t to) const {
    const Area own = room.Local();
    const TextLayout& layout = m_label->Layout(own.Size());
    const float left = own.min.x + (own.Size().x - layout.Extent().x) * m_label->LineAlign();
    const float half = m_label->FontSize() * 0.62f;
    return {{left + layout.CaretAt(from), own.Centre().y - half}, {left + layout.CaretAt(to), own.Centre().y + half}};
}

void InputField::TellCaret() const {
    const Rect* room = m_label ? m_label->Get<Rect>() : nullptr;
    if (!room) return;
    const Area caret = Span(*room, m_caret, m_caret);
    const auto inPicture = [&](glm::vec2 place) {
        return glm::vec2(m_label->Owner()->ToWorld() * glm::vec4(place, 0, 1));
    };
    const glm::vec2 foot = inPicture(caret.min);
    Input::SetCaret({foot, inPicture(caret.max).y - foot.y});
}

void InputField::OnPointerDown(const PointerEvent& event) {
    // Without focus the offer is left standing, as the click will call Focus. With it, the first
    // tap uses up the offer and keeps the selection.
    if (!HasFocus() || std::exchange(m_isOffered, false)) return;
    KeepComposed();
    MoveTo(ByteUnder(event.position), false);
}

void InputField::OnDrag(const PointerEvent& event) {
    if (HasFocus()) MoveTo(ByteUnder(event.position), true);
}

bool InputField::ShowsCaret() const {
    // Shown for the first 0.6 of each second since the last move, so moving the caret makes it
    // visible at once.
    return HasFocus() && Input::IsTextWanted() && std::fmod(Time::Now() - m_moved, 1.0) < 0.6;
}

void InputField::EnterChildren(Brush::Context& context, const Area& own) const {
    context.clip = context.clip.Common(Around(context.placement, own));
}

void InputField::Draw(Brush& brush, const Area&) const {
    const Rect* room = m_label ? m_label->Get<Rect>() : nullptr;
    if (!HasFocus() || !room) return;
    const auto [from, to] = std::minmax(m_caret, m_anchor);
    const auto bar = [&](size_t first, size_t last, float wider, const glm::vec4& colour) {
        // Span answers in the label's coordinates, and this brush draws in those of the field.
        const Area span = Span(*room, first, last).Moved(m_label->Owner()->LocalPosition());
        RoundedLook look;
        look.top = look.bottom = colour;
        look.radius = wider;
        // The caret's span has no width of its own, so widening it by 2 on both sides makes a bar
        // 4 wide.
        brush.Rounded({{span.min.x - wider, span.min.y}, {span.max.x + wider, span.max.y}}, look);
    };
    if (from != to) bar(from, to, 10, m_selectionColor);
    if (ShowsCaret()) bar(m_caret, m_caret, 2, m_caretColor);
}
