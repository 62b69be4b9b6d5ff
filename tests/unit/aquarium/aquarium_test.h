/*
 * Gives aquarium tests a small world of their own: a few table rows, models written as text, and a
 * signed-in player in front of an open bowl. The constructor fills the tables, SetUp signs the
 * player in and calls Enter, which builds the AquariumController that Place and AddPet work on.
 * Leave drops that world, so a test that goes on in the scene has to call Enter again.
 */
#pragma once

#include "../economy/economy_test.h"
#include "../net/fake_http.h"
#include "../ui/stand_in.h"

#include "aquarium/aquarium_controller.h"
#include "aquarium/aquarium_prop_agent.h"
#include "common/wire/server_parameter.h"

// A player with one small bowl, who looks into it. Its ground is a square of one metre, with the middle of the world on
// it; two decorations and three pets fit in.
class AquariumTest : public EconomyTest {
protected:
    // Keys of the rows below: Coral is 32, and the pets run from Fish, 21, to Eel, 24. Gone has no
    // row.
    enum Things : int32_t { Castle = 31, Coral, Gone = 39, Fish = 21, Marimo, Snail, Eel };
    static constexpr int32_t Bowl = 1;
    static constexpr float Edge = 0.5f;  // of the ground, from the middle

    AquariumTest() {
        Rows<DSAquarium>("Key,Model,DefaultAquaPetSize,DefaultPropSize\n1,Test/Bowl,3,2");
        Rows<DSAquarium_Prop>("Key,Model\n31,Test/Castle\n32,Test/Castle");
        Rows<DSAquarium_Pet>(
            "Key,PathType,Model\n21,Circle,Test/Fish\n22,,Test/Marimo\n23,,Test/Snail\n24,Wave,Test/Fish");
        Rows<DSStringtable>("Key,Text_Eng\n20011,No room for a pet\n20012,No room for a thing");
        Settings("DefaultAquariumID,1\nDefaultAquariumSoundID,51\nCharacterIncrease2xCapabilityID,"
                 "9\nCharacterProductItemID,4\nCharacterProductItemCount,10");
        Rows<DSCapability>("Key,CapabilityGroup,CapabilityType,CoverageType,Value,Base\n"
                           "1,item,increase_probability,all,2,100\n3,item,increase_probability,all,4,100\n9,item,"
                           "increase2x_change,character,4,100\n");
    }
    void SetUp() override {
        EconomyTest::SetUp();
        Localization::SetLanguageType(Language::ENG);
        auto player = NewPlayer();
        // The bowl has to be in the account before SignIn, because Record and the scene look for
        // it in the player's data.
        player.userAquarium.push_back({.aquariumID = Bowl, .level = 1});
        SignIn(player);
        Enter();
    }

    static void Enter() {
        const Log::Capture quiet;  // no screen of the game is here
        Template::Parse("Aquarium  AquariumController cameraResetPoint=Start aquariumPivot=Pivot\n"
                        "  Start   position=0,1,-3\n"
                        "  Pivot   position=0,0.4,0\n",
                        "test")
            ->Build();
        Frames(3);
    }
    // And comes back, on another day.
    static void Leave() {
        // Save comes first: Load is given only the number and the level, so what stood in the bowl
        // has to come from what was saved.
        UserData::UserAquarium->Save();
        World::Reset();
        UserData::UserAquarium->Load({{.aquariumID = Bowl, .level = 1}});
    }

    static AquariumController& Scene() { return *AquariumController::Instance(); }
    static AquariumPropAgent& Agent() { return *Scene().m_propAgent; }
    static AquariumData& Record() { return *UserData::UserAquarium->Get(Bowl); }
    // Null when there was no room.
    static const ActiveProp* Place(int32_t kind) {
        // The callback sets guid only when a thing is placed. The result is the agent's own entry,
        // not the address of the callback's argument.
        std::string guid;
        Scene().SetProp(*TableDataManager::GetData<DSAquarium_Prop>(kind),
                        [&](const ActiveProp& placed) { guid = placed.m_data->m_guid; });
        return Agent().m_activeProps.ByGuid(guid);
    }
    static SceneObject* AddPet(int32_t kind) {
        SceneObject* pet = nullptr;
        EXPECT_EQ(Scene().AddAquaPet(*TableDataManager::GetData<DSAquarium_Pet>(kind), pet), pet != nullptr);
        return pet;
    }

private:
    FakeHttp m_http;  // no server of this machine may answer
    // The ground's box is one high and centred at -0.5, so its top lies at y = 0. The only path is
    // Circle; there is none for the Wave of Eel.
    const StandIn m_bowl{"Test/Bowl", "Bowl      AquariumPropAgent mask=Mask\n"
                                      "  Ground  layer=3  BoxCollider size=1,1,1 center=0,-0.5,0\n"
                                      "  Mask\n"
                                      "  Circle  AquaPetPath\n"
                                      "    Swimmer  ClipPlayer clips=Animation/Circle\n"};
    const StandIn m_castle{
        "Test/Castle",
        "Castle  AxisAndCenter useAxisX=off\n  Body  position=0,0.1,0  ModelRenderer model=Model/Aquarium/Coral\n"};
    const StandIn m_fish{"Test/Fish", "Fish  position=0.3,0.2,0\n"};
    const StandIn m_marimo{"Test/Marimo", "Marimo  AquaPetMarimo uprising=0.4 sinking=0.5\n"};
    const StandIn m_snail{"Test/Snail", "Snail  AquaPetRoamingModel speed=6\n"};
};
