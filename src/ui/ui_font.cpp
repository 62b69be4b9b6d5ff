/*
 * Replaces the table commands in a label's text once, at creation, searching from the start again
 * after each until none is left.
 */
#include "ui/ui_font.h"

#include "common/letters.h"
#include "data/localization.h"
#include "engine/interface/label.h"
#include "engine/log.h"
#include "engine/scene_object.h"
#include "engine/words.h"

REGISTER_COMPONENT(UIFont);

namespace {
constexpr std::string_view TableStart = "<table=";

int32_t ReadId(std::string_view digits, std::string_view text) {
    int32_t id = 0;
    // Without digits the ID is 0 and nothing is logged.
    if (!digits.empty() && !ReadNumber(digits, id)) Log::Error("Table ID Error : {}", text);
    return id;
}
}  // namespace

void UIFont::OnCreate() {
    auto* label = Get<Label>();
    if (label && label->Text().find(TableStart) != std::string::npos) label->SetText(GetTableText(label->Text()));
}

void UIFont::SetTableCmd(std::string_view id) {
    Need<Label>().SetText(fmt::format("{}{}>", TableStart, Letters::Trimmed(id)));
}

std::string UIFont::GetTableText(std::string text) {
    for (;;) {
        const size_t start = text.find(TableStart);
        const size_t end = text.find('>');
        if (start == text.npos || end == text.npos || end < start) return text;
        const size_t digits = start + TableStart.size();
        const int32_t id = ReadId(std::string_view(text).substr(digits, end - digits), text);
        // In "<table=85>" start is 0, digits 7 and end 9, so ten characters give way to text 85.
        // The new text is searched as well: it may hold commands itself.
        text.replace(start, end + 1 - start, Text(id));
    }
}
