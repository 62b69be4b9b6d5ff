/*
 * Follows the diver of the aquarium through one round, from his first dive to the pump and back
 * until he sets out anew. The fixture makes an account that owns the aquarium, loads the main
 * scene, starts the facility and lets time pass until he dives. One test then looks at him at
 * chosen moments, the other compares his steps with the way he faces.
 */
#include "../ui/screen_test.h"
#include "actors/character_anim.h"
#include "common/account/new_account.h"
#include "facilities/aquarium.h"
#include "player/facilities_container.h"
#include "player/user_data.h"
#include "scenes/main_controller.h"

namespace {
using State = CharacterAnimationState;

// The diver, as he sets out.
class AquariumWorkerTest : public ScreenTest {
protected:
    void SetUp() override {
        constexpr int32_t AquariumID = 8;
        ScreenTest::SetUp();
        UserData::Init(NewAccountAfterTutorial("ann", Now()));
        UserData::UserFacilities->Add(AquariumID, 1, 1, 1, Now());
        Scenes::Load("Main");
        Pass(0.2f);
        auto* aquarium = MainController::Instance()->GetFacilities<Aquarium>();
        aquarium->Init(MainController::Instance()->WorldSpaceCanvas());
        aquarium->OnMainSceneStart();
        m_diver = aquarium->m_worker.Get();
        // Taken before the loop below lets time pass, while he still stands at his starting place.
        m_home = Place();
        while (!Does(State::Event1)) Pass(0.1f);  // one time in ten he lingers first
    }
    glm::vec3 Place() const { return m_diver->m_controller->Position(); }
    bool Does(State state) const { return m_diver->m_animation->IsCurrentStateType(state); }
    float Size() const { return m_diver->m_animation->Owner()->LocalScale().y; }

    AquariumWorker* m_diver = nullptr;
    glm::vec3 m_home{0};
};

TEST_F(AquariumWorkerTest, DivesToHisPumpAndSwimsBack) {
    const glm::vec3 pump = m_diver->m_waypoint3.back();
    const float water = m_diver->m_pump->Owner()->Position().y;
    EXPECT_NEAR(Size(), 1.3f, 0.01f);
    struct {
        // Counted from the end of SetUp and not from the row before, so the rows must stay in
        // rising order.
        float seconds;
        State does;
        bool isUnderWater;
    } const moments[]{{5, State::Event1, false},  {15, State::Event1, true}, {29, State::Event1, false},
                      {33, State::Event4, false}, {46, State::Event2, true}, {56, State::Event3, true},
                      {70, State::Event2, false}};
    float now = 0;
    for (const auto& [seconds, does, isUnderWater] : moments) {
        SCOPED_TRACE(seconds);
        // Passes only the difference: 5 seconds for the first row, then 15 - 5 = 10 for the
        // second.
        Pass(seconds - std::exchange(now, seconds));
        EXPECT_TRUE(Does(does));
        EXPECT_EQ(Place().y < water - 0.5f, isUnderWater);
        if (does != State::Event4) continue;
        EXPECT_LT(glm::distance(Place(), pump), 0.05f);
        EXPECT_TRUE(m_diver->m_pump->IsPlaying("Pump"));
    }
    Pass(6.5f);
    // At 76.5 seconds he has no size and is already back at his start, so nobody sees him jump
    // there.
    EXPECT_EQ(Size(), 0);
    EXPECT_LT(glm::distance(Place(), m_home), 0.05f);
    while (Size() == 0) Pass(0.05f);
    EXPECT_NEAR(Size(), 1.3f, 0.01f);
    const glm::vec3 out = m_diver->m_waypoint1[1] - m_diver->m_waypoint1[0], looks = m_diver->m_controller->Forward();
    // He grows again facing the first leg of his way, within about 26 degrees.
    EXPECT_GT(glm::dot(glm::normalize(glm::vec2(out.x, out.z)), glm::vec2(looks.x, looks.z)), 0.9f);
}

TEST_F(AquariumWorkerTest, LooksWhereHeGoes) {
    float backwards = 0;
    glm::vec3 last = Place();
    for (float time = 0; time < 74; time += 0.1f) {
        Pass(0.1f);
        const glm::vec3 step = Place() - std::exchange(last, Place());
        const glm::vec2 ahead{step.x, step.z};
        const glm::vec3 looks = m_diver->m_controller->Forward();
        // Steps under 5 mm in a tenth of a second are left out: they show no clear direction, and
        // one of zero length can't be normalised. Less than 0.3 means more than about 72 degrees
        // off his way.
        if (glm::length(ahead) > 0.005f && glm::dot(glm::normalize(ahead), glm::vec2(looks.x, looks.z)) < 0.3f)
            backwards += 0.1f;
    }
    EXPECT_LT(backwards, 1.5f) << "but for the moment when he leaves the pump";
}
}  // namespace
