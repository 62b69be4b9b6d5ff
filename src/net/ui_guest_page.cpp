/*
 * Shows one of two pages, the notices or the community, picked anew at each showing from the
 * argument it was opened with. The button and the opener's callback both go through Hide.
 */
#include "net/ui_guest_page.h"

#include "data/localization.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIGuestPage);

UIGuestPage::UIArgument UIGuestPage::Sample() { return {.m_page = PlatformKit::Page::Community}; }

void UIGuestPage::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIGuestPage::Hide>("Btn_Ok");
}

void UIGuestPage::OnShow() {
    UIBase::OnShow();
    const auto shown = GetArgument<UIArgument>();
    // Without an argument the notices are shown.
    const bool isCommunity = shown && shown->m_page == PlatformKit::Page::Community;
    SetActive("Notices", !isCommunity);
    SetActive("Community", isCommunity);
    constexpr int32_t NewsText = 20055, NoNewsText = 20056, CommunityText = 20057, NobodyText = 20058;
    SetText("TitleText", Text(isCommunity ? CommunityText : NewsText));
    SetText("MessageText", Text(isCommunity ? NobodyText : NoNewsText));
}

void UIGuestPage::Hide() {
    const auto shown = GetArgument<UIArgument>();
    UIBase::Hide();
    // Taking the callback out before calling it means a second Hide finds it empty.
    if (shown)
        if (const auto closed = std::exchange(shown->m_closed, nullptr)) closed();
}
