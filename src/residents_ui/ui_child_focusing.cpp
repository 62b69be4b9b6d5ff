/*
 * Runs the close look at one growing child: a countdown, a ring that fills, and a film or a pass
 * that ends the wait. Set remembers the key and starts the timer; from then on Child looks the
 * data up afresh, and its callers check for null. Both ways to pay go through MayPay and lead to
 * GrowNow, which starts the growing up and closes the screen.
 */
#include "residents_ui/ui_child_focusing.h"

#include <cmath>

#include <fmt/format.h>

#include "common/game_util.h"
#include "common/tables/game_define.h"
#include "common/tables/game_setting.h"
#include "core/camera_manager.h"
#include "core/countdown_timer.h"
#include "core/game_camera_3d_auto_focus.h"
#include "core/island.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/scene_object.h"
#include "facilities/growing_up.h"
#include "facilities/nursery.h"
#include "net/server_sync_time.h"
#include "player/child_container.h"
#include "player/item_container.h"
#include "residents_ui/renaming.h"
#include "shop/advertisement_manager.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIChildFocusing);

namespace {
constexpr int32_t GrowsHereText = 930;
constexpr float AboveWords = 0.09f;  // what the picture gives way to them
constexpr auto ByFilm = AdvertisementManager::AdvertisementType::ChildGrowthUp;

BigInt Passes() { return UserData::UserInventory->GetCount(GameDefine::AdvertisementPassItemID()); }

// Only a nursery that exists and is locked counts; with no island or no nursery this is false.
bool IsNurseryLocked() {
    const Island* island = Island::Instance();
    const auto* nursery = island ? island->GetFacilities<Nursery>() : nullptr;
    return nursery && nursery->IsLock();
}
}  // namespace

void UIChildFocusing::OnCreate() {
    UICloseLook::OnCreate();
    using Self = UIChildFocusing;
    AddClickListener<&Self::OnChangeNickName>("Btn_Modify");
    AddClickListener<&Self::OnGrowthUp>("Btn_Advertisement");
    AddClickListener<&Self::OnAdvertisementPass>("Btn_AdvertisementPass");
    m_timer = Owner()->GetOrAdd<CountdownTimer>();
}

ChildData* UIChildFocusing::Child() const { return UserData::UserChildren->Get(m_key); }

void UIChildFocusing::Set() {
    const auto opened = GetArgument<UIArgument>();
    if (!opened->m_model) return;
    // The key is kept and not the pointer, since the child can leave the container while the
    // screen is open.
    m_key = opened->m_model->Key;
    m_timer->Setup(
        opened->m_model->m_remainTime, [this](float remain) { UpdateTimer(remain); }, [this] { CompleteTimer(); });
    m_timer->StartTimer();
}

void UIChildFocusing::SetMode(Mode mode) {
    const ChildData* child = Child();
    if (!child) return;
    UICloseLook::SetMode(mode);
    if (mode == Mode::Info) CameraManager::Instance().m_worldCamera->SetShift(AboveWords);
    m_info->SetActive(mode == Mode::Info);
    OnRefresh();
}

void UIChildFocusing::OnRefresh() {
    UICloseLook::OnRefresh();
    if (const ChildData* child = Child()) {
        SetText("DescText", GameUtil::Format(Text(GrowsHereText), child->m_nickName));
        SetText("Nickname", child->m_nickName);
    }
    SetSkips();
}

// Without a nursery nobody grows up.
void UIChildFocusing::SetSkips() {
    const bool isLocked = IsNurseryLocked();
    const BigInt passes = Passes();
    SetActive("Timer", !isLocked);
    // While the nursery is not locked exactly one of the two is offered: the pass with 1 or more
    // in hand, the film with 0. When it is locked, both give way to the lock text.
    GetButton("Btn_AdvertisementPass")->Owner()->SetActive(!isLocked && passes > 0);
    GetButton("Btn_Advertisement")->Owner()->SetActive(!isLocked && passes == 0);
    m_textList["LockText"]->Owner()->SetActive(isLocked);
}

void UIChildFocusing::UpdateTimer(float remain) {
    // The end is drawn by CompleteTimer, so a call with nothing left must not write over it.
    if (remain <= 0) return;
    const auto seconds = static_cast<int>(remain);
    // Fractions are cut off: 125.7 seconds left read 02:05.
    SetText("RemainTimeText", fmt::format("{:02}:{:02}", seconds / 60 % 60, seconds % 60));
    // At least 1, so that a setting of 0 cannot cause a division by zero. With 600 in all and 150
    // left, the ring stands at 1 - 0.25 = 0.75.
    const auto whole = static_cast<float>(std::max(GameSetting::Int("ChildGrowthTime"), 1));
    GetImage("Ring")->SetFillAmount(std::clamp(1 - remain / whole, 0.0f, 1.0f));
}

void UIChildFocusing::CompleteTimer() {
    SetText("RemainTimeText", Text(Words::Done));
    GetImage("Ring")->SetFillAmount(1);
}

// Nothing is spent before there is a shell for the child, nor when its time is over.
bool UIChildFocusing::MayPay() {
    const ChildData* child = Child();
    if (!child || !GrowingUp::HasGrowthSpot()) return false;
    if (!child->IsGrown()) return true;
    // The time ran out while the screen was open: the child grows up at no cost, and false keeps
    // the caller from charging for it.
    GrowNow();
    return false;
}

void UIChildFocusing::OnGrowthUp() {
    if (MayPay()) AdvertisementManager::Instance().Watch(ByFilm, Grows());
}

void UIChildFocusing::OnAdvertisementPass() {
    if (MayPay()) AdvertisementManager::Instance().SpendPass(ByFilm, Grows());
}

std::function<void()> UIChildFocusing::Grows() { return WhileThere(this, &UIChildFocusing::GrowNow); }

// The show brings header and footer back at its end.
void UIChildFocusing::GrowNow() {
    CameraManager::Instance().m_worldCamera->Need<GameCamera3DAutoFocus>().SetDepthOfField(false);
    if (ChildData* child = Child()) GrowingUp::Begin(*child, true);
    Hide();
}

void UIChildFocusing::OnChangeNickName() {
    const ChildData* child = Child();
    if (!child) return;
    // The answer comes later, so the callback carries a copy of the key and looks the child up
    // again; if it is gone, the new name is dropped.
    Renaming::Ask(m_key, child->m_nickName, *this, [key = m_key](const std::string& name) {
        if (ChildData* renamed = UserData::UserChildren->Get(key)) renamed->m_nickName = name;
    });
}
