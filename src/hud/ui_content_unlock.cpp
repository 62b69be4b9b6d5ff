#include "hud/ui_content_unlock.h"

#include "common/game_util.h"
#include "core/game_notification_manager.h"
#include "data/localization.h"
#include "data/signed_in.h"
#include "data/words.h"
#include "engine/clip_player.h"
#include "engine/operation.h"
#include "player/capability_rebuild.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIContentUnlock);
REGISTER_OPERATION(UIContentUnlock, CompletedUnlock);

Routine UIContentUnlock::Announce(ContentType content, std::function<bool()> isTime, std::function<void()> callback) {
    co_await Until([isTime = std::move(isTime)] {
        return UIManager::Instance().IsViewFree() && !UserData::PlayingGuide &&
               !GameNotificationManager::Instance().IsShow() && (!isTime || isTime());
    });
    UIManager::Instance().ShowUI<UIContentUnlock>({.m_contentType = content, .m_callback = std::move(callback)});
    co_await Until([] { return !UIManager::Instance().IsShowUI<UIContentUnlock>(); });
}

void UIContentUnlock::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIContentUnlock::Hide>("Btn_Ok");
    m_animation = Get<ClipPlayer>();
}

void UIContentUnlock::OnShow() {
    UIBase::OnShow();
    SetActive("MysticAbilityInfo", false);
    const auto argument = GetArgument<UIArgument>();
    const ContentType type = argument ? argument->m_contentType : ContentType::Parts_Foot;
    SetActive("FootParts", type == ContentType::Parts_Foot);
    SetActive("SpecialSkin", type == ContentType::Parts_SpecialSkin);
    SetActive("Aquarium", type == ContentType::Aquarium);
    SetActive("MysticAbility", type == ContentType::MysticAbility);
}

void UIContentUnlock::CompletedUnlock() {
    const auto argument = GetArgument<UIArgument>();
    if (!argument || argument->m_contentType != ContentType::MysticAbility) return;
    UserData::AppliedMysticability = true;
    UserData::BuildCapability();
    constexpr int32_t GoldText = 17;
    const auto perSecond = [&](const BigInt& gold) {
        return Text(GoldText) + " " + GameUtil::Format(Text(Words::PerSecond), GameUtil::BigInteger::GetUnit(gold));
    };
    SetText("CurrentGoldRegenPer", perSecond(UserData::RegenPerGoldNotContainBuffAndMysticability));
    SetText("NextGoldRegenPer", perSecond(UserData::RegenPerGoldNotContainBuff));
    m_animation->Play("ContentUnlockMysticAbility");
}

void UIContentUnlock::Hide() {
    const auto argument = GetArgument<UIArgument>();
    UIBase::Hide();
    if (argument && argument->m_callback) argument->m_callback();
    SetActive("MysticAbilityInfo", false);
}
