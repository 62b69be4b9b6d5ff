#pragma once

#include "ui/ui_base.h"

class UICameraSelector;

// Somebody who only passes by, near by: the guest is the picture, and a strip below tells who it is.
class UITravelerFocusing : public UIBase {
public:
    enum class Mode : uint8_t { Info, Camera };
    struct UIArgument : Argument {
        Mode m_mode = Mode::Info;
        std::string m_travelerID;  // its row of the table Traveler
    };
    static ArgumentPtr Sample();

    void OnCreate() override;
    void OnRefresh(ArgumentPtr argument) override;
    void OnRefresh() override;
    void OnShow() override;
    void Hide() override;  // and the look at them
    bool AndroidFunc_GoBack() override;

private:
    void Set();
    void SetMode(Mode mode);
    void ShowTooltip(bool shown);

    Mode m_mode = Mode::Info;
    Ref<UICameraSelector> m_selector;
};
