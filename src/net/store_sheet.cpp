#include "net/store_sheet.h"

#include "engine/text_template.h"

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
}

void StoreSheet::Answer(bool buys) {
    if (const auto answer = std::exchange(m_answer, nullptr)) answer(buys);
    Owner()->Destroy();
}
