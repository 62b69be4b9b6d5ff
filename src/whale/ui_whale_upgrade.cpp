/*
 * Announces the whale's new level: the level before and after, whether its body has changed, and
 * the buildings that the level opens. OnShow reads UserData::Level as the level already reached,
 * so it must have been raised before the screen is shown. The buildings are copies of one template
 * row that spring up one after another.
 */
#include "common/game_util.h"
#include "common/tables/facility_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "data/localization.h"
#include "data/words.h"
#include "hud/whale_name.h"
#include "player/user_data.h"
#include "ui/copied_rows.h"
#include "ui/screen_samples.h"
#include "ui/spring_up.h"
#include "ui/ui_manager.h"

namespace {
constexpr int32_t HasGrown = 66, LooksDifferent = 67;

// A level without a row gives an empty name, which the comparison in OnShow takes like any other
// body.
std::string BodyAt(int32_t level) {
    const auto* row = RowOf<DSWhale_Level>(level);
    return row ? row->Model : "";
}
}  // namespace

// A building that there may be from now on.
class OpenedBuilding : public UIComponent {
public:
    void Set(const DSFacilities& building) {
        SetIcon("Icon", building.Icon);
        SetText("Name", Localization::GetText(building.Title_));
    }
};
REGISTER_COMPONENT(OpenedBuilding);

// The whale has reached a new level.
class UIWhaleUpgrade : public UIBase {
public:
    void OnCreate() override {
        UIBase::OnCreate();
        AddClickListener<&UIWhaleUpgrade::Hide>("Btn_Ok");
    }
    void OnShow() override {
        constexpr float LookingSeconds = 1;  // the first taps were to hurry what grew
        UIBase::OnShow();
        UIManager::Instance().SetScreenLock(LookingSeconds);
        const int32_t level = UserData::Level;
        SetText("NameText", WhaleName());
        SetText("DescText", Text(BodyAt(level) == BodyAt(level - 1) ? HasGrown : LooksDifferent));
        SetText("LevelText", GameUtil::Format(Text(Words::Level), level));
        SetText("Prev", std::to_string(level - 1));
        SetText("Next", std::to_string(level));
        ShowBuildings(level);
    }
    FIELDS_AFTER(UIBase, m_building)

private:
    void ShowBuildings(int32_t level) {
        constexpr float UntilThePanelStands = 0.4f, Pause = 0.15f;
        float delay = UntilThePanelStands;
        m_buildings.Begin(*m_building);
        for (const DSFacilities& building : TableDataManager::TableOf<DSFacilities>()) {
            // Only what opens at exactly this level is new; buildings of lower levels were there
            // before.
            if (building.UnlockLevel != level) continue;
            OpenedBuilding& shown = m_buildings.Next();
            shown.Set(building);
            // Three buildings start after 0.4, 0.55 and 0.7 seconds, each 0.15 after the one
            // before.
            SpringUp(*shown.Owner(), delay);
            delay += Pause;
        }
        // The delay has grown only if a building was shown, so the whole panel goes off when there
        // is none.
        Ref(m_building->Owner()->Parent())->SetActive(delay > UntilThePanelStands);
    }

    Ref<OpenedBuilding> m_building;  // the template fills it
    CopiedRows<OpenedBuilding> m_buildings;
};
REGISTER_SCREEN(UIWhaleUpgrade);
