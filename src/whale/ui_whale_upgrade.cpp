#include "common/game_util.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "data/localization.h"
#include "data/words.h"
#include "hud/whale_name.h"
#include "player/user_data.h"
#include "ui/screen_samples.h"

namespace {
constexpr int32_t HasGrown = 66, LooksDifferent = 67;

std::string BodyAt(int32_t level) {
    const auto* row = RowOf<DSWhale_Level>(level);
    return row ? row->Model : "";
}
}  // namespace

// The whale has reached a new level.
class UIWhaleUpgrade : public UIBase {
public:
    void OnCreate() override {
        UIBase::OnCreate();
        for (const char* name : {"Dimmed", "Btn_Ok"}) AddClickListener<&UIWhaleUpgrade::Hide>(name);
    }
    void OnShow() override {
        UIBase::OnShow();
        const int32_t level = UserData::Level;
        SetText("NameText", WhaleName());
        SetText("DescText", Text(BodyAt(level) == BodyAt(level - 1) ? HasGrown : LooksDifferent));
        SetText("LevelText", GameUtil::Format(Text(Words::Level), level));
        SetText("Prev", std::to_string(level - 1));
        SetText("Next", std::to_string(level));
    }
};
REGISTER_SCREEN(UIWhaleUpgrade);
