#include "server/letters.h"

#include "common/game_day.h"
#include "common/game_util.h"
#include "common/kept_dates.h"
#include "common/mail_rules.h"
#include "common/tables/general_rows.h"
#include "common/tables/table_data_manager.h"
#include "server/key_maker.h"
#include "server/server_steps.h"

namespace {
constexpr int32_t DaysInBox = 7;
constexpr int32_t WelcomeText = 20220, MondayText = 20221;
constexpr int32_t WelcomePackage = 6004, MondayPackage = 6005;

std::string TitleOf(int32_t textID) {
    const auto* row = TableDataManager::GetData<DSStringtable>(textID);
    return row ? TitleOf(row->Text_) : "";
}

DateTime LastMonday(DateTime now) { return BeginningOfGameDay(now).AddDays(-(GameDayNumber(now) % 7)); }
}  // namespace

std::string TitleOf(const LocalizedText& text) {
    std::map<std::string, std::string> titles;
    for (int32_t i = 1; i < static_cast<int32_t>(Language::Count); ++i)
        titles[GameUtil::ToLower(TypeOf<Language>().EnumName(i))] = text.In(static_cast<Language>(i));
    return WriteJson(titles);
}

void SendLetter(Player& player, ServerParameter::Mail letter, DateTime now) {
    letter.id = KeyMaker::NewId();
    letter.receiver = player.id;
    letter.sent = now.ToText();
    if (letter.expire.empty()) letter.expire = now.AddDays(DaysInBox).ToText();
    player.letters.push_back(std::move(letter));
}

const std::vector<ServerParameter::Mail>& LettersFor(Call& call) {
    Player& player = call.player;
    std::erase_if(player.letters, [&](const ServerParameter::Mail& letter) {
        return DateTime::FromText(letter.expire).AddHours(HoursOfGrace) < call.now;
    });
    const DateTime monday = LastMonday(call.now);
    if (player.lastLetters == DateTime::Min())
        SendLetter(player, {.title = TitleOf(WelcomeText), .items = ContentsOf(WelcomePackage)}, call.now);
    else if (player.lastLetters < monday || LiesAhead(player.lastLetters, call.now))
        SendLetter(player, {.title = TitleOf(MondayText), .advertisement = true, .items = ContentsOf(MondayPackage)},
                   monday);
    player.lastLetters = call.now;
    return player.letters;
}
