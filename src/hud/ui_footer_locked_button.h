#pragma once

#include "common/account/guide_field.h"
#include "ui/ui_component.h"

// Keeps a button closed until the player has been through a guide. Its child Lock lies over the button, and says why.
class UIFooterLockedButton : public UIComponent {
public:
    // Opens the button of a screen that waits for this guide.
    static void Unlock(SceneObject& screen, GuideField field);

    // Plays the animations "UnLock" of its template first.
    void OnUnLock();

    void OnCreate() override;

    int32_t m_toastID = 0;                 // a text of the tables; 0 for none
    std::function<std::string()> m_later;  // what it says once that has come true; nothing before
    GuideField m_field{};
    Ref<Button> m_button;  // its own, unless the template names another
    Ref<SceneObject> m_lock;
    std::vector<Ref<SceneObject>> m_unlockObjs;  // there only while it is open
    FIELDS_AFTER(UIComponent, m_toastID, m_field, m_button, m_lock, m_unlockObjs)

private:
    void OnLocked();
    void UnLocked();
    void Open(bool open);

    std::vector<Ref<EasedAnimation>> m_lockTweens;
};
