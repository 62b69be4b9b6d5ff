#pragma once

#include "player/aquarium_container.h"
#include "ui/ui_base.h"

// What the popups about a bowl as a whole have in common: whose it is, making it larger, and emptying it.
class UIAquariumBowlPopup : public UIBase {
public:
    struct BowlArgument : Argument {
        Ref<AquariumData> m_fishbowl;
    };

    void OnShow() override;

protected:
    static BowlArgument FirstBowl();  // of the player, to look at

    // What the next enlargement costs, or that there is none.
    void ShowExpansion();
    void OnAquariumExpansion();
    void OnNotEnough();
    virtual void OnExpanded();  // the server has confirmed it

    std::string BowlName() const;
    bool IsEmpty() const;
    void Clear();  // every thing in it is free again

    Ref<AquariumData> m_fishbowl;
    float m_sparkleSeconds = 5;  // after an enlargement
};
