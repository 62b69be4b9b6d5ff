#pragma once

#include <algorithm>
#include <type_traits>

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

    virtual void OnClose();  // with the look at them

protected:
    // The screen has appeared, or goes on to somebody else.
    virtual void Open(bool first);
    virtual void Set() = 0;  // shows whom the argument names
    virtual void SetMode(Mode mode);
    Mode CurrentMode() const { return m_mode; }
    // None when that has failed.
    virtual void CompletedTakeShot(std::shared_ptr<Texture> picture);

    // Goes on to whoever comes so many places behind somebody in a list, round and round, until visit answers that they
    // are there. For who isn't in the list, it begins at its end.
    template<class T, class Visit>
    static void VisitNeighbour(const std::vector<T>& all, const std::type_identity_t<T>& present, int step,
                               const Visit& visit) {
        const auto count = std::ssize(all);
        auto place = std::ranges::find(all, present) - all.begin();
        if (place == count) place = step > 0 ? -1 : 0;
        for (auto left = count; left > 0; --left) {
            place = (place + step + count) % count;
            if (visit(all[static_cast<size_t>(place)])) return;
        }
    }

private:
    Mode m_mode = Mode::Info;
    Ref<UICameraSelector> m_selector;
};
