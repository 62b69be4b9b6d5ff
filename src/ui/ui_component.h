#pragma once

#include "engine/eased_animation.h"
#include "engine/interface/button.h"
#include "engine/interface/image.h"
#include "engine/interface/label.h"
#include "engine/interface/raw_image.h"
#include "engine/interface/scroll_bar.h"
#include "engine/interface/scroll_view.h"
#include "ui/click_action.h"
#include "ui/component_dictionary.h"

struct DSItem;
class ButtonEventListener;

// What every screen has is compiled once, in ui_component.cpp.
extern template class ComponentDictionary<Button>;
extern template class ComponentDictionary<Label>;
extern template class ComponentDictionary<Image>;
extern template class ComponentDictionary<RawImage>;
extern template class ComponentDictionary<ScrollView>;
extern template class ComponentDictionary<ScrollBar>;
extern template const Type& TypeOf<std::vector<Ref<Button>>>();
extern template const Type& TypeOf<std::vector<Ref<Label>>>();
extern template const Type& TypeOf<std::vector<Ref<Image>>>();
extern template const Type& TypeOf<std::vector<Ref<RawImage>>>();
extern template const Type& TypeOf<std::vector<Ref<ScrollView>>>();
extern template const Type& TypeOf<std::vector<Ref<ScrollBar>>>();
extern template const Type& TypeOf<std::vector<Ref<EasedAnimation>>>();

// The base of every widget and screen: its code reaches the controls below it by the names of their objects.
//
//     void UIOffer::OnCreate() {
//         UIBase::OnCreate();
//         AddClickListener<&UIOffer::OnBuy>("Btn_Buy");
//     }
//     ...
//     SetText("PriceText", price);
//     m_imageList["Icon"]->SetColor(tint);
//
// The controls are those that the template lists, or else all below this object. What lies below another widget belongs
// to that one alone; the other widget's own object still counts.
class UIComponent : public Component {
public:
    UIComponent();
    ~UIComponent() override;

    // Overrides call the base first.
    void OnCreate() override { PrepareEditorTimeData(); }
    // Fills the tables once. May be called early.
    void PrepareEditorTimeData();

    template<auto method> void AddClickListener(std::string_view button) {
        AddClickListener(button, ClickAction::Of<method>(static_cast<ClassOf<method>*>(this)));
    }
    void AddClickListener(std::string_view button, std::string name, std::function<void()> action) {
        AddClickListener(button, ClickAction{std::move(name), this, std::move(action)});
    }
    void AddClickListener(std::string_view button, ClickAction action);
    void AddClickListener(Button* button, ClickAction action);
    // For a button that leads on from what is shown. Of two quick taps, the first counts: this does nothing behind a
    // popup that has opened meanwhile.
    template<auto method> void AddWayOn(std::string_view button) {
        AddWayOn(button, ClickAction::Of<method>(static_cast<ClassOf<method>*>(this)));
    }
    void AddWayOn(std::string_view button, ClickAction action);
    // This and nothing else from now on. For rows of lists: they are used for one thing after the other.
    void SetClickListener(std::string_view button, std::function<void()> action);
    void RemoveClickListener(std::string_view button);
    void RemoveClickListener(Button* button);
    void RemoveClickListener(std::string_view button, const ClickAction& action);
    void RemoveClickListener(Button* button, const ClickAction& action);

    // Null for a name that isn't there.
    Control<Button> GetButton(std::string_view name) const { return m_buttonList[name]; }
    Control<Image> GetImage(std::string_view name) const { return m_imageList[name]; }
    // These do nothing for a name that isn't there.
    void SetText(std::string_view label, std::string text);
    void SetActive(std::string_view image, bool active);
    void SetIcon(std::string_view image, std::string_view path);
    void SetItemIcon(std::string_view image, int32_t itemID);  // in its colour

    // Null for an empty path, a missing picture, or an item without one.
    static const Texture* GetTexture2D(std::string_view path);
    static const Sprite* GetSprite(std::string_view path);
    static const Sprite* GetItemIcon(int32_t itemID);
    // Of the white drop that stands for a colour, the whale's too. All other icons are coloured already.
    static glm::vec4 GetItemTint(const DSItem& item);
    static const Sprite* GetItemType(int32_t itemID);  // the small mark of what the item is for

    FIELDS(m_editorTimeButtonList, m_editorTimeTextList, m_editorTimeImageList, m_editorTimeRawImageList,
           m_editorTimeScrollRectList, m_editorTimeScrollbarList, m_editorTimeTweens)

protected:
    ComponentDictionary<Button> m_buttonList;
    ComponentDictionary<ButtonEventListener> m_buttonEventListenerList;
    ComponentDictionary<Label> m_textList;
    ComponentDictionary<Image> m_imageList;
    ComponentDictionary<RawImage> m_rawImageList;
    ComponentDictionary<ScrollView> m_scrollRectList;
    ComponentDictionary<ScrollBar> m_scrollbarList;
    ComponentList<EasedAnimation> m_tweens;

private:
    template<class T> struct Owning;
    template<class R, class T> struct Owning<R (T::*)()> {
        using Class = T;
    };
    template<auto method> using ClassOf = typename Owning<decltype(method)>::Class;

    ButtonEventListener* ListenerOf(std::string_view button) const;
    static ButtonEventListener* ListenerOf(Button* button);

    std::vector<Ref<Button>> m_editorTimeButtonList;
    std::vector<Ref<Label>> m_editorTimeTextList;
    std::vector<Ref<Image>> m_editorTimeImageList;
    std::vector<Ref<RawImage>> m_editorTimeRawImageList;
    std::vector<Ref<ScrollView>> m_editorTimeScrollRectList;
    std::vector<Ref<ScrollBar>> m_editorTimeScrollbarList;
    std::vector<Ref<EasedAnimation>> m_editorTimeTweens;
    bool m_prepareEditorTimeData = false;
};
