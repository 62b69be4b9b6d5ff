#pragma once

#include "ui/ui_base.h"

class UICameraSelector;

// The base of screens about somebody near by, at whom the camera looks and who can be photographed. Their templates
// have "Menu" and "Camera", of which one shows; Btn_Camera and Btn_Info lead from one to the other, and Btn_Close1 and
// Btn_Close2 away from both. "Camera" holds a UICameraSelector.
class UICloseLook : public UIBase {
public:
    enum class Mode : uint8_t { Info, Camera };
    struct UIArgument : Argument {
        Mode m_mode = Mode::Info;
    };

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh(ArgumentPtr argument) override;
    void OnRefresh() override;
    bool AndroidFunc_GoBack() override;

    virtual void OnClose();  // with the look at them

protected:
    virtual void Set() = 0;  // shows whom the argument names
    virtual void SetMode(Mode mode);

    // Goes on to whoever comes so many places behind somebody in a list, round and round, until visit answers that they
    // are there. For who isn't in the list, it begins at its end.
    static void VisitNeighbour(const std::vector<int32_t>& all, int32_t present, int step,
                               const std::function<bool(int32_t id)>& visit);

private:
    void Open();

    Mode m_mode = Mode::Info;
    Ref<UICameraSelector> m_selector;
};
