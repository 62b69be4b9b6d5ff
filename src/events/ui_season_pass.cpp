/*
 * Runs the season screen: a path of levels, and a list of the day's quests that slides over it.
 * OnShow builds everything and starts the countdown to the next day; OnRefresh redraws it from
 * GameEvent, and the countdown's end loads the day's events before doing the same. SetProgress
 * stores the reached level, which the path's rows and MoveToLevel read, so it has to run before
 * them. New quests are dealt by DealAnew, which first claims what has been reached, quest by
 * quest.
 */
#include "events/ui_season_pass.h"

#include "common/game_util.h"
#include "common/tables/event_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/table_data_manager.h"
#include "core/countdown_timer.h"
#include "data/localization.h"
#include "data/words.h"
#include "events/event_end.h"
#include "events/season_pass_requests.h"
#include "events/ui_season_pass_product_slot.h"
#include "events/ui_season_pass_progress_slot.h"
#include "events/ui_season_pass_quest_slot.h"
#include "hud/massive_collecting_item_ui.h"
#include "hud/next_day.h"
#include "hud/todays_events.h"
#include "net/server_sync_time.h"
#include "player/daily_reset.h"
#include "player/game_event.h"
#include "player/item_container.h"
#include "player/season_pass_container.h"
#include "shop/shop_offer.h"
#include "shop/ui_not_enough_item_popup.h"
#include "ui/price_tag.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"
#include "ui/ui_message_popup.h"
#include "ui/ui_tween_manager.h"

REGISTER_SCREEN(UISeasonPass);

namespace {
constexpr int32_t AllDoneText = 707;
constexpr int32_t NewDealText = 2004, NewDealQuestion = 2005, DealText = 2006;

// Names the delayed end of HideQuestList, so that it can be looked up and cancelled.
constexpr const char* CloseCall = "CloseQuestList";

// The pointers lead into the season's own data, so they are for use at once. What has to last
// longer, such as m_quest, keeps the keys.
std::vector<const SeasonPassQuestData*> Quests() {
    std::vector<const SeasonPassQuestData*> quests;
    if (GameEvent::UserEventSeasonPass)
        for (const SeasonPassQuestData& quest : GameEvent::UserEventSeasonPass->m_doing->GetAll())
            quests.push_back(&quest);
    return quests;
}

int32_t NewDeals() { return GameEvent::UserEventSeasonPass ? GameEvent::UserEventSeasonPass->m_refreshCount : 0; }
// With a limit of 3, counts 0 to 2 allow another deal and 3 doesn't.
bool MayDealAnew() { return NewDeals() < GameSetting::EventInt("SeasonPassDailyRefreshLimitedCount"); }
}  // namespace

UIBase::ArgumentPtr UISeasonPass::Sample() {
    if (GameEvent::UserEventSeasonPass) return nullptr;  // somebody really plays
    UserData::UserInventory->Set(GameEvent::SeasonPointsID(), 33);
    GameEvent::Load(ServerParameter::EventSeasonPass{.progress = {{1, true, false}},
                                                     .doing = {{1, false, 10}, {3, false, 1}, {9, false, 0}}},
                    true);
    return nullptr;
}

void UISeasonPass::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UISeasonPass::OnClose>("Btn_Close");
    AddClickListener<&UISeasonPass::OnRefreshQuest>("Btn_Refresh");
    AddClickListener<&UISeasonPass::OnRefreshQuest>("Btn_Free");
    AddClickListener<&UISeasonPass::HideQuestList>("Btn_HideQuestList");
    AddClickListener<&UISeasonPass::ShowQuestList>("Btn_ShowQuestList");
    m_loopQuestListView->Begin(0, [this](int index) { return OnGetQuestByIndex(index); });
    m_loopProgressListView->Begin(0, [this](int index) { return OnGetProgressByIndex(index); });
    m_timer = Owner()->GetOrAdd<CountdownTimer>();
}

void UISeasonPass::OnShow() {
    UIBase::OnShow();
    UITweenManager::Instance().RewindTween(UIName(), "ShowQuestList");
    SetQuestListShown(false);
    ShowClaimable();
    // Sets m_setting, from which the rows made below learn the current level.
    SetProgress();
    m_progress.clear();
    for (const DSSeasonpass_Setting& level : TableDataManager::TableOf<DSSeasonpass_Setting>())
        m_progress.push_back(level.Key());
    // One row more than there are levels, for the pass at index 0. With 30 levels there are 31
    // rows, and row 30 shows m_progress[29].
    m_loopProgressListView->SetCount(static_cast<int>(m_progress.size()) + 1);
    ShowPass();
    StartCountdown();
    ShowDailyProgress();
    // The level serves as the row's index, which fits as long as the keys run 1, 2, 3 without
    // gaps. Level 0 leads to the pass at the start.
    MoveToLevel(CurrentLevel());
}

void UISeasonPass::OnRefresh() {
    UIBase::OnRefresh();
    ShowClaimable();
    SetProgress();
    ShowPass();
    ShowDailyProgress();
    m_loopProgressListView->Redraw();
    // Keeps the scroll position, as the player may be in the middle of the list; opening the list
    // starts at its top.
    FillQuestList(RecyclingView::Scroll::Keep);
}

void UISeasonPass::ShowClaimable() {
    const auto claimable = std::ranges::count_if(Quests(), &SeasonPassQuestData::IsClaimable);
    SetActive("Quest_Noti", claimable > 0);
    SetText("CompleteQuestText", GameUtil::InThousands(static_cast<int32_t>(claimable)));
}

void UISeasonPass::SetProgress() {
    const auto progress = GameEvent::ProgressOfSeason();
    m_setting = RowOf<DSSeasonpass_Setting>(progress.level);
    SetItemIcon("SeasonPassRequiredItemIcon", GameEvent::SeasonPointsID());
    SetText("SeasonPassLevel", GameUtil::Format(Text(Words::Level), progress.level));
    GetImage("SeasonPassProgressBar")->SetFillAmount(progress.Share());
    SetText("SeasonPassProgressText",
            progress.IsTop() ? Text(AllDoneText) : fmt::format("{} / {}", progress.points, progress.needed));
    SetActive("ProgressBottom", !progress.IsTop());
    // At the top level the quests have nothing left to bring, so an open list slides away. If it
    // is closed, the call does nothing.
    if (progress.IsTop()) HideQuestList();
}

void UISeasonPass::ShowPass() {
    // An event that can't be found counts as over. Then both deal buttons and the clock go;
    // otherwise exactly one button shows, by whether the next deal is free.
    const bool isOver = !GameEvent::GetEvent(m_eventID);
    SetText("Expired", EventEndText(m_eventID));
    SetActive("Ticket_Special", GameEvent::HasSeasonPass());
    SetActive("Ticket_Normal", !GameEvent::HasSeasonPass());
    const bool isFree = GameEvent::IsNewDealFree();
    const int32_t item = GameSetting::EventInt("SeasonPassDailyRefreshItemID");
    const int32_t price = GameSetting::EventInt("SeasonPassDailyRefreshItemValue");
    GetButton("Btn_Free")->Owner()->SetActive(isFree && !isOver);
    GetButton("Btn_Refresh")->Owner()->SetActive(!isFree && !isOver);
    SetActive("Clock", !isOver);
    auto& tag = GetButton("Btn_Refresh")->Need<PriceTag>();
    tag.Set(item, price);
    tag.SetOpen(MayDealAnew());
}

void UISeasonPass::ShowDailyProgress() {
    const auto done = std::ranges::count_if(Quests(), &SeasonPassQuestData::IsCompleted);
    const int32_t all = GameSetting::EventInt("SeasonPassQuestCount");
    for (const DailyQuestProgress& place : m_questProgress) {
        // The divisor is at least 1, so a count of 0 in the settings doesn't divide by zero. With
        // 2 of 5 done the bar stands at 0.4.
        place.m_progress->SetFillAmount(static_cast<float>(done) / static_cast<float>(std::max(all, 1)));
        place.m_text->SetText(fmt::format("{} / {}", done, all));
    }
}

void UISeasonPass::FillQuestList(RecyclingView::Scroll scroll) {
    m_quest.clear();
    // A quest that is reached but not yet claimed stays in the list, since its reward is still to
    // be taken. The keys have to be in place before SetCount, because the rows look them up by
    // index.
    for (const SeasonPassQuestData* quest : Quests())
        if (!quest->IsCompleted()) m_quest.push_back(quest->Key);
    m_loopQuestListView->SetCount(static_cast<int>(m_quest.size()), scroll);
    m_textList["EmptyText"]->Owner()->SetActive(m_quest.empty());
}

SceneObject* UISeasonPass::OnGetQuestByIndex(int index) {
    auto* slot = m_loopQuestListView->NewItem<UISeasonPassQuestSlot>("UISeasonPassQuestSlot");
    slot->SetQuest(m_quest[static_cast<size_t>(index)],
                   [this](int32_t quest, SceneObject* start) { OnFillProgress(quest, start); });
    return slot->Owner();
}

SceneObject* UISeasonPass::OnGetProgressByIndex(int index) {
    RecyclingList& path = *m_loopProgressListView;
    SceneObject* item = nullptr;
    if (index == 0) {
        auto* slot = path.NewItem<UISeasonPassProductSlot>("UISeasonPassProductSlot");
        slot->OnRefresh();
        item = slot->Owner();
    } else {
        auto* slot = path.NewItem<UISeasonPassProgressSlot>(index == 1 ? "UISeasonPassProgressFirstSlot"
                                                                       : "UISeasonPassProgressSlot");
        // Row 1 is the first level, hence the step back by one.
        slot->Set(m_progress[static_cast<size_t>(index) - 1], CurrentLevel());
        item = slot->Owner();
    }
    // The path comes out from behind each level on its way up.
    item->SetSiblingIndex(path.ItemAt(index + 1) ? -1 : 0);
    return item;
}

// 0 stands for a player who hasn't reached the first level.
int UISeasonPass::CurrentLevel() const { return m_setting ? m_setting->Key() : 0; }

void UISeasonPass::MoveToLevel(int level) { m_loopProgressListView->MoveTo(level); }

float UISeasonPass::PlayOnly(std::string_view tween, std::string_view other) {
    // The two tweens are opposites. If one were still running, it would work against the one that
    // starts now.
    for (const Ref<EasedAnimation>& each : m_tweens.GetList())
        if (each->AnimationId() == other) each->Stop();
    return UITweenManager::Instance().PlayTween(UIName(), tween);
}

void UISeasonPass::SetQuestListShown(bool shown) {
    // A close may still be pending. Without this, a list opened again while it slides out would
    // vanish when the old call came due.
    CancelCall(CloseCall);
    m_quests->SetActive(shown);
    GetButton("Btn_ShowQuestList")->Owner()->SetActive(!shown);
}

void UISeasonPass::ShowQuestList() {
    SetQuestListShown(true);
    FillQuestList(RecyclingView::Scroll::ToStart);
    PlayOnly("ShowQuestList", "HideQuestList");
}

void UISeasonPass::HideQuestList() {
    // The list stays active until it has slid out, so IsQuestListOpen is still true then. The
    // pending call tells that it is closing already, and a second tap doesn't start the slide
    // over.
    if (!IsQuestListOpen() || IsCalling(CloseCall)) return;
    m_loopProgressListView->Redraw();
    // PlayOnly returns the length of the slide, and the list is switched off after just that time.
    CallLater(CloseCall, PlayOnly("HideQuestList", "ShowQuestList"), [this] { SetQuestListShown(false); });
}

void UISeasonPass::OnClose() {
    // With the quests open, the first tap closes them and a later one the screen. A tap during the
    // slide does nothing.
    if (IsQuestListOpen())
        HideQuestList();
    else
        Hide();
}

bool UISeasonPass::GivesWay() {
    Hide();
    return true;
}

void UISeasonPass::OnRefreshQuest() {
    if (!MayDealAnew()) return;
    // The time is taken when the question appears, not when it is answered, so that DealAnew
    // notices a day that changed in between.
    MessageContent question{.m_titleText = Text(NewDealText),
                            .m_messageText = Text(NewDealQuestion),
                            .m_positiveBtnText = Text(DealText),
                            .m_positive = [asked = Now()] { DealAnew(asked); }};
    // A price is attached just when the deal isn't free; the question then also knows what to do
    // if the player can't pay.
    if (!GameEvent::IsNewDealFree()) {
        question.m_requiredItemID = GameSetting::EventInt("SeasonPassDailyRefreshItemID");
        question.m_requiredItemValue = GameSetting::EventInt("SeasonPassDailyRefreshItemValue");
        question.m_notenough = [] {
            UINotEnoughItemPopup::Open(UINotEnoughItemPopup::Type::Stone,
                                       [] { UIManager::Instance().Hide<UISeasonPass>(); });
        };
    }
    UIMessagePopup::Ask(std::move(question));
}

// What is reached is paid first: the new quests take its place. After midnight the player was asked about yesterday's
// quests: the new day has brought others.
void UISeasonPass::DealAnew(DateTime asked) {
    if (UserData::DailyContentsResetCheck(asked)) return;
    if (ShopOffer(GameEvent::SeasonPassProductID).TellsItIsOver()) return;
    const auto quests = Quests();
    const auto reached = std::ranges::find_if(quests, &SeasonPassQuestData::IsClaimable);
    // Each round claims one quest and passes itself on as the callback, so the checks above are
    // made again every time. With two quests reached, that makes two claims and then the request
    // for new quests. It ends because a claimed quest is no longer claimable.
    if (reached == quests.end()) {
        WebRequestAPI::RefreshSeasonPassQuest({});
        return;
    }
    // The key is copied, since the pointer may no longer hold when the answer comes.
    const int32_t quest = (*reached)->Key;
    // Looks the screen up again at the answer: the player may have closed it, and the claims go on
    // without it.
    const auto fly = [quest] {
        if (auto* season = UIManager::Instance().GetUI<UISeasonPass>())
            season->OnFillProgress(quest, season->GetButton("Btn_Refresh")->Owner());
    };
    WebRequestAPI::CompleteSeasonPassQuest(quest, fly, [asked] { DealAnew(asked); });
}

void UISeasonPass::StartCountdown() {
    CountToNextDay(*m_timer, *this, [this] { CompleteTimer(); }, "RemainRefreshQuest");
}

void UISeasonPass::CompleteTimer() {
    WithTodaysEvents(WhileThere(this, [this] {
        // A hidden screen needs no new countdown here, as OnShow starts one. A visible one does,
        // for the following midnight.
        if (!IsShow()) return;
        OnRefresh();
        StartCountdown();
    }));
}

void UISeasonPass::OnFillProgress(int32_t quest, SceneObject* start) {
    // A quest without a table row has no reward item to show, so nothing flies.
    if (const auto* row = TableDataManager::GetData<DSSeasonpass_Questlist>(quest))
        MassiveCollectingItemUI::Action({row->RewardItemID}, start, GetImage("SeasonPassRequiredItemIcon")->Owner(),
                                        10);
}
