/*
 * Writes a question's content into the widgets of a dialog and carries out the answer, alike for
 * both base screens. OnRefresh and Show go through Write, which reads the content from the
 * screen's argument afresh, so no copy of the question is kept here. A tap runs through OnPositive
 * or OnNegative to Answer.
 */
#include "ui/message_dialog.h"

#include "ui/price_tag.h"

template<class Base> void MessageDialog<Base>::OnCreate() {
    Base::OnCreate();
    this->AddClickListener("PositiveBtn", "OnPositive", [this] { OnPositive(); });
    this->AddClickListener("NegativeBtn", "OnNegative", [this] { OnNegative(); });
    m_required = this->Owner()->Find("Required");
}

template<class Base> void MessageDialog<Base>::OnRefresh(UIBase::ArgumentPtr argument) {
    Base::OnRefresh(std::move(argument));
    this->BeginAnew();
    Write();
}

template<class Base> void MessageDialog<Base>::Show() {
    if (this->IsShow()) return;
    Base::Show();
    Write();
}

template<class Base> void MessageDialog<Base>::Write() {
    const std::shared_ptr<MessageContent> content = Content();
    // Without an argument of this type the widgets stay as they were, and both buttons only hide
    // the dialog.
    if (!content) return;
    this->SetText("TitleText", content->m_titleText);
    this->SetText("MessageText", content->m_messageText);
    this->SetText("PositiveBtnText", content->m_positiveBtnText);
    this->SetText("NegativeBtnText", content->m_negativeBtnText);

    const Ref<Button> positive = this->GetButton("PositiveBtn");
    positive->SetWaits(content->m_noLeads);
    this->GetButton("NegativeBtn")->SetWaits(!content->m_noLeads);
    if (m_required) m_required->SetActive(content->m_requiredItemID != 0);
    const bool costs = content->HasCost();
    // Zeros replace the price of the question before. An item with a value of 0 shows m_required
    // but still counts as free.
    Price().Set(costs ? content->m_requiredItemID : 0, costs ? content->m_requiredItemValue : 0);
    Price().SetRefusal(content->m_notenough ? PriceTag::Refusal::Button : PriceTag::Refusal::None);
    positive->Owner()->SetActive(true);
    const bool canRefuse = content->type == MessageContent::PopupType::YesOrNo;
    positive->SetLeadsBack(!canRefuse);
    this->GetButton("NegativeBtn")->Owner()->SetActive(canRefuse);
}

template<class Base> PriceTag& MessageDialog<Base>::Price() const {
    const Ref<Button> positive = this->GetButton("PositiveBtn");
    return positive->Need<PriceTag>();
}

template<class Base> void MessageDialog<Base>::OnPositive() {
    const auto content = Content();
    if (!content) return this->Hide();
    // Whether the player can pay is asked at the tap, not when the question was written.
    Answer(Price().CanPay() ? content->m_positive : content->m_notenough);
}

template<class Base> void MessageDialog<Base>::OnNegative() {
    const auto content = Content();
    if (!content) return this->Hide();
    Answer(content->m_negative);
}

// Once: while the dialog closes, its buttons do nothing more.
template<class Base> void MessageDialog<Base>::Answer(const std::function<void()>& action) {
    if (!this->IsShow() || this->IsClosing()) return;
    const std::function<void()> kept = action;  // it may ask the next question
    this->Hide();
    if (kept) kept();
}

// The definitions stand in this file and the header declares both as extern, so a further base
// needs a line in each.
template class MessageDialog<UIBase>;
template class MessageDialog<UIGameNotificationBase>;
