/*
 * Announces newly opened content with the picture and title that belong to its type. OnShow picks
 * them from the Contents table; CompletedUnlock does further work for the mystic ability alone,
 * switching it on and showing the gold rate without and with it. Hide hands control back through
 * the argument's callback.
 */
#include "hud/ui_content_unlock.h"

#include "common/game_util.h"
#include "common/tables/general_rows.h"
#include "common/tables/table_data_manager.h"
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

namespace {
struct Content {
    UIContentUnlock::ContentType type;
    const char *picture, *page;  // the page of its guide has its name
};
// A new ContentType needs a row here; without one the loop in OnShow shows no picture and leaves
// the name as it was.
constexpr Content Contents[]{{UIContentUnlock::ContentType::Parts_Foot, "FootParts", "Tutorial_Guide24"},
                             {UIContentUnlock::ContentType::Parts_SpecialSkin, "SpecialSkin", "Tutorial_Guide23"},
                             {UIContentUnlock::ContentType::Aquarium, "Aquarium", "Tutorial_Guide12"},
                             {UIContentUnlock::ContentType::MysticAbility, "MysticAbility", "Tutorial_Guide30"}};
}  // namespace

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
    for (const Content& each : Contents) {
        // The loop doesn't stop once the type is found, because the other pictures have to be
        // switched off as well.
        SetActive(each.picture, each.type == type);
        if (each.type != type) continue;
        const auto pages = RowsOf<DSGuide>(each.page);
        SetText("NameText", pages.empty() ? "" : Localization::GetText(pages.front().Title_));
    }
}

void UIContentUnlock::CompletedUnlock() {
    const auto argument = GetArgument<UIArgument>();
    if (!argument || argument->m_contentType != ContentType::MysticAbility) return;
    UserData::AppliedMysticability = true;
    // The flag is set first so that the rebuild can count the ability in; both rates below are
    // read after it.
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
    // Runs after the base class has hidden the screen, with the argument fetched before that.
    if (argument && argument->m_callback) argument->m_callback();
    SetActive("MysticAbilityInfo", false);
}
