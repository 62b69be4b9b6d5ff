#include "ui/screen_samples.h"

// The aquarium has opened.
class UIAquariumUnLcokedPopup : public UIBase {
public:
    void OnCreate() override {
        UIBase::OnCreate();
        AddClickListener<&UIAquariumUnLcokedPopup::Hide>("Btn_Ok");
    }
};
REGISTER_SCREEN(UIAquariumUnLcokedPopup);
