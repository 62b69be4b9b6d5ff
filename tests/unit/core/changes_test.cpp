/*
 * Makes changes to a player's data one after another and checks which screens are redrawn for
 * each. Every screen in Everything is replaced by a Watched one, whose template comes from the
 * file of the real one and whose OnRefresh merely adds its name to s_redrawn. Each case opens the
 * screens, empties that list, makes the change, answers if a request was sent, runs two frames and
 * compares the names. The account isn't made anew between cases, so a case starts from what the
 * earlier ones left.
 */
#include <fstream>
#include <regex>
#include <sstream>

#include "../ui/screen_test.h"
#include "../ui/stand_in.h"
#include "actors/character_requests.h"
#include "actors/child_requests.h"
#include "actors/npc_requests.h"
#include "aquarium/aquarium_requests.h"
#include "aquarium/ui_aquarium_aquapet.h"
#include "aquarium/ui_aquarium_decorating.h"
#include "aquarium/ui_aquarium_expansion_popup.h"
#include "aquarium/ui_aquarium_popup.h"
#include "common/account/new_account.h"
#include "common/mail_rules.h"
#include "common/purchase_rule.h"
#include "common/tables/event_rows.h"
#include "common/tables/item_rows.h"
#include "common/wire/event_operations.h"
#include "common/wire/resident_operations.h"
#include "common/wire/shop_operations.h"
#include "economy/buff_manager.h"
#include "economy/facilities_logic.h"
#include "economy/facility_requests.h"
#include "economy/quest_manager.h"
#include "economy/quest_requests.h"
#include "economy/services_requests.h"
#include "engine/component_type.h"
#include "events/achievements_requests.h"
#include "events/attendance_requests.h"
#include "events/mail_requests.h"
#include "events/season_pass_requests.h"
#include "events/ui_achievement.h"
#include "events/ui_attendance.h"
#include "events/ui_attendance_first_user.h"
#include "events/ui_attendance_relay.h"
#include "events/ui_looting.h"
#include "events/ui_looting_shop.h"
#include "events/ui_mail_box.h"
#include "events/ui_season_pass.h"
#include "events/ui_surprise_random_box.h"
#include "events/ui_surprise_shop.h"
#include "facilities/ui_facilities_upgrade_popup.h"
#include "facilities/whale_growth_requests.h"
#include "hud/ui_footer.h"
#include "hud/ui_header.h"
#include "hud/ui_mood.h"
#include "hud/ui_quest.h"
#include "kitchen/kitchen_requests.h"
#include "kitchen/ui_whale_food_craft.h"
#include "player/achievements_container.h"
#include "player/aquarium_container.h"
#include "player/attendance_container.h"
#include "player/buff_container.h"
#include "player/capability_rebuild.h"
#include "player/character_container.h"
#include "player/item_container.h"
#include "player/npc_container.h"
#include "player/quest_container.h"
#include "player/user_data.h"
#include "residents_ui/ui_character_book_mark_popup.h"
#include "residents_ui/ui_character_focusing.h"
#include "residents_ui/ui_character_preview_popup.h"
#include "residents_ui/ui_character_resources_popup.h"
#include "residents_ui/ui_child_focusing.h"
#include "residents_ui/ui_npc_preview_popup.h"
#include "residents_ui/ui_population_manager.h"
#include "sea/ui_landscape.h"
#include "sea/ui_whale_feeding_food.h"
#include "sea/ui_whale_feeding_food_preview_popup.h"
#include "sea/ui_whale_feeding_food_quest_popup.h"
#include "shop/purchase_requests.h"
#include "shop/rotation_shop_requests.h"
#include "shop/ui_advertisement_shop.h"
#include "shop/ui_rotation_shop.h"
#include "shop/ui_shop.h"
#include "shop/ui_shop_item_preview_popup.h"
#include "shop/ui_shop_package_preview_popup.h"
#include "shop/ui_shop_randombox_reward_get.h"
#include "ui/ui_load_info.h"
#include "whale/ui_whale_resources_popup.h"
#include "whale/ui_whale_skin_change.h"
#include "whale/whale_requests.h"

namespace {
// Shared by all watched screens; the test empties it right before each change, so it then holds
// what was redrawn since.
std::vector<std::string> s_redrawn;

// A screen that stays empty, and notes when it should be redrawn.
template<class T> class Watched : public T {
public:
    using UIBase::OnRefresh;
    // Calls UIBase directly and passes over what T itself does when shown, which is why the screen
    // stays empty.
    void Show() override { UIBase::Show(); }
    void OnShow() override { UIBase::OnShow(); }
    void OnRefresh() override { s_redrawn.push_back(this->UIName()); }
};

// The template of a screen, with the watched class in place of its own.
template<class T> class WatchedTemplate : StandIn {
public:
    // Puts the changed text in the place of the screen's template. UILoadInfo has to be set up by
    // then, since Path asks it for the file.
    WatchedTemplate() : StandIn(Path(), Text()) {}

private:
    static const std::string& Path() { return UILoadInfo::Instance().GetUIPrefebPath(TypeName<T>()); }
    static std::string Text() {
        const std::string name(TypeName<T>());
        static const std::string watched = "Watched" + name;
        // The type and its name are static, so they outlast this call. The copy keeps the rest of
        // what T's type says, but makes a Watched<T> and wants no frames, in which T's own code
        // would otherwise run on an empty screen.
        static const ComponentType type = [] {
            ComponentType copy = ComponentType::Of<T>();
            copy.name = watched;
            copy.make = [] { return std::unique_ptr<Component>(std::make_unique<Watched<T>>()); };
            copy.onFrame = copy.onLateFrame = false;
            return copy;
        }();
        ComponentType::Register(type);
        std::ostringstream text;
        text << std::ifstream(Resources::Root() / (Path() + ".txt")).rdbuf();
        // Word borders keep longer names whole: when UIShop is replaced, a UIShopItemPreviewPopup
        // in the text stays as it is.
        return std::regex_replace(text.str(), std::regex("\\b" + name + "\\b"), watched);
    }
};

template<class... T> class Opened : WatchedTemplate<T>... {
public:
    // Opens the screens that aren't showing. It is called again before each case, which brings
    // back those that an earlier change has closed.
    static void Show() {
        UIManager& screens = UIManager::Instance();
        ((screens.IsShowUI<T>() || screens.ShowUI(TypeName<T>())), ...);
    }
};
// All that anybody has redrawn.
using Everything =
    Opened<UIHeader, UIFooter, UIQuest, UIAchievement, UIMailBox, UISeasonPass, UIAttendance, UIAttendanceFirstUser,
           UIAttendanceRelay, UIShop, UIShopPackagePreviewPopup, UIShopItemPreviewPopup, UIShopRandomboxRewardGet,
           UISurpriseShop, UISurpriseRandomBox, UILooting, UILootingShop, UIAdvertisementShop, UIRotationShop, UIMood,
           UIPopulationManager, UIFacilitiesUpgradePopup, UICharacterFocusing, UIChildFocusing,
           UICharacterResourcesPopup, UICharacterPreviewPopup, UINpcPreviewPopup, UICharacterBookMarkPopup,
           UIWhaleResourcesPopup, UIWhaleSkinChange, UIWhaleFoodCraft, UILandscape, UIWhaleFeedingFood,
           UIWhaleFeedingFoodPreviewPopup, UIWhaleFeedingFoodQuestPopup, UIAquariumExpansionPopup, UIAquariumPopup,
           UIAquariumDecorating, UIAquariumAquapet>;

std::vector<std::string> Words(const std::string& text) {
    std::istringstream words(text);
    return {std::istream_iterator<std::string>(words), {}};
}
}  // namespace

TEST_F(ScreenTest, WhatShowsAChangeIsRedrawn) {
    // The clock comes first, as the account and the attendance are made with Now().
    ServerSyncTime::Instance().Set(DateTime::FromDate(2026, 5, 1, 10));
    UserData::Init(NewAccountAfterTutorial("ann", Now()));
    UserData::UserAttendance->Add(AttendanceData::Create(2, 4, 1, Now()));
    UILoadInfo::Instance().Init();
    // Has to be made after Init, from which it takes the paths, and to live until the last case is
    // done.
    const Everything screens;

    using namespace WebRequestAPI;
    constexpr int32_t FishingHole = 2, Chick = 4011001, Calendar = 2, Hat = 3211001, Stew = 401, Appetite = 1;
    // The new account must have at least one bowl and one resident, or front would have nothing to
    // return.
    const int32_t bowl = UserData::UserAquarium->GetKeys().front();
    const std::string resident = UserData::UserCharacter->GetKeys().front();
    // The case of the corner shop copies this pointer, not the row, which stays in its table.
    const auto* deal = &RowsOf<DSRotation_Shop_Setting>(1).front();
    // Both ways of buying at the shop must redraw the same screens, so they share this list.
    const std::string shop =
        "UIHeader UIShop UIShopPackagePreviewPopup UIShopItemPreviewPopup UIShopRandomboxRewardGet UISeasonPass "
        "UISurpriseShop UISurpriseRandomBox UILooting UILootingShop UIAdvertisementShop UIAttendanceFirstUser "
        "UIAttendanceRelay";
    // The names in redrawn are separated by blanks. An empty reply stands for a plain answer with
    // nothing but the server's time; the new child needs one of its own, since there the answer
    // describes the child.
    const struct {
        std::string what, redrawn;
        std::function<void()> change;
        std::string reply = {};
    } cases[]{
        {"more room", "UIPopulationManager", [] { PopulationUnlock(); }},
        {"a larger bowl", "UIAquariumExpansionPopup UIAquariumPopup UIAquariumDecorating UIAquariumAquapet",
         [=] { AquariumExpansion(bowl, {}); }},
        {"a child", "UIFooter UIPopulationManager", [] { CreateChild(1001, "Nod", {}); },
         WriteJson(WebResponse::CreateChild{{.serverTime = Now().ToText()}, {"child", "Nod", 1001, Now().ToText()}})},
        {"another place to wear things", "UICharacterFocusing UICharacterResourcesPopup",
         [=] { UnlockParts(resident, 1); }},
        {"a resident's name", "UICharacterFocusing UIChildFocusing",
         [=] { UpdateCharacterNickName(resident, "Nod", {}); }},
        {"what a resident wears", "UICharacterFocusing UICharacterPreviewPopup UINpcPreviewPopup",
         [=] { UpdateCharacterDeco(resident, 0, {}, 0, {}); }},
        {"a better helper", "UIPopulationManager", [] { NPCLevelUp(Chick, {}); }},
        {"a present for affection", "UICharacterBookMarkPopup UIHeader", [] { GetAffectionReward(1, {}); }},
        {"a skill", "UIFacilitiesUpgradePopup UIFooter", [] { SkillUpgrade(Appetite, {}); }},
        {"a dish", "UIWhaleFoodCraft", [] { FoodCraft(1, 1, {}); }},
        {"a meal", "UIAchievement UIWhaleFeedingFood UIWhaleFeedingFoodPreviewPopup UIWhaleFeedingFoodQuestPopup",
         [] { Feeding(Stew, {}); }},
        {"the whale's name", "UILandscape", [] { UpdateNickName("Moby", {}); }},
        {"a purchase", shop, [] { Purchase(200001, PurchasePaymentType::Stone, {}); }},
        {"a purchase at the store", shop, [] { PurchaseKit(100001, "", {}); }},
        {"a purchase at the corner shop", "UIHeader UIRotationShop", [=] { Purchase(*deal, 0, {}); }},
        {"other offers", "UIRotationShop", [] { RotationShopRefresh({}); }},
        {"something to put on", "UIWhaleResourcesPopup UIWhaleSkinChange UICharacterResourcesPopup UILooting UIMood",
         [] { SalepriceItemBuy(Hat); }},
        {"a new day", "UIHeader", [] { RefreshServices({}); }},
        {"other quests of the season", "UISeasonPass", [] { RefreshSeasonPassQuest({}); }},
        {"a reward of the season", "UISeasonPass UIHeader", [] { SeasonPassRewardGet(1, false, {}); }},
        {"a quest of the season", "UISeasonPass UIHeader", [] { CompleteSeasonPassQuest(1, {}, {}); }},
        {"a quest", "UIQuest", [] { CompleteQuest(1, {}, {}); }},
        {"the server's achievements", "UIAchievement", [] { RefreshAchievements(); }},
        {"an achievement", "UIAchievement UIHeader", [] { CompleteAchievements(1, {}); }},
        {"a day's present", "UIAttendance UIAttendanceFirstUser UIHeader", [] { AttendanceCheck(Calendar, {}); }},
        {"a day that is skipped", "UIAttendance UIAttendanceFirstUser", [] { AttendanceDayPass(Calendar); }},
        {"a present from everybody's mail", "UIHeader UIMailBox UIShop",
         [] { GetRewardedMail(1, MailGetRewardType::None); }},
        {"a letter", "UIHeader UIMailBox UIShop", [] { GetAttachedItems("a", MailGetRewardType::None); }},
        {"a facility's level", "UIFacilitiesUpgradePopup UIFooter",
         [] { FacilitiesLogic::OnUpgradeFacilities(FishingHole); }},
        {"a bonus", "UIHeader",
         [] {
             // The bonus has to be in the player's data before the manager is told to refresh.
             UserData::UserBuff->Add(1);
             BuffManager::Instance().Refresh();
         }},
        {"a harvest", "UIQuest UIHeader UIFooter",
         [] { QuestManager::Instance().Event(QuestManager::QuestType::Harvesting); }},
    };
    for (const auto& [what, redrawn, change, reply] : cases) {
        SCOPED_TRACE(what);
        // Made anew for each case, so an error or warning is blamed on the case it came from.
        const Log::Capture log;
        // Plenty of every item, so that no change fails for want of means. This is done before the
        // list is emptied, as a fuller inventory may itself redraw screens.
        for (const DSItem& item : TableDataManager::TableOf<DSItem>().Rows())
            UserData::UserInventory->Set(item.Key(), 1'000'000);
        Everything::Show();
        // Lets the redraws that come from opening and filling happen now, so that they aren't
        // taken for the change's.
        Pass(0.1f);
        s_redrawn.clear();
        // Some changes may stay within the game and send nothing; comparing the number of requests
        // tells whether there is one to answer.
        const size_t asked = m_http.requests.size();
        change();
        if (m_http.requests.size() > asked)
            m_http.Answer(reply.empty() ? WriteJson(WebResponse::Response{.serverTime = Now().ToText()}) : reply);
        World::Frame(1 / 30.0);
        // The rebuild stands between the two frames, so whatever it asks to be redrawn still has a
        // frame to happen in.
        if (UserData::RefreshCapability) UserData::BuildCapability();  // as the island does
        World::Frame(1 / 30.0);
        EXPECT_THAT(log.Errors(), testing::IsEmpty());
        EXPECT_THAT(log.Warnings(), testing::IsEmpty());
        // More screens than the named ones may be redrawn, and more than once; a missing one fails
        // the case.
        EXPECT_THAT(s_redrawn, testing::IsSupersetOf(Words(redrawn)));
    }
}
