#pragma once

#include <map>
#include <memory>
#include <string>

#include <glm/vec4.hpp>

#include "engine/component.h"
#include "engine/reflect.h"

class CharacterData;
class CharacterModel;
class Material;
struct DSCharacter_Setting;

// The energy of a resident: spends it, and gathers new light when none is left. The sprout shows how much there is.
class CharacterPhotosynthesisUpdater : public Component {
public:
    enum class AntenaStatus : int32_t { Charging, Starvation, Satiation, Full };
    struct AntenaInfo {
        int32_t m_level = 0;
        glm::vec4 m_color{1};
        float m_glow = 0;  // how much light it gives by itself
        FIELDS(m_level, m_color, m_glow)
    };

    void Set(CharacterModel* owner);
    void Process(float dt);  // a tick of the world
    void UpdateAntenaStatus(int32_t points);
    // As full as can be. The sprout lights up so many seconds later.
    void SetPhotosynthesisMax(float delay = 0);
    bool IsCharging() const { return m_currentStatus == AntenaStatus::Charging; }
    // Sits down until the light has come, unless somebody leads them or looks at them. False when none is needed.
    bool GatherLight();
    // The wait for light is over with the next tick.
    void FinishCharging() { m_actionTime = m_photosynthesisChargingTime; }
    void SetAntenaColor(const glm::vec4& color);

    void OnCreate() override;

    std::map<AntenaStatus, AntenaInfo> m_antenaStatus;
    AntenaStatus m_currentStatus = AntenaStatus::Full;
    Ref<SceneObject> m_antena;  // its first surface has the colour

    FIELDS(m_antenaStatus, m_antena)

private:
    void SetPoints(int32_t points);
    AntenaStatus StatusOf(int32_t points) const;
    void ShowStatus();
    void LightUp();
    void GrowWithDistance();

    static std::map<std::string, std::shared_ptr<const Material>> s_antenaMaterials;  // by their colours

    float m_actionTime = 0;     // seconds of the present status
    float m_retentionTime = 0;  // that nothing is spent after a charge
    bool m_isAwaitingLight = false;
    Ref<CharacterModel> m_owner;
    CharacterData* m_data = nullptr;
    const DSCharacter_Setting* m_setting = nullptr;  // what they give at their energy

    int32_t m_maxPhotosynthesisPoint = 0, m_photosynthesisChargingValue = 0;
    int32_t m_photosynthesisConsumptionMin = 0, m_photosynthesisConsumptionMax = 0;
    int32_t m_groupPhotosynthesisBuffID = 0;
    float m_photosynthesisChargingTime = 0, m_photosynthesisChargingRetentionTime = 0;
    float m_photosynthesisConsumptionCycle = 0;
    float m_level1 = 0, m_level2 = 0, m_level3 = 0;
};
