#pragma once

#include "engine/interface/recycling_list.h"
#include "ui/cupboard_rows.h"
#include "ui/ui_base.h"

// The shelf of the aquarium: all pets or all decorations that there are, those that the player has on top.
class UIAquariumResourcesPopup : public UIBase {
public:
    enum class ListType : uint8_t { Deco, Pet };
    struct UIArgument : Argument {
        ListType m_listType = ListType::Deco;
    };

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh() override;

    FIELDS_AFTER(UIBase, m_loopListView)

private:
    void Fill(RecyclingView::Scroll scroll);
    SceneObject* OnGetItemByIndex(int index);

    ListType m_listType = ListType::Deco;
    Ref<RecyclingList> m_loopListView;
    std::vector<CupboardRow> m_datas;
};
