/*
 * Shows a resident's affection for the player: a message in a speech bubble, and the hearts and
 * percentages of the present level and the next. OnShow takes the resident and a callback from the
 * argument and fills the screen through OnRefresh, which can run again while it is open. OnHide
 * tells the caller that it has gone.
 */
#include "residents_ui/ui_character_affection.h"

#include "actors/character_model.h"
#include "bubbles/speech_bubble_ui.h"
#include "common/game_util.h"
#include "common/tables/inhabitant_rows.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/scene_object.h"
#include "player/character_data.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UICharacterAffection);

namespace {
const auto& Levels() { return TableDataManager::TableOf<DSCharacter_Affection_Level>(); }

// So much longer are they full of sun: 15 tenths are "1.5".
std::string PercentOf(const DSCharacter_Affection_Level* level) {
    // The g format drops needless zeros, so 20 tenths give "2". A level without a row gives "0".
    return fmt::format("{:g}", level ? level->PhotosynthesisWeight / 10.0 : 0);
}

// A count of 3 lights the hearts of levels 1 to 3. Levels for which the row has no heart are
// passed over.
void ShowHearts(SceneObject& row, int32_t count) {
    for (const DSCharacter_Affection_Level& level : Levels().Rows())
        if (SceneObject* heart = row.Find(GameUtil::Format("AffectionLevel-{0}", level.Key())))
            heart->SetActive(count >= level.Key());
}
}  // namespace

void UICharacterAffection::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UICharacterAffection::Hide>("Btn_Close");
    AddClickListener("Dimmed", "ShowHelp", [this] { ShowHelp(false); });
    AddClickListener("Btn_Info", "ShowHelp", [this] { ShowHelp(!m_imageList["GuidePopup"]->Owner()->IsActive()); });
    m_speechBubbleUI = GetInChildren<SpeechBubbleUI>(true);
}

void UICharacterAffection::OnShow() {
    UIBase::OnShow();
    // The help may have been left open when the screen was last hidden.
    ShowHelp(false);
    const auto opened = GetArgument<UIArgument>();
    if (!opened || !opened->m_model) return;
    m_model = opened->m_model;
    m_callback = opened->m_callback;
    m_speechBubbleUI->Active(m_model->m_uiTarget.Get());
    m_speechBubbleUI->Init("");
    OnRefresh();
}

// What the player has done for them may be confirmed only now.
void UICharacterAffection::OnRefresh() {
    if (!m_model) return;
    const CharacterData& data = *m_model->m_data;
    m_speechBubbleUI->SetText("SpeechText", data.GetAffectionMessage());

    constexpr int32_t LongerText = 2903;
    const int32_t level = data.GetAffectionLevel();
    // Either may be null: a level without a row lights no hearts, and at the highest level there
    // is no next one, so that row is hidden below.
    const DSCharacter_Affection_Level *now = Levels().Find(level), *next = Levels().Find(level + 1);
    SetText("PhotosynthesisRatio", "+ " + GameUtil::Format(Text(Words::Percent), PercentOf(now)));
    SetText("NowPhotosynthesisDesc", GameUtil::Format(Text(LongerText), PercentOf(now)));
    SetText("NextPhotosynthesisDesc", GameUtil::Format(Text(LongerText), PercentOf(next)));
    ShowHearts(*m_now, now ? level : 0);
    ShowHearts(*m_next, level + 1);
    m_next->SetActive(next);
}

void UICharacterAffection::OnHide() {
    UIBase::OnHide();
    // Emptied before the call, so that hiding once more, even from within the callback, doesn't
    // run it twice.
    if (const auto callback = std::exchange(m_callback, nullptr)) callback();
}

// The cover behind the help closes it.
void UICharacterAffection::ShowHelp(bool shown) {
    // Popup and cover have to switch together: a cover left behind would stay over the screen.
    SetActive("GuidePopup", shown);
    GetButton("Dimmed")->Owner()->SetActive(shown);
}
