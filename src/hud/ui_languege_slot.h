#pragma once

#include "data/localization.h"
#include "ui/ui_component.h"

struct DSLanguege;

// A language on offer, in its own letters.
class UILanguegeSlot : public UIComponent {
public:
    using OnSelect = std::function<void(const std::string& display, SystemLanguage language)>;
    void Set(const DSLanguege& row, OnSelect callback);
};
