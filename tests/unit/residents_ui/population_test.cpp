/*
 * Plays two checks on the population screen through scripted waits, taps and expectations. With
 * the screen open, the tests change the player's containers in UserData, then call OnRefresh and
 * wait a moment before they look, so that the new state is what they see.
 */
#include "../ui/screen_test.h"
#include "common/tables/inhabitant_rows.h"
#include "common/wire/server_parameter.h"
#include "player/character_container.h"
#include "player/item_container.h"
#include "player/npc_container.h"
#include "player/user_data.h"

namespace {
TEST_F(ScreenTest, NoEggHasAPriceOnceEveryKindOfResidentIsComplete) {
    OpenSample("UIPopulationManager", "");
    Play({"wait 0.5", "expect PopulationInfo/Egg", "expect PopulationInfo/Price"});
    // Adds as many residents of a kind as its MaxCount; the running number keeps them apart, as in
    // "key 0" and "key 1".
    for (const DSCharacter& kind : TableDataManager::TableOf<DSCharacter>())
        for (int32_t i = 0; i < kind.MaxCount; ++i)
            UserData::UserCharacter->Add(CharacterData::Create(fmt::format("{} {}", kind.Key(), i), kind.Key()));
    Screens().GetUI("UIPopulationManager")->OnRefresh();
    Play({"wait 0.1", "expect no PopulationInfo/Egg", "expect no PopulationInfo/Price", "expect PopulationCountText"});
}

// While there is room for another companion, none learns anything.
TEST_F(ScreenTest, ACompanionIsMarkedWhileThePlayerCanPayForWhatComesNext) {
    constexpr int32_t Chirpy = 4011001, Treat = 41;
    OpenSample("UIPopulationManager", "");
    Play({"wait 0.5", "tap Tab_Npc", "wait 0.5"});
    // With one companion the shells decide: 30 are too few beside 60 treats, 80 suffice without
    // treats. With two the treats decide: 20 suffice without shells, 19 fail beside 500.
    const struct {
        int32_t level, count, treats, shells;
        bool isMarked;
    } cases[] = {{3, 1, 60, 30, false}, {3, 1, 0, 80, true}, {3, 2, 20, 0, true}, {3, 2, 19, 500, false}};
    for (const auto& each : cases) {
        ItemContainer& items = *UserData::UserInventory;
        UserData::UserNpc->Load({{Chirpy, each.level, each.count}});
        items.Set(Treat, each.treats);
        items.Set(items.ShellFishID(), each.shells);
        Screens().GetUI("UIPopulationManager")->OnRefresh();
        Pass(0.1f);
        Play({each.isMarked ? "expect Helpers/UIPopulationSlot/NpcNew_Noti"
                            : "expect no Helpers/UIPopulationSlot/NpcNew_Noti"});
    }
}
}  // namespace
