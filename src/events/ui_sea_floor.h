#pragma once

#include "ui/ui_base.h"

// The base of the screens on the bottom of the sea, where the surprise chest lies: one sees the same place from another
// spot on each of them.
class UISeaFloor : public UIBase {
public:
    void OnCreate() override;
    FIELDS_AFTER(UIBase, m_view)

protected:
    // The coral key's shop, in place of this screen.
    void OnShop();
    void OnInfo();  // how likely each thing in the chest is
    // Closes a screen that one has come to from the chest, and shows that again.
    void HideForHub();

    static int32_t BoxID();
    // What is there to be seen; null without a stage.
    SceneObject* Floor() const { return m_floor.Get(); }

private:
    std::string m_view;  // a template
    Ref<SceneObject> m_floor;
};
