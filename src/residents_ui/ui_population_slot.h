#pragma once

#include "ui/ui_component.h"

struct DSCharacter;
struct DSNpc;

// A face in the album: a kind of inhabitant, or of helper.
class UIPopulationSlot : public UIComponent {
public:
    void Set(const DSCharacter& data, std::function<void()> callback);
    // One whose facility is missing: the way to get them.
    void SetLock(const DSCharacter& data);
    void Set(const DSNpc& data, std::function<void()> callback);

    void OnCreate() override;

private:
    void OnClick();
    void OnNotEnough();
    void ShowIf(std::string_view image, bool shown);  // where the slot has it

    std::function<void()> m_callback;
};
