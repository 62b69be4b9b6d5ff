#pragma once

#include "ui/ui_component.h"

struct DSItem;

// One of the two presents of a level.
class UISeasonPassRewardSlot : public UIComponent {
public:
    void OnCreate() override;
    void Set(int32_t level, bool pay, int32_t packageID, bool rewarded, bool locked);

private:
    // Takes it, or shows what it is, or how to get what lies behind glass.
    void OnRewardGet();

    int32_t m_level = 0;
    bool m_pay = false;     // it comes with the pass
    bool m_active = false;  // it can be taken
    const DSItem* m_item = nullptr;
};

// A level of the season with the path that leads up to it, its free present and that of the pass.
class UISeasonPassProgressSlot : public UIComponent {
public:
    void Set(int32_t level, int32_t currentLevel);
    FIELDS_AFTER(UIComponent, m_way, m_free, m_pay)

private:
    Ref<SceneObject> m_way;  // winds to the other side at every second level
    Ref<UISeasonPassRewardSlot> m_free;
    Ref<UISeasonPassRewardSlot> m_pay;
};
