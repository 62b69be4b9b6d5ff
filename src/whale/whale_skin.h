#pragma once

#include <vector>

#include "engine/component.h"
#include "engine/reflect.h"

struct DSWhale_Color;

// Gives a whale its colour: the one that is worn, from the first moment on, or another one that somebody tries on.
class WhaleSkin : public Component {
public:
    void OnCreate() override;
    void SetColor(const DSWhale_Color& color);
    void ResetColor();
    void SetWorn();  // the worn colour, or its own

    int32_t m_skinID = 0;  // what it shows now; 0 is its own
};

// Gives the sea the two tints of a whale's colour.
class WhaleSkinEnvironment : public Component {
public:
    void OnCreate() override;
    void SetColor(const DSWhale_Color& color);
    void ResetColor();
    void SetWorn();
};
