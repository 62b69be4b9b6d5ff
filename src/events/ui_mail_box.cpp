/*
 * Lists the player's letters in a recycled list, or shows a picture and a text when there are
 * none. Showing the screen fetches the mails afresh, while a refresh hands the held ones to
 * MailBox and fills the list again only if the result differs. Both go through Fill, which stores
 * the letters that the list's callback then reads by index.
 */
#include "events/ui_mail_box.h"

#include "data/localization.h"
#include "events/ui_mail_slot.h"
#include "ui/button_event_listener.h"
#include "ui/game_notification_manager.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIMailBox);

void UIMailBox::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIMailBox::Hide>("Btn_Close");
    m_loopListView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
}

void UIMailBox::OnShow() {
    UIBase::OnShow();
    Fill(MailBox::GetMails());
}

void UIMailBox::OnRefresh() {
    UIBase::OnRefresh();
    constexpr int32_t TooLateText = 20226;
    // Looks at the letters still held, before Fill replaces them and what has ended can no longer
    // be told.
    if (std::ranges::any_of(m_datas, [](const auto& mail) { return mail->IsOver(); }))
        GameNotificationManager::Toast(Text(TooLateText));
    MailBox::Mails mails = MailBox::GetMails(m_datas);
    const auto isSame = [](const auto& one, const auto& other) { return one->IsSame(*other); };
    // The comparison goes by order too, so the same letters in another order fill the list again.
    if (std::ranges::equal(mails, m_datas, isSame)) return;
    Fill(std::move(mails));
    // Whoever taps a letter again doesn't mean the one that has come into its place.
    constexpr float Seconds = 0.5f;
    for (auto* button : m_loopListView->Owner()->GetAllInChildren<ButtonEventListener>(true)) button->Rest(Seconds);
}

void UIMailBox::Fill(MailBox::Mails mails) {
    m_datas = std::move(mails);
    m_loopListView->Owner()->SetActive(!m_datas.empty());
    SetActive("Picture", m_datas.empty());
    m_textList["EmptyText"]->Owner()->SetActive(m_datas.empty());
    m_loopListView->SetCount(static_cast<int>(m_datas.size()));  // last, when all the room is its own
}

SceneObject* UIMailBox::OnGetItemByIndex(int index) {
    auto* slot = m_loopListView->NewItem<UIMailSlot>("UIMailSlot");
    slot->Set(m_datas[static_cast<size_t>(index)]);
    return slot->Owner();
}
