#pragma once

#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <set>
#include <sstream>
#include <string>
#include <vector>

#include "engine/component_type.h"
#include "engine/resources.h"
#include "engine/scene_object.h"
#include "ui/ui_component.h"

// Names that the code of a widget asks for while several of its controls have them: it gets the last one, and may have
// meant another. They are read from the code, so what no test gets to counts as well.
class NamedAlike {
public:
    NamedAlike() {
        for (const auto& entry :
             std::filesystem::recursive_directory_iterator(Resources::Root().parent_path() / "src")) {
            std::ostringstream text;
            if (entry.is_regular_file()) text << std::ifstream(entry.path()).rdbuf();
            if (entry.path().extension() == ".h") ReadBases(text.str());
            if (entry.path().extension() == ".cpp") ReadCode(text.str());
        }
    }

    // "UIOffer: 2 × Image Bar" for those on and below an object.
    std::vector<std::string> Below(SceneObject& object) const {
        std::vector<std::string> found;
        for (const UIComponent* widget : object.GetAllInChildren<UIComponent>(true))
            for (std::string name(widget->Kind().name); !name.empty(); name = BaseOf(name)) {
                Compare<Button>(*widget, name, "Button", found);
                Compare<Image>(*widget, name, "Image", found);
                Compare<Label>(*widget, name, "Label", found);
            }
        return found;
    }

private:
    static std::vector<std::string> All(const std::string& text, const std::regex& what) {
        std::vector<std::string> found;
        for (std::sregex_iterator each(text.begin(), text.end(), what), end; each != end; ++each)
            found.push_back((*each)[1]);
        return found;
    }

    void ReadBases(const std::string& text) {
        const std::regex what(R"(class (\w+)[^;{}]*: public (\w+))");
        for (std::sregex_iterator each(text.begin(), text.end(), what), end; each != end; ++each)
            m_bases[(*each)[1]] = (*each)[2];
    }
    std::string BaseOf(const std::string& name) const {
        const auto base = m_bases.find(name);
        return base == m_bases.end() ? "" : base->second;
    }

    // Each statement that asks the widget itself for a control of some kind, by any name that stands in it. What is
    // found below something else (Need, Find, FindChild) and what only ends a name don't count.
    void ReadCode(const std::string& text) {
        static const std::regex begins(R"((?:^|\n)[^\s#/}][^\n(]*?\b(\w+)::~?\w+\()");
        static const std::regex name(R"rx((?:^|[^d(+\s]|[^d]\()\s*"([\w-]+)")rx");
        static const std::pair<const char*, std::regex> Kinds[]{
            {"Button", std::regex(R"((^|[^\w.>])(GetButton|\w+ClickListener)\b|m_buttonList\[)")},
            {"Image", std::regex(R"((^|[^\w.>])(GetImage|SetActive|SetIcon|SetItemIcon)\(|m_imageList\[)")},
            {"Label", std::regex(R"((^|[^\w.>])SetText\(|m_textList\[)")}};
        std::istringstream statements(text);
        std::string widget;
        for (std::string statement; std::getline(statements, statement, ';');) {
            for (std::string& each : All(statement, begins)) widget = std::move(each);
            if (statement.find('"') == statement.npos) continue;
            for (const auto& [kind, asks] : Kinds)
                if (std::regex_search(statement, asks))
                    for (std::string& each : All(statement, name)) m_asked[widget + kind].insert(std::move(each));
        }
    }

    template<class T>
    void Compare(const UIComponent& widget, const std::string& name, const char* kind,
                 std::vector<std::string>& found) const {
        const auto asked = m_asked.find(name + kind);
        if (asked == m_asked.end()) return;
        std::map<std::string, int> own, ofButtons;  // these answer where there is no other
        Count<T>(*widget.Owner(), own, ofButtons);
        for (const std::string& each : asked->second)
            if (const int count = own.contains(each) ? own[each] : ofButtons[each]; count > 1)
                found.push_back(fmt::format("{}: {} × {} {}", name, count, kind, each));
    }
    template<class T>
    static void Count(const SceneObject& object, std::map<std::string, int>& own,
                      std::map<std::string, int>& ofButtons) {
        for (const SceneObject* child : object.Children()) {
            if (child->Get<T>()) ++(object.Get<Button>() ? ofButtons : own)[child->Name()];
            if (!child->Get<UIComponent>()) Count<T>(*child, own, ofButtons);
        }
    }

    std::map<std::string, std::string> m_bases;
    std::map<std::string, std::set<std::string>> m_asked;  // by class and kind
};
