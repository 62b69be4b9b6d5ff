#pragma once

#include <optional>

#include "engine/tween.h"
#include "facilities/facilities_manufacturing_ui.h"

class Blowhole;

// Over the blowhole floats a heart that every tap fills a little. Full, it throbs, and bursts at the next one. In its
// place a bubble waits when the whale has drawn breath for a fountain.
class BlowholeUI : public FacilitiesManufacturingUI {
public:
    void OnCreate() override;
    void OnUpdate(float dt) override;
    void OnManufactured() override;
    void OnGainEvent(const BigInt& gain) override;

    FIELDS_AFTER(FacilitiesManufacturingUI, m_canvasGroup, m_level1, m_level2, m_level3)

private:
    Blowhole& Hole() const;
    BigInt Points() const;
    float Fullness(const BigInt& points) const;  // 1 is full
    int LevelOf(const BigInt& points) const;     // which of the three hearts; none when it is full
    void ShowGauge(const std::optional<BigInt>& points);
    bool OnFountainUpdate(float dt);
    void BurstHeart();
    void SendHeart(SceneObject* canvas);
    void OnFountainShow();
    void BeginFountain();

    Ref<SceneObject> m_canvasGroup;           // all that it shows, which pulses when a heart lands
    Ref<Image> m_level1, m_level2, m_level3;  // the heart, the redder the fuller
    BigInt m_maxHeartGaugePoint, m_heartGaugeLevel1, m_heartGaugeLevel2, m_heartGaugeLevel3;
    int32_t m_heartGaugeDecreaseTime = 0, m_maxFountainGaugePoint = 0;  // seconds
    float m_pauseDt = 0;  // seconds after a reward in which taps pay no gold
    Tween m_tweenSequence;
};
