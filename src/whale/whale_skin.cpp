#include "whale/whale_skin.h"

#include "engine/component_type.h"

void WhaleSkin::OnCreate() {}
void WhaleSkin::SetColor(const DSWhale_Color&) {}
void WhaleSkin::ResetColor() {}
void WhaleSkin::SetWorn() {}
void WhaleSkinEnvironment::OnCreate() {}
void WhaleSkinEnvironment::SetColor(const DSWhale_Color&) {}
void WhaleSkinEnvironment::ResetColor() {}
void WhaleSkinEnvironment::SetWorn() {}
REGISTER_COMPONENT(WhaleSkin);
REGISTER_COMPONENT(WhaleSkinEnvironment);
