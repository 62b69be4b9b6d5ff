#include "shop/ui_header_cost_navigation.h"

#include "core/camera_manager.h"
#include "core/island.h"
#include "data/localization.h"
#include "data/signed_in.h"
#include "player/play_gift_container.h"
#include "shop/ui_shop.h"
#include "ui/game_notification_manager.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIHeaderCostNavigation);

namespace {
// They drift in at the whale's side, which the first view shows.
void LookForShells() {
    constexpr int32_t NothingYetText = 20027;
    if (UserData::UserPlayGift->HasArrived())
        CameraManager::Instance().Init(Island::Instance()->Home(), GameCamera3D::Mode::Local);
    else
        GameNotificationManager::Toast(Text(NothingYetText));
}
}  // namespace

void UIHeaderCostNavigation::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener<&UIHeaderCostNavigation::OnClick>("Btn_Cost");
}

void UIHeaderCostNavigation::OnClick() {
    // The counters stay bright over what waits for an answer, but aren't in its way. In the shop they are tabs.
    using Cost = ItemContainer::CostType;
    const bool isSold = m_cost == Cost::Gold || m_cost == Cost::Heart || m_cost == Cost::Stone;
    if (!UserData::IsInit() || (UIManager::Instance().HasPopup() && !(isSold && UIShop::IsInFront()))) return;
    switch (m_cost) {
    case Cost::Water:
        UIManager::Instance().ShowUI("UIQuest");
        return;
    case Cost::Gold:
    case Cost::Heart:
        return UIShop::Open(UIShop::DisplayType::Ticket, 1);
    case Cost::Stone:
        return UIShop::Open(UIShop::DisplayType::GameMoney, 1);
    case Cost::ShellFish:
        return LookForShells();
    case Cost::AdvertisementPoint:
        return;
    }
}
