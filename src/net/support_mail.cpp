#include "net/support_mail.h"

#include <sys/utsname.h>

#include "common/game_util.h"
#include "data/localization.h"
#include "data/signed_in.h"
#include "data/words.h"
#include "engine/links.h"
#include "net/service_settings.h"
#include "ui/ui_manager.h"
#include "ui/ui_message_popup.h"

namespace {
constexpr int32_t Address = 133;
}

bool HasSupport() { return Links::LeadsSomewhere(Text(Address)); }

void WriteToSupport() {
    constexpr int32_t SubjectText = 131, LetterText = 132;
    utsname device{};
    uname(&device);
    const std::string system = fmt::format("{} {}", device.sysname, device.release);
    const std::string language =
        TypeOf<SystemLanguage>().EnumName(static_cast<int64_t>(Localization::ConvertSystemLanguageType()));
    const std::string body = GameUtil::Format(Text(LetterText), UserData::UserID, device.machine, system,
                                              ServiceSettings::Version, language);
    Links::Open(fmt::format("mailto:{}?subject={}&body={}", Text(Address), GameUtil::EscapeURL(Text(SubjectText)),
                            GameUtil::EscapeURL(body)));
}

// It stays: there is no other way on from here.
void ShowAccountPopup(const std::string& message) {
    constexpr int32_t WriteToUsText = 119;
    UIManager::Instance().SetScreenUnlock();
    UIMessagePopup::Tell({.m_titleText = Text(Words::Notice),
                          .m_messageText = message,
                          .m_positiveBtnText = HasSupport() ? Text(WriteToUsText) : "",
                          .m_positive = [message] {
                              if (HasSupport()) WriteToSupport();
                              ShowAccountPopup(message);
                          }});
}
