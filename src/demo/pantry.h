#pragma once

#include "ui/ui_component.h"

class Camera;
class InputField;
class RecyclingList;
class Slider;

// What the whale has in store: ten thousand jars to fill up, and a guest to look at. Shows everything that a screen can
// do.
class Pantry : public UIComponent {
public:
    void OnCreate() override;

    FIELDS_AFTER(UIComponent, m_sheet, m_name, m_volume, m_pages, m_list)

private:
    void Open(bool open);
    void ShowPage(size_t page);
    void OpenGuestEye();
    SceneObject* MakeRow(int index);

    Ref<SceneObject> m_sheet;
    Ref<InputField> m_name;
    Ref<Slider> m_volume;
    std::vector<Ref<SceneObject>> m_pages;  // one for each tab
    Ref<RecyclingList> m_list;

    Ref<Camera> m_guestEye;         // sees him on a stage of his own
    std::vector<uint8_t> m_spoons;  // in each jar
};
