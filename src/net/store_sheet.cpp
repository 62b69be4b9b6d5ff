#include "net/store_sheet.h"

#include <algorithm>

#include "engine/input.h"
#include "engine/interface/button.h"
#include "engine/text_template.h"
#include "engine/time.h"
#include "ui/button_event_listener.h"

REGISTER_COMPONENT(StoreSheet);

void StoreSheet::Open(std::string title, std::string price, std::function<void(bool buys)> answer) {
    auto& sheet = CreateFrom("Common/StoreSheet")->Need<StoreSheet>();
    sheet.SetText("ProductText", std::move(title));
    sheet.SetText("PriceText", std::move(price));
    sheet.m_answer = std::move(answer);
}

void StoreSheet::OnCreate() {
    OutsideScreen::OnCreate();
    AddClickListener<&StoreSheet::OnBuy>("Btn_Buy");
    AddClickListener<&StoreSheet::OnCancel>("Btn_Cancel");
    GetButton("Btn_Buy")->SetInteractable(false);
}

// "Buy" rises right under a finger that taps a price again, which must not pay. So it rests until nobody has tapped for
// a second. A hand that lies on the screen doesn't count.
void StoreSheet::OnFrame() {
    OutsideScreen::OnFrame();
    constexpr float Seconds = 1;
    const bool isTapped = std::ranges::any_of(
        Input::Touches(), [](const Input::Touch& touch) { return touch.phase != Input::Touch::Phase::Held; });
    m_calm = isTapped ? 0 : m_calm + Time::Delta();
    Button& buy = *GetButton("Btn_Buy");
    if (m_calm < Seconds || buy.IsInteractable()) return;
    buy.SetInteractable(true);
    buy.Need<ButtonEventListener>().Rest(0);  // a finger may lie there already
}

void StoreSheet::Answer(bool buys) {
    if (const auto answer = std::exchange(m_answer, nullptr)) answer(buys);
    Owner()->Destroy();
}
