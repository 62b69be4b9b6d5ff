/*
 * Fills one row of the language choice and hands a tap on to the callback.
 */
#include "hud/ui_languege_slot.h"

#include "common/tables/general_rows.h"

REGISTER_COMPONENT(UILanguegeSlot);

void UILanguegeSlot::Set(const DSLanguege& row, OnSelect callback) {
    const SystemLanguage language = Localization::ParseSystemLanguage(row.Key());
    const bool isCurrent = language == Localization::ConvertSystemLanguageType();
    // The font follows the row's own language, not the current one, whose font may lack the
    // letters of this name.
    m_textList["DisplayText"]->SetLanguage(Localization::GetFont(language));
    SetText("DisplayText", row.Display);
    SetActive("Selected", isCurrent);
    GetButton("Btn_Select")->SetInteractable(!isCurrent);
    SetClickListener("Btn_Select", [display = row.Display, language, callback = std::move(callback)] {
        callback(display, language);
    });
}
