/*
 * Sets up the restaurant on the island: a bubble that leads into the kitchen, the pile of
 * foodstuff and a few guests. This happens on the first Play; the base class's Play follows on
 * every call. ShowSteam is switched from outside.
 */
#include "kitchen/restaurant.h"

#include <ranges>

#include "actors/gastronomer_folk.h"
#include "bubbles/floating_ui.h"
#include "common/game_util.h"
#include "core/island.h"
#include "engine/scene_object.h"
#include "kitchen/food_stuff.h"
#include "net/server_sync_time.h"

REGISTER_COMPONENT(Restaurant);

void Restaurant::Play() {
    if (!m_isPlayed) {
        m_floatingUI = FloatingUI::Get(FloatingUI::FoodCraft, Island::Instance()->WorldSpaceCanvas());
        m_floatingUI->Active(Owner()->Find("UIFunctionTarget"));
        m_floatingUI->SetCallBack([] { Island::Instance()->OnFoodCraftFocusIn(); });
        if (m_foodStuff) m_foodStuff->Play();
        InviteGourmets();
    }
    WorkingFacility::Play();
}

// Others on each visit to the island.
void Restaurant::InviteGourmets() {
    constexpr size_t Guests = 2;
    std::vector<GastronomerFolk*> gourmets = Owner()->GetAllInChildren<GastronomerFolk>(true);
    // The clock's milliseconds seed the shuffle, so the two guests taken from the front vary. If
    // there are fewer than two, those there are come.
    GameUtil::ShuffleArray(gourmets, Now().Millisecond());
    for (GastronomerFolk* guest : gourmets | std::views::take(Guests)) guest->Owner()->SetActive(true);
}

void Restaurant::ShowSteam(bool on) {
    if (SceneObject* steam = Owner()->Find("CookingSteam")) steam->SetActive(on);
}
