#include "residents_ui/ui_character_focusing.h"

#include "actors/character_model.h"
#include "bubbles/speech_bubble_ui.h"
#include "common/account/guide_field.h"
#include "common/game_util.h"
#include "data/localization.h"
#include "engine/interface/opacity_group.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "engine/tween.h"
#include "net/web_request_api.h"
#include "player/character_data.h"
#include "scenes/main_controller.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UICharacterFocusing);

void UICharacterFocusing::OnCreate() {
    UIBase::OnCreate();
    m_speech = GetInChildren<SpeechBubbleUI>(true);
    m_words = m_speech->Owner()->Find("Words")->GetOrAdd<OpacityGroup>();
    AddClickListener<&UICharacterFocusing::OnClose>("Btn_Close");
}

// Words make way for a move: whoever jumps would hide behind them.
void UICharacterFocusing::OnLateFrame() {
    constexpr float FadeSeconds = 0.2f;
    const bool isMoving = m_model && m_model->m_animation->IsCurrentStateType(CharacterAnimationState::Point);
    m_words->SetOpacity(m_words->Opacity() + (isMoving ? -1.0f : 1.0f) * Time::Delta() / FadeSeconds);
}

void UICharacterFocusing::OnShow() {
    UIBase::OnShow();
    Fill();
}

void UICharacterFocusing::OnRefresh(ArgumentPtr argument) {
    UIBase::OnRefresh(argument);
    SetArgument(std::move(argument));
    Fill();
}

void UICharacterFocusing::Fill() {
    const auto opened = GetArgument<UIArgument>();
    m_model = opened ? opened->m_model : nullptr;
    if (!m_model) return;
    const CharacterData& data = *m_model->m_data;
    SetText("NameText", data.m_nickName);
    GetImage("AffectionGauge")->SetFillAmount(data.NowAffectionPointNormalize());
    m_speech->Active(m_model->m_uiTarget.Get());
    OnRefresh();
}

void UICharacterFocusing::OnRefresh() {
    if (!m_model) return;
    const CharacterData& data = *m_model->m_data;
    SetText("LevelText", GameUtil::Format(Text(46), data.GetAffectionLevel()));
    Image* const gauge = &*GetImage("AffectionGauge");
    Tweens::Kill(gauge);
    Tweens::To<&Image::FillAmount, &Image::SetFillAmount>(gauge, data.NowAffectionPointNormalize(), 0.4f);
    m_speech->Init(data.GetAffectionMessage());
}

void UICharacterFocusing::AffectionUpdate(CharacterAffectionManager::DoingType /*type*/, int32_t /*previous*/,
                                          int32_t /*affection*/, bool /*isNewLevel*/) {
    UIManager::Instance().Refresh<UICharacterFocusing>();
}

void UICharacterFocusing::StartFootPartsGuide() {
    WebRequestAPI::CompleteGuide(static_cast<int32_t>(GuideField::FootParts));
}

void UICharacterFocusing::StartSpecialSkinGuide() {
    WebRequestAPI::CompleteGuide(static_cast<int32_t>(GuideField::SpecialSkin));
}

bool UICharacterFocusing::AndroidFunc_GoBack() {
    OnClose();
    return true;
}

void UICharacterFocusing::OnClose() {
    Hide();
    if (MainController* main = MainController::Instance()) main->OnResetCamera();
}
