#pragma once

#include "net/given_items.h"
#include "ui/ui_base.h"

class ClipPlayer;
class ModelStage;

// A present that the diver has brought fills the screen, opens by itself, and shows what is in it.
class UIPlayGiftRewardGet : public UIBase {
public:
    using Items = WebRequestAPI::Items;
    struct UIArgument : Argument {
        int32_t m_playGiftID = 0;
        std::function<void(const Items& given)> m_callback;  // when the player closes it
    };

    void OnCreate() override;
    void OnShow() override;

    // Called by its clip.
    void OpenShellFish();
    void OnHideSkip();

    FIELDS_AFTER(UIBase, m_animation)

private:
    void OnRewardGet(const Items& previous, const Items& drawn, const Items& guaranteed);
    void ShowDrawn(const Items& previous, const Items& drawn);
    void ShowGuaranteed(const Items& guaranteed);
    void ShowModel();
    void OnOk();

    Ref<ClipPlayer> m_animation;  // of the screen
    Ref<ClipPlayer> m_model;      // of the present; its default clip opens it
    Ref<ModelStage> m_root;
    Ref<SceneObject> m_effect;
    int32_t m_playGiftID = 0;
    std::function<void(const Items& given)> m_callback;
    Items m_given;  // what is shown in the world afterwards
};
