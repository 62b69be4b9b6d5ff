/*
 * Gives tests the screens of the game on a world that runs without a window. SetUp prepares the
 * world, sets English and loads the tables, on which expected texts and prices rest. Time moves
 * just when a test asks for it: Pass runs frames of a thirtieth of a second, and Play hands lines
 * to a PlayHand that steps the same frames.
 */
#pragma once

#include "../engine/world_test.h"
#include "../net/fake_http.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "engine/input.h"
#include "engine/interface/interface.h"
#include "engine/interface/rect.h"
#include "engine/log.h"
#include "engine/play/play_hand.h"
#include "engine/scene.h"
#include "net/server_sync_time.h"
#include "plays/open_sample.h"
#include "ui/game_notification_manager.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"
#include "ui/ui_message_popup.h"

// The screens of the game without a window, and a player who does lines of a play.
class ScreenTest : public WorldTest {
protected:
    void SetUp() override {
        WorldTest::SetUp();
        Localization::SetLanguageType(Language::ENG);
        TableDataManager::Instance().Load();
    }

    static UIManager& Screens() { return UIManager::Instance(); }

    static void Pass(float seconds) {
        // The small allowance absorbs rounding in the sum, so Pass(0.1f) runs three frames and not
        // a fourth.
        for (float time = 0; time < seconds - 0.001f; time += 1 / 30.0f) World::Frame(1 / 30.0);
    }

    // Where a control stands, in pixels.
    static Area PlaceOf(const SceneObject& object) {
        // Brings the layout up to date first, or the place might be that of an earlier state.
        Interface::Refresh();
        const Area own = object.Need<Rect>().Local();
        const glm::mat4 toScreen = object.ToWorld();
        return {glm::vec2(toScreen * glm::vec4(own.min, 0, 1)), glm::vec2(toScreen * glm::vec4(own.max, 0, 1))};
    }

    static void PressEnter() {
        // The wait gives the pressed button time to bounce and to answer.
        Input::FeedStroke({.key = Input::Key::Enter});
        Pass(0.6f);
    }

    // The main scene, with somebody signed in.
    static void EnterIsland() {
        Scenes::Load("Main");
        Pass(0.2f);
        Screens().FadeOff(0);
        OpenSample("UIHeader", "");
    }

    static UIMessagePopup::UIArgument Question(std::string title, std::function<void()> yes = {},
                                               std::function<void()> no = {}) {
        return {{},
                {.type = UIMessagePopup::PopupType::YesOrNo,
                 .m_titleText = std::move(title),
                 .m_positiveBtnText = "Yes",
                 .m_negativeBtnText = "No",
                 .m_positive = std::move(yes),
                 .m_negative = std::move(no)}};
    }

    // Lines of a play; each has to hold.
    void Play(std::initializer_list<const char*> lines) {
        // A line that fails is reported and the next ones still run, so one cause may bring
        // several failures.
        for (const char* line : lines) {
            const PlayResult result = m_hand.Do(line);
            EXPECT_TRUE(result.held) << line << "\nexpected: " << result.expected << "\nfound: " << result.found;
        }
    }

    FakeHttp m_http;  // no server of this machine may answer
    PlayHand m_hand{[] { World::Frame(1 / 30.0); }, &OpenSample};
};
