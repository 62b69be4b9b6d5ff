#pragma once

#include "ui/ui_component.h"

// What another program of the device lays over the game: the store's sheet, a film. It stands above all that is the
// game's own, the input lock and the covers among it, has the back key to itself, and stays when the scene changes. Its
// template begins with the style "outside"; who opens it destroys it.
class OutsideScreen : public UIComponent {
public:
    static bool IsOpen();

    void OnCreate() override;
    void OnFrame() override;

protected:
    virtual void OnCancel() = 0;  // the back key
};
