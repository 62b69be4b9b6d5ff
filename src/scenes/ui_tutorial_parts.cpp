/*
 * Three steps dress the puppet: unlocking the place for a hat, opening the list, and choosing the
 * hat. The first two end by flags that the button handlers set, the last when UIHighlight is gone.
 * m_cameraBody has to be set from outside before the list is opened, and m_model before the hat is
 * chosen.
 */
#include "scenes/ui_tutorial_parts.h"

#include "actors/dummy_model.h"
#include "common/tables/inhabitant_rows.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/tween.h"
#include "residents_ui/ui_character_selectable_slot.h"
#include "tutorial/guide.h"
#include "ui/ui_message_popup.h"

REGISTER_COMPONENT(UITutorialParts);

void UITutorialParts::OnCreate() {
    UITutorialOverlay::OnCreate();
    AddClickListener<&UITutorialParts::UnlockHeadParts>("LockHeadParts");
    AddClickListener<&UITutorialParts::SelectHeadParts>("Btn_HeadParts");
}

void UITutorialParts::InitScheduler(AppSchedulerUnits& units) {
    // Whichever number the slot reports, PutOn takes m_equipPropID, the same one that the slot is
    // set up with.
    m_slot->Tutorial(m_equipPropID, [this](int32_t) { PutOn(); });
    m_slot->SetEquipped(false, false);
    SetActive("Menus", true);
    SetActive("Layout", false);
    AddStep(units, [this] { AskToUnlock(); }, [this] { return m_isUnlocked; });
    AddStep(units, [this] { Guide::PointAt(*GetButton("Btn_HeadParts")->Owner()); }, [this] { return m_isListed; });
    AddStep(
        units,
        [this] {
            Guide::PointAt(*m_slot->GetButton("Btn_Action")->Owner());
            constexpr int32_t ChooseText = 10006;
            Guide::Say(ChooseText, Guide::Place::Toast_Top, Guide::Until::Hushed);
        },
        &IsHighlightOver);
}

void UITutorialParts::AskToUnlock() {
    constexpr int32_t OpenPlaceText = 10005;
    Guide::PointAt(*GetButton("LockHeadParts")->Owner());
    Guide::Say(OpenPlaceText, Guide::Place::Toast_Top, Guide::Until::Hushed);
}

void UITutorialParts::UnlockHeadParts() {
    Guide::Hush();
    const auto unlock = [this] {
        GetButton("LockHeadParts")->Owner()->SetActive(false);
        SetActive("HeadPartsIcon", true);
        m_isUnlocked = true;
    };
    // A refusal points at the lock again and leaves m_isUnlocked false, so the first step goes on
    // until the player agrees.
    UIMessagePopup::Ask({.m_titleText = Text(Words::New),
                         .m_messageText = Text(Words::UnlockPlaceForClothes),
                         .m_positive = unlock,
                         .m_negative = [this] { AskToUnlock(); }});
}

void UITutorialParts::SelectHeadParts() {
    m_isListed = true;
    SetActive("Menus", false);
    SetActive("Layout", true);
    MoveCamera(-1);
}

void UITutorialParts::MoveCamera(float steps) const {
    constexpr float Step = 0.6f;
    // Counted from where the body is now: from a height of 2, -1 step leads to 1.4. A call during
    // a running move would start from the height reached so far.
    const glm::vec3 place = m_cameraBody->Position() + glm::vec3(0, steps * Step, 0);
    Tweens::MoveInWorld(m_cameraBody.Get(), place, 0.25f, {.ease = Ease::Linear});
}

void UITutorialParts::PutOn() {
    // With no such row the puppet stays as it is, and the guide is hushed all the same.
    if (const auto* hat = TableDataManager::GetData<DSCharacter_Prop>(m_equipPropID)) m_model->SetParts(*hat);
    Guide::Hush();
}
