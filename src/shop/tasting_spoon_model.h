#pragma once

#include "common/big_int.h"
#include "core/touchable_object.h"
#include "engine/reflect.h"

class FloatingUI;

// A wooden spoon with a taste of what a special visitor brings: full once a day, from a certain quest on, and gone for
// good when that visitor was bought. Whether it is full is looked up when the island is entered.
class TastingSpoonModel : public TouchableObject {
public:
    enum class Type : uint8_t { Luxury, Lovely };  // gold, hearts

    void OnCreate() override;
    void OnTouchEvent(const glm::vec3& screenPoint) override;
    void OnRewards(const BigInt& value);

    FIELDS(m_type, m_uiTarget, m_model)

private:
    bool IsFull() const;
    void Open();

    Type m_type = Type::Luxury;
    Ref<SceneObject> m_uiTarget;  // where its bubble stands
    Ref<SceneObject> m_model;     // is there while it is full
    Ref<FloatingUI> m_floatingUI;
};
