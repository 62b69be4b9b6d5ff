#include "events/ui_mail_box.h"

#include "core/changes.h"
#include "events/ui_mail_slot.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIMailBox);

void UIMailBox::OnCreate() {
    UIBase::OnCreate();
    Follow({Change::Mail});
    AddClickListener<&UIMailBox::Hide>("Btn_Close");
    m_loopListView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
}

void UIMailBox::OnShow() {
    UIBase::OnShow();
    Fill(MailBox::GetMails());
}

void UIMailBox::OnRefresh() {
    UIBase::OnRefresh();
    Mails mails = MailBox::GetMails();
    const auto isSame = [](const auto& one, const auto& other) { return one->IsSame(*other); };
    if (!std::ranges::equal(mails, m_datas, isSame)) Fill(std::move(mails));
}

void UIMailBox::Fill(Mails mails) {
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
