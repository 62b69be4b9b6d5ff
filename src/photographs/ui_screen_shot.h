#pragma once

#include "ui/ui_base.h"

class RecyclingGrid;
class RecyclingList;
class Texture;
class UIStickerEditor;
struct DSStickerpack;
struct DSStickerpack_List;

// A photograph, for the player to put stickers on, to keep and to share. It has a canvas of its own: what that shows
// without the controls is the picture that leaves the game.
class UIScreenShot : public UIBase {
public:
    struct UIArgument : Argument {
        std::shared_ptr<Texture> m_screenShot;
        std::function<void()> m_callback;  // it was closed
    };
    static UIArgument Sample();
    // Shows a picture that was taken; without one, nothing.
    static void Open(std::shared_ptr<Texture> picture, std::function<void()> callback = {});

    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;

    FIELDS_AFTER(UIBase, m_loopListView, m_loopGridView, m_editor, m_picker, m_captureBoard)

private:
    using OnPicture = std::function<void(const std::string& path, std::shared_ptr<Texture> picture)>;

    void OnClose();
    void ShowEditor();
    void ShowTools();
    void SetWaterMark(bool on);

    void OnSticker();
    void SelectPack(int32_t key);
    void Place(const DSStickerpack_List& sticker);
    void OnSelected(int32_t id);
    void OnDelete(int32_t id);
    void OnDeselect();
    void DeselectAll();
    UIStickerEditor* Selected() const;  // null: none
    void ShowUndo(const UIStickerEditor* sticker);

    void Capture(OnPicture callback);
    void OnSave();
    void ShowSaved(std::shared_ptr<Texture> picture);
    void OnShare(std::string_view application);

    Ref<RecyclingList> m_loopListView;  // of the packs
    Ref<RecyclingGrid> m_loopGridView;  // of the stickers in one
    Ref<SceneObject> m_editor;          // every control
    Ref<SceneObject> m_picker;          // list and grid
    Ref<SceneObject> m_captureBoard;    // shows for a moment what was saved
    std::vector<const DSStickerpack*> m_packs;
    std::vector<const DSStickerpack_List*> m_stickers;
    std::vector<Ref<UIStickerEditor>> m_stickerEditor;  // those on the picture
    int32_t m_packID = 0;
    bool m_isEditor = false;  // the picker is open
    bool m_selectedSticker = false;
    std::shared_ptr<Texture> m_saved;  // the last one, which is shown in small
};
