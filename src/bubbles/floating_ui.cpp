#include "bubbles/floating_ui.h"

#include "engine/interface/rounded_rectangle.h"

REGISTER_COMPONENT(FloatingUI);

namespace {
const char* TemplateOf(FloatingUI::FloatingType type) {
    switch (type) {
    case FloatingUI::FoodStuff:
        return "UI/Common/FoodStuffUI";
    case FloatingUI::Hatchery:
        return "UI/Common/HatcheryUI";
    case FloatingUI::Photosynthesis:
        return "UI/Common/PhotosynthesisUI";
    case FloatingUI::CameraQuest:
        return "UI/Common/CameraQuestUI";
    case FloatingUI::Growth:
        return "UI/Common/GrowthUI";
    case FloatingUI::Offline:
        return "UI/Common/OfflineUI";
    case FloatingUI::PlayGift:
        return "UI/Common/PlayGiftUI";
    case FloatingUI::FoodQuest:
        return "UI/Common/FoodQuestUI";
    case FloatingUI::Special_Bling:
        return "UI/Common/SpecialBlingUI";
    case FloatingUI::Special_Lovely:
        return "UI/Common/SpecialLovelyUI";
    case FloatingUI::Special_Luxury:
        return "UI/Common/SpecialLuxuryUI";
    case FloatingUI::Dummy:
        return "UI/Common/DummyUI";
    case FloatingUI::SimpleBubble:
        return "UI/Common/SimpleBubbleUI";
    case FloatingUI::FoodCraft:
        return "UI/Common/FoodCraftUI";
    case FloatingUI::Nest:
        return "UI/Common/NestUI";
    case FloatingUI::Charging:
        return "UI/Common/ChargingUI";
    case FloatingUI::RelayAttendance:
        return "UI/Common/RelayAttendanceUI";
    case FloatingUI::Default:
        break;
    }
    return "UI/Common/FloatingUI";
}
}  // namespace

FloatingUI* FloatingUI::Get(FloatingType type, SceneObject* parent) {
    auto* bubble = Take<FloatingUI>(TemplateOf(type), parent);
    if (!bubble) return nullptr;
    bubble->m_type = type;
    bubble->m_callback = nullptr;  // that of who had it before
    bubble->SetInteractable(true);
    return bubble;
}

void FloatingUI::OnCreate() {
    WorldWidget::OnCreate();
    m_text = GetInChildren<Label>(true);
    if (m_buttonList.HasComponent("Btn_Action")) AddWayOn<&FloatingUI::OnClick>("Btn_Action");
}

void FloatingUI::Active(SceneObject* target) {
    m_uiElement->SetProximity(UsualProximity);  // not that of who had it before
    Show(target);
    FadeIn();
}

void FloatingUI::SetIcon(std::string_view path) { UIComponent::SetIcon("Icon", path); }
void FloatingUI::SetText(std::string text) {
    if (m_text) m_text->SetText(std::move(text));
}
void FloatingUI::SetInteractable(bool on) {
    if (m_buttonList.HasComponent("Btn_Action")) GetButton("Btn_Action")->SetInteractable(on);
}
void FloatingUI::SetPays(bool pays) {
    for (const char* part : {"Rim", "RimTip"})
        Owner()->Need(part).Need<RoundedRectangle>().SetColor(pays ? m_pays : m_invites);
}
void FloatingUI::SetScaler(float farthestDistance, float nearestDistance, float minScale, float maxScale) {
    m_uiElement->SetProximity({farthestDistance, nearestDistance, minScale, maxScale});
}

void FloatingUI::OnClick() {
    const auto action = m_callback;  // it may set another one
    if (action) action();
}
