#pragma once

#include "engine/interface/recycling_list.h"
#include "ui/cupboard_rows.h"
#include "ui/ui_base.h"

// The whale's cupboard: all its colours, or all things of a kind to set upon it, and below them what the player doesn't
// have yet.
class UIWhaleResourcesPopup : public UIBase {
public:
    enum class ListType : uint8_t { Color, Parts };
    struct UIArgument : Argument {
        ListType m_listType = ListType::Color;
        std::string m_group;
        // Told which list is open, also when it closes. Without it there are no tabs to choose another one.
        std::function<void(ListType, const std::string& group)> m_onChangedValue;
    };
    static UIArgument Sample();

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh() override;
    void OnHide() override;

    FIELDS_AFTER(UIBase, m_loopListView)

private:
    void OnShowColor();
    void OnShowParts(std::string group);
    void Fill(RecyclingView::Scroll scroll);
    SceneObject* OnGetItemByIndex(int index);
    void Tell() const;

    ListType m_listType = ListType::Color;
    std::string m_selectedParts;  // the group that was shown last
    Ref<RecyclingList> m_loopListView;
    std::vector<CupboardRow> m_datas;
    std::function<void(ListType, const std::string& group)> m_onChangedValue;
};
