#pragma once

#include "player/aquarium_container.h"
#include "player/user_data.h"
#include "ui/ui_base.h"

// What the popups about a bowl as a whole have in common: whose it is, making it larger, and emptying it.
class UIAquariumBowlPopup : public UIBase {
public:
    struct BowlArgument : Argument {
        Ref<AquariumData> m_fishbowl;
    };

    void OnShow() override;

protected:
    // The player's first bowl, to look at.
    template<class T> static ArgumentPtr SampleOf() {
        const auto argument = std::make_shared<T>();
        for (AquariumData& bowl : UserData::UserAquarium->GetAll()) {
            argument->m_fishbowl = &bowl;
            break;
        }
        return argument;
    }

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
