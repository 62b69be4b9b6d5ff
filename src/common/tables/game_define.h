#pragma once

#include <cstdint>

#include <glm/glm.hpp>

// Fixed numbers of the game that no designer tunes. A range is the nearest and the farthest that the camera goes.
class GameDefine {
public:
    // The capabilities that grow with the pets and the decorations in the aquarium.
    static constexpr int32_t AquariumRewardPetsCapabilityID = 3;
    static constexpr int32_t AquariumRewardPropsCapabilityID = 1;

    // The facilities whose owners see a kind of live event.
    static constexpr int32_t FlipCardUnlockFacilitiesID = 5;
    static constexpr int32_t LootingUnlockFacilitiesID = 6;
    static constexpr int32_t SurpriseShopUnlockFacilitiesID = 5;
    static constexpr int32_t SeasonPassUnlockFacilitiesID = 6;

    static constexpr int32_t RefreshEnvironmentMins = 10;

    static constexpr glm::vec2 WhaleDecoratingRange{15, 30};
    static constexpr glm::vec2 WhaleDecoratingEditorRange{20, 30};
    static constexpr glm::vec2 AquariumRange{1, 4};
    // By the stage of the whale's look.
    static constexpr glm::vec2 LandscapeRange1{500, 800};
    static constexpr glm::vec2 LandscapeRange2{700, 1000};
    static constexpr glm::vec2 LandscapeRange3{900, 1200};
    static constexpr glm::vec2 CharacterFocusRange{2, 11};
    static constexpr glm::vec2 TravelerFocusRange{4, 11};
    static constexpr glm::vec2 ChildFocusRange{3, 5};
    static constexpr glm::vec2 NpcFocusRange{1, 10};
    static constexpr glm::vec2 StoreFocusRange{3, 10};

    static constexpr int32_t MaxPointAnimationCount = 5;  // moves that a resident can have learned
    static constexpr float MaxHeight = 2;                 // from how far above the ground is looked for
    static constexpr float FallAcceleration = 9.8f;
    static constexpr int32_t StuffMaxSize = 99;  // of one kind of foodstuff in a slot of the pile
    static constexpr float CharacterShowingRadius = 15;

    // The item that stands in for watching a video.
    static int32_t AdvertisementPassItemID();
};
