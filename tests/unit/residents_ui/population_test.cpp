#include "../ui/screen_test.h"
#include "common/tables/inhabitant_rows.h"
#include "player/character_container.h"
#include "player/user_data.h"

namespace {
TEST_F(ScreenTest, NoEggHasAPriceOnceEveryKindOfResidentIsComplete) {
    OpenSample("UIPopulationManager", "");
    Play({"wait 0.5", "expect PopulationInfo/Egg", "expect PopulationInfo/Price"});
    for (const DSCharacter& kind : TableDataManager::TableOf<DSCharacter>())
        for (int32_t i = 0; i < kind.MaxCount; ++i)
            UserData::UserCharacter->Add(CharacterData::Create(fmt::format("{} {}", kind.Key(), i), kind.Key()));
    Screens().GetUI("UIPopulationManager")->OnRefresh();
    Play({"wait 0.1", "expect no PopulationInfo/Egg", "expect no PopulationInfo/Price", "expect PopulationCountText"});
}
}  // namespace
