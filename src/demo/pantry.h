#pragma once

#include "ui/ui_component.h"

class InputField;
class ModelStage;
class RecyclingList;
class Slider;

// What the whale has in store: ten thousand jars to fill up, and a guest to look at. Shows everything that a screen can
// do.
class Pantry : public UIComponent {
public:
    void OnCreate() override;

    FIELDS_AFTER(UIComponent, m_sheet, m_name, m_volume, m_pages, m_list, m_guest)

private:
    void Open(bool open);
    void ShowPage(size_t page);
    SceneObject* MakeRow(int index);

    Ref<SceneObject> m_sheet;
    Ref<InputField> m_name;
    Ref<Slider> m_volume;
    std::vector<Ref<SceneObject>> m_pages;  // one for each tab
    Ref<RecyclingList> m_list;
    Ref<ModelStage> m_guest;

    std::vector<uint8_t> m_spoons;  // in each jar
};
