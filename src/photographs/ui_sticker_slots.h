#pragma once

#include "ui/ui_component.h"

struct DSStickerpack;
struct DSStickerpack_List;

// The tab of a pack of stickers, in the list of all packs.
class UIStickerPackSlot : public UIComponent {
public:
    void Set(bool selected, const DSStickerpack& pack, std::function<void(int32_t key)> callback);
};

// A sticker to choose.
class UIStickerSlot : public UIComponent {
public:
    void Set(const DSStickerpack_List& sticker, std::function<void(const DSStickerpack_List&)> callback);
};
