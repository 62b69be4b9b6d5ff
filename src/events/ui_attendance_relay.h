#pragma once

#include "engine/interface/carousel.h"
#include "events/attendance_argument.h"
#include "player/attendance_container.h"

class CountdownTimer;
class UIDotIndicator;
class UIItemSlot;

// A day of the bottle: how far its ship has grown, and what it brings.
class UIAttendanceRelaySlot : public UIComponent {
public:
    void Set(const DSAttendance_Setting& day);
    FIELDS_AFTER(UIComponent, m_slots)

private:
    std::vector<Ref<UIItemSlot>> m_slots;
};

// All its days as pages, of which one fills the screen.
class UIAttendanceRelayScroll : public UIComponent {
public:
    void OnDotNavigation(int index);

    void OnCreate() override;
    void OnEnable() override;
    FIELDS_AFTER(UIComponent, m_attendanceID, m_view)

private:
    SceneObject* OnGetItemByIndex(int index);
    void UpdateDots();

    int32_t m_attendanceID = 0;
    Ref<Carousel> m_view;
    std::vector<Ref<UIDotIndicator>> m_dots;
    RowList<DSAttendance_Setting> m_datas;
};

// What is in the bottle on the beach. It is bought here, and then opened once a day.
class UIAttendanceRelay : public UIBase {
public:
    using UIArgument = AttendanceArgument;
    static UIArgument Sample();

    void OnCreate() override;
    using UIBase::OnRefresh;
    void OnRefresh() override;
    void Hide() override;
    void OnShow() override;
    FIELDS_AFTER(UIBase, m_scrollRect)

private:
    const DSAttendance* Calendar() const;
    const AttendanceData* Record() const;
    void Fill();
    void MoveToCurrent();
    void OnPurchase();
    void Claim();

    Ref<UIAttendanceRelayScroll> m_scrollRect;
    Ref<CountdownTimer> m_timer;
};
