/*
 * Fills the slots of the sticker picker and hands a click on to the callback given.
 */
#include "photographs/ui_sticker_slots.h"

#include "common/tables/general_rows.h"

REGISTER_COMPONENT(UIStickerPackSlot);
REGISTER_COMPONENT(UIStickerSlot);

void UIStickerPackSlot::Set(bool selected, const DSStickerpack& pack, std::function<void(int32_t)> callback) {
    GetButton("Btn_Select")->SetInteractable(!selected);
    SetIcon("Icon", selected ? pack.On : pack.Off);
    SetClickListener("Btn_Select", [key = pack.Key(), callback = std::move(callback)] { callback(key); });
}

void UIStickerSlot::Set(const DSStickerpack_List& sticker, std::function<void(const DSStickerpack_List&)> callback) {
    SetIcon("Sticker", sticker.Sticker);
    // Holds a reference to the row, not a copy: the row must outlive this listener.
    SetClickListener("Sticker", [&sticker, callback = std::move(callback)] { callback(sticker); });
}
