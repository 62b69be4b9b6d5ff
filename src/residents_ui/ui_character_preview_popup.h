#pragma once

#include "net/callback.h"
#include "ui/ui_base.h"

class CharacterModel;
class DummyModel;
class ModelStage;
class UICharacterPropRecommend;
struct DSCharacter_Prop;
struct DSItem;

// A puppet with something to wear, a colour or a move, which turns under the finger. Whoever is being dressed can put
// it on from there, or the player can buy it.
class UICharacterPreviewPopup : public UIBase {
public:
    struct UIArgument : Argument {
        CharacterModel* m_model = nullptr;  // who is being dressed; null only shows it
        const DSItem* m_item = nullptr;
    };
    static ArgumentPtr Sample();

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh(ArgumentPtr argument) override;
    void OnHide() override;
    void Hide() override;

    FIELDS_AFTER(UIBase, m_stage, m_popupDefaultSizeDelta, m_popupExpansionSizeDelta)

private:
    void Fill();
    void ShowMysticAbility();
    void ShowButtons();
    Routine Dress(bool recommend);
    void OnPropRecommend(bool on);

    void OnEquip();
    void OnEquipParts();
    void OnEquipAnimation();
    void OnEquipSkinColor();
    void OnUnlock();
    static void OnNotEnough();
    void Send(Callback<> confirmed = {});

    Ref<CharacterModel> m_model;
    const DSItem* m_item = nullptr;
    Ref<ModelStage> m_stage;
    Ref<DummyModel> m_previewCharacter;
    Ref<UICharacterPropRecommend> m_characterPropRecommend;
    glm::vec2 m_popupDefaultSizeDelta{972, 1240}, m_popupExpansionSizeDelta{972, 1440};
};
