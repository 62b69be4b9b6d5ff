/*
 * Tells the player that the whale's body went from one stage to the next, as the row of the
 * current level has it.
 */
#include "common/game_util.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "data/localization.h"
#include "player/user_data.h"
#include "ui/screen_samples.h"

// The whale has a new body.
class UIWhaleVisualChange : public UIBase {
public:
    void OnCreate() override {
        UIBase::OnCreate();
        for (const char* name : {"Btn_Ok", "Dimmed"}) AddClickListener<&UIWhaleVisualChange::Hide>(name);
    }
    void OnShow() override {
        UIBase::OnShow();
        const auto* row = TableDataManager::GetData<DSWhale_Level>(UserData::Level);
        if (!row) return;
        constexpr int32_t StageText = 75;
        // The row names the stage that is left: a value of 2 reads as 2 before and 3 after.
        SetText("Prev", GameUtil::Format(Text(StageText), row->VisualChangeAnimation));
        SetText("Next", GameUtil::Format(Text(StageText), row->VisualChangeAnimation + 1));
    }
};
REGISTER_SCREEN(UIWhaleVisualChange);
