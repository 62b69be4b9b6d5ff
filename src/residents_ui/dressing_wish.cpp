/*
 * Lets a resident with a simple bubble ask for something to wear. Show picks a place on the body
 * for which the player owns something, lights the glow that belongs to it and gives the speech
 * bubble a fitting sentence; Hide takes both away. Begin has to come first, because it fetches the
 * screen, the bubble and the words that the other methods use. MakeWay only fades the words and
 * leaves the wish as it is.
 */
#include "residents_ui/dressing_wish.h"

#include <algorithm>

#include "actors/character_model.h"
#include "actors/character_ui.h"
#include "bubbles/floating_ui.h"
#include "bubbles/speech_bubble_ui.h"
#include "common/account/guide_field.h"
#include "common/game_util.h"
#include "common/lottery_logic.h"
#include "common/tables/inhabitant_rows.h"
#include "data/localization.h"
#include "engine/interface/opacity_group.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "player/item_container.h"
#include "player/user_guides.h"
#include "residents_ui/wardrobe.h"

namespace {
// A place where something can be worn, and what somebody says who wishes for that.
struct Wish {
    Wardrobe::Kind kind;
    // A pointer to a method of the inventory, so that each row brings its own test and WishOf
    // needs no case for each place.
    bool (ItemContainer::*isOwned)() const;
    const char* glow;
    const char* type;
    int32_t text;  // besides those for all places; 0 is none
};
constexpr Wish Wishes[]{{Wardrobe::Kind::Head, &ItemContainer::HasHeadParts, "HeadPartsGlow", "head", 9005},
                        {Wardrobe::Kind::Back, &ItemContainer::HasBackParts, "BackPartsGlow", "back", 9004},
                        {Wardrobe::Kind::Face, &ItemContainer::HasFaceParts, "FacePartsGlow", "face", 9010},
                        {Wardrobe::Kind::Foot, &ItemContainer::HasFootParts, "FootPartsGlow", "foot", 0}};

// Something for a place that is empty, as long as there is room. Null when the player has nothing for them.
const Wish* WishOf(const CharacterData& resident, bool hasRoom) {
    // Owned are the places for which the player has something; missed are those among them where
    // the resident wears nothing. If the player has head and face parts and the resident wears a
    // head part, owned is both and missed is the face alone. The face is then chosen while there
    // is room, and either of them when there is none.
    std::vector<const Wish*> owned, missed;
    for (const Wish& wish : Wishes) {
        if (wish.kind == Wardrobe::Kind::Foot && !UserData::HasCompletedGuide(GuideField::FootParts)) continue;
        if (!(*UserData::UserInventory.*wish.isOwned)()) continue;
        owned.push_back(&wish);
        const bool isWorn = std::ranges::any_of(resident.m_inventory, [&](int32_t id) {
            const auto* prop = RowOf<DSCharacter_Prop>(id);
            return prop && GameUtil::IsSameWord(prop->Type, Wardrobe::PlaceOf(wish.kind));
        });
        if (!isWorn) missed.push_back(&wish);
    }
    return LotteryLogic::AnyOf(hasRoom && !missed.empty() ? missed : owned);
}

bool WishesForSomething(const CharacterModel& resident) {
    return resident.m_ui && resident.m_ui->m_floatingUI &&
           resident.m_ui->m_floatingUI->m_type == FloatingUI::SimpleBubble;
}
}  // namespace

void DressingWish::Begin(UIComponent& screen) {
    m_screen = &screen;
    m_speech = screen.GetInChildren<SpeechBubbleUI>(true);
    // Found or added once, so that MakeWay needn't search in each frame.
    m_words = Ref(m_speech->Owner()->Find("Words"))->GetOrAdd<OpacityGroup>();
}

void DressingWish::Hide() {
    for (const Wish& wish : Wishes) m_screen->SetActive(wish.glow, false);
    m_speech->Owner()->SetActive(false);
}

void DressingWish::Show(CharacterModel& resident) {
    // Comes before the checks, so that each early return leaves no glow or words from the resident
    // before.
    Hide();
    if (!WishesForSomething(resident)) return;
    const CharacterData& data = *resident.m_data;
    // The inventory holds colours too, and they take up no place.
    const auto worn = std::ranges::count_if(data.m_inventory,
                                            [](int32_t id) { return TableDataManager::HasData<DSCharacter_Prop>(id); });
    // Somebody with three props has room only once the guide for shoes is completed.
    const bool hasRoom = worn < (UserData::HasCompletedGuide(GuideField::FootParts) ? 4 : 3);
    const Wish* wish = WishOf(data, hasRoom);
    if (!wish) return;
    // An empty head with room left draws from 9001, 9002, 9003 and 9005. Without room the place's
    // own sentence is left out, and only 9001 is common to both sets.
    std::vector<int32_t> texts = hasRoom ? std::vector{9001, 9002, 9003} : std::vector{9001, 9007, 9008, 9009};
    if (hasRoom && wish->text != 0) texts.push_back(wish->text);
    m_screen->SetActive(wish->glow, true);
    m_speech->Active(resident.m_uiTarget.Get());
    m_speech->Init(Text(*LotteryLogic::AnyOf(texts)), wish->type);
}

void DressingWish::MakeWay(bool isMoving) {
    constexpr float FadeSeconds = 0.2f;
    // The step is the frame's share of the fade: a frame of 0.02 seconds changes the opacity by
    // 0.1. It starts from the present value, so a fade can turn back halfway without a jump.
    m_words->SetOpacity(m_words->Opacity() + (isMoving ? -1.0f : 1.0f) * Time::Delta() / FadeSeconds);
}
