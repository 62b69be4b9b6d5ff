/*
 * Works out how the player's foodstuff fills the places of the pile. Nothing is stored here: each
 * question goes through the inventory again and splits the counts into stacks of at most Most,
 * while the number of places comes from the table row of the whale's level. Free and Fill are
 * derived from both, and the remaining functions help screens to show places and grades.
 */
#include "kitchen/food_pile.h"

#include <algorithm>

#include "common/game_util.h"
#include "common/tables/game_define.h"
#include "common/tables/item_rows.h"
#include "common/tables/whale_rows.h"
#include "engine/interface/recycling_grid.h"
#include "engine/scene_object.h"
#include "net/server_sync_time.h"
#include "player/item_container.h"
#include "player/user_data.h"

namespace {
constexpr int32_t Most = GameDefine::StuffMaxSize;

bool IsFoodStuff(const ItemData& item) { return item.Data && GameUtil::IsSameWord(item.Data->Type, "foodstuff"); }
}  // namespace

std::vector<FoodPile::Stack> FoodPile::Stacks() {
    std::vector<Stack> stacks;
    for (const ItemData& item : UserData::UserInventory->GetAll()) {
        if (!IsFoodStuff(item)) continue;
        int32_t before = 0;
        // If Most were 100, a count of 250 would give stacks of 100, 100 and 50, with 0, 1 and 2
        // before them. A count of 0 gives none.
        for (int32_t left = item.Count.ToInt32(); left > 0; left -= Most)
            stacks.push_back({item.Key, std::min(left, Most), before++});
    }
    return stacks;
}

std::vector<FoodPile::Stack> FoodPile::Shown() {
    std::vector<Stack> stacks = Stacks();
    if (std::ssize(stacks) > Size()) stacks.resize(static_cast<size_t>(Size()));
    return stacks;
}

int32_t FoodPile::Size() {
    const auto* level = TableDataManager::GetData<DSWhale_Level>(UserData::Level);
    // A level without a row has no places, so the pile counts as full.
    return level ? level->FoodStuffSize : 0;
}

// However much there is, it takes no time.
int32_t FoodPile::Free() {
    // Each item's stacks are rounded up, as in Stacks, but without building them. The sum is 64
    // bits wide and the result is cut to the lowest int32_t, so that huge counts can't wrap round
    // to free places.
    int64_t taken = 0;
    for (const ItemData& item : UserData::UserInventory->GetAll())
        if (IsFoodStuff(item)) taken += (int64_t{std::max(item.Count.ToInt32(), 0)} + Most - 1) / Most;
    return static_cast<int32_t>(std::max<int64_t>(Size() - taken, std::numeric_limits<int32_t>::min()));
}

Routine FoodPile::Wait(float seconds) {
    const DateTime begin = Now();
    co_await Seconds{seconds};
    co_await Until([=] {
        const double passed = Now().SecondsSince(begin);
        return passed >= seconds || passed < 0;  // or that clock was put right
    });
}

// Seven stacks in 10 places give 0.7, and 12 give 1.2, so callers must expect more than 1. The
// divisor is at least 1 for a pile without places.
float FoodPile::Fill() { return 1 - static_cast<float>(Free()) / static_cast<float>(std::max(Size(), 1)); }

void FoodPile::ShowPlaces(RecyclingGrid& shelf, RecyclingView::Scroll scroll) {
    constexpr float MostRows = 4.4f, Rims = 20;  // half a row says that there is more
    shelf.SetCount(Size(), scroll);
    const auto rows = static_cast<float>(shelf.RowOf(Size() - 1) + 1);
    // The height of a row, spacing included, is the distance from the first place to the one a
    // full row later. Six rows are cut to 4.4 of them, plus the rims.
    const float row = shelf.PlaceOf(shelf.Columns()) - shelf.PlaceOf(0);
    Ref(shelf.Owner()->Parent())->Need<Rect>().SetHeight(std::min(rows, MostRows) * row + Rims);
}

bool FoodPile::IsOfGrade(int32_t itemID, std::string_view grade) {
    const auto members = RowsOf<DSWhale_Foodstuff>(grade);
    return std::ranges::find(members, itemID, &DSWhale_Foodstuff::ItemID) != members.end();
}

void FoodPile::ShowGrade(SceneObject& widget, int32_t itemID) {
    // Rims of other grades are switched off too, since a reused widget may still show the one of
    // its last item.
    for (const std::string_view grade : Grades)
        if (SceneObject* rim = widget.Find("Blur_" + std::string(grade))) rim->SetActive(IsOfGrade(itemID, grade));
}
