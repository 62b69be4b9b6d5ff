/*
 * Lets the player set picture quality, sound, push messages and language, link a guest account,
 * reach support or delete the account. OnCreate wires the buttons once; OnShow reads the current
 * values from their owners and sends them through the same setters that taps reach. This works
 * because each setter draws its buttons first and then writes only where the stored value differs.
 * Changing the language ends in a restart of the scene, and so does signing out when the account
 * to link belongs to another player.
 */
#include "hud/ui_option.h"

#include "common/game_util.h"
#include "common/tables/general_rows.h"
#include "core/application_mode.h"
#include "core/scene_controller.h"
#include "core/sound_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/interface/clipboard.h"
#include "engine/links.h"
#include "engine/log.h"
#include "engine/picture/picture.h"
#include "hud/ui_languege_slot.h"
#include "hud/whale_name.h"
#include "net/app_settings.h"
#include "net/service_settings.h"
#include "net/support_mail.h"
#include "player/account_requests.h"
#include "player/local_notification_manager.h"
#include "ui/game_notification_manager.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"
#include "ui/ui_message_popup.h"

REGISTER_SCREEN(UIOption);

namespace {
constexpr int32_t NotLinkedText = 87, DeleteAccountText = 117, LanguageText = 122, SwitchText = 123, SureText = 125,
                  PrivacyAddress = 127, TermsAddress = 128, OthersAccountText = 136, RulesAddress = 139,
                  CopiedText = 20009;
// The position is the quality level itself: it is passed to AppSettings and compared with
// Picture::ItsQuality, so the order matters.
constexpr const char* QualityButtons[] = {"LOW_ON", "MIDDLE_ON", "HIGH_ON"};

// The numbers are ids of texts; the address to open is what Text returns for them.
constexpr std::pair<const char*, int32_t> Pages[] = {
    {"Btn_PP", PrivacyAddress}, {"Btn_PC", TermsAddress}, {"Btn_OP", RulesAddress}};

const auto& Languages() { return TableDataManager::TableOf<DSLanguege>(); }

// An empty one would leave a gap.
void ShowUnlessEmpty(SceneObject* row) {
    // Asks for each child's own flag. Judged by what is visible, the children of a hidden row
    // would all count as hidden, and the row could not come back.
    row->SetActive(std::ranges::any_of(row->Children(), &SceneObject::IsActiveSelf));
}
}  // namespace

void UIOption::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIOption::Hide>("Btn_Close");
    AddClickListener<&UIOption::OnCopyID>("Btn_UIDCopy");
    AddClickListener<&UIOption::OnInquiry>("Btn_CS");
    AddClickListener<&UIOption::OnOpenLanguages>("Btn_Languege");
    AddClickListener<&UIOption::OnCloseLanguages>("TouchableLanguege");
    AddClickListener<&UIOption::OnLeave>("Btn_Leave");
    for (const auto& [button, address] : Pages)
        AddClickListener(button, "OpenPage", [address] { Links::Open(Text(address)); });

    for (int32_t level = 0; level < std::ssize(QualityButtons); ++level)
        AddClickListener(QualityButtons[level], "SetQuality", [this, level] { SetQuality(level); });
    // PUSH leads to OnPush and not to SetPush, because a tap may send a notification while merely
    // opening the screen must not.
    static constexpr std::pair<const char*, void (UIOption::*)(bool off)> Switches[] = {
        {"BGM", &UIOption::SetMusic}, {"SFX", &UIOption::SetEffects}, {"PUSH", &UIOption::OnPush}};
    // Makes six listeners, from BGM_OFF to PUSH_ON. The suffix is the state the player wants:
    // SFX_OFF calls SetEffects(true).
    for (const auto& [name, set] : Switches)
        for (const bool off : {true, false})
            AddClickListener(std::string(name) + (off ? "_OFF" : "_ON"), "Set",
                             [this, set, off] { (this->*set)(off); });

    AddClickListener("GoogleAccount_Off", "Link", [this] { Link(PlatformKit::Provider::Google, Platform::GPGS); });
    AddClickListener("GameCenterAccount_Off", "Link",
                     [this] { Link(PlatformKit::Provider::Apple, Platform::GAMECENTER); });
}

void UIOption::OnShow() {
    UIBase::OnShow();
    ShowAccount();
    ShowPages();
    SetText("UIDText", std::to_string(UserAuthorization::KitPlayerID));
    SetText("NickNameText", WhaleName());
    SetText("VersionText", GameUtil::Format("{0}\nbuild.{1}",
                                            TypeOf<ApplicationMode::Service>().EnumName(
                                                static_cast<int64_t>(ApplicationMode::ServiceMode)),
                                            ServiceSettings::Version));

    // With a single language there is nothing to choose.
    GetButton("Btn_Languege")->SetInteractable(Languages().size() > 1);
    const std::string current =
        TypeOf<SystemLanguage>().EnumName(static_cast<int64_t>(Localization::ConvertSystemLanguageType()));
    // The rows are found by the name of the enum value; a language without a row shows that name
    // instead.
    const DSLanguege* row = Languages().Find(current);
    SetText("CurrentLanguege", row ? row->Display : current);
    // The list may have been open when the screen was last closed.
    OnCloseLanguages();

    const SoundManager& sound = SoundManager::Instance();
    // The level passed is the current one, so this only draws the buttons.
    SetQuality(static_cast<int32_t>(Picture::ItsQuality()));
    SetMusic(sound.MuteBGM());
    SetEffects(sound.MuteSFX());
    // The setting says whether messages are wanted, the switch whether they are off, hence the
    // negation.
    SetPush(!UserAuthorization::WantsPush());
}

// Only those that somebody has given an address.
void UIOption::ShowPages() {
    SceneObject* page = GetButton("Btn_CS")->Owner();
    page->SetActive(HasSupport());
    for (const auto& [button, address] : Pages) {
        // The rules page is shown for Korean only; the other two need nothing but an address that
        // leads somewhere.
        const bool isForAll = address != RulesAddress || Localization::LanguageType() == Language::KOR;
        GetButton(button)->Owner()->SetActive(isForAll && Links::LeadsSomewhere(Text(address)));
    }
    // Counts the active children, so it has to follow the lines that switch the buttons on and
    // off.
    ShowUnlessEmpty(page->Parent());
}

void UIOption::ShowAccount() {
    static constexpr std::pair<const char*, Platform> Images[] = {{"GoogleAccount_On", Platform::GPGS},
                                                                  {"GameCenterAccount_On", Platform::GAMECENTER},
                                                                  {"AppleAccount_On", Platform::APPLE}};
    const Platform current = UserAuthorization::CurrentPlatform();
    SetActive("GameCenterAccount_Off", false);  // is for devices of another kind
    // Linking is offered to guests only, and only where the platform kit can link this provider.
    SetActive("GoogleAccount_Off",
              current == Platform::GUEST && PlatformKit::Instance().CanLink(PlatformKit::Provider::Google));
    // At most one image lights up; for a guest none does.
    for (const auto& [image, platform] : Images) SetActive(image, platform == current);
    ShowUnlessEmpty(GetButton("GoogleAccount_Off")->Owner()->Parent());
}

// What is on can't be tapped: that is how it looks pressed in.
void UIOption::ShowSwitch(const std::string& name, bool off) {
    GetButton(name + "_OFF")->SetInteractable(!off);
    GetButton(name + "_ON")->SetInteractable(off);
}

void UIOption::SetQuality(int32_t level) {
    for (int32_t each = 0; each < std::ssize(QualityButtons); ++each)
        GetButton(QualityButtons[each])->SetInteractable(each != level);
    // Stops here when the level is already in use, as it is when OnShow calls.
    if (level == static_cast<int32_t>(Picture::ItsQuality())) return;
    AppSettings::SetQualityLevel(level);
    AppSettings::Instance().Refresh();
}

// One switch for the main theme and all other music.
void UIOption::SetMusic(bool off) {
    ShowSwitch("BGM", off);
    SoundManager& sound = SoundManager::Instance();
    // The two mutes are stored apart and may differ, so each is compared by itself. As OnShow
    // passes the state of BGM, opening the screen also brings MAIN in line with it.
    if (sound.MuteBGM() != off) sound.SetMuteBGM(off);
    if (sound.MuteMAIN() != off) sound.SetMuteMAIN(off);
}

void UIOption::SetEffects(bool off) {
    ShowSwitch("SFX", off);
    SoundManager& sound = SoundManager::Instance();
    if (sound.MuteSFX() != off) sound.SetMuteSFX(off);
}

void UIOption::SetPush(bool off) {
    ShowSwitch("PUSH", off);
    // The two mean opposite things, so being equal is what calls for a change: wanted and off are
    // both true when the player has just switched messages off, and false is stored.
    if (UserAuthorization::WantsPush() == off) UserAuthorization::SetWantsPush(!off);
}

// The first one comes at once: where the device can't show any, the player hears of it now.
void UIOption::OnPush(bool off) {
    constexpr int32_t HereText = 20089;
    SetPush(off);
    if (!off)
        LocalNotificationManager::SetLocalNotification({.title = ApplicationMode::ProductName, .text = Text(HereText)});
}

void UIOption::OnCopyID() {
    Clipboard::Instance().Copy(std::to_string(UserAuthorization::KitPlayerID));
    GameNotificationManager::Toast(Text(CopiedText));
}

void UIOption::OnInquiry() {
    // The callback captures nothing of the screen, so it may come after the screen has closed.
    PlatformKit::Instance().ShowPage(PlatformKit::Page::Inquiry, [](const PlatformKit::PageEvent& event) {
        if (event.result != PlatformKit::Success) Log::Error("inquiry: {} {}", event.result, event.message);
    });
}

void UIOption::OnOpenLanguages() {
    m_languages->SetActive(true);
    // Slots are filled on request, one for each index the list asks for, rather than all in
    // advance.
    m_loopListView->Begin(static_cast<int>(Languages().size()), [this](int index) {
        auto* slot = m_loopListView->NewItem<UILanguegeSlot>("UILanguegeSlot");
        // AskForLanguage is static, so the slot needs no reference to this screen.
        slot->Set(Languages()[static_cast<size_t>(index)], &UIOption::AskForLanguage);
        return slot->Owner();
    });
}

void UIOption::AskForLanguage(const std::string& display, SystemLanguage language) {
    UIMessagePopup::Ask(
        {.m_titleText = Text(LanguageText),
         .m_messageText = GameUtil::Format(Text(SwitchText), display),
         .m_positive = [language] {
             // Has to come first: the language given to the platform kit below is derived from it.
             // The restart comes last, once both have changed.
             Localization::SetLanguage(language);
             using Type = GameNotificationManager::NotificationType;  // toasts that wait speak the old one
             // Only the two kinds of toast are removed; other notifications stay in the queue.
             GameNotificationManager::Instance().Remove([](const auto& message) {
                 return message.m_notificationType == Type::Basic || message.m_notificationType == Type::Dimmed;
             });
             PlatformKit::Instance().SetLanguage(std::string(Localization::KITLanguageType()));
             SceneController::Restart();
         }});
}

void UIOption::Link(PlatformKit::Provider provider, Platform platform) {
    // A tap may still arrive from a button drawn before the account was linked.
    if (UserAuthorization::CurrentPlatform() != Platform::GUEST) return;
    UIManager::Instance().SetScreenLock();
    PlatformKit::Instance().Link(provider, [self = Ref(this), platform](int32_t result) {
        // Stands before the result is looked at, so that the screen is freed after a failure too.
        UIManager::Instance().SetScreenUnlock();
        if (result == PlatformKit::Success) {
            // The new platform is kept even if the screen has closed meanwhile; only the redraw
            // depends on it.
            UserAuthorization::SetCurrentPlatform(platform);
            if (self) self->ShowAccount();
        } else if (result == PlatformKit::ConflictingPlayer) {
            // The player decides: agreeing signs out and restarts the scene, while refusing leaves
            // the guest account in use.
            UIMessagePopup::Ask(
                {.m_titleText = Text(Words::Notice), .m_messageText = Text(OthersAccountText), .m_positive = [] {
                     UserAuthorization::Instance().SignOut(&SceneController::Restart);
                 }});
        } else {
            UIMessagePopup::Tell({.m_titleText = Text(Words::Notice), .m_messageText = Text(NotLinkedText)});
        }
    });
}

void UIOption::OnLeave() {
    // The request to delete is made only in m_positive, so closing the question changes nothing.
    UIMessagePopup::Ask({.m_titleText = Text(DeleteAccountText),
                         .m_messageText = Text(SureText),
                         .m_positive = [] { WebRequestAPI::DeleteUserAccount(); },
                         .m_noLeads = true});
}
