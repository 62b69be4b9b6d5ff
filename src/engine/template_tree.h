#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

#include "engine/component.h"
#include "engine/template_line.h"

struct Field;
struct Type;

// A template while it is put together from its lines, styles and parts. Values are kept in components that never live:
// what is built copies its fields from them.
struct TemplateNode {
    struct Part {
        const ComponentType* type;
        std::unique_ptr<Component> values;
        std::vector<const Field*> authored = {};
        bool isEnabled = true;
    };
    struct Alias {
        std::string key;
        std::string meaning;
    };

    std::string name;
    std::string tag;
    int layer = 0;
    bool isActive = true;
    std::optional<glm::vec3> position, scale;
    std::optional<glm::quat> rotation;

    TemplateNode* parent = nullptr;
    std::vector<std::unique_ptr<TemplateNode>> children;
    std::vector<Part> parts;
    static constexpr size_t Nothing = SIZE_MAX;
    size_t named = Nothing;  // the part that a word named last; a style ends that
    std::vector<Alias> aliases;
};

// The way from a component to one of its references: an offset, then perhaps an element of a list, and so on.
struct TemplateStep {
    uint32_t offset = 0;
    const Type* list = nullptr;
    uint32_t index = 0;
};

// A reference to an object that may only come further down.
struct TemplateReference {
    TemplateNode* from;
    size_t part;
    std::string field;  // "m_buttons.2"
    std::vector<TemplateStep> steps;
    const Type* type;
    std::string name;
    const TemplateLine* line;
    int lineNumber;
};

class TemplateTree {
public:
    explicit TemplateTree(const std::vector<TemplateLine>& lines);

    const std::vector<std::unique_ptr<TemplateNode>>& Roots() const { return m_roots; }
    const std::vector<TemplateReference>& References() const { return m_references; }
    TemplateNode* Find(const TemplateReference& reference) const;

private:
    struct Place {  // where a text stands, for messages
        const TemplateLine& line;
        int number;
    };

    TemplateNode* AddNode(const std::string& name, TemplateNode* parent);
    void Apply(const TemplateLine& line, TemplateNode& node);
    void ApplyWord(std::string_view word, TemplateNode& node, Place place);
    void ApplyStyle(const TemplateLine& style, std::string_view name, TemplateNode& node, Place place);
    void Use(const std::string& path, TemplateNode& node, Place place);
    void ApplyChildren(const TemplateLine& line, TemplateNode& node);

    const TemplateLine* FindStyle(std::string_view name) const;
    const TemplateLine* FindVariant(const TemplateLine& style, std::string_view variant, int depth = 0) const;

    void Set(TemplateNode& node, std::string_view key, const std::string& value, Place place, int depth = 0);
    bool SetField(TemplateNode& node, size_t part, std::string_view key, const std::string& value, Place place);
    // For a list of references: the name holds those of all, with commas between them.
    void ReferToEach(TemplateReference names, const Type& type, void* list);
    bool SetOwn(TemplateNode& node, std::string_view key, const std::string& value, Place place);
    void ReportUnknown(const TemplateNode& node, std::string_view key, Place place) const;

    std::vector<std::unique_ptr<TemplateNode>> m_roots;
    std::vector<TemplateReference> m_references;
    std::vector<const TemplateLine*> m_ownStyles;
    std::vector<const TemplateLine*> m_stylesUnderWay;  // each within the one before
};
