#include "shop/advertisement_manager.h"

#include "core/game_notification_manager.h"
#include "data/localization.h"

bool AdvertisementManager::IsAcitvieAdvertisement(AdvertisementType) {
    GameNotificationManager::Toast(Text(20017));
    return false;
}

void AdvertisementManager::ShowAdvertisement(AdvertisementType type, Action, Action, Action, Action, Action) {
    IsAcitvieAdvertisement(type);
}
