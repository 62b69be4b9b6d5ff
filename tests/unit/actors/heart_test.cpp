/*
 * Checks how hearts that are close on the screen gather into a crowd, of which one heart shows the
 * number, and how a tap on that heart collects for them all. Show pins a resident's widget over a
 * thing in the world, and Move shifts the thing so that the widget follows. After a change of
 * place, camera or activity the tests call Heart::GatherAll themselves and read the labels and
 * Crowd() right away. The last test does the same with the residents of a loaded island.
 */
#include "actors/heart.h"

#include "../bubbles/bubble_test.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/character_ui.h"
#include "bubbles/gain_value_ui.h"
#include "common/account/new_account.h"
#include "common/wire/user_account.h"
#include "core/layers.h"
#include "core/touchable_object.h"
#include "engine/interface/label.h"
#include "engine/text_template.h"
#include "engine/world/collider.h"
#include "player/character_container.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "ui/button_event_listener.h"

namespace {
// Hearts over things that stand a hundred metres away. One to the side is as many units of the canvas.
class HeartTest : public BubbleTest {
protected:
    // Goes to the screen and back at the same depth: the middle is projected, shifted by aside in
    // pixels and turned into a place in the world again. So 100 aside is 100 units of the canvas
    // at any distance.
    static glm::vec3 At(float aside, float away = 100) {
        const Camera& camera = *Camera::Main();
        return camera.ScreenToWorld(
            {camera.WorldToScreen({0, 0, away}).x + aside * CanvasKeeper::PixelsPerUnit(), 960, away});
    }
    Heart* Show(float aside) {
        SceneObject* thing = SceneObject::Create("Thing");
        thing->SetPosition(At(aside));
        SceneObject* widget = CreateFrom("UI/Common/CharacterUI", m_canvas.Get());
        widget->Need<WorldAnchor>().SetTarget(thing);
        widget->Need("Harvested").SetActive(true);
        return widget->GetInChildren<Heart>();
    }
    static void Move(const Heart* heart, const glm::vec3& place) {
        heart->Owner()->GetInParents<WorldAnchor>()->Target()->SetPosition(place);
    }
    static std::string NumberOn(const Heart* heart) { return heart->GetInChildren<Label>()->Text(); }
};

TEST_F(HeartTest, ThoseCloseToEachOtherAreOneFromFarAway) {
    // Gaps of 100 and 70 join the first three. The last one is 230 away from its neighbour and
    // stays alone, and a heart alone shows no number instead of a 1.
    const std::vector<Heart*> hearts{Show(0), Show(100), Show(170), Show(400)};
    Heart::GatherAll();
    EXPECT_EQ(NumberOn(hearts[0]), "3");
    EXPECT_THAT(hearts[0]->Crowd(), testing::UnorderedElementsAre(hearts[0], hearts[1], hearts[2]));
    EXPECT_EQ(NumberOn(hearts[3]), "");
    EXPECT_THAT(hearts[3]->Crowd(), testing::ElementsAre(hearts[3]));

    // From here the things are 25 metres away instead of 100, so the gaps on the screen grow about
    // fourfold, 100 to 400 and 70 to 280, and the crowd falls apart.
    Camera::Main()->Owner()->SetPosition({0, 0, 75});
    Heart::GatherAll();
    for (Heart* each : hearts) EXPECT_THAT(each->Crowd(), testing::ElementsAre(each));
}

TEST_F(HeartTest, NumbersStayAsTheyAreWhileTheirResidentsStroll) {
    // The second heart is 150 from both the first and the third, and the first gathering puts it
    // with the first.
    const std::vector<Heart*> hearts{Show(0), Show(150), Show(300), Show(330)};
    Heart::GatherAll();
    EXPECT_EQ(NumberOn(hearts[0]), "2");
    EXPECT_EQ(NumberOn(hearts[2]), "2");
    // At 240 it is 240 away from its own partner and just 60 from the third heart, yet it has to
    // stay where it belongs. Otherwise the numbers would flicker while residents walk about.
    for (const float aside : {190.0f, 120.0f, 240.0f, 150.0f}) {  // also nearer to the others
        Move(hearts[1], At(aside));
        Heart::GatherAll();
        EXPECT_EQ(NumberOn(hearts[0]), "2") << aside;
        EXPECT_EQ(NumberOn(hearts[2]), "2") << aside;
    }
    Move(hearts[0], At(290));
    Heart::GatherAll();
    EXPECT_EQ(hearts[0]->Crowd().size(), 4u) << "two crowds that meet are one";
}

TEST_F(HeartTest, ACrowdGoesOnWhenItsLeaderHasFlownOff) {
    const std::vector<Heart*> hearts{Show(0), Show(60), Show(120)};
    Heart::GatherAll();
    ASSERT_EQ(NumberOn(hearts[0]), "3");
    // The next heart takes over the number, while the old leader's Crowd() still names those who
    // are left.
    hearts[0]->Owner()->SetActive(false);
    Heart::GatherAll();
    EXPECT_EQ(NumberOn(hearts[1]), "2");
    EXPECT_THAT(hearts[0]->Crowd(), testing::UnorderedElementsAre(hearts[1], hearts[2]))
        << "for a tap that is still to be answered";
    hearts[0]->Owner()->SetActive(true);
    Heart::GatherAll();
    // The one that comes back joins the crowd and doesn't take the lead from the second heart
    // again.
    EXPECT_EQ(NumberOn(hearts[1]), "3");
}

TEST_F(HeartTest, AFingerBesideItMeansWhomItSeesThere) {
    Heart* heart = Show(0);
    const Area whole = PlaceOf(*heart->Owner()), icon = PlaceOf(heart->Owner()->Need("Icon"));
    // A point within the heart's area but above its icon, 2 inwards from the edges so that it
    // surely lies inside.
    const glm::vec2 middle = icon.Centre(), rim = glm::vec2(icon.max.x, whole.max.y) - 2.0f;
    SceneObject* thing = SceneObject::Create("Thing");
    // The ball is big and stands behind the heart, so both points hit it as well. It takes the
    // finger at the rim once it is touchable, but not at the icon, and no longer when it belongs
    // to the ground.
    thing->Add<SphereCollider>()->SetRadius(10);
    thing->SetPosition(Camera::Main()->ScreenToWorld({middle, 120}));
    EXPECT_EQ(Interface::ObjectAt(rim), heart->Owner()) << "before what wants no finger";
    thing->Add<TouchableObject>();
    EXPECT_EQ(Interface::ObjectAt(rim), nullptr);
    EXPECT_EQ(Interface::ObjectAt(middle)->Name(), "Icon");
    thing->SetLayer(Layers::Ground);
    EXPECT_EQ(Interface::ObjectAt(rim), heart->Owner());
}

// On the island, with all who live there.
TEST_F(HeartTest, ATapTakesAllOfThemAsSingleTapsWould) {
    UserData::Init(NewAccountAfterTutorial("ann", DateTime::FromDate(2026, 5, 1)));
    Scenes::Load("Main");
    Pass(0.5f);
    const auto& residents = UserData::UserCharacter->GetAll();
    ASSERT_GT(residents.size(), 2u);
    // From this far away all residents are close enough on the screen to be one crowd, which the
    // assertion on its size confirms.
    Camera::Main()->Owner()->SetPosition({0, 20, 200});
    Camera::Main()->Owner()->LookAt({0, 20, 0});
    const CharacterUI* leader = nullptr;
    for (CharacterData& each : UserData::UserCharacter->GetAll()) {
        // Makes a heart due for each resident without letting it be collected by itself soon.
        // OnUpdate(0) then shows it while no time passes.
        each.m_productionCycle = 0;
        each.m_productionAutoAcquire = 60;
        CharacterUI& widget = *CharacterManager::Instance().Get<CharacterModel>(each.Key)->m_ui;
        widget.OnUpdate(0);
        if (!leader) leader = &widget;
    }
    Heart::GatherAll();
    const Heart& heart = *leader->GetInChildren<Heart>();
    ASSERT_EQ(heart.Crowd().size(), residents.size());
    const BigInt before = UserData::UserInventory->GetCount(4);
    heart.Need<ButtonEventListener>().OnPointerClick({});
    Pass(0.6f);
    EXPECT_GE(UserData::UserInventory->GetCount(4), before + residents.size());
    EXPECT_EQ(Scenes::FindAll<GainValueUI>(true).size(), residents.size()) << "each shows what they bring";
    for (const CharacterData& each : residents) {
        // A new cycle has begun and the resident is busy, so the tap reached them all and not just
        // the leader.
        EXPECT_GT(each.m_productionCycle, 0);
        EXPECT_GT(each.m_doing, 0);
    }
}
}  // namespace
