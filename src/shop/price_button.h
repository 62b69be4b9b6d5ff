#pragma once

#include "engine/component.h"
#include "engine/reflect.h"

// The colours of a button with a price, which change with what it sells: golden for what the player has, teal for
// money, sand with red words where something is lacking. The style `price` has the grounds, its children.
class PriceButton : public Component {
public:
    enum class Look : uint8_t { Golden, Money, Lack };
    void Show(Look look);
    Look Shown() const { return m_look; }
    FIELDS(m_golden, m_money, m_lack)

private:
    Look m_look = Look::Golden;
    glm::vec4 m_golden{0}, m_money{0}, m_lack{0};  // of the words
};
