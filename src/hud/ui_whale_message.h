#pragma once

#include "ui/ui_base.h"

// The whale speaks, in words along the lower edge that leave its face in view.
//
//     UIWhaleMessage::Open(Text(Words::FeelBrandNew));
class UIWhaleMessage : public UIBase {
public:
    struct UIArgument : Argument {
        std::string m_message;
    };
    static UIArgument Sample();
    static void Open(std::string message);

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh(ArgumentPtr argument) override;
    bool AndroidFunc_GoBack() override;

private:
    void Say();
};
