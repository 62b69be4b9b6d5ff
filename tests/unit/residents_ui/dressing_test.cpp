#include "../ui/screen_test.h"

#include "actors/character_ai.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/character_photosynthesis_updater.h"
#include "common/account/new_account.h"
#include "common/wire/web_response.h"
#include "player/character_data.h"
#include "residents_ui/ui_character_focusing.h"
#include "residents_ui/wardrobe.h"
#include "scenes/main_controller.h"

namespace {
constexpr int32_t Wave = 2121001;

class DressingTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        UserData::Init(NewAccountAfterTutorial("ann", Now()));
        Scenes::Load("Main");
        Pass(3);
    }
    static std::vector<CharacterModel*> Everybody() { return CharacterManager::Instance().GetAll<CharacterModel>(false); }
};

TEST_F(DressingTest, WhoIsLeftIsFreeAlsoWhenTheirEnergyRanOut) {
    CharacterModel* resident = Everybody().front();
    ASSERT_TRUE(MainController::Instance()->OnFocusIn(*resident));
    Pass(1);
    EXPECT_TRUE(resident->AI()->IsInteracting());
    resident->AI()->SetPause(true);
    resident->m_photosynthesisUpdater->m_currentStatus = CharacterPhotosynthesisUpdater::AntenaStatus::Charging;
    Play({"back", "until no UICharacterFocusing within 1"});
    EXPECT_FALSE(resident->AI()->IsInteracting());
    EXPECT_FALSE(resident->AI()->IsPause());
}

TEST_F(DressingTest, ASixthMoveTakesThePlaceOfTheFirst) {
    CharacterModel& resident = *Everybody().front();
    std::vector<int32_t>& known = resident.m_data->m_inventory;
    known.clear();
    resident.m_data->m_skinID = 0;
    for (int32_t move = Wave; move < Wave + 6; ++move) EXPECT_TRUE(Wardrobe::Learn(resident, move));
    EXPECT_EQ(known, (std::vector<int32_t>{Wave + 1, Wave + 2, Wave + 3, Wave + 4, Wave + 5}));
    EXPECT_FALSE(Wardrobe::Learn(resident, Wave + 1));
    EXPECT_FALSE(Wardrobe::Forget(resident, Wave));
}
}  // namespace
