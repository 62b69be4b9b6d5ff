/*
 * These tests check that three things stay in step when a resident dresses: the objects on the
 * model, the list in the character's record and the stock in UserInventory. SetProp puts a thing
 * on or takes it off and moves it between record and stock, SetTemporaryProp changes only what is
 * seen, and InitProp rebuilds the look from the record. Colours go through SetColor and leave the
 * stock alone. The model works on the record held by UserData, so a test can act on one and read
 * the other.
 */
#include "../engine/world_test.h"
#include "actors/character_body.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "common/account/new_account.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/user_account.h"
#include "core/outline_effect.h"
#include "engine/json.h"
#include "engine/picture/material.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/text_template.h"
#include "net/server_sync_time.h"
#include "player/character_container.h"
#include "player/item_container.h"
#include "player/user_data.h"

using testing::ElementsAre;
using testing::IsEmpty;
using Place = CharacterPropSlot;

namespace {
constexpr int32_t Cap = 2012001, Mask = 2012007, Boots = 2042001, Socks = 2042004, Cup = 2051003;
constexpr int32_t Mint = 2111003, Blue = 2111004, Wave = 2121001;

// Nori, whose kind wears a strawberry cap, with the game's own tables.
class Dressing : public WorldTest {
protected:
    void SetUp() override {
        WorldTest::SetUp();
        TableDataManager::Instance().Load();
        m_account.userCharacter = {{.uid = "nori", .characterID = 1002}};
        // One of each goes into stock, which is why the counts below are 1 when a thing is off and
        // 0 when it is worn.
        for (const int32_t item : {Cap, Mask, Boots}) m_account.userInventory.push_back({item, "1"});
        UserData::Init(m_account);
        m_data = UserData::UserCharacter->Get("nori");
        m_model = CreateFrom(m_data->Data->Model)->Add<CharacterModel>();
        m_model->Set(m_data);
    }
    // Works as a switch: the same prop a second time takes it off, and another prop for the same
    // place replaces the first.
    void Put(int32_t prop) { m_model->SetProp(*RowOf<DSCharacter_Prop>(prop)); }
    int32_t Stock(int32_t item) const { return UserData::UserInventory->GetCount(item).ToInt32(); }
    SceneObject* Part(const char* name) const { return m_model->Owner()->Find(name); }
    bool IsShown(const char* name) const { return Part(name) && Part(name)->IsActive(); }
    // A material named Paint may hold the first slot, and the skin is then in the second; reading
    // slot 0 alone would give the wrong name.
    std::string Skin() const {
        const auto* body = Part("Body")->Get<MeshRenderer>();
        return body->SharedMaterial(0).Name() == "Paint" ? body->SharedMaterial(1).Name()
                                                         : body->SharedMaterial(0).Name();
    }

    WebResponse::UserAccount m_account{.uid = "ann", .completedTutorial = true, .level = 1};
    CharacterData* m_data = nullptr;
    CharacterModel* m_model = nullptr;
};

TEST_F(Dressing, WhatIsWornAndWhatIsInStockMakeUpWhatThereIs) {
    // In the last case the cap goes on, then the boots, the mask sends the cap back to stock, and
    // the cap then sends the mask back. That leaves boots and cap worn, no cap and one mask in
    // stock.
    const struct {
        std::vector<int32_t> puts, worn;
        int32_t caps, masks;
    } cases[] = {
        {{Cap}, {Cap}, 0, 1},
        {{Cap, Cap}, {}, 1, 1},
        {{Cap, Mask}, {Mask}, 1, 0},
        {{Cap, Boots, Mask, Cap}, {Boots, Cap}, 0, 1},
    };
    for (const auto& each : cases) {
        for (const int32_t prop : each.puts) Put(prop);
        EXPECT_EQ(m_data->m_inventory, each.worn);
        EXPECT_EQ(Stock(Cap), each.caps);
        EXPECT_EQ(Stock(Mask), each.masks);
        // Runs over a copy because Put changes m_inventory. Taking all of it off also gives the
        // next case a clean start.
        for (const int32_t prop : std::vector(m_data->m_inventory)) Put(prop);
        EXPECT_THAT(m_data->m_inventory, IsEmpty());
    }
}

TEST_F(Dressing, AThingForAWhileLeavesNoTrace) {
    Put(Cap);
    for (const int32_t prop : {Cup, Mask}) m_model->SetTemporaryProp(*RowOf<DSCharacter_Prop>(prop));
    EXPECT_TRUE(IsShown("WarmCup") && IsShown("DivingMask"));
    m_model->InitProp();
    // Part finds hidden objects too, so this asks that the temporary things are gone and not
    // merely switched off.
    EXPECT_FALSE(Part("WarmCup") || Part("DivingMask"));
    EXPECT_TRUE(IsShown("FishersCap"));
    EXPECT_THAT(m_data->m_inventory, ElementsAre(Cap));
    EXPECT_EQ(Stock(Cap), 0);
    EXPECT_EQ(Stock(Mask), 1);
}

TEST_F(Dressing, OfTwoThingsForOnePlaceTheLastIsWorn) {
    // Written straight into the record, so the stock still holds one cap. Cap and mask share the
    // head, and InitProp drops the earlier one and returns it, which makes two. The repeated Wave
    // stays in the record twice but yields one animation.
    m_data->m_inventory = {Cap, Wave, Mask, Wave};
    m_model->InitProp();
    EXPECT_THAT(m_data->m_inventory, ElementsAre(Wave, Mask, Wave));
    EXPECT_EQ(Stock(Cap), 2) << "it had left the stock when it was put on";
    EXPECT_THAT(m_model->m_pointAnimations, ElementsAre(RowOf<DSCharacter_Animation>(Wave)));
}

TEST_F(Dressing, ShowsTheUsualHatAndTheSproutWhereThereIsRoom) {
    const struct {
        int32_t hat;
        bool usual, sprout;
    } cases[] = {{0, true, true}, {Cap, false, true}, {Mask, false, false}};
    // The cases build on each other: the mask replaces the cap still worn from the case before,
    // and the Put after the loop takes the mask off.
    for (const auto& each : cases) {
        if (each.hat) Put(each.hat);
        EXPECT_EQ(IsShown("StrawberryCap"), each.usual) << each.hat;
        EXPECT_EQ(IsShown("Antenna"), each.sprout) << each.hat;
    }
    Put(Mask);
    EXPECT_TRUE(IsShown("StrawberryCap") && IsShown("Antenna"));
}

TEST_F(Dressing, PutsAShoeOnEachFoot) {
    for (const int32_t shoes : {Boots, Socks}) {
        Put(shoes);
        for (const char* foot : {"Prop_Foot_L", "Prop_Foot_R"}) {
            // The socks go on while the boots are still worn, so exactly one child on each foot
            // shows that the old pair has left and nothing is doubled.
            ASSERT_EQ(Part(foot)->Children().size(), 1u) << shoes;
            EXPECT_TRUE(Part(foot)->GetInChildren<MeshRenderer>()) << shoes;
        }
    }
    Put(Socks);
    EXPECT_THAT(Part("Prop_Foot_L")->Children(), IsEmpty());
}

TEST_F(Dressing, ChangesColoursWithoutTheStock) {
    const std::string natural = Skin();
    const auto choose = [&](int32_t color) { m_model->SetColor(*RowOf<DSCharacter_Color>(color)); };
    choose(Mint);
    // The second colour replaces the first in the record too, so only Blue is listed. Choosing
    // Blue again brings back the natural skin and sets m_skinID to 0.
    choose(Blue);
    EXPECT_EQ(Skin(), std::to_string(Blue));
    EXPECT_EQ(m_data->m_skinID, Blue);
    EXPECT_THAT(m_data->m_inventory, ElementsAre(Blue));
    choose(Blue);
    EXPECT_EQ(Skin(), natural);
    EXPECT_EQ(m_data->m_skinID, 0);
    EXPECT_THAT(m_data->m_inventory, IsEmpty());

    // The record lists two colours while m_skinID is still 0. One InitProp leaves the skin as it
    // was, and the second shows Blue, the last listed.
    m_data->m_inventory = {Mint, Blue};
    m_model->InitProp();
    EXPECT_EQ(Skin(), natural) << "until the next time";
    m_model->InitProp();
    EXPECT_EQ(Skin(), std::to_string(Blue));
}

TEST_F(Dressing, WhatComesOffStaysUntilTheChangeIsFinished) {
    Place* head = m_model->GetParts("HEAD");
    ASSERT_TRUE(head);
    EXPECT_FALSE(m_model->GetParts("tail"));
    // This row has a type but no model. Equip still fills the place, with an object named Dummy-0,
    // so the slot counts as equipped.
    DSCharacter_Prop unknown;
    unknown.Type = "head";
    head->Equip(*RowOf<DSCharacter_Prop>(Cap));
    head->Equip(unknown);
    EXPECT_TRUE(head->IsEquipped() && Part("Dummy-0"));
    // The replaced cap is hidden at once but remains in the tree until Finished removes it.
    EXPECT_TRUE(Part("FishersCap") && !IsShown("FishersCap"));
    head->Finished();
    EXPECT_FALSE(Part("FishersCap"));
}

TEST_F(Dressing, ANewHatIsOutlinedToo) {
    // The effect is added before the cap exists, so the cap's renderer can only have the width if
    // dressing passes it on. It is read from the renderer's JSON.
    m_model->Owner()->Add<OutlineEffect>()->SetWidth(7);
    Put(Cap);
    EXPECT_THAT(WriteJson(*Part("FishersCap")->GetInChildren<MeshRenderer>()),
                testing::HasSubstr(R"("m_outlineWidth":7)"));
}

// All that hangs on a body has its place on each, and shows something there.
TEST_F(Dressing, EverythingFitsEveryBody) {
    for (const char* body : {"Prefab/Folk/Resident", "Prefab/Folk/Otter"}) {
        auto* model = CreateFrom(body)->Add<CharacterModel>();
        model->Set(m_data);
        for (const DSCharacter_Prop& prop : TableDataManager::TableOf<DSCharacter_Prop>()) {
            // Temporary props leave the shared record unchanged, so each body can try on the whole
            // table in turn.
            model->SetTemporaryProp(prop);
            Place* slot = model->GetParts(prop.Type);
            // Looks the place up by the prop's type and asks for this very key, since a slot still
            // holding the previous prop would also count as equipped.
            ASSERT_TRUE(slot && slot->IsEquipped(prop.Key())) << body << prop.Key();
            EXPECT_TRUE(slot->GetInChildren<MeshRenderer>(true)) << body << prop.Model;
        }
    }
}

TEST_F(Dressing, TheFirstResidentsKeepWhatTheyWear) {
    const WebResponse::UserAccount account = NewAccountAfterTutorial("ann", Now());
    UserData::Init(account);
    // Holds each pair of skin and worn things once, so eight entries mean eight different looks;
    // two residents dressed alike would count as one.
    std::set<std::pair<int32_t, std::vector<int32_t>>> looks;
    for (const ServerParameter::Character& told : account.userCharacter) {
        CharacterData* data = UserData::UserCharacter->Get(told.uid);
        auto* model = CreateFrom(data->Data->Model)->Add<CharacterModel>();
        model->Set(data);
        // Set may put the list in another order but must not lose or add anything, hence the
        // comparison without order.
        EXPECT_THAT(data->m_inventory, testing::UnorderedElementsAreArray(told.inventory)) << told.uid;
        EXPECT_EQ(data->m_skinID, told.skinID) << told.uid;
        EXPECT_GE(model->m_pointAnimations.size(), 2u) << told.uid;
        looks.emplace(data->m_skinID, data->m_inventory);
    }
    EXPECT_EQ(looks.size(), 8u);
}
}  // namespace
