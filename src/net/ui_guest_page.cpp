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
    SetText("TitleText", Text(isCommunity ? 20057 : 20055));
    SetText("MessageText", Text(isCommunity ? 20058 : 20056));
}

void UIGuestPage::Hide() {
    const auto shown = GetArgument<UIArgument>();
    UIBase::Hide();
    if (shown)
        if (const auto closed = std::exchange(shown->m_closed, nullptr)) closed();
}
