/*
 * Shows a mood as a card that grows when selected and shrinks when deselected. Set has to come
 * before Select, which reads the row kept in m_data.
 */
#include "hud/ui_mood_slot.h"

#include "common/tables/general_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/island.h"
#include "engine/tween.h"
#include "player/item_container.h"
#include "player/user_mood.h"

REGISTER_COMPONENT(UIMoodSlot);

namespace {
constexpr float Small = 0.8f, Large = 1;
}

void UIMoodSlot::Set(const DSMood& data, bool isSelected, std::function<void()> onTap) {
    m_data = &data;
    SetClickListener("Btn_Action", std::move(onTap));
    SetItemIcon("Icon", data.Key());
    SceneObject* ground = GetImage("BG")->Owner();
    // Set may come again on a redraw; a scale written during the tween would make the card jump.
    if (!Tweens::IsRunning(ground)) ground->SetLocalScale(glm::vec3(isSelected ? Large : Small));
    SetActive("Lock", !UserData::UserInventory->Have(data.Key(), 1));
    SetActive("Mood_Noti", UserData::UserInventory->IsNew(data.Key()));
}

const DSItem* UIMoodSlot::Select() {
    Grow(Large);
    if (Island* island = Island::Instance()) island->SetMood(m_data->Key());
    // The island shows the mood either way, but only an owned one becomes the stored choice.
    if (UserData::UserInventory->Have(m_data->Key(), 1)) UserData::SelectedMoodID = m_data->Key();
    return TableDataManager::GetData<DSItem>(m_data->Key());
}

void UIMoodSlot::Deselect() { Grow(Small); }

void UIMoodSlot::Grow(float size) {
    SceneObject* ground = GetImage("BG")->Owner();
    // Cards can change faster than the 0.2 seconds of a tween, and two would pull at the same
    // scale.
    Tweens::Kill(ground);
    Tweens::Scale(ground, glm::vec3(size), 0.2f);
}
