#pragma once

#include "ui/ui_component.h"

class BigInt;
struct DSItem;

// An item in a cell: its picture, how many, and the small mark of what it is for. A tap shows it at large. Templates
// make one with the style `itemSlot`, or use UI/Common/UIItemSlot.
class UIItemSlot : public UIComponent {
public:
    void Set(int32_t itemID);
    void Set(int32_t itemID, const BigInt& count);
    void Set(int32_t itemID, std::string_view typeIcon);         // with another mark, by its path
    void Set(const std::string& icon, const std::string& text);  // something that isn't an item, by its picture's path

    void OnCreate() override;

private:
    void Show(const Sprite* icon, std::string text, const Sprite* mark);

    const DSItem* m_item = nullptr;
};
