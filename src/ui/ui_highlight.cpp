/*
 * Keeps a frame on a target and a hand beside it. OnShow and OnRefresh both go through Turn, which
 * copies target, mode and size from the argument, shrinks the light to nothing and starts the
 * lock. OnFrame then follows the target, lets the light grow towards m_size and shows the hand
 * once a touch there would count. Asks and OnPointerClick go by whether the hand is active, so
 * taps are passed on only from then on.
 */
#include "ui/ui_highlight.h"

#include <algorithm>

#include "engine/input.h"
#include "engine/interface/interface.h"
#include "engine/interface/label.h"
#include "engine/interface/rect.h"
#include "engine/interface/rounded_rectangle.h"
#include "engine/picture/camera.h"
#include "engine/picture/device.h"
#include "engine/time.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"
#include "ui/ui_touchable_screen.h"

REGISTER_SCREEN(UIHighlight);

void UIHighlight::OnCreate() {
    UIBase::OnCreate();
    m_focus = Ref(Owner()->Find("Focus"))->Get<Rect>();
    m_touchHandle = Owner()->Find("Touch");
}

const Rect* UIHighlight::TargetRect() const { return m_target ? m_target->Get<Rect>() : nullptr; }

void UIHighlight::Turn(bool takesTargetSize) {
    const auto argument = GetArgument<UIArgument>();
    if (!argument) return;
    m_target = argument->m_target;
    m_mode = argument->m_mode;
    // A refresh starts from the argument's size; where m_useTargetRectSize is set, the next
    // OnFrame takes the control's instead.
    SetSize(takesTargetSize && TargetRect() ? TargetRect()->Size() : argument->m_size);
    m_touchHandle->SetActive(false);
    m_focus->SetSize(glm::vec2(0));
    PutFrame();
    LockFor(argument->m_duration);
}

void UIHighlight::SetSize(const glm::vec2& size) {
    m_size = size;
    const Rect* rect = TargetRect();
    // A size of 100 by 40 with the pivot at (0, 0) gives (50, 20). Without a rect, the target's
    // position counts as its middle.
    m_offset = rect ? glm::vec3(-m_size * (rect->Pivot() - 0.5f), 0) : glm::vec3(0);
}

void UIHighlight::PutFrame() {
    glm::vec3 at(0);
    if (m_target) at = m_target->Position();
    if (m_target && m_mode == ScreenMode::World && Camera::Main()) at = Camera::Main()->WorldToScreen(at);
    SceneObject* focus = m_focus->Owner();
    focus->SetPosition({at.x, at.y, 0});
    // m_offset is in local units, so it is added only after the position has been set in those of
    // the screen.
    focus->SetLocalPosition(focus->LocalPosition() + m_offset);
    PutHand();
}

namespace {
float MiddleOf(const Rect& rect) {
    return rect.Owner()->Position().y + (0.5f - rect.Pivot().y) * rect.Size().y * rect.Owner()->WorldScale().y;
}

// A picture with its name below, which a hand from there would cover.
bool HasNameBelow(const SceneObject& control) {
    const Rect* rect = control.Get<Rect>();
    if (!rect) return false;
    // A label in the middle of a button doesn't count: in a control 100 high at scale 1, the
    // name's middle must lie more than 15 below the control's.
    const float below = MiddleOf(*rect) - 0.15f * rect->Size().y * control.WorldScale().y;
    return std::ranges::any_of(control.GetAllInChildren<Label>(), [below](const Label* name) {
        return !name->Text().empty() && MiddleOf(name->Need<Rect>()) < below;
    });
}
}  // namespace

// The fingertip lies on the thing, and the hand comes from the side that has room for it, leaning towards the middle.
void UIHighlight::PutHand() {
    constexpr float Reach = 190, LeastLean = 0.35f, MostLean = 0.9f, Inwards = 0.3f;
    const SceneObject& focus = *m_focus->Owner();
    const glm::vec2 low = Interface::ToLocal(focus, glm::vec2(0));
    const glm::vec2 high = Interface::ToLocal(focus, Device::Size());
    const float aside = (low.x + high.x) / (low.x - high.x);  // -1 at the left edge, 1 at the right one
    // With the screen's edges at -300 and 700 from the focus, aside is -0.4 and lean 0.35 + 0.55 *
    // 0.16 = 0.438. It is positive, so the arm points right, towards the middle.
    const float lean = glm::mix(LeastLean, MostLean, std::min(aside * aside, 1.0f)) * (aside > 0 ? -1.0f : 1.0f);
    // With less than 190 below the focus, the hand comes from above. A name below brings it there
    // too, but only if there is more than 190 above.
    const bool isFromAbove = -low.y < Reach || (high.y > Reach && m_target && HasNameBelow(*m_target));
    const glm::vec2 arm(std::sin(lean), isFromAbove ? std::cos(lean) : -std::cos(lean));
    m_touchHandle->SetLocalPosition(glm::vec3(arm * Inwards * 0.5f * std::min(m_size.x, m_size.y), 0));
    // Turns the hand's own -y axis along arm. Shown relies on this when it looks for the hand's
    // far end.
    m_touchHandle->SetLocalRotation(glm::angleAxis(std::atan2(arm.x, -arm.y), glm::vec3(0, 0, 1)));
}

bool UIHighlight::IsTouchFree() const {
    if (!m_target || m_imageList["Lock"]->Owner()->IsActive()) return false;
    if (m_mode == ScreenMode::World) {
        // Whatever part of the interface lies over a thing in the world would get the touch in its
        // place.
        const SceneObject* above = Interface::ObjectAt(glm::vec2(m_focus->Owner()->Position()));
        return !above || above->GetInParents<UITouchableScreen>();  // which waits for a tap anywhere
    }
    return Interface::IsReachable(m_target.Get()) && Interface::IsOn(m_target.Get());
}

std::optional<UIHighlight::Request> UIHighlight::Asks() const {
    if (!m_touchHandle->IsActive()) return std::nullopt;
    const auto argument = GetArgument<UIArgument>();
    return Request{glm::vec2(m_focus->Owner()->Position()), argument && argument->m_isHeld};
}

std::optional<Area> UIHighlight::Shown() const {
    if (!IsShow() || !HasTarget()) return std::nullopt;
    constexpr float Arm = 150;
    const SceneObject& focus = *m_focus->Owner();
    const glm::vec2 middle(focus.Position()), half = m_size * glm::vec2(focus.WorldScale()) * 0.5f;
    Area shown{middle - half, middle + half};
    if (const auto argument = GetArgument<UIArgument>(); argument && argument->m_useTouchHandle) {
        const glm::vec2 arm(m_touchHandle->ToWorld() * glm::vec4(0, -Arm, 0, 1));
        shown = {glm::min(shown.min, arm), glm::max(shown.max, arm)};
    }
    return shown;
}

bool UIHighlight::HasTarget() const {
    return m_target && m_target->IsActive() && (m_mode == ScreenMode::World || Interface::IsShown(*m_target));
}

bool UIHighlight::IsCovered() const {
    return m_mode == ScreenMode::UI && HasTarget() && !Interface::IsReachable(m_target.Get());
}

void UIHighlight::LockFor(float duration) {
    // Calls left from the turn before would hide or unlock this one too early. A positive duration
    // leaves the lock off; otherwise the target is locked for 1.5 seconds, and nothing here hides
    // the screen.
    CancelCall("Hide");
    CancelCall("ScreenUnlock");
    SetActive("Lock", duration <= 0);
    if (duration > 0)
        CallLater("Hide", duration, [this] { Hide(); });
    else
        CallLater("ScreenUnlock", 1.5f, [this] { ScreenUnlock(); });
}

void UIHighlight::OnShow() {
    UIBase::OnShow();
    const auto argument = GetArgument<UIArgument>();
    Turn(argument && argument->m_useTargetRectSize);
}

void UIHighlight::OnRefresh(ArgumentPtr newArgument) {
    UIBase::OnRefresh(std::move(newArgument));
    Turn(false);
}

void UIHighlight::ScreenUnlock() { SetActive("Lock", false); }

void UIHighlight::OnFrame() {
    if (!m_target || !m_target->IsActive()) {  // what takes its place isn't meant
        m_touchHandle->SetActive(false);
        return m_focus->SetSize(glm::vec2(0));
    }
    Interface::Refresh();  // where the target stands now, not a frame ago
    const auto argument = GetArgument<UIArgument>();
    if (argument && argument->m_useTargetRectSize && TargetRect()) SetSize(TargetRect()->Size());
    PutFrame();
    // A share of the way that is left: a fifth in a frame of 0.05 seconds. The limit of 1 keeps a
    // frame longer than 0.25 seconds from overshooting.
    m_focus->SetSize(glm::mix(m_focus->Size(), m_size, std::min(1.0f, 4 * Time::Delta())));
    // After PutFrame, as IsTouchFree looks at the place of the focus for things in the world.
    m_touchHandle->SetActive(argument && argument->m_useTouchHandle && IsTouchFree());
    const bool isHeld = argument && argument->m_isHeld;
    m_touchHandle->Need("Tap").SetActive(!isHeld);
    m_touchHandle->Need("Held").SetActive(isHeld);
}

// Where the light fades out around the thing, a tap means it, too.
void UIHighlight::OnPointerClick(const PointerEvent& event) {
    const std::optional<Request> request = Asks();
    const Area lit = m_focus->Local().Grown(m_focus->Need<RoundedRectangle>().Shadow());
    if (!request || !lit.Contains(Interface::ToLocal(*m_focus->Owner(), event.position))) return;
    // The tap is fed in again at the focus, not where the finger was, so one at the faded rim
    // reaches the target as well.
    for (const auto phase : {Input::Touch::Phase::Began, Input::Touch::Phase::Ended})
        Input::FeedTouch(event.id, phase, request->place);
}

bool UIHighlight::AndroidFunc_GoBack() {
    UIManager::Instance().AskToQuit();
    return true;
}
