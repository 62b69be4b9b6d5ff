#include "plays/wishes.h"

#include <cstdlib>
#include <map>

#include <fmt/core.h>

#include "bubbles/world_widget.h"
#include "common/tables/facility_rows.h"
#include "engine/interface/button.h"
#include "engine/interface/interface.h"
#include "engine/interface/label.h"
#include "engine/interface/rect.h"
#include "engine/interface/recycling_view.h"
#include "engine/interface/rounded_rectangle.h"
#include "engine/interface/scroll_view.h"
#include "engine/interface/slider.h"
#include "engine/scene.h"
#include "engine/scene_object.h"
#include "facilities/ui_whale_skill_upgrade_slot.h"
#include "hud/ui_footer_pressed_button.h"
#include "kitchen/ui_whale_food_slot.h"
#include "kitchen/ui_whale_food_stuff_sell.h"
#include "kitchen/ui_whale_food_stuff_sell_popup.h"
#include "kitchen/whale_food_logic.h"
#include "player/facilities_container.h"
#include "player/food_quest.h"
#include "player/item_container.h"
#include "player/quest_container.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "residents_ui/ui_population_slot.h"
#include "sea/ui_landscape.h"
#include "sea/ui_whale_food_quest_slot.h"
#include "sea/ui_whale_selectable_food_slot.h"
#include "shop/ui_box_opening.h"
#include "shop/ui_island_film.h"
#include "shop/ui_shop_package_slot.h"
#include "ui/palette.h"
#include "ui/pressed_button_component.h"
#include "ui/price_tag.h"
#include "ui/tap_sign.h"
#include "ui/ui_highlight.h"
#include "ui/ui_manager.h"

namespace {
// How long a player leaves alone what they have tapped: a button may pay again at once, one of a list lets the others
// have their turn, and a badge may stay for a while. Tabs rest longer than the badge that leads to their screen.
constexpr double ButtonRest = 1, RowRest = 3, BubbleRest = 10, BadgeRest = 100, TabRest = 200, FilmRest = 100;
// A bubble that leads to something to do, such as cooking or a photograph, stays for the next visit.
constexpr double AwayRest = 150;
// They look at the whale's wishes now and then, and each time go where another one leads.
constexpr double QuestRest = 150, WayRest = 1000;
// Whoever has cooked goes out to sea to serve it.
constexpr double SeaRest = 300;

constexpr float ListEnd = 0.01f;

bool Has(const SceneObject& object, const glm::vec4& colour) {
    const auto* shape = object.Get<RoundedRectangle>();
    return shape && glm::all(glm::lessThan(glm::abs(glm::vec3(shape->Color() - colour)), glm::vec3(1 / 255.0f)));
}

// Red beside a price is a bonus, and so is it on the picture of a package.
bool IsForSale(const SceneObject& button) {
    const auto* price = button.Get<PriceTag>();
    return (price && price->IsMoney()) || button.GetInParents<UIShopPackageSlot>();
}

// It costs nothing but what the player has.
bool IsGolden(const SceneObject& button) {
    const auto* price = button.Get<PriceTag>();
    return Has(button, Palette::Gold) && !(price && price->IsMoney());
}

bool Glows(const SceneObject& object) {
    const auto* shape = object.Get<RoundedRectangle>();
    return shape && shape->Glow() > 0;
}

// What can be taken lights up on the button, and a card that may be turned has a light around it.
bool IsLit(const SceneObject& button) {
    const auto shines = [](const SceneObject* light) { return light->IsActive() && Glows(*light); };
    const auto surrounds = [](const SceneObject* light) { return light->IsActive() && light->Name() == "Glow1"; };
    return std::ranges::any_of(button.Children(), shines) ||
           (button.Parent() && std::ranges::any_of(button.Parent()->Children(), surrounds));
}

bool CanBeUsed(SceneObject& object) {
    const auto* button = object.Get<Button>();
    return button && !button->Waits() && Interface::IsOn(&object);
}

bool Pays(SceneObject& bubble) {
    const SceneObject* rim = bubble.Find("Rim");
    return rim ? Has(*rim, Palette::GoldenRim) : !bubble.Get<RoundedRectangle>();
}

bool LeadsAway(SceneObject& bubble) {
    const SceneObject* rim = bubble.Find("Rim");
    return rim && Has(*rim, Palette::Teal);
}

// A photograph that somebody has asked for.
bool IsPaidShutter(const SceneObject& button) {
    return button.Name() == "Btn_TakeShot" && UIManager::Instance().IsShowUI("UICameraQuest");
}

bool IsBadge(const SceneObject& object) { return Has(object, Palette::Red) || Has(object, Palette::PaleRed); }

// The button that a badge sits on or beside.
SceneObject* ButtonOf(SceneObject& badge) {
    for (SceneObject* above = badge.Parent(); above; above = above->Parent()) {
        if (above->Get<Button>()) return above;
        for (SceneObject* beside : above->Children())
            if (beside->IsActive() && beside->Get<Button>()) return beside;
    }
    return nullptr;
}

// The number on it, or 1.
int CountOn(const SceneObject& badge) {
    int count = 1;  // words and icons beside it are none
    for (const Label* label : badge.GetAllInChildren<Label>())
        count = std::max(count, std::atoi(label->Text().c_str()));
    return count;
}

bool Shows(SceneObject& control, std::string_view part) {
    const SceneObject* found = control.Find(part);
    return found && found->IsActive();
}

// To cook or to serve: what the whale has asked for, and what raises a skill or brings a bonus.
bool IsDish(SceneObject& button) {
    if (button.GetInParents<UIWhaleFoodSlot>())
        return !Shows(button, "Locked") && (Shows(button, "QuestIcon") || Shows(button, "Blur_Rare"));
    if (button.GetInParents<UIWhaleSelectableFoodSlot>())
        return Shows(button, "QuestIcon") || Shows(button, "Blur_Special");
    return button.GetInParents<UIWhaleFoodQuestSlot>() && Shows(button, "Ready");
}

// How many kinds of such dishes the player has.
int DishesToServe() {
    if (!UserData::UserInventory) return 0;
    return static_cast<int>(std::ranges::count_if(UserData::UserInventory->GetAll(), [](const ItemData& each) {
        return each.Count > 0 && ((WhaleFoodLogic::IsRare(each.Key) && !WhaleFoodLogic::TeachesNothing(each.Key)) ||
                                  UserData::UserQuest->m_foodQuests->HasQuestFood(each.Key));
    }));
}

// Foodstuff is sold only by whoever has been asked to.
bool IsToSell() {
    return UserData::UserQuest && std::ranges::any_of(UserData::UserQuest->Get(QuestData::QuestType::FoodStuffSell),
                                                      [](const QuestData* wish) { return !wish->IsComplete(); });
}
// As long as it stands at nothing.
bool IsAmountToSell(const SceneObject& object) {
    const auto* slider = object.Get<Slider>();
    return slider && slider->Share() == 0 && object.GetInParents<UIWhaleFoodStuffSellPopup>();
}

bool IsTab(const SceneObject& object) { return object.Name().starts_with("Tab_"); }

bool LeadsBack(const SceneObject& object) {
    return object.Name().starts_with("Btn_Close") || object.Name() == "Btn_Back" || object.Name() == "Btn_Cancel" ||
           object.Name() == "Btn_GetOff";
}

// An open box waits for a tap anywhere.
bool LeadsOn(const SceneObject& object) { return object.Name() == "Btn_Next" && object.GetInParents<UIBoxOpening>(); }

// Whether a list of things to buy goes on below its window.
bool GoesOn(const SceneObject& object) {
    const auto* list = object.Get<ScrollView>();
    return list && list->IsVertical() && list->VisibleShare().y < 1 && list->NormalizedPosition().y > ListEnd;
}

struct Search {
    std::vector<CuriousPlayer::Wish> sites, buttons, bubbles, nextTabs, rows, tabs, hearts, lists, quests, waysBack;
    std::multimap<int, CuriousPlayer::Wish, std::greater<>> badges;  // the one with the highest number comes first
    bool isBehindOpenTab = false;

    // A new house is worth more than levels of the others. Residents' hearts come by themselves, too.
    std::vector<CuriousPlayer::Wish>& ListOf(const SceneObject& bubble) {
        return bubble.Name() == "Locked" ? sites : bubble.Name() == "Harvested" ? hearts : bubbles;
    }

    void AddButton(SceneObject& button) {
        if (button.Get<UIFooterPressedButton>() || button.Get<PressedButtonComponent>())
            buttons.push_back({&button, ButtonRest, false, true});
        else if (button.GetInParents<UILandscape>())  // to the dishes, of which there may be none
            badges.insert({1, {&button, TabRest}});
        else if (button.GetInParents<UIPopulationSlot>())  // somebody new is worth more than the other tab
            buttons.push_back({&button, ButtonRest});
        else if (button.GetInParents<UIWhaleSkillUpgradeSlot>())  // as long as there is water
            buttons.push_back({&button, 0});
        else if (button.GetInParents<ScrollView>())
            rows.push_back({&button, RowRest});
        else
            buttons.push_back({&button, ButtonRest});
    }

    // One goes through tabs from left to right before going elsewhere, and then back to where something has been left.
    void AddBadge(SceneObject& button, int count) {
        if (!IsTab(button))
            badges.insert({count, {&button, BadgeRest}});
        else if (isBehindOpenTab)
            nextTabs.push_back({&button, TabRest});
        else
            tabs.push_back({&button, TabRest});
    }

    void Look(SceneObject& object, bool floats) {
        if (!object.IsActiveSelf()) return;
        floats |= object.Get<WorldWidget>() != nullptr;
        if (IsAmountToSell(object)) buttons.push_back({&object, RowRest});
        if (CanBeUsed(object)) {
            if (IsGolden(object) || IsLit(object) || LeadsOn(object) || IsPaidShutter(object))
                AddButton(object);
            else if (object.Name().starts_with("Btn_Advertisement"))
                badges.insert({1, {&object, FilmRest}});
            else if (floats && Pays(object))
                ListOf(object).push_back({&object, BubbleRest});
            else if (floats && LeadsAway(object))
                badges.insert({1, {&object, AwayRest}});
            else if (object.Name() == "Btn_Quest")
                quests.push_back({&object, QuestRest});
            else if (IsDish(object))
                rows.push_back({&object, WayRest});
            else if (object.Name() == "Btn_Trade" && IsToSell())
                buttons.push_back({&object, AwayRest});
            else if (object.Name() == "ItemSlot" && object.GetInParents<UIWhaleFoodStuffSell>() && IsToSell())
                rows.push_back({&object, AwayRest});
            else if (const int dishes = object.Name() == "Btn_Landscape" ? DishesToServe() : 0)
                badges.insert({dishes, {&object, SeaRest}});
            else if (object.Name() == "Btn_Navigation")
                quests.push_back({&object, WayRest});
            else if (IsBadge(object))  // some lead on by themselves
                AddBadge(object, CountOn(object));
            else if (Glows(object))
                badges.insert({1, {&object, BadgeRest}});
            else if (LeadsBack(object))
                waysBack.push_back({&object, ButtonRest});
        } else if (IsBadge(object) && Interface::IsShown(object)) {
            if (SceneObject* button = ButtonOf(object); button && CanBeUsed(*button) && !IsForSale(*button))
                AddBadge(*button, CountOn(object));
        }
        if (GoesOn(object)) lists.push_back({&object, ButtonRest, true});
        isBehindOpenTab |= IsTab(object) && !Interface::IsOn(&object);
        for (SceneObject* child : object.Children()) Look(*child, floats);
    }
};

// What the game asks over everything else is mostly whether to leave it; what it tells there has one answer.
SceneObject* AnswerToGame() {
    UIManager& screens = UIManager::Instance();
    if (!screens.IsShowUI("UISystemMessagePopup")) return nullptr;
    SceneObject* message = screens.GetUI("UISystemMessagePopup")->Owner();
    SceneObject* no = message->Find("NegativeBtn");
    return no && no->IsActive() ? no : message->Find("PositiveBtn");
}
}  // namespace

std::vector<CuriousPlayer::Wish> WishesOfPlayer() {
    // It lies over everything.
    for (const UIIslandFilm* film : Scenes::FindAll<UIIslandFilm>()) {
        SceneObject* end = film->Owner()->Find("Btn_CloseFilm");
        return end && Glows(*end) ? std::vector<CuriousPlayer::Wish>{{end, ButtonRest}}
                                  : std::vector<CuriousPlayer::Wish>();
    }
    if (SceneObject* answer = AnswerToGame()) return {{answer, 0}};
    UIManager& screens = UIManager::Instance();
    // A name that has to be given comes before everything else.
    if (screens.IsShowUI("UITextEditorPopup")) {
        SceneObject* question = screens.GetUI("UITextEditorPopup")->Owner();
        SceneObject* done = question->Find("PositiveBtn");
        SceneObject* name = question->Find("Name");
        if (done && name && Interface::IsReachable(name)) return {{Interface::IsOn(done) ? done : name, 0}};
    }
    if (screens.IsShowUI("UIWhaleFoodCraft"))  // what is cooking would be lost
        if (const SceneObject* bar = screens.GetUI("UIWhaleFoodCraft")->Owner()->FindChild("Bar");
            bar && bar->IsActive())
            return {};
    Search search;
    for (const Scene* scene : Scenes::All())
        for (SceneObject* root : scene->Roots()) search.Look(*root, false);
    std::vector<CuriousPlayer::Wish> wishes;
    for (const auto* found : {&search.sites, &search.buttons, &search.bubbles, &search.nextTabs})
        wishes.insert(wishes.end(), found->begin(), found->end());
    for (const auto& [count, badge] : search.badges) wishes.push_back(badge);
    for (const auto* found :
         {&search.rows, &search.tabs, &search.hearts, &search.lists, &search.quests, &search.waysBack})
        wishes.insert(wishes.end(), found->begin(), found->end());
    if (search.waysBack.empty() && screens.HasPopup()) wishes.push_back({nullptr, ButtonRest});
    return wishes;
}

std::optional<CuriousPlayer::Request> RequestToPlayer() {
    using Kind = CuriousPlayer::Request::Kind;
    const auto at = [](const SceneObject& control, Kind kind) -> std::optional<CuriousPlayer::Request> {
        const std::optional<glm::vec2> place = Interface::PlaceOf(control);
        return place ? std::optional(CuriousPlayer::Request{*place, kind}) : std::nullopt;
    };
    if (SceneObject* answer = AnswerToGame())
        return Interface::IsReachable(answer) ? at(*answer, Kind::Question) : std::nullopt;
    const bool isLed = UserData::PlayingGuide || !UserData::CompetedTutorial;  // or else they have asked themselves
    for (const TapSign* sign : Scenes::FindAll<TapSign>())
        if (const SceneObject* control = sign->Invites()) return at(*control, isLed ? Kind::Hand : Kind::OnlyWay);
    UIManager& screens = UIManager::Instance();
    const auto* highlight = screens.GetUI<UIHighlight>();
    if (const auto asks = highlight && highlight->IsShow() ? highlight->Asks() : std::nullopt)
        return CuriousPlayer::Request{asks->place, Kind::Hand, asks->isHeld};
    for (const char* screen : {"UIMessagePopup", "UITutorialGuidePopup", "UIContentUnlock", "UICreateFacilities",
                               "UICreateCompleteFacilities", "UIFacilitiesWorkerStoryPopup", "UIFacilitiesGetWorker",
                               "UITutorialNpcPreviewPopup"}) {
        const UIBase* open = screens.IsShowUI(screen) ? screens.GetUI(screen) : nullptr;
        if (!open || open->IsClosing()) continue;
        for (const char* name : {"PositiveBtn", "Btn_Next", "Btn_Ok", "Create", "Btn_Back", "Btn_Close"}) {
            SceneObject* button = open->Owner()->Find(name);
            if (Interface::IsReachable(button) && CanBeUsed(*button))
                return at(*button, screen == std::string_view("UITutorialGuidePopup") ? Kind::Page : Kind::OnlyWay);
        }
    }
    return std::nullopt;
}

bool IsPlayerFree() { return UIManager::Instance().IsViewFree() && !UserData::PlayingGuide; }

std::string ComplaintOfPlayer() {
    // In the window of the list or beside it.
    const auto saysWhy = [](const SceneObject& list) {
        const Area window = list.Get<Rect>()->Local();
        return std::ranges::any_of(Scenes::FindAll<Label>(), [&](const Label* label) {
            const SceneObject& words = *label->Owner();
            if (label->Text().empty() || !Interface::IsShown(words)) return false;
            const std::optional<glm::vec2> place = Interface::PlaceOf(words);
            return words.Parent() == list.Parent() || (place && window.Contains(Interface::ToLocal(list, *place)));
        });
    };
    for (const RecyclingView* list : Scenes::FindAll<RecyclingView>())
        if (list->Count() == 0 && Interface::IsShown(*list->Owner()) && !saysWhy(*list->Owner()))
            return list->Owner()->Path();
    return {};
}

std::string PageBeforePlayer() {
    UIManager* screens = UserData::PlayingGuide && UserData::CompetedTutorial ? UIManager::checkInstance() : nullptr;
    if (!screens || !screens->IsShowUI("UITutorialGuidePopup")) return {};
    if (screens->IsShowUI<UILandscape>()) return {};  // they have come out to sea to name the whale, or with a dish
    const UIBase* pages = screens->GetUI("UITutorialGuidePopup");
    return pages->IsClosing() ? "" : Ref(pages->Owner()->Find("TitleText"))->Need<Label>().Text();
}

std::vector<std::string> GainsOfPlayer() {
    if (!UserData::UserFacilities) return {};
    std::vector<std::string> gains;
    for (const FacilitiesData& facility : UserData::UserFacilities->GetAll()) gains.push_back(facility.Data->Type);
    gains.push_back(fmt::format("whale of level {}", UserData::Level));
    return gains;
}
