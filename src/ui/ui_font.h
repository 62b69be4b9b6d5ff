#pragma once

#include "engine/component.h"

// Puts texts of the game's tables into a label where its template says so: text="<table=85>" is text 85 in the
// player's language, and may stand among other words, but not behind a ">".
class UIFont : public Component {
public:
    static std::string GetTableText(std::string text);
    // Writes such a command into the label, for whoever authors a screen: it is filled in when the screen is built.
    void SetTableCmd(std::string_view id);

    void OnCreate() override;
};
