#pragma once

#include "ui/ui_component.h"

struct DSAquarium_Rewards;

// Announces each new tier of the bonus that pets and decorations bring; its button shows both. Changes made while it is
// inactive are never told, so every screen that leads to some carries one (style aquariumRewards).
class UIAquariumRewardComponent : public UIComponent {
public:
    // The tier that so many things have reached, and the one that comes after it; null when there is none. The keys are
    // "aquarium_pet" and "aquarium_prop".
    static const DSAquarium_Rewards* GetReward(std::string_view key, int32_t count);
    static const DSAquarium_Rewards* GetNextReward(std::string_view key, int32_t count);

    void OnCreate() override;
    void OnEnable() override;
    void OnLateFrame() override;

    std::string m_increaseColor, m_descreseColor;  // of the new value in the message: 287446

    FIELDS_AFTER(UIComponent, m_increaseColor, m_descreseColor)

private:
    void Announce(const DSAquarium_Rewards* tier, bool isMore, int32_t messageText);

    int32_t m_activePets = 0, m_activeProps = 0;
    const DSAquarium_Rewards *m_activePetsReward = nullptr, *m_activePropsReward = nullptr;
};
