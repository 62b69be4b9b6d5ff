/*
 * Boils the player down to a map from the name of a thing to a text of its amounts, once from the
 * running game and once from the account the server answers with, and compares the two.
 * CompareBooks waits for open requests, notes the game, sends it to the server, asks for the
 * account and notes that. OfGame and OfServer have to name things alike and give the same facts in
 * the same order, since only texts are compared.
 */
#include "plays/books.h"

#include <map>
#include <memory>

#include <fmt/format.h>

#include "common/account/guide_field.h"
#include "common/wire/account_operations.h"
#include "common/wire/facility_operations.h"
#include "data/localization.h"
#include "engine/play/pace.h"
#include "net/web_request_manager.h"
#include "player/achievements_container.h"
#include "player/aquarium_container.h"
#include "player/character_container.h"
#include "player/child_container.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/nest_reward_container.h"
#include "player/new_request.h"
#include "player/npc_container.h"
#include "player/purchase_record.h"
#include "player/quest_container.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "player/user_population.h"
#include "player/whale_status_contanier.h"

namespace {
using Books = std::map<std::string, std::string>;  // what there is, and how much of it

// Joins the facts with commas: kind "facility", id 3 and the facts 2, 1 and 0 become the entry
// "facility 3" with the text "2, 1, 0". Without facts the text is empty, and only the presence of
// the entry counts. A second note of the same kind and id replaces the first.
template<class Id, class... Facts> void Note(Books& books, const char* kind, const Id& id, const Facts&... facts) {
    std::string text;
    ((text += (text.empty() ? "" : ", ") + fmt::format("{}", facts)), ...);
    books[fmt::format("{} {}", kind, id)] = text;
}
// The guide to the whale's name goes on for the device until the whale was dressed.
int32_t Guides(int32_t field) { return field & ~static_cast<int32_t>(GuideField::NickName); }

// Items of which there are none are left out, so an item listed with a count of 0 on one side
// equals one that the other side doesn't list.
void NoteItem(Books& books, int32_t id, const BigInt& count) {
    if (count > 0) Note(books, "item", id, count.ToString());
}

// Who wasn't given a name has that of their kind.
std::string NameOf(const std::string& nickName, int32_t kind) {
    const auto* row = TableDataManager::GetData<DSCharacter>(kind);
    return nickName.empty() && row ? Localization::GetText(row->Title_) : nickName;
}

Books OfGame() {
    Books books;
    Note(books, "the", "whale", UserData::Level, UserData::NickName);
    Note(books, "the", "room for residents", UserData::UserPopulation->m_unlockStack);
    Note(books, "the", "guides", Guides(UserData::CompletedGuideField));
    for (const ItemData& item : UserData::UserInventory->GetAll()) {
        // What residents wear is added to the stock: 2 in stock and 1 worn are noted as 3, to be
        // compared with the server's single count.
        const bool isWorn = TableDataManager::HasData<DSCharacter_Prop>(item.Key);  // and in no stock then
        NoteItem(books, item.Key, item.Count + (isWorn ? UserData::UserCharacter->GetHoldItemCount(item.Key) : 0));
    }
    for (const FacilitiesData& each : UserData::UserFacilities->GetAll())
        Note(books, "facility", each.Key, each.Level, each.Grade, each.Worker ? each.Worker->Level : 0);
    for (const CharacterData& each : UserData::UserCharacter->GetAll())
        Note(books, "resident", each.Key, each.m_nickName);
    for (const ChildData& each : UserData::UserChildren->GetAll())
        if (!each.m_dummy) Note(books, "child", each.Key, each.m_nickName);
    for (const NpcData& each : UserData::UserNpc->GetAll()) Note(books, "helper", each.Key, each.m_level, each.m_count);
    // A completed quest has the count 0 on both sides, so that progress left over on one of them
    // is no difference.
    for (const QuestData& each : UserData::UserQuest->GetAll())
        Note(books, "quest", each.Key, each.m_completed, each.m_completed ? 0 : each.Count);
    for (const AchievementsData& each : UserData::UserAchievements->GetAll())
        Note(books, "achievement", each.Key, each.m_level, each.m_count);
    for (const WhaleStatusData& each : UserData::UserWhaleStatus->GetAll()) Note(books, "skill", each.Key, each.Level);
    for (const AquariumData& each : UserData::UserAquarium->GetAll()) Note(books, "bowl", each.Key, each.Level);
    for (const NestRewardData& each : UserData::UserNestReward->GetAll()) Note(books, "emptied nest", each.Key);
    for (const int32_t id : UserData::UserRewardedAffection) Note(books, "present of the album", id);
    for (const auto& [id, record] : PurchaseRecord::Data) Note(books, "product", id, record.Count);
    return books;
}

// Residents and children go by their uid, while characterID only serves to find the name of those
// without one. The counts of items come as text and are read into a BigInt first, so that both
// sides are written by the same ToString.
Books OfServer(const WebResponse::UserAccount& account) {
    Books books;
    Note(books, "the", "whale", account.level, account.nickName);
    Note(books, "the", "room for residents", account.populationUnlockStack);
    Note(books, "the", "guides", Guides(account.completedGuideField));
    for (const auto& each : account.userInventory) NoteItem(books, each.itemID, BigInt::FromText(each.count));
    for (const auto& each : account.userFacilities)
        Note(books, "facility", each.facilitiesID, each.facilitiesLevel, each.facilitiesGrade, each.workerLevel);
    for (const auto& each : account.userCharacter)
        Note(books, "resident", each.uid, NameOf(each.nickName, each.characterID));
    for (const auto& each : account.userChildren)
        Note(books, "child", each.uid, NameOf(each.nickName, each.characterID));
    for (const auto& each : account.userNpc) Note(books, "helper", each.npcID, each.level, each.count);
    for (const auto& each : account.userQuest)
        Note(books, "quest", each.questID, each.completed, each.completed ? 0 : each.count);
    for (const auto& each : account.userAchievements)
        Note(books, "achievement", each.achievementsID, each.level, each.count);
    for (const auto& each : account.userWhaleStatus) Note(books, "skill", each.whaleStatusID, each.level);
    for (const auto& each : account.userAquarium) Note(books, "bowl", each.aquariumID, each.level);
    for (const auto& each : account.userRewardedNests) Note(books, "emptied nest", each.nestID);
    for (const int32_t id : account.userRewardedAffection) Note(books, "present of the album", id);
    for (const auto& each : account.userPurchaseRecord) Note(books, "product", each.productId, each.count);
    return books;
}

// The first pass finds what differs or is missing on the server, the second only what the game
// lacks, so nothing is named twice. The quotes tell an entry without facts from no entry at all:
// an emptied nest is "" where it was noted, and none where it wasn't.
std::string Differences(const Books& game, const Books& server) {
    std::string text;
    const auto lookUp = [](const Books& books, const std::string& what) {
        const auto found = books.find(what);
        return found == books.end() ? "none" : '"' + found->second + '"';
    };
    const auto add = [&](const std::string& what) {
        text += fmt::format("\n    {}: the game has {}, the server {}", what, lookUp(game, what), lookUp(server, what));
    };
    for (const auto& [what, amount] : game)
        if (lookUp(server, what) != '"' + amount + '"') add(what);
    for (const auto& [what, amount] : server)
        if (!game.contains(what)) add(what);
    return text;
}

// Lets frames pass until the condition holds or ten seconds of frames are over, counted by
// FrameSeconds and not by a clock. It doesn't tell which of the two ended it, so a caller who
// needs to know has to ask again.
template<class Condition> void PassUntil(const Condition& condition) {
    constexpr double Patience = 10;
    for (double waited = 0; !condition() && waited < Patience; waited += Pace::FrameSeconds) Pace::PassFrame();
}

bool IsDone(const WebTask& task) {
    PassUntil([&] { return task.IsOver(); });
    return task.IsCompleted();
}
}  // namespace

// Gives an empty result as soon as one try finds no difference; otherwise the failure carries what
// the last try found. With nobody signed in no try is made, and "nobody" remains.
PlayResult CompareBooks(std::span<const std::string>) {
    constexpr int Tries = 3;  // the game may ask for something by itself meanwhile
    std::string found = "nobody";
    for (int i = 0; i < Tries && UserData::IsInit(); ++i) {
        PassUntil([] { return !WebRequestManager::Instance().Proceeding(); });
        const Books game = OfGame();
        // Shared with the callback below, so that a reply coming after the patience has ended
        // still has an account to write to.
        auto account = std::make_shared<WebResponse::UserAccount>();
        WebRequestManager& server = WebRequestManager::Instance();
        // The order matters: the account is asked for only once the server has taken in the game's
        // state, or older amounts would be compared.
        const bool isTold =
            IsDone(server.RequestAside(NewRequest<WebRequest::SyncUserData>(), [] {})) &&
            IsDone(server.RequestAside(NewRequest<WebRequest::GetUserAccount>(),
                                       [account](const WebResponse::GetUserAccount& reply) { *account = reply.user; }));
        found = isTold ? Differences(game, OfServer(*account)) : "no server";
        if (found.empty()) return {};
    }
    return PlayResult::Failure("the game and its server to hold the same", found);
}
