/*
 * Switches a menu between a folded and an open height, each with its own set of buttons. OnToggle
 * chooses OnFolding or OnUnFolding by m_fold, and both change the height through Resize. SetNoti
 * collects what is new, keeps whether a collection reward waits, and ends in OnRefresh, which lays
 * out the present state again without animation.
 */
#include "hud/ui_header_folding_menu.h"

#include "common/account/affection.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/scene_controller.h"
#include "data/signed_in.h"
#include "engine/interface/rect.h"
#include "engine/log.h"
#include "net/notices.h"
#include "net/platform_kit.h"
#include "player/character_container.h"
#include "player/mail_box.h"
#include "ui/news_mark.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIHeaderFoldingMenu);

namespace {
constexpr float FoldSeconds = 0.25f;

// For the affection of all residents together.
int CollectionRewards() {
    // Before the player's data is loaded there is nothing to compare, so no reward is reported.
    if (!UserData::IsInit()) return 0;
    const int32_t levels = UserData::UserCharacter->TotalAffectionLevel();
    const std::vector<int32_t>& taken = UserData::UserRewardedAffection;
    const auto waits = [&](const DSCharacter_Affection_Rewards& reward) {
        // A reward waits when the residents' total level has reached it and its key isn't among
        // those already taken. If three are within reach and one of them is taken, the count is 2.
        return levels >= LevelsForReward(reward.Key()) && std::ranges::find(taken, reward.Key()) == taken.end();
    };
    return static_cast<int>(std::ranges::count_if(TableDataManager::TableOf<DSCharacter_Affection_Rewards>(), waits));
}

void ShowNotices() {
    PlatformKit::Instance().ShowPage(PlatformKit::Page::Notice, [](const PlatformKit::PageEvent& event) {
        Log::Info("notices: {} {}", event.result, event.isClosed ? "closed" : "open");
        if (event.mustQuit) SceneController::QuitApplication();
        // Runs on each event of the page and not just when it closes, so Notices::IsNew may change
        // while the page is still open.
        Notices::RefreshNotice();
    });
}

void ShowCommunity() {
    PlatformKit::Instance().ShowPage(PlatformKit::Page::Community, [](const PlatformKit::PageEvent& event) {
        if (event.mustQuit) SceneController::QuitApplication();
        if (event.result != PlatformKit::Success) Log::Error("community: {} {}", event.result, event.message);
    });
}
}  // namespace

void UIHeaderFoldingMenu::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener<&UIHeaderFoldingMenu::OnToggle>("Btn_Fold");
    for (const char* button : {"Btn_Notices_Fold", "Btn_Notices_Unfold"})
        AddClickListener(button, "ShowNotices", &ShowNotices);
    AddClickListener("Btn_Community_Unfold", "ShowCommunity", &ShowCommunity);
    for (const char* button : {"Btn_Collection_Fold", "Btn_Collection_Unfold"})
        AddClickListener(button, "ShowCollection", [] { UIManager::Instance().ShowUI("UICharacterBookMarkPopup"); });
    for (const char* button : {"Btn_Mail_Fold", "Btn_Mail_Unfold"})
        AddClickListener(button, "ShowMail", [] { UIManager::Instance().ShowUI("UIMailBox"); });
    m_rt = Get<Rect>();
    // Needs m_rt from the line above, since Resize works on it.
    OnFolding(true);
}

void UIHeaderFoldingMenu::OnToggle() { m_fold ? OnUnFolding(false) : OnFolding(false); }
void UIHeaderFoldingMenu::OnRefresh() {
    // A running animation is left alone; laying out now would kill it and jump to its end.
    if (!Tweens::IsRunning(m_rt.Get())) m_fold ? OnFolding(true) : OnUnFolding(true);
}

void UIHeaderFoldingMenu::OnFolding(bool quick) {
    // Each flag that is set adds one slot. With new mail and a waiting reward but no new notices,
    // slots is 2 and the height is the folded one plus two slot sizes.
    const int slots = MailBox::IsNew() + Notices::IsNew + m_hasCollectionReward;
    // ShowFolded is left to the end of the tween, so the open entries stay visible while the menu
    // shrinks over them.
    Resize(m_foldSizeDelta.y + m_slotSize * static_cast<float>(slots), quick, Ease::InBack, [this] { ShowFolded(); });
    m_fold = true;
}

void UIHeaderFoldingMenu::ShowFolded() {
    for (const Ref<SceneObject>& each : m_unfoldObjs) each->SetActive(false);
    GetButton("Btn_Notices_Fold")->Owner()->SetActive(Notices::IsNew);
    GetButton("Btn_Mail_Fold")->Owner()->SetActive(MailBox::IsNew());
    GetButton("Btn_Collection_Fold")->Owner()->SetActive(m_hasCollectionReward);
    SetActive("Fold", true);
}

void UIHeaderFoldingMenu::OnUnFolding(bool quick) {
    // The other way round from folding: the entries have to be there before the menu grows. With
    // 10 above, 10 below and six slots of 50 it ends at 320.
    for (const Ref<SceneObject>& each : m_unfoldObjs) each->SetActive(true);
    for (const char* button : {"Btn_Notices_Fold", "Btn_Mail_Fold", "Btn_Collection_Fold"})
        GetButton(button)->Owner()->SetActive(false);
    SetActive("Fold", false);
    Resize(m_top + m_bottom + m_slotSize * static_cast<float>(m_slotCount), quick, Ease::OutBack, {});
    m_fold = false;
}

void UIHeaderFoldingMenu::Resize(float height, bool quick, Ease ease, std::function<void()> onEnd) {
    // Only one tween may drive the size; an older one would pull it towards its own height.
    Tweens::Kill(m_rt.Get());
    if (!quick) UIManager::Instance().SetScreenLock(FoldSeconds);
    Tweens::To<&Rect::Size, &Rect::SetSize>(m_rt.Get(), glm::vec2(m_foldSizeDelta.x, height), quick ? 0 : FoldSeconds,
                                            {.ease = ease, .onEnd = std::move(onEnd)});
}

void UIHeaderFoldingMenu::SetNoti() {
    for (const char* mark : {"Notices_Fold_Noti", "Notices_Unfold_Noti"}) SetActive(mark, Notices::IsNew);
    const int rewards = CollectionRewards(), mails = static_cast<int>(MailBox::GetMails().size());
    m_hasCollectionReward = rewards > 0;
    for (const char* mark : {"Collection_Fold_Noti", "Collection_Unfold_Noti"}) NewsMark::Show(*this, mark, rewards);
    NewsMark::Show(*this, "Mail_Fold_Noti", mails, "MailFoldCountText");
    NewsMark::Show(*this, "Mail_Unfold_Noti", mails, "MailUnfoldCountText");
    // Has to come last, because the folded height and buttons depend on m_hasCollectionReward, set
    // above.
    OnRefresh();
}
