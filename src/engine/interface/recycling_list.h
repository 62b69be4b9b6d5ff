#pragma once

#include "engine/interface/recycling_view.h"

// A column (or a row, when it scrolls horizontally) of items of any size. See RecyclingView for its use.
//
// With snapping on it is a carousel: let go, it comes to rest with one item at the snap point. An endless one takes all
// its items to be equally large.
class RecyclingList : public RecyclingView {
public:
    void SetSpacing(float spacing);

    // The item nearest to the snap point, and moving one there. An end-of-drag handler may choose the target; otherwise
    // a flick goes on by one and a slow drag to the nearest.
    int NearestIndex() const;
    void SnapTo(int index);
    void SetOnNearestChanged(std::function<void(int index)> changed) { m_onNearest = std::move(changed); }
    void SetOnBeginDrag(std::function<void()> begin) { m_onBeginDrag = std::move(begin); }
    void SetOnEndDrag(std::function<void()> end) { m_onEndDrag = std::move(end); }

    void OnBeginDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnLateFrame() override;
    LOOKS_FOLLOW_FIELDS(EndOfAll())
    FIELDS_AFTER(RecyclingView, m_spacing, m_usualExtent, m_snaps, m_snapPoint, m_snapSeconds, m_flickSpeed)

protected:
    double StartOf(int index) const override;
    double ExtentOf(int index) const override;
    double EndOfAll() const override;
    int IndexAt(double place) const override;
    void ForgetExtents() override;
    void KeepExtents() override;
    void Learn(size_t index, float extent);
    double Measure(int index, Rect& item) override;
    void Place(int index, Rect& item) override;
    double OffsetToShow(int index, float behind) override;
    double LeastOffset() const override;
    double MostOffset() const override;
    bool Settles(float seconds) override;

    float m_spacing = 0;
    float m_usualExtent = 100;  // taken for items that were never shown
    bool m_snaps = false;
    float m_snapPoint = 0.5f;  // of the window, and of the item that rests there
    float m_snapSeconds = 0.08f;
    float m_flickSpeed = 200;  // units a second, from which a drag goes on by one

private:
    double OffsetFor(int index) const;

    // Sums over the extents that differ from the usual one, as a binary indexed tree: any place of a list of thousands
    // is found in a few steps.
    std::vector<float> m_extents;
    std::vector<double> m_sums;
    std::optional<int> m_target;
    int m_nearest = 0;
    std::function<void(int)> m_onNearest;
    std::function<void()> m_onBeginDrag;
    std::function<void()> m_onEndDrag;
};
