/*
 * Holds the mail that the player can open: daily presents built from the tables, and letters from
 * the server. Load, or Init for the presents alone, refills Data; GetMails then swaps presents of
 * another day for the current ones and picks what can be shown. Whether a present was taken is
 * read from RewardedMails, whereas a letter counts as taken once Data lacks it. Announce queues
 * messages for the presents and runs again from their callback.
 */
#include "player/mail_box.h"

#include <set>

#include "common/game_util.h"
#include "common/tables/event_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/changes.h"
#include "data/localization.h"
#include "data/signed_in.h"
#include "engine/json.h"
#include "net/server_sync_time.h"
#include "player/daily_reset.h"
#include "ui/game_notification_manager.h"

MailBox::Mails MailBox::Data = OfPlayer(Data);
OrderedMap<int32_t, DateTime> MailBox::RewardedMails = OfPlayer(RewardedMails);

bool MailBox::MailData::Has() const { return CanBeTaken() && Now() <= m_expire; }

bool MailBox::MailData::CanBeTaken() const { return m_sent <= Now() && !IsOver() && !IsTaken(); }

bool MailBox::MailData::IsOver() const { return m_expire.AddHours(HoursOfGrace) < Now(); }

// Compares only the year, so any moment within the last year that DateTime knows counts as without
// end.
bool MailBox::MailData::WaitsForGood() const { return m_expire.Year() == DateTime::Max().Year(); }

bool MailBox::MailData::IsSame(const MailData& other) const {
    // m_sent has to match too, since a daily present keeps its id from day to day.
    return m_type == other.m_type && Id() == other.Id() && m_sent == other.m_sent;
}

MailBox::ClientMail::ClientMail(int32_t id) : MailData(Type::Client), m_id(id) {
    const DSMail* mail = TableDataManager::GetData<DSMail>(id);
    if (!mail) return;
    m_sent = OpeningOf(*mail, Now());
    m_expire = m_sent.AddHours(mail->ValidHour);
    m_advertisement = mail->Advertisement == 1;
    for (const DSPackage_Setting& item : RowsOf<DSPackage_Setting>(mail->PackageID))
        m_items.push_back({item.ItemID, item.Count});
}

std::string MailBox::ClientMail::GetText(Language language) const {
    return Localization::GetText<DSMail>(language, m_id, "Title_");
}

bool MailBox::ClientMail::IsTaken() const {
    const DateTime* rewarded = RewardedMails.Find(m_id);
    // An entry from an earlier game day doesn't count, so the next day's present is open although
    // its id is in the map.
    return rewarded && !IsAnotherGameDay(*rewarded, m_sent);
}

MailBox::ServerMail::ServerMail(const ServerParameter::Mail& mail)
    : MailData(Type::Server), m_id(mail.id), m_title(mail.title) {
    m_sent = DateTime::FromText(mail.sent);
    m_expire = DateTime::FromText(mail.expire);
    m_advertisement = mail.advertisement;
    m_items = mail.items;
}

// The server sends it no more.
bool MailBox::ServerMail::IsTaken() const { return !MailBox::GetMail(m_id); }

std::string MailBox::ServerMail::GetText(Language language) const {
    std::map<std::string, std::string> titles;
    if (!ReadJson(m_title, titles) || titles.empty()) return m_title;
    const std::string name = GameUtil::ToLower(TypeOf<Language>().EnumName(static_cast<int64_t>(language)));
    for (const std::string& key : {name, std::string("eng")})
        if (const auto title = titles.find(key); title != titles.end()) return title->second;
    // The one that the letter names first.
    const auto place = [this](const auto& title) { return m_title.find('"' + title.first + '"'); };
    // The map is sorted by key, which loses the order of the letter; the place of the quoted key
    // in the text brings it back.
    return std::ranges::min_element(titles, {}, place)->second;
}

void MailBox::Init() {
    Data.clear();
    for (const DSMail& mail : TableDataManager::TableOf<DSMail>())
        Data.push_back(std::make_shared<ClientMail>(mail.Key()));
}

void MailBox::Load(const std::vector<ServerParameter::Mail>& letters) {
    Init();
    for (const ServerParameter::Mail& letter : letters) Data.push_back(std::make_shared<ServerMail>(letter));
}

int32_t MailBox::SecondsUntil(const DSMail& present) {
    constexpr int32_t Day = DateTime::SecondsPerDay;
    // The time since the last reset, as a negative number, plus the hour of the present. With 10
    // hours to the reset and a StartHour of 12: 36000 + 43200 - 86400 = -7200, so today's came two
    // hours ago and the next is 79200 seconds away.
    const int32_t today = UserData::DailyContentsResetTotalSeconds() + present.StartHour * 3600 - Day;
    return today < 0 ? today + Day : today;
}

void MailBox::Announce() {
    struct Announcement : BasicNotificationArgument {
        Announcement(int32_t present, std::string text)
            : BasicNotificationArgument(std::move(text)), m_present(present) {}
        int32_t m_present;
    };
    GameNotificationManager& messages = GameNotificationManager::Instance();
    const DateTime now = Now();
    std::set<int32_t> unread;
    messages.Remove([&](const NotificationArgument& each) {
        const auto* message = dynamic_cast<const Announcement*>(&each);
        if (!message) return false;
        // A message that is due while its present still waits to be taken stays in the queue; the
        // others go, to be planned anew below.
        const bool isUnread = each.m_ticks <= now.Ticks() && each.m_isTrue();
        if (isUnread) unread.insert(message->m_present);
        return !isUnread;
    });
    for (const DSMail& present : TableDataManager::TableOf<DSMail>()) {
        const auto* words = TableDataManager::GetData<DSMail_Notification>(present.Key());
        if (!words || unread.contains(present.Key())) continue;
        const auto message = std::make_shared<Announcement>(present.Key(), Localization::GetText(words->Desc_));
        message->m_ticks = now.AddSeconds(SecondsUntil(present)).Ticks();
        // Builds the present afresh when asked, so the answer fits the day on which the message
        // comes due.
        message->m_isTrue = [id = present.Key()] { return ClientMail(id).Has(); };
        message->m_resultCallback = [] {
            Changes::Note(Change::Mail);
            Announce();  // the next day's, for a game that stays open
        };
        messages.AddLast(message);
    }
}

MailBox::Mails MailBox::GetMails(const Mails& read) {
    for (auto& mail : Data) {  // another day's present makes room for today's
        if (mail->m_type != MailData::Type::Client) continue;
        const int32_t id = mail->GetMail<ClientMail>().m_id;
        // Only the pointer in Data is swapped, so whoever is reading the old present keeps it.
        if (mail->m_sent != OpeningOf(*TableDataManager::GetData<DSMail>(id), Now()))
            mail = std::make_shared<ClientMail>(id);
    }
    Mails mails;
    std::ranges::copy_if(Data, std::back_inserter(mails), [](const auto& mail) { return mail->Has(); });
    // Adds what has ended but is still within HoursOfGrace. Passing over what still has time keeps
    // a letter that is also in Data from being listed twice.
    std::ranges::copy_if(read, std::back_inserter(mails),
                         [](const auto& mail) { return mail->CanBeTaken() && !mail->Has(); });
    std::ranges::sort(mails, std::greater(), [](const auto& mail) { return mail->m_sent; });
    return mails;
}

namespace {
template<class Mail, class Id> std::shared_ptr<const Mail> FindMail(const Id& id) {
    // The cast picks the kind of mail before ids are compared; nullptr means that none matches.
    for (const auto& each : MailBox::Data)
        if (auto mail = std::dynamic_pointer_cast<const Mail>(each); mail && mail->m_id == id) return mail;
    return nullptr;
}
}  // namespace

std::shared_ptr<const MailBox::ServerMail> MailBox::GetMail(const std::string& id) { return FindMail<ServerMail>(id); }
std::shared_ptr<const MailBox::ClientMail> MailBox::GetMail(int32_t id) { return FindMail<ClientMail>(id); }
