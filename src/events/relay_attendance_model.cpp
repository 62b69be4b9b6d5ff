/*
 * Shows the stage of a relay calendar as a model on the island, with a bubble that opens the
 * calendar. OnCreate checks the row and its expiry, and without m_isInit the updates do nothing.
 * After that OnUpdate compares the player's record with what is shown: it brings out a stage when
 * none is visible and removes it once the day is taken. SetModel starts the routine that plays the
 * entrance and then raises a bubble if one is called for.
 */
#include "events/relay_attendance_model.h"

#include <algorithm>

#include "bubbles/floating_ui.h"
#include "common/tables/event_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/table_data_manager.h"
#include "core/island.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "data/user_prefs.h"
#include "engine/clip_player.h"
#include "events/attendance_argument.h"
#include "net/server_sync_time.h"
#include "player/attendance_container.h"
#include "player/purchase_record.h"
#include "player/user_data.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(RelayAttendanceModel);

namespace {
constexpr const char* FirstBubble = "RelayAttendance-FloatingUI";
constexpr const char* DueIcon = "UI/Common/Resources/UI_3days_1";
constexpr float GoneSeconds = 5;
}  // namespace

void RelayAttendanceModel::OnCreate() {
    TouchableObject::OnCreate();
    HideModels();
    m_calendar = RowOf<DSAttendance>(m_attendanceID);
    if (!UserData::IsInit() || !m_calendar) return;
    m_unlockLevel = GameSetting::Int("RelayAttendanceUnlockWhaleLevel");
    const auto expiry = AttendanceContainer::ExpiryOf(*m_calendar);
    // A calendar without an expiry never ends here.
    if (expiry && *expiry < Now()) return;
    m_isInit = true;
    if (UserData::Level >= m_unlockLevel) ShowStage();
}

bool RelayAttendanceModel::IsShown() const {
    return std::ranges::any_of(m_models, [](const Ref<SceneObject>& model) { return model->IsActiveSelf(); });
}

// What the player shall see now. One that can't be opened yet invites to be bought.
void RelayAttendanceModel::ShowStage() {
    const AttendanceData* bottle = AttendanceContainer::Unlocked(m_attendanceID);
    if (!bottle)
        SetModel(0);
    else if (bottle->IsDue())
        SetModel(static_cast<size_t>(std::max(bottle->m_day - 1, 0)));
}

void RelayAttendanceModel::SetModel(size_t index) {
    // Also stops the entrance of the model before, which would otherwise switch effects on later.
    HideModels();
    if (m_models.empty()) return;
    // Days beyond the last model keep showing the last: with 3 models, index 4 becomes 2.
    const Ref<SceneObject>& model = m_models[std::min(index, m_models.size() - 1)];
    model->SetActive(true);
    m_coming = StartRoutine(OnModel(model));
}

Routine RelayAttendanceModel::OnModel(Ref<SceneObject> model) {
    auto& clips = model->Need<ClipPlayer>();
    m_fx_Init->SetActive(true);
    clips.Play("Init");
    co_await Seconds{clips.LengthOf("Init")};
    model->Need<ClipPlayer>().PlayQueued("Idle");
    m_fx_Init->SetActive(false);
    m_fx_Idle->SetActive(true);

    // Read after the wait, since the record may have changed during the entrance.
    const AttendanceData* bottle = AttendanceContainer::Unlocked(m_attendanceID);
    const bool isBought = bottle && m_calendar->UnlockProductID != 0;
    // The very first bubble comes up whether or not the calendar is unlocked; the stored flag
    // keeps it from coming again.
    if (UserPrefs::GetBool(FirstBubble, true)) {
        UserPrefs::SetBool(FirstBubble, false);
        RaiseBubble();
    } else if (isBought) {
        m_purchase = true;
        if (bottle->IsDue()) RaiseBubble(DueIcon);
    }
}

void RelayAttendanceModel::HideModels() {
    m_coming.Stop();
    for (const Ref<SceneObject>& model : m_models) model->SetActive(false);
    m_fx_Init->SetActive(false);
    m_fx_Idle->SetActive(false);
}

void RelayAttendanceModel::GoAway() {
    HideBubble();
    HideModels();
    ResourceManager::SpawnEffect("Prefab/FX/FX_EN_ClamAfter", Owner()->Position(), GoneSeconds, Owner());
}

void RelayAttendanceModel::OnUpdate(float) {
    if (!m_isInit || UserData::Level < m_unlockLevel) return;
    const AttendanceData* bottle = AttendanceContainer::Unlocked(m_attendanceID);
    const bool isTaken = bottle && !bottle->IsDue();
    if (!IsShown())
        ShowStage();
    else if (isTaken)
        GoAway();
    if (!bottle || m_calendar->UnlockProductID == 0) return;
    if (isTaken) {
        HideBubble();
    } else if (!m_purchase) {
        // Raises the bubble as soon as an unlocked bottle is due, once. For later days m_purchase
        // is already set, and OnModel raises it after the entrance.
        m_purchase = true;
        RaiseBubble(DueIcon);
    }
}

// Without an icon, it has that of its template.
void RelayAttendanceModel::RaiseBubble(std::string_view icon) {
    // Drops the old bubble first, so that one at most is up.
    HideBubble();
    m_floatingUI = FloatingUI::Get(FloatingUI::RelayAttendance, Island::Instance()->WorldSpaceCanvas());
    if (!m_floatingUI) return;
    m_floatingUI->Active(&*m_uiTarget);
    m_floatingUI->SetPays(AttendanceContainer::Unlocked(m_attendanceID) != nullptr);
    if (!icon.empty()) m_floatingUI->SetIcon(icon);
    m_floatingUI->SetCallBack([this] { OnOpen(); });
}

void RelayAttendanceModel::HideBubble() {
    if (m_floatingUI) m_floatingUI->Owner()->SetActive(false);
    m_floatingUI = nullptr;
}

void RelayAttendanceModel::OnTouchEvent(const glm::vec3& screenPoint) {
    TouchableObject::OnTouchEvent(screenPoint);
    if (IsShown() && !UIManager::Instance().IsInAnotherMode()) OnOpen();
}

// Reached by a tap on the bubble or the model, both of which appear only once m_calendar is known.
void RelayAttendanceModel::OnOpen() {
    SoundManager::Instance().PlaySFX("Sound/FX/Button/SD_Ui_etc_06");
    VisitCalendar(*m_calendar);
}
