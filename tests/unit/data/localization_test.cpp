/*
 * Checks how the language is chosen at the start and what follows from it: the fonts, the texts of
 * tables, the grouping of numbers and the pick from a server's message. The language is static
 * state that outlives a test, so each one sets its own before it looks.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include <unistd.h>

#include "common/tables/general_rows.h"
#include "data/localization.h"
#include "engine/interface/fonts.h"
#include "engine/log.h"
#include "engine/preferences.h"

class LocalizationTest : public testing::Test {
protected:
    LocalizationTest() { TableDataManager::Instance().Load(); }
    static Language StartOn(const char* locale) {
        // LC_ALL outranks the other locale variables, so the settings of the machine can't disturb
        // the result. It is unset right after Init so that later tests don't inherit it.
        setenv("LC_ALL", locale, 1);
        Localization::Init();
        unsetenv("LC_ALL");
        return Localization::LanguageType();
    }
};

TEST_F(LocalizationTest, FollowsTheDeviceUntilThePlayerChooses) {
    const std::tuple<const char*, Language, std::string_view, int> devices[] = {
        {"pt_BR.UTF-8", Language::POR, "pt", 28},
        {"nl_NL.UTF-8", Language::ENG, "en", 10},
        {"zh_TW", Language::CHT, "zh-hant", 41},
        {"zh_CN.UTF-8", Language::CHS, "zh-hans", 40},
        {"C", Language::ENG, "en", 10}};
    for (const auto& [locale, language, kitCode, system] : devices) {
        // A stored choice beats the device, so it has to go before the next locale is tried.
        Preferences::RemoveAll();
        EXPECT_EQ(StartOn(locale), language) << locale;
        EXPECT_EQ(Localization::KITLanguageType(), kitCode);
        EXPECT_EQ(Fonts::Language(), kitCode) << "lines break by the rules of the language";
        EXPECT_EQ(static_cast<int>(Localization::ConvertSystemLanguageType()), system);
    }
    Localization::SetLanguage(SystemLanguage::Thai);
    // The chosen Thai outlives a new start on a Portuguese device, while "SystemLanguage" holds
    // the 28 of the device.
    EXPECT_EQ(StartOn("pt_BR.UTF-8"), Language::THA);
    EXPECT_EQ(Preferences::GetInt("SystemLanguage"), 28);
    for (const int nothing : {0, 99}) {  // a damaged file must not leave the game without words
        Preferences::SetInt("LanguageType", nothing);
        EXPECT_EQ(StartOn("pt_BR.UTF-8"), Language::POR);
    }
}

TEST_F(LocalizationTest, FindsTextsByRowAndColumns) {
    Localization::SetLanguageType(Language::POR);
    const DSStringtable* yes = TableDataManager::GetData<DSStringtable>(1);
    EXPECT_EQ(Localization::GetText<DSStringtable>(1, "Text_"), yes->Text_.Por);
    EXPECT_EQ(Localization::GetText(yes, "Title_"), "");
    EXPECT_EQ(Localization::GetText<DSStringtable>(-1, "Text_"), "table not found : DSStringtable key -1");
    Log::Capture log;
    // With a language passed in, a missing row gives an empty text and the message goes to the
    // log. The overload above hands the message back as the text.
    EXPECT_EQ(Localization::GetText<DSStringtable>(Language::KOR, -1, "Text_"), "");
    EXPECT_THAT(log.Errors(), testing::ElementsAre("table not found : DSStringtable key -1"));
}

TEST_F(LocalizationTest, GroupsNumbersAsThePlayersLanguageDoes) {
    const std::pair<Language, const char*> cases[] = {{Language::ENG, "-1,234,567"},
                                                      {Language::GER, "-1.234.567"},
                                                      {Language::FRE, "-1\u00a0234\u00a0567"},
                                                      {Language::RUS, "-1\u00a0234\u00a0567"}};
    for (const auto& [language, text] : cases) {
        Localization::SetLanguageType(language);
        EXPECT_EQ(GameUtil::InThousands(-1'234'567), text);
        // Three digits take no separator, and the minus sign must not count as a fourth.
        EXPECT_EQ(GameUtil::InThousands(-999), "-999");
    }
}

TEST_F(LocalizationTest, PicksFromMessagesOfTheServer) {
    using Message = std::map<std::string, std::string>;
    Localization::SetLanguageType(Language::KOR);
    EXPECT_EQ(Localization::GetText(Message{{"default", "d"}, {"kor", "k"}}), "k");
    Localization::SetLanguageType(Language::RUS);
    EXPECT_EQ(Localization::GetText(Message{{"default", "d"}, {"kor", "k"}}), "d");
    // Russian finds nothing of its own in either message; where "default" is missing as well,
    // English steps in.
    EXPECT_EQ(Localization::GetText(Message{{"en", "e"}, {"ko", "k"}}), "e");
    EXPECT_EQ(Localization::GetText(Message()), "");
}
