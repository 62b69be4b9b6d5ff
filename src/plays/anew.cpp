#include "plays/anew.h"

#include <algorithm>
#include <map>
#include <optional>

#include <fmt/format.h>

#include "engine/interface/button.h"
#include "engine/interface/image.h"
#include "engine/interface/label.h"
#include "engine/interface/opacity_group.h"
#include "engine/interface/recycling_view.h"
#include "engine/scene_object.h"
#include "plays/look.h"
#include "tutorial/guide.h"
#include "ui/button_event_listener.h"
#include "ui/ui_manager.h"

namespace {
// Opening these counts or changes something, or begins what can't go on twice.
constexpr std::string_view Once[]{"UIShopRandomboxRewardGet", "UISurpriseRandomboxRewardGet", "UINestRewardGet",
                                  "UIRecording"};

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
                           {"UIScreenShot", "Tools", ""},
                           {"UIScreenShot", "Picker", ""},
                           {"UIWhaleFoodCraft", "Selected", ""},
                           {"", "Camera", "Btn_Camera"},
                           {"UICharacterFocusing", "Panel", "Btn_Info"},
                           {"UIOption", "Languages", "Btn_Languege"},
                           {"UIScreenShot", "Btn_WaterMarkOff", "Btn_WaterMarkOn"},
                           {"UISeasonPass", "Quests", "Btn_ShowQuestList"},
                           {"UIHeader", "Unfold", "Btn_Fold"},
                           {"UIHeader", "EventsRow", "Btn_Events"},
                           {"UICharacterFocusing", "AnimationBar", "Btn_Animation"},
                           {"UICharacterFocusing", "CharacterDecoBar", "Btn_Color"}};

// What was typed, what is said by chance, and hints for whoever waits for long.
constexpr std::pair<std::string_view, std::string_view> Passing[]{
    {"UITextEditorPopup", "Name"}, {"UICharacterFocusing", "Speech"}, {"UILandscape", "Touch"}};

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

// Sparks and whatever else is there for a moment.
bool IsPassing(const SceneObject& object) {
    if (object.Name().starts_with("Particle-") || object.Name().starts_with("Prefab-")) return true;
    const auto* screen = object.GetInParents<UIBase>();
    return std::ranges::any_of(Passing, [&](const auto& each) {
        return each.second == object.Name() && screen->UIName().starts_with(each.first);
    });
}

void TakeDown(SceneObject& object, const std::string& path, Screenful& all);

void TakeDownRows(const RecyclingView& list, const std::string& path, Screenful& all) {
    if (list.Count() == RecyclingView::Endless) return;  // it goes round by itself
    for (SceneObject* row : list.ShownItems()) TakeDown(*row, fmt::format("{}/{}", path, *list.IndexOf(row) + 1), all);
}

void TakeDown(SceneObject& object, const std::string& path, Screenful& all) {
    const Shown& shown = all[path] = Describe(object);
    if (!shown.isOn) return;
    const auto* list = object.Get<RecyclingView>();
    if (list) TakeDownRows(*list, path, all);
    std::map<std::string, int> known;
    for (SceneObject* child : object.Children()) {
        if (IsPassing(*child) || (list && list->Content() && child == list->Content()->Owner())) continue;
        const int count = ++known[child->Name()];
        TakeDown(*child, fmt::format("{}/{}{}", path, child->Name(), count > 1 ? fmt::format("#{}", count) : ""), all);
    }
}

Screenful TakeDown(const UIBase& screen) {
    Screenful all;
    TakeDown(*screen.Owner(), "", all);
    return all;
}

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
void CompareCopies(const Screenful& some, const Screenful& others, const char* words,
                   std::map<std::string, std::string>& found) {
    for (const auto& [path, shown] : some) {
        const size_t copy = path.rfind('#');
        if (copy == path.npos || path.find('/', copy) != path.npos || !shown.isOn || others.contains(path)) continue;
        if (others.contains(path.substr(0, copy))) found[path] = words;
    }
}

std::map<std::string, std::string> Differences(const UIBase& open, const UIBase& anew) {
    const Screenful now = TakeDown(open), then = TakeDown(anew);
    std::map<std::string, std::string> found;
    for (const auto& [path, shown] : now)
        if (const auto other = then.find(path); other != then.end())
            if (std::string difference = Compare(shown, other->second); !difference.empty())
                found[path] = std::move(difference);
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

// The tab that is open can't be tapped.
bool ChooseAlike(const UIBase& open, const UIBase& anew) {
    for (const Choice& choice : Choices) {
        if (choice.way.empty() || !Has(open, choice) || Has(anew, choice)) continue;
        anew.Owner()->Need(choice.way).Need<ButtonEventListener>().OnPointerClick({});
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

void ScrollAlike(const UIBase& open, const UIBase& anew) {
    const Screenful now = TakeDown(open), then = TakeDown(anew);
    for (const auto& [path, shown] : now) {
        const auto other = then.find(path);
        const auto* from = shown.object->Get<ScrollView>();
        auto* to = from && other != then.end() ? other->second.object->Get<ScrollView>() : nullptr;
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

// What differs at every look of some seconds.
std::string CompareWithCopy(const UIBase& open) {
    constexpr float Seconds = 1.5f, Bounce = 0.4f, Arrival = 0.1f;
    constexpr int MostTabs = 3;
    Guide::LeaveAlone(2 * Seconds + Bounce * MostTabs);  // no guide begins in the copy
    const Ref copy = UIManager::Instance().ShowUI(open.UIName(), open.GetArgument(), true);
    if (!copy) return "can't be opened anew";
    Pass(Arrival);
    for (int i = 0; i < MostTabs && copy && ChooseAlike(open, *copy); ++i) Pass(Bounce);
    std::map<std::string, std::string> lasting;
    for (float waited = 0; waited < Seconds && copy; waited += Arrival) {
        ScrollAlike(open, *copy);
        Pass(Arrival);
        if (!copy) break;
        auto found = Differences(open, *copy);
        if (waited > 0) std::erase_if(lasting, [&](const auto& each) { return !found.contains(each.first); });
        for (auto& [path, difference] : found)
            if (waited == 0 || lasting.contains(path)) lasting[path] = std::move(difference);
        if (lasting.empty()) break;
    }
    if (copy) copy->Owner()->DestroyNow();
    std::string text;
    for (const auto& [path, difference] : lasting)
        text += fmt::format("\n    {}{} {}", open.UIName(), path, difference);
    return text;
}

bool CanBeCopied(const UIBase& screen) {
    return !screen.IsInstant() && std::ranges::find(Once, screen.UIName()) == std::end(Once) &&
           std::ranges::none_of(Choices, [&](const Choice& each) { return each.way.empty() && Has(screen, each); });
}

std::vector<Ref<UIBase>> OpenScreens() {
    std::vector<Ref<UIBase>> open;
    const UIManager& screens = UIManager::Instance();
    for (const auto canvas : {eCanvasType::System, eCanvasType::Popup, eCanvasType::Front, eCanvasType::Main})
        for (SceneObject* each : screens.GetCanvasTransform(canvas)->Children())
            if (auto* screen = each->Get<UIBase>();
                screen && screen->IsShow() && !screen->IsClosing() && screen->IsSeen() && CanBeCopied(*screen))
                open.emplace_back(screen);
    return open;
}
}  // namespace

PlayResult CompareAnew(std::span<const std::string> words) {
    if (words.size() > 1) return PlayResult::Failure("anew or anew SCREEN", "a line that I don't understand");
    std::string compared, differences;
    for (const Ref<UIBase>& screen : OpenScreens()) {
        if (!screen || (!words.empty() && screen->UIName() != words[0])) continue;
        compared += ' ' + screen->UIName();
        differences += CompareWithCopy(*screen);
    }
    if (compared.empty() && !words.empty())
        return PlayResult::Failure(words[0] + " to be open", "it isn't, or can't be opened twice");
    if (differences.empty()) return PlayResult::Saying("as anew:" + compared + '\n');
    return PlayResult::Failure("what is true now, as it would be shown anew", differences);
}
