/*
 * Turns indented text into a tree of lines. ParseAll takes one line at a time, finds its parent by
 * its indent and lets ReadItems collect the words and values that LineReader cuts off. A mistake
 * is logged and reading goes on with what is left.
 */
#include "engine/template_line.h"

#include "engine/log.h"

namespace {
// Takes a line apart: words and values with blanks between them, quoted where they have blanks themselves.
class LineReader {
public:
    explicit LineReader(std::string_view line) : m_rest(line) { SkipBlanks(); }

    // A # ends the line only where a new piece would begin; inside a word, as in Eased#2, it is an
    // ordinary letter.
    bool AtEnd() const { return m_rest.empty() || m_rest.front() == '#'; }

    // Up to a blank, or to the stop character, which stays.
    std::string Take(char stop = ' ') {
        // Within quotes neither blanks nor the stop character end the piece.
        if (m_rest.starts_with('"')) return TakeQuoted();
        size_t end = 0;
        while (end < m_rest.size() && m_rest[end] != ' ' && m_rest[end] != stop) ++end;
        std::string taken(m_rest.substr(0, end));
        m_rest.remove_prefix(end);
        return taken;
    }

    bool Skip(std::string_view sign) {
        if (!m_rest.starts_with(sign)) return false;
        m_rest.remove_prefix(sign.size());
        return true;
    }

    void SkipBlanks() {
        while (m_rest.starts_with(' ')) m_rest.remove_prefix(1);
    }

    bool IsBroken() const { return m_isBroken; }

private:
    std::string TakeQuoted() {
        std::string taken;
        size_t at = 1;
        for (; at < m_rest.size() && m_rest[at] != '"'; ++at) {
            char letter = m_rest[at];
            if (letter == '\\' && at + 1 < m_rest.size()) {
                // The letter after a backslash is taken as it is, so \" gives a quote and doesn't
                // close the text; only \n is turned into something else.
                letter = m_rest[++at];
                if (letter == 'n') letter = '\n';
            }
            taken += letter;
        }
        // Reaching the end means that no closing quote came. The mark stays set for the rest of
        // the line, and ReadItems reports it once.
        m_isBroken |= at == m_rest.size();
        m_rest.remove_prefix(std::min(at + 1, m_rest.size()));
        return taken;
    }

    std::string_view m_rest;
    bool m_isBroken = false;
};

void ReadItems(LineReader& reader, TemplateLine& object, int line) {
    for (; !reader.AtEnd(); reader.SkipBlanks()) {
        TemplateLine::Item item{.key = reader.Take('='), .line = line};
        // Must be tried before =, which would match the first half of => and leave the > in the
        // value.
        if (reader.Skip("=>")) {
            item.kind = TemplateLine::Item::Kind::Alias;
            item.value = reader.Take();
        } else if (reader.Skip("=")) {
            item.kind = TemplateLine::Item::Kind::Value;
            item.value = reader.Take();
        }
        if (item.key.empty()) {
            object.Mistake(line, "expected a name before =");
            reader.Take();
            continue;
        }
        object.items.push_back(std::move(item));
    }
    if (reader.IsBroken()) object.Mistake(line, "expected a closing \"");
}
}  // namespace

void TemplateLine::Mistake(int where, std::string_view text) const { Log::Error("{}:{}: {}", *file, where, text); }

std::vector<TemplateLine> TemplateLine::ParseAll(std::string_view text, std::string fileName) {
    const auto file = std::make_shared<const std::string>(std::move(fileName));
    std::vector<TemplateLine> roots;
    std::vector<TemplateLine*> above;  // the objects that the next line may stand in, outermost first
    for (int number = 1; !text.empty(); ++number) {
        const size_t end = std::min(text.find('\n'), text.size());
        std::string_view line = text.substr(0, end);
        text.remove_prefix(std::min(end + 1, text.size()));
        if (line.ends_with('\r')) line.remove_suffix(1);

        const size_t indent = std::min(line.find_first_not_of(' '), line.size());
        LineReader reader(line);
        if (reader.AtEnd()) continue;

        TemplateLine object{.file = file, .line = number};
        size_t depth = indent / 2;
        if (indent % 2 || line[indent] == '\t')
            object.Mistake(number, "expected two blanks for each level, and no tabs");
        // After a single root, one object is open, so the next line may have 0 or 2 blanks. With 6
        // it is reported and becomes a child of that root.
        if (depth > above.size()) {
            object.Mistake(number, fmt::format("expected at most {} blanks before this", 2 * above.size()));
            depth = above.size();
        }
        if (reader.Skip("+ ")) {
            reader.SkipBlanks();
            if (depth == above.size()) {
                object.Mistake(number, "expected an object above, with as many blanks, for + to go on with");
                continue;
            }
            // Closes the deeper objects but keeps this one open, so lines below can still be its
            // children.
            above.resize(depth + 1);
            ReadItems(reader, *above.back(), number);
            continue;
        }
        // Leaves only the ancestors, so the last one is the parent.
        above.resize(depth);
        object.name = reader.Take('=');
        if (reader.Skip("=")) {
            object.Mistake(number, "expected a name first; a line that goes on with the object above begins with +");
            continue;
        }
        reader.SkipBlanks();
        ReadItems(reader, object, number);
        std::vector<TemplateLine>& siblings = depth ? above.back()->children : roots;
        siblings.push_back(std::move(object));
        // Growing siblings may move its elements, but the resize above has already dropped the
        // pointers to them. The ancestors that are left stand in other lists, which don't grow
        // here.
        above.push_back(&siblings.back());
    }
    return roots;
}
