#pragma once

#include "photographs/ui_close_look.h"

class ChildData;
class CountdownTimer;

// A child near by: how long it still grows, what stands in for that time, and another name.
class UIChildFocusing : public UICloseLook {
public:
    struct UIArgument : UICloseLook::UIArgument {
        ChildData* m_model = nullptr;
    };

    void OnCreate() override;
    void OnRefresh() override;

    FIELDS_AFTER(UIBase, m_info)

private:
    void Set() override;
    void SetMode(Mode mode) override;
    void SetSkips();
    void UpdateTimer(float remain);
    void CompleteTimer();
    bool MayPay();
    void OnGrowthUp();
    void OnAdvertisementPass();
    std::function<void()> Grows();
    void GrowNow();
    void OnChangeNickName();

    // None once it has grown up.
    ChildData* Child() const;

    std::string m_key;  // of the child
    Ref<SceneObject> m_info;
    Ref<CountdownTimer> m_timer;
};
