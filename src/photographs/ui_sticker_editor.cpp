/*
 * Keeps a sticker's position, size and angle as one pose, which Place applies to the image and its
 * frame. A drag saves the pose it began with and works out each move from that; undo and reset go
 * back by way of the saved poses. Callbacks tell the owner when the sticker is chosen, changed or
 * to go.
 */
#include "photographs/ui_sticker_editor.h"

#include <glm/gtc/constants.hpp>

#include "engine/interface/interface.h"
#include "engine/interface/rect.h"

REGISTER_COMPONENT(UIStickerEditor);

namespace {
constexpr float LeastSize = 50;
// The frame leaves room for a finger between its handles, however small the sticker.
constexpr float FrameRim = 40;
constexpr float LeastFrame = 264;

float AngleOf(const glm::vec2& way) { return glm::degrees(std::atan2(way.y, way.x)); }
}  // namespace

void UIStickerEditor::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener("Sticker", "OnSelect", [this] { OnSelect(true); });
    AddClickListener("Btn_Delete", "OnDelete", [this] {
        if (m_deleteCallback) m_deleteCallback(Owner()->Id());
    });
}

void UIStickerEditor::OnEnable() {
    m_isSelected = false;
    m_finger.reset();
}

void UIStickerEditor::Set(std::string_view path, std::function<void(int32_t)> select, std::function<void()> refresh,
                          std::function<void(int32_t)> remove) {
    m_selectCallback = std::move(select);
    m_refreshCallback = std::move(refresh);
    m_deleteCallback = std::move(remove);
    SetIcon("Sticker", path);
    // The reset takes its size from the sprite, so the icon has to be set first.
    OnReset();
    OnSelect(true);
}

void UIStickerEditor::OnSelect(bool selected) {
    if (selected) {
        Owner()->SetSiblingIndex(-1);
        // Runs before the flag is set: should the owner deselect all stickers in it, this one
        // still ends up selected.
        if (m_selectCallback) m_selectCallback(Owner()->Id());
    }
    m_isSelected = selected;
    m_editor->Owner()->SetActive(selected);
}

void UIStickerEditor::OnUndo() {
    if (m_stack.empty()) return;
    m_finger.reset();  // another one may be dragging
    Place(m_stack.back());
    m_stack.pop_back();
}

void UIStickerEditor::OnReset() {
    m_finger.reset();
    m_stack.clear();
    const Sprite* sprite = GetImage("Sticker")->ItsSprite();
    Place({.m_sizeDelta = sprite ? sprite->Size() : glm::vec2(LeastSize)});
}

float UIStickerEditor::DistanceTo(const glm::vec2& point) const {
    // Takes the sticker for a circle as wide as its image: 100 from the centre of one 60 wide
    // gives 70.
    return glm::distance(point, Need<Rect>().AnchoredPosition() + m_pose.m_position) - m_pose.m_sizeDelta.x / 2;
}

void UIStickerEditor::Place(const Undo& pose) {
    m_pose = pose;
    m_rt->SetAnchoredPosition(pose.m_position);
    m_rt->SetSize(pose.m_sizeDelta);
    m_rt->Owner()->SetLocalRotation(glm::angleAxis(glm::radians(pose.m_angle), glm::vec3(0, 0, 1)));
    // A sticker 300 wide gets a frame of 340; one of 100 would get 140 and is given 264.
    m_editor->SetSize(glm::max(pose.m_sizeDelta + FrameRim, LeastFrame));
}

void UIStickerEditor::OnBeginDrag(const PointerEvent& event) {
    if (!m_isSelected || m_finger) return;
    m_finger = event.id;
    m_isCtrl = false;
    // One entry for the whole drag, so a single undo takes all of it back.
    m_stack.push_back(m_begin = m_pose);
    Owner()->SetSiblingIndex(-1);
    for (const SceneObject* handle : m_editor->Owner()->Children()) {
        if (handle->Get<Button>() || !event.pressed || !event.pressed->IsBelow(handle)) continue;
        m_isCtrl = true;
        m_pressed = glm::vec2(handle->Position());
        m_distance = glm::distance(m_pressed, Centre());
    }
}

void UIStickerEditor::OnDrag(const PointerEvent& event) {
    if (m_finger != event.id) return;
    // Starts from m_begin each time, so rounding does not add up. A handle pressed 100 from the
    // centre and now 150 away turns a width of 200 into 300.
    Undo pose = m_begin;
    if (m_isCtrl) {
        const glm::vec2 way = event.position - Centre();
        pose.m_angle += AngleOf(way) - AngleOf(m_pressed - Centre());
        pose.m_sizeDelta = glm::max(pose.m_sizeDelta * (glm::length(way) / m_distance), LeastSize);
    } else {
        pose.m_position += Interface::ToLocal(*Owner(), event.position) - Interface::ToLocal(*Owner(), event.start);
    }
    Place(pose);
}

void UIStickerEditor::OnEndDrag(const PointerEvent& event) {
    if (m_finger != event.id) return;
    m_finger.reset();
    if (m_refreshCallback) m_refreshCallback();
}
