#pragma once

#include "engine/interface/recycling_grid.h"
#include "net/user_authorization.h"
#include "ui/ui_base.h"

enum class SystemLanguage : int32_t;

// What the player sets to taste, and what concerns their account. It keeps nothing: every change goes at once to
// whoever follows it.
class UIOption : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    FIELDS_AFTER(UIBase, m_loopListView, m_languages)

private:
    using Platform = UserAuthorization::AuthorizationPlatform;

    void ShowPages();
    void ShowAccount();
    void ShowSwitch(const std::string& name, bool off);
    void SetQuality(int32_t level);
    void SetMusic(bool off);
    void SetEffects(bool off);
    void SetPush(bool off);
    void OnPush(bool off);

    void OnCopyID();
    void OnInquiry();
    void OnOpenLanguages();
    void OnCloseLanguages() { m_languages->SetActive(false); }
    void OnLeave();
    static void AskForLanguage(const std::string& display, SystemLanguage language);
    void Link(PlatformKit::Provider provider, Platform platform);

    Ref<RecyclingGrid> m_loopListView;
    Ref<SceneObject> m_languages;  // the list, and what covers the screen around it
};
