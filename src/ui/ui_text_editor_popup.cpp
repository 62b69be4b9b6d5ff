/*
 * Asks for a name in a text field and hands it, trimmed, to the caller's actions. OnShow fills the
 * dialog from its argument, OnValueChanged corrects the text as it changes, and m_name holds the
 * last accepted text, to which a refused one falls back. OnClick doesn't hide the dialog itself,
 * while OnCancel hides it before it runs m_cancel.
 */
#include "ui/ui_text_editor_popup.h"

#include <algorithm>

#include "common/letters.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/interface/input_field.h"
#include "ui/button_event_listener.h"
#include "ui/price_tag.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UITextEditorPopup);

UITextEditorPopup::UIArgument UITextEditorPopup::Sample() {
    return {
        .m_type = PopupType::YesOrNo,
        .m_header = Text(Words::NewName),
        .m_title = Text(Words::WhatShallItBeCalled),
        .m_desc = Text(Words::ChangingItCosts),
        .m_defaultText = "Pip",
        .m_modifyRequiredItemID = 3,
        .m_modifyRequiredValue = 10,
        .m_positiveBtnText = Text(Words::Done),
        .m_negativeBtnText = Text(Words::Later),
    };
}

void UITextEditorPopup::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UITextEditorPopup::OnClick>("PositiveBtn");
    AddClickListener<&UITextEditorPopup::OnClick>("Btn_NotEnough");
    AddClickListener<&UITextEditorPopup::OnCancel>("NegativeBtn");
    AddClickListener<&UITextEditorPopup::OnCancel>("Btn_Close");
    m_inputField->SetOnChanged([this](const std::string& value) { OnValueChanged(value); });
}

void UITextEditorPopup::OnRefresh(ArgumentPtr argument) {
    constexpr float Seconds = 0.5f;
    UIBase::OnRefresh(std::move(argument));
    OnShow();
    // It may ask something else now.
    for (const char* button : {"PositiveBtn", "NegativeBtn"})
        GetButton(button)->Need<ButtonEventListener>().Rest(Seconds);
}

void UITextEditorPopup::OnShow() {
    UIBase::OnShow();
    const auto question = GetArgument<UIArgument>();
    if (!question) return;
    const bool mustAnswer = question->m_type == PopupType::OK;
    SetText("HeaderText", question->m_header);
    SetText("TitleText", question->m_title);
    SetText("DescText", question->m_desc);
    // With OK alone there is no NegativeBtn, so this is the button to cancel with, provided that
    // there is an action for it.
    GetButton("Btn_Close")->Owner()->SetActive(mustAnswer && question->m_cancel);
    // Setting the text can call OnValueChanged, which compares with m_name, so the name from an
    // earlier question has to go first. Afterwards m_name takes what the field really holds.
    m_name.clear();
    m_inputField->SetText(question->m_defaultText);
    m_name = m_inputField->Text();
    m_inputField->SetInteractable(question->m_interactable);
    m_inputField->Focus();
    m_inputField->Offer();
    SetActive("Layout_Price", question->m_modifyRequiredItemID != 0);
    const bool costs = question->HasCost();
    Price().Set(costs ? question->m_modifyRequiredItemID : 0, costs ? question->m_modifyRequiredValue : 0);
    Price().SetOpen(!m_inputField->Text().empty());
    SetText("PositiveBtnText", question->m_positiveBtnText);
    SetText("NegativeBtnText", question->m_negativeBtnText);
    GetButton("NegativeBtn")->Owner()->SetActive(!mustAnswer);
}

PriceTag& UITextEditorPopup::Price() const { return GetButton("PositiveBtn")->Need<PriceTag>(); }

void UITextEditorPopup::OnValueChanged(const std::string& typed) {
    constexpr int32_t LettersText = 20015;
    if (!Letters::AreDrawn(typed)) {
        // The order matters: putting the old text back can call this method again, which writes
        // the usual description, and the hint about letters has to replace that.
        m_inputField->SetText(m_name);
        return SetText("DescText", Text(LettersText));
    }
    // What is called "<b>" would be a look wherever it is named, and nothing to see.
    std::string value = typed;
    // Only a ">" after the first "<" is removed: "<b>Pip" becomes "<bPip", which is no tag any
    // more, while "a>b" stays as it is.
    if (const size_t tag = value.find('<'); tag != value.npos)
        value.erase(std::remove(value.begin() + static_cast<ptrdiff_t>(tag), value.end(), '>'), value.end());
    // The name comes without the blank at its end. For "Pip " goesOn puts the blank back while
    // there is room, so that a second word can follow.
    const std::string name = Letters::AsName(value);
    // The blank between two words comes before the second one.
    const bool goesOn = !name.empty() && value.ends_with(' ') && Letters::Count(name) < Letters::MostOfName;
    // Where no letter has room after the blank, the blank stays, or the next one would follow the word before.
    const bool isFull = !goesOn && value.starts_with(m_name) && name == Letters::Trimmed(m_name);
    // Setting it comes back here when that changes anything.
    m_inputField->SetText(isFull ? m_name : name + (goesOn ? " " : ""));
    // Read back from the field, since the nested call may have settled on another text.
    m_name = m_inputField->Text();
    if (const auto question = GetArgument<UIArgument>()) SetText("DescText", question->m_desc);
    Price().SetOpen(!m_inputField->Text().empty());
}

void UITextEditorPopup::OnClick() {
    const auto question = GetArgument<UIArgument>();
    // The field may still end in the blank that was kept for a next word, so "Pip " is handed on
    // as "Pip".
    const std::string text(Letters::Trimmed(m_inputField->Text()));
    if (!question || text.empty()) return;
    // A refused check returns before m_modify, and the dialog stays for another try.
    if (question->m_check && !question->m_check(text)) return;
    if (question->m_modify) question->m_modify(text);
}

void UITextEditorPopup::OnCancel() {
    if (IsClosing()) return;  // it has been cancelled
    Hide();
    if (const auto question = GetArgument<UIArgument>(); question && question->m_cancel) question->m_cancel();
}

// False only if the dialog is open and the common handling of the back key doesn't take it.
bool UITextEditorPopup::GivesWay() { return !IsShow() || UIBase::AndroidFunc_GoBack(); }

// Where the dialog won't give way, the key asks whether to leave the game; either way it counts as
// used.
bool UITextEditorPopup::AndroidFunc_GoBack() {
    if (!GivesWay()) UIManager::Instance().AskToQuit();
    return true;
}
