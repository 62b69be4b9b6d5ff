/*
 * Scripts the guides of header and footer. Each method names a Guide, lines up steps, mostly an
 * action with the condition that ends it, and gives Start what comes after the last. The lambdas
 * look at UserData and the open screens when they run, so a player who is already ahead isn't held
 * up. Where a guide leads into another screen, it ends itself and that screen starts its own: the
 * wishes go from UIHeader to UIQuest and on to the research guide of UIFooter.
 */
#include <algorithm>

#include "aquarium/waterstone_model.h"
#include "core/camera_manager.h"
#include "core/island.h"
#include "core/scene_controller.h"
#include "engine/interface/recycling_list.h"
#include "engine/scene_object.h"
#include "facilities/ui_facilities_upgrade_popup.h"
#include "hud/ui_footer.h"
#include "hud/ui_footer_facilities_upgrade.h"
#include "hud/ui_footer_locked_button.h"
#include "hud/ui_header.h"
#include "hud/ui_quest.h"
#include "hud/ui_quest_slot.h"
#include "player/quest_container.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "player/whale_status_contanier.h"
#include "tutorial/guide.h"
#include "ui/ui_manager.h"
#include "ui/ui_touchable_screen.h"

// What the player learns around the island: the guides that begin at a button of the header or the footer.

namespace {
bool HasTaughtWhale() { return UserData::UserWhaleStatus->HasLearned(); }
bool IsUpgradeListOpen() { return UIManager::Instance().IsShowUI<UIFacilitiesUpgradePopup>(); }

bool HasPresentToTake() { return std::ranges::any_of(UserData::UserQuest->GetAll(), &QuestData::IsClaimable); }
bool HasTakenPresent() { return std::ranges::any_of(UserData::UserQuest->GetAll(), &QuestData::IsCompleted); }

// Completed before the pages are shown, so that leaving in the middle of them doesn't bring the
// guide back.
void TellMoreOfWishes() {
    Guide::Complete(GuideField::Quest);
    Guide::EndWithPages("Tutorial_Guide6", [] {
        UIFooter* footer = UIManager::Instance().GetUI<UIFooter>();
        if (footer && !UserData::HasCompletedGuide(GuideField::Research)) footer->StartResearchGuide();
    });
}
}  // namespace

// The wishes.

void UIHeader::StartQuestGuide() {
    constexpr int32_t WishesText = 10026;
    if (UserData::HasCompletedGuide(GuideField::Quest)) return;
    Guide guide("Quest");
    // A present that was already taken counts too. The step then says nothing and its condition
    // holds at once, so the guide goes straight to its end.
    guide.TakeTurnOnIsland([] { return HasPresentToTake() || HasTakenPresent(); });
    guide.Step(
        [this] {
            if (HasTakenPresent()) return;
            Guide::PointAt(*GetTarget("Btn_Quest"));
            Guide::Say(WishesText, Guide::Place::Toast_Bottom, Guide::Until::Hushed);
        },
        [] { return HasTakenPresent() || UIManager::Instance().IsShowUI<UIQuest>(); });
    // Unless a present was taken, the step can only have ended because UIQuest is open, which the
    // last line relies on. This guide ends before the one there begins, as both bear the same
    // name.
    guide.Start([] {
        if (HasTakenPresent()) return TellMoreOfWishes();
        UIManager::Instance().Hide<UITutorialDialogue>();
        Guide::End();
        Ref(UIManager::Instance().GetUI<UIQuest>())->StartQuestGuide();
    });
}

void UIQuest::StartQuestGuide() {
    Guide guide("Quest");
    guide.GoOnWith(*this);
    guide.PointAtUntil(
        [this] {
            // Ends up as the last row on view whose button can be pressed, or null if there is
            // none. Rows from other templates are passed over by their name.
            SceneObject* last = nullptr;
            for (SceneObject* row : m_loopListView->ShownItems()) {
                const auto* slot = row->Name().starts_with("UIDoingQuestSlot") ? row->Get<UIQuestSlot>() : nullptr;
                if (slot && slot->GetButton("Btn_Complete")->IsInteractable())
                    last = slot->GetButton("Btn_Complete")->Owner();
            }
            return last;
        },
        &HasTakenPresent);
    guide.AwaitReturn();
    guide.Start(&TellMoreOfWishes);
}

// All that grows.

void UIFooter::StartResearchGuide() {
    constexpr int32_t LearnText = 10028;
    if (!m_facilitiesUpgrade->m_userFacilities || Guide::IsUnderWay("Research")) return;
    // Without the water for a skill it would have no end.
    Guide guide("Research");
    // Having learned already is enough as well; otherwise somebody who did it alone and used up
    // the water would wait here.
    guide.TakeTurnOnIsland([] { return UserData::UserWhaleStatus->AbleStatusLevelUp() || HasTaughtWhale(); });
    guide.Step(
        [] {
            if (!HasTaughtWhale()) Guide::Say(LearnText, Guide::Place::Toast_Top, Guide::Until::Hushed);
        },
        {});
    // Ends in two ways, which Start tells apart: the skill is learned, or the list of upgrades is
    // open and carries on from there.
    guide.PointAtUntil([this] { return WayToSkills(); }, [] { return HasTaughtWhale() || IsUpgradeListOpen(); });
    guide.Start([] {
        if (HasTaughtWhale()) return UIFacilitiesUpgradePopup::EndResearchGuide();
        Guide::End();
        Ref(UIManager::Instance().GetUI<UIFacilitiesUpgradePopup>())->StartResearchGuide();
    });
}

void UIFooter::StartWhaleLevelUpGuide() {
    constexpr int32_t MoreText = 10046;
    Guide guide("WhaleLevelUp");
    // Somebody quick may have been there first.
    guide.TakeTurnOnIsland([] { return UserData::Level == 1 && UserData::UserWhaleStatus->AbleWhaleLevelUp(); });
    // Has no condition to wait for: the text stays up while the next step points the way, and is
    // hushed at the end.
    guide.Step([] { Guide::Say(MoreText, Guide::Place::Toast_Top, Guide::Until::Hushed); }, {});
    guide.PointAtUntil([this] { return WayToSkills(); }, &IsUpgradeListOpen);
    guide.Start([] {
        Guide::Hush();
        Guide::End();
        Ref(UIManager::Instance().GetUI<UIFacilitiesUpgradePopup>())->StartWhaleLevelUpGuide();
    });
}

// The whale itself.

void UIFooter::StartNickNameGuide() {
    constexpr int32_t ComeOutText = 10050;
    if (Guide::IsUnderWay("NickName")) return;  // the one to dressing the whale ends it
    // Whoever has a name already gets the guide marked as done without seeing it.
    if (!UserData::NickName.empty()) return Guide::Complete(GuideField::NickName);
    Guide guide("NickName");
    guide.TakeTurnOnIsland();
    guide.Step(
        [this] {
            Guide::PointAt(*GetButton("Btn_Landscape")->Owner());
            Guide::Say(ComeOutText, Guide::Place::Whale);
        },
        &Guide::IsRead);
    // The button is unlocked here, and the step lasts until it can be pressed.
    guide.Step([this] { GetButton("Btn_Landscape")->Need<UIFooterLockedButton>().OnUnLock(); },
               [this] { return GetButton("Btn_Landscape")->IsInteractable(); });
    // Doesn't complete GuideField::NickName. StartWhaleDecoGuide, which goes by the same name,
    // does that at its end.
    guide.Start([this] {
        Guide::Hush();
        Guide::End();
        OnLandscape();
    });
}

void UIFooter::StartWhaleDecoGuide() {
    constexpr int32_t HoldStillText = 10053;
    // Asked twice: now, and again when the guide's turn comes, since the field may have been
    // completed while it waited.
    const auto isToCome = [] { return !UserData::HasCompletedGuide(GuideField::NickName); };
    if (!isToCome()) return;
    Guide guide("NickName");
    guide.TakeTurnOnIsland(isToCome);
    guide.Step(
        [this] {
            Guide::PointAt(*GetButton("Btn_Decorating")->Owner());
            Guide::Say(HoldStillText, Guide::Place::Whale);
        },
        &Guide::IsRead);
    guide.Start([this] {
        Guide::Hush();
        Guide::Complete(GuideField::NickName);
        Guide::End();
        OnDecorating();
    });
}

// The sea behind glass. Its spring rises before the player, who is then led in.
void UIFooter::StartAquaPetGuide() {
    constexpr int32_t BehindGlassText = 10031;
    if (UserData::HasCompletedGuide(GuideField::AquaPet)) return;
    // Held as a Ref and copied into the lambdas, because the steps run long after this method has
    // returned.
    const Ref spring = Island::Instance()->GetInChildren<WaterstoneModel>(true);
    const auto isNewsOpen = [] { return UIManager::Instance().IsShowUI("UIAquariumUnLcokedPopup"); };
    Guide guide("AquaPet");
    guide.GoOn([] { return UIManager::Instance().IsViewFree(); });
    guide.Step(
        [this] {
            Guide::PointAt(*GetButton("Btn_Aquarium")->Owner());
            Guide::Say(BehindGlassText);
        },
        &Guide::IsRead);
    // Locks the screen so that no tap gets in while the button opens and the spring rises. The
    // next step unlocks it.
    guide.Step(
        [this] {
            Guide::Hush();
            UIManager::Instance().SetScreenLock();
            UnlockContent(GuideField::AquaPet);
        },
        [this] { return GetButton("Btn_Aquarium")->IsInteractable(); });
    // The news opens from the callback of SetActive, not at once, and the step waits until it is
    // there.
    guide.Step(
        [spring] {
            spring->SetActive([] {
                UIManager::Instance().SetScreenUnlock();
                UIManager::Instance().ShowUI("UIAquariumUnLcokedPopup");
            });
        },
        isNewsOpen);
    // Needs a step of its own: if the one before waited for the news not to be open, that would be
    // true before it ever appeared.
    guide.Step({}, [isNewsOpen] { return !isNewsOpen(); });
    // A tap on the touchable screen hushes the guide; the step is over when the highlight is gone.
    guide.Step(
        [spring] {
            Guide::PointAtPlace(*spring->m_pivot, glm::vec2(300));
            UIManager::Instance().ShowUI<UITouchableScreen>({.m_callback = &Guide::Hush});
        },
        [] { return !UIManager::Instance().IsShowUI<class UIHighlight>(); });
    // Covers a guide that breaks off between lock and unlock, which would leave the screen locked.
    guide.Finally([] { UIManager::Instance().SetScreenUnlock(); });
    guide.Start([] {
        CameraManager::Instance().Init(Island::Instance()->Home(), GameCamera3D::Mode::Local);
        // Noted before the change of scene, so the progress doesn't depend on arriving there; the
        // pages belong to the aquarium.
        Guide::Complete(GuideField::AquaPet);
        SceneController::Aquarium(true, {}, [] { Guide::EndWithPages("Tutorial_Guide12"); });
    });
}
