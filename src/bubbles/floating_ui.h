#pragma once

#include "bubbles/world_widget.h"

// A bubble over a thing of the world: one icon, and a rim that says whether it pays (gold), invites (teal) or waits
// (sand). Who shows one switches its object off when the reason for it is gone.
//
//     m_floatingUI = FloatingUI::Get(FloatingUI::Nest, Island::Instance()->WorldSpaceCanvas());
//     m_floatingUI->Active(GetFloatingUITarget());
//     m_floatingUI->SetCallBack([this] { OnReward(); });
class FloatingUI : public WorldWidget {
public:
    enum FloatingType : uint8_t {
        Default,  // has the icon that it is given
        FoodStuff,
        Hatchery,
        Photosynthesis,
        CameraQuest,
        Growth,
        Offline,
        PlayGift,
        FoodQuest,
        Special_Bling,
        Special_Lovely,
        Special_Luxury,
        Dummy,  // a place on the canvas and nothing to see
        SimpleBubble,
        FoodCraft,
        Nest,
        Charging,
        RelayAttendance,
    };

    // A free one of that kind, or a new one below the parent.
    static FloatingUI* Get(FloatingType type, SceneObject* parent);
    // Shows it over a thing of the world, whose place its tip touches.
    void Active(SceneObject* target);

    void SetCallBack(std::function<void()> action) { m_callback = std::move(action); }
    void SetIcon(std::string_view path);
    void SetText(std::string text);
    void SetInteractable(bool on);
    // For a kind that first invites and later pays: its template has both colours.
    void SetPays(bool pays);
    // How large it is drawn: the largest scale at the nearest distance from the camera or closer, the smallest at the
    // farthest or beyond.
    void SetScaler(float farthestDistance, float nearestDistance, float minScale, float maxScale);
    // As a tap does. Others may tap for the player.
    void OnClick();

    void OnCreate() override;

    FloatingType m_type = Default;
    std::function<void()> m_callback;
    FIELDS_AFTER(WorldWidget, m_pays, m_invites)

private:
    Ref<Label> m_text;
    glm::vec4 m_pays{0}, m_invites{0};  // of the rim
};
