#include "events/ui_surprise.h"

#include "common/game_day.h"
#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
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
    constexpr int32_t UntilText = 1905;
    UISeaFloor::OnShow();
    if (const auto* box = TableDataManager::GetData<DSProducts_Randombox>(BoxID()))
        SetText("TitleText", Localization::GetText(box->Title_));
    // Nothing once the event is over: whoever is still here may go on.
    const auto* event = GameEvent::GetEvent(m_eventID);
    SetText("Expired", event ? GameUtil::Format(Text(UntilText), DayText(event->m_expire)) : "");
}

void UISurprise::OnRandomBox() {
    Hide();
    UIManager::Instance().ShowUI("UISurpriseRandomBox");
}
