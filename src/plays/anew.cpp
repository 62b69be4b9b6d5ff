#include "plays/anew.h"

#include <algorithm>
#include <map>
#include <optional>

#include <fmt/format.h>

#include "core/scene_controller.h"
#include "data/signed_in.h"
#include "engine/interface/button.h"
#include "engine/interface/image.h"
#include "engine/interface/interface.h"
#include "engine/interface/label.h"
#include "engine/interface/opacity_group.h"
#include "engine/interface/recycling_view.h"
#include "engine/interface/scroll_bar.h"
#include "engine/interface/slider.h"
#include "engine/play/pace.h"
#include "engine/scene_object.h"
#include "hud/ui_cost_director.h"
#include "hud/ui_footer_locked_button.h"
#include "player/user_guides.h"
#include "plays/look.h"
#include "tutorial/guide.h"
#include "ui/button_event_listener.h"
#include "ui/button_scale.h"
#include "ui/ui_manager.h"

namespace {
// Opening these counts or changes something, or begins what can't go on twice, such as a sign-in or a name that is
// typed.
constexpr std::string_view Once[]{"UITitle",
                                  "UIShopRandomboxRewardGet",
                                  "UISurpriseRandomboxRewardGet",
                                  "UINestRewardGet",
                                  "UIPlayGiftRewardGet",
                                  "UIRecording",
                                  "UIScreenShot",
                                  "UIMood",
                                  "UITextEditorPopup"};

// What the player has chosen shows in something that is there. A button leads to the same in the copy; without one, the
// screen isn't compared as long as it is so. Any screen may have what is of none.
struct Choice {
    std::string_view screen, mark, way;
};
constexpr Choice Choices[]{{"", "PropEditorUI", ""},
                           {"", "GuidePopup", ""},
                           {"", "Tooltip", ""},
                           {"", "RecBG", ""},
                           {"", "PresetChanger", ""},
                           {"UICameraQuest", "Result", ""},
                           {"UICharacterFocusing", "FriendsBar", ""},
                           {"UIWhaleFoodCraft", "Selected", ""},
                           {"UICharacterFavoritesPopup", "Chosen1", ""},
                           {"UIFlipCardGame", "DescText", ""},
                           {"UICharacterPreviewPopup", "Layout", ""},
                           {"", "Menu", "Btn_Info"},
                           {"UICharacterFocusing", "Panel", "Btn_Info"},
                           {"", "Camera", "Btn_Camera"},
                           {"UIOption", "Languages", "Btn_Languege"},
                           {"UISeasonPass", "Quests", "Btn_ShowQuestList"},
                           {"UIHeader", "Unfold", "Btn_Fold"},
                           {"", "MysticAbilityGuidePopup", "MysticAbilityInfo"},
                           {"UICharacterBookMarkPopup", "SortOrder_Up", "Btn_SortOrder"},
                           {"UIHeader", "EventsRow", "Btn_Events"},
                           {"UICharacterFocusing", "AnimationBar", "Btn_Animation"},
                           {"UICharacterFocusing", "CharacterDecoBar", "Btn_Color"}};

// What is said or chosen by chance, a move that is only tried, what is chosen to be sold, what is paid as it was
// promised, the way to the next house from where it began, and what shows for a while: hints for whoever waits or has
// just gained something. By the ends of their names.
constexpr std::pair<std::string_view, std::string_view> Passing[]{{"UICharacterFocusing", "Speech"},
                                                                  {"UICharacterFocusing", "PartsGlow"},
                                                                  {"UICharacterFocusing", "Touch-Affection-Guide"},
                                                                  {"UICharacterFocusing", "EquipSelectable"},
                                                                  {"UILandscape", "Touch"},
                                                                  {"UILandscapeRestMode", "Controls"},
                                                                  {"UILandscapeWhaleInfoPopup", "MoodIcon"},
                                                                  {"UITastingSpoonPopup", "Amount"},
                                                                  {"UICameraQuest", "RewardValueText1"},
                                                                  {"UIHeader", "NeedGoldProgress"},
                                                                  {"UIWhaleFoodStuffSell", "Selected"},
                                                                  {"UIWhaleFoodStuffSell", "CountText"},
                                                                  {"UIWhaleFoodStuffSell", "Btn_Sell"}};

// Lists that are sorted once, when the screen opens, and an offer that stays until it is taken. What stands there is
// known by its name, and not by its place.
struct Chosen {
    std::string_view screen, place, name;
};
constexpr Chosen ChosenOnce[]{{"UIWhaleFoodCraft", "Recipes", "NameText"},
                              {"UICharacterBookMarkPopup", "List", "NickNameText"},
                              {"UIFooter", "FacilitiesUpgrade", "FacilitiesText"}};

// What a control shows, and whether it takes a tap.
struct Shown {
    SceneObject* object = nullptr;
    bool isOn = false;
    std::string text;
    const Sprite* picture = nullptr;
    int filled = 0, rows = 0;
    std::string_view tap;
};
using Screenful = std::map<std::string, Shown>;  // by their paths

std::string_view TapOf(const Button* button) {
    return !button ? "" : !button->IsInteractable() ? "can't be tapped" : button->Waits() ? "waits" : "can be tapped";
}

bool IsOn(const SceneObject& object) {
    const auto* group = object.Get<OpacityGroup>();
    return object.IsActiveSelf() && !(group && (group->IsHidden() || group->Opacity() == 0));
}

Shown Describe(SceneObject& object) {
    Shown shown{.object = &object, .isOn = IsOn(object)};
    if (!shown.isOn) return shown;
    if (const auto* label = object.Get<Label>()) shown.text = label->Text();
    if (const auto* image = object.Get<Image>()) {
        shown.picture = image->ItsSprite();
        shown.filled = static_cast<int>(100 * image->FillAmount());
    }
    if (const auto* list = object.Get<RecyclingView>()) shown.rows = list->Count();
    shown.tap = TapOf(object.Get<Button>());
    return shown;
}

// Sparks and whatever else is there for a moment, and bars, which only follow their lists.
bool IsPassing(const SceneObject& object) {
    const std::string& name = object.Name();
    if (name == "Effect" || name.starts_with("Particle-") || name.starts_with("Prefab-")) return true;
    if (object.Get<ScrollBar>()) return true;
    if (object.Get<UIFooterLockedButton>()) return true;  // a guide opens it before the player
    const auto* screen = object.GetInParents<UIBase>();
    return std::ranges::any_of(Passing, [&](const auto& each) {
        return name.ends_with(each.second) && screen->UIName().starts_with(each.first);
    });
}

std::string NameIn(const SceneObject& place, SceneObject& part, std::string otherwise) {
    for (const Chosen& each : ChosenOnce) {
        if (each.place != place.Name() || !place.GetInParents<UIBase>()->UIName().starts_with(each.screen)) continue;
        if (SceneObject* name = part.Find(each.name)) return Interface::TextOf(name);
    }
    return otherwise;
}

void TakeDown(SceneObject& object, const std::string& path, Screenful& all);

void TakeDownRows(const RecyclingView& list, const std::string& path, Screenful& all) {
    if (list.Count() == RecyclingView::Endless) return;  // it goes round by itself
    for (SceneObject* row : list.ShownItems())
        TakeDown(*row, path + '/' + NameIn(*list.Owner(), *row, std::to_string(*list.IndexOf(row) + 1)), all);
}

void TakeDown(SceneObject& object, const std::string& path, Screenful& all) {
    const Shown& shown = all[path] = Describe(object);
    if (!shown.isOn) return;
    const auto* list = object.Get<RecyclingView>();
    if (list) TakeDownRows(*list, path, all);
    std::map<std::string, int> known;
    for (SceneObject* child : object.Children()) {
        if (IsPassing(*child) || (list && list->Content() && child == list->Content()->Owner())) continue;
        const std::string name = NameIn(object, *child, child->Name());
        const int count = ++known[name];
        TakeDown(*child, fmt::format("{}/{}{}", path, name, count > 1 ? fmt::format("#{}", count) : ""), all);
    }
}

Screenful TakeDown(const UIBase& screen) {
    Screenful all;
    TakeDown(*screen.Owner(), "", all);
    return all;
}

struct Difference {
    std::string words;
    std::string now;  // in the open screen, as far as a clock may move it
};
using Differences = std::map<std::string, Difference>;  // by their paths

std::string Compare(const Shown& open, const Shown& anew) {
    if (open.isOn != anew.isOn) return open.isOn ? "is there, but not anew" : "isn't there, but is anew";
    if (open.text != anew.text) return fmt::format("says \"{}\", but anew \"{}\"", open.text, anew.text);
    if (open.picture != anew.picture) return "shows another picture than anew";
    if (open.filled != anew.filled) return fmt::format("is filled to {} %, but anew to {} %", open.filled, anew.filled);
    if (open.rows != anew.rows) return fmt::format("has {} rows, but anew {}", open.rows, anew.rows);
    if (open.tap != anew.tap) return fmt::format("{}, but anew {}", open.tap, anew.tap);
    return "";
}

// Copies of a row are there as often as they are needed. What else only one has at all shines for a moment.
void CompareCopies(const Screenful& some, const Screenful& others, const char* words, Differences& found) {
    for (const auto& [path, shown] : some) {
        const size_t copy = path.rfind('#');
        if (copy == path.npos || path.find('/', copy) != path.npos || !shown.isOn || others.contains(path)) continue;
        if (others.contains(path.substr(0, copy))) found[path] = {words, ""};
    }
}

Differences Compare(const UIBase& open, const UIBase& anew) {
    const Screenful now = TakeDown(open), then = TakeDown(anew);
    Differences found;
    for (const auto& [path, shown] : now)
        if (const auto other = then.find(path); other != then.end())
            if (std::string words = Compare(shown, other->second); !words.empty())
                found[path] = {std::move(words), fmt::format("{} {}", shown.text, shown.filled)};
    CompareCopies(now, then, "is there, but not anew", found);
    CompareCopies(then, now, "isn't there, but is anew", found);
    return found;
}

bool Has(const UIBase& screen, const Choice& choice) {
    const SceneObject* mark = choice.screen.empty() || screen.UIName().starts_with(choice.screen)
                                  ? screen.Owner()->Find(choice.mark)
                                  : nullptr;
    return mark && mark->IsActive() && IsOn(*mark);
}

std::vector<const Choice*> ChoicesIn(const UIBase& screen) {
    std::vector<const Choice*> made;
    for (const Choice& choice : Choices)
        if (Has(screen, choice)) made.push_back(&choice);
    return made;
}

// The tab that is open can't be tapped.
bool ChooseAlike(const UIBase& open, const UIBase& anew) {
    for (const Choice& choice : Choices) {
        SceneObject* way = choice.way.empty() ? nullptr : anew.Owner()->Find(choice.way);
        if (!way || !Has(open, choice) || Has(anew, choice)) continue;
        way->Need<ButtonEventListener>().OnPointerClick({});
        return true;
    }
    const Screenful now = TakeDown(open), then = TakeDown(anew);
    for (const auto& [path, shown] : now) {
        const auto other = then.find(path);
        if (other == then.end() || !shown.object->Name().starts_with("Tab_")) continue;
        auto* tab = other->second.object->Get<ButtonEventListener>();
        if (!tab || shown.tap != "can't be tapped" || shown.tap == other->second.tap) continue;
        tab->OnPointerClick({});
        return true;
    }
    return false;
}

// Whoever comes now isn't offered what the player still does, such as taking pictures of somebody who has got busy; and
// some ways lead nowhere behind a popup.
bool IsBarred(const UIBase& open, const UIBase& anew) {
    const bool isCovered = UIManager::Instance().IsCovered();
    return std::ranges::any_of(Choices, [&](const Choice& choice) {
        const SceneObject* way = choice.way.empty() ? nullptr : anew.Owner()->Find(choice.way);
        const auto* button = way ? way->Get<Button>() : nullptr;
        return button && (isCovered || !button->IsInteractable()) && Has(open, choice) && !Has(anew, choice);
    });
}

// Lists and sliders stand where the player has moved them.
void MoveAlike(const UIBase& open, const UIBase& anew) {
    const Screenful now = TakeDown(open), then = TakeDown(anew);
    for (const auto& [path, shown] : now) {
        const auto other = then.find(path);
        if (other == then.end()) continue;
        const auto* chosen = shown.object->Get<Slider>();
        if (auto* slider = chosen ? other->second.object->Get<Slider>() : nullptr) slider->SetValue(chosen->Value());
        const auto* from = shown.object->Get<ScrollView>();
        auto* to = from ? other->second.object->Get<ScrollView>() : nullptr;
        if (!to) continue;
        const auto* rows = dynamic_cast<const RecyclingView*>(from);
        const auto first =
            rows && !rows->ShownItems().empty() ? rows->IndexOf(rows->ShownItems().front()) : std::nullopt;
        if (first)
            dynamic_cast<RecyclingView&>(*to).MoveTo(*first, rows->PlaceOf(*first));
        else if (!rows)
            to->SetNormalizedPosition(from->NormalizedPosition());
    }
}

bool CanBeCopied(const UIBase& screen) {
    return !screen.IsInstant() && std::ranges::find(Once, screen.UIName()) == std::end(Once) &&
           std::ranges::none_of(Choices, [&](const Choice& each) { return each.way.empty() && Has(screen, each); });
}

// What differs at every look of some seconds, while nothing moves it. Clocks needn't tick together.
std::string CompareWithCopy(const Ref<UIBase>& open, const UIBase::ArgumentPtr& argument) {
    constexpr float Bounce = 0.4f, Step = 0.1f;
    constexpr int MostChoices = 3, Looks = 17;
    Guide::LeaveAlone(Bounce * MostChoices + Step * (Looks + 1));  // no guide begins in the copy
    const std::string name = open->UIName();
    const Ref copy = UIManager::Instance().ShowUI(name, argument, true);
    const auto areThere = [&] { return open && open->IsShow() && !open->IsClosing() && copy; };
    Pass(Step);
    for (int i = 0; i < MostChoices && areThere() && ChooseAlike(*open, *copy); ++i) Pass(Bounce);
    const auto made = areThere() ? ChoicesIn(*open) : std::vector<const Choice*>();
    // What has unfolded may fold by itself.
    const auto areAlike = [&] {
        return areThere() && CanBeCopied(*open) && ChoicesIn(*open) == made && !IsBarred(*open, *copy);
    };
    Differences lasting;
    for (int look = 0; look < Looks && areAlike(); ++look) {
        MoveAlike(*open, *copy);
        Pass(Step);
        Differences found = areAlike() ? Compare(*open, *copy) : Differences();
        if (look > 0)
            std::erase_if(found, [&](const auto& each) {
                const auto before = lasting.find(each.first);
                return before == lasting.end() || before->second.now != each.second.now;
            });
        lasting = std::move(found);
        if (lasting.empty()) break;
    }
    if (copy) copy->Owner()->DestroyNow();
    std::string text;
    for (const auto& [path, difference] : lasting) text += fmt::format("\n    {}{} {}", name, path, difference.words);
    return text;
}

std::vector<Ref<UIBase>> OpenScreens() {
    std::vector<Ref<UIBase>> open;
    const UIManager& screens = UIManager::Instance();
    if (screens.IsShowUI<class UIScreenShot>()) return open;  // whoever wanted it would be asked for it once more
    for (const auto canvas : {eCanvasType::System, eCanvasType::Popup, eCanvasType::Front, eCanvasType::Main})
        for (SceneObject* each : screens.GetCanvasTransform(canvas)->Children())
            if (auto* screen = each->Get<UIBase>();
                screen && screen->IsShow() && !screen->IsClosing() && screen->IsSeen() && CanBeCopied(*screen))
                open.emplace_back(screen);
    return open;
}

// Nothing leads the player, flies to its counter, or is under way otherwise.
bool IsAtRest() {
    const UIManager& screens = UIManager::Instance();
    return UserData::CompetedTutorial && !UserData::PlayingGuide && !screens.IsGuiding() && !screens.IsScreenLock() &&
           !screens.IsShowProgress() && !screens.IsFaded() && !SceneController::IsLoading() &&
           !ButtonScale::IsAnswering() && !UICostDirector::Pause && !screens.IsShowUI<class UICoroutineSkip>();
}
}  // namespace

PlayResult CompareAtRest() { return IsAtRest() ? CompareAnew({}) : PlayResult(); }

PlayResult CompareAnew(std::span<const std::string> words) {
    constexpr float Patience = 10;
    if (words.size() > 1) return PlayResult::Failure("anew or anew SCREEN", "a line that I don't understand");
    for (float waited = 0; !IsAtRest(); waited += Pace::FrameSeconds, PassFrame())
        if (waited > Patience) return PlayResult::Failure("screens at rest", "a guide, a lock or something on its way");
    std::string compared, differences;
    for (const Ref<UIBase>& screen : OpenScreens()) {
        if (!screen || (!words.empty() && screen->UIName() != words[0])) continue;
        compared += ' ' + screen->UIName();
        std::string found = CompareWithCopy(screen, screen->GetArgument());
        // Nobody redraws the copy, and something may have come within reach meanwhile: then the next one agrees. So it
        // does when two things were tapped at once, and the screen stays with the first one.
        if (!found.empty()) found = screen && screen->IsShow() ? CompareWithCopy(screen, screen->FirstArgument()) : "";
        differences += found;
    }
    if (compared.empty() && !words.empty())
        return PlayResult::Failure(words[0] + " to be open", "it isn't, or can't be opened twice");
    if (differences.empty()) return PlayResult::Saying("as anew:" + compared + '\n');
    return PlayResult::Failure("what is true now, as it would be shown anew", differences);
}
