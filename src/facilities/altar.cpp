/*
 * At its first Play the altar gets its floating display and starts the pet guide; from then on
 * OnUpdate drives the display.
 */
#include "facilities/altar.h"

#include "core/island.h"
#include "engine/scene_object.h"
#include "facilities/altar_ui.h"

REGISTER_COMPONENT(Altar);

void Altar::Play() {
    if (!m_isPlayed) {
        if (!m_altarUI) m_altarUI = AltarUI::Get();
        if (m_altarUI) m_altarUI->Active(Owner()->Find("UIFunctionTarget"));
        if (Island* island = Island::Instance()) island->StartAquaPetGuide();
    }
    // Last, since the base sets m_isPlayed, which the test above reads.
    WorkingFacility::Play();
}

void Altar::OnUpdate(float dt) {
    if (m_altarUI && m_isPlayed && Owner()->IsActive()) m_altarUI->OnUpdate(dt);
}
