/*
 * Builds a tree of nodes with components from the lines of a template. The constructor sets the
 * template's own styles aside, then applies each other root line to a new node: its items in
 * order, then its child lines. Words add components or lay styles over the node, "use" lays
 * another template's first object over it, and key=value goes through Set to a field or a setting
 * of the node. References are only recorded, with the steps to their field; Find then searches the
 * finished tree for the name.
 */
#include "engine/template_tree.h"

#include <charconv>

#include <fmt/format.h>

#include "engine/component_type.h"
#include "engine/resources.h"
#include "engine/text_template.h"

namespace {
constexpr int DepthLimit = 32;  // deeper than anybody builds styles on each other: they contain each other

// The shared styles by name, read on first use.
const std::map<std::string, TemplateLine, std::less<>>& SharedStyles() {
    // The map is never deleted, so pointers to its styles, such as those FindStyle returns, hold
    // until the program ends.
    static const auto& styles = *[] {
        auto* all = new std::map<std::string, TemplateLine, std::less<>>;
        std::vector<std::filesystem::path> files;
        std::error_code none;
        for (const auto& entry : std::filesystem::directory_iterator(Resources::Root() / "styles", none))
            if (entry.path().extension() == ".txt") files.push_back(entry.path());
        // A directory is listed in no fixed order. As the first style of a name wins below,
        // sorting settles which one that is.
        std::ranges::sort(files);
        for (const auto& file : files) {
            const auto text = Resources::LoadOwn<Resources::Bytes>("styles/" + file.filename().string());
            if (!text) continue;
            for (TemplateLine& line : TemplateLine::ParseAll(text->data, "styles/" + file.filename().string())) {
                const auto [place, isNew] = all->try_emplace(line.name, line);
                if (!isNew)
                    line.Mistake(line.line, fmt::format("there is a style \"{}\" already, in {}:{}", line.name,
                                                        *place->second.file, place->second.line));
            }
        }
        return all;
    }();
    return styles;
}

const Field* FindField(const Type& type, std::string_view name) {
    // Both volume and m_volume find the field m_volume.
    for (const Field& field : type.fields)
        if (field.name == name || (field.name.starts_with("m_") && field.name.substr(2) == name)) return &field;
    return nullptr;
}

// How many letters must change to make one word of another.
size_t Distance(std::string_view a, std::string_view b) {
    // One row of the table is enough: row[j] is the cost of making the first j letters of b from
    // the letters of a read so far. The diagonal saves the value from the row before, which is
    // about to be overwritten. From "colr" to "color" the result is 1.
    std::vector<size_t> row(b.size() + 1);
    for (size_t i = 0; i <= b.size(); ++i) row[i] = i;
    for (size_t i = 0; i < a.size(); ++i) {
        size_t diagonal = std::exchange(row[0], i + 1);
        for (size_t j = 0; j < b.size(); ++j) {
            const size_t changed = diagonal + (a[i] != b[j]);
            diagonal = row[j + 1];
            row[j + 1] = std::min({changed, diagonal + 1, row[j] + 1});
        }
    }
    return row.back();
}

// " (did you mean text?)", when one of them is close.
template<class Names> std::string Suggestion(std::string_view wrong, const Names& names) {
    std::string_view best;
    // A wrong word of 6 letters starts with 4, so names at a distance of up to 3 are suggested.
    // Among equally close ones the first stays.
    size_t least = wrong.size() / 3 + 2;
    for (std::string_view name : names) {
        if (name.starts_with("m_")) name.remove_prefix(2);
        if (const size_t distance = Distance(wrong, name); distance < least) {
            least = distance;
            best = name;
        }
    }
    return best.empty() ? std::string() : fmt::format(" (did you mean {}?)", best);
}

// Where a dotted path leads to inside a component.
struct Target {
    // Null when the path leads nowhere.
    const Type* type = nullptr;
    void* value = nullptr;
    std::vector<TemplateStep> steps;  // empty at the end when the way goes through a map
    bool isFixed = true;              // no map on the way
};

// Goes down the path one part at a time, and changes the component on the way: lists grow up to
// the index and map entries are added, even if a later part then fails. For "items.2.size" the
// first step holds the offset of items, the list and index 2, and the second holds the offset of
// size within the element.
Target Follow(const Type& component, void* record, std::string_view path) {
    Target at{&component, record, {{}}};
    while (!path.empty()) {
        const size_t end = std::min(path.find('.'), path.size());
        const std::string_view name = path.substr(0, end);
        path.remove_prefix(std::min(end + 1, path.size()));
        void* next = nullptr;
        if (at.type->kind == Type::Kind::Record) {
            const Field* field = FindField(*at.type, name);
            if (!field) return {};
            next = field->In(at.value);
            // Offsets of nested records add up in one step: a record at 16 with a field at 8 gives
            // 24.
            at.steps.back().offset += uint32_t(static_cast<char*>(next) - static_cast<char*>(at.value));
            at.type = &field->type();
        } else if (at.type->kind == Type::Kind::List) {
            uint32_t index = 0;
            const char* last = name.data() + name.size();
            if (std::from_chars(name.data(), last, index).ptr != last || index > 9999) return {};
            // With one element there and an index of 3, this adds elements 1, 2 and 3.
            for (size_t count = at.type->count(at.value); count <= index; ++count)
                if (!at.type->add(at.value, nullptr, count)) return {};
            next = at.type->at(at.value, index);
            at.steps.back().list = at.type;
            at.steps.back().index = index;
            at.steps.emplace_back();
            at.type = &at.type->element();
        } else if (at.type->kind == Type::Kind::Map) {
            const std::string text(name);
            int64_t number = 0;
            const Type& key = at.type->key();
            const void* its = key.kind == Type::Kind::Text ? static_cast<const void*>(&text) : &number;
            // The size is checked before ReadValue writes, since a key that isn't text has only
            // the eight bytes of number to go into.
            if (its == &number && (key.size > sizeof number || !ReadValue(key, &number, name).empty())) return {};
            next = at.type->add(at.value, its, 0);
            // Steps hold offsets and list indexes but no map keys, so they can't lead to this
            // value again. SetField asks for isFixed before it records them.
            at.isFixed = false;
            at.type = &at.type->element();
        } else {
            return {};
        }
        at.value = next;
    }
    return at;
}

TemplateNode* FindBelow(TemplateNode& node, std::string_view path);

// The object itself when it has that name, or that of the path's first part and the rest is somewhere below it.
TemplateNode* Match(TemplateNode& node, std::string_view path) {
    // Lamp/Bulb matches a Lamp with a Bulb at any depth below it, not just a direct child.
    if (node.name == path) return &node;
    const size_t slash = path.find('/');
    if (slash == path.npos || node.name != path.substr(0, slash)) return nullptr;
    return FindBelow(node, path.substr(slash + 1));
}

TemplateNode* FindBelow(TemplateNode& node, std::string_view path) {
    // Direct children are tried before anything deeper. After that each child's whole subtree is
    // searched in turn, so a deep match under the first child comes before a nearer one under the
    // second.
    for (const auto& child : node.children)
        if (TemplateNode* found = Match(*child, path)) return found;
    for (const auto& child : node.children)
        if (TemplateNode* found = FindBelow(*child, path)) return found;
    return nullptr;
}
}  // namespace

// Styles are gathered first, so an object can use one that is written below it. The tree keeps
// pointers to the lines, in its styles and in its references, so the lines must stay in place as
// long as those are used.
TemplateTree::TemplateTree(const std::vector<TemplateLine>& lines) {
    for (const TemplateLine& line : lines)
        if (line.name == "style") m_ownStyles.push_back(&line);
    for (const TemplateLine& line : lines)
        if (line.name != "style") Apply(line, *AddNode(line.name, nullptr));
}

TemplateNode* TemplateTree::AddNode(const std::string& name, TemplateNode* parent) {
    auto& siblings = parent ? parent->children : m_roots;
    // Each node has its own memory, so pointers to it from children and references hold when
    // siblings grows.
    TemplateNode* node = siblings.emplace_back(std::make_unique<TemplateNode>()).get();
    node->name = name;
    node->parent = parent;
    return node;
}

void TemplateTree::Apply(const TemplateLine& line, TemplateNode& node) {
    using Kind = TemplateLine::Item::Kind;
    const bool isOwnStyle = line.name == "style";
    // Keys go first to the component that was named last. A style applied in the middle of a line
    // clears that too, so keys after it aren't bound to a component named before it.
    node.named = TemplateNode::Nothing;
    // For an own style this starts at 1, as item 0 is the style's name.
    for (size_t i = isOwnStyle; i < line.items.size(); ++i) {
        const TemplateLine::Item& item = line.items[i];
        const Place place{line, item.line};
        if (item.kind == Kind::Word)
            ApplyWord(item.key, node, place);
        else if (item.kind == Kind::Alias)
            node.aliases.push_back({item.key, item.value});
        else if (item.key == "use")
            Use(item.value, node, place);
        else
            Set(node, item.key, item.value, place);
    }
    node.named = TemplateNode::Nothing;
    ApplyChildren(line, node);
}

void TemplateTree::ApplyChildren(const TemplateLine& line, TemplateNode& node) {
    std::vector<TemplateNode*> given;  // by styles and parts; each can be changed by one line
    for (const auto& child : node.children) given.push_back(child.get());
    for (const TemplateLine& child : line.children) {
        // Each child that was there before is changed by one line at most. With one Icon from a
        // style and two Icon lines here, the first line changes it and the second adds another.
        const auto found = std::ranges::find(given, child.name, [](TemplateNode* its) { return its->name; });
        if (found == given.end()) {
            Apply(child, *AddNode(child.name, &node));
        } else {
            TemplateNode* changed = *found;
            given.erase(found);
            Apply(child, *changed);
        }
    }
}

void TemplateTree::ApplyWord(std::string_view word, TemplateNode& node, Place place) {
    const size_t hash = word.find('#');  // "Eased#2": the second of its kind
    if (const ComponentType* type = ComponentType::Find(word.substr(0, hash))) {
        // A number that can't be read counts as 1.
        const int number = hash == word.npos ? 1 : std::max(1, std::atoi(std::string(word.substr(hash + 1)).c_str()));
        auto found = std::ranges::find(node.parts, type, &TemplateNode::Part::type);
        // Eased#3 with a single Eased there stops at the end after one round, and one is added,
        // not two.
        for (int i = 1; i < number && found != node.parts.end(); ++i)
            found = std::ranges::find(found + 1, node.parts.end(), type, &TemplateNode::Part::type);
        // Taken before push_back, which makes found invalid. When nothing was found, this is the
        // index that the new part gets.
        node.named = size_t(found - node.parts.begin());
        if (found == node.parts.end()) node.parts.push_back({type, type->make()});
        return;
    }
    std::string_view name = word.substr(0, word.find('.'));
    const TemplateLine* style = FindStyle(name);
    if (!style) {
        std::vector<std::string_view> known;
        for (const auto& [each, line] : SharedStyles()) known.push_back(each);
        return place.line.Mistake(
            place.number, fmt::format("there is no style or component \"{}\"{}", name, Suggestion(name, known)));
    }
    ApplyStyle(*style, name, node, place);
    // For Button.red.large the base is applied first, then red, then large, so later ones override
    // earlier ones. Each variant is looked up from the base style, not from the variant before it.
    for (word.remove_prefix(name.size()); !word.empty(); word.remove_prefix(name.size())) {
        word.remove_prefix(1);
        name = word.substr(0, word.find('.'));
        if (const TemplateLine* variant = FindVariant(*style, name))
            ApplyStyle(*variant, name, node, place);
        else
            place.line.Mistake(place.number, fmt::format("the style \"{}\" has no variant \"{}\"", style->name, name));
    }
}

void TemplateTree::ApplyStyle(const TemplateLine& style, std::string_view name, TemplateNode& node, Place place) {
    // Only styles still being applied count, so using the same one twice in a row is allowed.
    if (std::ranges::find(m_stylesUnderWay, &style) != m_stylesUnderWay.end())
        return place.line.Mistake(place.number, fmt::format("the style \"{}\" contains itself", name));
    m_stylesUnderWay.push_back(&style);
    Apply(style, node);
    m_stylesUnderWay.pop_back();
}

void TemplateTree::Use(const std::string& path, TemplateNode& node, Place place) {
    // Shared by all trees. A path that is asked for again while its own Load is still running is
    // reported here instead of being loaded without end.
    static std::vector<std::string> underWay;
    if (std::ranges::find(underWay, path) != underWay.end())
        return place.line.Mistake(place.number, fmt::format("{} contains itself", path));
    underWay.push_back(path);
    const Template* part = Resources::Load<Template>(path);
    underWay.pop_back();
    if (!part) return place.line.Mistake(place.number, fmt::format("expected the path of a template, not {}", path));

    std::vector<const TemplateLine*> ownStyles;
    for (const TemplateLine& line : part->Lines())
        if (line.name == "style") ownStyles.push_back(&line);
    // While the part is applied, its words find the own styles of its file, not those of this
    // template. The second swap brings ours back.
    std::swap(m_ownStyles, ownStyles);
    for (const TemplateLine& line : part->Lines())
        if (line.name != "style") {
            // Only the first object counts. It is laid over the node, which keeps its own name.
            Apply(line, node);
            break;
        }
    std::swap(m_ownStyles, ownStyles);
}

const TemplateLine* TemplateTree::FindStyle(std::string_view name) const {
    // Own styles come first and so hide a shared one of the same name.
    for (const TemplateLine* line : m_ownStyles)
        if (!line->items.empty() && line->items[0].key == name) return line;
    const auto found = SharedStyles().find(name);
    return found == SharedStyles().end() ? nullptr : &found->second;
}

// Variants are styles with a dotted name. If Danger is built on Button, Danger.large first looks
// for a style "Danger.large", then for "Button.large". The depth ends the search when styles are
// built on each other in a circle.
const TemplateLine* TemplateTree::FindVariant(const TemplateLine& style, std::string_view variant, int depth) const {
    const bool isOwn = style.name == "style";
    if (const TemplateLine* found = FindStyle(fmt::format("{}.{}", isOwn ? style.items[0].key : style.name, variant)))
        return found;
    // Else what it is built on may have it.
    for (size_t i = isOwn; i < style.items.size() && depth < DepthLimit; ++i) {
        const std::string_view base = style.items[i].key;
        if (style.items[i].kind != TemplateLine::Item::Kind::Word) continue;
        if (const TemplateLine* below = FindStyle(base.substr(0, base.find('.'))))
            if (const TemplateLine* found = FindVariant(*below, variant, depth + 1)) return found;
    }
    return nullptr;
}

void TemplateTree::Set(TemplateNode& node, std::string_view key, const std::string& value, Place place, int depth) {
    // Splits at the last slash: Panel/Icon/color sets color on what Panel/Icon finds below this
    // node.
    if (const size_t slash = key.rfind('/'); slash != key.npos) {
        TemplateNode* child = FindBelow(node, key.substr(0, slash));
        if (child) return Set(*child, key.substr(slash + 1), value, place, depth);
        return place.line.Mistake(place.number, fmt::format("there is no {} in {}", key.substr(0, slash), node.name));
    }
    // A component named just before gets the key ahead of aliases and other components.
    if (node.named < node.parts.size() && SetField(node, node.named, key, value, place)) return;
    constexpr int Last = 8;  // an alias may share its name with what it means
    // The alias added last wins. A meaning without a slash stays on this node and passes Last, so
    // aliases aren't looked up again and color=>color ends at the field. One with a slash goes on
    // to a node below, whose aliases count too, for at most 8 turns.
    if (depth < Last)
        for (auto alias = node.aliases.rbegin(); alias != node.aliases.rend(); ++alias)
            if (alias->key == key)
                return Set(node, std::string(alias->meaning), value, place,
                           alias->meaning.find('/') == std::string::npos ? Last : depth + 1);
    // From the last component to the first, so the one added latest gets a field that several
    // have.
    for (size_t part = node.parts.size(); part-- > 0;)
        if (SetField(node, part, key, value, place)) return;
    if (!SetOwn(node, key, value, place)) ReportUnknown(node, key, place);
}

// True means that this component has the field, not that the value was good. Mistakes are reported
// here, and Set then tries nothing else.
bool TemplateTree::SetField(TemplateNode& node, size_t partIndex, std::string_view key, const std::string& value,
                            Place place) {
    TemplateNode::Part& part = node.parts[partIndex];
    const Type& fields = *part.type->fields;
    const Field* field = FindField(fields, key.substr(0, key.find('.')));
    if (!field) return false;

    // The cast gives the start of the whole object, whatever its base classes, and the offsets in
    // the steps count from there.
    const Target target = Follow(fields, dynamic_cast<void*>(part.values.get()), key);
    if (!target.type) {
        place.line.Mistake(place.number, fmt::format("{} of {} has no {}", field->name, part.type->name, key));
        return true;
    }
    if (std::ranges::find(part.authored, field) == part.authored.end()) part.authored.push_back(field);

    // References are found when all objects are there. This value replaces what was referred to before.
    std::string path(field->name);
    // Begins with the field's full name, so clip and m_clip give the same path and replace each
    // other's references.
    if (const size_t dot = key.find('.'); dot != key.npos) path += key.substr(dot);
    // Setting m_icons also drops m_icons.0, but not m_iconsBig, as a dot or the end must follow.
    std::erase_if(m_references, [&](const TemplateReference& old) {
        return old.from == &node && old.part == partIndex && old.field.starts_with(path) &&
               (old.field.size() == path.size() || old.field[path.size()] == '.');
    });
    const bool isList = target.type->kind == Type::Kind::List;
    const Type& element = isList ? target.type->element() : *target.type;
    if (target.isFixed && element.kind == Type::Kind::Reference) {
        // An empty value for a single reference records nothing, so it just takes back an earlier
        // one.
        TemplateReference reference{&node, partIndex, path, target.steps, &element, value, &place.line, place.number};
        if (isList)
            ReferToEach(std::move(reference), *target.type, target.value);
        else if (!value.empty())
            m_references.push_back(std::move(reference));
        return true;
    }
    if (const std::string expected = ReadValue(*target.type, target.value, value); !expected.empty())
        place.line.Mistake(place.number, fmt::format("{}={}: expected {}", key, value, expected));
    return true;
}

// Replaces the whole list. "A, B" on m_targets adds two empty elements and records m_targets.0 for
// A and m_targets.1 for B. The steps are continued as in Follow: the last one gets the list and
// index, and a new one begins inside the element.
void TemplateTree::ReferToEach(TemplateReference names, const Type& type, void* list) {
    type.clear(list);
    std::string_view rest = names.name;
    for (uint32_t index = 0; !rest.empty(); ++index) {
        const std::string_view name = rest.substr(0, rest.find(','));
        // The last name has no comma after it, so one more letter would go past the end.
        rest.remove_prefix(std::min(name.size() + 1, rest.size()));
        if (!type.add(list, nullptr, index)) break;
        TemplateReference& added = m_references.emplace_back(names);
        added.field = fmt::format("{}.{}", names.field, index);
        added.name = name.substr(std::min(name.find_first_not_of(' '), name.size()));
        added.steps.back().list = &type;
        added.steps.back().index = index;
        added.steps.emplace_back();
    }
}

// False only for a key that isn't known here; a bad value is reported and still counts as handled.
bool TemplateTree::SetOwn(TemplateNode& node, std::string_view key, const std::string& value, Place place) {
    std::string expected;
    const auto read = [&](auto& its) {
        using T = std::remove_reference_t<decltype(its)>;
        expected = ReadValue(TypeOf<T>(), &its, value);
    };
    // The key enabled works only while a component is named, since it belongs to that part and not
    // to the node.
    if (key == "active")
        read(node.isActive);
    else if (key == "enabled" && node.named < node.parts.size())
        read(node.parts[node.named].isEnabled);
    else if (key == "layer") {
        // Read into a copy, so a layer of 32 is reported and the node keeps its old one.
        int layer = node.layer;
        read(layer);
        if (layer < 0 || layer > 31)  // they are the bits of masks
            expected = "a layer from 0 to 31";
        else
            node.layer = layer;
    } else if (key == "tag")
        node.tag = value;
    else if (key == "position")
        read(node.position.emplace(0));
    else if (key == "rotation")
        read(node.rotation.emplace(1, 0, 0, 0));
    else if (key == "scale" && value.find(',') == value.npos) {
        // A single number goes for all three axes: 2 gives 2, 2, 2.
        float factor = 1;
        read(factor);
        node.scale = glm::vec3(factor);
    } else if (key == "scale")
        read(node.scale.emplace(1));
    else
        return false;
    if (!expected.empty()) place.line.Mistake(place.number, fmt::format("{}={}: expected {}", key, value, expected));
    return true;
}

void TemplateTree::ReportUnknown(const TemplateNode& node, std::string_view key, Place place) const {
    // The keys SetOwn takes on any node; enabled is left out, as it needs a named component.
    std::vector<std::string_view> known = {"active", "layer", "tag", "position", "rotation", "scale"};
    std::string parts;
    for (const TemplateNode::Part& part : node.parts) {
        parts += (parts.empty() ? "" : ", ") + std::string(part.type->name);
        for (const Field& field : part.type->fields->fields) known.push_back(field.name);
    }
    for (const TemplateNode::Alias& alias : node.aliases) known.push_back(alias.key);
    place.line.Mistake(place.number,
                       fmt::format("{} ({}) has no {}{}", node.name, parts.empty() ? "without components" : parts, key,
                                   Suggestion(key, known)));
}

// Searches from the inside outwards: the node and what is below it, then the same for each parent.
// For a Button in a Panel, Icon is looked for in the Button before the rest of the Panel, so the
// closest one wins over others of that name.
TemplateNode* TemplateTree::Find(const TemplateReference& reference) const {
    if (reference.name == ".") return reference.from;
    for (TemplateNode* node = reference.from; node; node = node->parent) {
        if (TemplateNode* found = Match(*node, reference.name)) return found;
        if (TemplateNode* found = FindBelow(*node, reference.name)) return found;
    }
    // The names of all roots are compared before any of them is searched inside.
    for (const auto& root : m_roots)
        if (TemplateNode* found = Match(*root, reference.name)) return found;
    for (const auto& root : m_roots)
        if (TemplateNode* found = FindBelow(*root, reference.name)) return found;
    return nullptr;
}
