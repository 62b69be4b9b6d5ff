#include "contrast.h"
#include "covered_buttons.h"
#include "engine/interface/recycling_view.h"
#include "engine/picture/device.h"
#include "engine/resources.h"
#include "engine/text_template.h"
#include "hud/ui_footer_locked_button.h"
#include "player/user_data.h"
#include "screen_test.h"
#include "text_fit.h"
#include "ui/button_event_listener.h"
#include "ui/button_scale.h"
#include "ui/ui_load_info.h"

using testing::AnyOf;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::UnorderedElementsAre;

// Whoever adds a screen has it tested here, since its template lies where the screen table says: each is opened as
// ScreenSamples would, redrawn, and closed, and every control that its code looks up and every text has to be there.
TEST_F(ScreenTest, EveryScreenFindsWhatItLooksFor) {
    UILoadInfo::Instance().Init();
    const auto screens = UILoadInfo::Instance().All();  // the table is filled anew with every UIManager
    int count = 0;
    for (const auto& [name, info] : screens) {
        if (!Resources::Exists<Template>(info.m_prefabPath)) continue;
        SCOPED_TRACE(name);
        ++count;
        ASSERT_TRUE(ScreenSamples::Find(name)) << "its .cpp file needs the line REGISTER_SCREEN(" << name << ");";
        World::Reset();
        Log::Capture log;
        ASSERT_TRUE(OpenSample(name, ""));
        Pass(1.5f);
        EXPECT_THAT(log.Errors(), IsEmpty());
        for (const Label* label : Scenes::FindAll<Label>())
            EXPECT_THAT(label->Text(), Not(AnyOf(HasSubstr("table not found"), HasSubstr("<table="))))
                << label->Owner()->Name();
        for (const auto* closed : Scenes::FindAll<UIFooterLockedButton>())
            EXPECT_NE(closed->m_toastID, 0) << closed->Owner()->Name() << "'s padlock has to say why it is there";
        EXPECT_THAT(Contrast::Below(4.5f), IsEmpty());
        ASSERT_TRUE(Screens().IsShowUI(name));
        Screens().GetUI(name)->OnRefresh();
        EXPECT_TRUE(Screens().Hide(name));
        Pass(1.5f);
        EXPECT_FALSE(Screens().IsShowUI(name));
        EXPECT_THAT(log.Warnings(), IsEmpty());
        EXPECT_THAT(log.Errors(), IsEmpty());
    }
    EXPECT_GT(count, 8);
}

// Screens look at what they show all the time, and mostly nothing has changed. Whoever has just put a finger down, or
// has scrolled to the end of a list, doesn't notice.
TEST_F(ScreenTest, NoRefreshGetsInTheWay) {
    UILoadInfo::Instance().Init();
    const auto screens = UILoadInfo::Instance().All();
    for (const auto& [name, info] : screens) {
        if (!Resources::Exists<Template>(info.m_prefabPath)) continue;
        SCOPED_TRACE(name);
        World::Reset();
        OpenSample(name, "");
        Pass(1.5f);
        UIBase* screen = Screens().GetUI(name);
        if (!screen || !screen->IsShow()) continue;
        for (const Ref<ButtonScale> button : screen->Owner()->GetAllInChildren<ButtonScale>()) {
            if (!button || !button->Get<ButtonEventListener>() || !Interface::IsOn(button->Owner()) ||
                !Interface::IsReachable(button->Owner()))
                continue;
            const glm::vec2 place = *Interface::PlaceOf(*button->Owner());
            Input::FeedTouch(1, Input::Touch::Phase::Began, place);
            Pass(0.1f);
            screen->OnRefresh();
            Input::FeedTouch(1, Input::Touch::Phase::Ended, place);
            Pass(0.03f);
            EXPECT_TRUE(ButtonScale::IsAnswering()) << button->Owner()->Path();
            ButtonScale::ForgetAllCallbacks();
        }
        for (auto* list : screen->Owner()->GetAllInChildren<RecyclingView>()) {
            if (list->Count() < 2 || list->VisibleShare() == glm::vec2(1)) continue;
            list->MoveTo(list->Count() - 1);
            const float before = list->PlaceOf(list->Count() - 1);
            screen->OnRefresh();
            EXPECT_EQ(list->PlaceOf(list->Count() - 1), before) << list->Owner()->Path();
        }
    }
}

// The sample has every style in its states.
TEST_F(ScreenTest, EveryStyleCanBeRead) {
    SceneObject::Create("Canvas")->Add<Canvas>();
    CreateFrom("Screens/InterfaceSample", Scenes::FindAll<Canvas>()[0]->Owner());
    Play({"tap Btn_Pantry", "wait 1"});
    for (const char* tab : {"Tab_Looks", "Tab_Guests", "Tab_Food"}) {
        SCOPED_TRACE(tab);
        m_hand.Do(std::string("tap ") + tab);
        Pass(0.5f);
        EXPECT_THAT(Contrast::Below(4.5f), IsEmpty());
    }
}

// After the key the same is open as after a tap on the button that leads back, and the screen is gone. Only where
// nobody may leave yet, it asks whether to leave the game.
TEST_F(ScreenTest, TheBackKeyDoesWhatTheWayOutOfEachScreenDoes) {
    using Names = std::vector<std::string>;
    UILoadInfo::Instance().Init();
    const auto screens = UILoadInfo::Instance().All();
    const auto openSheets = [&] {
        Names names;
        for (const auto& [name, info] : screens)
            if (UIBase* each = Screens().GetUI(name); each && each->IsShow() && each->IsSheet()) names.push_back(name);
        return names;
    };
    const auto has = [](const Names& names, std::string_view name) {
        return std::ranges::find(names, name) != names.end();
    };
    const auto tapWayBack = [](const SceneObject& screen) {
        SceneObject* way = nullptr;
        for (const Button* each : screen.GetAllInChildren<Button>())
            if (each->LeadsBack() && Interface::IsReachable(each->Owner())) way = each->Owner();
        if (!way) return false;
        const glm::vec2 place = *Interface::PlaceOf(*way);
        Input::FeedTouch(1, Input::Touch::Phase::Began, place);
        Input::FeedTouch(1, Input::Touch::Phase::Ended, place);
        return true;
    };
    Names ask, stay;
    for (const auto& [name, info] : screens) {
        SCOPED_TRACE(name);
        const auto openAfter = [&](const std::function<bool(const SceneObject&)>& press) {
            World::Reset();
            EXPECT_TRUE(OpenSample(name, ""));
            do Pass(1.5f);
            while (Screens().IsScreenLock());
            const UIBase* screen = Screens().GetUI(name);
            const bool counts = screen->IsSheet() && press(*screen->Owner());
            Pass(1);
            return counts ? std::optional(openSheets()) : std::nullopt;
        };
        const auto byKey = openAfter([](const SceneObject&) { return Input::FeedBack(), true; });
        if (!byKey) continue;
        if (const auto byTap = openAfter(tapWayBack)) EXPECT_EQ(*byKey, *byTap);
        if (name != "UISystemMessagePopup" && has(*byKey, "UISystemMessagePopup"))
            ask.push_back(name);
        else if (has(*byKey, name))
            stay.push_back(name);
    }
    EXPECT_THAT(ask, UnorderedElementsAre("UITouchableScreen", "UIHighlight", "UIShopRandomboxRewardGet",
                                          "UISurpriseRandomboxRewardGet"));
    // The film and the calendar answer with a question and a present, and the others go by themselves.
    EXPECT_THAT(stay, UnorderedElementsAre("UIOpening", "UIAttendance", "UIPlayGiftRewardGet", "UIFirstLook"));
}

// No word is cut, runs over its place, or becomes too small to read; neither with the samples nor with the widest texts
// that the tables have for the same places, nor with the widest name that a whale can have.
TEST_F(ScreenTest, EveryScreenHasRoomForItsTextsInEveryLanguage) {
    UILoadInfo::Instance().Init();
    const auto screens = UILoadInfo::Instance().All();
    for (int language = 1; language < static_cast<int>(Language::Count); ++language) {
        Localization::SetLanguageType(Language{language});
        const TextFit::Columns columns;
        for (const auto& [name, info] : screens) {
            if (!Resources::Exists<Template>(info.m_prefabPath)) continue;
            SCOPED_TRACE(fmt::format("{} in {}", name, Localization::KITLanguageType()));
            World::Reset();
            UserData::NickName = "WWWWWWWWWWWW";
            OpenSample(name, "");
            for (int i = 0; i < 15; ++i) World::Frame(0.1);
            EXPECT_THAT(TextFit::Faults(), IsEmpty());
            columns.FillWithWidest();
            EXPECT_THAT(TextFit::Faults(), IsEmpty());
        }
    }
}

// On phones, on a tablet and in a wide window.
TEST_F(ScreenTest, NoButtonCoversAnother) {
    UILoadInfo::Instance().Init();
    const auto screens = UILoadInfo::Instance().All();
    for (const glm::ivec2 size : {glm::ivec2(1080, 1920), {1080, 2400}, {1536, 2048}, {1920, 1080}}) {
        Device::SetSize(size);
        for (const auto& [name, info] : screens) {
            if (!Resources::Exists<Template>(info.m_prefabPath)) continue;
            SCOPED_TRACE(fmt::format("{} on {} × {}", name, size.x, size.y));
            World::Reset();
            OpenSample(name, "");
            for (int i = 0; i < 15; ++i) World::Frame(0.1);
            EXPECT_THAT(CoveredButtons(), IsEmpty());
        }
    }
}

TEST_F(ScreenTest, NoMessageCoversAHeading) {
    UILoadInfo::Instance().Init();
    const auto screens = UILoadInfo::Instance().All();
    for (const auto& [name, info] : screens) {
        if (!Resources::Exists<Template>(info.m_prefabPath)) continue;
        World::Reset();
        if (name != "UITextEditorPopup") OpenSample("UIHeader", "");  // names are also asked for at sea
        OpenSample(name, "");
        Screens().ShowUI("UIBasicNotification", std::make_shared<BasicNotificationArgument>(
                                                    "There are many things to be said, and this message says most of "
                                                    "them, though some are left for another one."));
        for (int i = 0; i < 15; ++i) World::Frame(0.1);
        const Area message = PlaceOf(Screens().GetUI("UIBasicNotification")->Owner()->Need("Btn_Skip"));
        for (const Canvas* canvas : CanvasKeeper::All())
            for (const Canvas::Node& node : CanvasKeeper::NodesOf(*canvas)) {
                if (node.object->Name() != "TitleText" || node.context.opacity < 0.5f) continue;
                const Area letters =
                    Around(node.context.placement, TextFit::LettersOf(node.object->Need<Label>(), node));
                EXPECT_TRUE(letters.Common(message).IsEmpty()) << name;
            }
    }
}
