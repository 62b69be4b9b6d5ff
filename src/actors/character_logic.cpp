#include "actors/character_logic.h"

#include "actors/character_manager.h"
#include "actors/hatchery_spot.h"
#include "player/child_container.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "scenes/main_controller.h"
#include "ui/ui_manager.h"

bool CharacterLogic::CreateChild(const ServerParameter::Child& child) {
    ChildData& newborn = UserData::UserChildren->Add(child);
    if (MainController::Instance()) HatcherySpot::Instance().NewOne(newborn);
    UserData::RefreshCapability = true;
    UserData::AfterRefreshCapability([] {
        if (MainController* main = MainController::Instance()) main->Refresh();
        UIManager::Instance().Refresh<class UIFooter, class UIPopulationManager>();
    });
    return true;
}

bool CharacterLogic::CanPayInhabitant(int32_t population) {
    return UserData::UserInventory->Have(CharacterManager::Instance().CharacterUnlockItemID,
                                         UserData::GetCharacterCreateCost(population));
}

// Where prices don't grow, that has no end: then it is as many as all that the player has would pay.
int32_t CharacterLogic::CountPayableInhabitants() {
    const BigInt price = UserData::GetCharacterCreateCost();
    const BigInt balance = UserData::UserInventory->GetCount(CharacterManager::Instance().CharacterUnlockItemID);
    const BigInt most = price > 0 ? std::min(balance / price, BigInt(99)) : 99;
    int32_t count = 1;
    while (count < most && CanPayInhabitant(UserData::PopulationCount() + count)) ++count;
    return count;
}
