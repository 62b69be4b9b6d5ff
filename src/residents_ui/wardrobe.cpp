/*
 * Holds the shared rules for dressing residents, teaching them moves, pairing them with helpers
 * and drawing the bars and marks around a wardrobe list. Changes go to the resident's record
 * first, and Send then passes the whole record to the server, so it has to come last. Clothes,
 * colours and moves share one inventory list, and the tables tell them apart. Whether a list is
 * closed is decided in IsClosed, on which the drawing functions build.
 */
#include "residents_ui/wardrobe.h"

#include <algorithm>

#include <fmt/format.h>

#include "actors/character_affection_manager.h"
#include "actors/character_ai.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/character_requests.h"
#include "actors/character_ui.h"
#include "bubbles/floating_ui.h"
#include "common/account/guide_field.h"
#include "common/game_util.h"
#include "common/tables/game_define.h"
#include "common/wardrobe.h"
#include "data/localization.h"
#include "data/user_prefs.h"
#include "data/words.h"
#include "engine/scene_object.h"
#include "net/server_sync_time.h"
#include "player/capability_rebuild.h"
#include "player/character_container.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/user_duration.h"
#include "player/user_guides.h"
#include "ui/game_notification_manager.h"
#include "ui/price_tag.h"
#include "ui/ui_component.h"
#include "ui/ui_message_popup.h"

namespace {
constexpr int32_t NewPlaceText = 27, MovesCountText = 910, AskForItText = 943;

bool IsMove(int32_t id) { return TableDataManager::HasData<DSCharacter_Animation>(id); }

// Chooses between two rewards. A simple bubble over the resident counts as a wish that is now met,
// and clearing it keeps the same bubble from paying twice. Without one, the flag named by once
// lets the other reward through a single time and is set before the reward is given.
void Thank(CharacterModel& resident, const std::string& once) {
    CharacterAffectionManager& affection = CharacterAffectionManager::Instance();
    if (resident.m_ui && resident.m_ui->m_floatingUI &&
        resident.m_ui->m_floatingUI->m_type == FloatingUI::SimpleBubble) {
        affection.Doing(CharacterAffectionManager::Recommended_Equip_Parts, *resident.m_data);
        resident.m_ui->m_floatingUI = nullptr;
        UserData::UserDuration->RefreshCharacterSpeechTime();
    } else if (!UserPrefs::GetBool(once, false)) {
        UserPrefs::SetBool(once, true);
        affection.Doing(CharacterAffectionManager::Equip_Parts, *resident.m_data);
    }
}

// Builds the callback that Send runs after the server's answer; for anything but a present it is
// empty. The resident is held through Ref and tested again, because they may be gone by then. The
// thing is captured by reference, so it has to be a table row that outlives the request and not a
// local copy.
template<class Thing> Callback<> ThanksFor(CharacterModel& resident, const Thing& thing, bool isPresent) {
    if (!isPresent) return {};
    return [resident = Ref(&resident), &thing] {
        if (resident) Wardrobe::Thank(*resident, thing);
    };
}
}  // namespace

// The inventory counts what is in stock and the residents hold the rest, so 2 in stock and 1 worn
// give 3.
BigInt Wardrobe::Owned(int32_t itemID) {
    return UserData::UserInventory->GetCount(itemID) + UserData::UserCharacter->GetHoldItemCount(itemID);
}

bool Wardrobe::Wears(const CharacterData& resident, int32_t id) {
    return std::ranges::find(resident.m_inventory, id) != resident.m_inventory.end();
}

// Sends the state as a whole and not the single change, so one call also carries whatever was
// altered in the record before it.
void Wardrobe::Send(const CharacterData& resident, Callback<> confirmed) {
    WebRequestAPI::UpdateCharacterDeco(resident.Key, resident.m_skinID, resident.m_inventory, resident.m_friendID,
                                       confirmed);
}

// InitProp has to come first, to drop a previewed look before SetProp changes the record. Send
// comes last because it reads skin, inventory and friend from the record as they are at that
// moment.
void Wardrobe::Wear(CharacterModel& resident, const DSCharacter_Prop& prop, bool isPresent) {
    resident.InitProp();
    resident.SetProp(prop);
    Send(*resident.m_data, ThanksFor(resident, prop, isPresent));
}

void Wardrobe::Wear(CharacterModel& resident, const DSCharacter_Color& color, bool isPresent) {
    resident.InitProp();
    resident.SetColor(color);
    Send(*resident.m_data, ThanksFor(resident, color, isPresent));
}

// The flag is made of type and resident: with type "head" and key K it is Equip-head-K. A second
// hat for K then earns nothing without a wish, while their first thing for the face still does.
void Wardrobe::Thank(CharacterModel& resident, const DSCharacter_Prop& prop) {
    ::Thank(resident, fmt::format("Equip-{}-{}", prop.Type, resident.m_data->Key));
}

// All colours of a resident, special skins included, share one flag, so the colour itself doesn't
// matter here.
void Wardrobe::Thank(CharacterModel& resident, const DSCharacter_Color& /*color*/) {
    ::Thank(resident, "Equip-skin-" + resident.m_data->Key);
}

// Stops at the first wearer found, so at most one popup opens even when several residents wear the
// prop. True means that the question was asked, not that anything was given back.
bool Wardrobe::AskForReturn(const DSCharacter_Prop& prop) {
    for (CharacterData& wearer : UserData::UserCharacter->GetAll()) {
        if (!Wears(wearer, prop.Key())) continue;
        UIMessagePopup::Ask({.m_titleText = Text(Words::Notice),
                             .m_messageText = Text(AskForItText),
                             .m_positiveBtnText = Text(Words::TakeOff),
                             .m_negativeBtnText = Text(Words::Cancel),
                             .m_positive = [&prop, uid = wearer.Key] {
                                 // Record and model are looked up again by key, since the popup
                                 // may stay open for long and either may be gone by then. SetProp
                                 // comes before Send so that the record sent is the changed one.
                                 CharacterData* owner = UserData::UserCharacter->Get(uid);
                                 auto* model = CharacterManager::Instance().Get<CharacterModel>(uid);
                                 if (model) model->SetProp(prop);
                                 if (owner) Send(*owner);
                             }});
        return true;
    }
    return false;
}

// The host type is checked before the transform is used, so only a resident's AI as host leads to
// a model. Null is a valid argument, and LetFriendGo relies on that.
CharacterModel* Wardrobe::FriendOf(const CharacterBaseModel* helper) {
    if (!helper || !helper->HasAI()) return nullptr;
    const PairHost& host = helper->AI()->m_pairingHost;
    return host.m_hostType == HostType::CharacterAI && host.m_transform ? host.m_transform->Get<CharacterModel>()
                                                                        : nullptr;
}

// Whole days gone by, plus one: an hour after they met it is 1, and after 25 hours it is 2.
int32_t Wardrobe::DaysOfFriendship(const CharacterData& resident) {
    return static_cast<int32_t>(Now().SecondsSince(resident.m_connectedTime) / DateTime::SecondsPerDay) + 1;
}

void Wardrobe::LetFriendGo(CharacterModel& resident) {
    CharacterBaseModel* helper = CharacterManager::Instance().Get(resident.m_friendKey);
    // This also covers a helper who isn't there: FriendOf gives null for null, which can't equal
    // the resident's address. Below this line the helper exists and is paired with this very
    // resident.
    if (FriendOf(helper) != &resident) return;
    resident.AI()->DisconnectPairing(*helper);
    helper->m_pathPointID = resident.m_pathPointID;  // they are where both have walked to
}

void Wardrobe::EndFriendship(CharacterModel& resident) {
    // LetFriendGo finds the helper through m_friendKey, so it must run before the key is cleared.
    // The other way round the two would stay paired while the record says otherwise.
    LetFriendGo(resident);
    resident.m_data->m_friendID = 0;
    resident.m_friendKey.clear();
}

// The inventory also holds clothes and colours. Only ids with a row in the animation table count
// as moves.
int32_t Wardrobe::CountMoves(const CharacterData& resident) {
    return static_cast<int32_t>(std::ranges::count_if(resident.m_inventory, IsMove));
}

std::string Wardrobe::MovesText(const CharacterData& resident) {
    return GameUtil::Format(Text(MovesCountText), CountMoves(resident), GameDefine::MaxPointAnimationCount);
}

// Changes only the record and the model; the caller has to Send when this returns true. With a
// limit of 5 and five moves known, the earliest one is erased and the new one appended, so the
// count stays 5. Clothes in between keep their order.
bool Wardrobe::Learn(CharacterModel& resident, int32_t moveID) {
    if (Wears(*resident.m_data, moveID)) return false;
    std::vector<int32_t>& known = resident.m_data->m_inventory;
    // The limit has to be above 0. Then at least one move is known when it is reached, and find_if
    // can't return end, which erase doesn't accept.
    if (CountMoves(*resident.m_data) >= GameDefine::MaxPointAnimationCount)
        known.erase(std::ranges::find_if(known, IsMove));
    known.push_back(moveID);
    resident.InitProp();
    return true;
}

bool Wardrobe::Forget(CharacterModel& resident, int32_t moveID) {
    std::vector<int32_t>& known = resident.m_data->m_inventory;
    const auto move = std::ranges::find(known, moveID);
    if (move == known.end()) return false;
    known.erase(move);
    resident.InitProp();
    return true;
}

// Nothing is requested until the player agrees. The key and the place are copied into the
// callback, because the reference to the resident need not last until the popup is answered.
void Wardrobe::UnlockParts(const CharacterData& resident, CharacterData::PartsField parts, int32_t positiveText) {
    if (IsOpen(resident, parts)) return;
    const PartsPrice price = PriceOfParts(parts);
    if (!UserData::UserInventory->Have(price.itemID, price.count))
        return UIMessagePopup::Tell({.m_titleText = Text(Words::Notice), .m_messageText = Text(Words::NotEnoughYet)});
    UIMessagePopup::Ask({.m_titleText = Text(NewPlaceText),
                         .m_messageText = Text(Words::UnlockPlaceForClothes),
                         .m_positiveBtnText = Text(positiveText),
                         .m_positive = [uid = resident.Key, parts] { WebRequestAPI::UnlockParts(uid, parts); },
                         .m_requiredItemID = price.itemID,
                         .m_requiredItemValue = price.count});
}

std::string_view Wardrobe::PlaceOf(Kind kind) {
    switch (kind) {
    case Kind::Head:
        return "head";
    case Kind::Face:
        return "face";
    case Kind::Back:
        return "back";
    case Kind::Foot:
        return "foot";
    default:
        return {};
    }
}

// A result of 0 means that the place can't be bought. IsClosed and ShowBarrier branch on it, so
// shoes give 0 here although PlaceOf has a name for them.
CharacterData::PartsField Wardrobe::PartsOf(Kind kind) {
    switch (kind) {
    case Kind::Head:
        return CharacterData::Head;
    case Kind::Face:
        return CharacterData::Face;
    case Kind::Back:
        return CharacterData::Back;
    default:
        return {};
    }
}

bool Wardrobe::IsClosed(const CharacterData& resident, Kind kind) {
    if (PartsOf(kind) != 0) return !IsOpen(resident, PartsOf(kind));
    // Their guides may come much later than the house: with the first of them.
    const auto comesWith = [](std::string_view house, GuideField guide) {
        // Either of the two is enough to open the list: it stays closed only while the guide isn't
        // completed and the player has no house of that type.
        return !UserData::HasCompletedGuide(guide) && !UserData::UserFacilities->HasType(house);
    };
    return kind == Kind::Foot          ? comesWith("Store", GuideField::FootParts)
           : kind == Kind::SpecialSkin ? comesWith("Aquarium", GuideField::SpecialSkin)
                                       : false;
}

void Wardrobe::ShowBar(UIComponent& screen, const CharacterData& resident, Kind kind) {
    screen.SetActive("AnimationBar", kind == Kind::Moves);
    screen.SetActive("FriendsBar", kind == Kind::Friends);
    screen.SetActive("CharacterDecoBar", kind != Kind::Moves && kind != Kind::Friends);
    if (kind == Kind::Moves) screen.SetText("AnimationBarText", MovesText(resident));
    constexpr std::pair<const char*, Kind> Tabs[] = {{"Tab_Color", Kind::Color},    {"Tab_Skin", Kind::SpecialSkin},
                                                     {"Tab_HeadParts", Kind::Head}, {"Tab_FaceParts", Kind::Face},
                                                     {"Tab_BackParts", Kind::Back}, {"Tab_FootParts", Kind::Foot}};
    // The tab of the list now shown can't be pressed. The guide for special skins waits for
    // exactly this state of Tab_Skin.
    for (const auto& [tab, shown] : Tabs) screen.GetButton(tab)->SetInteractable(kind != shown);
}

void Wardrobe::ShowBarrier(UIComponent& screen, const CharacterData& resident, Kind kind) {
    constexpr int32_t SkinsLater = 934, ShoesLater = 935;
    const bool isClosed = IsClosed(resident, kind);
    const CharacterData::PartsField parts = PartsOf(kind);
    // Splits the closed lists in two. An unpaid head place has a parts bit, so it gets the price
    // button and ClosedPlace; shoes before their time have none, so they get the other button, the
    // dimming and a text.
    const bool isLater = isClosed && parts == 0;
    screen.GetButton("Btn_CostUnlockParts")->Owner()->SetActive(isClosed && !isLater);
    screen.GetButton("Btn_ContentUnlockParts")->Owner()->SetActive(isLater);
    screen.SetActive("Dimmed", isLater);
    if (isLater) screen.SetText("ContentUnlockText", Text(kind == Kind::Foot ? ShoesLater : SkinsLater));
    screen.SetActive("ClosedPlace", isClosed && !isLater);
    // Icon and price are set for an open place too, where the button that carries the price stays
    // hidden.
    if (parts != 0) {
        constexpr const char* Head = "Sprites/Icons/Places/Head";
        constexpr const char* Face = "Sprites/Icons/Places/Face";
        constexpr const char* Back = "Sprites/Icons/Places/Back";
        screen.SetIcon("ClosedPlaceIcon", kind == Kind::Head ? Head : kind == Kind::Face ? Face : Back);
        const PartsPrice price = PriceOfParts(parts);
        screen.GetButton("Btn_CostUnlockParts")->Need<PriceTag>().Set(price.itemID, price.count);
    }
    screen.SetActive("MysticAbilityInfo", !isClosed && kind != Kind::Friends);
    screen.SetText("MysticAbilityInfoText",
                   Text(UserData::AppliedMysticability ? Words::ThingsHavePowers : Words::SchoolGivesPowers));
}

// Has a message for the two kinds that can't be bought; for all others it does nothing.
void Wardrobe::ExplainBarrier(Kind kind) {
    constexpr int32_t SkinsLater = 20031, ShoesLater = 20032;
    if (kind == Kind::Foot) GameNotificationManager::Toast(Text(ShoesLater));
    if (kind == Kind::SpecialSkin) GameNotificationManager::Toast(Text(SkinsLater));
}

void Wardrobe::MarkNew(UIComponent& screen) {
    const ItemContainer& items = *UserData::UserInventory;
    screen.SetActive("TabColorNew_Noti", items.IsNewColorParts());
    screen.SetActive("TabSkinNew_Noti", items.IsNewSpecialSkinParts());
    screen.SetActive("TabHeadPartsNew_Noti", items.IsNewHeadParts());
    screen.SetActive("TabFacePartsNew_Noti", items.IsNewFaceParts());
    screen.SetActive("TabBackPartsNew_Noti", items.IsNewBackParts());
    screen.SetActive("TabFootPartsNew_Noti", items.IsNewFootParts());
}

void Wardrobe::CountOwned(UIComponent& screen, const CharacterData& resident) {
    const ItemContainer& items = *UserData::UserInventory;
    // The count appears only on a closed tab that has something in stock and nothing new. The mark
    // for new things thus takes precedence over it.
    const auto count = [&](const std::string& tab, const BigInt& owned, bool isNew, bool isClosed) {
        screen.SetActive(tab, isClosed && !isNew && owned > 0);
        screen.SetText(tab + "Text", owned.ToString());
    };
    // IsClosed is false for plain colours, so there is never anything waiting behind this tab.
    screen.SetActive("TabColorPartsOnwed", false);
    count("TabHeadPartsOnwed", items.GetHeadPartsCount(), items.IsNewHeadParts(),
          !IsOpen(resident, CharacterData::Head));
    count("TabFacePartsOnwed", items.GetFacePartsCount(), items.IsNewFaceParts(),
          !IsOpen(resident, CharacterData::Face));
    count("TabBackPartsOnwed", items.GetBackPartsCount(), items.IsNewBackParts(),
          !IsOpen(resident, CharacterData::Back));
    // Shoes have no parts bit for IsOpen to test, so IsClosed decides here.
    count("TabFootPartsOnwed", items.GetFootPartsCount(), items.IsNewFootParts(), IsClosed(resident, Kind::Foot));
}
