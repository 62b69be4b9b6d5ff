/*
 * Maps the names of screens to the paths of their templates. Init fills the table from a fixed
 * list of folders, and GetUIPrefebPath reads it, so Init has to run first. A new screen needs an
 * entry under the folder that holds its template; without one, its path comes back empty.
 */
#include "ui/ui_load_info.h"

#include "engine/log.h"

namespace {
// Views are enough here: the names are string literals, which live as long as the program.
struct Folder {
    std::string_view name;
    std::vector<std::string_view> screens;
};

const std::vector<Folder>& Folders() {
    // Built at the first call and kept, so the reference stays valid. Each name is both the key
    // and the last part of the path, so its spelling matters, even an odd one such as
    // UIAquariumUnLcokedPopup: changed here alone, the screen is no longer found by the name used
    // so far.
    static const std::vector<Folder> folders{
        {"Common",
         {"UISplash",
          "UIContentUnlock",
          "UIRewardItemsPopup",
          "UITouchableScreen",
          "UINestRewardPopup",
          "UIOpening",
          "UITextEditorPopup",
          "UIMessagePopup",
          "UISystemMessagePopup",
          "UIBasicNotification",
          "UIDimmedNotification",
          "MassiveCollectingItemUI",
          "UIPlayGiftRewardGet",
          "UIOption",
          "UIRewardItemPopup",
          "UIGroupPhotosynthesisPopup",
          "UINotEnoughItemPopup",
          "UIProbabilityNoticePopup",
          "UIBlowholeShowPopup",
          "UIOfflinePopup",
          "UITastingSpoonPopup",
          "UIWhaleMessage",
          "UIStatueController",
          "UINestRewardGet",
          "UICoroutineSkip",
          "UIRide",
          "UIGuestPage",
          "UISystemNotification"}},
        {"Tutorial",
         {"UIHighlight", "UITutorial", "UITutorialDialogue", "UITutorialGuidePopup", "UITutorialHeader",
          "UITutorialNpcPreviewPopup"}},
        {"Camera", {"UICamera", "UIScreenShot", "UICameraQuest", "UIRecording"}},
        {"Whale",
         {"UIWhaleDecorating", "UIWhaleFoodStuff", "UIWhaleFoodStuffTooltip", "UIWhaleFoodStuffSell",
          "UIWhaleFoodStuffSellPopup", "UIWhaleFoodCraft", "UIWhaleSkinChange", "UIWhaleFeedingFood",
          "UIWhaleResourcesPopup", "UIWhalePreviewPopup", "UIWhaleUpgrade", "UIWhaleVisualChange",
          "UIWhaleFeedingFoodQuestPopup", "UIWhaleFeedingFoodPreviewPopup"}},
        {"Header", {"UIHeader", "UIBuffTooltip"}},
        {"Footer", {"UIFooter"}},
        {"Title", {"UITitle"}},
        {"Facilities",
         {"UICreateFacilities", "UIFacilitiesUpgradePopup", "UIFacilitiesGetWorker", "UICreateCompleteFacilities",
          "UIFacilitiesWorkerFocusing", "UIFacilitiesWorkerStoryPopup", "UIGradeUpCompleteFacilities", "UIFirstLook"}},
        {"Aquarium",
         {"UIAquarium", "UIAquariumDecorating", "UIAquariumAquapet", "UIAquariumPetPreviewPopup", "UIAquariumPopup",
          "UIAquariumResourcesPopup", "UIAquariumRestMode", "UIAquariumSound", "UIAquariumExpansionPopup",
          "UIAquariumResetPopup", "UIAquariumUnLcokedPopup", "UIAquariumRewardPopup"}},
        {"Population", {"UIPopulationManager"}},
        {"Character",
         {"UICharacterFocusing", "UIChildFocusing", "UICharacterPreviewPopup", "UINpcPreviewPopup",
          "UICharacterResourcesPopup", "UINpcLevelUpPopup", "UICharacterBookMarkPopup", "UICharacterFavoritesPopup",
          "UICharacterGrowthUpComplete", "UINpcGrowthUp", "UINpcLevelInfoPopup", "UICharacterAffection",
          "UITravelerFocusing"}},
        {"Quest", {"UIQuest"}},
        {"Achievement", {"UIAchievement"}},
        {"Attendance",
         {"UIAttendance", "UIAttendanceFirstUser", "UIAttendanceRelay", "UIAttendanceFirstUserRewardPopup"}},
        {"MailBox", {"UIMailBox"}},
        {"Shop",
         {"UIShop", "UIAdvertisementShop", "UIRotationShop", "UIShopItemPreviewPopup", "UIShopPackagePreviewPopup",
          "UIShopPackageSpecialPreviewPopup", "UIShopRandomboxRewardGet", "UIShopPurchaseCompletePopup",
          "UIShopBonusFirstPurchase", "UIShopAdornmentPurchaseCompletePopup"}},
        {"Landscape", {"UILandscape", "UILandscapeRestMode", "UILandscapeWhaleInfoPopup"}},
        {"Special", {"UISpecialCharacterFocusing", "UISpecialCharacterStoryPopup"}},
        {"Mood", {"UIMood"}},
        {"GameEvent",
         {"UISurprise", "UISurpriseShop", "UISurpriseRandomBox", "UISeasonPass", "UISurpriseRandomboxRewardGet",
          "UIFlipCard", "UIFlipCardGame", "UISeasonPassPurchasePopup", "UILooting", "UILootingShop",
          "UILootingGuidePopup"}},
    };
    return folders;
}
}  // namespace

void UILoadInfo::Init() {
    // Without this, a second Init would take every name for a duplicate and log a warning for
    // each.
    m_uiInfoList.clear();
    for (const Folder& folder : Folders())
        for (const std::string_view screen : folder.screens) {
            const std::string name(screen);
            // The first entry wins: a name listed under two folders keeps the path of the earlier
            // one, and the later is only logged. "UIMood" in "Mood" becomes "UI/Mood/UIMood".
            if (m_uiInfoList.Contains(name))
                Log::Warning("[UILoadInfo] UIInfo already exists - name : {}", name);
            else
                m_uiInfoList.Set(name, {name, fmt::format("UI/{}/{}", folder.name, name)});
        }
}

const std::string& UILoadInfo::GetUIPrefebPath(std::string_view name) const {
    // Static, as the caller gets a reference, which has to outlive this call.
    static const std::string none;
    const UIInfo* info = m_uiInfoList.Find(std::string(name));
    // An unknown name gives the empty string and no log, so the caller has to check for it. A path
    // that is found lies in the table itself: copy it if it must outlast another Init, which
    // clears the table.
    return info ? info->m_prefabPath : none;
}
