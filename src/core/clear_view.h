#pragma once

#include <optional>
#include <utility>
#include <vector>

#include <glm/vec3.hpp>

#include "engine/ref.h"
#include "engine/scene_object.h"

class Camera;
class Collider;
struct Ray;

// The boxes around houses, which feet go around, hide nobody.
bool HidesOthers(const Collider* thing);
// How far away a wall, a roof or a tree is that way, if there is any. From inside, none is drawn.
std::optional<float> DistanceOfWall(const Ray& ray, float farthest);

// Where somebody is drawn: they may jump, climb or dive away from their place. What they hold belongs to them.
struct Figure {
    glm::vec3 feet{0};
    float height = 0;
    glm::vec3 eyes{0};
    glm::vec3 gaze{0, 0, 1};   // the way that their head is turned
    glm::vec3 crown{0, 1, 0};  // and where the top of it is

    static Figure Of(const SceneObject& body);
    // How much of their face is seen from there: from 1, all, to -1.
    float LooksAt(const glm::vec3& place) const;
};

// Who is there to be seen when a camera looks at that point of somebody: while they rest, another one has their place
// and the point.
template<class Object> Object* WhoIsSeen(Object* body, Object* target) {
    return !body || !target || target->IsBelow(body) ? body : target->Parent();
}

// How fast something goes, by where it was before.
class Motion {
public:
    void Note(const glm::vec3& place, float seconds);
    glm::vec3 Velocity() const { return m_velocity; }

private:
    std::optional<glm::vec3> m_place;
    glm::vec3 m_velocity{0};
};

// Whoever is looked at is seen: what stands before them isn't drawn, and comes back when the camera has left them.
class ClearView {
public:
    enum class Eye : uint8_t {
        Looks,   // closely
        Flies,   // to somebody
        Leaves,  // them, and what it came through closes behind it
        Stands,  // where a show wants it
        Jumps,   // there, and sees at once what it will see
    };
    // Once in each frame, with somebody to look at or nobody.
    void Update(Camera& camera, const SceneObject* somebody, Eye eye);
    // Who stands with them for a picture, and is seen as well: others make way for them, though no house does.
    void SetCompany(std::vector<Ref<const SceneObject>> company) { m_company = std::move(company); }
    // So many metres around them nobody else is seen, wherever they stand.
    void SetRoom(float metres) { m_room = metres; }

    // In how many seconds somebody else covers any of them, with all that they wear, or comes too close; none: not
    // soon. Who is at their edge does so only if they have made way already, and won't flicker.
    std::optional<float> WhenHiddenBy(const SceneObject& other, const glm::vec3& velocity, bool hasMadeWay) const;

    // A slope, or the rim of a pool, hides their feet now or will in a moment. Ground is always drawn.
    bool IsBehindGround() const;

private:
    void Widen(const Camera& camera, Eye eye);
    std::optional<float> WhenHiddenBy(const SceneObject& other, const glm::vec3& velocity, bool hasMadeWay,
                                      const Figure& figure, const glm::vec3& walk) const;

    Ref<const SceneObject> m_body;
    Figure m_figure;
    std::vector<Ref<const SceneObject>> m_company;
    std::vector<Figure> m_companysFigures;
    float m_room = 0;
    glm::vec3 m_eye{0};
    Motion m_eyesMotion, m_bodysMotion;
    bool m_isSeen = false;
    bool m_isWide = false;
    float m_cutSeconds = 0;  // for which a post has stood before them
    float m_strength = 0, m_width = 0;
    float m_reach = 0;
};
