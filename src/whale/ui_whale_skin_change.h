#pragma once

#include "engine/interface/recycling_list.h"
#include "ui/ui_base.h"

class WhaleSkin;
struct DSWhale_Color;

// Another colour for the whale, out at sea: a row of those that the player has, and the whale above it. The island's
// sea follows when one is back.
class UIWhaleSkinChange : public UIBase {
public:
    struct UIArgument : Argument {
        WhaleSkin* m_skin = nullptr;
        std::function<void()> m_callback;  // once it has closed
    };

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh() override;
    void Hide() override;

    void OnEquipColor(int32_t key);  // the worn one comes off
    void OnUnEquipColor(int32_t key);
    // Dyes the whale for a look, whatever is worn.
    void SetColor(const DSWhale_Color& color);
    void ResetColor();

    FIELDS_AFTER(UIBase, m_loopGridView)

private:
    void Fill();
    void Wear(int32_t key);
    void OnShowMoreList();
    SceneObject* OnGetItemByIndex(int index);

    Ref<RecyclingList> m_loopGridView;
    std::vector<int32_t> m_datas;  // the colours of its cells
    Ref<WhaleSkin> m_skin;
    std::function<void()> m_callback;
};
