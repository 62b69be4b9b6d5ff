#pragma once

#include <map>

#include "core/mono_singleton.h"
#include "ui/ui_base.h"

class Canvas;
class OpacityGroup;
struct DSItem;

// Opens every screen of the game by its type:
//
//     UIManager::Instance().ShowUI<UIShop>();
//     UIManager::Instance().ShowUI<UITutorialGuidePopup>({.m_guideGroup = "Tutorial_Guide7"});
//     UIManager::Instance().Refresh<class UIHeader>();
//
// Each scene has one of its own, made on first use with its four canvases and three covers. A screen's name is that of
// its class and of its row in UILoadInfo. Names as texts are for tables, for rooms below a screen's, and for screens
// that aren't built yet; one that UILoadInfo doesn't know is an error.
class UIManager : public MonoSingleton<UIManager> {
public:
    using eCanvasType = ::eCanvasType;

    // One that is open is refreshed with the argument and comes to the front. Answers null, with a warning, when there
    // is no such screen. It takes a T::UIArgument, or one derived from it.
    template<class T> T* ShowUI() { return ShowUI<T>(TypeName<T>()); }
    template<class T, std::derived_from<typename T::UIArgument> A = typename T::UIArgument> T* ShowUI(A argument) {
        return dynamic_cast<T*>(ShowUI(TypeName<T>(), std::move(argument)));
    }
    // An instant one is a copy that lives until it is hidden, and can't be asked for by name.
    UIBase* ShowUI(std::string_view name, UIBase::ArgumentPtr argument = nullptr, bool instant = false);
    template<std::derived_from<UIBase::Argument> A>
    UIBase* ShowUI(std::string_view name, A argument, bool instant = false) {
        return ShowUI(name, UIBase::Wrap(std::move(argument)), instant);
    }
    template<class T> T* ShowUI(std::string_view name, UIBase::ArgumentPtr argument = nullptr) {
        return dynamic_cast<T*>(ShowUI(name, std::move(argument)));
    }
    template<class T> T* GetUI() { return GetUI<T>(TypeName<T>()); }
    UIBase* GetUI(std::string_view name);
    template<class T> T* GetUI(std::string_view name) { return dynamic_cast<T*>(GetUI(name)); }

    // Here and below, T may be an incomplete type.
    template<class T> bool Hide() { return Hide(TypeName<T>()); }
    bool Hide(std::string_view name);
    // The popups that buttons of that screen have opened since then (Time::Running()).
    std::vector<Ref<UIBase>> PopupsFrom(const UIBase& screen, double since) const;
    static void Leave(const std::vector<Ref<UIBase>>& popups);  // as the back key would
    void ClearAll();                                            // hides all, since the scene ends
    bool IsClearing() const { return m_isClearing; }            // no screen may open another one as it goes
    // For what concerns a screen alone; what others may show as well is said to Changes (core/changes.h). If the screen
    // is open, its OnRefresh comes once, late in this frame; or at once when somebody reaches for it by GetUI or
    // ShowUI.
    template<class... T> void Refresh() { (RefreshUI(TypeName<T>()), ...); }
    // Destroys a hidden screen; the next ShowUI makes a new one.
    template<class T> void Clear() { ClearUI(TypeName<T>()); }

    template<class T> bool IsShowUI() const { return IsShowUI(TypeName<T>()); }
    bool IsShowUI(std::string_view name) const;
    bool IsShowUI(eCanvasType canvas) const;  // any on that canvas
    bool IsCovered() const;                   // a popup lies over all other screens, and isn't about to leave
    // Whether anything waits for the player's answer: a popup, or a screen over all others.
    bool HasPopup() const { return IsShowUI(eCanvasType::Popup) || IsShowUI(eCanvasType::System); }
    bool IsGuiding() const;  // a guide plays, and points at something or says it
    // Whether photographs, a close look, a ride or a show have the island to themselves, without header and footer.
    bool IsInAnotherMode() const;
    // Whether the player is there, looks at the island and at nothing else, and isn't about to leave it; nor has tapped
    // anything that has yet to answer. All that begins by itself waits for this: guides, shows and news.
    bool IsViewFree() const;
    Canvas* RootCanvas() const { return m_rootCanvas.Get(); }
    Canvas* GetCanvas(eCanvasType type) const;
    SceneObject* GetCanvasTransform(eCanvasType type) const;

    // Swallows every touch and the back key. One switch, no counter: any unlock releases it. Whoever needs the lock for
    // themselves holds a ScreenLock (ui/screen_lock.h).
    void SetScreenLock();
    void SetScreenLock(float seconds);
    void SetScreenUnlock();
    bool IsScreenLock() const;  // by the switch, or by whoever holds one
    // What the player waits for won't come: no lock, progress or cover is left over the message that says so.
    void StopWaiting();

    void ShowProgress(std::string text = "");  // without one, it says that something is under way
    void HideProgress();
    bool IsShowProgress() const { return m_progress->IsActiveSelf(); }

    // Covers everything, or uncovers it. The next fade takes the place of one under way, whose action comes at once.
    void FadeOn(float seconds, std::function<void()> onComplete = {});
    void FadeOff(float seconds, std::function<void()> onComplete = {});
    bool IsFaded() const;  // covered, be it in part
    // Fades all screens in or out together. While they are out, fingers reach the world through what stands around it.
    void ActivateUI(float seconds);
    void DeActivateUI(float seconds);
    bool IsFadedOut() const { return m_isFadedOut; }

    // Whether the player wants to leave the game.
    void AskToQuit();
    // The preview that fits the kind of item; false if there is none.
    bool ShowItemTooltip(const DSItem* item);
    // Makes sure that the shop can sell before it opens. The action runs only if it can; else the player reads why not.
    // To be started here, since whoever asks may go before its cover does.
    Routine InitIAP(std::function<void()> action);
    // The same for what also has something free: its action waits for the prices, and runs without them, too.
    Routine GetPrices(std::function<void()> action);

    static float DragThreshold(float dotsPerInch);  // in pixels

    void OnCreate() override;
    void OnLateFrame() override;

private:
    friend class ScreenLock;
    void Lock();
    void Unlock();  // unless somebody else still locks it
    UIBase* Load(std::string_view name, UIBase::ArgumentPtr argument, bool instant);
    UIBase* Find(std::string_view name) const;
    void RefreshUI(std::string_view name);
    void RefreshAll();
    void MarkStale(UIBase* screen);
    void Redraw(UIBase* screen);
    void RedrawStale();
    Routine FollowClocks();
    void ShowWaiting();
    void ClearUI(std::string_view name);
    // The back key is for the sheet or popup in front, and for nothing below it (UIBase::AndroidFunc_GoBack). While a
    // guide says something it asks whether to leave, as it does where nothing is open; and while the screen is locked
    // it does nothing. Of two quick presses the second one means what lay there at the first: it goes on to the next
    // sheet below, but does nothing to one that still closes or has just come, and doesn't ask.
    void GoBack();
    UIBase* FrontSheet() const;
    void PressLeadingButton();
    void Fade(float from, float to, float seconds, std::function<void()> onComplete);
    void FadeScreens(float to, float seconds);

    Ref<Canvas> m_rootCanvas;
    Ref<Canvas> m_mainCanvas;
    Ref<Canvas> m_frontCanvas;
    Ref<Canvas> m_popupCanvas;
    Ref<Canvas> m_systemCanvas;
    Ref<SceneObject> m_lockScreen;
    bool m_isLocked = false;  // by the switch
    int m_lockHolders = 0;
    Ref<SceneObject> m_waiting;  // on the lock: a little whale
    double m_waitingSince = 0;
    Ref<OpacityGroup> m_fadeScreen;
    Ref<SceneObject> m_progress;
    Ref<OpacityGroup> m_canvasGroup;
    OrderedMap<std::string, Ref<UIBase>> m_uis;
    bool m_isClearing = false;
    double m_wentBack = -1;            // Time::Running() when the back key did something last
    bool m_isFadedOut = false;         // all screens
    std::vector<Ref<UIBase>> m_stale;  // what they show has changed
};
extern template class MonoSingleton<UIManager>;
