#pragma once

#include "common/big_int.h"
#include "ui/ui_base.h"

class RecyclingGrid;

// Lists several items that were received, with a title, a message and one button.
class UIRewardItemsPopup : public UIBase {
public:
    struct UIArgument : Argument {
        std::string m_titleText;
        std::string m_messageText;
        std::string m_btnText;
        std::vector<std::pair<int32_t, BigInt>> m_items;
        std::function<void()> m_callback;  // once it is closed
    };
    static UIArgument Sample();

    void OnCreate() override;
    void OnShow() override;

    FIELDS_AFTER(UIBase, m_loopListView)

private:
    SceneObject* OnGetItemByIndex(int index);
    void OnOk();

    Ref<RecyclingGrid> m_loopListView;
    std::vector<std::pair<int32_t, BigInt>> m_datas;
    std::function<void()> m_callback;
};
