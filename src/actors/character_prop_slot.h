#pragma once

#include <cstdint>
#include <map>
#include <string_view>
#include <vector>

#include "engine/component.h"
#include "engine/reflect.h"

struct DSCharacter_Prop;

// A place of a body where something can be worn. What comes off is only put aside, so that several changes can follow
// each other; Finished ends them.
class CharacterPropSlot : public Component {
public:
    enum Type : int32_t { None, Head, Hand_L, Hand_R, Back, Foot, Face };
    // Of "head", "hand_l", "back" …, as the tables write it.
    static Type PlaceOf(std::string_view name);

    using Places = std::map<Type, Ref<CharacterPropSlot>>;
    static Places AllOn(const SceneObject& body);
    static CharacterPropSlot* At(const Places& places, Type type);  // null where the body has no such place

    bool IsEquipped() const { return bool(m_equipment); }
    bool IsEquipped(int32_t key) const;
    const DSCharacter_Prop* GetEquippedData() const { return m_prop; }

    virtual void Equip(const DSCharacter_Prop& prop);
    virtual void UnEquip();
    // Throws away what has come off, and shows the default look where nothing is worn.
    virtual void Finished();
    // The look without anything worn.
    void SetDefaultParts(std::string_view path);

    FIELDS(m_type, m_defaultParts)

protected:
    const DSCharacter_Prop* m_prop = nullptr;
    Type m_type = Head;
    std::vector<Ref<SceneObject>> m_defaultParts;
    Ref<SceneObject> m_equipment;

private:
    void PutAside(SceneObject& part);
};

// One thing for both feet: its children whose names end in _L and _R go there.
class CharacterFootParts : public CharacterPropSlot {
public:
    void Equip(const DSCharacter_Prop& prop) override;
    void UnEquip() override;

    FIELDS_AFTER(CharacterPropSlot, m_foot_l, m_foot_r)

private:
    void Clear();

    Ref<SceneObject> m_foot_l, m_foot_r;
};

// Some hats leave no room for what grows on the head.
class CharacterHeadParts : public CharacterPropSlot {
public:
    void Finished() override;

    FIELDS_AFTER(CharacterPropSlot, m_antena)

private:
    Ref<SceneObject> m_antena;
};

class CharacterHandParts : public CharacterPropSlot {};
