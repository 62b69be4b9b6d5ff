#pragma once

#include <algorithm>
#include <array>
#include <span>
#include <string_view>

#include "common/wire/web_response.h"
#include "engine/json.h"

// What the game asks of its server. Plain data, written and read as JSON by field name; the game fills the snapshot of
// its state when it builds a request, the server reads the same records.
//
// Endpoint is all that both sides need to know of an operation: the verb, the reply, and where it goes below the
// server's address. In the path {0} is the user id; {1} and {2} are values that the request has there only.
namespace WebRequest {
template<class R> struct EndpointOf {
    using Reply = R;
    std::string_view verb, path;
    bool isSigned;  // uses up a key (signing.h)
};
constexpr bool Unsigned = false;

template<class R = WebResponse::Response> constexpr EndpointOf<R> Get(std::string_view path, bool isSigned = true) {
    return {"GET", path, isSigned};
}
template<class R = WebResponse::Response> constexpr EndpointOf<R> Post(std::string_view path, bool isSigned = true) {
    return {"POST", path, isSigned};
}
template<class R = WebResponse::Response> constexpr EndpointOf<R> Put(std::string_view path, bool isSigned = true) {
    return {"PUT", path, isSigned};
}
template<class T> using ReplyOf = typename decltype(T::Endpoint)::Reply;

struct Request {
    std::string userID;
    std::string uri;
    FIELDS(userID, uri)
};

// A request that changes the player's state carries what the game did by itself since the last one.
struct SyncData : Request {
    int32_t lastSyncAccumulatedTime = 0, completedGuideField = 0;
    std::vector<ServerParameter::Item> items;
    std::vector<ServerParameter::Facilities> facilities;
    std::vector<ServerParameter::Quest> quest;
    std::vector<ServerParameter::Achievements> achievements;
    int32_t cameraRewardCount = 0;
    FIELDS_AFTER(Request, lastSyncAccumulatedTime, completedGuideField, items, facilities, quest, achievements,
                 cameraRewardCount)
};

struct Authentication : Request {
    static constexpr auto Endpoint = Post<WebResponse::Authentication>("api/v1/Authentication", Unsigned);
    std::string platformType, token;
    FIELDS_AFTER(Request, platformType, token)
};

struct AuthenticationKit : Request {
    static constexpr auto Endpoint = Post<WebResponse::Authentication>("api/v1/AuthenticationKit");
    std::string app_id, kit_certification_key, Authorization, did;
    int64_t player_id = 0;
    FIELDS_AFTER(Request, app_id, kit_certification_key, Authorization, did, player_id)
};

struct CreateUserAccount : Request {
    static constexpr auto Endpoint = Post<WebResponse::CreateUserAccount>("api/v1/CreateUserAccount");
};

struct GetUserAccount : Request {
    static constexpr auto Endpoint = Get<WebResponse::GetUserAccount>("api/v1/GetUserAccount/{0}");
};

struct DeleteUserAccount : Request {
    static constexpr auto Endpoint = Post("api/v1/DeleteUserAccount");
};

struct LinkWithProvider : Request {
    static constexpr auto Endpoint = Put("api/v1/LinkWithProvider");
    std::string platformType, platformId, token;
    FIELDS_AFTER(Request, platformType, platformId, token)
};

struct RefreshFCM : Request {
    static constexpr auto Endpoint = Put("api/v1/RefreshFCM");
    std::string token;
    FIELDS_AFTER(Request, token)
};

struct Services : Request {
    static constexpr auto Endpoint = Post<WebResponse::Services>("api/v1/Services", Unsigned);
    std::vector<ServerParameter::EventSeasonPassQuest> doing;  // of the season, as far as they were done
    std::vector<int64_t> unheard;  // earlier requests that were paid, and whose replies have never been applied
    FIELDS_AFTER(Request, doing, unheard)
};

struct HealthCheck : Request {
    static constexpr auto Endpoint = Get<WebResponse::HealthCheck>("api/v1/HC/{0}", Unsigned);
};

struct CompleteGuide : Request {
    static constexpr auto Endpoint = Post("api/v1/CompleteGuide", Unsigned);
    int32_t guideID = 0;
    FIELDS_AFTER(Request, guideID)
};

struct RefreshQuest : Request {
    static constexpr auto Endpoint = Get<WebResponse::RefreshQuest>("api/v1/Quest/Refresh/{0}");
};

struct RefreshAchievements : Request {
    static constexpr auto Endpoint = Get<WebResponse::RefreshAchievements>("api/v1/Achievements/Refresh/{0}");
};

struct RefreshSeasonPassQuest : Request {
    static constexpr auto Endpoint =
        Get<WebResponse::RefreshSeasonPassQuest>("api/v1/Services/RefreshSeasonPassQuest/{0}");
};

struct RefreshFlipCardSetting : Request {
    static constexpr auto Endpoint =
        Get<WebResponse::RefreshFlipCardSetting>("api/v1/Services/RefreshFlipCardSetting/{0}");
};

struct WatchingAdvertisementFlipCardEvent : Request {
    static constexpr auto Endpoint = Get("api/v1/Services/WatchingAdvertisementFlipCardEvent/{0}");
};

struct AdvertisementPassFlipCardEvent : Request {
    static constexpr auto Endpoint = Get("api/v1/Services/AdvertisementPassFlipCardEvent/{0}");
};

struct LevelUp : Request {
    static constexpr auto Endpoint = Get("api/v1/Whale/LevelUp/{0}");
};

struct WatchingAdvertisement : Request {
    static constexpr auto Endpoint = Get("api/v1/WatchingAdvertisement2/{0}/{1}");
};

struct AdvertisementPass : Request {
    static constexpr auto Endpoint = Get("api/v1/AdvertisementPass2/{0}/{1}");
};

struct LootingEventGet : Request {
    static constexpr auto Endpoint = Post("api/v1/Services/LootingEventGet");
    int32_t Id = 0;
    FIELDS_AFTER(Request, Id)
};

struct RotationShopGet : Request {
    static constexpr auto Endpoint = Put<WebResponse::RotationShopGet>("api/v1/RotationShop/Get/{0}");
};

struct RotationShopRefresh : Request {
    static constexpr auto Endpoint = Put<WebResponse::RotationShopGet>("api/v1/RotationShop/Refresh/{0}");
};

struct UpdateCharacterAffection : Request {
    static constexpr auto Endpoint = Put("api/v1/Character/UpadateAffection");
    std::string characterID;
    int32_t doing = 0;
    FIELDS_AFTER(Request, characterID, doing)
};

struct GetAffectionReward : Request {
    static constexpr auto Endpoint = Put("api/v1/Character/GetAffectionReward");
    int32_t rewardID = 0;
    FIELDS_AFTER(Request, rewardID)
};

struct GetRewardedMail : Request {
    static constexpr auto Endpoint = Put<WebResponse::MailBox>("api/v1/GetRewardedMail/{0}/{1}/{2}");
};

struct MailBox : Request {
    static constexpr auto Endpoint = Put<WebResponse::MailBox>("api/v1/MailBox/{0}/{1}/{2}");
};

struct SyncUserData : SyncData {
    static constexpr auto Endpoint = Post("api/v1/SyncData");
};

struct CompleteTutorial : SyncData {
    static constexpr auto Endpoint = Post("api/v1/CompleteTutorial");
};

struct CreateFacilities : SyncData {
    static constexpr auto Endpoint = Post("api/v1/Facilities/CreateFacilities");
    int32_t facilitiesID = 0;
    FIELDS_AFTER(SyncData, facilitiesID)
};

struct PopulationUnlock : SyncData {
    static constexpr auto Endpoint = Post("api/v1/PopulationUnlock");
    int32_t facilitiesID = 0;
    FIELDS_AFTER(SyncData, facilitiesID)
};

struct CreateChild : SyncData {
    static constexpr auto Endpoint = Post<WebResponse::CreateChild>("api/v1/Character/CreateChild");
    int32_t characterID = 0;
    std::string nickName;
    FIELDS_AFTER(SyncData, characterID, nickName)
};

struct GrowthUp : SyncData {
    static constexpr auto Endpoint = Post<WebResponse::GrowthUp>("api/v1/Character/GrowthUp");
    std::string childID;
    bool ignoreTime = false;
    FIELDS_AFTER(SyncData, childID, ignoreTime)
};

struct UnlockParts : SyncData {
    static constexpr auto Endpoint = Put<WebResponse::UnlockParts>("api/v1/Character/UnlockParts");
    std::string characterID;
    int32_t partsID = 0;
    FIELDS_AFTER(SyncData, characterID, partsID)
};

struct UpdateCharacterNickName : SyncData {
    static constexpr auto Endpoint = Put("api/v1/Character/UpdateCharacterNickName");
    std::string characterID, nickName;
    FIELDS_AFTER(SyncData, characterID, nickName)
};

struct UpdateCharacterDeco : SyncData {
    static constexpr auto Endpoint = Put("api/v1/Character/UpdateCharacterDeco");
    std::string characterID;
    int32_t skinID = 0, friendID = 0;
    std::vector<int32_t> inventory;
    FIELDS_AFTER(SyncData, characterID, skinID, friendID, inventory)
};

struct UpdateNickName : SyncData {
    static constexpr auto Endpoint = Put("api/v1/Whale/UpdateNickName");
    std::string nickName;
    FIELDS_AFTER(SyncData, nickName)
};

struct FlipCard : SyncData {
    static constexpr auto Endpoint = Post<WebResponse::FlipCard>("api/v1/Services/FlipCard");
    int32_t index = 0;
    FIELDS_AFTER(SyncData, index)
};

struct SeasonPassRewardGet : SyncData {
    static constexpr auto Endpoint = Post("api/v1/Services/SeasonPassRewardGet");
    int32_t level = 0;
    bool pay = false;
    FIELDS_AFTER(SyncData, level, pay)
};

struct CompleteSeasonPassQuest : SyncData {
    static constexpr auto Endpoint = Post("api/v1/Services/CompleteSeasonPassQuest");
    int32_t completeID = 0;
    std::vector<ServerParameter::EventSeasonPassQuest> doing;
    FIELDS_AFTER(SyncData, completeID, doing)
};

struct CompleteQuest : SyncData {
    static constexpr auto Endpoint = Post<WebResponse::RefreshQuest>("api/v1/Quest/Complete");
    int32_t questID = 0;
    FIELDS_AFTER(SyncData, questID)
};

struct CompleteAchievements : SyncData {
    static constexpr auto Endpoint = Post<WebResponse::RefreshAchievements>("api/v1/Achievements/Complete");
    int32_t achievementsID = 0;
    FIELDS_AFTER(SyncData, achievementsID)
};

struct SkillUpgrade : SyncData {
    static constexpr auto Endpoint = Put("api/v1/Whale/SkillUpgrade");
    int32_t statusID = 0;
    FIELDS_AFTER(SyncData, statusID)
};

struct FoodCraft : SyncData {
    static constexpr auto Endpoint = Put("api/v1/Whale/FoodCraft");
    int32_t recipeID = 0, craftCount = 0;
    FIELDS_AFTER(SyncData, recipeID, craftCount)
};

struct Feeding : SyncData {
    static constexpr auto Endpoint = Put("api/v1/Whale/Feeding");
    int32_t foodID = 0;
    FIELDS_AFTER(SyncData, foodID)
};

struct PlayGiftRewardGet : SyncData {
    static constexpr auto Endpoint = Post<WebResponse::PlayGiftRewardGet>("api/v1/PlayGiftRewardGet");
    int32_t playGiftID = 0;
    std::string RegenPerGold, RegenPerHeart;
    FIELDS_AFTER(SyncData, playGiftID, RegenPerGold, RegenPerHeart)
};

struct NestRewardGet : SyncData {
    static constexpr auto Endpoint = Post<WebResponse::NestRewardGet>("api/v1/NestRewardGet");
    int32_t nestID = 0;
    FIELDS_AFTER(SyncData, nestID)
};

struct AquariumExpansion : SyncData {
    static constexpr auto Endpoint = Post("api/v1/Aquarium/Expansion");
    int32_t aquariumID = 0;
    FIELDS_AFTER(SyncData, aquariumID)
};

struct AttendanceDayPass : SyncData {
    static constexpr auto Endpoint = Post<WebResponse::AttendanceCheck>("api/v1/Attendance/AttendanceDayPass");
    int32_t attendanceID = 0;
    FIELDS_AFTER(SyncData, attendanceID)
};

struct AttendanceCheck : SyncData {
    static constexpr auto Endpoint = Post<WebResponse::AttendanceCheck>("api/v1/Attendance/AttendanceCheck");
    int32_t attendanceID = 0;
    FIELDS_AFTER(SyncData, attendanceID)
};

struct SalepriceItemBuy : SyncData {
    static constexpr auto Endpoint = Post("api/v1/SalepriceItemBuy");
    int32_t itemID = 0;
    FIELDS_AFTER(SyncData, itemID)
};

struct CreateNpc : SyncData {
    static constexpr auto Endpoint = Post("api/v1/Npc/Create");
    int32_t npcID = 0;
    FIELDS_AFTER(SyncData, npcID)
};

struct NpcLevelUp : SyncData {
    static constexpr auto Endpoint = Post("api/v1/Npc/LevelUp");
    int32_t npcID = 0;
    FIELDS_AFTER(SyncData, npcID)
};

struct Purchase : SyncData {
    static constexpr auto Endpoint = Post<WebResponse::Purchase>("api/v1/Shop/Purchase/{0}/{1}");
    std::string Store, TransactionID, Payload, PaymentType, RegenPerGold, RegenPerHeart;
    FIELDS_AFTER(SyncData, Store, TransactionID, Payload, PaymentType, RegenPerGold, RegenPerHeart)
};

struct PurchaseKit : SyncData {
    static constexpr auto Endpoint = Post<WebResponse::Purchase>("api/v1/Shop/PaymentKit/{0}/{1}");
    std::string Store, TransactionID, Payload, purchase_bypass_info, RegenPerGold, RegenPerHeart;
    FIELDS_AFTER(SyncData, Store, TransactionID, Payload, purchase_bypass_info, RegenPerGold, RegenPerHeart)
};

struct SpecialRewardGet : SyncData {
    static constexpr auto Endpoint = Post<WebResponse::SpecialRewardGet>("api/v1/Special/GetReward");
    int32_t SpecialID = 0;
    std::string RegenPerGold, RegenPerHeart;
    FIELDS_AFTER(SyncData, SpecialID, RegenPerGold, RegenPerHeart)
};

struct RotationShopPurchase : SyncData {
    static constexpr auto Endpoint = Post<WebResponse::RotationShopPurchase>("api/v1/RotationShop/Purchase");
    int32_t index = 0;
    FIELDS_AFTER(SyncData, index)
};

struct GetAquariumReward : Request {
    static constexpr auto Endpoint = Put("api/v1/Aquarium/GetAquariumReward");
    int32_t rewardID = 0;
    FIELDS_AFTER(Request, rewardID)
};

std::string FillPath(std::string_view path, const std::string& userID, std::span<const std::string> values);
inline std::string PathValue(int32_t value) { return std::to_string(value); }
inline std::string PathValue(std::string value) { return value; }

// Fills in who asks and where the request goes, with the values that its path has besides the user id.
template<class T, class... Values> void Address(T& request, const std::string& userID, const Values&... values) {
    constexpr auto places = std::ranges::count(T::Endpoint.path, '{');
    static_assert(sizeof...(values) == std::max<size_t>(places, 1) - 1, "the path has more values, or fewer");
    const std::array<std::string, sizeof...(values)> texts{PathValue(values)...};
    request.userID = userID;
    request.uri = FillPath(T::Endpoint.path, userID, texts);
}

// What a request holds, for people. Those of a sign-in hold secrets: they are never logged.
template<std::derived_from<Request> T> std::string ToString(const T& request) { return WriteReadableJson(request); }
}  // namespace WebRequest
