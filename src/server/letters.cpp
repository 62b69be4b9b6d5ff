/*
 * Puts the server's own letters into a player's box and answers what the box holds at a given
 * moment. LettersFor first thins out the letters that are over, then sends the one that is due,
 * and last copies those still running into the reply. Which one is due follows from the player's
 * lastLetters, so that date moves only after the choice is made.
 */
#include "server/letters.h"

#include <algorithm>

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
constexpr std::ptrdiff_t MostPast = 10;  // that are over, and may not be by another clock
constexpr int32_t WelcomeText = 20220, MondayText = 20221;
constexpr int32_t WelcomePackage = 6004, MondayPackage = 6005;

// Day numbers divisible by seven count as Mondays: on day 17 this goes back 17 % 7 = 3 days, to
// the beginning of day 14.
DateTime LastMonday(DateTime now) { return BeginningOfGameDay(now).AddDays(-(GameDayNumber(now) % 7)); }

bool IsOver(const ServerParameter::Mail& letter, DateTime now) {
    return DateTime::FromText(letter.expire).AddHours(HoursOfGrace).AddMinutes(FilmMinutes) < now;
}
}  // namespace

std::string TitleOf(const LocalizedText& text) {
    std::map<std::string, std::string> titles;
    for (int32_t i = 1; i < static_cast<int32_t>(Language::Count); ++i)
        titles[GameUtil::ToLower(TypeOf<Language>().EnumName(i))] = text.In(static_cast<Language>(i));
    return WriteJson(titles);
}

std::string TitleOf(int32_t textID) {
    const auto* row = TableDataManager::GetData<DSStringtable>(textID);
    return row ? TitleOf(row->Text_) : "";
}

void SendLetter(Player& player, ServerParameter::Mail letter, DateTime now) {
    letter.id = KeyMaker::NewId();
    letter.receiver = player.id;
    letter.sent = now.ToText();
    // Counts from the moment passed in: a Monday letter that is first sent on Friday still ends
    // the next Monday.
    if (letter.expire.empty()) letter.expire = now.AddDays(DaysInBox).ToText();
    player.letters.push_back(std::move(letter));
}

void Redate(ServerParameter::Mail& letter, DateTime sent) {
    // Must be read before sent is overwritten, and is negative for an earlier date. Sent on day 10
    // until day 17 and moved to day 8, a letter ends on day 15.
    const double later = sent.SecondsSince(DateTime::FromText(letter.sent));
    const DateTime end = DateTime::FromText(letter.expire);
    // An end at Max stays as it is, however the letter is moved.
    if (end != DateTime::Max()) letter.expire = end.AddSeconds(later).ToText();
    letter.sent = sent.ToText();
}

std::vector<ServerParameter::Mail> LettersFor(Call& call) {
    Player& player = call.player;
    const auto isOver = [&](const ServerParameter::Mail& letter) { return IsOver(letter, call.now); };
    auto past = std::ranges::count_if(player.letters, isOver);
    // Only letters that are over count down. With 12 of them, 12 and 11 exceed MostPast, so two go
    // and ten stay.
    std::erase_if(player.letters, [&](const auto& letter) { return isOver(letter) && past-- > MostPast; });
    const DateTime monday = LastMonday(call.now);
    const bool wasAhead = LiesAhead(player.lastLetters, call.now);
    // A first call sends the welcome alone: lastLetters then becomes now, which is no longer
    // before this Monday.
    if (player.lastLetters == DateTime::Min())
        SendLetter(player, {.title = TitleOf(WelcomeText), .items = ContentsOf(WelcomePackage)}, call.now);
    else if (player.lastLetters < monday || wasAhead)
        SendLetter(player, {.title = TitleOf(MondayText), .advertisement = true, .items = ContentsOf(MondayPackage)},
                   monday);
    player.lastLetters = wasAhead ? call.now : std::max(player.lastLetters, call.now);
    std::vector<ServerParameter::Mail> letters;
    // Redating works on copies, so the letters in the box keep their own dates.
    std::ranges::remove_copy_if(player.letters, std::back_inserter(letters), isOver);
    for (ServerParameter::Mail& letter : letters)  // those that came while the clock was ahead have come just now
        if (DateTime::FromText(letter.sent) > call.now) Redate(letter, call.now);
    return letters;
}
