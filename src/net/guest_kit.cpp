/*
 * Finds the guest whom this device remembers, or makes one, and answers the kit's requests with
 * it. SetUp and SignIn both go through Find, which takes the home folder, reads the copies and
 * then answers, begins anew or asks the player. The popups lead back to Find or on to BeginAnew,
 * so done is called only with a guest that was read from a copy or written to one. m_isRefused
 * sends even a readable guest to the question, until the player has chosen.
 */
#include "net/guest_kit.h"

#include <algorithm>
#include <array>

#include "common/wire/signing.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/encoding.h"
#include "engine/files.h"
#include "engine/json.h"
#include "engine/log.h"
#include "engine/random.h"
#include "net/restart_popup.h"
#include "net/support_mail.h"
#include "net/ui_guest_page.h"
#include "ui/ui_manager.h"
#include "ui/ui_message_popup.h"

namespace {
constexpr std::array Copies{"guest.json", "guest.copy.json"};
constexpr int32_t IsOpenElsewhere = 20049, WhichIslandText = 20051, NewIslandText = 20054;

using Guest = GuestKit::Guest;

// As it stands in a copy: one changed letter, and the check doesn't fit. It comes first, so that no gap in the text can
// make an older game's guest of it.
struct SavedGuest : Guest {
    std::string check;
    FIELDS(check, deviceID, playerID, token)
};

// The parameter is a Guest, so the check of a SavedGuest doesn't enter its own digest.
std::string CheckOf(const Guest& guest) { return Signing::Digest("", WriteJson(guest), {}); }

std::string RandomText() {
    // 24 bytes make exactly 32 letters of Base64, without padding.
    std::array<uint8_t, 24> bytes{};
    Random::FillSecure(bytes);
    return Encoding::ToBase64({reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

std::optional<Guest> Read(const char* copy) {
    auto bytes = Files::ReadPrivate(copy);
    SavedGuest guest;
    if (!bytes || !ReadJson(*bytes, guest) || guest.token.empty()) return std::nullopt;
    if (guest.check == CheckOf(guest)) return guest;
    // Older games wrote no check, but nothing else either.
    std::erase_if(*bytes, [](char letter) { return letter == ' ' || letter == '\n' || letter == '\r'; });
    // Apart from white space, the file must hold exactly what Guest writes: anything else in it,
    // such as a check that doesn't fit, makes it unreadable.
    return *bytes == WriteJson<Guest>(guest) ? std::optional<Guest>(guest) : std::nullopt;
}

// Brings both copies in line. Answers whether one of them holds the guest.
bool Remember(const Guest& guest) {
    const std::string text = WriteJson(SavedGuest{guest, CheckOf(guest)});
    const auto keepIn = [&](const char* copy) {
        if (Files::HasPrivate(copy)) {
            const auto bytes = Files::ReadPrivate(copy);
            if (!bytes) return false;  // it may be sound: it stays as it is
            if (*bytes == text) return true;
            // Another guest, or bytes that can't be read as one, are put aside before the write;
            // where that fails, the file stays and this copy doesn't count. Only a copy with the
            // same token is overwritten.
            const auto before = Read(copy);
            if (!(before && before->token == guest.token) && !Files::PutAside(copy)) return false;
        }
        return Files::WritePrivate(copy, text);
    };
    // count_if visits both copies, where any_of would stop at the first that holds and leave the
    // other as it was.
    return std::ranges::count_if(Copies, keepIn) > 0;
}
}  // namespace

void GuestKit::Find(const OnGuest& done) {
    if (!Files::TakeHome()) return AskAgain(IsOpenElsewhere, done);  // two games would overwrite each other's saves
    std::optional<Guest> guest;
    bool isNew = true;
    for (const char* copy : Copies) {
        if (!guest) guest = Read(copy);
        // New means that neither file is there; a file that can't be read leads to Ask instead of
        // a new guest.
        isNew &= !Files::HasPrivate(copy);
    }
    if (isNew) return BeginAnew(done);
    if (!guest || m_isRefused) return Ask(done);
    Remember(*guest);
    done(*guest);
}

void GuestKit::Ask(const OnGuest& done) {
    Log::Warning("The guest of this device {}", m_isRefused ? "is somebody else for the game server" : "can't be read");
    UISystemMessagePopup::Ask({.m_titleText = Text(Words::SomethingWentWrong),
                               .m_messageText = Text(WhichIslandText),
                               .m_positiveBtnText = Text(NewIslandText),
                               .m_negativeBtnText = Text(Words::TryAgain),
                               .m_positive =
                                   [this, done] {
                                       const auto isGone = [](const char* copy) {
                                           return !Files::HasPrivate(copy) || Files::PutAside(copy);
                                       };
                                       m_isRefused = false;
                                       // A copy left in place could be read again by the next
                                       // Find, so both must be gone before a new guest is made.
                                       if (std::ranges::count_if(Copies, isGone) == std::ssize(Copies))
                                           return BeginAnew(done);
                                       AskAgain(Words::NothingIsKept, done);
                                   },
                               .m_negative =
                                   [this, done] {
                                       m_isRefused = false;
                                       Find(done);
                                   },
                               .m_noLeads = true});
}

void GuestKit::BeginAnew(const OnGuest& done) {
    const Guest guest{RandomText(), 1 + static_cast<int64_t>(Random::Secure()), RandomText()};
    // A token that no copy holds would be lost with the process, and the island with it, so done
    // waits for a copy.
    if (Remember(guest)) return done(guest);
    AskAgain(Words::NothingIsKept, done);
}

void GuestKit::AskAgain(int32_t reasonTextID, const OnGuest& done) {
    ShowRetryPopup(reasonTextID, [this, done] { Find(done); });
}

void GuestKit::SetUp(const Configuration&, OnSetUp done) {
    Find([done = std::move(done)](const Guest& guest) { done(Success, guest.deviceID); });
}

void GuestKit::SignIn(OnSignIn done) {
    Find([done = std::move(done)](const Guest& guest) {
        done(Success, PlayerInfo{.playerID = guest.playerID, .playerToken = guest.token});
    });
}

// There is nothing to promote, and an inquiry is a letter.
void GuestKit::ShowPage(Page page, OnPage report) {
    if (page == Page::Inquiry) WriteToSupport();
    // An inquiry reports at once, after the mail; Notice and Community report when their page is
    // closed.
    if (page != Page::Notice && page != Page::Community) return report({});
    UIManager::Instance().ShowUI<UIGuestPage>(
        {.m_page = page, .m_closed = [report = std::move(report)] { report({}); }});
}
