#include "whale/ui_whale_skin_change.h"

void UIWhaleSkinChange::OnEquipColor(int32_t) {}
void UIWhaleSkinChange::OnUnEquipColor(int32_t) {}
