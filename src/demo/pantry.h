#pragma once

#include <vector>

#include "engine/component.h"
#include "engine/reflect.h"

class Button;
class Camera;
class InputField;
class Label;
class RawImage;
class RecyclingList;
class Slider;

// What the whale has in store: ten thousand jars to fill up, and a guest to look at. Shows everything that a screen can
// do.
class Pantry : public Component {
public:
    void OnCreate() override;

    FIELDS(m_panel, m_open, m_closers, m_title, m_name, m_volume, m_tabs, m_pages, m_list, m_guest)

private:
    void Open(bool open);
    void ShowPage(size_t page);
    SceneObject* MakeJar(int index);

    Ref<SceneObject> m_panel;
    Ref<Button> m_open;
    std::vector<Ref<Button>> m_closers;
    Ref<Label> m_title;
    Ref<InputField> m_name;
    Ref<Slider> m_volume;
    std::vector<Ref<Button>> m_tabs;
    std::vector<Ref<SceneObject>> m_pages;  // one for each tab
    Ref<RecyclingList> m_list;
    Ref<RawImage> m_guest;

    Ref<Camera> m_guestEye;         // sees him on a stage of his own
    std::vector<uint8_t> m_spoons;  // in each jar
};
