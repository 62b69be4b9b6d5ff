#pragma once

#include "ui/ui_base.h"

class Texture;
class UICameraSelector;

// Photo mode: the world without header and footer, and a shutter, until the player goes back.
class UICamera : public UIBase {
public:
    struct UIArgument : Argument {
        bool m_hideCharacterVisibleToggle = false;
        std::function<void()> m_callback;
    };

    // During a close look, which ends with it.
    static void Open(bool hidesPeopleSwitch);
    // Takes the camera to a thing of the world, between these distances from it, until the player closes photo mode.
    // Refused while it looks closely at something.
    static void LookAt(SceneObject& thing, const glm::vec2& cameraArms);

    void OnCreate() override;
    void OnRefresh(ArgumentPtr argument) override;
    void OnRefresh() override;
    void OnShow() override;
    void Hide() override;

    // Runs once, when the player closes the screen, after what was added before.
    void AddCallback(std::function<void()> callback);

private:
    void OnClose();
    void OnTaken(std::shared_ptr<Texture> picture);

    std::vector<std::function<void()>> m_callback;
    Ref<UICameraSelector> m_selector;
};
