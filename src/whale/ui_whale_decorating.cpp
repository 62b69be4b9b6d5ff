#include "whale/ui_whale_decorating.h"

void UIWhaleDecorating::SetPartsTab() {}
void UIWhaleDecorating::SetEditorMode(bool) {}
void UIWhaleDecorating::OnSelectParts(const std::string&) {}
void UIWhaleDecorating::OnSelectParts(int32_t) {}
void UIWhaleDecorating::OnUnEquipParts(int32_t) {}
void UIWhaleDecorating::OnEquipColor(int32_t) {}
void UIWhaleDecorating::OnUnEquipColor(int32_t) {}
