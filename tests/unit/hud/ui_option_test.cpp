/*
 * Checks the options screen: settings that hold at once and survive reopening, the player's id,
 * linking a guest's account, deleting it, and the choice of language. Kit stands in for the
 * platform's service and writes down each request as a word, so a test can compare what was asked
 * for and in which order. Linking stays open until the test answers it, which lets it look at the
 * screen in between.
 */
#include "../ui/screen_test.h"
#include "core/sound_manager.h"
#include "engine/interface/clipboard.h"
#include "engine/picture/picture.h"
#include "net/guest_kit.h"
#include "net/user_authorization.h"

namespace {
using Platform = UserAuthorization::AuthorizationPlatform;

class Kit : public GuestKit {
public:
    // Kit registers itself for as long as it lives; as a member of the fixture it is in place
    // before SetUp opens the screen and gone after the test.
    Kit() { Replace(this); }
    ~Kit() override { Replace(nullptr); }
    void SetRemotePush(bool notices, bool atNight, OnResult) override {
        // "push" stands for both switches on; if either is off, it is written down as "no push".
        calls.emplace_back(notices && atNight ? "push" : "no push");
    }
    void SetLanguage(const std::string& language) override { calls.push_back(language); }
    bool CanLink(Provider) const override { return canLink; }
    void Link(Provider provider, OnResult done) override {
        calls.emplace_back(provider == Provider::Google ? "link Google" : "link another");
        // Kept rather than called, so that the test decides when and with which result the link
        // ends. SignOut below answers at once.
        linked = std::move(done);
    }
    void SignOut(OnResult done) override {
        calls.emplace_back("sign out");
        done(Success);
    }
    bool canLink = true;
    std::vector<std::string> calls;
    OnResult linked;  // answers
};

class UIOptionTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        // Set before the screen opens, as linking is offered to guests.
        UserAuthorization::SetCurrentPlatform(Platform::GUEST);
        Open();
    }
    static void Open() {
        OpenSample("UIOption", "");
        Pass(0.5f);
    }
    // Hides the screen and shows it again, so that what it displays comes from the stored settings
    // and not from the last tap.
    static void OpenAnew() {
        Screens().Hide("UIOption");
        Pass(0.5f);
        Open();
    }

    Kit m_kit;
};

TEST_F(UIOptionTest, WhatIsSetHoldsAtOnceAndIsShownTheNextTime) {
    const SoundManager& sound = SoundManager::Instance();
    // The button of the current setting is off, so it can't be tapped again: at first high
    // quality, music, effects and push are all on.
    Play({"expect HIGH_ON off", "expect BGM_ON off", "expect SFX_ON off", "expect PUSH_ON off"});
    EXPECT_THAT(m_kit.calls, testing::IsEmpty()) << "to show something changes nothing";

    Play({"tap BGM_OFF", "wait 0.3", "tap MIDDLE_ON", "wait 0.3", "tap PUSH_OFF", "wait 0.3"});
    EXPECT_TRUE(sound.MuteBGM() && sound.MuteMAIN());
    EXPECT_FALSE(sound.MuteSFX());
    EXPECT_EQ(Picture::ItsQuality(), Picture::Quality::Middle);
    EXPECT_FALSE(UserAuthorization::WantsPush());
    EXPECT_THAT(m_kit.calls, testing::ElementsAre("no push"));

    OpenAnew();
    Play({"expect BGM_OFF off", "expect MIDDLE_ON off", "expect HIGH_ON on", "expect SFX_ON off", "expect PUSH_OFF off",
          "tap BGM_ON", "wait 0.3", "tap SFX_OFF", "wait 0.3"});
    EXPECT_FALSE(sound.MuteBGM() || sound.MuteMAIN());
    EXPECT_TRUE(sound.MuteSFX());
}

TEST_F(UIOptionTest, TheIdReachesTheClipboard) {
    struct : Clipboard {
        void Copy(const std::string& text) override { copied = text; }
        std::string Text() const override { return copied; }
        std::string copied;
    } clipboard;
    Clipboard::Replace(&clipboard);
    // This is 2^53 + 1, the first whole number that a double can't hold; an id that passed through
    // one would end in 992.
    UserAuthorization::KitPlayerID = 9'007'199'254'740'993;
    OpenAnew();
    Play({"expect UIDText \"9007199254740993\"", "tap Btn_UIDCopy", "until ToastMsg \"Copied.\" within 1"});
    // The clipboard is a local object, so it must be taken out before the test returns, or a
    // dangling pointer would stay behind.
    Clipboard::Replace(nullptr);
    EXPECT_EQ(clipboard.copied, "9007199254740993");
}

TEST_F(UIOptionTest, OffersNoSignInThatIsNotThere) {
    Play({"expect GoogleAccount_Off", "expect Ways"});
    m_kit.canLink = false;
    OpenAnew();
    Play({"expect no GoogleAccount_Off", "expect no Ways"});
}

TEST_F(UIOptionTest, AGuestIsLinkedOnce) {
    Play({"tap GoogleAccount_Off", "wait 0.3"});
    EXPECT_TRUE(Screens().IsScreenLock()) << "or a second tap would link again";
    m_kit.linked(PlatformKit::Success);
    EXPECT_EQ(UserAuthorization::CurrentPlatform(), Platform::GPGS);
    Play({"expect no GoogleAccount_Off", "expect GoogleAccount_On"});
    EXPECT_THAT(m_kit.calls, testing::ElementsAre("link Google"));
}

TEST_F(UIOptionTest, ASignInOfSomebodyElseIsAsked) {
    const auto link = [&](int32_t result) {
        // Forgets earlier attempts, so each check below sees what the latest one asked for.
        m_kit.calls.clear();
        Play({"tap GoogleAccount_Off", "wait 0.3"});
        m_kit.linked(result);
        Pass(0.5f);
    };
    link(PlatformKit::Failed);
    Play({"expect MessageText \"The account could not be linked.\"", "tap PositiveBtn", "wait 0.5"});
    link(PlatformKit::ConflictingPlayer);
    // Declining must leave the guest as they are: no sign-out follows and linking is still
    // offered. Only agreeing, further below, signs out.
    Play({"expect MessageText ~ \"another player\"", "tap NegativeBtn", "wait 0.5", "expect GoogleAccount_Off"});
    EXPECT_THAT(m_kit.calls, testing::ElementsAre("link Google"));
    link(PlatformKit::ConflictingPlayer);
    Play({"tap PositiveBtn", "wait 0.5"});
    EXPECT_THAT(m_kit.calls, testing::ElementsAre("link Google", "sign out"));
}

TEST_F(UIOptionTest, EnterDeletesNothing) {
    Play({"tap Btn_Leave", "wait 0.5", "expect MessageText ~ \"Really delete everything?\""});
    // Enter may close the question but must not count as a yes, so no request reaches the server.
    PressEnter();
    Play({"expect no UIMessagePopup", "expect UIOption"});
    EXPECT_THAT(m_http.requests, testing::IsEmpty());
}

TEST_F(UIOptionTest, TheWayBackLeadsOutOfTheLanguagesThenOutOfTheOptions) {
    Play({"tap Btn_Languege", "wait 0.5", "back", "wait 0.5", "expect no Languages", "expect UIOption", "back",
          "wait 0.5", "expect no UIOption"});
}

TEST_F(UIOptionTest, ALanguageIsAskedForInItsOwnLetters) {
    Play({"expect CurrentLanguege \"English\"", "expect no Btn_OP", "tap Btn_Languege", "wait 0.5",
          "expect UILanguegeSlot count 14", "expect UILanguegeSlot#2/Btn_Select off", "tap UILanguegeSlot#1",
          "wait 0.5", "expect MessageText ~ \"한국어\"", "tap NegativeBtn", "wait 0.5"});
    EXPECT_EQ(Localization::LanguageType(), Language::ENG);
    Play({"tap UILanguegeSlot#1", "wait 0.5"});
    // Holds the toast back, so that it is still waiting when the language changes. Its text is
    // fixed in English by then, so it has to be dropped rather than shown later.
    GameNotificationManager::Instance().Pause(60);
    GameNotificationManager::Toast("Not yet, but soon.");
    Play({"tap PositiveBtn", "wait 0.3"});
    EXPECT_EQ(Localization::LanguageType(), Language::KOR);
    EXPECT_FALSE(GameNotificationManager::Instance().Any()) << "a toast that waited, in English";
    EXPECT_THAT(m_kit.calls, testing::ElementsAre("ko"));
}
}  // namespace
