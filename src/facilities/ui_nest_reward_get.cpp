/*
 * Claims a nest's reward as soon as the screen is shown. OnShow holds the animation at its first
 * frame and sends the request; OnReward plays it and fills in the first item, so nothing moves
 * before the answer.
 */
#include "facilities/ui_nest_reward_get.h"

#include "common/game_util.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/clip_player.h"
#include "facilities/nest_requests.h"
#include "hud/growth_gauge.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UINestRewardGet);

void UINestRewardGet::OnCreate() {
    UIBase::OnCreate();
    for (const char* name : {"Btn_Close", "Btn_Ok"}) AddClickListener<&UINestRewardGet::Hide>(name);
}

void UINestRewardGet::OnShow() {
    UIBase::OnShow();
    m_animation->Stop();
    m_animation->Sample(0);
    const auto argument = GetArgument<UIArgument>();
    m_nestID = argument ? argument->m_nestID : 0;
    // Zero stands for no nest: nothing is requested.
    if (m_nestID == 0) return;
    WebRequestAPI::NestRewardGet(m_nestID, WhileThere(this, &UINestRewardGet::OnReward));
}

void UINestRewardGet::OnReward(const Items& previous, const Items& rewards) {
    m_animation->Play();
    if (rewards.empty()) return;
    const ServerParameter::Item& first = rewards.front();
    const BigInt held = BigInt::FromText(previous.front().count);
    // What comes back excludes any exchanged surplus, so the text can show less than was granted.
    const BigInt count = ShowPresent(*this, first.itemID, held, BigInt::FromText(first.count));
    SetText("CountText", GameUtil::Format(Text(Words::Times), GameUtil::BigInteger::GetUnit(count)));
}
