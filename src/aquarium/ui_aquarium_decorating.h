#pragma once

#include "aquarium/ui_aquarium_furnishing.h"

class PropEditorMenuUI;
class PropEditorUI;
struct ActiveProp;

// Places decorations in the bowl, moves, turns and removes them.
class UIAquariumDecorating : public UIAquariumFurnishing {
public:
    UIAquariumDecorating() : UIAquariumFurnishing(ListType::Deco) {}

    void Edit(const ActiveProp& prop);  // one that stands there

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh() override;
    void Hide() override;
    bool AndroidFunc_GoBack() override;

protected:
    void OnSelect(const SlotInfo& slot) override;

private:
    bool IsEditing() const;
    void SetEditorMode(bool on);  // the editor in place of the list
    void OnConfirm();
    void OnPop();
    void EndEditing();

    Ref<PropEditorUI> m_editorUI;
    Ref<PropEditorMenuUI> m_editorMenuUI;
};
