#pragma once

#include "ui/ui_base.h"

// The whale speaks, in a bubble on its back that leaves its face in view.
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

private:
    void Say();
};
