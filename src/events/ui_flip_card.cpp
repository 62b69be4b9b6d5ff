/*
 * Shows a guide page whose start and close buttons do the same: hide it and open the game board.
 */
#include "events/ui_flip_card.h"

#include "events/ui_flip_card_game.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIFlipCard);

void UIFlipCard::OnCreate() {
    UIBase::OnCreate();
    for (const char* name : {"Btn_Start", "Btn_Close"}) AddClickListener<&UIFlipCard::StartGame>(name);
}

void UIFlipCard::StartGame() {
    Hide();
    UIManager::Instance().ShowUI("UIFlipCardGame");
}
