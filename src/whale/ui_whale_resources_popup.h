#pragma once

#include "ui/ui_base.h"

class Blowhole;
class WhaleSkin;

// The whale's cupboard: all its colours, or all things of a kind to set upon it, and below them what the player doesn't
// have yet.
class UIWhaleResourcesPopup : public UIBase {
public:
    enum class ListType : uint8_t { Color, Parts };
    struct UIArgument : Argument {
        ListType m_listType = ListType::Color;
        Blowhole* m_model = nullptr;
        WhaleSkin* m_skin = nullptr;
        std::string m_group;
        // Told which list is open, also when it closes.
        std::function<void(ListType, const std::string& group)> m_onChangedValue;
    };
};
