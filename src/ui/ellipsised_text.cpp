/*
 * Turns wrapping off and cutting on before it sets the text; ignores a null label.
 */
#include "ui/ellipsised_text.h"

#include "engine/interface/label.h"

void GameUtil::SetEllipsisedText(Label* label, std::string_view text) {
    if (!label) return;
    label->SetWrap(false);
    label->SetCut(true);
    label->SetText(std::string(text));
}
