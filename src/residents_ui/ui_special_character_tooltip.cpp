/*
 * Fills a tooltip with a special visitor's title and, for a visitor whose stay can run out, the
 * days left and the length of a full stay. It also turns the function of such a visitor into the
 * path of a header sprite.
 */
#include "residents_ui/ui_special_character_tooltip.h"

#include <algorithm>

#include "common/game_util.h"
#include "data/localization.h"
#include "hud/time_text.h"
#include "net/server_sync_time.h"
#include "player/special_container.h"

REGISTER_COMPONENT(UISpecialCharacterTooltip);

namespace {
constexpr int32_t StaysText = 926, LeftText = 927;
constexpr int32_t MinutesPerDay = 24 * 60;
}  // namespace

void UISpecialCharacterTooltip::Set(int32_t specialID) {
    const auto* visitor = TableDataManager::GetData<DSSpecial>(specialID);
    if (!visitor) return;
    if (const auto* setting = RowOf<DSSpecial_Setting>(visitor->Function))
        SetText("TitleText", Localization::GetText(setting->Title_));
    if (visitor->UseExpired != 1) return;
    const SpecialData* record = UserData::UserSpecial->Get(specialID);  // none once their time is over
    const double seconds = record ? record->m_expiredDate.SecondsSince(Now()) : 0;
    // The cast drops the fraction, so 36 hours left show as 1 day and 23 hours as 0. A date
    // already past gives negative seconds, which max raises to 0.
    const int days = std::max(static_cast<int>(seconds / DateTime::SecondsPerDay), 0);
    SetText("TimeText", DaysText(LeftText, days));
    // ExpiredValue counts minutes: 4320 / 1440 makes 3 days.
    SetText("InfoText", GameUtil::Format(Text(StaysText), visitor->ExpiredValue / MinutesPerDay));
}

std::string UISpecialCharacterTooltip::SignOf(const DSSpecial& visitor) {
    static constexpr std::pair<std::string_view, std::string_view> Signs[]{
        {"luxury", "gold"}, {"lovely", "heart"}, {"bling", "stone"}, {"time", "time"}, {"business", "business"}};
    for (const auto& [kind, sign] : Signs)
        if (GameUtil::IsSameWord(visitor.Function, kind))
            return fmt::format("UI/Header/Resources/UI_Main_moneysection_{}", sign);
    return {};
}
