/*
 * Shows the small panel and animates its size, so that it seems to turn into the large one and
 * back. OnShow jumps to the large size and shrinks; OnHide grows again, switches the panel off and
 * then calls back. Both go through Resize, which allows one animation at a time.
 */
#include "hud/ui_footer_simple_facilities_upgrade.h"

#include "common/tables/facility_rows.h"
#include "engine/interface/opacity_group.h"
#include "engine/tween.h"
#include "hud/ui_footer_facilities_upgrade.h"
#include "player/facilities_container.h"

REGISTER_COMPONENT(UIFooterSimpleFacilitiesUpgrade);

void UIFooterSimpleFacilitiesUpgrade::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener("Btn_More", "OnOpenPopup", &UIFooterFacilitiesUpgrade::OnOpenPopup);
    AddClickListener("WhaleLevelUp_Noti", "OnOpenWhale", &UIFooterFacilitiesUpgrade::OnOpenWhale);
    m_rt = Get<Rect>();
    // The template's own size is kept before any animation changes it; each OnShow shrinks back to
    // it.
    m_origin = m_rt->Size();
}

void UIFooterSimpleFacilitiesUpgrade::OnShow(glm::vec2 extend, int32_t ableFacilitiesLevelUpCount,
                                             int32_t ableWorkerLevelUpCount, int32_t ableStatusLevelUpCount) {
    Owner()->SetActive(true);
    Refresh(ableFacilitiesLevelUpCount, ableWorkerLevelUpCount, ableStatusLevelUpCount);
    // The icon is chosen once per showing, while Refresh renews only the counts.
    ShowCheapest();
    m_extend = extend;
    m_rt->SetSize(m_extend);
    Resize(m_origin);
}

void UIFooterSimpleFacilitiesUpgrade::ShowCheapest() {
    const FacilitiesData* next = nullptr;
    // Unlike the choice of the large panel, this ignores what the player has. A required value of
    // 0 is passed over, or it would win each time: of 0, 70 and 40 the 40 is taken.
    for (const FacilitiesData& each : UserData::UserFacilities->GetAll())
        if (each.GetNextRequiredValue() > 0 && (!next || each.GetNextRequiredValue() < next->GetNextRequiredValue()))
            next = &each;
    if (next) SetIcon("Btn_MoreIcon", next->Data->Icon);
}

void UIFooterSimpleFacilitiesUpgrade::Refresh(int32_t ableFacilitiesLevelUpCount, int32_t ableWorkerLevelUpCount,
                                              int32_t ableStatusLevelUpCount) {
    UIFooterFacilitiesUpgrade::SetCounts(*this, ableFacilitiesLevelUpCount, ableWorkerLevelUpCount,
                                         ableStatusLevelUpCount);
}

// This asks for the panel's own switch, so the answer does not depend on whether its parents are
// active.
bool UIFooterSimpleFacilitiesUpgrade::IsShow() const { return Owner()->IsActiveSelf(); }

void UIFooterSimpleFacilitiesUpgrade::OnHide(std::function<void()> callback) {
    // The size to grow to was stored by OnShow, which must have come first. The panel goes before
    // the callback, so the two are never seen together.
    Resize(m_extend, [this, callback = std::move(callback)] {
        Owner()->SetActive(false);
        callback();
    });
}

// No finger finds the panel meanwhile: it might have meant the other one.
void UIFooterSimpleFacilitiesUpgrade::Resize(glm::vec2 size, std::function<void()> onEnd) {
    // An animation still under way would pull the size towards its old goal.
    Tweens::Kill(&*m_rt);
    Need<OpacityGroup>().SetInteractable(false);
    Tweens::To<&Rect::Size, &Rect::SetSize>(&*m_rt, size, ResizeSeconds,
                                            {.ease = Ease::Linear, .onEnd = [this, onEnd = std::move(onEnd)] {
                                                 // Taps are allowed again before the callback, so the
                                                 // panel is usable the next time it is shown.
                                                 Need<OpacityGroup>().SetInteractable(true);
                                                 if (onEnd) onEnd();
                                             }});
}
