#pragma once

#include <string>
#include <vector>

#include "common/game_util.h"
#include "common/tables/row_type.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "engine/interface/canvas.h"
#include "engine/interface/interface.h"
#include "engine/interface/label.h"
#include "engine/interface/rounded_rectangle.h"
#include "engine/scene.h"
#include "engine/scene_object.h"
#include "ui/ui_base.h"

// Whether texts have the room that they need.
namespace TextFit {
inline constexpr float Smallest = 30;  // of an em, in units of the screen, to which a text may shrink …
inline constexpr float Shrunk = 0.8f;  // … or to so much of its size
inline constexpr float Blank = 8;      // between two texts, or they read as one

// Whether "…" stands in the place of some words, or one is broken since it is too long for a line.
inline bool CutsWords(const Label& label, const TextLayout& layout, float width) {
    TextLayout::Look look = label.Look();
    look.size = layout.Size();
    const TextLayout whole = TextLayout::Fitting(label.Text(), look, 1, {width, 1e6f}, layout.Lines().size() > 1);
    const auto last = [](const TextLayout& each) { return each.Glyphs().empty() ? 0 : each.Glyphs().back().glyph.id; };
    return last(layout) != last(whole) || (layout.Lines().size() > 1 && whole.Size() < layout.Size());
}

// Where its letters stand, in its own units.
inline Area LettersOf(const Label& label, const Canvas::Node& node) {
    const TextLayout& layout = label.Layout(node.own.Size());
    const glm::vec2 corner = label.CornerIn(node.own, layout);
    const float left = corner.x + label.LineAlign() * (node.own.Size().x - layout.Extent().x);
    return {{left, corner.y - layout.Extent().y}, {left + layout.Extent().x, corner.y}};
}

// What is wrong with a text, or nothing.
inline std::string Fault(const Label& label, const Canvas::Node& node) {
    const glm::vec2 room = node.own.Size();
    const TextLayout& layout = label.Layout(room);
    const float size = layout.Size() * ScaleOf(node.context.placement);
    if (CutsWords(label, layout, room.x)) return "cut";
    if (size > 1 && size < std::min(Smallest, label.FontSize() * Shrunk) - 0.5f)
        return fmt::format("shrunk to {:.0f}", size);
    const glm::vec2 beyond = layout.Extent() - room;
    if (beyond.x > 1 || beyond.y > 1) return fmt::format("{:.0f} × {:.0f} too large", beyond.x, beyond.y);
    return {};
}

struct Placed {
    const Label* label;
    const UIBase* screen;
    Area letters;  // in units of the canvas
};

// "Info (Weiter): cut" for each text without enough room, over all canvases.
inline std::vector<std::string> Faults() {
    Interface::Refresh();
    std::vector<std::string> found;
    for (const Canvas* canvas : CanvasKeeper::All()) {
        std::map<const SceneObject*, Area> grounds;  // of the shapes that things stand on
        std::vector<Placed> texts;
        for (const Canvas::Node& node : CanvasKeeper::NodesOf(*canvas)) {
            if (node.context.opacity < 0.5f) continue;
            if (node.object->Get<RoundedRectangle>()) grounds[node.object] = Around(node.context.placement, node.own);
            const auto* label = node.object->Get<Label>();
            if (!label || !label->IsEnabled() || label->Text().empty()) continue;
            const auto add = [&](std::string fault) {
                found.push_back(fmt::format("{} ({}): {}", node.object->Name(), label->Text(), fault));
            };
            const std::string fault = Fault(*label, node);
            if (!fault.empty()) add(fault);

            const Area letters = Around(node.context.placement, LettersOf(*label, node));
            if (!node.context.clip.Contains(letters)) continue;  // a row of a list that is half in sight
            const SceneObject* ground = node.object;
            while (ground && !grounds.contains(ground)) ground = ground->Parent();
            if (ground && !grounds[ground].Grown(2).Contains(letters)) add("sticks out of " + ground->Name());
            const Placed text{label, node.object->GetInParents<UIBase>(), letters};
            for (const Placed& other : texts) {
                const glm::vec2 common = letters.Common(other.letters).Size();
                if (other.screen == text.screen && std::min(common.x, common.y) > 4)
                    add(fmt::format("lies over {} ({})", other.label->Owner()->Name(), other.label->Text()));
                const float gap = std::max(letters.min.x - other.letters.max.x, other.letters.min.x - letters.max.x);
                const bool isSigned = other.label->Text() == "+";  // as a number may be
                if (other.screen == text.screen && !isSigned && common.y > 4 && gap >= 0 && gap < Blank)
                    add(fmt::format("stands right beside {} ({})", other.label->Owner()->Name(), other.label->Text()));
            }
            texts.push_back(text);
        }
    }
    return found;
}

// The texts of the tables in the game's language. Where a screen shows the name of one facility, it has to have room
// for those of all others, too.
class Columns {
public:
    Columns() {
        const auto language = TypeOf<Language>().EnumName(static_cast<int64_t>(Localization::LanguageType()));
        const std::string ending = "_" + GameUtil::ToLower(language);
        for (const TableBase* table : TableDataManager::Instance().DataList())
            for (const Column& column : table->Type().columns) {
                if (!GameUtil::ToLower(column.name).ends_with(ending)) continue;
                std::vector<std::string>& texts = m_columns.emplace_back();
                for (const void* row : table->AllRows()) texts.push_back(column.Text(row));
                if (table->Type().name == "DSStringtable") m_ofScreens = m_columns.size() - 1;
            }
    }

    // Gives each label on a canvas the widest text that could stand there.
    void FillWithWidest() const {
        for (Label* label : Scenes::FindAll<Label>()) {
            if (label->Text().empty() || !label->IsEnabled()) continue;
            std::vector<std::string> values;
            const std::vector<std::string>* column = ColumnOf(label->Text(), values);
            if (!column) continue;
            float widest = 0;
            std::string text;
            for (std::string other : *column) {
                size_t value = 0;
                for (size_t place = 0; (place = other.find('{')) != other.npos; ++value)
                    other.replace(place, 3, value < values.size() ? values[value] : "100");
                const float width = label->WidthOf(other);
                if (width > widest) widest = width, text = std::move(other);
            }
            label->SetText(text);
        }
    }

private:
    // Whether the text is that pattern with values in the places of {0}, {1}, …
    static bool IsMadeOf(std::string_view text, std::string_view pattern, std::vector<std::string>& values) {
        values.clear();
        for (;;) {
            const size_t place = pattern.find('{');
            if (place == pattern.npos) return text == pattern;
            if (!text.starts_with(pattern.substr(0, place))) return false;
            text.remove_prefix(place);
            pattern.remove_prefix(place + 3);
            const std::string_view next = pattern.substr(0, pattern.find('{'));
            const size_t end = next.empty() ? text.size() : text.find(next);
            if (end == text.npos) return false;
            values.emplace_back(text.substr(0, end));
            text.remove_prefix(end);
        }
    }

    // The smallest column that such a text comes from; none for what only the screens themselves say.
    const std::vector<std::string>* ColumnOf(const std::string& text, std::vector<std::string>& values) const {
        const auto isOfWord = [](unsigned char letter) { return letter >= 0x80 || std::isalpha(letter); };
        if (std::ranges::count_if(text, isOfWord) < 2) return nullptr;  // "x20"
        const std::vector<std::string>* best = nullptr;
        if (std::ranges::find(m_columns[m_ofScreens], text) != m_columns[m_ofScreens].end()) return nullptr;
        for (size_t i = 0; i < m_columns.size(); ++i) {
            if (i == m_ofScreens || (best && best->size() <= m_columns[i].size())) continue;
            for (const std::string& pattern : m_columns[i]) {
                std::vector<std::string> found;
                if (pattern.empty() || pattern.starts_with("{0}") || !IsMadeOf(text, pattern, found)) continue;
                best = &m_columns[i];
                values = std::move(found);
                break;
            }
        }
        return best;
    }

    std::vector<std::vector<std::string>> m_columns;
    size_t m_ofScreens = 0;
};
}  // namespace TextFit
