#pragma once

#include "engine/interface/recycling_view.h"
#include "player/prop_data.h"
#include "ui/ui_base.h"

class Blowhole;
class PropEditorMenuUI;
class PropEditorUI;
class RecyclingGrid;
class WhaleSkin;
class WhaleSkinEnvironment;
struct DSWhale_Color;
struct DSWhale_Prop;

// Dresses the whale: its colour, and what stands on its brow.
class UIWhaleDecorating : public UIBase {
public:
    enum class ListType : uint8_t { None, Color, Parts };
    struct UIArgument : Argument {
        Blowhole* m_model = nullptr;
        WhaleSkin* m_skin = nullptr;
        std::vector<WhaleSkinEnvironment*> m_environments;
    };

    // Where there is a whale to dress, and the camera is free.
    static void Open();

    void SetPartsTab();
    // While a thing is edited, nothing but its editor is there.
    void SetEditorMode(bool on);
    void OnSelectParts(const std::string& guid);  // edits the one that stands there
    void OnSelectParts(int32_t key);              // places another one
    void OnUnEquipParts(int32_t key);
    void OnEquipColor(int32_t key);  // the worn one comes off
    void OnUnEquipColor(int32_t key);
    void OnSelectColor(int32_t key);  // tries it on
    // Dyes the whale and its sea for a look, whatever is worn.
    void SetColor(const DSWhale_Color& color);
    void ResetColor();
    bool HasEquip(const std::string& guid) const;  // whether that thing stands on the whale

    void OnCreate() override;
    void OnShow() override;
    void OnLateFrame() override;
    void OnRefresh() override;
    void Hide() override;
    bool AndroidFunc_GoBack() override;

    FIELDS_AFTER(UIBase, m_loopGridView)

private:
    void OnClose();
    void OnCamera();

    // The lists
    void OnShowColor();
    void OnShowParts(const std::string& group);
    void OnShowMoreList();
    void ShowList(ListType type);
    void Fill(RecyclingView::Scroll scroll);
    SceneObject* OnGetItemByIndex(int index);
    void OnTapParts(int32_t key);  // places one that is left, or edits the first

    void OnEquipParts(const DSWhale_Prop& prop);
    bool Place(const DSWhale_Prop& prop);
    void FindRoom(const ActiveProp& placed);
    Routine PlaceOnBrow(const DSWhale_Prop* prop);
    void Edit(const ActiveProp& prop);
    void OnConfirm();
    void OnPop();
    void EndEditing();
    void SetColliders(bool on);
    void LookAtFace();

    void Wear(int32_t colour);  // 0: its own
    void ShowWorn();

    // There is a first thing for the whale, and nothing was said of such things yet.
    static bool IsGuideDue();
    void StartDecoratingGuide();

    ListType m_listType = ListType::None;
    std::string m_selectedParts;   // the group of things that was shown last
    std::vector<int32_t> m_datas;  // the items of the list
    Ref<RecyclingGrid> m_loopGridView;
    Ref<PropEditorUI> m_editorUI;
    Ref<PropEditorMenuUI> m_editorMenuUI;
    Ref<Blowhole> m_model;
    Ref<WhaleSkin> m_skin;
    std::vector<Ref<WhaleSkinEnvironment>> m_environments;
    Ref<SceneObject> m_view;  // what the camera looks at during an edit
    RoutineHandle m_placing;
};
