#pragma once

#include <map>
#include <vector>

#include "engine/component.h"
#include "player/game_event.h"

class FacilitiesContainer;
class LootingEventModel;

// Hides the treasures of the live event beside what the player has built. Each child bears the name of a facility's
// type, and has the places (LootingEventModel) that come with that facility. What comes, and when, is planned by
// GameEvent::EventLootingData.
class LootingEventManager : public Component {
public:
    using Treasures = std::vector<GameEvent::EventLootingModelData>;

    void OnCreate() override;
    // Gives treasures without a place one of those that are free.
    void Load(const FacilitiesContainer& facilities, Treasures& treasures);
    void Load();  // the player's
    // After one was found or has gone: thinks of others, and gives them places.
    void Renew();

private:
    std::map<int32_t, std::vector<Ref<LootingEventModel>>> m_group;  // by facility
};
