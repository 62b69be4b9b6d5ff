#include "net/support_mail.h"

#include <sys/utsname.h>

#include "common/game_util.h"
#include "data/localization.h"
#include "data/signed_in.h"
#include "engine/links.h"
#include "net/service_settings.h"
#include "ui/ui_manager.h"
#include "ui/ui_message_popup.h"

void WriteToSupport() {
    utsname device{};
    uname(&device);
    const std::string system = fmt::format("{} {}", device.sysname, device.release);
    const std::string language =
        TypeOf<SystemLanguage>().EnumName(static_cast<int64_t>(Localization::ConvertSystemLanguageType()));
    const std::string body =
        GameUtil::Format(Text(132), SignedIn::UserID, device.machine, system, ServiceSettings::Version, language);
    Links::Open(fmt::format("mailto:{}?subject={}&body={}", Text(133), GameUtil::EscapeURL(Text(131)),
                            GameUtil::EscapeURL(body)));
}

// It stays: there is no other way on from here.
void ShowAccountPopup(const std::string& message) {
    UIManager::Instance().SetScreenUnlock();
    UIMessagePopup::Tell(
        {.m_titleText = Text(19), .m_messageText = message, .m_positiveBtnText = Text(119), .m_positive = [message] {
             WriteToSupport();
             ShowAccountPopup(message);
         }});
}
