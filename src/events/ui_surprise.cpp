/*
 * Shows the event of the surprise chest and leads on to its shop or its box. OnShow sets the title
 * and then calls OnRefresh itself, which brings the end of the event and the shop button up to
 * date, as it does at later refreshes.
 */
#include "events/ui_surprise.h"

#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "events/event_end.h"
#include "player/game_event.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UISurprise);

void UISurprise::OnCreate() {
    UISeaFloor::OnCreate();
    AddClickListener<&UISurprise::Hide>("Btn_Close");
    AddClickListener<&UISurprise::OnInfo>("Btn_Info");
    // One may also tap what is to be seen.
    for (const char* button : {"Btn_Shop", "Keys"}) AddClickListener<&UISurprise::OnShop>(button);
    for (const char* button : {"Btn_RandomBox", "Chest"}) AddClickListener<&UISurprise::OnRandomBox>(button);
}

void UISurprise::OnShow() {
    UISeaFloor::OnShow();
    if (const auto* box = TableDataManager::GetData<DSProducts_Randombox>(BoxID()))
        SetText("TitleText", Localization::GetText(box->Title_));
    OnRefresh();
}

void UISurprise::OnRefresh() {
    UISeaFloor::OnRefresh();
    SetText("Expired", EventEndText(m_eventID));
    // The whole object is switched, not just its response to taps, by whether the event is still
    // found.
    GetButton("Btn_Shop")->Owner()->SetActive(GameEvent::GetEvent(m_eventID));
}

void UISurprise::OnRandomBox() {
    // This screen is told to hide before the next one is asked for by its name.
    Hide();
    UIManager::Instance().ShowUI("UISurpriseRandomBox");
}
