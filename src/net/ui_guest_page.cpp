#include "net/ui_guest_page.h"

#include "data/localization.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIGuestPage);

UIBase::ArgumentPtr UIGuestPage::Sample() {
    const auto community = std::make_shared<UIArgument>();
    community->m_page = PlatformKit::Page::Community;
    return community;
}

void UIGuestPage::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIGuestPage::Hide>("Btn_Ok");
}

void UIGuestPage::OnShow() {
    UIBase::OnShow();
    const auto shown = GetArgument<UIArgument>();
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
    if (shown)
        if (const auto closed = std::exchange(shown->m_closed, nullptr)) closed();
}
