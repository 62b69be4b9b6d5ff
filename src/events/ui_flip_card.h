#pragma once

#include "ui/ui_base.h"

// How the picnic's cards are played, in three pictures.
class UIFlipCard : public UIBase {
public:
    void OnCreate() override;

private:
    void StartGame();
};
