/*
 * Checks the scene of the aquarium: what a bowl takes in, what is shown of the stored records, and
 * what goes on around it, such as production on the island, the camera and the way home. Placing
 * and removing work on two sides, the records and the figures in the bowl, and the tests compare
 * both. Refusals are read from the waiting notification, which is used up by reading.
 */
#include "aquarium_test.h"

#include "core/camera_manager.h"
#include "core/scene_controller.h"
#include "engine/picture/camera.h"
#include "ui/game_notification_manager.h"
#include "ui/ui_manager.h"

namespace {
class AquariumControllerTest : public AquariumTest {
protected:
    // What waits to be told, and is forgotten with it.
    static std::string Told() {
        const auto toast = GameNotificationManager::Instance().Find(NotificationType::Basic);
        return toast ? toast->m_toastMsg : "";
    }
};

TEST_F(AquariumControllerTest, TakesInAsMuchAsThereIsRoomFor) {
    EXPECT_TRUE(Place(Castle));
    EXPECT_TRUE(Place(Coral));
    // Nothing was refused so far. It also makes sure that the next message belongs to the next
    // attempt.
    EXPECT_EQ(Told(), "");
    EXPECT_FALSE(Place(Castle));
    EXPECT_EQ(Told(), "No room for a thing");
    EXPECT_EQ(Record().GetActiveDecoCount(), 2);

    // Refused for want of a path while there is still room for three pets, hence the different
    // message.
    EXPECT_FALSE(AddPet(Eel));
    EXPECT_EQ(Told(), "Not Found Path");
    for (const int32_t kind : {Fish, Fish, Marimo}) EXPECT_TRUE(AddPet(kind));
    EXPECT_FALSE(AddPet(Fish));
    EXPECT_EQ(Told(), "No room for a pet");
    EXPECT_EQ(Record().GetActivePetCount(), 3);

    const size_t before = Agent().Owner()->Children().size();
    // One more than there are fish: the third call finds none and must leave the marimo alone.
    for (int i = 0; i < 3; ++i) Scene().DeleteAquaPet(*TableDataManager::GetData<DSAquarium_Pet>(Fish));
    EXPECT_EQ(Record().GetActivePetCount(), 1);
    // A pet and its path make up one child of the bowl, so two fish less are two children less.
    EXPECT_EQ(Agent().Owner()->Children().size(), before - 2) << "each with its copy of the path";
    EXPECT_TRUE(AddPet(Snail));
}

TEST_F(AquariumControllerTest, ShowsWhatIsStoredAndKeepsWhatItCanNot) {
    Place(Castle);
    AddPet(Fish);
    AddPet(Fish);
    // Written straight into the records, past the checks for room: Gone has no row in the tables,
    // and Eel has no path in this bowl.
    Record().m_deco.m_datas.Add(Gone, std::make_shared<PropBase>());
    Record().m_pet.m_datas.Set(Gone, 2);
    Record().m_pet.m_datas.Set(Eel, 1);
    for (const bool isSwitched : {false, true}) {  // a way back into the scene, and a bowl shown anew
        SCOPED_TRACE(isSwitched);
        const Log::Capture quiet;  // of the missing rows
        if (isSwitched) {
            Scene().SetBowl(Bowl);
        } else {
            Leave();
            Enter();
        }
        EXPECT_EQ(Agent().m_activeProps.size(), 1u);
        EXPECT_EQ(Agent().m_activePets.size(), 1u);
        EXPECT_EQ(Agent().m_activePets[Fish].size(), 2u);
        // The castle and the unknown thing; below, two fish, two unknown pets and the eel make
        // five. Showing a bowl must not throw away what it can't show.
        EXPECT_EQ(Record().GetActiveDecoCount(), 2);
        EXPECT_EQ(Record().GetActivePetCount(), 5);
        // The former bowl has to be gone when another is shown.
        EXPECT_EQ(Scene().Owner()->GetAllInChildren<AquariumPropAgent>().size(), 1u);
    }
}

TEST_F(AquariumControllerTest, LifeOnTheIslandGoesOn) {
    Rows<DSAquarium_Rewards>("Key,Type,ActiveCount,CapabilityValue\n1,aquarium_pet,1,300\n2,aquarium_prop,1,200\n");
    const Log::Capture quiet;  // this resident is of no kind
    auto& resident = UserData::UserCharacter->Add(CharacterData::Create("ann", 1));
    resident.m_productionCycle = 2;
    resident.m_productionAutoAcquire = 1;

    const auto bonus = [](int32_t id) { return Capabilities().Has(id); };
    AddPet(Fish);
    // A copy of the guid, as it is needed to remove the thing it belongs to.
    const std::string castle = Place(Castle)->m_data->m_guid;
    Frames(31);
    EXPECT_TRUE(bonus(3) && bonus(1));
    // One taken off the cycle of 2 while the aquarium is open.
    EXPECT_EQ(resident.m_productionCycle, 1);
    Scene().DeleteAquaPet(*TableDataManager::GetData<DSAquarium_Pet>(Fish));
    Agent().Remove(castle);
    Frames(31);
    EXPECT_FALSE(bonus(3) || bonus(1));
    Frames(60);
    // Over all 122 frames, one per 31 would take more than the 2 there were, so it stops at zero.
    EXPECT_EQ(resident.m_productionCycle, 0);
    EXPECT_EQ(resident.m_productionAutoAcquire, 1) << "due, until one is back";
}

TEST_F(AquariumControllerTest, ShowsFishFromNearByAndGivesTheCameraBack) {
    const Camera& camera = *CameraManager::Instance().m_mainCamera;
    const float here = camera.Nearest();
    EXPECT_LT(here, 0.1f);
    Scene().Owner()->DestroyNow();
    // The nearest distance was lowered for the bowl, and the camera outlives the scene, so it has
    // to be set back on leaving.
    EXPECT_GT(camera.Nearest(), here);
}

TEST_F(AquariumControllerTest, LeadsHomeWhoeverHasNoBowl) {
    UserData::UserAquarium->Clear();
    Scene().Owner()->DestroyNow();
    // Makes sure that the loading seen below comes from entering without a bowl.
    EXPECT_FALSE(SceneController::IsLoading());
    Enter();
    EXPECT_TRUE(SceneController::IsLoading());
}

TEST_F(AquariumControllerTest, NewPetsAppearOneAfterAnother) {
    const std::vector<Ref<SceneObject>> pets{AddPet(Fish), AddPet(Fish)};
    for (const auto& pet : pets) pet->SetActive(false);
    Scene().StartRoutine(Scene().ActiveAddedPets(pets));
    const auto shown = [&] { return std::ranges::count_if(pets, [](const auto& pet) { return pet->IsActive(); }); };
    // Even the first pet doesn't appear at once when the routine starts.
    EXPECT_EQ(shown(), 0);
    Frames(10);
    EXPECT_EQ(shown(), 1);
    // The lock holds until the last pet is there.
    EXPECT_TRUE(UIManager::Instance().IsScreenLock());
    Frames(10);
    EXPECT_EQ(shown(), 2);
    EXPECT_FALSE(UIManager::Instance().IsScreenLock());
}
}  // namespace
