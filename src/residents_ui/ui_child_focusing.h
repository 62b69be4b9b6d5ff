#pragma once

#include "ui/ui_base.h"

class ChildData;
class CountdownTimer;
class OpacityGroup;
class UICameraSelector;

// A child near by: how long it still grows, what stands in for that time, and another name.
class UIChildFocusing : public UIBase {
public:
    enum class Mode : uint8_t { Info, Camera };
    struct UIArgument : Argument {
        Mode m_mode = Mode::Info;
        ChildData* m_model = nullptr;
    };

    void OnCreate() override;
    void OnShow() override;
    bool AndroidFunc_GoBack() override;

    FIELDS_AFTER(UIBase, m_info)

private:
    void SetMode(Mode mode);
    void SetSkips();
    void UpdateTimer(float remain);
    void CompleteTimer();
    bool MayPay();
    void OnGrowthUp();
    void OnAdvertisementPass();
    void GrowNow();
    void OnChangeNickName();
    void OnClose();

    // None once it has grown up.
    ChildData* Child() const;

    std::string m_key;  // of the child
    Ref<SceneObject> m_info;
    Mode m_mode = Mode::Info;
    Ref<CountdownTimer> m_timer;
    Ref<OpacityGroup> m_group;
    Ref<UICameraSelector> m_selector;
};
