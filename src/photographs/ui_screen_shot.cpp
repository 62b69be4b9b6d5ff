/*
 * Shows a fresh picture and lets the player decorate, save and share it. The editor is held back
 * until the camera quest panel, if one is up, has been answered. Stickers are UIStickerEditor
 * objects on top of the picture, and m_isEditor and m_selectedSticker together decide which strip
 * of tools shows. Saving and sharing capture the canvas anew, so that stickers and water mark get
 * into the file. OnHide clears stickers, textures and argument for the next picture.
 */
#include "photographs/ui_screen_shot.h"

#include "common/tables/general_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/background.h"
#include "engine/files.h"
#include "engine/interface/canvas.h"
#include "engine/interface/rect.h"
#include "engine/interface/recycling_grid.h"
#include "engine/interface/recycling_list.h"
#include "engine/picture/texture.h"
#include "engine/sharing.h"
#include "engine/text_template.h"
#include "photographs/album.h"
#include "photographs/screenshot_manager.h"
#include "photographs/ui_camera_quest.h"
#include "photographs/ui_sticker_editor.h"
#include "photographs/ui_sticker_slots.h"
#include "ui/game_notification_manager.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"
#include "ui/ui_tween_manager.h"

REGISTER_SCREEN(UIScreenShot);

namespace {
// The buttons that share with one application, if the player has it.
constexpr std::pair<const char*, const char*> Applications[] = {
    {"Btn_Facebook", "facebook"}, {"Btn_Twitter", "twitter"}, {"Btn_Instagram", "instagram"}};

// The same picture as a JPEG beside it, which is smaller to send.
std::string SaveAsJpeg(const std::string& png) {
    // The private file functions take names relative to Files::Home(), while `png` is a full path,
    // so only its file name is used. For a picture ab.png, this reads ab.png in the private folder
    // and writes ab.jpg beside it.
    const std::string folder = std::string(PrivateCopies::Folder) + "/";
    const std::filesystem::path path(png);
    const auto file = Files::ReadPrivate(folder + path.filename().string());
    const auto picture =
        file ? Pixels::Decode({reinterpret_cast<const uint8_t*>(file->data()), file->size()}) : std::nullopt;
    // An empty string stands for failure, whether in reading, decoding or writing; OnShare turns
    // it into a toast.
    if (!picture) return {};
    const std::vector<uint8_t> bytes = picture->EncodeJpeg();
    const std::string name = folder + path.stem().string() + ".jpg";
    const bool isSaved = Files::WritePrivate(name, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
    return isSaved ? (Files::Home() / name).string() : std::string();
}

// In the middle of the picture, or as near to it as there is room beside the others; in a crowd, where most is left.
glm::vec2 FreePlace(std::span<const Ref<UIStickerEditor>> others) {
    static constexpr float Step = 288, Room = 96;  // one and a half, and half of a sticker
    static constexpr glm::vec2 Places[] = {{0, 0},   {1, 0}, {-1, 0}, {0, 1}, {0, -1}, {1, 1},  {-1, 1}, {1, -1},
                                           {-1, -1}, {0, 2}, {0, -2}, {1, 2}, {-1, 2}, {1, -2}, {-1, -2}};
    // Rates each place by the distance to its nearest sticker, capped at Room, and takes the first
    // of the best. Without stickers all rate 96 and the centre wins. If one lies 0 from the centre
    // and 96 or more from {1, 0}, the result is (288, 0). Without the cap the farthest place would
    // win instead of the first with enough room.
    return Step * std::ranges::max(Places, {}, [others](const glm::vec2& place) {
               float room = Room;
               for (const Ref<UIStickerEditor>& each : others) room = std::min(room, each->DistanceTo(Step * place));
               return room;
           });
}
}  // namespace

UIScreenShot::UIArgument UIScreenShot::Sample() {
    return {.m_screenShot = std::make_shared<Texture>(GetSprite("Sprites/Sky")->Colours())};
}

void UIScreenShot::Open(std::shared_ptr<Texture> picture, std::function<void()> callback) {
    if (!picture) return;
    UIManager::Instance().ShowUI<UIScreenShot>({.m_screenShot = std::move(picture), .m_callback = std::move(callback)});
}

void UIScreenShot::OnCreate() {
    UIBase::OnCreate();
    for (const char* name : {"Btn_Close1", "Btn_Close2", "Btn_Done"}) AddClickListener<&UIScreenShot::OnClose>(name);
    // The buttons are named for the state they show, so tapping On switches the mark off.
    AddClickListener("Btn_WaterMarkOn", "SetWaterMark", [this] { SetWaterMark(false); });
    AddClickListener("Btn_WaterMarkOff", "SetWaterMark", [this] { SetWaterMark(true); });
    const auto changes = [this](std::string_view button, void (UIStickerEditor::*change)()) {
        AddClickListener(button, "OnChange", [this, change] {
            if (UIStickerEditor* sticker = Selected()) (sticker->*change)();
            // Also runs with nothing selected: Selected() is null then, and both buttons are
            // disabled.
            ShowUndo(Selected());
        });
    };
    changes("Btn_Reset", &UIStickerEditor::OnReset);
    changes("Btn_Undo", &UIStickerEditor::OnUndo);
    AddClickListener<&UIScreenShot::OnDeselect>("ScreenShot");
    AddClickListener<&UIScreenShot::OnSticker>("Btn_Sticker");
    AddClickListener<&UIScreenShot::OnSave>("Btn_Save");
    AddClickListener("Btn_Share", "OnShare", [this] { OnShare({}); });
    for (const auto& [button, application] : Applications)
        AddClickListener(button, "OnShare", [this, application] { OnShare(application); });
}

void UIScreenShot::OnShow() {
    UIBase::OnShow();
    m_isEditor = m_selectedSticker = false;
    ShowTools();
    const auto argument = GetArgument<UIArgument>();
    // The view gets a plain pointer, so the argument has to keep the picture meanwhile. OnHide
    // therefore clears the view first and the argument last.
    m_rawImageList["ScreenShot"]->SetTexture(argument ? argument->m_screenShot.get() : nullptr);
    for (const auto& [button, application] : Applications)
        GetButton(button)->Owner()->SetActive(!Sharing::Instance().FindApplication(application).empty());
    m_editor->SetActive(false);
    UIManager& screens = UIManager::Instance();
    // A failed shot does not come this far, as Open returns without a picture, so it leaves the
    // quest uncompleted.
    if (!screens.IsShowUI<UICameraQuest>()) return ShowEditor();
    screens.GetUI<UICameraQuest>()->CompleteQuest(WhileThere(this, &UIScreenShot::ShowEditor));
}

void UIScreenShot::OnHide() {
    UIBase::OnHide();
    // The list is emptied before the first sticker is destroyed, so whatever looks through it
    // meanwhile finds none that is about to go.
    for (const Ref<UIStickerEditor>& each : std::exchange(m_stickerEditor, {}))
        if (each) each->Owner()->Destroy();
    SetActive("WaterMark", false);
    m_captureBoard->SetActive(false);
    for (const char* name : {"ScreenShot", "Capture"}) m_rawImageList[name]->SetTexture(nullptr);
    m_saved.reset();
    SetArgument(nullptr);  // with the picture
}

// From stickers back to the menu, and from there out of the screen.
void UIScreenShot::OnClose() {
    // With m_isEditor cleared first, OnDeselect leads to the menu even if the picker was open
    // behind a selected sticker. A tap on the picture calls OnDeselect alone, keeps m_isEditor and
    // so returns to the picker.
    if (m_isEditor || m_selectedSticker) {
        m_isEditor = false;
        return OnDeselect();
    }
    // Held here because hiding drops the screen's own argument in OnHide, and the callback is
    // still needed after that.
    const auto argument = GetArgument<UIArgument>();
    Hide();
    if (argument && argument->m_callback) argument->m_callback();
}

void UIScreenShot::ShowEditor() {
    m_editor->SetActive(true);
    SetWaterMark(true);
}

// One strip of tools at a time.
void UIScreenShot::ShowTools() {
    // A selected sticker comes before the picker: with both flags set only Tools shows, with
    // m_isEditor alone only the picker, with neither only Menu.
    SetActive("Tools", m_selectedSticker);
    m_picker->SetActive(m_isEditor && !m_selectedSticker);
    SetActive("Menu", !m_isEditor && !m_selectedSticker);
}

void UIScreenShot::SetWaterMark(bool on) {
    GetButton("Btn_WaterMarkOn")->Owner()->SetActive(on);
    GetButton("Btn_WaterMarkOff")->Owner()->SetActive(!on);
    SetActive("WaterMark", on);
    if (!on) return;
    // Rewound first, so the mark's animation starts from its beginning each time it is switched
    // on.
    UITweenManager::Instance().RewindTween(UIName(), "WaterMark");
    UITweenManager::Instance().PlayTween(UIName(), "WaterMark");
}

void UIScreenShot::OnSticker() {
    DeselectAll();
    m_packs.clear();
    // The rows are kept by address and stay the table's own, so this list must not outlive them.
    for (const DSStickerpack& pack : TableDataManager::TableOf<DSStickerpack>()) m_packs.push_back(&pack);
    // front() below needs at least one pack; without any, the tools stay as they are.
    if (m_packs.empty()) return;
    m_isEditor = true;
    m_selectedSticker = false;
    ShowTools();
    SelectPack(m_packs.front()->Key());
}

void UIScreenShot::SelectPack(int32_t key) {
    m_packID = key;
    m_stickers.clear();
    for (const DSStickerpack_List& sticker : RowsOf<DSStickerpack_List>(key)) m_stickers.push_back(&sticker);
    // The packs begin anew with each choice as well, so that the highlight moves to the slot whose
    // key is now m_packID.
    m_loopListView->Begin(static_cast<int>(m_packs.size()), [this](int index) {
        auto* slot = m_loopListView->NewItem<UIStickerPackSlot>("UIStickerPackSlot");
        const DSStickerpack& pack = *m_packs[index];
        slot->Set(pack.Key() == m_packID, pack, [this](int32_t chosen) { SelectPack(chosen); });
        return slot->Owner();
    });
    // m_stickers has to be filled before this, since both the count and the slots' indices refer
    // to it.
    m_loopGridView->Begin(static_cast<int>(m_stickers.size()), [this](int index) {
        auto* slot = m_loopGridView->NewItem<UIStickerSlot>("UIStickerSlot");
        slot->Set(*m_stickers[index], [this](const DSStickerpack_List& sticker) { Place(sticker); });
        return slot->Owner();
    });
}

void UIScreenShot::Place(const DSStickerpack_List& sticker) {
    DeselectAll();
    const Ref object = CreateFrom("UI/Camera/StickerEditor", m_rawImageList["ScreenShot"]->Owner());
    auto* editor = &object->Need<UIStickerEditor>();
    // Placed before it joins m_stickerEditor, so FreePlace measures against the other stickers and
    // not against the new one itself.
    object->Need<Rect>().SetAnchoredPosition(FreePlace(m_stickerEditor));
    // OnSelected looks the sticker up in this list and relies on finding it, so it has to be there
    // before Set hands out the callbacks.
    m_stickerEditor.emplace_back(editor);
    editor->Set(
        sticker.Sticker, [this](int32_t id) { OnSelected(id); }, [this] { ShowUndo(Selected()); },
        [this](int32_t id) { OnDelete(id); });
}

void UIScreenShot::OnSelected(int32_t id) {
    DeselectAll();
    m_selectedSticker = true;
    ShowTools();
    // Looked up by id and not through Selected(), since DeselectAll has just been through all the
    // stickers. The id must belong to a sticker in the list.
    ShowUndo(std::ranges::find(m_stickerEditor, id, [](const auto& each) { return each->Owner()->Id(); })->Get());
}

void UIScreenShot::OnDelete(int32_t id) {
    std::erase_if(m_stickerEditor, [id](const Ref<UIStickerEditor>& each) {
        if (each->Owner()->Id() != id) return false;
        each->Owner()->Destroy();
        return true;
    });
    // m_isEditor is left alone, so the player returns to the picker if it was open, and to the
    // menu otherwise.
    OnDeselect();
}

void UIScreenShot::OnDeselect() {
    DeselectAll();
    m_selectedSticker = false;
    ShowTools();
}

void UIScreenShot::DeselectAll() {
    for (const Ref<UIStickerEditor>& each : m_stickerEditor)
        if (each->IsSelected()) each->OnSelect(false);
}

UIStickerEditor* UIScreenShot::Selected() const {
    const auto found = std::ranges::find_if(m_stickerEditor, [](const auto& each) { return each->IsSelected(); });
    return found == m_stickerEditor.end() ? nullptr : found->Get();
}

void UIScreenShot::ShowUndo(const UIStickerEditor* sticker) {
    for (const char* name : {"Btn_Reset", "Btn_Undo"})
        GetButton(name)->SetInteractable(sticker && sticker->IsChanged());
}

// The picture with its stickers, and the water mark if there is one.
void UIScreenShot::Capture(OnPicture callback) {
    // What must not be in the picture goes first: the tools, the board with the last saved
    // picture, and the selection. TakeProcess captures at the end of the frame, by when all of it
    // is hidden.
    m_editor->SetActive(false);
    m_captureBoard->SetActive(false);
    DeselectAll();
    ScreenshotManager::Instance().TakeProcess(
        [self = Ref(this), callback = std::move(callback)](const std::string& path, std::shared_ptr<Texture> picture) {
            // The tools come back after a failure too. The callback is left out then, as
            // ScreenshotManager has already told the player.
            if (self) self->m_editor->SetActive(true);
            if (picture) callback(path, std::move(picture));
        },
        Get<Canvas>());
}

void UIScreenShot::OnSave() {
    // The capture takes until the end of the frame at least, and the gallery may answer later
    // still. So screen and button are held as Refs, and the screen is checked again before it
    // shows what was saved.
    Capture([self = Ref(this), button = Ref(GetButton("Btn_Save"))](const std::string& path,
                                                                    std::shared_ptr<Texture> picture) {
        Album::Keep(Gallery::Kind::Picture, path, button, [self, picture] {
            if (self && self->IsShow()) self->ShowSaved(picture);
        });
        PrivateCopies::Remove(path);
    });
}

void UIScreenShot::ShowSaved(std::shared_ptr<Texture> picture) {
    // Keeps the texture for as long as the view points at it; OnHide clears the view before it
    // resets this.
    m_saved = std::move(picture);
    m_rawImageList["Capture"]->SetTexture(m_saved.get());
    m_captureBoard->SetActive(true);
}

void UIScreenShot::OnShare(std::string_view application) {
    // The name is copied, because a string_view might not last until the picture is there.
    Capture([name = std::string(application)](const std::string& path, const std::shared_ptr<Texture>&) {
        Sharing& sharing = Sharing::Instance();
        // A named application gets the PNG itself. Otherwise a JPEG is made in the background, and
        // two files have to go: the PNG once the conversion has ended, since SaveAsJpeg reads it,
        // and the JPEG after it has been shared.
        if (!name.empty()) {
            sharing.Share(path, sharing.FindApplication(name));
            return PrivateCopies::Remove(path);
        }
        Background::Run([=] { return SaveAsJpeg(path); },
                        [=](const std::optional<std::string>& jpeg) {
                            PrivateCopies::Remove(path);
                            // No value at all and an empty path both mean that there is nothing to
                            // share.
                            if (!jpeg || jpeg->empty()) return GameNotificationManager::Toast(Text(Words::CantBeSaved));
                            Sharing::Instance().Share(*jpeg);
                            PrivateCopies::Remove(*jpeg);
                        });
    });
}
