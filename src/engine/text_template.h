#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

class SceneObject;
struct TemplateLine;

// A tree of objects with their components and authored fields, from a readable text: a screen, a scene, a model with
// its parts. One object a line, children indented by two blanks:
//
//     # Comments begin like this.
//     UIOfferPopup       screen  canvas=Popup            # name, styles, what differs from them
//       Icon             image.big  sprite=Sprites/Heart
//       Slots            ScrollView  spacing=12  Rect size=900,600
//       Btn_Ok           button.large  text="All right"  Label/colour=#ffffff
//       + OfferButton    offer=3  closes=UIOfferPopup
//
// - A word that names a registered component adds it, or means the one that is there; Component#2 is a second one.
// - Any other word is a style of assets/styles/*.txt, with variants after points. A style is a line of the same
//   kind: it can use other styles and have children. Lines below the object that repeat the name of such a child change
//   it. A template has styles of its own where a root line begins with the word style.
// - key=value sets a field (a leading m_ may be left out) of the component named last, or else of the others from the
//   last to the first, or of the object: active, layer, tag, position, rotation, scale; enabled is the component's own.
//   Steps into records, lists and maps have points: range.min=3, prices.0=5. Values are written as ReadValue
//   reads them.
// - A line that begins with + goes on with the last object that stands as far to the right.
// - Child/key=value reaches further down; in a style, text=>Label/text makes "text" mean that.
// - A reference is the name or path of an object of the same template, the nearest one seen from the line; "." is the
//   object itself, nothing is none.
// - use=Screens/Part builds that template's first object into this line's, as if it were a style.
//
// A mistake is an error line in the log with its place; everything else is built.
class Template {
public:
    // Resources::Load<Template>("Screens/UIOffer") is the usual way to one.
    static std::unique_ptr<Template> Parse(std::string_view text, std::string file);
    ~Template();

    // Makes the objects and wakes them when all are there and filled. Answers the first root.
    SceneObject* Build(SceneObject* parent = nullptr) const { return Build(parent, nullptr); }

    // The same, with the first root at a place of the world. Without a rotation the world sees it turned as the
    // template says, whatever the parent's is.
    struct Place {
        glm::vec3 position;
        std::optional<glm::quat> rotation;
    };
    SceneObject* BuildAt(const Place& place, SceneObject* parent = nullptr) const { return Build(parent, &place); }

    const std::vector<TemplateLine>& Lines() const { return m_lines; }

private:
    struct Object;
    struct Part;
    struct Link;

    Template();
    SceneObject* Build(SceneObject* parent, const Place* place) const;
    void Fill(const class TemplateTree& tree);

    std::vector<TemplateLine> m_lines;
    std::vector<Object> m_objects;  // parents before their children
    std::vector<Part> m_parts;
    std::vector<Link> m_links;
};

// An object from the template of that path, or null when there is none.
SceneObject* CreateFrom(std::string_view path, SceneObject* parent = nullptr);
