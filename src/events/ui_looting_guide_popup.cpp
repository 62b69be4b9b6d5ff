#include "ui/screen_samples.h"

// A page on the same beach: how treasures become bottles, and bottles something beautiful.
class UILootingGuidePopup : public UIBase {
public:
    void OnCreate() override {
        UIBase::OnCreate();
        AddClickListener<&UILootingGuidePopup::Hide>("Btn_Close");
    }
};
REGISTER_SCREEN(UILootingGuidePopup);
