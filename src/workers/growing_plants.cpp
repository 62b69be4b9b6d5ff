/*
 * Keeps a bed's children in step with its record: Init makes sure there is one once the player is
 * known, Growing changes it, and Show reads it again to pick the child to be seen.
 */
#include "workers/growing_plants.h"

#include "common/game_util.h"
#include "engine/picture/model_renderer.h"
#include "engine/scene_object.h"
#include "player/plant_container.h"

REGISTER_COMPONENT(GrowingPlants);

void GrowingPlants::Init() {
    Owner()->Get<ModelRenderer>();  // has made the stages by now
    m_layers.assign(Owner()->Children().begin(), Owner()->Children().end());
    if (UserData::UserPlant && !Record()) UserData::UserPlant->Add(PlantData::Create(m_guid, m_id, 0));
    Show(IsPlanted());
}

PlantData* GrowingPlants::Record() const { return UserData::UserPlant ? UserData::UserPlant->Get(m_guid) : nullptr; }

bool GrowingPlants::IsPlanted() const { return Record() && Record()->m_exp > 0; }

void GrowingPlants::Growing(int32_t exp) {
    PlantData* plant = Record();
    if (!plant) return;
    // Asked before SetExp changes the answer. At the highest level exp is ignored and the record
    // goes back to 0; otherwise 0 and a watering of 1 make 1, and IsPlanted holds.
    const bool isOver = plant->IsMaxLevel();
    plant->SetExp(isOver ? 0 : plant->m_exp + exp);
    Show(!isOver);
}

void GrowingPlants::Show(bool isSeen) {
    const DSPlant_Setting* stage = Record() ? Record()->m_setting : nullptr;
    const std::string layer = stage ? GameUtil::ToLower(stage->Layer) : "";
    for (size_t i = 0; i < m_layers.size(); ++i) {
        const bool isIts = GameUtil::ToLower(m_layers[i]->Name()) == layer;
        // Noted even when the stage stays hidden; without a match the old index remains.
        if (isIts) m_activeLayer = static_cast<int32_t>(i);
        m_layers[i]->SetActive(isIts && isSeen);
    }
}
