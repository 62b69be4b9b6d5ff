#pragma once

#include <climits>
#include <optional>
#include <string>
#include <vector>

#include "engine/interface/scroll_view.h"
#include "engine/scene_object.h"

// The common part of lists and grids that keep only what shows as objects, however long they are. Say what an item is
// made from and how it is filled:
//
//     list->Begin(rows.size(), [=](int index) -> SceneObject* {
//         auto* row = list->NewItem<RowWidget>("Row");  // fresh or used before: write everything that it shows
//         row->Set(rows[index]);
//         return row->Owner();                          // or null: there is nothing at that index
//     });
//
// Item templates are the children of its child "Items" (or of its content), known by their names. With upwards=on the
// first item stands at the lower end, and the next ones above it.
class RecyclingView : public ScrollView {
public:
    using Provider = std::function<SceneObject*(int index)>;
    static constexpr int Endless = -1;  // indices run without bound both ways, or until the provider gives none

    void Begin(int count, Provider provider);
    bool HasBegun() const { return m_provider != nullptr; }

    // Only inside the provider. Never null: they throw when the template lacks the item or its component.
    SceneObject* NewItem(std::string_view templateName);
    template<class Row> Row* NewItem(std::string_view templateName) {
        if (Row* row = NewItem(templateName)->template Get<Row>()) return row;
        Lacks(std::string(TypeName<Row>()) + " on its item template \"" + std::string(templateName) + "\"");
    }

    int Count() const { return m_count; }
    // Asks for every shown item again, too. One that keeps its place also keeps what it knows of the items before.
    enum class Scroll : uint8_t { ToStart, Keep };
    void SetCount(int count, Scroll scroll = Scroll::ToStart);
    void Redraw();
    void Redraw(int index);

    // The shown item of an index or null, the index of an item or of something in one, and all that show, in order.
    SceneObject* ItemAt(int index) const;
    std::optional<int> IndexOf(const SceneObject* item) const;
    std::vector<SceneObject*> ShownItems() const;

    // Puts that item at the start of the window, or so far behind it.
    void MoveTo(int index, float behind = 0);
    // From the window's start (left or top, or the bottom of one that runs upwards) to the start of an item, below 0
    // when it has passed it.
    float PlaceOf(int index) const { return static_cast<float>(StartOf(index) - m_offset); }

    void SetPadding(const glm::vec4& leftTopRightBottom);

    glm::vec2 NormalizedPosition() const override;
    void SetNormalizedPosition(glm::vec2 position) override;
    glm::vec2 VisibleShare() const override;
    glm::vec2 ContentSize(float width) const override;

    void OnCreate() override;
    void OnEnable() override;
    void OnLateFrame() override;
    FIELDS_AFTER(ScrollView, m_padding, m_upwards)

protected:
    // Lengths run along the direction of scrolling.
    virtual double StartOf(int index) const = 0;
    virtual double ExtentOf(int index) const = 0;
    virtual double EndOfAll() const = 0;  // with the padding
    virtual int IndexAt(double place) const = 0;
    virtual void ForgetExtents() = 0;
    virtual void KeepExtents() { ForgetExtents(); }  // as far as there are as many
    // A new item was filled: learns its size, and answers by how much it moves all behind it.
    virtual double Measure(int /*index*/, Rect& /*item*/) { return 0; }
    virtual void Place(int index, Rect& item) = 0;
    virtual double OffsetToShow(int index, float behind) { return StartOf(index) - behind - PaddingBefore(); }

    int Axis() const { return m_horizontal ? 0 : 1; }
    float Window() const { return WindowSize()[Axis()]; }
    bool RunsUp() const { return m_upwards && !m_horizontal; }
    // The way that the content goes when one scrolls on.
    glm::vec2 Onwards() const { return m_horizontal ? glm::vec2(-1, 0) : glm::vec2(0, m_upwards ? -1 : 1); }
    float PaddingBefore() const { return m_horizontal ? m_padding.x : m_upwards ? m_padding.w : m_padding.y; }
    float PaddingBehind() const { return m_horizontal ? m_padding.z : m_upwards ? m_padding.y : m_padding.w; }
    virtual double LeastOffset() const { return 0; }
    virtual double MostOffset() const { return std::max(0.0, EndOfAll() - Window()); }
    glm::vec2 Overshoot(glm::vec2 position) const override;
    glm::vec2 Position() const override;
    void SetPosition(glm::vec2 position) override;
    void Fill();

    glm::vec4 m_padding{0};  // left, top, right, bottom
    bool m_upwards = false;
    int m_count = 0;
    int m_firstIndex = INT_MIN;  // of an endless one, where the provider gave none beyond
    int m_lastIndex = INT_MAX;
    double m_offset = 0;  // how far the window's start is from the start of all

private:
    struct Item {
        int index;
        std::string_view templateName;
        Ref<SceneObject> object;
    };
    [[noreturn]] void Lacks(std::string_view what) const;
    bool Holds(int index) const;
    bool Show(int index);
    void Release(size_t shown);

    std::vector<Ref<SceneObject>> m_templates;
    std::vector<Item> m_shown;  // by index
    std::vector<Item> m_spare;
    Provider m_provider;
    Ref<SceneObject> m_made;      // the item being filled
    std::string_view m_madeFrom;  // its template
    int m_filling = 0;
    bool m_isFilling = false;
    glm::vec2 m_filledWindow{-1};
};
