#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <vector>

#include "ui/ui_component.h"

class UIShowAndHideSFX;

// The layers that screens stand on, from the lowest to the topmost.
enum class eCanvasType { Main, Front, Popup, System };

// A screen. UIManager makes it from its template at its first ShowUI and then shows and hides it; it lives as long as
// its scene. Its show and hide animations are the EasedAnimations "Show" and "Hide" of its template.
//
//     class UIOffer : public UIBase {
//     public:
//         struct UIArgument : Argument {
//             int32_t m_itemID = 0;
//         };
//         void OnShow() override {
//             UIBase::OnShow();
//             if (const auto offer = GetArgument<UIArgument>()) SetItemIcon("Icon", offer->m_itemID);
//         }
//     };
//     REGISTER_SCREEN(UIOffer);
//
// UIManager opens it by its type, with the fields that matter: {.m_itemID = 3}.
class UIBase : public UIComponent {
public:
    // What a screen is opened with. Each screen has its own UIArgument: fields with their defaults, and no constructor,
    // so that whoever opens it names those that matter.
    struct Argument {};
    // The argument of some screen, on its way there.
    struct AnyArgument {
        virtual ~AnyArgument() = default;
    };
    using ArgumentPtr = std::shared_ptr<AnyArgument>;
    template<std::derived_from<Argument> T> static ArgumentPtr Wrap(T argument) {
        struct Wrapped : AnyArgument, T {
            explicit Wrapped(T&& argument) : T(std::move(argument)) {}
        };
        return std::make_shared<Wrapped>(std::move(argument));
    }

    virtual void Init(ArgumentPtr argument);       // once, before it is shown for the first time
    virtual void OnRefresh(ArgumentPtr argument);  // somebody opens it while it is open
    // Something has changed (core/changes.h): writes all that may be another now. It comes often, and mostly for what
    // the screen doesn't show. The player mustn't notice: lists stay where they are, what was chosen stays chosen, a
    // finger keeps what it holds, and nothing moves or sounds once more.
    virtual void OnRefresh() {}
    virtual void Show();
    // The back key, while nothing lies over this screen. It does what a tap on the button that leads back does, with
    // all that follows from it: the one with back=on in the template. Of several that are there, it is the one that
    // came last, such as that of a list which is open on the sheet. False: there is none now.
    virtual bool AndroidFunc_GoBack();
    // The player is led elsewhere: does the same, unless a screen says otherwise.
    virtual bool GivesWay() { return AndroidFunc_GoBack(); }
    virtual void Hide();
    virtual void OnShow();            // it appears; the place to fill it
    virtual void OnShowFinished() {}  // its show animation is over
    virtual void OnHide();            // its hide animation is over

    const std::string& UIName() const { return m_uiName; }
    void SetUIName(std::string name) { m_uiName = std::move(name); }
    // A throw-away copy, destroyed when it is hidden.
    bool IsInstant() const { return m_instant; }
    void SetInstant(bool instant) { m_instant = instant; }
    // From Show until the end of the hide animation.
    bool IsShow() const { return m_show; }
    // The hide animation is running.
    bool IsClosing() const { return IsCalling("OnHide"); }
    // Skips what is left of it.
    void FinishHiding();
    // Makes room for another screen, and takes it back. All that it does goes on meanwhile.
    void SetSeen(bool seen);
    bool IsSeen() const;
    eCanvasType AttachCanvasType() const { return m_AttachCanvas; }
    // Not what only accompanies the sheets and popups, such as header and footer, toasts and presents that fly: their
    // templates say isSheet=off. With a way back of its own, such as a menu that is open on it, it is one meanwhile.
    bool IsSheet() const { return m_isSheet || WayBack(); }
    // Time::Running() when it appeared, or what it shows now.
    double ShownSince() const { return m_shownSince; }
    // The screen with the button that has opened it; none when it has come by itself.
    const UIBase* OpenedFrom() const { return m_openedFrom.Get(); }

    const ArgumentPtr& GetArgument() const { return m_argument; }
    // None when it was opened with something else.
    template<class T> std::shared_ptr<T> GetArgument() const { return std::dynamic_pointer_cast<T>(m_argument); }
    void SetArgument(ArgumentPtr argument) { m_argument = std::move(argument); }
    // What it had when it appeared. Mostly it stays with that when somebody opens it while it is open.
    const ArgumentPtr& FirstArgument() const { return m_firstArgument; }

    // For clips of screens that must not be touched meanwhile.
    void OnScreenLock();
    void OnScreenUnLock();

    void OnDestroy(Farewell why) override;
    FIELDS_AFTER(UIComponent, m_AttachCanvas, m_isSheet)

protected:
    // The buttons that are pressed, or still bounce, do nothing: they have got another meaning.
    void ForgetPresses();
    bool HasPresses() const;
    // It shows what nobody has seen yet: no tap and no back key of before is meant for that.
    void BeginAnew();
    void HideAtOnce();  // without its animation and sound
    // Plays the screen's animations of that id, and calls then(), by that name, when the longest is over.
    void PlayAndThen(std::string_view tween, std::string_view name, std::function<void()> then);

private:
    ButtonEventListener* WayBack() const;

    eCanvasType m_AttachCanvas = eCanvasType::Popup;
    bool m_isSheet = true;
    std::string m_uiName;
    bool m_init = false;
    bool m_show = false;
    double m_shownSince = 0;
    Ref<const UIBase> m_openedFrom;
    bool m_instant = false;
    Ref<UIShowAndHideSFX> m_sfx;
    ArgumentPtr m_argument, m_firstArgument;
};
