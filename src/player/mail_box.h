#pragma once

#include <memory>
#include <string>
#include <vector>

#include "common/date_time.h"
#include "common/mail_rules.h"
#include "common/ordered_map.h"
#include "common/tables/localized_text.h"
#include "common/wire/server_parameter.h"

struct DSMail;

// The player's mail: daily presents of the game itself, and letters from the server.
class MailBox {
public:
    struct MailData {
        enum class Type : int32_t { Server, Client };

        explicit MailData(Type type) : m_type(type) {}
        virtual ~MailData() = default;
        virtual std::string GetText(Language language) const = 0;  // its title
        virtual std::string Id() const = 0;                        // among those of its type
        virtual bool IsTaken() const = 0;
        bool Has() const;           // whether it lies in the box now
        bool CanBeTaken() const;    // also by whoever was reading it at its end
        bool IsOver() const;        // and not even by them any more
        bool WaitsForGood() const;  // until somebody takes it
        // The box is filled anew all the time, so the same letter is another object by then.
        bool IsSame(const MailData& other) const;
        template<class T> const T& GetMail() const { return dynamic_cast<const T&>(*this); }

        Type m_type;
        DateTime m_sent, m_expire;
        bool m_advertisement = false;  // its reward may be multiplied
        std::vector<ServerParameter::Item> m_items;
    };

    // A present that comes every day at its hour.
    struct ClientMail : MailData {
        explicit ClientMail(int32_t id);
        std::string GetText(Language language) const override;
        std::string Id() const override { return std::to_string(m_id); }
        bool IsTaken() const override;

        int32_t m_id;
    };

    struct ServerMail : MailData {
        explicit ServerMail(const ServerParameter::Mail& mail);
        std::string GetText(Language language) const override;
        std::string Id() const override { return m_id; }
        bool IsTaken() const override;

        std::string m_id;
        std::string m_title;  // a JSON object of language and title, or just a title
    };

    using Mails = std::vector<std::shared_ptr<const MailData>>;
    static Mails Data;
    static OrderedMap<int32_t, DateTime> RewardedMails;  // daily present -> when the last one taken had come

    // The daily presents alone, and with the letters that the server has sent.
    static void Init();
    static void Load(const std::vector<ServerParameter::Mail>& letters);

    // How long it is until a daily present comes next.
    static int32_t SecondsUntil(const DSMail& present);
    // Has a message wait for each of them, in place of those that were waiting.
    static void Announce();

    static bool IsNew() { return !GetMails().empty(); }
    // What lies in the box now, the newest first, and of the letters that somebody is reading those that have just
    // ended.
    static Mails GetMails(const Mails& read = {});
    static std::shared_ptr<const ServerMail> GetMail(const std::string& id);
    static std::shared_ptr<const ClientMail> GetMail(int32_t id);
};
