#pragma once

#include "ui/ui_component.h"

struct DSCharacter_Prop;

// Something to wear, with a button that chooses it.
class UICharacterPropSlot : public UIComponent {
public:
    using OnProp = std::function<void(const DSCharacter_Prop&)>;

    void Set(const DSCharacter_Prop& data, OnProp callback);
    // The whole picture of that path; a missing one changes nothing.
    static void SetTexture(std::string_view path, Image& image);

    void OnCreate() override;

private:
    const DSCharacter_Prop* m_data = nullptr;
    OnProp m_callback;
};
