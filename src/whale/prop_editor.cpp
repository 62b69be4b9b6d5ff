/*
 * Lets the player edit one prop in the world: a handle hangs beside it for dragging, the editor
 * outlines it and copies its working data to the stored record, and the menu turns it with a
 * slider. Editor and menu each keep an ActiveProp, whose m_data is a pointer: given the same prop,
 * they share its data, and an angle set in the menu reaches the record with the editor's next
 * OnSave. An edit begins with Init and ends with OnClose or OnRemoveProp.
 */
#include "whale/prop_editor.h"

#include <algorithm>
#include <array>

#include "common/game_util.h"
#include "core/camera_manager.h"
#include "core/outline_effect.h"
#include "data/localization.h"
#include "engine/interface/opacity_group.h"
#include "engine/interface/rect.h"
#include "engine/interface/slider.h"
#include "engine/interface/world_anchor.h"
#include "engine/picture/camera.h"
#include "engine/picture/device.h"
#include "engine/scene_object.h"
#include "engine/tween.h"
#include "engine/world/collider.h"
#include "whale/axis_and_center.h"

REGISTER_COMPONENT(PropMoveHandle);
REGISTER_COMPONENT(PropEditorUI);
REGISTER_COMPONENT(PropEditorMenuUI);

// How wide it is, its collider tells: the box that a finger feels.
void PropMoveHandle::HangBeside(const SceneObject& prop) {
    constexpr float Gap = 20, Margin = 0.1f;  // from the middle, where it would jump to and fro
    if (m_isHeld) return;
    const auto onScreen = [](const glm::vec3& place) { return CameraManager::Instance().WorldToScreenPoint(place).x; };
    const float middle = onScreen(prop.Position());
    float reach = 0;
    // Each point of the solid is widened by its radius to both sides as the camera sees them, and
    // the farthest one from the middle counts, in pixels. Without a collider the reach stays 0.
    if (const auto* body = prop.GetInChildren<Collider>(true)) {
        const Solid solid = body->InWorld().AsSolid();
        const glm::vec3 aside = CameraManager::Instance().m_mainCamera->Owner()->Right() * solid.radius;
        for (const glm::vec3& point : std::span(solid.points).first(static_cast<size_t>(solid.count)))
            for (const glm::vec3& side : {point - aside, point + aside})
                reach = std::max(reach, std::abs(onScreen(side) - middle));
    }

    Rect& rect = Need<Rect>();
    const glm::vec2 place = rect.AnchoredPosition();
    const auto width = static_cast<float>(Device::Size().x);
    const float share = middle / width - 0.5f;
    // In a picture 1000 wide, a prop at 700 has a share of 0.2 and gets the handle on its left;
    // from 400 to 600 the handle keeps its side.
    const bool isLeft = std::abs(share) > Margin ? share > 0 : place.x < 0;
    const float unit = Ref(Owner()->Parent())->WorldScale().x, half = rect.Size().x / 2;
    const float room = (isLeft ? middle : width - middle) / unit;
    // Pixels divided by the parent's scale give the units of the anchored position. With reach
    // 100, unit 2, half 40 and room 350 the way is 50 + 20 + 40 = 110; the other bound, 290 here,
    // keeps the handle within the picture.
    const float way = std::min(reach / unit + Gap + half, room - Gap - half);
    rect.SetAnchoredPosition({isLeft ? -way : way, place.y});
}

void PropEditorUI::OnCreate() {
    UIComponent::OnCreate();
    m_uiElement = Get<WorldAnchor>();
}

void PropEditorUI::Init(const ActiveProp& target, GetPropData getPropData) {
    constexpr glm::vec4 Grey{110 / 255.0f, 110 / 255.0f, 110 / 255.0f, 1};
    constexpr float FadeSeconds = 0.25f;
    // Comes first, as the last save of the former prop needs the old target and the old lookup.
    LetGo();
    m_target = target;
    m_funcGetPropData = std::move(getPropData);

    auto* outline = target.m_tf->GetOrAdd<OutlineEffect>();
    outline->SetColor(Grey);
    outline->Rebuild();
    m_uiElement->SetTarget(&*target.m_tf);
    m_editorbleProp = target.m_tf->Get<IEditorbleProp>();
    if (m_editorbleProp) m_editorbleProp->EnableEditor(*m_move->Owner());

    Owner()->SetActive(true);
    m_move->HangBeside(*target.m_tf);
    m_group->SetOpacity(0);
    // A fade still running from an earlier Init would pull at the same opacity.
    Tweens::Kill(m_group.Get());
    Tweens::To<&OpacityGroup::Opacity, &OpacityGroup::SetOpacity>(m_group.Get(), 1.0f, FadeSeconds,
                                                                  {.delay = FadeSeconds});
}

// The stored record follows all the time: nobody has to close the editor for an edit to be kept.
void PropEditorUI::OnLateFrame() {
    if (!m_target.m_tf) return;
    OnSave();
    m_move->HangBeside(*m_target.m_tf);
}

void PropEditorUI::OnSave() {
    if (!m_target.m_data || !m_funcGetPropData) return;
    // The record is looked up by guid at each save, so no pointer to it is kept between frames.
    // When there is none, nothing is written.
    if (PropBase* stored = m_funcGetPropData(m_target.m_data->m_guid)) stored->Set(*m_target.m_data);
}

void PropEditorUI::OnClose() {
    LetGo();
    Owner()->SetActive(false);
}

void PropEditorUI::LetGo() {
    if (m_target.m_tf) {
        OnSave();
        OutlineEffect::Remove(m_target.m_tf.Get());
    }
    if (m_editorbleProp) m_editorbleProp->DisableEditor();
    m_editorbleProp = nullptr;
    // Cleared last, because the save and the outline above still read it. A second call finds no
    // target and changes nothing.
    m_target = {};
}

std::string PropEditorUI::OnRemoveProp() {
    // Emptied before the object goes, so that no later frame and no LetGo saves the removed prop
    // again.
    const ActiveProp removed = std::exchange(m_target, {});
    if (removed.m_tf) removed.m_tf->DestroyNow();
    return removed.m_data ? removed.m_data->m_guid : "";
}

namespace {
using Axis = PropEditorMenuUI::Axis;
struct AxisNames {
    Axis axis;
    const char *button, *icon;
    bool AxisAndCenter::* isUsed;
};
constexpr std::array<AxisNames, 3> Axes{{{Axis::Axis_X, "Axis-X", "AxisIcon-x", &AxisAndCenter::m_useAxisX},
                                         {Axis::Axis_Y, "Axis-Y", "AxisIcon-y", &AxisAndCenter::m_useAxisY},
                                         {Axis::Axis_Z, "Axis-Z", "AxisIcon-z", &AxisAndCenter::m_useAxisZ}}};
}  // namespace

void PropEditorMenuUI::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener("Axis", "ChangeAxis", [this] { ChangeAxis(); });
    for (const AxisNames& each : Axes)
        AddClickListener(each.button, "ChangeAxis", [this, axis = each.axis] { ChangeAxis(axis); });
    m_slider = GetInChildren<Slider>(true);
}

void PropEditorMenuUI::Set(const ActiveProp& model) {
    m_model = model;
    Axis first = Axis::Axis_X;
    if (const auto* ways = model.m_tf->Get<AxisAndCenter>()) {
        for (const AxisNames& each : Axes) GetButton(each.button)->Owner()->SetActive(ways->*each.isUsed);
        // A prop that turns about Y and Z only starts on Y, the first in the order of the table.
        const auto used = std::ranges::find_if(Axes, [&](const AxisNames& each) { return ways->*each.isUsed; });
        if (used != Axes.end()) first = used->axis;
        // What has but one way to turn can't go on to another.
        GetButton("Axis")->SetInteractable(
            std::ranges::count_if(Axes, [&](const AxisNames& each) { return ways->*each.isUsed; }) > 1);
    }
    ChangeAxis(first);
}

void PropEditorMenuUI::ChangeAxis(Axis axis) {
    m_axis = axis;
    for (const AxisNames& each : Axes) {
        SetActive(each.icon, each.axis == axis);
        GetButton(each.button)->SetInteractable(each.axis != axis);
    }
    m_slider->SetOnChanged({});  // it only shows the angle, and must not round it
    // The slider runs from 0 to 1: an angle of 45 stands at 0.25.
    m_slider->SetValue(Angle() / MaxAngle);
    m_slider->SetOnChanged([this](float value) { OnRotation(value); });
    ShowAngle();
}

void PropEditorMenuUI::ChangeAxis() { ChangeAxis(m_axis == Axis::Axis_X ? Axis::Axis_Y : Axis::Axis_X); }

void PropEditorMenuUI::OnRotation(float value) {
    Angle() = MaxAngle * value;
    ShowAngle();
}

// The number of the axis is the index into m_angle, so the order of the enum matters.
float& PropEditorMenuUI::Angle() const { return m_model.m_data->m_angle[static_cast<int>(m_axis)]; }

void PropEditorMenuUI::ShowAngle() {
    constexpr int32_t DegreesText = 126;
    // The cast cuts the fraction off the text only: 89.7 shows as 89 and stays 89.7 in the data.
    SetText("AngleText", GameUtil::Format("{0}{1}", static_cast<int32_t>(Angle()), Text(DegreesText)));
}
