/*
 * Leads through three taps: on the friend, on the friends button and on the button in the friend's
 * slot. All three steps are alike, pointing at a control and lasting until UIHighlight is hidden,
 * which the handlers do through EndStep. m_model has to be set from outside before the first tap,
 * since the camera then turns to its pivot.
 */
#include "scenes/ui_tutorial_friends.h"

#include "actors/dummy_model.h"
#include "common/account/new_account.h"
#include "common/tables/game_define.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "core/camera_manager.h"
#include "data/localization.h"
#include "residents_ui/ui_character_selectable_slot.h"
#include "tutorial/guide.h"
#include "ui/ui_highlight.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UITutorialFriends);

namespace {
constexpr int32_t FirstFriend = 4011001;

void EndStep() { UIManager::Instance().Hide<UIHighlight>(); }
}  // namespace

void UITutorialFriends::OnCreate() {
    UITutorialOverlay::OnCreate();
    AddClickListener<&UITutorialFriends::OnCharacterTouch>("CharacterTargetUI");
    AddClickListener<&UITutorialFriends::OnSetFriendsList>("Btn_Friends");
    SetText("HeadPartsTitleText", Localization::GetText<DSItem>(FirstHat, "Title_"));
}

void UITutorialFriends::InitScheduler(AppSchedulerUnits& units) {
    constexpr int32_t MakeFriendsText = 10024;
    SetActive("Menus", false);
    SetActive("Layout", false);
    // The plus signs turn the lambdas into plain function pointers of one type, without which the
    // list couldn't hold all three. Each is called when its step acts, not while the steps are
    // being listed.
    for (const auto control : {+[](UITutorialFriends& self) { return self.GetButton("CharacterTargetUI")->Owner(); },
                               +[](UITutorialFriends& self) { return self.GetButton("Btn_Friends")->Owner(); },
                               +[](UITutorialFriends& self) { return self.m_slot->GetButton("Btn_Equip")->Owner(); }})
        AddStep(
            units,
            [this, control] {
                Guide::PointAt(*control(*this));
                Guide::Say(MakeFriendsText, Guide::Place::Toast_Top, Guide::Until::Hushed);
            },
            &IsHighlightOver);
}

void UITutorialFriends::OnCharacterTouch() {
    SetActive("Menus", true);
    EndStep();
    const glm::vec2 range = GameDefine::CharacterFocusRange;
    CameraManager::Instance().m_worldCamera->OnFocusing(&*m_model->m_pivot, range.x, range.y, m_model->Owner());
}

void UITutorialFriends::OnSetFriendsList() {
    SetActive("Menus", false);
    SetActive("Layout", true);
    EndStep();
    // Whichever of the slot's three callbacks comes, it ends the step, and the number it brings is
    // ignored.
    const auto choose = [](int32_t) { EndStep(); };
    // The row of FirstFriend has to be in the table, as it is dereferenced here.
    m_slot->Set(*TableDataManager::GetData<DSNpc>(FirstFriend), choose, choose, choose);
    m_slot->SetEquipped(true, false);
}
