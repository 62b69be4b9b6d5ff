/*
 * Drives the popup that asks for a name with scripted taps, strokes and compositions, and checks
 * what its caller hears. A test fills in m_question, shows it through Ask or Type, plays steps
 * against widgets by name and then reads the field or m_told. The m_modify callback adds the
 * answer and a dot to m_told, so an empty answer or a second one would show as well. Ask empties
 * m_told but leaves m_question as it is, so settings carry over from one question to the next
 * within a test.
 */
#include "ui/ui_text_editor_popup.h"

#include "engine/input.h"
#include "engine/interface/input_field.h"
#include "player/item_container.h"
#include "screen_test.h"

namespace {
constexpr int32_t Stone = 3;

class UITextEditorPopupTest : public ScreenTest {
protected:
    using Popup = UITextEditorPopup;

    void SetUp() override {
        ScreenTest::SetUp();
        OpenSample("UITextEditorPopup", "");
        m_question.m_modify = [this](const std::string& text) { m_told += text + "."; };
    }
    // The half second lets the popup come in before the steps that follow. Answers that came
    // before are forgotten here, so m_told speaks of this question alone.
    void Ask() {
        m_told.clear();
        Screens().ShowUI<Popup>(m_question);
        Pass(0.5f);
    }
    // What stands in the field, once somebody has typed that.
    void Type(const std::string& text) {
        // This empties the proposal for the rest of the test too, so a later Ask also starts with
        // an empty field.
        m_question.m_defaultText = "";
        Ask();
        Play({fmt::format("type \"{}\"", text).c_str()});
    }

    Popup::UIArgument m_question;
    std::string m_told;
};

TEST_F(UITextEditorPopupTest, KeepsNamesCleanAndShort) {
    // Twelve letters fit. "Moby of the Seven Seas" is cut to "Moby of the " and then loses the
    // space at its end, which leaves eleven. A ">" goes when it follows a "<", but the one in
    // "Moby > <3" stays. Of five marks stacked on one letter three remain, and they don't count as
    // letters of their own.
    for (const auto& [typed, name] : {std::pair("  Moby  ", "Moby"),
                                      {"Moby of the Seven Seas", "Moby of the"},
                                      {"123456789012345", "123456789012"},
                                      {"<b></b>", "<b</b"},
                                      {"Moby > <3", "Moby > <3"},
                                      {"Zo\u0308\u0301\u0308\u0301\u0308\u0301e", "Zo\u0308\u0301\u0308\u0301e"},
                                      {"고래 Кит 鯨 ปลาวาฬ", "고래 Кит 鯨 ปลา"}}) {
        Type(typed);
        Play({"expect PositiveBtn on", "tap PositiveBtn", "wait 0.5"});
        EXPECT_EQ(m_told, std::string(name) + ".");
    }
    Type("Big");
    // The space stands at the end of the name for a moment. If it were trimmed at once and not
    // just in the answer, this would become "BigBlue".
    Play({"type \" \"", "type \"Blue\"", "tap PositiveBtn", "wait 0.5"});
    EXPECT_EQ(m_told, "Big Blue.") << "letter by letter";
    Type("Bo the Very");
    // "Bo the Very" has eleven letters and the space is the twelfth, so "L" and "o" find no room.
    // The answer then drops the space at its end.
    Play({"type \" \"", "type \"L\"", "type \"o\"", "tap PositiveBtn", "wait 0.5"});
    EXPECT_EQ(m_told, "Bo the Very.") << "there is no room for more";
    // Blanks of several kinds leave no name, among them a filler and a space without width, and
    // neither do letters the field doesn't take. The button stays off and the popup stays open.
    for (const char* nothing : {"   ", "\u3164\u200B\u2800", "שלום"}) {
        Type(nothing);
        Play({"expect PositiveBtn off", "expect UITextEditorPopup"});
    }
}

TEST_F(UITextEditorPopupTest, AProposalMakesWayForWhatIsTyped) {
    using Key = Input::Key;
    const Input::Stroke letter{.text = "o"};
    m_question.m_defaultText = "Luna";
    // The proposal is selected as a whole at first. Text or a paste replaces it, Backspace and
    // Delete empty it, and the arrows, Home and End keep it and only set the caret at one end.
    // Typing "Luna" over "Luna" has to count as a replacement too, or the next letter would wipe
    // it out and leave "o".
    for (const auto& [strokes, name] : std::vector<std::pair<std::vector<Input::Stroke>, std::string>>{
             {{letter, letter}, "oo"},
             {{{.text = "Luna"}, letter}, "Lunao"},
             {{{.key = Key::Paste, .text = "Mango"}, letter}, "Mangoo"},
             {{{.key = Key::Backspace}}, ""},
             {{{.key = Key::Delete}, letter}, "o"},
             {{{.key = Key::Left}, letter}, "oLuna"},
             {{{.key = Key::Home}, letter}, "oLuna"},
             {{{.key = Key::Right}, letter}, "Lunao"},
             {{{.key = Key::End}, {.key = Key::Backspace}}, "Lun"}}) {
        Ask();
        for (const Input::Stroke& stroke : strokes) Input::FeedStroke(stroke);
        Play({"wait 0.1", fmt::format("expect Name \"{}\"", name).c_str()});
    }
    Ask();
    // A composition also replaces the proposal, even when it reads just the same, and each new one
    // takes the place of the one before.
    for (const char* composed : {"Luna", "Lunar"}) {
        Input::FeedComposition(composed);
        Play({"wait 0.1", fmt::format("expect Name \"{}\"", composed).c_str()});
    }
    // The empty composition ends the composing before the finished text arrives, so "Lunar" stands
    // there once and the "o" goes behind it.
    Input::FeedComposition("");
    Play({"type \"Lunar\"", "type \"o\"", "expect Name \"Lunaro\""});
    // Whoever taps into the field first, also after a tap beside it, means the field; the next tap means a place in it.
    for (const bool hasLeft : {false, true}) {
        Ask();
        if (hasLeft) InputField::Focused()->Leave();
        Play({"tap Name", "wait 0.5", "type \"Mango\"", "expect Name \"Mango\""});
    }
    Ask();
    // The second tap sets the caret somewhere within "Luna". Where exactly depends on the layout,
    // so this checks just that the new letters and both ends of the old name are there.
    Play({"tap Name", "wait 0.5", "tap Name", "type \"ooo\"", "expect Name ~ \"ooo\"", "expect Name ~ \"L\"",
          "expect Name ~ \"a\""});
}

// Lines run from left to right here.
TEST_F(UITextEditorPopupTest, SaysWhichLettersItCannotWriteAndKeepsTheName) {
    m_question.m_defaultText = "Moby";
    m_question.m_desc = "A whale";
    // The third text starts with letters that would do, yet the paste is refused as a whole. The
    // proposal also stays selected, since "Ann" replaces it afterwards, and the first text that is
    // accepted brings the description back.
    for (const char* letters : {"שלום", "محمد", "Moby ابن"}) {
        Ask();
        Input::FeedStroke({.key = Input::Key::Paste, .text = letters});
        Play({"wait 0.2", "expect Name \"Moby\"", "expect DescText \"Names can't have these letters.\"",
              "expect PositiveBtn on", "type \"Ann\"", "expect Name \"Ann\"", "expect DescText \"A whale\""});
    }
}

TEST_F(UITextEditorPopupTest, WhatIsRefusedMovesNoCaret) {
    m_question.m_defaultText = "鯨の歌";
    Ask();
    Input::FeedStroke({.key = Input::Key::Home});
    // A space at the front and a Hebrew letter are both refused. Had either moved the caret, the
    // "a" after it would land further inside the name and not beside the other one.
    for (const char* refused : {" ", "ש"}) Play({fmt::format("type \"{}\"", refused).c_str(), "type \"a\""});
    Play({"expect Name \"aa鯨の歌\""});
}

TEST_F(UITextEditorPopupTest, WhatOneReadsIsTheNameThoughItIsStillComposed) {
    // The limit holds for composed letters as well: eleven digits leave room for one, so "くじら"
    // gives just "く". The space after "Cá" has to last until the composition joins it.
    for (const auto& [typed, composed, name] : {std::tuple("고", "래", "고래"),
                                                {"", "くじら", "くじら"},
                                                {"Cá ", "vơi", "Cá vơi"},
                                                {"12345678901", "くじら", "12345678901く"}}) {
        Type(typed);
        Input::FeedComposition(composed);
        Play({"wait 0.1", fmt::format("expect Name \"{}\"", name).c_str(), "expect PositiveBtn on", "tap PositiveBtn",
              "wait 0.5"});
        EXPECT_EQ(m_told, std::string(name) + ".");
    }
    Type("");
    Input::FeedComposition("\u3000");
    Play({"wait 0.1", "expect PositiveBtn off"});
}

TEST_F(UITextEditorPopupTest, ATapThatMeantOneQuestionAnswersNoOther) {
    m_question.m_defaultText = "Moby";
    Ask();
    Screens().ShowUI<Popup>(m_question);  // whether that name is right
    // The second question came up without a pause, so a tap after 0.4 seconds may still be meant
    // for the first and tells nothing. The tap half a second later counts.
    Play({"wait 0.4", "tap PositiveBtn", "wait 0.5"});
    EXPECT_EQ(m_told, "");
    Play({"tap PositiveBtn", "wait 0.5"});
    EXPECT_NE(m_told, "");
}

TEST_F(UITextEditorPopupTest, EnterIsDone) {
    Type("Moby");
    Input::FeedStroke({.key = Input::Key::Enter});
    Pass(0.6f);
    EXPECT_EQ(m_told, "Moby.");
    Type("");
    Input::FeedStroke({.key = Input::Key::Enter});
    Pass(0.6f);
    EXPECT_EQ(m_told, "") << "it has to have a name";
}

TEST_F(UITextEditorPopupTest, WhoCantPayStillReachesTheCaller) {
    m_question.m_modifyRequiredItemID = Stone;
    m_question.m_modifyRequiredValue = 100;
    m_question.m_defaultText = "Moby";
    // With 99 of 100 stones Btn_NotEnough stands in for the button that is off, and it passes the
    // name on just the same. So m_modify being called doesn't mean that the player can pay.
    for (const auto& [stones, canPay] : {std::pair(99, false), {100, true}}) {
        UserData::UserInventory->Set(Stone, stones);
        Ask();
        Play({canPay ? "expect PositiveBtn on" : "expect PositiveBtn off", "expect ModifyRequiredValue \"100\"",
              canPay ? "expect no Btn_NotEnough" : "expect Btn_NotEnough",
              canPay ? "tap PositiveBtn" : "tap Btn_NotEnough", "wait 0.5"});
        EXPECT_EQ(m_told, "Moby.");
    }
}

// Whoever taps beside the empty field can still type.
TEST_F(UITextEditorPopupTest, WaitsForANameWhateverIsTapped) {
    m_question.m_defaultText = "";
    Ask();
    // Neither the tap on the button that is off nor the one beside the field may take the focus
    // away, or "Moby" would go nowhere. After the answer no field has the focus.
    Play({"tap PositiveBtn", "tap 540 100", "wait 0.2", "type \"Moby\"", "tap PositiveBtn", "wait 0.2"});
    EXPECT_EQ(m_told, "Moby.");
    EXPECT_FALSE(InputField::Focused());
}

TEST_F(UITextEditorPopupTest, ACheckMayRefuse) {
    m_question.m_defaultText = "Moby";
    // When m_check returns false, the popup stays open and m_modify isn't called.
    m_question.m_check = [](const std::string& text) { return text != "Moby"; };
    Ask();
    Play({"tap PositiveBtn", "wait 0.5", "expect UITextEditorPopup"});
    EXPECT_EQ(m_told, "");
}

TEST_F(UITextEditorPopupTest, OnlyAQuestionCanBeLeft) {
    m_question.m_type = Popup::PopupType::OK;
    Ask();
    // Without m_cancel an OK question has no way out, so back asks something else first. Declining
    // that returns to the field with "Mo" and its caret untouched, and "by" completes the name.
    Play({"expect no Btn_Close", "expect no NegativeBtn", "type \"Mo\"", "back", "until UISystemMessagePopup within 1",
          "wait 0.5", "tap UISystemMessagePopup/NegativeBtn", "until no UISystemMessagePopup within 1",
          "expect UITextEditorPopup", "wait 0.1", "type \"by\"", "expect Name \"Moby\""});

    // The type is still OK here. It is m_cancel that brings Btn_Close and lets back close the
    // popup.
    m_question.m_cancel = [this] { m_told += "cancelled"; };
    for (const char* close : {"tap Btn_Close", "back"}) {
        Ask();
        Play({"wait 0.5", close, "until no UITextEditorPopup within 1"});
        EXPECT_EQ(m_told, "cancelled") << close;
    }

    m_question.m_type = Popup::PopupType::YesOrNo;
    Ask();
    // Back comes twice, but the caller may hear of it just once, or m_told would read
    // "cancelledcancelled".
    Play({"expect no Btn_Close", "back", "back", "until no UITextEditorPopup within 1"});
    EXPECT_EQ(m_told, "cancelled");
}
}  // namespace
