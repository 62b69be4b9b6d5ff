#pragma once

#include <string>
#include <vector>

#include "engine/component.h"
#include "engine/reflect.h"

class PlantData;

// A bed of the garden. Its children are the stages of what grows there, by the names that the table of plants gives
// them; one of them is seen, or none while nothing has been planted. The player's device remembers how far it is.
//
//     Bed1  ModelRenderer model=Model/Garden/Tulip  GrowingPlants guid=Bed1 id=1
class GrowingPlants : public Component {
public:
    void Init();
    // Watered by so much. What stands in full bloom makes room for new seeds.
    void Growing(int32_t exp);
    bool IsPlanted() const;

    void OnCreate() override { Init(); }

    std::string m_guid;  // the key of its record
    int32_t m_id = 0;    // what grows here
    std::vector<Ref<SceneObject>> m_layers;
    int32_t m_activeLayer = 0;

    FIELDS(m_guid, m_id)

private:
    PlantData* Record() const;  // none before the player is known
    void Show(bool isSeen);
};
