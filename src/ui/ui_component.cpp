/*
 * Lets a screen or widget reach its controls by name. PrepareEditorTimeData fills a dictionary for
 * each kind of control, from lists already filled or else by walking the objects below, and gives
 * the buttons their listeners; it has to run before the names are used. The click methods find a
 * listener through ListenerOf, which warns when there is none, and the setters for text and
 * pictures pass over a null lookup. The static getters turn item numbers and paths into sprites
 * and tints.
 */
#include "ui/ui_component.h"

#include "common/game_util.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "engine/interface/sprite.h"
#include "engine/log.h"
#include "engine/picture/texture.h"
#include "engine/resources.h"
#include "ui/button_event_listener.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIComponent);

namespace {
// The cast also finds classes derived from T, and an object with several matches gives them all.
template<class T> void Take(const SceneObject& object, std::vector<Ref<T>>& found) {
    for (const auto& component : object.Components())
        if (T* control = dynamic_cast<T*>(component.get())) found.emplace_back(control);
}

// The controls that belong to a widget: all on and below its object, but for what lies below another widget.
template<class T> void Gather(SceneObject& object, std::vector<Ref<T>>& found) {
    Take(object, found);
    for (SceneObject* child : object.Children()) {
        // A nested widget's own object counts for both widgets, its children only for the nested
        // one: a Button on a list entry is known to the list, the Text below it is not.
        if (child->Get<UIComponent>())
            Take(*child, found);
        else
            Gather(*child, found);
    }
}

template<class T> std::vector<Ref<T>> Listed(SceneObject& widget, std::vector<Ref<T>>& authored) {
    // The gathered controls land in the member list itself; a list with even one entry is taken as
    // it is, without a search.
    if (authored.empty()) Gather(widget, authored);
    return authored;
}

// A styled control brings parts of its own, all named alike: the Text of PositiveBtn is known as PositiveBtnText. Where
// the screen itself has no Text, a button's answers to that name, too, as does the picture that a button is.
template<class T> void AddNamed(ComponentDictionary<T>& dictionary, const std::vector<Ref<T>>& controls) {
    std::vector<Ref<T>> ofButtons, own;
    for (const Ref<T>& each : controls) {
        if (!each) continue;
        const SceneObject &object = *each->Owner(), *parent = object.Parent();
        // The parent's name goes in front, so an Icon below Btn_Buy answers to Btn_BuyIcon as
        // well.
        if (parent && (object.Name() == "Text" || object.Name() == "Icon"))
            dictionary.AddComponent(parent->Name() + object.Name(), each.Get());
        // A control is a button's if it sits on one or directly below; deeper ones count as the
        // screen's own.
        const bool isOfButton = object.Get<Button>() || (parent && parent->Get<Button>());
        (isOfButton ? ofButtons : own).push_back(each);
    }
    // The screen's own come second and so win, as RemoveComponent first clears their names. With
    // one Text below PositiveBtn and one below a plain panel, Text means the panel's.
    for (const auto* stronger : {&ofButtons, &own}) {
        for (const Ref<T>& each : *stronger) dictionary.RemoveComponent(each->Owner()->Name());
        dictionary.AddComponent(*stronger);
    }
}
}  // namespace

template class ComponentDictionary<Button>;
template class ComponentDictionary<Label>;
template class ComponentDictionary<Image>;
template class ComponentDictionary<RawImage>;
template class ComponentDictionary<ScrollView>;
template class ComponentDictionary<ScrollBar>;
template const Type& TypeOf<std::vector<Ref<Button>>>();
template const Type& TypeOf<std::vector<Ref<Label>>>();
template const Type& TypeOf<std::vector<Ref<Image>>>();
template const Type& TypeOf<std::vector<Ref<RawImage>>>();
template const Type& TypeOf<std::vector<Ref<ScrollView>>>();
template const Type& TypeOf<std::vector<Ref<ScrollBar>>>();
template const Type& TypeOf<std::vector<Ref<EasedAnimation>>>();

UIComponent::UIComponent() = default;
UIComponent::~UIComponent() = default;

void UIComponent::PrepareEditorTimeData() {
    if (std::exchange(m_prepareEditorTimeData, true)) return;
    SceneObject& widget = *Owner();
    m_buttonList.AddComponent(Listed(widget, m_editorTimeButtonList));
    AddNamed(m_textList, Listed(widget, m_editorTimeTextList));
    AddNamed(m_imageList, Listed(widget, m_editorTimeImageList));
    m_rawImageList.AddComponent(Listed(widget, m_editorTimeRawImageList));
    m_scrollRectList.AddComponent(Listed(widget, m_editorTimeScrollRectList));
    m_scrollbarList.AddComponent(Listed(widget, m_editorTimeScrollbarList));
    m_tweens.AddComponent(Listed(widget, m_editorTimeTweens));
    // Needs m_buttonList complete. GetOrAdd keeps a listener that the object already has.
    for (const auto& [name, button] : m_buttonList.GetDictionary())
        if (button) m_buttonEventListenerList.AddComponent(name, button->Owner()->GetOrAdd<ButtonEventListener>());
}

ButtonEventListener* UIComponent::ListenerOf(std::string_view button) const {
    // A name that is missing and one whose button is null end alike, in the warning and null.
    if (m_buttonList.HasComponent(button) && m_buttonList[button]) return m_buttonEventListenerList[button];
    Log::Warning("No Button Component In Object - {}", button);
    return nullptr;
}

ButtonEventListener* UIComponent::ListenerOf(Button* button) {
    auto* listener = button ? button->Get<ButtonEventListener>() : nullptr;
    if (!listener)
        Log::Warning("No ButtonEventListener Component In Object - {}", button ? button->Owner()->Name() : "NULL");
    return listener;
}

void UIComponent::AddClickListener(std::string_view button, ClickAction action) {
    if (auto* listener = ListenerOf(button)) listener->AddAction(std::move(action));
}
void UIComponent::AddClickListener(Button* button, ClickAction action) {
    if (auto* listener = ListenerOf(button)) listener->AddAction(std::move(action));
}
void UIComponent::AddWayOn(std::string_view button, ClickAction action) {
    // The cover is checked at the tap, not now, as a screen may come to lie over this one later.
    // Without a UIManager the call goes through.
    action.call = [call = std::move(action.call)] {
        const UIManager* screens = UIManager::checkInstance();
        if (!screens || !screens->IsCovered()) call();
    };
    AddClickListener(button, std::move(action));
}
void UIComponent::SetClickListener(std::string_view button, std::function<void()> action) {
    // Clears what was there, so that setting it again and again doesn't pile up actions. A missing
    // button is warned about twice, once by each call.
    RemoveClickListener(button);
    AddClickListener(button, "SetClickListener", std::move(action));
}
void UIComponent::RemoveClickListener(std::string_view button) {
    if (auto* listener = ListenerOf(button)) listener->RemoveAction();
}
void UIComponent::RemoveClickListener(Button* button) {
    if (auto* listener = ListenerOf(button)) listener->RemoveAction();
}
void UIComponent::RemoveClickListener(std::string_view button, const ClickAction& action) {
    if (auto* listener = ListenerOf(button)) listener->RemoveAction(action);
}
void UIComponent::RemoveClickListener(Button* button, const ClickAction& action) {
    if (auto* listener = ListenerOf(button)) listener->RemoveAction(action);
}

void UIComponent::SetText(std::string_view label, std::string text) {
    if (Label* found = m_textList[label]) found->SetText(std::move(text));
}
void UIComponent::SetActive(std::string_view image, bool active) {
    if (Image* found = m_imageList[image]) found->Owner()->SetActive(active);
}
void UIComponent::SetIcon(std::string_view image, std::string_view path) {
    if (Image* found = m_imageList[image]) found->SetSprite(GetSprite(path));
}
void UIComponent::SetItemIcon(std::string_view image, int32_t itemID) {
    Image* found = m_imageList[image];
    if (!found) return;
    found->SetSprite(GetItemIcon(itemID));
    const DSItem* item = RowOf<DSItem>(itemID);
    // White for an unknown item, so the tint of the item shown before doesn't stay.
    found->SetSpriteColor(item ? GetItemTint(*item) : glm::vec4(1));
}

const Texture* UIComponent::GetTexture2D(std::string_view path) {
    return Resources::Exists<Texture>(path) ? Resources::Load<Texture>(path) : nullptr;
}
const Sprite* UIComponent::GetSprite(std::string_view path) {
    return path.empty() ? nullptr : Resources::Load<Sprite>(path);
}
const Sprite* UIComponent::GetItemIcon(int32_t itemID) {
    const DSItem* item = RowOf<DSItem>(itemID);
    return item ? GetSprite(item->Icon) : nullptr;
}
glm::vec4 UIComponent::GetItemTint(const DSItem& item) {
    std::string code;
    // The item's key is also the key of its row in the colour table.
    if (item.Type == "character_color")
        if (const auto* color = RowOf<DSCharacter_Color>(item.Key())) code = color->IconColor;
    if (item.Type == "whale_color")
        if (const auto* color = RowOf<DSWhale_Color>(item.Key())) code = color->Color;
    glm::vec4 tint(1);
    // The code gets its # here: ff8800 is read as #ff8800. An empty answer from ReadValue counts
    // as success; on any other, white is returned, whatever tint holds by then.
    return !code.empty() && ReadValue(TypeOf<glm::vec4>(), &tint, '#' + code).empty() ? tint : glm::vec4(1);
}
const Sprite* UIComponent::GetItemType(int32_t itemID) {
    // Keys have to be in lower case, since the item's type is lowered before the lookup:
    // Whale_Food finds whale_food and gives Icon/Item/icon_type_food. A type that isn't listed
    // gives null.
    static const std::unordered_map<std::string_view, std::string_view> icons{
        {"sound", "icon_type_aqua"},           {"aquarium", "icon_type_aqua"},
        {"aquarium_prop", "icon_type_aqua"},   {"aquarium_pet", "icon_type_aqua"},
        {"whale_food", "icon_type_food"},      {"character_prop", "icon_type_char"},
        {"character_color", "icon_type_char"}, {"character_animation", "icon_type_char"},
        {"facilities_prop", "icon_type_deco"}, {"whale_color", "icon_type_deco"},
    };
    const DSItem* item = RowOf<DSItem>(itemID);
    const auto icon = item ? icons.find(GameUtil::ToLower(item->Type)) : icons.end();
    return icon == icons.end() ? nullptr : GetSprite("Icon/Item/" + std::string(icon->second));
}
