/*
 * Places the speech bubble anew in each late frame, once the rest of the frame has moved. The
 * mouth is projected from the world into the parent's space, the bubble is kept within the
 * screen's margins, then moved off a highlighted area, and last its tip is aimed at the mouth.
 */
#include "hud/whale_speech.h"

#include "engine/component_type.h"
#include "engine/interface/interface.h"
#include "engine/interface/rect.h"
#include "engine/picture/camera.h"
#include "engine/scene.h"
#include "ui/ui_highlight.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(WhaleMouth);
REGISTER_COMPONENT(WhaleSpeech);

// The mouth is looked up once per enabling; one that joins the scene later isn't noticed until the
// bubble is enabled again.
void WhaleSpeech::OnEnable() {
    const auto* mouth = Scenes::FindFirst<WhaleMouth>();
    m_mouth = mouth ? mouth->Owner() : nullptr;
}

// In the space of the screen. Where nobody sees it, the whale speaks from below.
glm::vec2 WhaleSpeech::PlaceOfMouth() const {
    const Ref screen = Need<Rect>().ParentRect();
    const Camera* camera = m_mouth ? Camera::Main() : nullptr;
    const glm::vec3 seen = camera ? camera->WorldToScreen(m_mouth->Position()) : glm::vec3(0);
    // A depth above 0 lies before the camera. Without a mouth or a camera the depth is 0, which
    // leads to the bottom middle as well.
    if (seen.z > 0) return Interface::ToLocal(*screen->Owner(), seen);
    const Area area = screen->Local();
    return {(area.min.x + area.max.x) / 2, area.min.y};
}

void WhaleSpeech::OnLateFrame() {
    constexpr float Gap = 46, Margin = 24, Corner = 90;  // of the tip from the corners of the bubble
    constexpr float Footer = 500, Header = 150;          // what it leaves free of them
    const Rect& own = Need<Rect>();
    const Ref parent = own.ParentRect();
    const SceneObject& screen = *parent->Owner();
    const Area area = parent->Local();
    const glm::vec2 size = own.Size(), mouth = PlaceOfMouth();
    // The place is the middle of the bubble's lower edge, so a width of 600 keeps it 324 from
    // either side.
    const float aside = size.x / 2 + Margin;
    glm::vec2 place{std::clamp(mouth.x, area.min.x + aside, area.max.x - aside),
                    std::clamp(mouth.y + Gap, area.min.y + Footer, area.max.y - Header - size.y)};

    const auto* highlight = UIManager::Instance().GetUI<UIHighlight>();
    if (const auto shown = highlight ? highlight->Shown() : std::nullopt) {
        const float low = Interface::ToLocal(screen, shown->min).y - Gap;
        const float high = Interface::ToLocal(screen, shown->max).y + Gap;
        const bool hasRoomAbove = high + size.y < area.max.y;
        // A bubble 200 high at 500 overlaps a highlight from 600 to 800, gaps included. It moves
        // up to 800 if its top then stays below the screen's, else down to 400.
        if (place.y < high && place.y + size.y > low)
            place.y = hasRoomAbove ? high : std::max(low - size.y, area.min.y + Margin);
    }
    Owner()->SetLocalPosition(glm::vec3(place, 0));
    // The tip stops before the rounded corners: at a width of 600 it goes at most 210 to either
    // side, even if the mouth is further off.
    const float reach = size.x / 2 - Corner;
    m_tip->SetAnchoredPosition({std::clamp(mouth.x - place.x, -reach, reach), m_tip->AnchoredPosition().y});
}
