/*
 * Dresses a body place by place. Equip and UnEquip move what comes off under an inactive child,
 * and Finished destroys that child and decides whether the default look shows, so a series of
 * changes has to end with Finished. Feet and head build on this: shoes are cloned onto both feet,
 * and a hat may hide the sprout.
 */
#include "actors/character_prop_slot.h"

#include "common/game_util.h"
#include "common/tables/inhabitant_rows.h"
#include "core/resource_manager.h"
#include "engine/clone.h"
#include "engine/scene_object.h"
#include "engine/text_template.h"

REGISTER_COMPONENT(CharacterPropSlot);
REGISTER_COMPONENT(CharacterFootParts);
REGISTER_COMPONENT(CharacterHeadParts);
REGISTER_COMPONENT(CharacterHandParts);

namespace {
constexpr const char* Aside = "old";

SceneObject* Build(std::string_view path, SceneObject* parent) {
    const auto* look = ResourceManager::LoadAssetResource<Template>(path);
    return look ? look->Build(parent) : nullptr;
}

// Relies on DestroyNow taking the child off the list at once; a delayed removal would keep the
// loop from ending.
void DestroyChildren(const Ref<SceneObject>& foot) {
    while (foot && !foot->Children().empty()) foot->Children().back()->DestroyNow();
}
}  // namespace

CharacterPropSlot::Type CharacterPropSlot::PlaceOf(std::string_view name) { return GameUtil::EnumOf<Type>(name); }

CharacterPropSlot::Places CharacterPropSlot::AllOn(const SceneObject& body) {
    Places places;
    // If a body has two slots of one type, emplace keeps the first one found.
    for (CharacterPropSlot* slot : body.GetAllInChildren<CharacterPropSlot>(true)) places.emplace(slot->m_type, slot);
    return places;
}

CharacterPropSlot* CharacterPropSlot::At(const Places& places, Type type) {
    const auto slot = places.find(type);
    return slot == places.end() ? nullptr : slot->second.Get();
}

bool CharacterPropSlot::IsEquipped(int32_t key) const { return IsEquipped() && m_prop && m_prop->Key() == key; }

void CharacterPropSlot::PutAside(SceneObject& part) {
    SceneObject* aside = Owner()->FindChild(Aside);
    if (!aside) aside = SceneObject::Create(Aside, Owner());
    aside->SetActive(false);
    part.SetParent(aside, Keep::LocalPose);
}

void CharacterPropSlot::Equip(const DSCharacter_Prop& prop) {
    // Comes before m_prop is set, because UnEquip clears it. The call is virtual, so shoes leave
    // the feet as well.
    if (IsEquipped()) UnEquip();
    m_prop = &prop;
    SceneObject* worn = Build(prop.Model, Owner());
    if (!worn) worn = SceneObject::Create("Dummy-" + std::to_string(prop.Key()), Owner());
    worn->SetLayerOfTree(Owner()->Layer());
    m_equipment = worn;
}

void CharacterPropSlot::UnEquip() {
    if (m_equipment) PutAside(*m_equipment);
    m_equipment = nullptr;
    m_prop = nullptr;
}

void CharacterPropSlot::Finished() {
    if (SceneObject* aside = Owner()->FindChild(Aside)) aside->DestroyNow();
    for (const Ref<SceneObject>& part : m_defaultParts)
        if (part) part->SetActive(!IsEquipped());
}

void CharacterPropSlot::SetDefaultParts(std::string_view path) {
    // The list is emptied first, so a path that can't be built leaves the place without a default
    // look.
    for (const Ref<SceneObject>& part : std::exchange(m_defaultParts, {}))
        if (part) PutAside(*part);
    if (SceneObject* look = Build(path, Owner())) {
        look->SetLayerOfTree(Owner()->Layer());
        m_defaultParts = {look};
    }
}

// The pair stays under this slot with its children hidden and only the clones are seen, so
// IsEquipped works as in other places.
void CharacterFootParts::Equip(const DSCharacter_Prop& prop) {
    CharacterPropSlot::Equip(prop);
    Clear();
    for (SceneObject* shoe : m_equipment->Children()) {
        const std::string_view name = shoe->Name();
        // Takes the last two letters, or the whole name if it is shorter: "Boot_l" gives "_l". A
        // child with any other ending is hidden without a clone.
        const std::string_view side = name.substr(name.size() - std::min<size_t>(name.size(), 2));
        SceneObject* foot = GameUtil::IsSameWord(side, "_l")   ? m_foot_l.Get()
                            : GameUtil::IsSameWord(side, "_r") ? m_foot_r.Get()
                                                               : nullptr;
        if (foot) Clone(*shoe, foot)->SetActive(true);
        shoe->SetActive(false);
    }
}

void CharacterFootParts::UnEquip() {
    CharacterPropSlot::UnEquip();
    Clear();
}

void CharacterFootParts::Clear() {
    DestroyChildren(m_foot_l);
    DestroyChildren(m_foot_r);
}

void CharacterHeadParts::Finished() {
    CharacterPropSlot::Finished();
    // m_prop is read only while something is worn, as it is null otherwise.
    if (m_antena) m_antena->SetActive(!IsEquipped() || m_prop->DisableAntenna == 0);
}
